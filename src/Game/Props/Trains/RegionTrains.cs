using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;
using Crossing = Roadmirth.World.Crossing;

namespace Roadmirth.Game.Props;

/// Gives a region's crossings somebody who looks out for trains, and its roads the places that call one.
static class RegionTrains
{
    const float lane = 1.9f, wide = 3.6f, high = 4, deep = 3; // metres

    /// Each of a truck's colliders tries its luck: this makes a train at about every fifth passage.
    const float now = .09f;

    static IEnumerable<TrainProfile> ProfilesOf(string region) => Content.All<TrainProfile>().Values.Where(profile => profile.Regions.Contains(region));

    /// Away from the main thread: the first train shall not cost a moment of the drive.
    public static void Prepare(string region)
    {
        foreach (var profile in ProfilesOf(region))
            foreach (var name in profile.Wagons.Prepend(profile.Locomotive!)) Works.Get(name);
    }

    public static void AddTo(Thing region, RegionRecord record)
    {
        var (all, trains, triggers) = (region.Add(new Thing("Trains")), ProfilesOf(record.Id).ToList(), new Group<TrainSpawnTrigger>());
        var railway = region.Child("Railway");
        foreach (var crossing in record.Rails.Crossings)
        {
            if (railway?.Child(crossing.Id) is not { } place || place.Get<LevelCrossing>() is not { } barriers || railway.Child(crossing.Rail)?.Get<RailSpline>() is not { } rail) continue;
            Group<TrainCrossingController> held = [place.Add(new TrainCrossingController { crossing = barriers })];
            place.Add(new TrainCrossingZone { crossings = held, rail = rail, railAt = (float)crossing.RailAt });
            place.Add(new MapMarker { Icon = "crossing", Ink = new(0xFF8A78), FromZoom = 3 }); // one may lie behind a bend
            int route = Array.FindIndex(record.Rails.Routes, route => route.Splines.Contains(crossing.Rail));
            foreach (var at in crossing.TrainTriggers ?? [])
            {
                var trigger = new TrainSpawnTrigger
                {
                    trainProfiles = trains, routeIndex = route, spawnChance = now, spawnPositionAlongRoute = (float)at.TrainStartsAt, earliestPosition = Earliest(railway, record, crossing, route),
                    trainName = $"{record.Id} train", linkedCrossings = held,
                };
                triggers.Add(trigger);
                all.Add(new Thing($"{crossing.Id} call", trigger, new Box(wide, high, deep) { Centre = new(lane, high / 2, 0), IsTrigger = true })
                    { Position = new((float)at.X, (float)at.Y, (float)at.Z), Angles = new(0, (float)at.Heading, 0) });
            }
        }
        foreach (var one in triggers) foreach (var other in triggers) one.linkedSpawnTriggers.Add(other);
    }

    /// The share of its route where a train has all of its wagons past the crossing before: nobody has shut that one.
    static float Earliest(Thing railway, RegionRecord record, Crossing crossing, int route)
    {
        if (route < 0) return 0;
        var (starts, length) = (new Dictionary<string, float>(), 0f);
        foreach (string id in record.Rails.Routes[route].Splines) { starts[id] = length; length += railway.Child(id)!.Get<RailSpline>()!.Length; }
        float Along(Crossing at) => starts[at.Rail] + (float)at.RailAt;
        var before = record.Rails.Crossings.Where(other => starts.ContainsKey(other.Rail) && Along(other) < Along(crossing)).Select(Along);
        return (before.DefaultIfEmpty(-HiddenStart.Past).Max() + HiddenStart.Past) / length;
    }
}
