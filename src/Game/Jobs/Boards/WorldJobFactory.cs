/*
 * Turns a location or a written definition into a finished JobInstance, in three steps that both
 * ways share: a check of input and databases, a build step that gathers weight, distance,
 * difficulty, pay and trailer in a record, and a copy of that record into the job.
 * CreateProceduralJob and CreateJob chain the steps and give null as soon as one fails, so callers
 * must expect null and may try again. The build steps use the database instances without a null
 * check, so the check has to run first. Nothing here posts a job or starts a cooldown.
 */
using System.Globalization;

namespace Roadmirth.Game.Jobs;

/// Makes up one job for the player's own truck: by chance for a location, or after a written definition.
public static class WorldJobFactory
{
    const string name = "[WorldJobFactory]";
    /// <summary>
    /// Compared with random.Share(): below .8 the upper weight limit comes from the active truck,
    /// otherwise from the weight config alone.
    /// </summary>
    const double forHisTruck = .8;

    /// What is known of a job for a location while it is made.
    public sealed record ProceduralWorldJobBuildData(LocationDataSO origin, LocationDataSO destination, CargoDefinitionSO cargo, float weight, float distanceKm,
        int payout, int payoutCap, JobDifficulty difficulty, TrailerDataSO trailer, string trailerSkin);

    /// What is known of a written job while it is made.
    public sealed record WorldJobBuildData(JobDefinitionSO def, CargoDefinitionSO cargo, float weight, float distanceKm,
        int payout, int payoutCap, JobDifficulty difficulty, TrailerDataSO trailer, string trailerSkin);

    static Log Log => GameHost.Current.Log;

    // ---- For a location ----

    public static JobInstance? CreateProceduralJob(LocationDataSO? origin, QuickJobCooldownManager? cooldownManager, PlayerData? playerData, JobGenerationProfileSO? profile) =>
        ValidateProceduralInput(origin, cooldownManager) && TryBuildProceduralCoreData(origin!, cooldownManager!, playerData, profile) is { } data ? BuildProceduralOutput(data) : null;

    /// <summary>
    /// Must pass before TryBuildProceduralCoreData, which uses the databases and picks from
    /// producedCargoTypes without a check of its own. The weight table is asked for only on this
    /// way, because a written job brings its own weight range.
    /// </summary>
    public static bool ValidateProceduralInput(LocationDataSO? origin, QuickJobCooldownManager? cooldownManager)
    {
        if (!HasAll(origin, "Procedural origin", cooldownManager) || !Has(CargoWeightDatabase.Instance)) return false;
        // HasAll has proved origin non-null by now. An empty list would leave Pick nothing to draw
        // from.
        if (origin!.producedCargoTypes.Count > 0) return true;
        Log.Warn($"{name} Origin '{origin.locationID}' has no produced cargo types.");
        return false;
    }

    /// Null when this draw leads nowhere, or to a job that was done a while ago.
    public static ProceduralWorldJobBuildData? TryBuildProceduralCoreData(LocationDataSO origin, QuickJobCooldownManager cooldownManager, PlayerData? playerData, JobGenerationProfileSO? profile)
    {
        var random = GameHost.Current.Random;
        // One cargo type is drawn per call. When a later step fails there is no second draw here;
        // the filling loops of WorldJobsManager call again instead.
        var type = random.Pick(origin.producedCargoTypes);
        if (CargoDetailDatabase.Instance!.GetRandomDetail(type, origin.locationType) is not { } cargo) return Nothing($"Missing cargo detail for cargoType={type}, origin={origin.locationID}.");
        if (GetProfilePreferredDestination(origin, type, profile, cargo) is not { } destination) return Nothing($"No destination accepts cargoType={type} from origin={origin.locationID}.");
        if (CargoWeightDatabase.Instance!.Get(type) is not { } weights) return Nothing($"Missing weight config for cargoType={type}.");
        // Example: a base of 10 t and a cargo multiplier of 1.2 give tons = 12. With a truck that
        // pulls 18 t and config limits of .5 and 2, the upper limit is 18 / 12 = 1.5, so the
        // weight lies between 6 and 18 t; without the truck it could reach 24 t. The floor of .01
        // keeps a cargo multiplier of zero or less from turning tons to zero or below, as
        // MostForHisTruck divides by it.
        float tons = weights.baseWeightTons * Math.Max(.01f, cargo.weightMultiplier), most = random.Share() < forHisTruck ? MostForHisTruck(weights, tons) : weights.maxMultiplier;
        // Rounded before the cooldown check, the pay and the trailer choice, so that all three
        // work with the weight that the job will show.
        float weight = QuickJobFactory.RoundWeight(random.Between(weights.minMultiplier, most) * tons);
        float km = DistanceEstimator.Estimate(origin.locationID, destination.locationID);
        // Here a distance of 0 or less ends the draw, since another draw may bring another
        // destination; TryBuildCoreData has a fixed route and only warns.
        if (km <= 0) return Nothing($"Non-positive procedural distance for {origin.locationID}->{destination.locationID}.");
        // The key needs the final weight, so this can't move above the weight draw. It returns
        // without a warning, because a route on cooldown is an ordinary outcome of a draw.
        if (cooldownManager.IsOnCooldown(JobKeys.CoolDown(origin.locationID, destination.locationID, cargo.cargoID, weight))) return null;

        var difficulty = JobDifficultyResolver.PickByPlayerLevel(GetPlayerLevel(playerData));
        var pay = Pay(km, difficulty, cargo, weight);
        if (TrailerResolver.ResolveTrailer(cargo.cargoID, weight) is { } trailer)
            return new(origin, destination, cargo, weight, km, pay.payout, pay.payoutCap, difficulty, trailer, TrailerSkinDatabase.SkinFor(origin.locationID, trailer));
        // The invariant culture writes the weight with a decimal point, whatever the language of
        // the machine.
        Log.Error(string.Create(CultureInfo.InvariantCulture, $"{name} Failed to resolve trailer for cargoDetailID={cargo.cargoID}, weight={weight}t."));
        return null;

        // Logs the reason and hands back null, so that each failed step above is a single return.
        static ProceduralWorldJobBuildData? Nothing(string why)
        {
            Log.Warn($"{name} {why}");
            return null;
        }
    }

