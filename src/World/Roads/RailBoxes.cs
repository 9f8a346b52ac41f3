namespace Roadmirth.World;

/// Flower boxes between the pillars of long bridges, whose decks would be bare. Only strong computers draw them.
static class RailBoxes
{
    /// Metres: of a bridge that has them; how far beside the road they stand, and how high.
    const double shortest = 60, aside = .32, kerb = .16;
    const float length = 3.4f, wide = .4f, high = .34f, seen = 180;

    static readonly Prop clay = Box("clay rail box", Hex(0xB4603C)), stone = Box("stone rail box", Hex(0xC4B8A2));

    static Prop Box(string name, Vector3 colour)
    {
        var mesh = new MeshBuilder { Unevenness = .02f };
        mesh.Box(new(0, high / 2, 0), new(wide, high, length), colour);
        return new(name, [mesh.ToMesh()], [seen], Shadow: true) { IsLush = true };
    }

    public static void Build(Pieces pieces, Layout region, Road road, Section bridge)
    {
        if (bridge.To - bridge.From < shortest) return;
        var (first, step) = Bridges.Pillars(bridge);
        var (curve, rows, box) = (region.Roads[road.Id], LaneBed.Rows(region), region.Record.Ground.IsDesert ? clay : stone);
        for (int i = 1; first + i * step is var s && s < bridge.To; i += 2)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var at = curve.At(s);
                var foot = at.Beside(side * (region.WidthAt(road, s) / 2 + aside), kerb);
                pieces.Put(box, foot, at.Heading);
                for (int k = -1; k <= 1; k++) pieces.Put(rows[(i / 2 + k * k) % rows.Length], foot + at.Ahead * (1.1f * k) + Vector3.UnitY * (high - .06f), 77 * (s + k), .62f);
            }
    }
}
