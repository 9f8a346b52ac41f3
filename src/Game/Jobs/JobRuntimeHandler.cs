namespace Roadmirth.Game.Jobs;

/// Owns the one active job. So far nobody offers any, but one that is stored goes on.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class JobRuntimeHandler : Component
{
    const string key = "active_job";

    public static JobRuntimeHandler? Instance => GameHost.Single<JobRuntimeHandler>();

    public JobRuntimeData? ActiveJobData { get; private set; }
    public JobState CurrentState { get; private set; }
    public ActiveJobType activeJobType => ActiveJobData?.jobType ?? ActiveJobType.None;
    public bool HasActiveJob => ActiveJobData != null && CurrentState == JobState.InProgress;
    public bool HasActiveQuickJob => HasActiveJob && activeJobType == ActiveJobType.QuickJob;

    public Signal<JobRuntimeData> OnJobStarted { get; } = new();
    public Signal<JobRuntimeData> OnJobCompleted { get; } = new();
    public Signal<JobRuntimeData> OnJobAbandoned { get; } = new();

    protected override void OnCreated() => LoadActiveJob();

    public void LoadActiveJob()
    {
        ActiveJobData = SaveSystem.GetRecord<JobRuntimeData>(key) is { jobType: not ActiveJobType.None } job ? job : null;
        CurrentState = ActiveJobData == null ? JobState.None : JobState.InProgress;
    }

    public void SaveActiveJob(JobRuntimeData? data)
    {
        if (data is { jobType: not ActiveJobType.None }) SaveSystem.SetRecord(key, data);
        else SaveSystem.SetString(key, "");
    }

    public void ClearActiveJob()
    {
        (ActiveJobData, CurrentState) = (null, JobState.None);
        SaveActiveJob(null);
    }

    /// How damaged the rig was when the job began.
    public void CaptureActiveJobDamageBaselineIfNeeded() { }
    public void RecordActiveJobTruckDamage(float truckDamage, bool forceDiskSave) { }
}
