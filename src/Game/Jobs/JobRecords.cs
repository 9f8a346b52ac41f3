using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Jobs;

// Saves hold these numbers.

public enum ActiveJobType { None, WorldJob, QuickJob }
public enum JobState { None, InProgress, Completed, Abandoned }
public enum JobDifficulty { Easy, Medium, Hard, Extreme }
public enum JobLengthBand { Short, Medium, Long }
public enum CargoType { Logs, Planks, Fuel, Food, Grains, Machinery, FarmMachinery, Vehicles, Containers, Resources, Animals, Boxes, Junk, turbineBlades, FuelEmpty }

/// What a job says wherever it stands: on a list, on the road, in a save. A member that is added here comes along everywhere.
public abstract class JobTerms
{
    static readonly System.Reflection.FieldInfo[] all = typeof(JobTerms).GetFields();

    public string jobTitle = "", originLocationID = "", originLocationName = "", destinationLocationID = "", destinationLocationName = "";
    public CargoType cargoType;
    public string cargoDetailID = "";
    public float cargoWeightTons;
    public string cargoDisplayName = "", trailerSkinId = "";
    public float totalDistanceKm;
    public int payout, payoutCap;
    public JobDifficulty jobDifficulty;
    public bool isScriptedQuickJob, isSpecialJob;
    public float xpMultiplier = 1;
    public bool useManualXP;
    public int xpReward, specialCooldownMinutes;
    public bool useStartWeather;
    public WeatherType startWeather;
    public bool useStartTime;
    public float startHour = 12;

    /// A record of another kind with the same terms.
    internal T As<T>(T other) where T : JobTerms
    {
        foreach (var field in all) field.SetValue(other, field.GetValue(this));
        return other;
    }

    public override string ToString() => JobKeys.Identity(originLocationID, destinationLocationID, cargoType, cargoDetailID, cargoWeightTons);
    public string GetCoolDownKey() => JobKeys.CoolDown(originLocationID, destinationLocationID, cargoDetailID, cargoWeightTons);
}

/// The active job, saved as it stands here.
public sealed class JobRuntimeData : JobTerms
{
    public string jobID = "";
    public ActiveJobType jobType;
    public float estimatedMinutes;
    public string activeTruckID = "", activeTruckInstanceID = "", activeTrailerID = "", activeTrailerInstanceID = "";
    public bool damageBaselineCaptured;
    public float startTruckDamage, startTrailerDamage, maxTruckDamageDuringJob;
    public float progressNormalized = .5f;
    /// Until its trailer has been coupled once.
    public bool isFreshJob = true;
    /// It was towed at least once.
    public bool usedRecovery;
    /// What there was still to drive when somebody last measured it. Null until its trailer is on the way.
    public float? distanceLeftKm;
}

/// A job of the world's boards, driven with the player's own truck.
public sealed class JobInstance : JobTerms
{
    public string jobID = "", trailerID = "", trailerInstanceID = "";
    public bool showCountdown;
    public long expiryUnix;
}

/// A job to drive at once, with a truck that the company lends.
public sealed class QuickJobOffer : JobTerms
{
    public string quickJobID = "", truckID = "", truckInstanceID = "", trailerID = "", trailerInstanceID = "";
    public JobLengthBand lengthBand;
    public float estimatedMinutes;
}

/// A finished job, as others hear of it.
public sealed class JobResult
{
    public string jobId = "";
    public float distanceDrivenKm;
    /// Whole ones.
    public float cargoDamagePercent;
    public float fuelUsedLiters;
    public bool wasNight, usedRecovery;
    /// What was driven ("tern"), lent or owned.
    public string truckId = "";
    public string trailerId = "";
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

    /// Null for jobs that have a key of their own.
    public static (string From, string To, string Load)? Route(string coolDown) => coolDown.Split('|') is [var from, var to, var load, _] ? (from, to, load) : null;
}
