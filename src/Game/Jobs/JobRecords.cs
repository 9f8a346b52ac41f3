using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Jobs;

// Saves hold these numbers.

public enum ActiveJobType { None, WorldJob, QuickJob }
public enum JobState { None, InProgress, Completed, Abandoned }
public enum JobDifficulty { Easy, Medium, Hard, Extreme }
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

/// A finished job, as others hear of it.
public sealed class JobResult
{
    public string jobId = "";
    public float distanceDrivenKm, cargoDamagePercent, fuelUsedLiters;
    public bool wasNight, usedRecovery;
    public string truckId = "", trailerId = "";
    public bool success;
}
