/*
 * Keeps a job board for each location within the state it was given, and fills, reads and sorts
 * them. GenerateJobsForLocation asks whether new jobs are due, empties the board, posts procedural
 * jobs and then special ones, stamps the time and saves. GetJobsForLocation later trims the board,
 * completes missing trailers and turns the entries back into jobs. GetOrCreateBoard changes the
 * state without saving it, so whoever calls it has to save.
 */
namespace Roadmirth.Game.Jobs;

/// The boards of the world, over what they remember: each location has one. This part keeps a single board; the others join
/// the boards of a town, and know what fits on a board.
public sealed partial class WorldJobsManager(WorldJobState loadedState)
{
    /// <summary>
    /// The attempt limits end a filling loop when draws keep failing, so a higher target may need
    /// more attempts, too. Boards are renewed after 3600 seconds, which is less than the longest
    /// expiry: a refill can clear away jobs that still had time left.
    /// </summary>
    public const int MAX_WORLD_JOBS_PER_LOCATION = 10, TARGET_PROCEDURAL_JOBS_PER_LOCATION = 5, MAX_WORLD_JOBS_PER_REGION = 15,
        MAX_PROCEDURAL_GENERATION_ATTEMPTS = 80, MAX_REGION_PROCEDURAL_GENERATION_ATTEMPTS = 300,
        MAX_JOBS_PER_ROUTE_CARGO = 2, MAX_JOBS_PER_CARGO_TYPE = 4, MAX_SPECIAL_JOBS_PER_BOARD = 3,
        BOARD_REGENERATION_SECONDS = 3600, MIN_JOB_EXPIRY_MINUTES = 30, MAX_JOB_EXPIRY_MINUTES = 120;
    const string name = "[WorldJobsManager]";

    public WorldJobState state { get; } = loadedState;

    static Log Log => GameHost.Current.Log;
    static Chance Random => GameHost.Current.Random;
    static long Now => QuickJobCooldownManager.GetUnixTime();
    /// <summary>
    /// May be null. Then the level counts as 1, no procedural job is turned down for its score, and
    /// no special jobs are offered.
    /// </summary>
    static PlayerData? Player => PlayerDataManager.Instance?.PlayerData;

    // ---- Filling ----

    /// Hangs new jobs on a location's board when the old ones are gone, or hang there for too long.
    public void GenerateJobsForLocation(string locationID, QuickJobCooldownManager? cooldownManager, bool forceGenerateBoard, int targetProceduralJobs)
    {
        Log.Info($"{name} -- Generate jobs for location {locationID}");
        if (!forceGenerateBoard && !ShouldRegenerateBoard(state.GetBoard(locationID))) { Log.Info($"{name} no need to regenerate job board"); return; }
        // Null means a blank id; nothing is created or saved then.
        if (GetOrCreateBoard(locationID) is not { } board) return;
        board.jobs.Clear();
        var (player, profile) = (Player, JobGenerationProfileDatabase.GetProfileForPlayer(Player));
        // With a candidate and a limit of 3, a target of 5 stays min(5, 10 - 3) = 5, while a
        // target of 10 is cut to 7. Without a candidate all 10 places are open to procedural jobs.
        int special = GetSpecialCandidatesForLocation(locationID, cooldownManager, player).Count == 0 ? 0 : GetMaxSpecialJobsForProfile(profile);
        GenerateProceduralJobsForBoard(board, cooldownManager, Math.Min(targetProceduralJobs, MAX_WORLD_JOBS_PER_LOCATION - special), player, profile);
        // Has to follow the procedural jobs: their loop compares its target with everything on the
        // board, so special jobs posted earlier would take their places.
        GenerateSpecialJobsForBoard(board, cooldownManager, player, profile);
        Log.Info($"{name} Generated {board.jobs.Count} jobs for location {locationID}");
        // Stamped even if no job came out. An empty board is due again whatever its time.
        board.lastGeneratedUnix = Now;
        WorldJobSave.Save(state);
    }

    /// <summary>
    /// Not a mere question: expired and surplus jobs leave the board before it is judged, so one
    /// with only expired jobs counts as empty. Nothing is saved here.
    /// </summary>
    public bool ShouldRegenerateBoard(LocationJobBoard? board)
    {
        if (board == null) return true;
        RemoveExpiredJobs(board);
        TrimBoardToLimits(board);
        if (board.jobs.Count == 0) return true;
        Log.Info($"[ShouldRegenerateBoard] {Now - board.lastGeneratedUnix}");
        return IsOld(board);
    }

