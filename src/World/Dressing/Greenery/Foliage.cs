namespace Roadmirth.World;

/// A ball of leaves: its middle, half its width, half its height.
readonly record struct Clump(float X, float Y, float Z, float Wide, float High)
{
    public Vector3 Middle => new(X, Y, Z);
    public Vector3 Radii => new(Wide, High, Wide);
    public float Surface => Wide * (Wide + High);
    public Clump Moved(Vector3 to, float size) => new(to.X, to.Y, to.Z, Wide * size, High * size);
    public static implicit operator Clump((float X, float Y, float Z, float Wide, float High) it) => new(it.X, it.Y, it.Z, it.Wide, it.High);
}

/// What grows on branches. A crown is the same few rounded masses at every distance: blue-green and dark below and where they
/// meet, warm where the sky reaches them. From close by, small leaves stand out of them.
static class Foliage
{
    /// The solid part of a clump.
    const float body = .84f;
    /// From afar that share of a crown's leaves is left, so much wider. On the way there the shader does it (prop.vert.glsl).
    const float left = .37f, wider = 1.4f;
    static readonly Vector3 cool = new(.88f, 1.16f, 1.60f), warm = new(1.05f, 1.02f, .84f);

    /// From the dark to the light: by the height in its crown and by where it looks.
    static Vector3 Tone(Vector3 light, Vector3 dark, float high, float up) => Vector3.Lerp(dark * cool, light * warm, Math.Clamp(.42f + .30f * high + .34f * up, 0, 1.06f));

    static (float Foot, float High) Reach(Clump[] clumps)
    {
        float foot = clumps.Min(one => one.Y - one.High);
        return (foot, clumps.Max(one => one.Y + one.High) - foot);
    }

    /// How much light other clumps leave to a place on this one: none within them.
    static float Open(Clump[] clumps, Clump own, Vector3 at)
    {
        float open = 1;
        foreach (var other in clumps)
            if (other != own && ((at - other.Middle) / other.Radii).Length() is var away && away < 1.4f) open = away < .76f ? 0 : Math.Min(open, (away - .70f) / .70f);
        return open;
    }

    /// The clumps themselves.
    public static void Body(MeshBuilder b, Clump[] clumps, Vector3 light, Vector3 dark, int faces, Fabric fabric = Fabric.Crown)
    {
        var (foot, high) = Reach(clumps);
        b.Fabric = fabric;
        for (int i = 0; i < clumps.Length; i++)
        {
            var clump = clumps[i];
            float up = (clump.Y - foot) / high;
            b.Puff(clump.Middle, clump.Radii * body, Tone(light, dark, up, 1), Tone(light, dark, up, -1), .09f, i + 1, faces, at => Open(clumps, clump, at));
        }
        b.Fabric = Fabric.None;
    }

    /// So many bunches of leaves over all clumps, so many metres wide. At a crown's rim the sky shows between them. Thinned: how often.
    public static void Leaves(MeshBuilder b, Clump[] clumps, Vector3 light, Vector3 dark, int count, float size, int seed, int thinned = 0)
    {
        var (dice, heart) = (new Random(seed), b.Round);
        var (foot, high) = Reach(clumps);
        float surface = clumps.Sum(one => one.Surface), widest = clumps.Max(one => one.Wide);
        foreach (var clump in clumps)
        {
            int own = (int)MathF.Round(count * clump.Surface / surface);
            float turn = dice.NextSingle() * 6;
            for (int i = 0; i < own; i++)
            {
                float up = own == 1 ? .7f : 1 - 2 * ((i + .7f) * .75488f % 1), flat = MathF.Sqrt(1 - up * up), loose = dice.NextSingle(), away = .78f + .40f * loose * loose; // evenly all around, however few of them are left
                var way = new Vector3(MathF.Cos(i * 3.58f + turn) * flat, up, MathF.Sin(i * 3.58f + turn) * flat);
                Vector3 looks = MeshBuilder.OnPuff(way, clump.Radii), at = clump.Middle + way * clump.Radii * new Vector3(away, MathF.Min(away, .88f), away); // none floats above its top
                float open = Open(clumps, clump, at), wide = size * MathF.Pow(wider, thinned) * (.45f + .35f * clump.Wide / widest + .4f * dice.NextSingle());
                if (open == 0) continue;
                var colour = Tone(light, dark, (clump.Y - foot) / high, looks.Y) * ((.62f + .38f * open) * (.94f + .12f * dice.NextSingle()));
                if (heart is { } middle) looks = Vector3.Normalize(looks * 1.5f + Vector3.Normalize(at - middle));
                int lasts = i < own * left * left ? 2 : i < own * left ? 1 : 0;
                if (lasts < thinned) continue;
                b.Fabric = i % 2 == 0 ? Fabric.Spray : Fabric.Sprig;
                b.Bunch(at, wide, looks, colour * 1.12f, colour * .86f, lasts);
            }
        }
        b.Fabric = Fabric.None;
    }

    /// The same from afar, as a single triangle.
    public static void FarBough(MeshBuilder b, Vector3 from, Vector3 to, float wide, Vector3 inside, Vector3 colour)
    {
        Vector3 way = to - from, aside = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY)) * wide, root = from + way * .16f;
        b.Fabric = Fabric.Fan;
        b.Leaf(way + Vector3.UnitY, (root + aside, inside), (root - aside, inside), (to, colour * 1.1f));
        b.Fabric = Fabric.None;
    }

    /// What hangs from such a bough on both sides.
    public static void Fringe(MeshBuilder b, Vector3 from, Vector3 to, float wide, Vector3 inside, Vector3 colour)
    {
        Vector3 way = to - from, aside = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY)) * wide;
        b.Fabric = Fabric.Fan;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Vector3 root = from + way * (side < 0 ? .48f : .36f) + aside * (side * .42f), along = way * .19f - aside * (side * .26f), tip = from + way * (side < 0 ? .90f : .78f) + aside * (side * .80f) - Vector3.UnitY * (wide * (side < 0 ? .68f : .52f));
            b.Leaf(way with { Y = 0 } + aside * side, (root + along, inside), (root - along, inside), (tip, colour));
        }
        b.Fabric = Fabric.None;
    }

    /// The shoot at a tree's top.
    public static void Leader(MeshBuilder b, Vector3 foot, Vector3 tip, float wide, Vector3 low, Vector3 high)
    {
        b.Fabric = Fabric.Fan;
        for (int i = 0; i < 3; i++)
        {
            Vector3 Rim(float corner) => foot + new Vector3(MathF.Cos(corner * MathF.Tau / 3), 0, MathF.Sin(corner * MathF.Tau / 3)) * wide;
            b.Leaf(Rim(i + .5f) - foot, (Rim(i), low), (Rim(i + 1), low), (tip, high));
        }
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
