/*
 * Holds the rules for what may hang on a board, and chooses the special jobs that may join it.
 * Trim applies the limits to jobs that are already posted, in one pass over one or more boards,
 * while CanAddJobToBoard and CanAddSpecialJobToBoard test a single job before it is posted. In
 * Trim, special and procedural jobs have separate limits, but share the route limit and the total.
 * Special candidates are gathered into a list of their own, from which TakeWeightedSpecial removes
 * one at each draw.
 */
namespace Roadmirth.Game.Jobs;

/// What fits on a board: a mixture, never only one load or one way.
public sealed partial class WorldJobsManager
{
    /// <summary>
    /// Changes the list in memory and saves nothing. A job whose expiry is exactly now is already
    /// over.
    /// </summary>
    static void RemoveExpiredJobs(LocationJobBoard board)
    {
        long now = Now;
        board.jobs.RemoveAll(job => job.expiryUnix > 0 && job.expiryUnix <= now);
    }

    /// True when something had to go.
    public static bool TrimBoardToLimits(LocationJobBoard board) => Trim([board], int.MaxValue);

    /// Boards that are read together share their limits: the first jobs stay.
    static bool Trim(IEnumerable<LocationJobBoard> boards, int most)
    {
        int kept = 0, special = 0, removed = 0;
        var (routes, types) = (new Dictionary<string, int>(StringComparer.OrdinalIgnoreCase), new Dictionary<CargoType, int>());
        // RemoveAll asks once for each entry, from first to last, and the test counts as it goes,
        // so every kept job narrows the room for those after it. With 4 allowed per cargo type,
        // the fifth procedural job of a type goes, even if the first four hang on another board.
        foreach (var board in boards)
            removed += board.jobs.RemoveAll(job =>
            {
                var route = GetRouteCargoKey(job.originLocationID, job.destinationLocationID, job.cargoType);
                // Total, region and route limit hold for all jobs. After that a special job is
                // measured only by the special limit, and a procedural one only by its cargo type.
                // Two special jobs on one route with one cargo thus leave no place there for a
                // procedural one.
                if (kept >= most || LocationDatabase.IsSameRegionRoute(job.originLocationID, job.destinationLocationID)
                    || routes.GetValueOrDefault(route) >= MAX_JOBS_PER_ROUTE_CARGO
                    || (job.isSpecialJob ? special >= MAX_SPECIAL_JOBS_PER_BOARD : types.GetValueOrDefault(job.cargoType) >= MAX_JOBS_PER_CARGO_TYPE)) return true;
                // Reached only by jobs that stay, so a removed job uses up no room.
                kept++;
                routes[route] = routes.GetValueOrDefault(route) + 1;
                if (job.isSpecialJob) special++;
                else types[job.cargoType] = types.GetValueOrDefault(job.cargoType) + 1;
                return false;
            });
        return removed > 0;
    }

    /// <summary>
    /// A dictionary keyed with this must ignore case, as those in use do. Otherwise the ids "Port"
    /// and "port" would count as two routes, while IsSameRouteCargo takes them for one.
    /// </summary>
    public static string GetRouteCargoKey(string? originLocationID, string? destinationLocationID, CargoType cargoType) => $"{originLocationID}|{destinationLocationID}|{cargoType}";

    static bool IsSameRouteCargo(JobInstance one, JobInstance other) => IsSameRouteCargo(one.originLocationID, one.destinationLocationID, one.cargoType, other);

    static bool IsSameRouteCargo(string origin, string destination, CargoType cargoType, JobInstance job) => cargoType == job.cargoType
        && string.Equals(origin, job.originLocationID, StringComparison.OrdinalIgnoreCase) && string.Equals(destination, job.destinationLocationID, StringComparison.OrdinalIgnoreCase);

    static int CountJobsWithSameRouteCargo(LocationJobBoard board, JobInstance job) =>
        board.jobs.Count(other => IsSameRouteCargo(other.originLocationID, other.destinationLocationID, other.cargoType, job));

    static int CountSpecialJobs(LocationJobBoard board) => board.jobs.Count(static job => job.isSpecialJob);

