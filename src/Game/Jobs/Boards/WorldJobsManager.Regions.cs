/*
 * Fills and reads the boards of all locations in a region as if they were one.
 * GenerateJobsForRegion trims them, decides whether new jobs are due, empties the boards, posts
 * procedural jobs and then special ones, stamps the time, trims again and saves. GetJobsForRegion
 * trims over the whole region before it lists the jobs of each location. Each new job hangs on the
 * board of its own origin, in the same state that the methods for a single location use.
 */
namespace Roadmirth.Game.Jobs;

/// A town's board: those of all its locations, filled together and with common limits.
public sealed partial class WorldJobsManager
{
    public void GenerateJobsForRegion(string regionID, QuickJobCooldownManager? cooldownManager, bool forceGenerateBoard)
    {
        Log.Info($"{name} - Generate jobs for region {regionID}");
        if (string.IsNullOrWhiteSpace(regionID)) return;
        if (LocationDatabase.Instance is not { } places) { Log.Error($"{name} LocationDatabase.Instance is null. Cannot generate region board."); return; }
        var ids = places.GetLocationIDsByRegion(regionID);
        if (ids.Count == 0) { Log.Warn($"{name} No locations found for region '{regionID}'."); return; }
        bool isTrimmed = TrimRegionBoardsToLimits(ids);
        // When forced, the check is skipped along with its removal of expired jobs, which makes no
        // difference, as all boards are emptied below.
        if (!forceGenerateBoard && !ShouldRegenerateRegionBoards(ids))
        {
            if (isTrimmed) WorldJobSave.Save(state);
            Log.Info($"{name} no need to regenerate region job board");
            return;
        }
        // Also creates the boards that are missing, so that BoardsOf finds them from here on.
        foreach (string id in ids) GetOrCreateBoard(id)!.jobs.Clear();
        var (player, profile) = (Player, JobGenerationProfileDatabase.GetProfileForPlayer(Player));
        // Places are held back only if at least one special job is on offer. With a limit of 3, 15
        // - 3 leaves 12 for procedural jobs; places that the special ones then don't use stay
        // empty.
        int special = GetSpecialCandidates(ids, cooldownManager, player).Count == 0 ? 0 : GetMaxSpecialJobsForProfile(profile);
        GenerateProceduralJobsForRegion(ids, cooldownManager, MAX_WORLD_JOBS_PER_REGION - special, player, profile);
        GenerateSpecialJobsForRegion(ids, cooldownManager, player, profile);
        // All boards are stamped in one go, which is what lets ShouldRegenerateRegionBoards judge
        // them by a single old one.
        foreach (var board in BoardsOf(ids)) board.lastGeneratedUnix = Now;
        // Special jobs were posted without a look at the region of their destination; Trim takes
        // out those that stay within one region.
        TrimRegionBoardsToLimits(ids);
        WorldJobSave.Save(state);
    }

    public List<JobInstance> GetJobsForRegion(string regionID)
    {
        if (string.IsNullOrWhiteSpace(regionID)) return [];
        if (LocationDatabase.Instance is not { } places) { Log.Error($"{name} LocationDatabase.Instance is null. Cannot get region jobs."); return []; }
        var ids = places.GetLocationIDsByRegion(regionID);
        // Has to look at all boards together: GetJobsForLocation trims as well, but each board by
        // itself, and can't see the limits of the region.
        if (TrimRegionBoardsToLimits(ids)) WorldJobSave.Save(state);
        return [.. ids.SelectMany(GetJobsForLocation)];
    }

    /// <summary>
    /// Keeps the order of ids, which decides whose jobs survive a common Trim. Ids without a board
    /// are left out, so the result may be shorter than ids.
    /// </summary>
    List<LocationJobBoard> BoardsOf(IReadOnlyList<string> ids) => [.. ids.Select(id => state.GetBoard(id)!).Where(static board => board != null)];

    bool TrimRegionBoardsToLimits(IReadOnlyList<string> ids) => Trim(BoardsOf(ids), MAX_WORLD_JOBS_PER_REGION);

