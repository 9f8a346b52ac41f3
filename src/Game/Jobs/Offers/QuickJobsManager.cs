/*
 * Keeps one list of offers in memory and rebuilds it on each Evaluate. Up to level 5 the written
 * starter jobs come first; if any are left they make up the list, with short generated ones added
 * only when they offer too little choice. Otherwise Fill asks QuickJobFactory for random offers
 * until enough are found or the tries run out. What Fill adds has passed the caller's filter, the
 * scorer and CanAddOffer. The cooldown table held here hides finished starter jobs, blocks
 * repeated offers and tells which roads were driven lately.
 */
namespace Roadmirth.Game.Jobs;

public enum JobSortMode { Recommended, HighestPay, ShortestDistance, LowestWeight, BestPayPerKm }

/// The offers for whoever wants to drive at once, with a truck that is lent. New players get starter jobs, everybody else a
/// varied list that suits him. It is made anew whenever the game asks, and never saved.
public sealed class QuickJobsManager
{
    /// <summary>
    /// Since MAX_JOBS_PER_CARGO_TYPE is below MAX_JOBS, a generated list of 12 holds at least two
    /// types of cargo.
    /// </summary>
    public const int SCRIPTED_JOBS_MAX_LEVEL = 5, MIN_JOBS = 6, MAX_JOBS = 12, JOB_COUNT_VARIANCE = 2, MAX_JOBS_PER_ROUTE_CARGO = 2, MAX_JOBS_PER_CARGO_TYPE = 8;
    const int triesPerJob = 5;
    /// Beginners always find some that are done in five minutes.
    const int briefJobs = 3, briefKm = 50, briefTries = 600;

    /// Whoever has few starter jobs left still chooses where to go.
    const int leastJobs = 3;
    /// <summary>
    /// The count is checked first, so offers[0] exists. Comparing with the first is enough: if no
    /// offer differs from it, they all lead to one place.
    /// </summary>
    bool HasChoice => offers.Count >= leastJobs && offers.Exists(offer => !IsSame(offer.destinationLocationID, offers[0].destinationLocationID));

    readonly List<QuickJobOffer> offers = [];

    public QuickJobCooldownManager CooldownManager { get; } = new();
    static Chance Random => GameHost.Current.Random;
    static Log Log => GameHost.Current.Log;

    /// <summary>
    /// The live list, not a copy: the next Evaluate empties and refills it for whoever still holds
    /// it.
    /// </summary>
    public IReadOnlyList<QuickJobOffer> GetJobs() => offers;

    public void Evaluate(PlayerData player)
    {
        // Has to come first, because OfferStarterJobs reports success by the length of this list,
        // and the filters compare each new offer with what is in it.
        offers.Clear();
        int level = player.profile.currentLevel;
        if (level <= SCRIPTED_JOBS_MAX_LEVEL && OfferStarterJobs(level))
        {
            // The number is a total, not an addition. One starter job is filled up to 3; five that
            // all lead to one place need 6, since with 3 Fill would stop before its first try.
            if (!HasChoice) AddBrief(player, Math.Max(leastJobs, offers.Count + 1), LeadsElsewhere);
            return;
        }

        int wanted = GetTargetJobCount(level), tries = triesPerJob * wanted;
        // Runs before the general Fill so that the short ones get their places first and count
        // towards the wanted number. If none leads somewhere new, another road or another cargo
        // will do.
        if (level <= SCRIPTED_JOBS_MAX_LEVEL) AddBrief(player, briefJobs, offer => CountJobsWithSameRouteCargo(offer) == 0);
        Fill(player, wanted, tries, static _ => true);
        if (offers.Count < wanted) Log.Warn($"QuickJobs: Only generated {offers.Count}/{wanted} jobs after {tries} attempts (scarcity applied)");
    }

    /// Somewhere new, as long as there is any such place.
    void AddBrief(PlayerData player, int wanted, Func<QuickJobOffer, bool> otherwise)
    {
        // Two passes, the strict filter first and the looser one after it. Each has its own 600
        // tries, and the second does nothing if the first already reached the number.
        foreach (var isWanted in (ReadOnlySpan<Func<QuickJobOffer, bool>>)[IsElsewhere, otherwise])
            Fill(player, wanted, briefTries, offer => offer.totalDistanceKm <= briefKm && isWanted(offer));
    }

    bool LeadsElsewhere(QuickJobOffer offer) => offers.TrueForAll(other => !IsSame(other.destinationLocationID, offer.destinationLocationID));

    /// On a road that no other offer follows, and on which he hasn't driven of late.
    bool IsElsewhere(QuickJobOffer offer)
    {
        if (!LeadsElsewhere(offer)) return false;
        var towns = Towns(offer.originLocationID, offer.destinationLocationID);
        // Compares regions, not single locations: an offer between two towns rules out any other
        // between them, in either direction, and so does an entry in the cooldown table.
        return offers.TrueForAll(other => Towns(other.originLocationID, other.destinationLocationID) != towns) && CooldownManager.Routes.All(route => Towns(route.From, route.To) != towns);
    }

