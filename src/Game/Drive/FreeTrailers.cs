using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Trailers of each kind that wait at the job sites for whoever drives without a job. They stay where they are left: their
/// places are told from the world root, which is the same whatever region and side a drive begins with.
public sealed class FreeTrailers : Component
{
    const string key = "FREE_TRAILERS", unknown = "?";
    const float near = 40; // what stands around the truck must be there before it moves

    /// A truck that is still to come.
    public readonly record struct Arrival(string Truck, Vector3 At, Quaternion Turn);

    /// Kind, load, and its weight in tonnes.
    static readonly Dictionary<string, (string Kind, string Load, float Tonnes)[]> waiting = new()
    {
        ["Area_Northfield_Sawmill"] = [("flatbed", "planks", 19), ("log-carrier", "logs", 22), ("dump", "gravel", 21)],
        ["Area_Larkwood_Forest"] = [("lowbed", "digger", 24), ("drop-deck", "farm tractor", 12), ("tanker", "", 18)],
        ["Area_Northfield_Market"] = [("reefer", "", 16), ("box", "", 14), ("car-carrier", "", 5)],
        ["Area_Saltmere_Port"] = [("flatbed", "container", 21), ("tanker", "", 24), ("car-carrier", "", 5)],
        ["Area_Saltmere_Warehouse"] = [("box", "", 17), ("reefer", "", 19), ("drop-deck", "pipes", 17)],
        ["Area_Gullhaven_Mill"] = [("log-carrier", "logs", 23), ("lowbed", "digger", 24), ("dump", "gravel", 19)],
    };

    /// Somewhere for whoever drives without a job.
    internal static bool Wait(string kind) => waiting.Values.Any(site => Array.Exists(site, one => one.Kind == kind));

    public sealed class Saved
    {
        public List<Left> trailers = [];
    }

    /// Where one was left.
    public sealed class Left
    {
        public string id = "";
        public Vector3 position;
        public Quaternion rotation;
        public float damage;
        /// On whose hook it hangs: another truck may be driven meanwhile. Nobody's: "". Older saves don't tell.
        public string truck = unknown;
    }

    /// As if one of this kind had been left there, seen from the world root.
    internal static void Leave(string kind, Vector3 position, Quaternion rotation)
    {
        var saved = SaveSystem.GetRecord<Saved>(key) ?? new();
        var id = waiting.SelectMany(site => site.Value.Select(one => (Id: $"{site.Key}_{one.Kind}", one.Kind))).First(one => one.Kind == kind).Id;
        saved.trailers.RemoveAll(one => one.id == id);
        saved.trailers.Add(new() { id = id, position = position, rotation = rotation });
        SaveSystem.SetRecord(key, saved);
    }

    sealed record Spot(string Id, string Kind, string Load, float Tonnes, Vector3 At, Quaternion Turn, float Damage);

    readonly Roster<string, Thing> there = new();
    Saved saved = new();

    public required Thing worldRoot { get; init; }

    protected override void OnCreated()
    {
        saved = SaveSystem.GetRecord<Saved>(key) ?? new();
        SaveSystem.Writing.Listen(this, Keep);
        if (JobRuntimeHandler.Instance is not { } jobs) return;
        jobs.OnJobStarted.Listen(this, _ => { Keep(); MakeRoom(); });
        jobs.OnJobCompleted.Listen(this, _ => ComeBack());
        jobs.OnJobAbandoned.Listen(this, _ => ComeBack());
    }

    /// Those that made room for a job, once its own trailer is gone.
    async Routine ComeBack()
    {
        const float gone = 2;
        await RealSeconds(gone);
        await Until(static () => Shell.GameUiManager.Instance is not { JobCompleteUI.IsShown: true }); // there the delivered one is seen
        if (WorldStreamManager.Instance is { IsCrossing: false } && WorldFrame.regionId is { } region && VehicleManager.Instance?.ActiveVehicle?.vehicle is { } truck) await Bring(region, truck.WorldPosition);
    }

