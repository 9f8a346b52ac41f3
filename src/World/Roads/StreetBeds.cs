namespace Roadmirth.World;

/// Strips of grass and flowers between town streets and those who walk beside them. Nothing in them stops a wheel, and they leave gaps
/// where people cross, before doors, and where cars stand. A street that is wider than its lanes need gives them some of its room.
sealed class StreetBeds
{
    /// Metres from the street's edge to where slabs begin behind a bed.
    public const double Deep = 1.1;

    readonly record struct Bed(double From, double To);

    readonly Layout region;
    readonly Mouth[] mouths;
    readonly Dictionary<(Road, int Side), List<Bed>> beds = [];

    public StreetBeds(Layout region, Mouth[] mouths)
    {
        const double zebra = 3.2, car = 2.9, door = 1.3; // half of what they need, in metres
        (this.region, this.mouths) = (region, mouths);
        var gaps = new List<(Road Road, int Side, double At, double Half)>();
        foreach (var (road, at) in Crosswalks.All(region, mouths)) gaps.AddRange([(road, -1, at, zebra), (road, 1, at, zebra)]);
        foreach (var house in ShopFronts.All(region).Keys)
        {
            var (road, at, _) = region.RoadBy(ShopFronts.Middle(house), static road => !road.IsYard);
            gaps.Add((road, Vector3.Dot(ShopFronts.Middle(house) - at.Position, at.Right) > 0 ? 1 : -1, at.S, door));
        }
        foreach (var pavement in region.Record.Towns.SelectMany(static town => town.Pavements))
        {
            var road = region.RoadRecords[pavement.Road];
            gaps.AddRange(StreetSpot.All(region, mouths, pavement).Where(static spot => spot.HasCar).Select(spot => (road, spot.Side, spot.S, car)));
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Plan(pavement, road, side, [.. gaps.Where(gap => gap.Road == road && gap.Side == side).Select(static gap => (gap.At, gap.Half))]);
        }
    }

    void Plan(Pavement pavement, Road road, int side, (double At, double Half)[] gaps)
    {
        const double step = .5, shortest = 5, fromMouth = 4, bend = 12; // metres, and degrees beyond which long trailers cut the inside of a bend
        if (!beds.TryGetValue((road, side), out var all)) beds[(road, side)] = all = [];
        var curve = region.Roads[road.Id];
        double from = pavement.From + fromMouth;
        for (double s = from; s < pavement.To - fromMouth; s += step)
        {
            if (!Array.Exists(gaps, gap => Math.Abs(gap.At - s) < gap.Half) && Streets.IsOpen(region, mouths, road, s, side, fromMouth)
                && side * Curve.TurnBetween(curve.At(s - 12).Heading, curve.At(s + 12).Heading) < bend) continue;
            End(s);
            from = s + step;
        }
        End(pavement.To - fromMouth);

        void End(double to) { if (to - from > shortest) all.Add(new(from, to)); }
    }

    public bool At(Road road, double s, int side) => beds.TryGetValue((road, side), out var all) && all.Exists(bed => s >= bed.From && s < bed.To);

    public IEnumerable<double> Ends(Road road, int side) => beds.TryGetValue((road, side), out var all) ? all.SelectMany(static bed => (double[])[bed.From, bed.To]) : [];

    /// How far they reach into a street, in metres, where its kerb goes on both ways for a while. Lines run beside them, and on straight past gaps.
    public double Reach(Road road, double s, int side)
    {
        const double needed = 3.8, most = .8, eased = 22, shortest = 70; // needed: from the middle
        if (region.PavementAt(road, s) is not { } pavement) return 0;
        double before = s - pavement.From, after = pavement.To - s;
        foreach (var m in mouths)
        {
            if (m.MiddleOn(road) is not { } at || !m.Opens(road, at, side)) continue;
            if (at < s) before = Math.Min(before, s - at - m.Opening);
            else after = Math.Min(after, at - s - m.Opening);
        }
        double room = Math.Clamp(region.WidthAt(road, s) / 2 - needed, 0, most);
        return before + after < shortest ? 0 : room * Smooth(0, eased, Math.Min(before, after));
    }

    public void Build(Pieces pieces)
    {
        const double apart = 1.25, rim = .75;
        const float size = .85f, turf = .1f;
        foreach (var ((road, side), all) in beds)
            foreach (var bed in all)
            {
                int count = (int)((bed.To - bed.From - 2 * rim) / apart);
                for (int i = 0; i <= count; i++)
                {
                    double s = (bed.From + bed.To) / 2 + (i - count / 2.0) * apart, middle = (Deep - Reach(road, s, side)) / 2;
                    var foot = region.Roads[road.Id].At(s).Beside(side * (region.WidthAt(road, s) / 2 + middle), turf);
                    if (StreetFlowers.At(region, road, foot) is { } prop) pieces.Put(prop, foot, i * 77, size);
                }
            }
    }
}
