using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Jobs;

/// What the player breaks on the way. A truck that was lent is charged by the worst that happened to it, repaired or not;
/// his own is his own business. The trailer is never his.
public sealed partial class JobRuntimeHandler
{
    double lastDamagePeakSaveTime = double.NegativeInfinity;

    /// Money for a whole truck, a whole trailer.
    public int quickJobMaxTruckDamagePenalty { get; init; } = 2000;
    public int maxTrailerDamagePenalty { get; init; } = 1500;
    /// Seconds.
    public float damagePeakSaveInterval { get; init; } = 8;

    /// How damaged the rig was when the job began. Taken once, as soon as it stands there.
    public void CaptureActiveJobDamageBaselineIfNeeded()
    {
        if (ActiveJobData is not { damageBaselineCaptured: false } job || VehicleDamageManager.Instance is not { } damage || !damage.HasTrailerDamageHandler()) return;
        bool isQuick = job.jobType == ActiveJobType.QuickJob;
        if (isQuick && !damage.HasTruckDamageHandler()) return;
        job.startTruckDamage = job.maxTruckDamageDuringJob = isQuick ? damage.GetTruckDamage() : 0;
        job.startTrailerDamage = damage.GetTrailerDamage();
        job.damageBaselineCaptured = true;
        SaveActiveJob(job);
        SaveSystem.SaveToDisk();
        Debug($"Damage baseline captured. Truck={job.startTruckDamage:F3}, Trailer={job.startTrailerDamage:F3}");
    }

    /// Remembers the worst. Repairs force it to the disk before they begin.
    public void RecordActiveJobTruckDamage(float truckDamage, bool forceDiskSave)
    {
        if (ActiveJobData is not { damageBaselineCaptured: true, jobType: ActiveJobType.QuickJob } job || Math.Clamp(truckDamage, 0, 1) is var damage && damage <= job.maxTruckDamageDuringJob) return;
        job.maxTruckDamageDuringJob = damage;
        SaveActiveJob(job);
        Debug($"Updated quick job max truck damage. Max={damage:F3}");
        if (!forceDiskSave && Clock.RealNow - lastDamagePeakSaveTime < damagePeakSaveInterval) return;
        SaveSystem.SaveToDisk();
        lastDamagePeakSaveTime = Clock.RealNow;
    }

    /// The disk is up to the caller, who takes his money in the same write.
    public void RecordTow()
    {
        if (ActiveJobData is not { usedRecovery: false } job) return;
        job.usedRecovery = true;
        SaveActiveJob(job);
    }

    /// In whole percents.
    public static float CargoDamageOf(JobRuntimeData job) =>
        MathF.Round(100 * PenaltyOf(job, 0, VehicleDamageManager.Instance?.GetTrailerDamage() ?? 0, 0, 0).trailerDamageDelta);

    /// What will be taken off his pay, as it is now.
    public int DamageCost => ActiveJobData is { damageBaselineCaptured: true } job ? CalculateDamagePenalty(job).totalPenalty : 0;

    JobDamagePenaltyData CalculateDamagePenalty(JobRuntimeData job)
    {
        if (VehicleDamageManager.Instance is not { } damage) return default;
        if (!job.damageBaselineCaptured)
        {
            Game.Log.Warn("[JobRuntimeHandler] Damage baseline missing at job completion. Using zero baseline fallback. Check active job spawn flow.");
            (job.startTruckDamage, job.startTrailerDamage) = (0, 0);
        }
        var penalty = PenaltyOf(job, damage.GetTruckDamage(), damage.GetTrailerDamage(), quickJobMaxTruckDamagePenalty, maxTrailerDamagePenalty);
        Debug($"Damage penalty. TruckDelta={penalty.truckDamageDelta:F3}, TrailerDelta={penalty.trailerDamageDelta:F3}, Penalty={penalty.totalPenalty}");
        return penalty;
    }

    internal static JobDamagePenaltyData PenaltyOf(JobRuntimeData job, float truckDamage, float trailerDamage, int wholeTruck, int wholeTrailer)
    {
        float truck = job.jobType == ActiveJobType.QuickJob ? Math.Clamp(Math.Max(truckDamage, job.maxTruckDamageDuringJob) - job.startTruckDamage, 0, 1) : 0;
        float trailer = Math.Clamp(trailerDamage - job.startTrailerDamage, 0, 1);
        return new(truck, trailer, Cost(truck, wholeTruck) + Cost(trailer, wholeTrailer));
    }

    /// What no display shows costs nothing: all of them count in whole percents.
    static int Cost(float damage, int whole) => MathF.Round(100 * damage) > 0 ? (int)MathF.Round(damage * whole) : 0;
}
