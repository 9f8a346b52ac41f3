using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Leads through the active job: first to its trailer, then to where that is wanted. Also the way back to the menu, and
/// what is saved of a drive.
[Single(Second.RemovesItsObject)]
public sealed partial class GamePlayManager : Component
{
    public const string ApplicationPausePanelKey = "GamePausedPanel";
    const string ApplicationPauseReason = "ApplicationPause";

    sealed class Results { public readonly Signal<JobResult> Completed = new(); }

    public static GamePlayManager? Instance => GameHost.Single<GamePlayManager>();
    /// Heard across scenes.
    public static Signal<JobResult> JobCompletedResult => GameHost.State<Results>().Completed;

    public required TrailerHandler trailerHandler { get; init; }
    public required GameSceneInitializer activeJobSpawner { get; init; }
    public FuelManager? fuelManager { get => field.IfAlive; init; }
    public RouteDistanceTracker? routeTracker { get => field.IfAlive; init; }
    public SaveManager? saveManager { get => field.IfAlive; init; }

    public ActiveJobType activeJobType { get; private set; }
    public bool IsJobActive { get; private set; }
    bool isTrailerAttached, isAtDestination, isLeaving;
    Thing? activeTrailer { get => field.IfAlive; set; }
    Thing? destinationPos { get => field.IfAlive; set; }
    TrailerLoadAndDelivery? trailerLoadAndDeliveryOrigin { get => field.IfAlive; set; }

    static GameUiManager? Ui => GameUiManager.Instance;
    static bool IsFresh => JobRuntimeHandler.Instance is not { HasActiveJob: true, ActiveJobData.isFreshJob: false };

    protected override void OnCreated()
    {
        if (JobRuntimeHandler.Instance is { } jobs)
        {
            jobs.OnJobStarted.Listen(this, OnJobStarted);
            jobs.OnJobPaid.Listen(this, job => JobCompletedResult.Send(ResultOf(job)));
            jobs.OnJobCompleted.Listen(this, OnJobCompleted);
            jobs.OnJobAbandoned.Listen(this, OnJobAbandoned);
            activeJobType = jobs.activeJobType;
        }
        routeTracker?.distanceText.Watch(this, KeepDistance);
        SaveSystem.Writing.Listen(this, () => { if (IsJobActive && JobRuntimeHandler.Instance is { ActiveJobData: { } job } its) its.SaveActiveJob(job); });
        trailerHandler.OnTrailerAttached.Listen(this, OnTrailerAttached);
        trailerHandler.OnTrailerDeattached.Listen(this, OnTrailerDeattached);
        Game.Minimised.Listen(this, away => { if (away && !isLeaving && !GameplayModalPauseManager.Instance.IsPaused && AdMobManager.Instance is not { IsFullScreenAdShowing: true }) Ui?.OpenModalUI(ApplicationPausePanelKey, ApplicationPauseReason); });
    }

