using System.Globalization;
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Jobs;

/// Owns the one active job: takes it on, keeps it through restarts, and ends it. Here: how it begins.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed partial class JobRuntimeHandler : Component
{
    public static JobRuntimeHandler? Instance => GameHost.Single<JobRuntimeHandler>();

    public bool enableDebugLogs { get; init; }

    public JobRuntimeData? ActiveJobData { get; private set; }
    /// As a board or a list offered it.
    public JobInstance? ActiveWorldJob => HasWorldActiveJob ? JobRecordBuilder.WorldJobOf(ActiveJobData!) : null;
    public QuickJobOffer? ActiveQuickJob => HasActiveQuickJob ? JobRecordBuilder.OfferOf(ActiveJobData!) : null;
    /// Without an active job it tells how the last one ended.
    public JobState CurrentState { get; private set; }
    public ActiveJobType activeJobType => ActiveJobData?.jobType ?? ActiveJobType.None;

    public bool HasActiveJob => ActiveJobData != null;
    public bool HasWorldActiveJob => activeJobType == ActiveJobType.WorldJob;
    public bool HasActiveQuickJob => activeJobType == ActiveJobType.QuickJob;

    public Signal<JobRuntimeData> OnJobStarted { get; } = new();
    /// What a delivery brings besides its pay reaches the disk with it.
    public Signal<JobRuntimeData> OnJobPaid { get; } = new();
    /// The job is paid and no longer active.
    public Signal<JobRuntimeData> OnJobCompleted { get; } = new();
    /// Given up, or free of charge because it can't be driven: then the state is none.
    public Signal<JobRuntimeData> OnJobAbandoned { get; } = new();

    protected override void OnCreated() => LoadActiveJob();

    // ---- Beginning ----

    /// Drives on the player's own truck. Whoever takes it in the menu loads the road himself.
    public bool StartWorldJob(JobInstance? job)
    {
        if (job == null) { Game.Log.Error("[JobRuntimeManager] StartJob failed: JobData is null."); return false; }
        if (!MayStart(ObstacleOf(job))) return false;
        var trailer = JobStart.TrailerOf(job.trailerID, job.cargoDetailID, job.cargoWeightTons)!;
        job.trailerID = trailer.trailerID;
        if (string.IsNullOrWhiteSpace(job.trailerInstanceID)) job.trailerInstanceID = TrailerResolver.GenerateTrailerInstanceID(trailer.trailerID);
        if (string.IsNullOrWhiteSpace(job.trailerSkinId)) job.trailerSkinId = TrailerSkinDatabase.SkinFor(job.originLocationID, trailer);
        Begin(JobRecordBuilder.Of(job));
        return true;
    }

    /// Lends a truck, another one each time, and leads onto the road.
    public bool StartQuickJob(QuickJobOffer? offer)
    {
        if (offer == null) { Game.Log.Error("[JobRuntimeManager] StartJob failed: QuickJobOffer is null."); return false; }
        if (string.IsNullOrWhiteSpace(offer.truckID)) offer.truckID = CompanyTruckResolver.Resolve(PlayerDataManager.Level, offer.cargoWeightTons).truckID;
        if (!MayStart(ObstacleOf(offer))) return false;
        var trailer = JobStart.TrailerOf(offer.trailerID, offer.cargoDetailID, offer.cargoWeightTons)!;
        offer.truckInstanceID = CompanyTruckResolver.GenerateInstanceID(offer.truckID);
        offer.trailerID = trailer.trailerID;
        if (string.IsNullOrWhiteSpace(offer.trailerInstanceID)) offer.trailerInstanceID = TrailerResolver.GenerateTrailerInstanceID(trailer.trailerID);
        if (string.IsNullOrWhiteSpace(offer.trailerSkinId)) offer.trailerSkinId = TrailerSkinDatabase.SkinFor(offer.originLocationID, trailer);
        SaveSystem.SetFloat(Drive.FuelManager.UsedKey, 0);
        Begin(JobRecordBuilder.Of(offer));
        GarageManager.StartGame();
        return true;
    }

    /// What keeps an offer from being started, for whoever shows it.
    public JobObstacle ObstacleOf(QuickJobOffer offer) =>
        JobStart.Obstacle(offer.trailerID, offer.cargoDetailID, offer.cargoWeightTons, offer.truckID == "" ? null : offer.truckID);

    public JobObstacle ObstacleOf(JobInstance job) =>
        JobStart.Obstacle(job.trailerID, job.cargoDetailID, job.cargoWeightTons, null);

    bool MayStart(JobObstacle obstacle)
    {
        switch (obstacle)
        {
            case JobObstacle.None: return true;
            case JobObstacle.JobRunning: ShowAbandonActiveJobWarning(); break;
            case JobObstacle.NoTrailer: Game.Log.Error("No compatible trailer found!"); break;
            case JobObstacle.NoTruck: Game.Log.Error("[JobRuntimeHandler] The truck for this job doesn't exist."); break;
        }
        return false;
    }

    void Begin(JobRuntimeData job)
    {
        (ActiveJobData, CurrentState, HasFailedToLoad) = (job, JobState.InProgress, false);
        SaveActiveJob(job);
        if (job.jobType == ActiveJobType.WorldJob) Debug($"Started World Job: {job.jobID} {job.cargoDisplayName}  {job.activeTrailerID} {job.payout} {job.destinationLocationID}");
        else Debug($"Started Quick Job: {job.jobID} {job.cargoDisplayName}  {job.activeTrailerID} {job.activeTruckID} {job.activeTruckInstanceID}");
        OnJobStarted.Send(job);
        Report("job_started", job);
    }

    public void ShowAbandonActiveJobWarning() => Game.Log.Warn("A active job is already in progress. Do you want to cancel");

    // ---- Keeping ----

    public void LoadActiveJob()
    {
        if (ActiveJobPersistence.Load() is not { jobType: not ActiveJobType.None } job)
        {
            Forget(JobState.None);
            Game.Log.Info("[JobRuntimeHandler] No Active Job Found");
            return;
        }
        (ActiveJobData, CurrentState) = (job, JobState.InProgress);
        bool isChanged = false;
        if (job.estimatedMinutes <= 0)
        {
            job.estimatedMinutes = HasActiveQuickJob ? JobRewardCalculator.EstimateQuickJobMinutes(job.totalDistanceKm) : JobRewardCalculator.EstimateWorldJobMinutes(job.totalDistanceKm);
            isChanged = true;
        }
        if (string.IsNullOrWhiteSpace(job.trailerSkinId))
        {
            job.trailerSkinId = SkinOf(job);
            isChanged = true;
        }
        if (isChanged) SaveActiveJob(job);
        Debug($"Loaded Active Job:  JobID {job.jobID} |  Job Title {job.jobTitle} |  JobType {job.jobType} |  Origin {job.originLocationID} Destination {job.destinationLocationID} |  Trailer {job.activeTrailerID} |  Cargo {job.cargoDisplayName} |  Truck {job.activeTruckID} |  TruckInstance {job.activeTruckInstanceID}");
    }

    public void SaveActiveJob(JobRuntimeData? data) => ActiveJobPersistence.Save(data);

    /// Without a word to anybody: the save was replaced, or the job is over.
    public void ClearActiveJob()
    {
        Forget(JobState.None);
        ActiveJobPersistence.Clear();
    }

    void Forget(JobState state) => (ActiveJobData, CurrentState, HasFailedToLoad) = (null, state, false);

    /// How the job's trailer is painted; chosen when somebody first asks.
    public string GetOrResolveActiveTrailerSkinId()
    {
        if (ActiveJobData is not { } job) return "";
        if (!string.IsNullOrWhiteSpace(job.trailerSkinId)) return job.trailerSkinId;
        job.trailerSkinId = SkinOf(job);
        if (job.trailerSkinId != "") SaveActiveJob(job);
        return job.trailerSkinId;
    }

    static string SkinOf(JobRuntimeData job) => TrailerSkinDatabase.SkinFor(job.originLocationID, TrailerDatabase.Instance?.GetByID(job.activeTrailerID));

    void Debug(FormattableString text) { if (enableDebugLogs) Game.Log.Info($"[JobRuntimeHandler] {text.ToString(CultureInfo.InvariantCulture)}"); }
}
