using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// Where two triangles meet in one plane there is no edge, though the solver sees one: boxes that slide over it would be
/// thrown up. Sets such normals right.
static class Edges
{
    const float same = .999f, near = .02f;

    /// False when the contact isn't real at all.
    public static bool Cure(TriangleTree tree, int triangle, in Facet facet, Form form, in JQuaternion turn, in JVector at,
        ref JVector a, ref JVector b, ref JVector normal)
    {
        JVector face = tree.Normal(triangle);
        var beside = tree.Beside(triangle);
        float lean = JVector.Dot(normal, face);
        if (lean > same) return true;
        if (lean < -.2f) return false; // from behind
        if (lean > .2f && NarrowPhase.MprEpa(facet, form, turn, at, out var a2, out var b2, out var again, out _, 0f))
        {
            (a, b, normal) = (a2, b2, again); // measured more exactly
            if (JVector.Dot(normal, face) > same) return true;
        }

        float ab = Apart(a, facet.A, facet.B), bc = Apart(a, facet.B, facet.C), ca = Apart(a, facet.C, facet.A);
        var (edge, neighbour) = ab <= ca && ab <= bc ? (ab, beside.Ab) : ca <= bc ? (ca, beside.Ca) : (bc, beside.Bc);
        if (edge <= near && neighbour < 0) return true; // the border of the mesh is an edge
        var next = edge > near ? face : (JVector)tree.Normal(neighbour);
        var right = face;
        if (JVector.Dot(face, next) <= same)
        {
            var along = next % face;
            along *= 1 / along.Length();
            var across = normal - JVector.Dot(along, normal) * along;
            if (across.LengthSquared() < .25f) return false;
            if (JVector.Dot(across % next, along) <= 0 && JVector.Dot(across % face, along) >= 0) return true; // between both: a real edge
            if (JVector.Dot(normal, next) > JVector.Dot(normal, face)) right = next;
        }
        a = b = .5f * (a + b); // the depth along the false normal says nothing
        normal = right;
        return true;
    }

    static float Apart(in JVector point, in JVector a, in JVector b)
    {
        JVector edge = b - a, from = point - a;
        return (from - JVector.Dot(from, edge) / edge.LengthSquared() * edge).Length();
    }

    /// How far a body's lowest point is above the plane of a triangle.
    public static float Above(in Facet facet, in JVector face, Form form, in JQuaternion turn, in JVector at, out JVector lowest)
    {
        form.SupportMap(JVector.ConjugatedTransform(-face, turn), out var point);
        lowest = JVector.Transform(point, turn) + at;
        return JVector.Dot(lowest - facet.A, face);
    }
}