    /// The same both ways.
    static (string?, string?) Towns(string from, string to)
    {
        // Sorting the two ids makes there and back the same pair. An id that is null comes first
        // in ordinal order.
        var (one, other) = (LocationDatabase.Instance?.GetRegionIdByLocationId(from), LocationDatabase.Instance?.GetRegionIdByLocationId(to));
        return string.CompareOrdinal(one, other) < 0 ? (one, other) : (other, one);
    }

    /// <summary>
    /// Here wanted is the length the whole list should reach. The tries are counted down on this
    /// method's own copy, so the number in the caller's warning stays as it was.
    /// </summary>
    void Fill(PlayerData player, int wanted, int tries, Func<QuickJobOffer, bool> isWanted)
    {
        var profile = JobGenerationProfileDatabase.GetProfileForPlayer(player);
        // Collected anew on each call, because starter jobs or an earlier pass may already be in
        // the list.
        var usedKeys = offers.Select(static offer => offer.ToString()).ToHashSet();
        for (; offers.Count < wanted && tries > 0; tries--)
            if (QuickJobFactory.Create(player, CooldownManager, profile) is { } offer && isWanted(offer) && ShouldAcceptGeneratedOffer(offer, player, profile) && CanAddOffer(offer, usedKeys))
            {
                offers.Add(offer);
                usedKeys.Add(offer.ToString());
            }
    }

    // ---- Starter jobs ----

    bool OfferStarterJobs(int level)
    {
        if (ScriptedQuickJobDatabase.Instance is { } table) offers.AddRange(table.GetJobsForLevel(level).Where(job => !IsScriptedQuickJobCompleted(job)).Select(ConvertToOffer));
        else Log.Warn("[QuickJobsManager] Scripted Quick Job database is unavailable. Using procedural fallback.");
        // Reached when the table is missing as well as when all its jobs for this level are done.
        // The false that follows sends Evaluate on to generated offers.
        if (offers.Count == 0) Log.Warn($"[QuickJobsManager] No scripted Quick Jobs available at level {level}. Using procedural fallback.");
        return offers.Count > 0;
    }

    /// <summary>
    /// A job without an id has no key to look up and counts as not done.
    /// </summary>
    public bool IsScriptedQuickJobCompleted(ScriptedQuickJob? job) =>
        !string.IsNullOrWhiteSpace(job?.jobID) && CooldownManager.IsOnCooldown(ScriptedQuickJob.GetCompletedCooldownKey(job.jobID));

    public QuickJobOffer ConvertToOffer(ScriptedQuickJob job)
    {
        float km = DistanceEstimator.Estimate(job.originLocationID, job.destinationLocationID);
        // Written pay goes through the same limit as generated pay, so 10000 in the table becomes
        // 8800 in the offer.
        var pay = JobPayoutCalculator.ApplyQuickJobPayoutLimit(job.payout);
        var offer = new QuickJobOffer
        {
            quickJobID = job.jobID, isScriptedQuickJob = true, jobTitle = job.jobTitle,
            originLocationID = job.originLocationID, originLocationName = job.originLocationName,
            destinationLocationID = job.destinationLocationID, destinationLocationName = job.destinationLocationName,
            totalDistanceKm = km, estimatedMinutes = job is { useManualXP: true, estimatedMinutes: > 0 } ? job.estimatedMinutes : QuickJobFactory.EstimateTime(km),
            cargoType = job.cargoType, cargoDetailID = job.cargoDetailID, cargoDisplayName = job.cargoDisplayName, cargoWeightTons = job.cargoWeightTons,
            payout = pay.payout, payoutCap = pay.payoutCap, useManualXP = job.useManualXP, xpReward = job.xpReward,
            useStartWeather = job.useStartWeather, startWeather = job.startWeather, useStartTime = job.useStartTime, startHour = job.startHour, jobDifficulty = job.jobDifficulty,
            truckID = string.IsNullOrWhiteSpace(job.truckID) ? ResolveCompanyTruckID(job.cargoWeightTons) : job.truckID,
        };
        // Needs cargo, weight and origin in the offer, so it comes after they are set. Where the
        // factory gives up without a trailer, a starter job is still offered, with only a warning.
        ResolveTrailerPreviewData(offer);
        return offer;
    }

    /// <summary>
    /// Goes by the level of the current player in PlayerDataManager, not by the one handed to
    /// Evaluate.
    /// </summary>
    static string ResolveCompanyTruckID(float cargoWeightTons) =>
        CompanyTruckResolver.Resolve(PlayerDataManager.Level, cargoWeightTons).truckID;

