using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// How a job ends: delivered, given up, or cancelled because it can't be driven. Whatever belongs together reaches the disk
/// in one write, so that a power cut leaves a job either unpaid or paid once.
public sealed partial class JobRuntimeHandler
{
    public const int AbandonPenalty = 2000;

    static QuickJobCooldownManager? Cooldowns => GameSessionManager.Instance?.QuickJobsManager?.CooldownManager;
    static GameUiManager? Ui => GameUiManager.Instance;

    // ---- Arrival ----

    public void OnDestinationReached()
    {
        Game.Log.Info("[JobRuntimeManager] Destination reached. Showing parking options...");
        GameSfxManager.Instance?.PlaySFX(SFXType.Alert);
        Ui?.ShowParkingDialog(() => CompleteJob(skipParking: true), StartParkingPhase);
    }

    /// The bay itself tells when the trailer stands in it.
    public void StartParkingPhase()
    {
        Game.Log.Info("[JobRuntimeManager] Starting manual parking phase.");
        Ui?.ShowSmallSkipPanel(() => CompleteJob(skipParking: true));
    }

    // ---- Delivered ----

    public void CompleteJob(bool skipParking)
    {
        if (ActiveJobData is not { } job) { Game.Log.Warn("[JobRuntimeManager] Tried to complete job but no active job found."); return; }
        Ui?.HideParkingDialogs();
        bool isQuick = HasActiveQuickJob;
        var brings = isQuick ? JobRewardCalculator.CalculateForQuickJob(JobRecordBuilder.OfferOf(job)) : JobRewardCalculator.CalculateForWorldJob(job);
        var reward = JobCompletionRewardData.Of(brings, skipParking, CalculateDamagePenalty(job));
        if (!skipParking && RoadNavigator.Instance is { ByHand: { } his }) (reward.parkedByHand, reward.parkedAtOnce) = (his.IsByHand, his.IsAtOnce);
        using (SaveSystem.Batch())
        {
            PlayerEconomyManager.Instance?.AddMoney(reward.finalMoney, notify: false, playSound: false);
            reward.GrantExperience();
            ApplyCooldown(job);
            if (isQuick) LockScriptedJob(job);
            JobTrip.Enter();
            if (!isQuick) Garage.StrongerEngine.Note(job.cargoWeightTons);
            PlayerDataManager.Instance?.OnMissionCompleted(60 * job.estimatedMinutes);
            OnJobPaid.Send(job);
            LentVehicles.Forget(job);
            ClearActiveJob();
            PlayerDataManager.Instance?.SaveDataImmediate();
            SaveSystem.SaveToDisk();
        }
        Debug($"Completed Job: {job.jobTitle}");
        Ui?.ShowDeliveryCompleteUIScreen(reward, job);
        if (isQuick) GameSessionManager.Instance?.OnJobFinished();
        OnJobCompleted.Send(job);
        Report("job_completed", job);
        FirebaseAnalyticsManager.LogProgressionSnapshot("job_completed");
    }

    /// A finished starter job never comes back.
    static void LockScriptedJob(JobRuntimeData job)
    {
        if (string.IsNullOrWhiteSpace(job.jobID) || !job.isScriptedQuickJob && ScriptedQuickJobDatabase.Instance?.HasJobID(job.jobID) != true) return;
        Cooldowns?.AddCooldown(ScriptedQuickJob.GetCompletedCooldownKey(job.jobID), ScriptedQuickJob.CompletedCooldownMinutes);
    }

    /// The same job isn't offered again at once. Special ones have a pause of their own.
    void ApplyCooldown(JobRuntimeData job)
    {
        if (job.isSpecialJob) Cooldowns?.AddCooldown(SpecialJobFactory.GetCooldownKey(job.jobID), Math.Max(0, job.specialCooldownMinutes));
        else Cooldowns?.AddCooldown(job.GetCoolDownKey(), QuickJobCooldownManager.DEFAULT_COOLDOWN_MINUTES);
    }

    // ---- Given up ----

    /// Costs money, also when the player hasn't got it.
    public bool AbandonJob()
    {
        if (ActiveJobData is not { } job) { Game.Log.Warn("[JobRuntimeManager] Tried to abandon job but no active job found."); return false; }
        using (SaveSystem.Batch())
        {
            ApplyCooldown(job);
            PlayerDataManager.Instance?.OnMissionAbandoned();
            PlayerEconomyManager.Instance?.SpendMoney(AbandonPenalty, notify: false);
            End(job, JobState.Abandoned);
        }
        Debug($"Abandoned Job: {job.jobTitle} Cooldown applied.");
        OnJobAbandoned.Send(job);
        Report("job_abandoned", job);
        return true;
    }

    /// The road could not be built for this job. The menu offers to cancel it.
    public bool HasFailedToLoad { get; private set; }

    public void ReportFailedLoad() => HasFailedToLoad = HasActiveJob;

    /// Free of charge: nobody is to blame for a job that can't be driven.
    public bool CancelUndrivableJob()
    {
        if (!HasFailedToLoad || ActiveJobData is not { } job) return false;
        using (SaveSystem.Batch()) End(job, JobState.None);
        OnJobAbandoned.Send(job);
        return true;
    }

    void End(JobRuntimeData job, JobState state)
    {
        Ui?.HideParkingDialogs(); // they would pay the next job
        LentVehicles.Forget(job);
        ClearActiveJob();
        CurrentState = state;
        SaveSystem.SaveToDisk();
    }
}
