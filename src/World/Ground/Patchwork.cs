namespace Roadmirth.World;

/// Open land is farmed: slanted plots, each with a crop of its own, and unmown rims between them. In the south, some are orchards.
static class Patchwork
{
    const double wide = 84, deep = 148;
    static readonly Vector2 along = new(.41f, .91f);
    static readonly string[] northern = ["mown", "tall", "clover", "hay", "mown", "stubble", "clover", "mown", "potatoes"], southern = ["dry", "mown", "stubble", "dry", "clover", "hay"];
    static readonly Vector3 track = Hex(0xA8956F);

    /// Which plot a point is in, how far it is from the plot's rim, and a number that names that rim.
    public static (int Plot, float Rim, int Side) At(double x, double z)
    {
        x += 26 * Noise.At(x / 160, z / 160, 61);
        z += 26 * Noise.At(x / 160, z / 160, 62);
        double u = (x * along.Y - z * along.X) / wide, v = (x * along.X + z * along.Y) / deep;
        v += .37 * Math.Floor(u); // plots don't meet at four corners
        int i = (int)Math.Floor(u), j = (int)Math.Floor(v);
        double a = u - i, b = v - j, left = Math.Min(a, 1 - a) * wide, low = Math.Min(b, 1 - b) * deep;
        int side = left < low ? (int)Math.Round(u) * 7919 + j : (int)Math.Round(v) * 104729 + i * 31 + 5;
        return (i * 131 + j, (float)Math.Min(left, low), side);
    }

    static bool IsOrchard(int plot) => Noise.Dice(plot, 5, 63) < .3f;

    /// Trees stand in rows on it.
    public static bool IsOrchard(double x, double z) => At(x, z) is (var plot, > 5f, _) && IsOrchard(plot);

    static string Crop(int plot, bool isSouth)
    {
        if (isSouth && IsOrchard(plot)) return "grove";
        var all = isSouth ? southern : northern;
        return all[(int)(Noise.Dice(plot, 3, 63) * (all.Length - .01f))];
    }

    /// Whether it was cut: nothing stands on it.
    public static bool IsCut(double x, double z, bool isSouth) => At(x, z) is (var plot, > 2f, _) && Crop(plot, isSouth) is "mown" or "hay" or "stubble";
    /// Whether what was cut there lies in bales.
    public static bool IsBaled(double x, double z, bool isSouth) => At(x, z) is (var plot, > 7f, _) && Crop(plot, isSouth) is "hay" or "stubble";

    public static Vector3 Colour(Vector3 ground, double x, double z, bool isSouth)
    {
        var (plot, rim, side) = At(x, z);
        var c = Mix(ground * .86f, Crops.Colour(ground, Crop(plot, isSouth), along, x, z), .74 * Smooth(1, 5, rim - 3 * Noise.At(x / 6, z / 6, 64)));
        return Tracked(c, rim, side);
    }

    /// Some rims are farm tracks.
    static Vector3 Tracked(Vector3 c, float rim, int side) => IsTrack(side) ? Mix(track, c, Smooth(1.2, 2.1, rim)) : c;
    static bool IsTrack(int side) => Noise.Dice(side, 1, 71) > .72f;

    /// They go on to the next road.
    public static Vector3 Tracked(Vector3 c, double x, double z) => At(x, z) is var (_, rim, side) ? Tracked(c, rim, side) : c;
    public static bool IsTrack(double x, double z, float wide = 2) => At(x, z) is var (_, rim, side) && rim < wide && IsTrack(side);

    /// Whether land is farmed: open, gentle, low, and away from the water.
    public static bool Farmed(GroundShape ground, GroundCover cover, double x, double z, double y, double steep) =>
        y < 135 && steep > .955 && z < 640 && ground.FromWater(x, z) > 14 && cover.WoodAt(x, z) == null && cover.FieldAt(x, z) == null && !cover.IsNearRock(x, z);
}