    /// Most of what he reads is for the truck that he has; the rest tells him what a stronger one is good for.
    static float MostForHisTruck(CargoWeightConfigSO weights, float tons) => Shell.GameSessionManager.Instance?.ActiveTruck is { maxTowWeightTons: > 0 and var pulls }
        ? Math.Clamp(pulls / tons, weights.minMultiplier, weights.maxMultiplier) : weights.maxMultiplier;

    /// <summary>
    /// The jobID is made here and isn't part of the record, so building twice from one record asks
    /// for two ids. Both location names hold the region's name. Expiry and countdown are not set
    /// yet; WorldJobsManager does that when it posts the job.
    /// </summary>
    public static JobInstance BuildProceduralOutput(ProceduralWorldJobBuildData data) => new()
    {
        jobID = QuickJobFactory.NewId(), jobTitle = $"{data.cargo.displayName} Delivery",
        originLocationID = data.origin.locationID, originLocationName = data.origin.regionName,
        destinationLocationID = data.destination.locationID, destinationLocationName = data.destination.regionName,
        cargoType = data.cargo.cargoType, cargoDetailID = data.cargo.cargoID, cargoDisplayName = data.cargo.displayName, cargoWeightTons = data.weight,
        totalDistanceKm = data.distanceKm, payout = data.payout, payoutCap = data.payoutCap, jobDifficulty = data.difficulty,
        trailerID = data.trailer.trailerID, trailerSkinId = data.trailerSkin,
    };

    /// Within the distance that suits the player, if there is any such place; else anywhere.
    public static LocationDataSO? GetProfilePreferredDestination(LocationDataSO origin, CargoType cargoType, JobGenerationProfileSO? profile, CargoDefinitionSO? detail = null)
    {
        var table = LocationDatabase.Instance!;
        if (profile != null)
        {
            // Min and Max put the limits in order, so a profile with 300 and 100 still gives low
            // 100 and high 300. Negative limits are raised to 0. If both are 0 or less, high is 0,
            // which counts as no preference and skips the search by distance.
            float low = Math.Max(0, Math.Min(profile.preferredMinDistanceKm, profile.preferredMaxDistanceKm));
            float high = Math.Max(low, Math.Max(profile.preferredMinDistanceKm, profile.preferredMaxDistanceKm));
            if (high > 0 && table.GetRandomDestinationForCargoInDistanceRange(origin, cargoType, low, high, excludeSameRegion: true, detail) is { } near) return near;
        }
        // The wide search still leaves out the same region, because Trim and CanAddJobToBoard turn
        // down routes within one region.
        return table.GetRandomDestinationForCargo(origin, cargoType, excludeSameRegion: true, detail);
    }

    /// <summary>
    /// The current player stands in only when none is given. A given player without a profile
    /// counts as level 1, and so does having no player at all.
    /// </summary>
    public static int GetPlayerLevel(PlayerData? playerData) => (playerData ?? PlayerDataManager.Instance?.PlayerData)?.profile?.currentLevel ?? 1;

    // ---- After a definition ----

    public static JobInstance? CreateJob(JobDefinitionSO? def, QuickJobCooldownManager? cooldownManager, PlayerData? playerData) =>
        ValidateInput(def, cooldownManager) && TryBuildCoreData(def!, cooldownManager!, playerData) is { } data ? BuildOutput(data) : null;

