using Roadmirth.Game.Drive;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// A region's staged scenes and changing props: other ones at other places on each visit. They live as far as one can see
/// them, so nobody sees one begin.
public static class RegionScenes
{
    const float sight = 420, gone = 480;
    const int apart = 7, candidates = 9; // metres between what lies around at a spot; how much of it there may be on a visit

    /// What lies or stands around, and how often. Whoever has parked in a meadow is there: a car alone looks as if traffic had lost it.
    static readonly (SceneItem[] Items, float Weight)[] props =
    [
        ([new("log pile")], 1), ([new("cone")], .6f), ([new("estate", Paint: "#3F7FA3 #B8452F"), new("fire", .1f, -3.5f), new("slim", 1.4f, -3.2f, -100, Motion: "Sitting", Dress: 4)], 1), ([new("gravel heap")], 1),
        ([new("boat", Paint: "#2F7C86 #F2B233")], 1), ([new("work barrier")], 1), ([new("farm tractor")], .8f), ([new("tent", Paint: "#E0762E #4E8C4A")], .8f), ([new("bale")], 1), ([new("arrow board")], .5f),
        ([new("camper", Paint: "#7FA8B8 #E8B93C"), new("stout", .4f, -3.5f, -110, Motion: "DrinkingTea", Dress: 9)], 1), ([new("earth heap")], 1),
        ([new("pickup", Paint: "#7A3E6C #2F5D3E"), new("medium", -.3f, -3.4f, 140, Motion: "Looking", Dress: 6)], 1), ([new("light tower")], .7f), ([new("hive", Paint: "#F2B233 #4FA0A8")], .8f), ([new("log")], 1),
        ([new("van", Paint: "#E6E2D8 #E0762E"), new("medium", .5f, -3.4f, -100, Motion: "Phoning", Dress: 15)], 1),
    ];

    /// Beside a fair's wheel: some of them, and not always at the same place.
    static readonly string[] rides = ["carousel", "ice-cream", "concert"];

    static Landmark? WheelOf(RegionRecord record) => record.Landmarks.FirstOrDefault(static mark => mark.Id == "Wheel");

    public static string VisitsKey(string region) => $"Visits.{region}";

    /// So often he was there before.
    public static int VisitsOf(string region, Preferences memory) => memory.GetInt(VisitsKey(region));

    /// Away from the main thread: models and people take their time. Other visits' ones come with their visit.
    public static void Prepare(string region, int visit)
    {
        Models.Creatures.Figures.Prepare(Models.Creatures.Figures.People);
        string[] fair = WheelOf(RegionRecord.Get(region)!) == null ? [] : rides;
        foreach (var item in Due(region, visit).Select(static scene => scene.Name).Concat(fair).SelectMany(static name => Content.Get<StagedScene>(name)!.Items).Concat(LeftAround(visit).SelectMany(static prop => prop.Items)))
            foreach (string name in (ReadOnlySpan<string>)[item.What, item.Load]) SceneThings.Prepare(name);
    }

    internal static IEnumerable<(SceneItem[] Items, float Weight)> LeftAround(int visit) => Enumerable.Range(visit * candidates, candidates).Select(static i => props[i % props.Length]);

    /// Those of one visit, and the number of each one's spot. The main one stands at the first or second spot that he passes.
    public static IEnumerable<(string Name, int Spot)> Due(string region, int visit)
    {
        var (spots, visits) = Content.Get<RegionVisits>(region)!;
        int[] order = [visit % 2, 1 - visit % 2, 2 + visit % (spots.Length - 2)];
        return visits[visit % visits.Length].Select((name, i) => (name, spots[order[i]] - 1));
    }

