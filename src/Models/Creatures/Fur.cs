using System.Runtime.InteropServices;

namespace Roadmirth.Models.Creatures;

/// Turns a built body into a mesh that bends, like SoftBody, but without facets: light runs over its faces and breaks only at
/// sharp edges. Where two colours of a coat meet, each takes on a little of the other, as hairs do; skin has no border at all.
static class Fur
{
    const float sharp = .3f; // cosine of the angle between two faces

    public static SoftMesh Cast(IReadOnlyList<Corner> corners)
    {
        var faces = new Vector3[corners.Count / 3];
        var around = new Dictionary<Vector3, List<(Vector3 Normal, Corner Corner)>>();
        for (int i = 0; i < corners.Count; i++)
        {
            if (i % 3 == 0) faces[i / 3] = Vector3.Cross(corners[i + 1].At - corners[i].At, corners[i + 2].At - corners[i].At);
            if (!around.TryGetValue(corners[i].At, out var all)) around[corners[i].At] = all = [];
            all.Add((faces[i / 3], corners[i]));
        }
        var (vertices, holds, known) = (new List<Vertex>(), new List<Hold>(), new Dictionary<(Corner, Vector3), uint>());
        var indices = new uint[corners.Count];
        for (int i = 0; i < corners.Count; i++)
        {
            var (corner, normal) = Blend(corners[i], Vector3.Normalize(faces[i / 3]), around[corners[i].At]);
            if (!known.TryGetValue((corner, normal), out indices[i]))
            {
                known[(corner, normal)] = indices[i] = (uint)vertices.Count;
                vertices.Add(SoftBody.Look(corner, normal));
                holds.Add(SoftBody.HoldOf(corner));
            }
        }
        return new(new(CollectionsMarshal.AsSpan(vertices), indices, Welding.File, isWhole: true), [.. holds]) { IsSmooth = true };
    }

    static (Corner Corner, Vector3 Normal) Blend(Corner corner, Vector3 own, List<(Vector3, Corner)> around)
    {
        var (sum, colours, weight) = (Vector3.Zero, Vector3.Zero, 0f);
        foreach (var (normal, other) in around)
        {
            float size = normal.Length();
            if (Vector3.Dot(own, normal) <= sharp * size) continue;
            sum += normal;
            if (other.Slot == corner.Slot) (colours, weight) = (colours + other.Colour * size, weight + size);
        }
        float blends = corner.Light switch { 0 => .48f, Weave.Bare => 1, _ => 0 };
        return (corner with { Colour = Vector3.Lerp(corner.Colour, colours / weight, blends) }, Vector3.Normalize(sum));
    }
}