    /// <summary>
    /// Checks presence only. Whether the definition's cargo exists is found out in
    /// TryBuildCoreData.
    /// </summary>
    public static bool ValidateInput(JobDefinitionSO? def, QuickJobCooldownManager? cooldownManager) => HasAll(def, "JobDefinition", cooldownManager);

    /// <summary>
    /// Null when the job is on cooldown, its cargo is unknown or no trailer fits. Route, cargo and
    /// weight range come from the definition; weight and difficulty are settled anew at each call.
    /// </summary>
    public static WorldJobBuildData? TryBuildCoreData(JobDefinitionSO def, QuickJobCooldownManager cooldownManager, PlayerData? playerData)
    {
        // Rounds to a tenth of a ton: 12.34 becomes 12.3. MathF.Round takes halves to the even
        // digit, so 12.25 goes through 122.5 and 122 to 12.2.
        float weight = MathF.Round(GameHost.Current.Random.Between(def.minWeight, def.maxWeight) * 10) / 10;
        float km = DistanceEstimator.Estimate(def.originLocationID, def.destinationLocationID);
        // Comes before the cargo lookup, so a job on cooldown ends quietly without reaching the
        // error below.
        if (cooldownManager.IsOnCooldown(JobKeys.CoolDown(def.originLocationID, def.destinationLocationID, def.cargoDetailID, weight))) return null;
        if (CargoDetailDatabase.Instance!.GetByID(def.cargoDetailID) is not { } cargo)
        {
            Log.Error($"{name} Missing CargoDefinition for cargoDetailID={def.cargoDetailID}, jobID={def.jobID}.");
            return null;
        }
        // The job is still made, so whoever reads a written job can't count on a positive
        // distance.
        if (km <= 0) Log.Warn($"{name} Non-positive distance for {def.originLocationID}->{def.destinationLocationID}. jobID={def.jobID}");
        var difficulty = JobDifficultyResolver.PickByPlayerLevel(GetPlayerLevel(playerData));
        var pay = Pay(km, difficulty, cargo, weight);
        if (TrailerResolver.ResolveTrailer(cargo.cargoID, weight) is { } trailer)
            return new(def, cargo, weight, km, pay.payout, pay.payoutCap, difficulty, trailer, TrailerSkinDatabase.SkinFor(def.originLocationID, trailer));
        Log.Error(string.Create(CultureInfo.InvariantCulture, $"{name} Failed to resolve trailer for cargoDetailID={cargo.cargoID}, weight={weight}t, jobID={def.jobID}."));
        return null;
    }

    /// <summary>
    /// The jobID is the definition's own, so all jobs from one definition share it. Location names
    /// come from the definition as written, while cargo type and cargo name come from the cargo
    /// table.
    /// </summary>
    public static JobInstance BuildOutput(WorldJobBuildData data) => new()
    {
        jobID = data.def.jobID, jobTitle = string.IsNullOrWhiteSpace(data.def.jobTitle) ? $"{data.cargo.displayName} Delivery" : data.def.jobTitle,
        originLocationID = data.def.originLocationID, originLocationName = data.def.originLocationName,
        destinationLocationID = data.def.destinationLocationID, destinationLocationName = data.def.destinationLocationName,
        cargoType = data.cargo.cargoType, cargoDetailID = data.def.cargoDetailID, cargoDisplayName = data.cargo.displayName, cargoWeightTons = data.weight,
        totalDistanceKm = data.distanceKm, payout = data.payout, payoutCap = data.payoutCap, jobDifficulty = data.difficulty,
        trailerID = data.trailer.trailerID, trailerSkinId = data.trailerSkin,
    };

    // ---- Both ----

    static JobPayoutLimitResult Pay(float km, JobDifficulty difficulty, CargoDefinitionSO cargo, float weight) => JobPayoutCalculator.ApplyWorldJobPayoutLimit(
        JobPayoutCalculator.CalculateWorldJob(km, JobDifficultyResolver.GetPayoutMultiplier(difficulty), cargo.cargoType, weight, cargo.payoutMultiplier, isSpecial: false), isSpecial: false);

    /// <summary>
    /// Source and manager are looked at first, then the three databases that both ways need. The
    /// &amp;&amp; stops at the first missing one, so a failed check logs one error. When source and
    /// manager are both null, only the source is named.
    /// </summary>
    static bool HasAll(object? source, string what, QuickJobCooldownManager? cooldownManager)
    {
        if (source != null && cooldownManager != null) return Has(LocationDatabase.Instance) && Has(CargoDetailDatabase.Instance) && Has(TrailerDatabase.Instance);
        Log.Error($"{name} {(source == null ? what : "CooldownManager")} is null.");
        return false;
    }

    /// <summary>
    /// Logs and answers at once, so that callers can chain several tables with &amp;&amp;.
    /// </summary>
    static bool Has(Component? table)
    {
        if (table == null) Log.Error($"{name} Required databases are missing.");
        return table != null;
    }
}