    /// Counts his visits.
    public static void AddTo(Thing region, RegionRecord record, WorldAreaHandler handler, Preferences memory)
    {
        int visit = VisitsOf(record.Id, memory);
        memory.SetInt(VisitsKey(record.Id), visit + 1);
        var all = region.Add(new Thing("Scenes"));
        var free = record.SceneSpots.ToList();
        foreach (var (name, number) in Due(record.Id, visit))
        {
            var spot = record.SceneSpots[number];
            free.Remove(spot);
            var scene = new WorldEventEntry(all.Add(Stage(name, Content.Get<StagedScene>(name)!, visit)));
            handler.worldEventSpawners.Add(all.Add(new WorldEventSpawner { events = [scene], spawnPoints = [all.Add(At(spot, new Thing(spot.Id)))], maxActiveEvents = 1, randomizeRotation = false, enableDistance = sight, disableDistance = gone }));
        }
        free.RemoveAll(spot => IsInTown(record, spot));
        if (WheelOf(record) is { } wheel) handler.worldEventSpawners.Add(all.Add(Fair(all, wheel, visit)));
        var left = LeftAround(visit).Take(3 * free.Count).Select((prop, i) => new WeightedObject(all.Add(At(free[i % free.Count], Together(prop.Items[0].What, prop.Items, visit), (i / free.Count - 1) * apart)), prop.Weight));
        handler.weightedDistanceActivator.Add(all.Add(new WeightedDistanceActivator { objects = [.. left], minObjects = 2, maxObjects = 4, enableDistance = sight, disableDistance = gone }));
        all.Add(new WeightedDistanceActivatorStarter()); // for who comes later than the handler waits
    }

    /// Nobody leaves hay or tents before a shop.
    static bool IsInTown(RegionRecord record, SceneSpot spot)
    {
        const float near = 30;
        return record.Towns.SelectMany(static town => town.Houses).Any(house => house.Area.Any(corner => Vector3.Distance(corner.At, new((float)spot.X, 0, (float)spot.Z)) < near));
    }

    /// Outside the ring of stalls, each with its front to the wheel.
    static WorldEventSpawner Fair(Thing all, Landmark wheel, int visit)
    {
        const float away = 31;
        var spots = new Group<Thing>();
        foreach (float angle in (ReadOnlySpan<float>)[195, 285, 330])
            spots.Add(all.Add(new Thing("Ride") { Position = new Vector3((float)wheel.X, (float)wheel.Y, (float)wheel.Z) + Vector3.Transform(Vector3.UnitZ * away, Turns.Of(0, angle)), Rotation = Turns.Of(0, angle - 90) }));
        return new()
        {
            events = [.. rides.Select(name => new WorldEventEntry(all.Add(Stage(name, Content.Get<StagedScene>(name)!, visit))))], spawnPoints = spots,
            minActiveEvents = 2, randomizeRotation = false, enableDistance = sight, disableDistance = gone,
        };
    }

    static Thing At(SceneSpot spot, Thing thing, float ahead = 0)
    {
        thing.Rotation = Turns.Of(0, (float)spot.Heading);
        thing.Position = new Vector3((float)spot.X, (float)spot.Y, (float)spot.Z) + Vector3.Transform(new(0, 0, ahead), thing.Rotation);
        return thing;
    }

    static Thing Stage(string name, StagedScene scene, int visit)
    {
        var root = Together(name, scene.Items, visit);
        root.Add(new SoundSource { Clip = SoundClip.Get("sounds/" + scene.Sound), Loops = true, Spatial = 1, Near = 6, Far = 90, Volume = .8f, Group = SoundGroup.World });
        return root;
    }

    static Thing Together(string name, SceneItem[] items, int visit)
    {
        var root = new Thing(name, new OnGround()) { Active = false };
        foreach (var item in items) root.Add(SceneThings.New(item.Painted(visit)));
        return root;
    }
}

/// Sets everything on the ground where its object was put: verges are never quite level.
sealed class OnGround : Component
{
    const float above = 6, below = 12;
    readonly Dictionary<string, float> heights = [];

    protected override void OnEnabled()
    {
        int number = 0;
        foreach (var thing in Thing.Children)
        {
            string key = $"{number++}";
            if (!heights.TryGetValue(key, out float up)) heights[key] = up = thing.Position.Y;
            var at = Thing.ToWorld(thing.Position with { Y = above });
            if (Game.Physics.Ray(at, -Vector3.UnitY, below, out var hit, Layers.Ground, static collider => collider is not Box)) thing.WorldPosition = hit.Point + Vector3.UnitY * up;
        }
    }
}