    /// Also when it comes from the future: somebody has set his clock back.
    static bool IsOld(LocationJobBoard board) => Now - board.lastGeneratedUnix is < 0 or > BOARD_REGENERATION_SECONDS;

    public LocationJobBoard? GetOrCreateBoard(string? locationID)
    {
        if (string.IsNullOrWhiteSpace(locationID)) return null;
        if (state.GetBoard(locationID) is { } known) return known;
        // Its time is 0 and it has no jobs, so it counts as due until it has been filled.
        var board = new LocationJobBoard { locationID = locationID };
        state.boards.Add(board);
        return board;
    }

    void GenerateProceduralJobsForBoard(LocationJobBoard board, QuickJobCooldownManager? cooldownManager, int targetJobCount, PlayerData? player, JobGenerationProfileSO? profile)
    {
        if (targetJobCount <= 0) return;
        if (LocationDatabase.Instance is not { } places) { Log.Error($"{name} LocationDatabase.Instance is null. Cannot generate procedural jobs."); return; }
        if (places.GetByID(board.locationID) is not { } origin) { Log.Warn($"{name} Location '{board.locationID}' not found. Cannot generate procedural jobs."); return; }
        var usedKeys = new HashSet<string>();
        // Each pass is one draw, kept or not, so after 80 tries the board is left with what it
        // has. The target is for the whole board, not for jobs added by this call. The tests run
        // in order, and usedKeys takes only jobs that passed the others.
        for (int tries = 0; tries < MAX_PROCEDURAL_GENERATION_ATTEMPTS && board.jobs.Count < targetJobCount; tries++)
            if (WorldJobFactory.CreateProceduralJob(origin, cooldownManager, player, profile) is { } job && ShouldAcceptGeneratedJob(job, player, profile)
                && CanAddJobToBoard(board, job) && usedKeys.Add(job.ToString()))
                AddGeneratedJobToBoard(board, job, CreateRandomExpiryUnix(), showCountdown: false);
    }

    void GenerateSpecialJobsForBoard(LocationJobBoard board, QuickJobCooldownManager? cooldownManager, PlayerData? player, JobGenerationProfileSO? profile)
    {
        int most = GetMaxSpecialJobsForProfile(profile);
        var candidates = GetSpecialCandidatesForLocation(board.locationID, cooldownManager, player);
        // Each pass takes a candidate out, even when no job comes of it, so a definition is tried
        // at most once per filling and the loop ends.
        while (CountSpecialJobs(board) < most && board.jobs.Count < MAX_WORLD_JOBS_PER_LOCATION && candidates.Count > 0)
        {
            var def = TakeWeightedSpecial(candidates);
            if (SpecialJobFactory.Create(def, cooldownManager, player) is { } job && CanAddSpecialJobToBoard(board, job)) Post(board, job, def);
        }
    }

    /// <summary>
    /// The countdown needs both flags, because without a board expiry the time is long.MaxValue and
    /// there is nothing to count down.
    /// </summary>
    static void Post(LocationJobBoard board, JobInstance job, SpecialJobDefinitionSO def) =>
        AddGeneratedJobToBoard(board, job, GetSpecialExpiryUnix(def), def is { hasBoardExpiry: true, showExpiryCountdown: true });

    static void AddGeneratedJobToBoard(LocationJobBoard board, JobInstance job, long expiryUnix, bool showCountdown)
    {
        (job.expiryUnix, job.showCountdown) = (expiryUnix, showCountdown);
        // The entry is a copy of the job's fields at this moment, so expiry and countdown have to
        // be set before it.
        board.jobs.Add(JobAvailabilityEntry.Of(job));
    }

    /// <summary>
    /// Index(120 - 30) gives 0 to 89, so the job stays for 30 to 119 whole minutes. The 60L makes
    /// the sum in long.
    /// </summary>
    public static long CreateRandomExpiryUnix() => Now + 60L * (MIN_JOB_EXPIRY_MINUTES + Random.Index(MAX_JOB_EXPIRY_MINUTES - MIN_JOB_EXPIRY_MINUTES));

