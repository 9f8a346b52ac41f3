namespace Roadmirth.World;

/// Open land is farmed: slanted plots in their own greens, with unmown rims between them. In the south, some are orchards.
static class Patchwork
{
    const double wide = 84, deep = 148;
    static readonly Vector3[] crops = [Hex(0x748450), Hex(0x5E744A), Hex(0x878A5A), Hex(0x6B7E4E), Hex(0x808856), Hex(0x546A46), Hex(0x7A8452)];
    static readonly Vector3[] southern = [Hex(0x9A9764), Hex(0x808E56), Hex(0xB2A16E), Hex(0x8D955A), Hex(0xA59366), Hex(0x78884E), Hex(0x99985F)];
    static readonly Vector3 track = Hex(0xA8956F), soil = Hex(0xBB9B6E);

    /// Which plot a point is in, how far it is from the plot's rim, and a number that names that rim.
    public static (int Plot, float Rim, int Side) At(double x, double z)
    {
        x += 26 * Noise.At(x / 160, z / 160, 61);
        z += 26 * Noise.At(x / 160, z / 160, 62);
        double u = (x * .91 - z * .41) / wide, v = (x * .41 + z * .91) / deep;
        v += .37 * Math.Floor(u); // plots don't meet at four corners
        int i = (int)Math.Floor(u), j = (int)Math.Floor(v);
        double a = u - i, b = v - j, left = Math.Min(a, 1 - a) * wide, low = Math.Min(b, 1 - b) * deep;
        int side = left < low ? (int)Math.Round(u) * 7919 + j : (int)Math.Round(v) * 104729 + i * 31 + 5;
        return (i * 131 + j, (float)Math.Min(left, low), side);
    }

    /// Trees stand in rows on it.
    public static bool IsOrchard(double x, double z) => At(x, z) is (var plot, > 5f, _) && Noise.Dice(plot, 5, 63) < .3f;

    public static Vector3 Colour(Vector3 ground, double x, double z, bool isSouth)
    {
        var (plot, rim, side) = At(x, z);
        var crop = isSouth && Noise.Dice(plot, 5, 63) < .3f ? soil : (isSouth ? southern : crops)[(int)(Noise.Dice(plot, 3, 63) * 6.99f)];
        bool mown = Noise.Dice(plot, 4, 63) < .45f;
        if (mown && ((int)Math.Floor((x * .91 - z * .41) / 7) & 1) == 0) crop *= .94f;
        var c = Mix(ground * .90f, crop, .88 * Smooth(.8, 2.2, rim));
        return Noise.Dice(side, 1, 71) > .80f ? Mix(track, c, Smooth(.7, 1.6, rim)) : c; // some rims are farm tracks
    }

    /// Whether land is farmed: open, gentle, low, and away from the water.
    public static bool Farmed(GroundShape ground, GroundCover cover, double x, double z, double y, double steep) =>
        y < 104 && steep > .955 && z < 640 && ground.FromWater(x, z) > 14 && cover.WoodAt(x, z) == null && cover.FieldAt(x, z) == null && !cover.IsNearRock(x, z);
}
