using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// A spot, and for how difficult a job it is. The way in is told from the spot.
public sealed record DeliveryPoint(Thing point, JobDifficulty difficulty, IReadOnlyList<Vector3>? wayIn = null);

/// One job location: where its truck starts, where trailers wait, where they are brought to. It marks what the active job
/// needs, and notices when the job's trailer arrives.
public sealed class TrailerLoadAndDelivery(string locationID) : Component
{
    public string locationID { get; } = locationID;
    /// Hidden while the place serves the active job, and on lent trucks if so wished: what offers other jobs.
    public Thing? JobLoader { get => field.IfAlive; init; }
    public bool hideDuringQuickJobs { get; init; } = true;
    public Thing? truckSpawnPoint { get => field.IfAlive; init; }
    public List<DeliveryPoint> trailerSpawnPoints { get; } = [];
    public List<DeliveryPoint> deliveryPoints { get; } = [];

    public Thing? currentDeliveryMarker { get => field.IfAlive; private set; }
    public Thing? currentPickupMarker { get => field.IfAlive; private set; }
    public bool isDeliveryArea { get; private set; }
    public bool isPickupArea { get; private set; }
    public bool onDestinationReached { get; private set; }
    bool isHere, loaderActiveInScene;

    static JobRuntimeHandler? Jobs => JobRuntimeHandler.Instance;

    protected override void OnCreated()
    {
        loaderActiveInScene = JobLoader?.Active ?? false;
        JobSpawnPointDatabase.Instance?.RegisterTrailerHandler(locationID, this);
    }

    protected override void OnStart()
    {
        if (Jobs is not { } jobs) return;
        jobs.OnJobStarted.Listen(this, OnAnyJobStarted);
        jobs.OnJobCompleted.Listen(this, OnJobEnded);
        jobs.OnJobAbandoned.Listen(this, OnJobEnded);
        if (jobs is { HasActiveJob: true, ActiveJobData: { } job }) OnAnyJobStarted(job);
    }

    protected override void OnDestroyed() => JobSpawnPointDatabase.Instance?.UnregisterTrailerHandler(locationID, this);

    // ---- Spots ----

    public Thing? GetTruckSpawnPoint()
    {
        if (truckSpawnPoint == null) Game.Log.Warn($"[TrailerLoadAndDelivery] No truck spawn points set for {locationID}");
        return truckSpawnPoint;
    }

    /// One where nobody stands, if there is any: the player may take the job where he is.
    public Thing? GetTrailerSpawnPoint(JobDifficulty difficulty)
    {
        var free = trailerSpawnPoints.FindAll(IsFree);
        if (GetPointByDifficulty(free.Count > 0 ? free : trailerSpawnPoints, difficulty) is { } spot) return spot.point;
        Game.Log.Warn($"[TrailerLoadAndDelivery] Invalid trailer spawn in {locationID}");
        return null;
    }

    static bool IsFree(DeliveryPoint spot)
    {
        const float ahead = 2, behind = 13;
        return Room.IsFree(spot.point.WorldPosition, spot.point.WorldRotation, behind, ahead, [], countsWalls: false);
    }

    /// One of that difficulty, or any when there is none.
    public DeliveryPoint? GetPointByDifficulty(IReadOnlyList<DeliveryPoint> points, JobDifficulty difficulty)
    {
        var fitting = points.Where(spot => spot.difficulty == difficulty).ToList();
        if (fitting.Count == 0) fitting = [.. points];
        return fitting.Count == 0 ? null : Game.Random.Pick(fitting);
    }

    // ---- Marks ----

    /// The job begins here. Where its trailer waits is marked until it has been coupled once.
    public void SpawnPickupZone(Thing? point, bool isFreshJob)
    {
        isPickupArea = true;
        JobLoader?.Active = false;
        ClearPickupMarker();
        if (isFreshJob && point != null) currentPickupMarker = Put(JobMarkers.Pickup(), point);
    }

    public void ClearPickupMarker() => currentPickupMarker?.Destroy();