    static void ResolveTrailerPreviewData(QuickJobOffer offer)
    {
        if (TrailerResolver.ResolveTrailer(offer.cargoDetailID, offer.cargoWeightTons) is { } trailer)
            (offer.trailerID, offer.trailerSkinId) = (trailer.trailerID, TrailerSkinDatabase.SkinFor(offer.originLocationID, trailer));
        else Log.Warn($"[QuickJobsManager] Could not resolve trailer preview for scripted job '{offer.quickJobID}'.");
    }

    // ---- How many, and which ----

    public int GetTargetJobCount(int playerLevel) => Math.Clamp(MIN_JOBS + Math.Min(Math.Max(1, playerLevel) / 4, 6) + PickJobCountVariance(), MIN_JOBS, MAX_JOBS);

    /// <summary>
    /// The limits give 5% for two fewer, 20% for one fewer, 50% for no change, 20% for one more and
    /// 5% for two more. Level 12 starts from 6 + 3 = 9 and ends between 7 and 11. At level 1 the
    /// base is 6, and the clamp lifts 4 and 5 back to it.
    /// </summary>
    static int PickJobCountVariance() => Random.Between(0, 1) switch { < .05f => -JOB_COUNT_VARIANCE, < .25f => -1, < .75f => 0, < .95f => 1, _ => JOB_COUNT_VARIANCE };

    /// <summary>
    /// The two zeros tell the scorer of no similar offers; repeats are limited by CanAddOffer
    /// instead. Without a player or a profile there is nothing to score by, and the offer passes.
    /// </summary>
    public bool ShouldAcceptGeneratedOffer(QuickJobOffer? offer, PlayerData? player, JobGenerationProfileSO? profile) =>
        offer != null && (player == null || profile == null || JobGenerationScorer.Accepts(JobGenerationScorer.ScoreQuickJob(offer, player, profile, 0, 0)));

    /// <summary>
    /// The offer isn't in the list yet when it is counted, hence the strict comparisons: the third
    /// with the same route and cargo is refused, and so is the ninth with the same type of cargo.
    /// </summary>
    public bool CanAddOffer(QuickJobOffer? offer, IReadOnlySet<string> usedKeys) => offer != null && !usedKeys.Contains(offer.ToString())
        && !LocationDatabase.IsSameRegionRoute(offer.originLocationID, offer.destinationLocationID)
        && CountJobsWithSameRouteCargo(offer) < MAX_JOBS_PER_ROUTE_CARGO && CountJobsWithSameCargoType(offer.cargoType) < MAX_JOBS_PER_CARGO_TYPE;

    /// <summary>
    /// Direction matters here, unlike in Towns: the way back counts as another route.
    /// </summary>
    public int CountJobsWithSameRouteCargo(QuickJobOffer offer) => offers.Count(other => other.cargoType == offer.cargoType
        && IsSame(other.originLocationID, offer.originLocationID) && IsSame(other.destinationLocationID, offer.destinationLocationID));

    public int CountJobsWithSameCargoType(CargoType cargoType) => offers.Count(other => other.cargoType == cargoType);

    static bool IsSame(string one, string other) => string.Equals(one, other, StringComparison.OrdinalIgnoreCase);

    // ---- Sorted, for the screen ----

    public List<QuickJobOffer> GetJobsByFilter(JobSortMode mode) => mode switch
    {
        JobSortMode.Recommended => GetRecommendedJob(),
        JobSortMode.HighestPay => [.. offers.OrderByDescending(offer => offer.payout)],
        JobSortMode.ShortestDistance => [.. offers.OrderBy(offer => offer.totalDistanceKm)],
        JobSortMode.LowestWeight => [.. offers.OrderBy(offer => offer.cargoWeightTons)],
        JobSortMode.BestPayPerKm => [.. offers.OrderByDescending(offer => offer.payout / offer.totalDistanceKm)],
        _ => [.. offers],
    };

    /// As they suit the player, or another one whose view somebody wants to see. Starter jobs stay in the order in which they were written.
    public List<QuickJobOffer> GetRecommendedJob(PlayerData? overridePlayer = null)
    {
        var player = overridePlayer ?? PlayerDataManager.Instance?.PlayerData;
        var profile = JobGenerationProfileDatabase.GetProfileForPlayer(player);
        // Starter jobs all score 1, and they keep their order because OrderByDescending is stable.
        // The counts given to the scorer include the offer itself, so one without its like gets 1
        // and 1.
        return [.. offers.OrderByDescending(offer => offer.isScriptedQuickJob ? 1 :
            JobGenerationScorer.ScoreQuickJob(offer, player, profile, CountJobsWithSameCargoType(offer.cargoType), CountJobsWithSameRouteCargo(offer)))];
    }
}