    /// The longest time there is for what stays.
    public static long GetSpecialExpiryUnix(SpecialJobDefinitionSO? def)
    {
        if (def is not { hasBoardExpiry: true }) return long.MaxValue;
        // Puts swapped limits in order and allows no less than a minute: 90 and 30 become 30 and
        // 90, and 0 and 0 become 1 and 1.
        int least = Math.Max(1, Math.Min(def.minExpiryMinutes, def.maxExpiryMinutes)), most = Math.Max(least, Math.Max(def.minExpiryMinutes, def.maxExpiryMinutes));
        // The + 1 includes the upper limit, unlike in CreateRandomExpiryUnix: for 30 and 90,
        // Index(61) gives 0 to 60. It also keeps the argument at 1 when both limits are equal.
        return Now + 60L * (least + Random.Index(most - least + 1));
    }

    // ---- Reading ----

    public List<JobInstance> GetJobsForLocation(string locationID)
    {
        var jobs = new List<JobInstance>();
        if (state.GetBoard(locationID) is not { } board) return jobs;
        bool isChanged = TrimBoardToLimits(board);
        foreach (var entry in board.jobs)
        {
            // Such an entry is passed over but not removed, so it stays on the board and in its
            // counts.
            if (!entry.IsWhole) continue;
            // The |= runs the method even when isChanged is already true; a short-circuiting ||
            // would leave later entries without a trailer. It must come before ToJob, which copies
            // the entry.
            isChanged |= ResolveMissingTrailerPreviewData(entry);
            jobs.Add(entry.ToJob());
        }
        if (isChanged) WorldJobSave.Save(state);
        return jobs;
    }

    /// Old boards don't name the trailer.
    static bool ResolveMissingTrailerPreviewData(JobAvailabilityEntry entry)
    {
        // True only if the entry was changed. When no trailer is found the id stays empty, and the
        // next reading tries again.
        if (entry.trailerID != "" || TrailerResolver.ResolveTrailer(entry.cargoDetailID, entry.cargoWeightTons) is not { } trailer) return false;
        (entry.trailerID, entry.trailerSkinId) = (trailer.trailerID, TrailerSkinDatabase.SkinFor(entry.originLocationID, trailer));
        return true;
    }

    /// Somebody has taken it.
    public void RemoveJobFromBoard(string locationID, string jobID)
    {
        // Without a board the count is null, and null > 0 is false, so nothing is saved, just as
        // when no job has this id.
        if (state.GetBoard(locationID)?.jobs.RemoveAll(job => job.jobID == jobID) > 0) WorldJobSave.Save(state);
    }

    // ---- Sorted, for the screen ----

    /// By one figure the given list itself is sorted.
    public List<JobInstance> GetJobsByFilter(List<JobInstance>? jobs, JobSortMode mode)
    {
        if (jobs == null) return [];
        switch (mode)
        {
            // The arguments are swapped to put the highest first. List.Sort isn't stable, so jobs
            // with equal figures may change places.
            case JobSortMode.HighestPay: jobs.Sort(static (one, other) => other.payout.CompareTo(one.payout)); return jobs;
            case JobSortMode.ShortestDistance: jobs.Sort(static (one, other) => one.totalDistanceKm.CompareTo(other.totalDistanceKm)); return jobs;
            case JobSortMode.LowestWeight: jobs.Sort(static (one, other) => one.cargoWeightTons.CompareTo(other.cargoWeightTons)); return jobs;
            // The distance is a float, so no fraction is lost: 900 for 300 km is 3 per km and
            // comes before 1000 for 500 km, which is 2.
            case JobSortMode.BestPayPerKm: jobs.Sort(static (one, other) => (other.payout / other.totalDistanceKm).CompareTo(one.payout / one.totalDistanceKm)); return jobs;
            // Takes all modes without a case of their own and gives a new list. Jobs that the
            // truck can pull come first, whatever their score, and the score decides within each
            // group. The two counts passed to the scorer include the job itself, so they are at
            // least 1. Without a player the order stays as given.
            default: return GetRecommendedJobs(jobs);
        }
    }

    /// As they suit the player, after what his truck can pull.
    public List<JobInstance> GetRecommendedJobs(List<JobInstance> jobs) => Player is { } player && JobGenerationProfileDatabase.GetProfileForPlayer(player) is var profile
        ? [.. jobs.OrderByDescending(static job => JobTruckCompatibilityUtility.CheckActivePlayerTruck(job.cargoWeightTons).isCompatible).ThenByDescending(job => JobGenerationScorer.ScoreWorldJob(job, player, profile,
            jobs.Count(other => other.cargoType == job.cargoType), jobs.Count(other => IsSameRouteCargo(other, job))))]
        : [.. jobs];
}