    /// Those of a region: first what stands around a place, and then, in their own time, the others. During a job only the one on his hook.
    public async Routine Bring(string region, Vector3 around, Arrival? arrival = null)
    {
        bool hasJob = JobRuntimeHandler.Instance is { HasActiveJob: true };
        var spots = SpotsIn(region, arrival).Where(spot => !hasJob || saved.trailers.Exists(one => one.id == spot.Id && one.truck == arrival?.Truck))
            .OrderBy(spot => Vector3.Distance(worldRoot.ToWorld(spot.At), around)).ToList();
        var first = spots.TakeWhile(spot => Vector3.Distance(worldRoot.ToWorld(spot.At), around) < near).ToList();
        foreach (var spot in first) await Put(spot);
        if (!hasJob) BringOthers([.. spots.Skip(first.Count)]);
    }

    async Routine BringOthers(List<Spot> spots)
    {
        foreach (var spot in spots) await Put(spot);
        await Until(static () => VehicleManager.Instance?.ActiveVehicle?.vehicle != null && RoadNavigator.Instance?.KnowsRoads != false);
        Lead();
    }

    /// Led by hand he needs no trailer; afterwards he does again.
    protected override void OnUpdate()
    {
        bool was = wasLedByHand;
        wasLedByHand = IsLedByHand;
        if (was && !wasLedByHand && JobRuntimeHandler.Instance is not { HasActiveJob: true }) Lead();
    }

    bool wasLedByHand;

    /// Whoever has never coupled a trailer is shown the way to the nearest one.
    void Lead()
    {
        if (FirstMinutes.HasCoupled || IsLedByHand || RoadNavigator.Instance is not { } navigator || VehicleManager.Instance?.ActiveVehicle is not { vc.Hitch: { IsAttached: false } }) return;
        var all = new List<Thing>();
        foreach (var (_, trailer) in there) all.Add(trailer);
        if (navigator.Nearest(all) is not { } nearest) return;
        navigator.Icon = TargetIcon.Trailer;
        navigator.SetTarget(nearest.WorldPosition);
        goal?.Destroy();
        goal = CouplingMarks.OverTrailer(nearest.Get<Kingpin>()?.At ?? default);
        nearest.Add(goal);
    }

    void Coupled(MapMarker mark)
    {
        mark.Enabled = false;
        if (goal == null) return;
        if (!IsLedByHand) RoadNavigator.Instance?.Stop();
        goal.Destroy();
    }

    /// He has chosen himself where to go.
    static bool IsLedByHand => GamePlayManager.Instance is { HasDebugGpsDestination: true };

    /// The arrow over the trailer that the map leads to.
    Thing? goal { get => field.IfAlive; set; }

    /// Before their region goes: where they stand is saved, and only the one on the hook stays.
    public void LeaveRegion()
    {
        Keep();
        MakeRoom();
    }

    /// Also those that were brought there from elsewhere.
    IEnumerable<Spot> SpotsIn(string region, Arrival? arrival) => RegionRecord.Get(region) is { } record ? Spots(arrival).Where(spot => Holds(record, spot.At)) : [];

    static bool Holds(RegionRecord region, Vector3 place)
    {
        var off = place - region.Placement.WorldPosition.At;
        return Math.Max(Math.Abs(off.X), Math.Abs(off.Z)) <= region.SizeMetres / 2;
    }

