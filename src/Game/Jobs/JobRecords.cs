using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Jobs;

// Saves hold these numbers.

public enum ActiveJobType { None, WorldJob, QuickJob }
public enum JobState { None, InProgress, Completed, Abandoned }
public enum JobDifficulty { Easy, Medium, Hard, Extreme }
public enum JobLengthBand { Short, Medium, Long }
public enum CargoType { Logs, Planks, Fuel, Food, Grains, Machinery, FarmMachinery, Vehicles, Containers, Resources, Animals, Boxes, Junk, turbineBlades, FuelEmpty }

/// The active job, saved as it stands here.
public sealed class JobRuntimeData
{
    public string jobID = "";
    public bool isScriptedQuickJob;
    public string jobTitle = "", originLocationID = "", originLocationName = "", destinationLocationID = "", destinationLocationName = "";
    public ActiveJobType jobType;
    public float totalDistanceKm, estimatedMinutes;
    public int payout, payoutCap;
    public string cargoDetailID = "";
    public CargoType cargoType;
    public float cargoWeightTons;
    public string cargoDisplayName = "", activeTruckID = "", activeTruckInstanceID = "", activeTrailerID = "", activeTrailerInstanceID = "", trailerSkinId = "";
    public bool damageBaselineCaptured;
    public float startTruckDamage, startTrailerDamage, maxTruckDamageDuringJob;
    public JobDifficulty jobDifficulty;
    public float progressNormalized = .5f;
    /// Until its trailer has been coupled once.
    public bool isFreshJob = true;
    public bool isSpecialJob;
    public float xpMultiplier = 1;
    public bool useManualXP;
    public int xpReward, specialCooldownMinutes;
    public bool useStartWeather;
    public WeatherType startWeather;
    public bool useStartTime;
    public float startHour = 12;
}

/// A job of the world's boards, driven with the player's own truck.
public sealed class JobInstance
{
    public string jobID = "", jobTitle = "", originLocationID = "", originLocationName = "", destinationLocationID = "", destinationLocationName = "";
    public CargoType cargoType;
    public string cargoDetailID = "";
    public float cargoWeightTons;
    public string cargoDisplayName = "";
    public float totalDistanceKm;
    public int payout, payoutCap;
    public string trailerID = "", trailerInstanceID = "", trailerSkinId = "";
    public JobDifficulty jobDifficulty;
    public bool showCountdown;
    public long expiryUnix;
    public bool isSpecialJob;
    public float xpMultiplier = 1;
    public int specialCooldownMinutes;

    public override string ToString() => JobKeys.Identity(originLocationID, destinationLocationID, cargoType, cargoDetailID, cargoWeightTons);
    public string GetCoolDownKey() => JobKeys.CoolDown(originLocationID, destinationLocationID, cargoDetailID, cargoWeightTons);
}

/// A job to drive at once, with a truck that the company lends.
public sealed class QuickJobOffer
{
    public string quickJobID = "";
    public bool isScriptedQuickJob;
    public string jobTitle = "", originLocationID = "", originLocationName = "", destinationLocationID = "", destinationLocationName = "";
    public JobLengthBand lengthBand;
    public float totalDistanceKm;
    public string truckID = "", truckInstanceID = "", trailerID = "", trailerInstanceID = "", trailerSkinId = "";
    public CargoType cargoType;
    public string cargoDetailID = "";
    public float cargoWeightTons;
    public string cargoDisplayName = "";
    public float estimatedMinutes;
    public int payout, payoutCap;
    public bool useManualXP;
    public int xpReward;
    public bool useStartWeather;
    public WeatherType startWeather;
    public bool useStartTime;
    public float startHour;
    public JobDifficulty jobDifficulty;

    public override string ToString() => JobKeys.Identity(originLocationID, destinationLocationID, cargoType, cargoDetailID, cargoWeightTons);
    public string GetCoolDownKey() => JobKeys.CoolDown(originLocationID, destinationLocationID, cargoDetailID, cargoWeightTons);
}

/// A finished job, as others hear of it.
public sealed class JobResult
{
    public string jobId = "";
    public float distanceDrivenKm, cargoDamagePercent, fuelUsedLiters;
    public bool wasNight, usedRecovery;
    public string truckId = "", trailerId = "";
    public bool success;
}

/// When two jobs are the same for a list, and when for a cooldown.
static class JobKeys
{
    public static string Identity(string origin, string destination, CargoType cargo, string detail, float tons) =>
        string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{origin}|{destination}|{cargo}|{detail}|{(int)MathF.Round(tons * 10)}");

    /// Loads of one class of five tonnes count as the same.
    public static string CoolDown(string origin, string destination, string detail, float tons) =>
        string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{origin}|{destination}|{detail}|W{(int)MathF.Floor(tons / 5)}");
}
