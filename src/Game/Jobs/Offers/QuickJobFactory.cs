/*
 * Draws a quick job at random from the game's databases and gives null rather than a half-made
 * one. Create checks its inputs, then TryBuildCoreData draws step by step, each step narrowing the
 * next: origin before cargo, cargo before weight and destination, weight before trailer and truck.
 * BuildOutput copies the outcome into an offer, and ApplyStartEnvironment adds weather and hour.
 * The cooldown is looked up last, because the key comes from the finished offer. Callers have to
 * expect null often and try again.
 */
using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Jobs;

/// Makes up one offer: from where, what, how heavy, where to, for how much, on which trailer and behind which truck.
public static class QuickJobFactory
{
    const string name = "[QuickJobFactory]";

    /// What is known of an offer while it is made.
    public sealed record QuickJobBuildData(JobLengthBand length, LocationDataSO origin, LocationDataSO destination, CargoType cargo, CargoDefinitionSO detail,
        float baseCargoWeight, float finalWeight, float distanceKm, JobDifficulty difficulty, JobPayoutLimitResult pay, TrailerDataSO trailer, string trailerSkin, ResolvedCompanyTruck truck);

    public static QuickJobOffer? Create(PlayerData? player, QuickJobCooldownManager? cooldownManager, JobGenerationProfileSO? profile)
    {
        // ValidateInput has to run first: the || stops there when something is missing, and that
        // is why the later steps may use ! on the player, the manager and the databases.
        if (!ValidateInput(player, cooldownManager) || TryBuildCoreData(player!, profile) is not { } data) return null;
        var offer = BuildOutput(data);
        ApplyStartEnvironment(offer);
        // This lookup also removes an entry that has run out and saves the table, so making an
        // offer can write to the save.
        if (!cooldownManager!.IsOnCooldown(offer.GetCoolDownKey())) return offer;
        GameHost.Current.Log.Info($"{offer.cargoDisplayName} job is in cooldown. Cannot load");
        return null;
    }

    public static bool ValidateInput(PlayerData? player, QuickJobCooldownManager? cooldownManager)
    {
        // Only the first thing missing is named. A distance table without a single route counts as
        // missing, too.
        string missing = player == null ? "PlayerData is null." : cooldownManager == null ? "CooldownManager is null."
            : LocationDatabase.Instance == null || CargoRouteRuleDatabase.Instance == null || RouteDistanceDatabase.Instance is not { RouteCount: > 0 }
            || CargoDetailDatabase.Instance == null || CargoWeightDatabase.Instance == null || TrailerDatabase.Instance == null ? "Required databases are missing." : "";
        if (missing != "") GameHost.Current.Log.Error($"{name} {missing}");
        return missing == "";
    }

