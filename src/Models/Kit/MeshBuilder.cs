namespace Roadmirth.Models;

/// Collects flat-shaded faces for everything that stands still. A face turns itself towards the direction it is given, so
/// that nobody counts corners.
public sealed partial class MeshBuilder
{
    MeshParts parts = MeshParts.Take();
    Random? random;

    /// Where the next faces stand.
    public Matrix4x4 Pose { get; set; } = Matrix4x4.Identity;
    /// The light of all lamps at a place, for scenery; without it, Share counts.
    public Func<Vector3, float>? LampLight { get; init; }
    /// Where no rain wets a road.
    public Func<Vector3, bool>? IsCovered { get; init; }
    /// Where its meshes go; without it they stay in main memory.
    public MeshFile? File { get; init; }
    /// How much of a slot's colour or of a tint the next faces take.
    public float Share { get; set; }
    /// What the next faces are made of, if they don't shine.
    public Fabric Fabric { get; set; }
    /// How much the next faces shine at night.
    public float Shine { get; set; }
    /// For what shines by day, too.
    public const float Always = .92f;
    /// How far wind bends the next faces, for each metre of their height.
    public float Bends { get; set; }
    /// By how much the colours of neighbouring faces differ.
    public float Unevenness { get; set; }
    /// No tube and no post is thinner: from afar a mast would break into dots.
    public float Hair { get; init; }
    /// Only strong computers draw it: large letters are round.
    public bool IsLush { get; init; }
    /// For LitAs: a thing about as wide as a pixel, all of whose sides look at the eye. Else it would be bright and dark in turns, by the side that the
    /// pixel shows. Only for what stands around again and again.
    public static readonly Vector3 AsSeen = Vector3.Zero;
    /// Lights the next faces as if they looked this way.
    public Vector3? LitAs { get; set; }
    /// The middle of something soft, like a tree's crown: the next faces are lit partly as if they all lay on one ball around it.
    public Vector3? Round { get; set; }

    public bool IsEmpty => parts.Indices.Count == 0;
    public int Triangles => parts.Indices.Count / 3;

    /// Afterwards it is empty again.
    public Mesh ToMesh()
    {
        var mesh = parts.ToMesh(File);
        parts.GiveBack();
        parts = new();
        return mesh;
    }

    /// Gives another builder all faces that are nowhere wider than this, so that whoever draws may leave them out from afar.
    public void Trim(float width, MeshBuilder into) =>
        parts.Divide((a, b, c) => Vector3.Cross(b - a, c - a).Length() > width * MathF.Sqrt(Math.Max((b - a).LengthSquared(), Math.Max((c - b).LengthSquared(), (a - c).LengthSquared()))), into.parts);

    /// Leaves out all faces that show their backs to whoever is in this box.
    public void DropBacks(Vector3 min, Vector3 max) => parts.Divide((a, b, c) =>
    {
        var front = Vector3.Cross(b - a, c - a);
        return Vector3.Dot(front, new Vector3(front.X > 0 ? max.X : min.X, front.Y > 0 ? max.Y : min.Y, front.Z > 0 ? max.Z : min.Z) - a) > 0;
    }, null);

    /// After much was built: the lists aren't kept for the next time.
    public static void TidyUp() => MeshParts.TidyUp();

    void Triangle(uint a, uint b, uint c) => parts.Triangle(a, b, c);

    uint Add(Vector3 at, Vector3 normal, Vector3 colour, int corner = 0)
    {
        // scenery, which knows its lamps, tells it in place of its shine; what stands around tells it in place of a little of its tint
        float fabric = (int)Fabric + corner, light = Bends > 0 ? -MathF.Min(1, Math.Max(0, at.Y) * Bends) : Shine == 0 && LampLight != null ? -fabric / 127 : Shine;
        parts.Vertices.Add(new(at, LitAs ?? normal, light, colour, LampLight?.Invoke(at) ?? Share - fabric / 255));
        return (uint)parts.Vertices.Count - 1;
    }

    /// A flat convex face with any number of corners.
    public void Face(Vector3 towards, Vector3 colour, params ReadOnlySpan<Vector3> ring)
    {
        Span<Vector3> p = stackalloc Vector3[ring.Length];
        for (int i = 0; i < ring.Length; i++) p[i] = Vector3.Transform(ring[i], Pose);
        var normal = Vector3.Zero;
        for (int i = 1; i + 1 < p.Length; i++) normal += Vector3.Cross(p[i] - p[0], p[i + 1] - p[0]);
        float size = normal.Length();
        if (size < 1e-9f) return;
        normal /= size;
        bool turn = Vector3.Dot(normal, Vector3.TransformNormal(towards, Pose)) < 0;
        if (turn) normal = -normal;
        if (Round is { } middle) normal = Vector3.Normalize(normal + 1.1f * Vector3.Normalize(p[0] - Vector3.Transform(middle, Pose)));
        if (Unevenness > 0) colour *= 1 + ((random ??= new(1)).NextSingle() * 2 - 1) * Unevenness;
        uint first = Add(p[0], normal, colour);
        for (int i = 1; i < p.Length; i++) Add(p[i], normal, colour);
        for (uint i = 1; i + 1 < p.Length; i++) Triangle(first, first + (turn ? i + 1 : i), first + (turn ? i : i + 1));
    }