    // ---- One more ----

    /// What suits the player comes more often.
    static bool ShouldAcceptGeneratedJob(JobInstance job, PlayerData? player, JobGenerationProfileSO? profile) =>
        player == null || profile == null || JobGenerationScorer.Accepts(JobGenerationScorer.ScoreWorldJob(job, player, profile, 0, 0));

    /// <summary>
    /// Leaves the total to the filling loop. The cargo type count includes special jobs, unlike
    /// that of Trim; the two agree during filling because procedural jobs are posted before any
    /// special one.
    /// </summary>
    public static bool CanAddJobToBoard(LocationJobBoard board, JobInstance job) => !LocationDatabase.IsSameRegionRoute(job.originLocationID, job.destinationLocationID)
        && board.jobs.Count(other => other.cargoType == job.cargoType) < MAX_JOBS_PER_CARGO_TYPE && CountJobsWithSameRouteCargo(board, job) < MAX_JOBS_PER_ROUTE_CARGO;

    /// <summary>
    /// The total is kept by the filling loop, and the route limit by Trim when the board is read.
    /// </summary>
    public static bool CanAddSpecialJobToBoard(LocationJobBoard board, JobInstance job) =>
        !LocationDatabase.IsSameRegionRoute(job.originLocationID, job.destinationLocationID) && CountSpecialJobs(board) < MAX_SPECIAL_JOBS_PER_BOARD;

    // ---- Special ones ----

    public static int GetMaxSpecialJobsForProfile(JobGenerationProfileSO? profile) => profile switch
    {
        null => MAX_SPECIAL_JOBS_PER_BOARD,
        { allowSpecialJobs: false } => 0,
        _ => Math.Clamp(profile.maxSpecialJobs, 0, MAX_SPECIAL_JOBS_PER_BOARD),
    };

    static List<SpecialJobDefinitionSO> GetSpecialCandidatesForLocation(string locationID, QuickJobCooldownManager? cooldownManager, PlayerData? player) =>
        GetSpecialCandidates([locationID], cooldownManager, player);

    /// For this player, now. The one that he is driving isn't there a second time.
    static List<SpecialJobDefinitionSO> GetSpecialCandidates(IReadOnlyList<string> locationIDs, QuickJobCooldownManager? cooldownManager, PlayerData? player)
    {
        // Without table, manager or player there are no candidates, and the filling methods then
        // hold no places back for special jobs.
        if (SpecialJobDatabase.Instance is not { } table || cooldownManager == null || player == null) return [];
        int level = player.profile.currentLevel;
        var driven = JobRuntimeHandler.Instance?.ActiveWorldJob?.jobID;
        // Both level limits are included: 5 to 10 admits level 5 and level 10. The result is a new
        // list, so taking candidates out of it leaves the table's definitions alone.
        return [.. table.GetDefinitionList().Where(def => locationIDs.Contains(def.originLocationID, StringComparer.OrdinalIgnoreCase)
            && def.minPlayerLevel <= level && level <= def.maxPlayerLevel && def.jobID != driven && !SpecialJobFactory.IsOnCooldown(def, cooldownManager))];
    }

    /// Rare ones come less often.
    static SpecialJobDefinitionSO TakeWeightedSpecial(List<SpecialJobDefinitionSO> candidates)
    {
        // The floor leaves a weight of zero or less a small chance, and keeps the sum above zero.
        static float Weight(SpecialJobDefinitionSO def) => Math.Max(.01f, def.rarityWeight);
        // Example: weights 1, .5 and 1.5 add up to 3. A draw of 1.2 is beyond the first running
        // sum, 1, but within the second, 1.5, so the second candidate is taken. The wider a
        // candidate's stretch, the more draws fall into it.
        float drawn = Random.Between(0, candidates.Sum(Weight)), sum = 0;
        int index = Math.Max(0, candidates.FindIndex(def => drawn <= (sum += Weight(def)))); // rounding at the upper end
        // The list must not be empty, or this throws; both callers test Count first.
        var taken = candidates[index];
        candidates.RemoveAt(index);
        return taken;
    }
}