    protected override void OnStart()
    {
        var picture = GameSettingsService.Load();
        Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"[GamePlayManager] Picture quality {picture.graphicsQuality}, render scale {picture.renderScale:0.##}"));
    }

    protected override void OnEnabled() => PauseSave.Register(SaveForPause, PauseSave.OrderGameplay, nameof(GamePlayManager));
    protected override void OnDisabled() => PauseSave.Unregister(SaveForPause);

    public void ResumeFromApplicationPause() => Ui?.CloseModalUI(ApplicationPausePanelKey, ApplicationPauseReason);

    // ---- The job ----

    public void SetTrailer(Thing trailer) => activeTrailer = trailer;
    public void SetupDestinationPoint(Thing destination) => destinationPos = destination;

    /// Everything that a job needs is in its place.
    public void HandleOnJobSpawned(Thing? truck, Thing? trailer, TrailerLoadAndDelivery origin, TrailerLoadAndDelivery destination)
    {
        DebugGpsDestination = null;
        IsJobActive = true;
        (activeTrailer, trailerLoadAndDeliveryOrigin, destinationPos) = (trailer ?? activeTrailer, origin, destination.Thing);
        if (trailer?.Get<Kingpin>() is { IsAttached: true }) OnTrailerAttached(); // the job goes on where it was left
        else if (trailer != null) Lead(trailer, TargetIcon.Trailer);
        if (IsFresh && trailerHandler.vehicleHandler.vc is { Hitch: { IsAttached: true, Trailer: { } other } } && other.Thing != trailer) Ui?.ShowDialogPopup(J.DropFirst, J.DropFirstWhy, autoCloseTime: 8);
        else if (IsFresh && FirstMissionManager.Instance is not { IsGuiding: true }) TellOfTrailer(trailer);
        ScreenFadeController.Instance?.FadeIn(.5f);
    }

    void OnJobStarted(JobRuntimeData job)
    {
        if (IsJobActive) return;
        (IsJobActive, activeJobType) = (true, job.jobType);
        activeJobSpawner.StartActiveWorldJob();
    }

    void OnTrailerAttached()
    {
        if (!IsJobActive) return;
        if (isAtDestination) SetAtDestination(true);
        else if (destinationPos is { } destination)
        {
            if (!RefreshDebugGpsDestination()) Lead(destination, TargetIcon.Destination);
            routeTracker?.StartDistanceCalculation(destination);
        }
        if (isTrailerAttached) return;
        isTrailerAttached = true;
        if (!IsFresh) return;
        JobTrip.SetOut();
        const float soon = 8; // seconds
        double until = Clock.Now + soon;
        if (FirstMissionManager.Instance is not { IsGuiding: true }) Ui?.ShowSimpleDialogPopup("Follow the GPS", 2, holds: () => Clock.Now < until && VehicleManager.Instance is { ActiveVehicle.IsOnFoot: false }); // on the road he does
        trailerLoadAndDeliveryOrigin?.ClearPickupMarker();
        if (JobRuntimeHandler.Instance is not { ActiveJobData: { } job } jobs) return;
        job.isFreshJob = false;
        jobs.SaveActiveJob(job);
    }

    void OnTrailerDeattached()
    {
        if (IsJobActive && !RefreshDebugGpsDestination() && activeTrailer is { } trailer) Lead(trailer, TargetIcon.Trailer);
    }

    /// In the yard the bay shows the way. Whoever leaves it is led back.
    public void SetAtDestination(bool isThere)
    {
        Ui?.ParkingUI?.IsAway = !(isAtDestination = isThere);
        if (!IsJobActive || isLeaving || destinationPos is not { } destination) return;
        if (isThere)
        {
            if (!HasDebugGpsDestination) StopGpsNavigation();
            routeTracker?.Arrive();
            return;
        }
        if (!HasDebugGpsDestination) Lead(destination, TargetIcon.Destination);
        routeTracker?.StartDistanceCalculation(destination);
    }

    /// Pause and garage name the same distance as the road.
    void KeepDistance(string left)
    {
        if (left != "" && IsJobActive && JobRuntimeHandler.Instance is { ActiveJobData: { } job }) job.distanceLeftKm = routeTracker!.currentDistance / 1000;
    }

    void EndJob()
    {
        isTrailerAttached = isAtDestination = IsJobActive = false;
        routeTracker?.StopDistanceCalculation();
    }

    void OnJobCompleted(JobRuntimeData job)
    {
        EndJob();
        LeadElsewhere();
    }

    /// Only where he wants to go himself.
    void LeadElsewhere()
    {
        if (!RefreshDebugGpsDestination()) StopGpsNavigation();
    }

    JobResult ResultOf(JobRuntimeData job) => new()
    {
        jobId = job.jobID, distanceDrivenKm = job.totalDistanceKm, cargoDamagePercent = JobRuntimeHandler.CargoDamageOf(job), fuelUsedLiters = fuelManager?.GetJobFuelUsed() ?? 0,
        wasNight = TimeManager.Instance is { } clock && NightHours.Contains(clock.CurrentTime.Hour), usedRecovery = job.usedRecovery,
        truckId = job.jobType == ActiveJobType.QuickJob ? job.activeTruckID : TruckCatalogue.VehicleOf(VehicleManager.Instance?.ActiveVehicle?.vehicleID ?? ""),
        trailerId = job.activeTrailerID, success = true,
    };

    void OnJobAbandoned(JobRuntimeData job)
    {
        EndJob();
        if (job.jobType == ActiveJobType.QuickJob) LoadMenu();
        activeJobType = ActiveJobType.None;
        LeadElsewhere();
        if (JobRuntimeHandler.Instance is { CurrentState: JobState.Abandoned }) Ui?.ShowSimpleDialogPopup("Job Abandoned, $2000 penalty has been deducted", 2);
        else Ui?.ShowSimpleDialogPopup(J.Ended, 5);
    }

    /// True: the player stays on the road.
    public bool OnJobRewardScreenNext()
    {
        bool stays = activeJobType != ActiveJobType.QuickJob;
        if (!stays) LoadMenu();
        activeJobType = ActiveJobType.None;
        return stays;
    }

    // ---- The way back, and what is kept ----

    public Routine LoadMenu() => Leave(GameScenes.Menu);

    /// To the menu, or into the same drive again.
    public async Routine Leave(string scene)
    {
        if (isLeaving) return;
        isLeaving = true;
        SaveCurrentGameplayState();
        trailerHandler.trailer?.Thing.Get<TrailerState>()?.Close();
        StopGpsNavigation();
        routeTracker?.StopDistanceCalculation(); // his truck goes before the land
        if (LoadingManager.Instance is { } cover) await cover.Cover(); // nobody sees the land go
        await activeJobSpawner.Taking;
        // whatever goes wrong while tidying up is logged: the way to the menu stays open
        await activeJobSpawner.CleanupGameplaySceneAsync(true, true, true);
        GameplayModalPauseManager.Instance.ForceClearAllPauses();
        if (LoadingManager.Instance is { } loader) await loader.LoadSceneAsync(scene);
        else Game.Scenes.Load(scene);
    }

    public void SaveCurrentGameplayState()
    {
        fuelManager?.SaveFuelState(false);
        if (saveManager is { } saves) saves.SaveAll();
        else { SaveSystem.SaveToDisk(); Game.Preferences.Flush(); }
    }

    void SaveForPause()
    {
        fuelManager?.SaveFuelState(false);
        saveManager?.vehicleState?.SaveState();
        saveManager?.trailerState?.SaveState();
    }
}
