namespace Roadmirth.World;

/// Leafy bushes, and beds of low ones.
static class Shrubs
{
    /// In bloom, if it has a colour. Its last level has few corners, which stand out as far as leaves do.
    public static Prop Bush(string name, uint? bloom) => Plants.Large(name, true, (34, b => Leafy(b, [(0, .55f, 0, .74f, .62f), (.70f, .38f, .28f, .56f, .46f), (-.62f, .36f, .34f, .54f, .44f), (.08f, .34f, -.68f, .52f, .42f)], 110, .56f, bloom, 42)),
        (110, b => Leafy(b, [(.1f, .45f, 0, 1.05f, .66f)], 14, .95f, bloom, 9)), (200, b => Leafy(b, [(.1f, .42f, 0, 1.70f, .95f)], 0, 0, bloom, 0)));

    public static void Leafy(MeshBuilder b, Clump[] clumps, int leaves, float size, uint? bloom = null, int blossoms = 0)
    {
        b.Round = new(0, -.3f, 0);
        float shade = leaves > 0 ? 1 : .88f; // what leaves throw on each other
        Foliage.Body(b, clumps, Hex(0x93A456) * shade, Hex(0x4C6636) * shade, leaves > 0 ? 8 : 9);
        Foliage.Leaves(b, clumps, Hex(0x93A456), Hex(0x4C6636), leaves, size, 8);
        if (bloom is { } colour) Foliage.Leaves(b, [.. clumps.Select(one => one.Moved(one.Middle, 1.12f))], Hex(colour), Hex(colour) * .8f, blossoms, size * .4f, 3);
        b.Round = null;
    }

    /// So low that a trailer rolls over it; its leaves take something of its flowers' colour, so that many of them are one soft carpet.
    /// Weak computers show the grass around it alone.
    public static Prop Bed(string name, uint? bloom)
    {
        Clump[] clumps = [(0, .20f, 0, .66f, .34f), (.52f, .15f, .30f, .50f, .28f), (-.50f, .16f, -.26f, .52f, .28f)];
        Vector3 green = Hex(0x6A8A4A), dark = Hex(0x3C5A39), petals = Hex(bloom ?? 0x6A8A4A), leaves = Vector3.Lerp(green, petals, .16f);
        return Plants.Large(name, false, (30, b =>
        {
            Foliage.Body(b, clumps, leaves, dark, 8);
            Foliage.Leaves(b, clumps, leaves, dark, bloom == null ? 80 : 44, .40f, 8);
            if (bloom != null) Foliage.Leaves(b, [.. clumps.Select(one => one.Moved(one.Middle, 1.12f))], petals * 1.04f, petals * .8f, 84, .27f, 3);
        }), (180, b => Foliage.Body(b, [(0, .16f, 0, .95f, .36f)], Vector3.Lerp(leaves, petals, .7f), dark, 8))) with { IsLush = true };
    }
}
