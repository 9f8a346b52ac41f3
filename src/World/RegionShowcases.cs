namespace Roadmirth.World;

/// Regions to look at: each as a whole, and each scene of its main loop as the driver sees it. L shows the lanes.
static class RegionShowcases
{
    static readonly Dictionary<string, Region> built = [];

    /// "region-1" and "region-1-scene-05".
    [Showcase("region")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> All
    {
        get
        {
            foreach (var record in RegionRecord.All)
            {
                string number = record.Id[^1..];
                yield return new(number, game => Show(game, record, 0));
                for (int i = 0; i < record.MainLoop.Scenes.Length; i++)
                {
                    var scene = record.MainLoop.Scenes[i];
                    yield return new($"{number} scene {i + 1:00}", game => Show(game, record, scene.From + (scene.To - scene.From) * scene.Picture));
                }
            }
        }
    }

    static void Show(GameHost game, RegionRecord record, double metres)
    {
        Region region;
        lock (built)
            if (!built.TryGetValue(record.Id, out region!))
            {
                built.Clear(); // one is large enough
                built[record.Id] = region = new(record, RegionUse.Seen);
            }
        game.Add(new RegionWatch(record.Id)).Show(region);
        var (at, ahead) = DriversEye.Along(region.Layout, metres);
        var eye = new Thing("Eye", new Camera { FieldOfView = 44 })
        {
            Position = at,
            Angles = new(-MathF.Asin(ahead.Y) * 180 / MathF.PI, MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI, 0),
        };
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) eye.Add(new Thing("Head lamp", new Beam { Strength = .7f }) { Position = new(side * .85f, -1.4f, 2.2f), Angles = new(0, side * 2, 0) });
        game.Add(eye);
    }
}

/// What a truck's driver sees from the right-hand lane.
static class DriversEye
{
    const double high = 2.5, looksAhead = 24;

    /// At a distance along the main loop.
    public static (Vector3 At, Vector3 Ahead) Along(Layout region, double metres)
    {
        foreach (var leg in region.Record.MainLoop.Legs)
        {
            double length = Math.Abs(leg.To - leg.From);
            int way = Math.Sign(leg.To - leg.From);
            if (metres <= length) return On(region, leg.Road, leg.From + way * metres, way);
            metres -= length;
        }
        return Along(region, 0);
    }

    public static (Vector3 At, Vector3 Ahead) On(Layout region, string road, double s, int way)
    {
        var (record, curve) = (region.RoadRecords[road], region.Roads[road]);
        double lane = region.Has(record, "oneLane", s) ? 0 : record.LaneWidth / 2 * way;
        Vector3 at = curve.At(s).Beside(lane, high), to = curve.At(s + way * looksAhead).Beside(lane, high + .1);
        return (at, Vector3.Normalize(to - at));
    }
}