    /// Null when this draw leads nowhere. Where nobody accepts the cargo at that distance, nothing is wrong.
    public static QuickJobBuildData? TryBuildCoreData(PlayerData player, JobGenerationProfileSO? profile)
    {
        var (game, level) = (GameHost.Current, player.profile.currentLevel);
        var length = PickLengthBand(level, profile);
        if (LocationDatabase.Instance!.GetRandomOrigin() is not { } origin) { game.Log.Error($"{name} Failed to pick origin."); return null; }
        // Has to come before the draw below, which needs at least one cargo to pick from.
        if (origin.producedCargoTypes.Count == 0) { game.Log.Warn($"{name} Origin '{origin.regionName}' produces no cargo."); return null; }

        var cargo = game.Random.Pick(origin.producedCargoTypes);
        var detail = CargoDetailDatabase.Instance!.GetRandomDetail(cargo, origin.locationType);
        if (CargoWeightDatabase.Instance!.Get(cargo) is not { } weights) { game.Log.Error($"{name} No CargoWeightConfig found for cargo: {cargo}"); return null; }
        // Two weights go on from here. The pay is reckoned from baseWeight, while trailer, truck
        // and offer get the one with the detail's multiplier, rounded to half tonnes. With 10 t
        // and a multiplier of 1.23 the job pays as 10 t and is loaded as 12.5 t.
        float baseWeight = game.Random.Between(weights.minMultiplier, weights.maxMultiplier) * weights.baseWeightTons;
        float weight = RoundWeight(baseWeight * (detail?.weightMultiplier ?? 1));

        // The length band acts only through this range: it limits which destinations can be drawn,
        // and the distance estimated afterwards is what gets paid.
        var (least, most) = GetDistanceRangeForLengthBand(length);
        if (LocationDatabase.Instance.GetRandomDestinationForCargoInDistanceRange(origin, cargo, least, most, excludeSameRegion: true, detail) is not { } destination) return null;
        float km = DistanceEstimator.Estimate(origin.locationID, destination.locationID);
        if (km <= 0) { game.Log.Error($"{name} Distance is too short for {origin.locationID} -> {destination.locationID}"); return null; }

        var difficulty = JobDifficultyResolver.PickByPlayerLevel(level);
        var pay = JobPayoutCalculator.ApplyQuickJobPayoutLimit(JobPayoutCalculator.CalculateQuickJob(km, JobDifficultyResolver.GetPayoutMultiplier(difficulty),
            cargo, baseWeight, detail?.payoutMultiplier ?? 1, isSpecial: false));
        // A missing detail counts as a multiplier of 1 up to here, but the trailer is found by the
        // detail's id, so the draw ends now and is logged as a trailer error.
        if (detail == null || TrailerResolver.ResolveTrailer(detail.cargoID, weight) is not { } trailer)
        {
            game.Log.Error(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{name} Failed to resolve trailer for cargo {cargo} weight {weight}t."));
            return null;
        }
        return new(length, origin, destination, cargo, detail, baseWeight, weight, km, difficulty, pay, trailer,
            TrailerSkinDatabase.SkinFor(origin.locationID, trailer), CompanyTruckResolver.Resolve(level, weight));
    }

    public static QuickJobOffer BuildOutput(QuickJobBuildData data) => new()
    {
        quickJobID = NewId(),
        originLocationID = data.origin.locationID, originLocationName = data.origin.regionName,
        destinationLocationID = data.destination.locationID, destinationLocationName = data.destination.regionName,
        lengthBand = data.length, totalDistanceKm = data.distanceKm, estimatedMinutes = EstimateTime(data.distanceKm),
        cargoType = data.cargo, cargoDetailID = data.detail.cargoID, cargoDisplayName = data.detail.displayName, cargoWeightTons = data.finalWeight,
        payout = data.pay.payout, payoutCap = data.pay.payoutCap, jobDifficulty = data.difficulty,
        trailerID = data.trailer.trailerID, trailerSkinId = data.trailerSkin, truckID = data.truck.truckID,
    };

    /// With what weather it begins, and at which hour.
    public static void ApplyStartEnvironment(QuickJobOffer offer)
    {
        // Without a default profile the offer keeps its own defaults. Weather and hour are set
        // independently, so a profile may fix one and leave the other open.
        if (WeatherProfileDatabase.Instance?.GetDefaultProfile() is not { } profile) return;
        var start = WeatherProfileResolver.Resolve(profile);
        if (start.useStartWeather) (offer.useStartWeather, offer.startWeather) = (true, start.startWeather);
        if (start.useStartTime) (offer.useStartTime, offer.startHour) = (true, start.startHour);
    }

    /// From the game's own random numbers, so that a test can repeat it.
    internal static string NewId()
    {
        // Each id takes sixteen draws, also for an offer that is then refused for its cooldown.
        // Another number of draws here would shift all that follow in a repeated run.
        var bytes = new byte[16];
        for (int i = 0; i < bytes.Length; i++) bytes[i] = (byte)GameHost.Current.Random.Index(256);
        return new Guid(bytes).ToString();
    }

    /// To half tonnes.
    public static float RoundWeight(float tons) => MathF.Round(tons * 2) / 2;
    public static float EstimateTime(float distanceKm) => JobRewardCalculator.EstimateQuickJobMinutes(distanceKm);

    /// <summary>
    /// The ranges meet at 90 and 200 km. Any band other than Medium and Long gets the short one.
    /// </summary>
    public static (float Least, float Most) GetDistanceRangeForLengthBand(JobLengthBand band) => band switch
    {
        JobLengthBand.Medium => (90, 200),
        JobLengthBand.Long => (200, 600),
        _ => (20, 90),
    };

    /// The profile decides; without one, the level.
    public static JobLengthBand PickLengthBand(int level, JobGenerationProfileSO? profile)
    {
        if (profile != null) return profile.PickLengthBand();
        // Both numbers are upper limits for one draw between 0 and 1, not shares: mediums includes
        // shorts. At level 10 (.4, .9) means 40% short, 50% medium and 10% long. A 2 lies above
        // any draw, so up to level 3 all are short and up to level 7 none is long.
        var (shorts, mediums) = level switch { <= 3 => (2f, 2f), <= 7 => (.7f, 2f), <= 12 => (.4f, .9f), _ => (.3f, .7f) };
        float drawn = GameHost.Current.Random.Between(0, 1);
        return drawn < shorts ? JobLengthBand.Short : drawn < mediums ? JobLengthBand.Medium : JobLengthBand.Long;
    }
}