    /// One old board is enough: they are always of one age.
    public bool ShouldRegenerateRegionBoards(IReadOnlyList<string> ids)
    {
        var boards = BoardsOf(ids);
        // Expired jobs go first, so that a region where everything has run out counts as empty
        // below.
        foreach (var board in boards) RemoveExpiredJobs(board);
        // A missing or old board is reason enough. Empty ones count only when all are empty, since
        // a location may have got no job in the last filling.
        return boards.Count < ids.Count || boards.Exists(IsOld) || boards.TrueForAll(static board => board.jobs.Count == 0);
    }

    int CountRegionJobs(IReadOnlyList<string> ids) => BoardsOf(ids).Sum(static board => board.jobs.Count);

    /// Each location has its turn before one has a second.
    void GenerateProceduralJobsForRegion(IReadOnlyList<string> ids, QuickJobCooldownManager? cooldownManager, int targetJobCount, PlayerData? player, JobGenerationProfileSO? profile)
    {
        // The order is a copy, because Shuffle changes it in place. The tallies start at zero,
        // which is right only because the caller has just emptied the boards.
        var (order, usedKeys, types, routes) = (ids.ToArray(), new HashSet<string>(), new Dictionary<CargoType, int>(), new Dictionary<string, int>(StringComparer.OrdinalIgnoreCase));
        int count = CountRegionJobs(ids), tries = 0;
        for (; tries < MAX_REGION_PROCEDURAL_GENERATION_ATTEMPTS && count < targetJobCount; tries++)
        {
            // With 3 locations, tries 0, 1 and 2 visit each of them once, and try 3 shuffles for
            // the next round. A failed try uses up the location's turn. The caller has ruled out
            // an empty list, by which the remainder couldn't be taken.
            if (tries % order.Length == 0) Shuffle(order);
            if (LocationDatabase.Instance!.GetByID(order[tries % order.Length]) is not { } origin) continue;
            if (WorldJobFactory.CreateProceduralJob(origin, cooldownManager, player, profile) is not { } job || !ShouldAcceptGeneratedJob(job, player, profile)) continue;
            var route = GetRouteCargoKey(job.originLocationID, job.destinationLocationID, job.cargoType);
            var (ofType, ofRoute) = (types.GetValueOrDefault(job.cargoType), routes.GetValueOrDefault(route));
            // usedKeys.Add comes last because it changes the set: only a job that passed the
            // limits takes up its key.
            if (ofType >= MAX_JOBS_PER_CARGO_TYPE || ofRoute >= MAX_JOBS_PER_ROUTE_CARGO || !usedKeys.Add(job.ToString())) continue;
            (types[job.cargoType], routes[route]) = (ofType + 1, ofRoute + 1);
            AddGeneratedJobToBoard(GetOrCreateBoard(origin.locationID)!, job, CreateRandomExpiryUnix(), showCountdown: false);
            count++;
        }
        Log.Info($"{name} Generated {count} region jobs after {tries} attempts.");
    }

    void GenerateSpecialJobsForRegion(IReadOnlyList<string> ids, QuickJobCooldownManager? cooldownManager, PlayerData? player, JobGenerationProfileSO? profile)
    {
        int most = GetMaxSpecialJobsForProfile(profile);
        var candidates = GetSpecialCandidates(ids, cooldownManager, player);
        // The sums are taken anew for each pass, because Post adds to the boards in between.
        while (BoardsOf(ids).Sum(CountSpecialJobs) < most && CountRegionJobs(ids) < MAX_WORLD_JOBS_PER_REGION && candidates.Count > 0)
        {
            var def = TakeWeightedSpecial(candidates);
            // The count covers all boards of the region and the procedural jobs just posted. Two
            // of those with the same route and cargo leave no room for the special one.
            if (SpecialJobFactory.Create(def, cooldownManager, player) is { } job && BoardsOf(ids).Sum(board => CountJobsWithSameRouteCargo(board, job)) < MAX_JOBS_PER_ROUTE_CARGO)
                Post(GetOrCreateBoard(job.originLocationID)!, job, def);
        }
    }

    /// <summary>
    /// A Fisher-Yates shuffle: from the end down, each place swaps with one at or before it. The i
    /// + 1 lets an item stay where it is; without it some orders could never come up. Lists of no
    /// or one item are left as they are.
    /// </summary>
    public static void Shuffle<T>(IList<T> list)
    {
        for (int i = list.Count - 1; i > 0; i--)
        {
            int j = Random.Index(i + 1);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
