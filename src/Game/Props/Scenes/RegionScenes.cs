using Roadmirth.Game.Drive;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// A region's staged scenes and changing props: other ones at other places on each visit. They live as far as one can see
/// them, so nobody sees one begin.
public static class RegionScenes
{
    const float sight = 420, gone = 480;
    const int apart = 7; // metres between what lies around at a spot

    /// Which scene stands at which spot, visit by visit. The first one leads: beside the main road, and each leads once in six visits.
    /// Two visits running share one scene at most, and none returns to a spot before all have been dealt.
    static readonly string[] deals = ["A6 D4 E1", "B2 C5 F3", "C6 A5 E4", "D2 F1 B3", "E6 A3 B5", "F2 C4 D1", "A1 E5 D3", "B6 C2 F4", "C1 A2 E3", "D6 F5 B4", "E2 B1 A4", "F6 D5 C3"];

    static readonly (string What, float Weight)[] props =
        [("log pile", 1), ("cone", .6f), ("work barrier", 1), ("gravel heap", 1), ("arrow board", .5f), ("light tower", .7f), ("earth heap", 1), ("log", 1)];

    public static string VisitsKey(string region) => $"Visits.{region}";

    /// Away from the main thread: models and people take their time.
    public static void Prepare(string region)
    {
        Models.Creatures.Figures.Prepare(Models.Creatures.Figures.People);
        foreach (var item in Content.All<StagedScene>().Values.Where(scene => scene.Region == region).SelectMany(static scene => scene.Items))
            foreach (var name in (ReadOnlySpan<string>)[item.What, item.Load]) SceneThings.Prepare(name);
        foreach (var (what, _) in props) SceneThings.Prepare(what);
    }

    /// Those of one visit, and the number of each one's spot.
    public static IEnumerable<(string Name, int Spot)> Due(string region, int visit)
    {
        string[] all = [.. Content.All<StagedScene>().Where(scene => scene.Value.Region == region).Select(static scene => scene.Key).Order()];
        return deals[visit % deals.Length].Split(' ').Select(deal => (all[deal[0] - 'A'], deal[1] - '1'));
    }

    /// Counts his visits.
    public static void AddTo(Thing region, RegionRecord record, WorldAreaHandler handler, Preferences memory)
    {
        string key = VisitsKey(record.Id);
        int visit = memory.GetInt(key);
        memory.SetInt(key, visit + 1);
        var all = region.Add(new Thing("Scenes"));
        var free = record.SceneSpots.ToList();
        foreach (var (name, number) in Due(record.Id, visit))
        {
            var spot = record.SceneSpots[number];
            free.Remove(spot);
            var scene = new WorldEventEntry(all.Add(Stage(name, Content.Get<StagedScene>(name)!, visit)));
            handler.worldEventSpawners.Add(all.Add(new WorldEventSpawner { events = [scene], spawnPoints = [all.Add(At(spot, new Thing(spot.Id)))], maxActiveEvents = 1, randomizeRotation = false, enableDistance = sight, disableDistance = gone }));
        }
        var left = props.Select((prop, i) => new WeightedObject(all.Add(At(free[i % free.Count], new Thing(prop.What, new OnGround(), SceneThings.New(new(prop.What))) { Active = false }, (i / free.Count - 1) * apart)), prop.Weight));
        handler.weightedDistanceActivator.Add(all.Add(new WeightedDistanceActivator { objects = [.. left], minObjects = 2, maxObjects = 4, enableDistance = sight, disableDistance = gone }));
        all.Add(new WeightedDistanceActivatorStarter()); // for who comes later than the handler waits
    }

    static Thing At(SceneSpot spot, Thing thing, float ahead = 0)
    {
        thing.Rotation = Turns.Of(0, (float)spot.Heading);
        thing.Position = new Vector3((float)spot.X, (float)spot.Y, (float)spot.Z) + Vector3.Transform(new(0, 0, ahead), thing.Rotation);
        return thing;
    }

    static Thing Stage(string name, StagedScene scene, int visit)
    {
        var root = new Thing(name, new OnGround(), new SoundSource { Clip = SoundClip.Get("sounds/" + scene.Sound), Loops = true, Spatial = 1, Near = 6, Far = 90, Volume = .8f, Group = SoundGroup.World }) { Active = false };
        foreach (var item in scene.Items) root.Add(SceneThings.New(item.Painted(visit / 2)));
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
