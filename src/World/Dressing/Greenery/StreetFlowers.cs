namespace Roadmirth.World;

/// What grows beside a town's streets: each street has a colour of its own and one that goes with it, in long drifts, with low green and
/// plain grass between them, so that the eye finds rest.
static class StreetFlowers
{
    readonly record struct Pair(Prop Main, Prop With, Prop Green);

    static readonly Pair blue = new(Plants.LowLavender, Plants.Jessamine, Plants.LowBox), rose = new(Plants.Oleander, Plants.Jessamine, Plants.LowBox), yellow = new(Plants.LowBroom, Plants.Jessamine, Plants.LowBox),
        sage = new(Plants.LowSage, Plants.Agave, Plants.Agave), gold = new(Plants.LowBroom, Plants.Agave, Plants.Agave);

    static Pair[] Of(string region) => region[^1] switch { '2' => [rose, blue], '3' => [rose, yellow], '4' => [gold, sage], _ => [blue, yellow] };

    /// None where grass is left plain.
    public static Prop? At(Layout region, Road road, Vector3 place)
    {
        const float plain = .27f, green = .44f;
        const double drift = 17, shade = 29; // metres
        var pairs = Of(region.Record.Id);
        var pair = pairs[region.Record.Roads.IndexOf(road) % pairs.Length];
        float thick = Noise.At(place.X / drift, place.Z / drift, 131) + .06f * (Noise.Dice((int)(place.X * 3), (int)(place.Z * 3), 132) - .5f);
        return thick < plain ? null : thick < green ? pair.Green : Noise.At(place.X / shade, place.Z / shade, 133) < .62f ? pair.Main : pair.With;
    }
}