    /// The job ends here: a bay shows where its trailer is wanted.
    public void SpawnDeliveryZone(JobDifficulty difficulty)
    {
        if (GetPointByDifficulty(deliveryPoints, difficulty) is not { } spot) { Game.Log.Warn($"[TrailerLoadAndDelivery] No delivery points for {locationID}"); return; }
        (onDestinationReached, isHere, isDeliveryArea) = (false, false, true);
        JobLoader?.Active = false;
        ClearDeliveryMarker();
        currentDeliveryMarker = Put(JobMarkers.Delivery(spot.wayIn), spot.point);
        RoadNavigator.Instance?.Bay = currentDeliveryMarker;
        currentDeliveryMarker.Get<Props.ParkingZoneResizer>()!.SetZoneSize(Vehicle.TrailerSize.Medium);
        currentDeliveryMarker.Down<TrailerParkingZone>()!.OnParkingSuccess.Listen(this, HandleParkingSuccess);
        Game.Log.Info($"[TrailerLoadAndDelivery] Delivery zone spawned at {locationID}");
    }

    public void ClearDeliveryMarker() => currentDeliveryMarker?.Destroy();

    Thing Put(Thing marker, Thing at)
    {
        Thing.Add(marker);
        (marker.WorldPosition, marker.WorldRotation) = (at.WorldPosition, at.WorldRotation);
        return marker;
    }

    // ---- Arrival ----

    /// The job's own trailer counts. The choice is offered only once.
    public void Arrive(Collider part)
    {
        if (!IsAwaited(part) || GamePlayManager.Instance is { IsJobActive: false }) return;
        currentDeliveryMarker?.Get<MapMarker>()?.Enabled = true;
        GamePlayManager.Instance?.SetAtDestination(true);
        isHere = true;
        if (onDestinationReached) return;
        if (Jobs is not { } jobs) { Game.Log.Error("[Delivery] JobRuntimeHandler.Instance is null — cannot Show parking options!"); return; }
        if (!jobs.HasActiveJob) return;
        onDestinationReached = true;
        jobs.OnDestinationReached();
    }

    /// It may have stood here before the place was told that it is awaited: after a restart in the yard.
    public void Stay(Collider part) { if (!onDestinationReached || !isHere) Arrive(part); }

    /// Perhaps to come round again.
    public void Leave(Collider part)
    {
        if (!IsAwaited(part) || Jobs is not { HasActiveJob: true }) return;
        isHere = false;
        GamePlayManager.Instance?.SetAtDestination(false);
    }

    bool IsAwaited(Collider part) => isDeliveryArea && part.Body?.Thing.Get<Trailer>() is { IsOfTheJob: true };

    void HandleParkingSuccess(Trailer trailer)
    {
        if (Jobs is { } jobs) jobs.CompleteJob(skipParking: false);
        else Game.Log.Error("[Delivery] JobRuntimeHandler.Instance is null — cannot complete delivery!");
    }

    // ---- With the job ----

    void OnAnyJobStarted(JobRuntimeData job)
    {
        if (hideDuringQuickJobs && job.jobType == ActiveJobType.QuickJob) JobLoader?.Active = false;
    }

    void OnJobEnded(JobRuntimeData job)
    {
        JobLoader?.Active = loaderActiveInScene;
        if (!isDeliveryArea && !isPickupArea) return;
        ClearDeliveryMarker();
        ClearPickupMarker();
        isDeliveryArea = isPickupArea = false;
        Game.Log.Info("[TrailerLoadAndDelivery] Job ended. System reseted");
    }
}

/// The ground of a location where a trailer counts as arrived: with its middle, not with a corner over the fence.
public sealed class ArrivalArea(TrailerLoadAndDelivery location, float width, float length) : Component
{
    readonly TrailerLoadAndDelivery location = location;
    protected override void OnEnter(Collider other) { if (Holds(other)) location.Arrive(other); }
    protected override void OnStay(Collider other) { if (location.isDeliveryArea && Holds(other)) location.Stay(other); }
    protected override void OnExit(Collider other) { if (!Holds(other)) location.Leave(other); } // its feet go up there, too

    bool Holds(Collider part) =>
        part.Body is { } body && Thing.ToLocal(body.Position) is var at && Math.Abs(at.X) < width / 2 && Math.Abs(at.Z) < length / 2;
}
