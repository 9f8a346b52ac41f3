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

/// What grows on branches. A crown is the same few soft clumps at every distance: cool and dark below, light where the sky
/// reaches it. From close by, leaves stand out of them.
static class Foliage
{
    /// How deep leaves are rooted in a clump, and how far they reach out of it.
    const float deep = .24f, outside = .34f;
    /// The solid part of a clump.
    const float body = .90f;
    static readonly Vector3 cool = new(.80f, .96f, 1.14f);

    /// From the dark to the light: by the height in its crown, by where it looks, and by chance.
    static Vector3 Tone(Vector3 light, Vector3 dark, float high, float up, float chance) => Vector3.Lerp(dark * cool, light, Math.Clamp(.14f + .52f * high + .34f * up + .22f * chance, 0, 1.12f));

    static (float Foot, float High) Reach(Clump[] clumps)
    {
        float foot = clumps.Min(one => one.Y - one.High);
        return (foot, clumps.Max(one => one.Y + one.High) - foot);
    }

    static bool IsHidden(Clump[] clumps, Clump own, Vector3 at) => Array.Exists(clumps, other => other != own && ((at - other.Middle) / other.Radii).LengthSquared() < .56f);

    /// The clumps themselves.
    public static void Body(MeshBuilder b, Clump[] clumps, Vector3 light, Vector3 dark, bool coarse = false)
    {
        var (foot, high) = Reach(clumps);
        for (int i = 0; i < clumps.Length; i++)
        {
            var clump = clumps[i];
            Vector3 Side(int up) => Tone(light, dark, (clump.Y + up * clump.High - foot) / high, up, .4f);
            b.Puff(clump.Middle, clump.Radii * body, Side(1), Side(-1), .13f, i + 1, coarse, at => IsHidden(clumps, clump, at));
        }
    }

    /// So many leaves over all clumps.
    public static void Leaves(MeshBuilder b, Clump[] clumps, Vector3 light, Vector3 dark, int count, float size, int seed)
    {
        var (dice, heart) = (new Random(seed), b.Round);
        var (foot, high) = Reach(clumps);
        float surface = clumps.Sum(one => one.Surface);
        foreach (var clump in clumps)
        {
            int own = (int)MathF.Round(count * clump.Surface / surface);
            float turn = dice.NextSingle() * 6, depth = deep * Math.Min(1, clump.Wide), reach = depth + outside * Math.Min(1, clump.Wide * clump.Wide);
            for (int i = 0; i < own; i++)
            {
                float up = 1 - 2 * (i + .5f) / own, flat = MathF.Sqrt(1 - up * up); // evenly all around, like seeds in a sunflower
                var way = new Vector3(MathF.Cos(i * 2.4f + turn) * flat, up, MathF.Sin(i * 2.4f + turn) * flat);
                var outward = Vector3.Normalize(way / clump.Radii);
                var at = clump.Middle + way * clump.Radii - outward * Math.Min(depth, clump.High * .5f);
                if (IsHidden(clumps, clump, at)) continue;
                var aside = Vector3.Normalize(Vector3.Cross(outward, new(dice.NextSingle() - .5f, dice.NextSingle() - .5f, dice.NextSingle() - .5f)));
                var along = Vector3.Normalize(Vector3.Cross(outward, aside) - Vector3.UnitY * .4f);
                float wide = size * (.58f + .30f * clump.Wide) * (.7f + .6f * dice.NextSingle());
                var colour = Tone(light, dark, (at.Y - foot) / high, outward.Y, dice.NextSingle());
                b.Fabric = i % 2 == 0 ? Fabric.Spray : Fabric.Sprig;
                b.LitAs = Vector3.Normalize(heart is { } middle ? outward + Vector3.Normalize(at - middle) : outward); // like the clump that it grows on
                Vector3 root = colour * .92f, back = at - along * wide * .35f + outward * depth * (i % 3 == 0 ? 0 : .9f); // most lie on it like shingles, some stand off
                b.Leaf(outward, (at + along * wide * .62f + outward * reach * (i % 3 == 0 ? 1.4f : .8f), colour * 1.06f), (back + aside * wide * .70f, root), (back - aside * wide * .70f, root));
            }
        }
        (b.Fabric, b.LitAs) = (Fabric.None, null);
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
