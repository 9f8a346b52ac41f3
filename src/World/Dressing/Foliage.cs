namespace Roadmirth.World;

/// A ball of leaves: its middle, half its width, half its height.
readonly record struct Clump(float X, float Y, float Z, float Wide, float High)
{
    public Vector3 Middle => new(X, Y, Z);
    public Vector3 Radii => new(Wide, High, Wide);
    public float Surface => Wide * (Wide + High);
    public static implicit operator Clump((float X, float Y, float Z, float Wide, float High) it) => new(it.X, it.Y, it.Z, it.Wide, it.High);
}

/// What grows on branches. Crowns are dark within and below, and light where the sky reaches them; their rims are ragged, and one
/// sees through between their clumps.
static class Foliage
{
    /// How deep the outermost leaves go into a clump.
    const float deep = .36f;

    /// So many leaves over all clumps, around dark hearts, if they have any.
    public static void Leaves(MeshBuilder b, Clump[] clumps, Vector3 light, Vector3 dark, int count, float size, int seed, bool hasHearts = true)
    {
        var dice = new Random(seed);
        float foot = clumps.Min(one => one.Y - one.High), high = clumps.Max(one => one.Y + one.High) - foot, surface = clumps.Sum(one => one.Surface);
        foreach (var clump in clumps)
        {
            int own = (int)MathF.Round(count * clump.Surface / surface);
            float turn = dice.NextSingle() * 6;
            b.Fabric = Fabric.Sprig;
            if (hasHearts) Heart(b, clump, turn, Vector3.Lerp(dark, light, .15f + .60f * (clump.Y - foot) / high) * .92f, dark * (.55f + .3f * (clump.Y - foot) / high));
            for (int i = 0; i < own; i++)
            {
                float up = 1 - 2 * (i + .5f) / own, flat = MathF.Sqrt(1 - up * up); // evenly all around, like seeds in a sunflower
                var way = new Vector3(MathF.Cos(i * 2.4f + turn) * flat, up, MathF.Sin(i * 2.4f + turn) * flat);
                var outward = Vector3.Normalize(way / clump.Radii);
                var at = clump.Middle + way * clump.Radii - outward * Math.Min(deep, clump.High * .5f);
                if (Array.Exists(clumps, other => other != clump && ((at - other.Middle) / other.Radii).LengthSquared() < .6f)) continue;
                var aside = Vector3.Normalize(Vector3.Cross(outward, new(dice.NextSingle() - .5f, dice.NextSingle() - .5f, dice.NextSingle() - .5f)));
                var along = Vector3.Normalize(Vector3.Cross(outward, aside) - Vector3.UnitY * .4f);
                float wide = size * (.5f + .26f * clump.Wide) * (.7f + .6f * dice.NextSingle());
                var colour = Vector3.Lerp(dark, light, Math.Clamp(.12f + .55f * (at.Y - foot) / high + .30f * outward.Y + .22f * dice.NextSingle(), 0, 1.1f));
                b.Fabric = i % 2 == 0 ? Fabric.Spray : Fabric.Sprig;
                Vector3 root = colour * .80f, back = at - along * wide * .35f;
                b.Leaf(outward, (at + along * wide * .75f + outward * (deep + .12f) * (.7f + .6f * dice.NextSingle()), colour * 1.10f), (back + aside * wide * .55f, root), (back - aside * wide * .55f, root));
            }
        }
        b.Fabric = Fabric.None;
    }

    static void Heart(MeshBuilder b, Clump clump, float turn, Vector3 above, Vector3 below)
    {
        var radii = clump.Radii * .86f;
        Vector3 up = clump.Middle + radii * Vector3.UnitY, down = clump.Middle - radii * Vector3.UnitY;
        for (int i = 0; i < 4; i++)
        {
            Vector3 p = Rim(i), q = Rim(i + 1), outward = (p + q) / 2 - clump.Middle;
            var side = Vector3.Lerp(below, above, .45f);
            b.Leaf(outward + radii * Vector3.UnitY, (up, above), (p, side), (q, side));
            b.Leaf(outward - radii * Vector3.UnitY, (down, below), (p, side), (q, side));
        }

        Vector3 Rim(int corner) => clump.Middle + radii * 1.1f * new Vector3(MathF.Cos(turn + corner * MathF.PI / 2), .1f, MathF.Sin(turn + corner * MathF.PI / 2));
    }

    /// The same from afar, as a single triangle.
    public static void FarBough(MeshBuilder b, Vector3 from, Vector3 to, float wide, Vector3 inside, Vector3 colour)
    {
        Vector3 way = to - from, aside = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY)) * wide, root = from + way * .16f;
        b.Fabric = Fabric.Fan;
        b.Leaf(way + Vector3.UnitY, (root + aside, inside), (root - aside, inside), (to, colour * 1.1f));
        b.Fabric = Fabric.None;
    }

    /// A bough of needles that hangs from the stem like a ridged roof, dark where it begins and below.
    public static void Bough(MeshBuilder b, Vector3 from, Vector3 to, float wide, Vector3 inside, Vector3 colour, Vector3? below)
    {
        Vector3 way = to - from, aside = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY)) * wide, middle = from + way * .55f - Vector3.UnitY * wide * .45f;
        (Vector3, Vector3) root = (from, inside), tip = (to, colour * 1.14f), left = (middle + aside, colour * .80f), right = (middle - aside, colour * .80f);
        b.Fabric = Fabric.Bough;
        b.Leaf(Vector3.UnitY + aside, root, left, tip);
        b.Leaf(Vector3.UnitY - aside, root, right, tip);
        if (below is { } shade)
            foreach (var side in (ReadOnlySpan<Vector3>)[middle + aside, middle - aside]) b.Leaf(-Vector3.UnitY, (from, shade), (side, shade), (to, shade));
        b.Fabric = Fabric.None;
    }
}
