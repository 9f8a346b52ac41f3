using System.Reflection;

namespace Roadmirth.Game.Jobs;

/// What hangs on the boards of the world, as it is saved.
public sealed class WorldJobState
{
    public List<LocationJobBoard> boards = [];

    public LocationJobBoard? GetBoard(string locationID)
    {
        foreach (var board in boards) if (board.locationID == locationID) return board;
        return null;
    }
}

/// One location's board. The time is that of its last filling, in Unix seconds.
public sealed class LocationJobBoard
{
    public string locationID = "";
    public List<JobAvailabilityEntry> jobs = [];
    public long lastGeneratedUnix;
}

/// A posted job. All boards together hold more than a hundred, so each keeps only what boards need: the members of a job
/// that have the same names.
public sealed class JobAvailabilityEntry
{
    static readonly (FieldInfo Own, FieldInfo Job)[] shared =
        [.. typeof(JobAvailabilityEntry).GetFields().Select(own => (own, typeof(JobInstance).GetField(own.Name)!))];

    public string jobID = "", jobTitle = "";
    /// Unix seconds; 0 or less: never.
    public long expiryUnix;
    public string originLocationID = "", originLocationName = "", destinationLocationID = "", destinationLocationName = "", cargoDetailID = "";
    public CargoType cargoType;
    public string cargoDisplayName = "";
    public float cargoWeightTons, totalDistanceKm;
    public int payout, payoutCap;
    public string trailerID = "", trailerSkinId = "";
    public JobDifficulty jobDifficulty;
    public bool showCountdown, isSpecialJob;
    public float xpMultiplier = 1;
    public int specialCooldownMinutes;

    internal static JobAvailabilityEntry Of(JobInstance job)
    {
        var entry = new JobAvailabilityEntry();
        foreach (var (own, its) in shared) own.SetValue(entry, its.GetValue(job));
        return entry;
    }

    internal JobInstance ToJob()
    {
        var job = new JobInstance();
        foreach (var (own, its) in shared) its.SetValue(job, own.GetValue(this));
        return job;
    }

    /// Somebody could drive it. An old or damaged save may hold others.
    internal bool IsWhole => originLocationID != "" && destinationLocationID != "" && cargoDetailID != "" && cargoDisplayName != "" && cargoWeightTons > 0;
}

public static class WorldJobSave
{
    const string key = "WORLD_JOBS";

    /// In memory; the disk is up to the caller.
    public static void Save(WorldJobState state) => SaveSystem.SetRecord(key, state);

    /// A text that can't be read is set aside, and all boards begin anew.
    public static WorldJobState? Load() => SaveSystem.GetRecord<WorldJobState>(key);
}
