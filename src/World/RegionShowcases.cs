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

    /// A driver comes to the lights at Redgate, where everybody brakes.
    [Showcase("road-worn")]
    static void Worn(GameHost game) => Show(game, RegionRecord.Get("WorldRegion4")!, 5195);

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
            Angles = DriversEye.Turn(ahead),
        };
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) eye.Add(new Thing("Head lamp", new Beam { Strength = .55f }) { Position = new(side * .85f, -1.4f, 2.2f), Angles = new(0, side * 2, 0) });
        game.Add(eye);
        game.Add(OtherDriver.At(region.Layout, metres + 42, (int)metres, isMet: true));
        game.Add(OtherDriver.At(region.Layout, metres + 90, (int)metres + 3, isMet: false));
    }
}

/// Somebody else on the road: no view of it is empty in the game either.
sealed class OtherDriver(ModelView view) : Component
{
    static readonly (string Model, uint Paint)[] all =
        [("rigid", 0x3F7FA3), ("saloon", 0xB8452F), ("camper", 0xE6E2D8), ("pickup", 0xE8B93C), ("coach", 0x4E8C7A), ("estate", 0x8FA3AD), ("van", 0xD98A3D)];

    public static Thing At(Layout region, double metres, int number, bool isMet)
    {
        var (eye, ahead) = DriversEye.Along(region, metres, isMet);
        var (model, paint) = all[number % all.Length];
        var view = new ModelView(Fleet.Get(model));
        view[Engine.Slot.Paint].Colour = Hex(paint);
        return new("Other driver", view, new OtherDriver(view)) { Position = eye - Vector3.UnitY * DriversEye.High, Angles = DriversEye.Turn(ahead) };
    }

    protected override void OnUpdate() => view[Engine.Slot.Head].Glow = view[Engine.Slot.Tail].Glow = view[Engine.Slot.Marker].Glow = Game.Stage.Air.Lamps * .6f;
}

/// What a truck's driver sees from the right-hand lane.
static class DriversEye
{
    public const float High = 2.5f;
    const double looksAhead = 24;

    public static Vector3 Turn(Vector3 ahead) => new(-MathF.Asin(ahead.Y) * 180 / MathF.PI, MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI, 0);

    /// At a distance along the main loop; or of somebody who comes from there.
    public static (Vector3 At, Vector3 Ahead) Along(Layout region, double metres, bool isMet = false)
    {
        foreach (var leg in region.Record.MainLoop.Legs)
        {
            double length = Math.Abs(leg.To - leg.From);
            int way = Math.Sign(leg.To - leg.From);
            if (metres <= length) return On(region, leg.Road, leg.From + way * metres, isMet ? -way : way);
            metres -= length;
        }
        return Along(region, 0, isMet);
    }

    public static (Vector3 At, Vector3 Ahead) On(Layout region, string road, double s, int way)
    {
        var (record, curve) = (region.RoadRecords[road], region.Roads[road]);
        double lane = region.Has(record, SectionKind.OneLane, s) ? 0 : record.LaneWidth / 2 * way;
        Vector3 at = curve.At(s).Beside(lane, High), to = curve.At(s + way * looksAhead).Beside(lane, High + .1);
        return (at, Vector3.Normalize(to - at));
    }
}