    IEnumerable<Spot> Spots(Arrival? arrival)
    {
        foreach (var site in RegionRecord.All.SelectMany(region => region.Sites))
            if (waiting.TryGetValue(site.Id, out var kinds) && JobSpawnPointDatabase.Instance?.GetHandlerForArea(site.Id) is { } location)
                for (int i = 0; i < kinds.Length && i < location.trailerSpawnPoints.Count; i++)
                {
                    var (id, point) = ($"{site.Id}_{kinds[i].Kind}", location.trailerSpawnPoints[i].point);
                    if (there[id] != null) continue;
                    var left = saved.trailers.Find(one => one.id == id) is { } known && SavedPose.IsGood(known.position, known.rotation) && (HangsOn(arrival, known) || !IsTaken(known.position, known.rotation, arrival)) ? known : null;
                    var (at, turn) = (left?.position ?? worldRoot.ToLocal(point.WorldPosition), left?.rotation ?? point.WorldRotation);
                    if (left != null || !IsTaken(at, turn, arrival)) yield return new(id, kinds[i].Kind, kinds[i].Load, kinds[i].Tonnes, at, turn, left?.damage ?? 0);
                }
    }

    /// It stands there before its truck comes, and couples again.
    static bool HangsOn(Arrival? arrival, Left trailer) => arrival is { Truck: var truck } && (trailer.truck == truck || trailer.truck == unknown);

    /// The player has left it where he now comes across the border: it was brought home meanwhile. Where he stands at home, too,
    /// it comes the next time.
    bool IsTaken(Vector3 position, Quaternion rotation, Arrival? arrival)
    {
        const float ahead = 2, behind = 13;
        var place = worldRoot.ToWorld(position);
        return arrival is { } truck ? Room.Meets(place, rotation, behind, ahead, truck.At, truck.Turn) : !Room.IsFree(place, rotation, behind, ahead, [], countsWalls: false);
    }

    async Routine Put(Spot spot)
    {
        Props.Arrivals.MakeRoom(Game, worldRoot.ToWorld(spot.At), worldRoot.WorldRotation * spot.Turn);
        var asset = Game.Assets.Load(spot.Kind, worldRoot, spot.At, spot.Turn);
        while (!asset.IsDone) await NextFrame;
        if (asset.Object is not { } trailer) { Game.Log.Error($"[FreeTrailers] {spot.Id}: {asset.Error}"); return; }
        there[spot.Id] = trailer;
        if (trailer.Get<VehicleController>() is not { } vehicle) return;
        vehicle.Weight.Total = vehicle.Weight.Empty + spot.Tonnes * 1000;
        vehicle.Damage.Amount = spot.Damage;
        var mark = trailer.Add(new MapMarker { Icon = "trailer", Ink = Look.Road });
        vehicle.Kingpin?.Attached.Listen(this, _ => { if (mark.IfAlive is { } shown) Coupled(shown); });
        vehicle.Kingpin?.Detached.Listen(this, _ => mark.IfAlive?.Enabled = true);
        if (spot.Load != "" && trailer.Get<ModelView>()?.Model.Socket("load") is { } floor)
            trailer.Add(Cab.CarriedLoad.Build("Load", spot.Load, floor.At, trailer));
    }

    /// Into the same write as the truck's place: the two belong together.
    void Keep()
    {
        if (WorldFrame.shifting || VehicleManager.Instance?.ActiveVehicle is not { vehicle: not null, vehicleID: var truck }) return; // without his truck nobody knows what hangs on it
        foreach (var (id, trailer) in there)
        {
            if (trailer.Get<VehicleController>() is not { IsRunning: true } vehicle) continue;
            if (saved.trailers.Find(one => one.id == id) is not { } left) saved.trailers.Add(left = new() { id = id });
            (left.position, left.rotation, left.damage) = (
                worldRoot.ToLocal(VoidGuard.TrailerPosition(trailer, vehicle.Body.Position)),
                VoidGuard.TrailerSaveRotation(trailer, vehicle.Body.Rotation), vehicle.Damage.Amount);
            if (vehicle.Kingpin is { IsAttached: true }) left.truck = truck;
            else if (left.truck == truck || left.truck == unknown) left.truck = "";
        }
        SaveSystem.SetRecord(key, saved);
    }

    /// A job's trailer needs its spot.
    void MakeRoom()
    {
        foreach (var (_, trailer) in there) if (trailer.Get<Kingpin>() is not { IsAttached: true }) trailer.Destroy();
    }
}
