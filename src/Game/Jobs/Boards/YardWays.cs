using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// How far the yards where loads wait are from a truck.
public sealed class YardWays((Vector3 At, Vector2 Ahead)? truck)
{
    Guidance? guidance;

    /// From the player's own, as it stands now.
    public YardWays() : this(TruckLocationSave.InCountry()) { }

    /// Null: nobody has driven it yet.
    public static string? TownOf(string truckId) => TruckLocationSave.LeftAt(truckId) is { } left ? new YardWays(left).Town : null;

    /// Metres on the plan. Null: he has no truck.
    public Vector2? Truck => truck?.At.Plan();

    /// The town whose yard he reaches first: the next one as the crow flies may lie behind a mountain. Who has no truck begins
    /// where everybody does.
    public string Town
    {
        get
        {
            var yards = from region in RegionRecord.All from site in region.Yards select (site.Id, site.Town, At: region.Placement.WorldPosition.At.Plan() + new Vector2((float)site.X, (float)site.Z));
            if (Truck is not { } place) return yards.First().Town;
            var (town, least) = ("", float.PositiveInfinity);
            foreach (var (id, name, at) in yards.OrderBy(yard => Vector2.Distance(place, yard.At)))
            {
                if (Vector2.Distance(place, at) > least) break; // no road is shorter than that
                if ((To(id) ?? 0) is var way && way < least) (town, least) = (name, way);
            }
            return town;
        }
    }

    /// Metres by road to where a job's trailer will wait, as his map will have them. Null where he stands there, and until the roads are known.
    public float? To(string? yard, JobDifficulty difficulty = JobDifficulty.Easy)
    {
        const float there = 100;
        if (truck is not var (from, ahead) || !JobMapRoads.AreKnown || PlaceOf(yard, difficulty) is not { } to) return null;
        if (RoadNetwork.Whole.YardAt(from.Plan())?.Contains(to.Plan()) == true) return null; // by its lane it would be miles
        guidance ??= new(RoadNetwork.Whole) { Turning = VehicleManager.Instance?.ActiveVehicle?.vc is { Hitch.IsAttached: true } ? Guidance.Never : Guidance.Alone };
        return guidance.Find(to, from, ahead) && guidance.Metres > there ? guidance.Metres : null;
    }

    static Vector3? PlaceOf(string? yard, JobDifficulty difficulty)
    {
        foreach (var region in RegionRecord.All)
            foreach (var site in region.Yards)
                if (site.Id == yard && site.TrailerSpots is { Length: > 0 } spots)
                    return region.Placement.WorldPosition.At + JobLocations.PinOf(Array.Find(spots, spot => JobLocations.DifficultyOf(spot) == difficulty) ?? spots[0]);
        return null;
    }

    /// What his truck can't pull comes last. The way to a trailer earns nothing, but the nearest yard's best four loads may all be scrap for
    /// the same place: each that is like one before it, or like one that he has had of late, counts as farther off.
    public List<JobInstance> NearFirst(List<JobInstance> jobs)
    {
        const float again = 400; // metres
        var ways = jobs.Select(static job => job.originLocationID).Distinct().ToDictionary(static yard => yard, yard => To(yard) ?? 0);
        var driven = Shell.GameSessionManager.Instance?.QuickJobsManager?.CooldownManager.Routes.Select(static route => route.Load).ToHashSet() ?? [];
        var alike = jobs.Select((job, place) => (job, jobs.Take(place).Count(better => IsAlike(better, job)) + (driven.Contains(job.cargoDetailID) ? 1 : 0))).ToDictionary();
        return [.. jobs.OrderByDescending(JobPanelUI.CanStartJobWithActiveTruck).ThenBy(job => ways[job.originLocationID] + alike[job] * again)];
    }

    static bool IsAlike(JobInstance one, JobInstance other) => one.originLocationID == other.originLocationID
        && (one.cargoDetailID == other.cargoDetailID || one.destinationLocationID == other.destinationLocationID);
}
