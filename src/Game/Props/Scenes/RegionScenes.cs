using Roadmirth.Game.Drive;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// A region's staged scenes and changing props: other ones at other places on each visit. They live as far as one can see
/// them, so nobody sees one begin.
public static class RegionScenes
{
    const float sight = 420, gone = 480;
    const int atOnce = 3;
    const float beyond = 14; // metres from a spot's middle: past any scene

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

    /// Those of one visit. The next one shows the others, and after that they are mixed anew.
    public static IEnumerable<string> Due(string region, int visit)
    {
        var (all, chance) = (Content.All<StagedScene>().Where(scene => scene.Value.Region == region).Select(static scene => scene.Key).Order().ToList(), new Chance((ulong)(visit / 2)));
        var mixed = new List<string>();
        for (; all.Count > 0; all.Remove(mixed[^1])) mixed.Add(all[chance.Index(all.Count)]);
        return visit % 2 == 0 ? mixed.Take(atOnce) : mixed.TakeLast(atOnce);
    }

    /// Counts his visits.
    public static void AddTo(Thing region, RegionRecord record, WorldAreaHandler handler, Preferences memory)
    {
        string key = VisitsKey(record.Id);
        int visit = memory.GetInt(key);
        memory.SetInt(key, visit + 1);
        var all = region.Add(new Thing("Scenes"));
        var spots = new Group<Thing>();
        foreach (var spot in record.SceneSpots)
            spots.Add(all.Add(new Thing(spot.Id) { Position = new((float)spot.X, (float)spot.Y, (float)spot.Z), Rotation = Turns.Of(0, (float)spot.Heading) }));
        var scenes = Due(record.Id, visit).Select(name => new WorldEventEntry(all.Add(Stage(name, Content.Get<StagedScene>(name)!))));
        var spawner = all.Add(new WorldEventSpawner { events = [.. scenes], spawnPoints = spots, minActiveEvents = atOnce, maxActiveEvents = atOnce, randomizeRotation = false, enableDistance = sight, disableDistance = gone });
        var few = all.Add(new WeightedDistanceActivator { objects = [.. props.Select((prop, i) => new WeightedObject(all.Add(Left(record, prop.What, i)), prop.Weight))], minObjects = 2, maxObjects = 4, enableDistance = sight, disableDistance = gone });
        all.Add(new WeightedDistanceActivatorStarter()); // for who comes later than the handler waits
        handler.worldEventSpawners.Add(spawner);
        handler.weightedDistanceActivator.Add(few);
    }

    static Thing Stage(string name, StagedScene scene)
    {
        var root = new Thing(name, new OnGround(), new SoundSource { Clip = SoundClip.Get("sounds/" + scene.Sound), Loops = true, Spatial = 1, Near = 6, Far = 90, Volume = .8f, Group = SoundGroup.World }) { Active = false };
        foreach (var item in scene.Items) root.Add(SceneThings.New(item));
        return root;
    }

    /// What somebody left at the end of one of the spots.
    static Thing Left(RegionRecord record, string what, int number)
    {
        var spot = record.SceneSpots[number % record.SceneSpots.Length];
        var turn = Turns.Of(0, (float)spot.Heading);
        return new(what, new OnGround(), SceneThings.New(new(what))) { Position = new Vector3((float)spot.X, (float)spot.Y, (float)spot.Z) + Vector3.Transform(new(1.2f, 0, number < record.SceneSpots.Length ? beyond : -beyond), turn), Rotation = turn, Active = false };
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
