using System.Globalization;

namespace Roadmirth.Game.Jobs;

/// Makes the job of a special definition: its weight, its pay and its trailer differ each time.
public static class SpecialJobFactory
{
    const string name = "[SpecialJobFactory]";

    static Log Log => GameHost.Current.Log;

    /// Under which it rests after it was done or given up.
    public static string GetCooldownKey(string? specialJobID) => $"SPECIAL_JOB|{specialJobID}";

    /// Also true for what can't be offered at all.
    public static bool IsOnCooldown(SpecialJobDefinitionSO? def, QuickJobCooldownManager? cooldownManager) =>
        cooldownManager == null || string.IsNullOrWhiteSpace(def?.jobID) || cooldownManager.IsOnCooldown(GetCooldownKey(def.jobID));

    /// Null for whom it isn't meant, while it rests, and when something in it is wrong.
    public static JobInstance? Create(SpecialJobDefinitionSO? def, QuickJobCooldownManager? cooldownManager, PlayerData? playerData)
    {
        if (!ValidateInput(def, cooldownManager, playerData)) return null;
        int level = playerData!.profile.currentLevel;
        if (level < def!.minPlayerLevel || level > def.maxPlayerLevel || IsOnCooldown(def, cooldownManager)) return null;
        var places = LocationDatabase.Instance!;
        if (places.GetByID(def.originLocationID) is not { } origin || places.GetByID(def.destinationLocationID) is not { } destination)
            return Nothing($"Invalid route for special job '{def.jobID}'. Origin={def.originLocationID}, Destination={def.destinationLocationID}");
        if (origin.SharesRegionWith(destination)) return null;
        if (CargoDetailDatabase.Instance!.GetByID(def.cargoDetailID) is not { } cargo) return Nothing($"Missing cargo detail '{def.cargoDetailID}' for special job '{def.jobID}'.");

        float least = Math.Max(.1f, Math.Min(def.minWeight, def.maxWeight)), most = Math.Max(least, Math.Max(def.minWeight, def.maxWeight));
        float weight = QuickJobFactory.RoundWeight(GameHost.Current.Random.Between(least, most));
        float km = DistanceEstimator.Estimate(origin.locationID, destination.locationID);
        if (km <= 0) return Nothing($"Non-positive distance for special job '{def.jobID}' route {origin.locationID}->{destination.locationID}.");
        if (TrailerResolver.ResolveTrailer(cargo.cargoID, weight) is not { } trailer)
            return Nothing(string.Create(CultureInfo.InvariantCulture, $"No compatible trailer for special job '{def.jobID}', cargo={cargo.cargoID}, weight={weight}t."));
        var difficulty = JobDifficultyResolver.PickByPlayerLevel(level);
        var pay = JobPayoutCalculator.ApplyWorldJobPayoutLimit(JobPayoutCalculator.CalculateWorldJob(km, JobDifficultyResolver.GetPayoutMultiplier(difficulty), cargo.cargoType, weight,
            Math.Max(.01f, cargo.payoutMultiplier) * Math.Max(.01f, def.payoutMultiplier), isSpecial: true), isSpecial: true);
        return new()
        {
            jobID = def.jobID, jobTitle = string.IsNullOrWhiteSpace(def.jobTitle) ? $"{cargo.displayName} Special Delivery" : def.jobTitle,
            originLocationID = origin.locationID, originLocationName = origin.regionName,
            destinationLocationID = destination.locationID, destinationLocationName = destination.regionName,
            cargoType = cargo.cargoType, cargoDetailID = cargo.cargoID, cargoDisplayName = cargo.displayName, cargoWeightTons = weight,
            totalDistanceKm = km, payout = pay.payout, payoutCap = pay.payoutCap, jobDifficulty = difficulty,
            trailerID = trailer.trailerID, trailerSkinId = TrailerSkinDatabase.SkinFor(origin.locationID, trailer),
            isSpecialJob = true, specialCooldownMinutes = Math.Max(0, def.cooldownMinutes), xpMultiplier = Math.Max(.01f, def.xpMultiplier),
        };
    }

    public static bool ValidateInput(SpecialJobDefinitionSO? def, QuickJobCooldownManager? cooldownManager, PlayerData? playerData)
    {
        if (def == null || cooldownManager == null || playerData == null) return false;
        if (string.IsNullOrWhiteSpace(def.jobID)) { Log.Warn($"{name} Special job has empty jobID."); return false; }
        if (LocationDatabase.Instance != null && CargoDetailDatabase.Instance != null && CargoWeightDatabase.Instance != null && TrailerDatabase.Instance != null) return true;
        Log.Error($"{name} Required databases are missing.");
        return false;
    }

    static JobInstance? Nothing(string why)
    {
        Log.Warn($"{name} {why}");
        return null;
    }
}