    /// A flat face that shades from corner to corner, which go around as seen from where it looks.
    /// Lit: told this and a corner, it says where that one looks for the light.
    public void Face(Vector3 looks, ReadOnlySpan<(Vector3 At, Vector3 Colour)> ring, Func<Vector3, Vector3, Vector3>? lit = null)
    {
        uint first = (uint)parts.Vertices.Count;
        foreach (var (at, colour) in ring) Add(Vector3.Transform(at, Pose), Vector3.Normalize(Vector3.TransformNormal(lit?.Invoke(looks, at) ?? looks, Pose)), colour);
        for (uint i = 1; i + 1 < ring.Length; i++) Triangle(first, first + i, first + i + 1);
    }

    /// A triangle of leaves or needles with a colour in each corner: seen and lit from where it looks.
    public void Leaf(Vector3 towards, (Vector3 At, Vector3 Colour) a, (Vector3 At, Vector3 Colour) b, (Vector3 At, Vector3 Colour) c)
    {
        var normal = Vector3.Normalize(Vector3.Cross(b.At - a.At, c.At - a.At));
        bool turn = Vector3.Dot(normal, towards) < 0;
        if (turn) normal = -normal;
        uint first = Corner(a, 0), second = Corner(b, 1), third = Corner(c, 2);
        Triangle(first, turn ? third : second, turn ? second : third);

        uint Corner((Vector3 At, Vector3 Colour) one, int number) => Add(one.At, Round is { } middle ? Vector3.Normalize(normal * .6f + Vector3.Normalize(one.At - middle)) : normal,
            one.Colour, Fabric is >= Fabric.Spray and < Fabric.Rock or Fabric.Tuft ? number : 0);
    }

    /// A bunch of leaves so wide on a crown that looks this way there. Where it stands, the shader turns it to whoever looks (place.glsl).
    /// Lasts: how often a crown that thins out has fewer leaves before this one goes, too.
    public void Bunch(Vector3 at, float wide, Vector3 looks, Vector3 above, Vector3 below, int? lasts = null)
    {
        // its corners tell that in place of how far they sway: two bits, below those of its width
        const float step = 2f / 127;
        int told = lasts is { } often ? Math.Min((int)(wide / step / 4 + .5f), 31) * 4 + often : Math.Min((int)(wide / step), 127);
        wide = told * step;
        var outward = new Vertex(at, looks, 0, above, 0).Normal; // just as the shader gets it
        Vector3 aside = Vector3.Normalize(new(outward.Z + .001f, 0, -outward.X)) * wide, up = Vector3.Cross(outward, aside);
        uint first = (uint)parts.Vertices.Count;
        Corner(0, at + up * .66f, above);
        Corner(1, at - up * .33f - aside * .5f, below);
        Corner(2, at - up * .33f + aside * .5f, below);
        Triangle(first, first + 1, first + 2);

        void Corner(int number, Vector3 place, Vector3 colour) => parts.Vertices.Add(new(place, looks, -(told + .5f) / 127, colour, Share - ((int)Fabric + number) / 255f));
    }

    /// An upright face whose colour changes from its foot (the first two corners) to its top. One that isn't flat has a crease.
    public void Wall(Vector3 towards, Vector3 foot, Vector3 top, Vector3 a, Vector3 b, Vector3 c, Vector3 d) => Wall(towards, (a, foot), (b, foot), (c, top), (d, top));

    /// The same with a colour in each corner, so that neighbours can shade into each other. Lit: as if its sides at a and b looked
    /// these ways, so that they do so by moonlight, too.
    public void Wall(Vector3 towards, (Vector3 At, Vector3 Colour) a, (Vector3 At, Vector3 Colour) b, (Vector3 At, Vector3 Colour) c, (Vector3 At, Vector3 Colour) d, (Vector3 A, Vector3 B)? lit = null)
    {
        var (first, second) = (Vector3.Cross(b.At - a.At, c.At - a.At), Vector3.Cross(c.At - a.At, d.At - a.At));
        if (first.LengthSquared() < 1e-6f) first = second;
        if (second.LengthSquared() < 1e-6f) second = first;
        if (first.LengthSquared() < 1e-6f) return;
        (first, second) = (Vector3.Normalize(first), Vector3.Normalize(second));
        bool turn = Vector3.Dot(first + second, towards) < 0;
        if (turn) (first, second) = (-first, -second);
        bool isFlat = Vector3.Dot(first, second) > .998f;
        if (isFlat) second = first; // its fabric lies as the normals say: two of them in one triangle would smear it
        var (left, right, isSoft) = (lit?.A ?? first, lit?.B ?? first, lit != null || isFlat);
        uint p = Add(a.At, left, a.Colour), q = Add(b.At, right, b.Colour), r = Add(c.At, right, c.Colour), o = isSoft ? p : Add(a.At, second, a.Colour), m = isSoft ? r : Add(c.At, second, c.Colour), s = Add(d.At, lit?.A ?? second, d.Colour);
        Triangle(p, turn ? r : q, turn ? q : r);
        Triangle(o, turn ? s : m, turn ? m : s);
    }

    /// A leaning blade, lit like the ground it grows on: its root has the ground's colour, its tip its own.
    public void Blade(Vector3 left, Vector3 right, Vector3 tip, Vector3 root, Vector3 colour) =>
        Triangle(Add(left, Vector3.UnitY, root), Add(right, Vector3.UnitY, root), Add(tip, Vector3.UnitY, colour));
}
