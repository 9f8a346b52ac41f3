namespace Roadmirth.Game.Jobs;

/// A spot, and for how difficult a job it is.
public sealed record DeliveryPoint(Thing point, JobDifficulty difficulty);

/// The spots of one job location: where its truck starts, where trailers wait, and where they are brought to.
public sealed class TrailerLoadAndDelivery(string locationID) : Component
{
    public string locationID { get; } = locationID;
    public Thing? truckSpawnPoint { get => field.IfAlive; init; }
    public List<DeliveryPoint> trailerSpawnPoints { get; } = [];
    public List<DeliveryPoint> deliveryPoints { get; } = [];

    protected override void OnCreated() => JobSpawnPointDatabase.Instance?.RegisterTrailerHandler(locationID, this);
    protected override void OnDestroyed() => JobSpawnPointDatabase.Instance?.UnregisterTrailerHandler(locationID);

    public Thing? GetTruckSpawnPoint()
    {
        if (truckSpawnPoint == null) Game.Log.Warn($"[TrailerLoadAndDelivery] No truck spawn points set for {locationID}");
        return truckSpawnPoint;
    }

    public Thing? GetTrailerSpawnPoint(JobDifficulty difficulty)
    {
        if (GetPointByDifficulty(trailerSpawnPoints, difficulty) is { } spot) return spot.point;
        Game.Log.Warn($"[TrailerLoadAndDelivery] Invalid trailer spawn in {locationID}");
        return null;
    }

    /// One of that difficulty, or any when there is none.
    public DeliveryPoint? GetPointByDifficulty(IReadOnlyList<DeliveryPoint> points, JobDifficulty difficulty)
    {
        var fitting = points.Where(spot => spot.difficulty == difficulty).ToList();
        if (fitting.Count == 0) fitting = [.. points];
        return fitting.Count == 0 ? null : Game.Random.Pick(fitting);
    }

    /// Marks where the job's trailer waits.
    public void SpawnPickupZone(Thing? point, bool isFreshJob) { }
    public void ClearPickupMarker() { }
    /// Marks where it is wanted.
    public void SpawnDeliveryZone(JobDifficulty difficulty) { }
}
