/*
 * Takes the scene from its start to a truck that can be driven. Begin chooses a path by the state
 * of JobRuntimeHandler; the drive without a job passes through EnterRegion, InitializePlayer and
 * ShowDrive, in that order, since the saved pose needs its region and the first pictures need a
 * truck. InitializeWorld starts the shader warm-up and ShowDrive waits for it. A failed step ends
 * in AbortLoadToMenu, and IsReady turns true only at the end of ShowDrive.
 */
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// Builds the drive when its scene begins: region, truck, and for a job its trailer. Whatever is missing leads back to the
/// menu. This part holds the drive without a job and the steps that all drives share.
public sealed partial class GameSceneInitializer : Component
{
    internal const string loadingRegion = "Loading Environment...";
    const string loadingTruck = "Loading Truck...", loadingTrailer = "Loading Trailer...";

    public required JobRuntimeSpawner runtimeSpawner { get; init; }
    public required FuelManager fuelManager { get; init; }
    public required TrailerSpawner trailerLoader { get; init; }
    public FreeTrailers? freeTrailers { get => field.IfAlive; init; }
    public bool pauseAudioDuringInitialization { get; init; } = true;

    /// <summary>
    /// Set before the first await of the way back, so a second failure is logged but doesn't unload
    /// again. Begin reads it to know whether a failed path was already dealt with.
    /// </summary>
    bool isAbortingLoad;

    /// The player can drive.
    public Live<bool> IsReady { get; } = new(false);

    static LoadingManager? Loader => LoadingManager.Instance;

    protected override void OnStart() => Begin();

    async Routine Begin()
    {
        BeginLoadingAudioPause();
        try
        {
            // The arms are tried from the top: no handler, no job, then the two kinds of job. The
            // last one also takes an active job whose data is null, since property patterns don't
            // match null.
            await (JobRuntimeHandler.Instance switch
            {
                null => AbortLoadToMenu("JobRuntimeHandler not found. Cannot load the world."),
                { HasActiveJob: false } => FreeDrive(),
                { ActiveJobData: { jobType: ActiveJobType.WorldJob } job } => WorldJob(job),
                { ActiveJobData: { jobType: ActiveJobType.QuickJob } job } => QuickJob(job),
                var jobs => AbortLoadToMenu($"Unknown job type {jobs.activeJobType}."),
            });
            if (!IsReady.Now && !isAbortingLoad) await AbortLoadToMenu("The drive couldn't be set up.");
        }
        finally { EndLoadingAudioPause(); }
    }

    async Routine FreeDrive()
    {
        Game.Log.Info("[GameSceneInitializer] No Active job found! Loading saved world and truck");
        string truck = GetActiveTruckID();
        var (region, isFront) = SavedRegion(truck);
        if (!await EnterRegion(region, isFront)) return;
        // Asked only now, as SavedPose converts out of the fixed frame and needs the region for
        // it. Without a saved pose the truck goes where this component's Thing stands.
        var (position, rotation) = SavedPose(truck) ?? (Thing.WorldPosition, Thing.WorldRotation);
        if (await InitializePlayer(truck, "", position, rotation) == null) { await AbortLoadToMenu($"Truck {truck} failed to spawn."); return; }
        await ShowDrive("[GameSceneInitializer] GameScene fully loaded");
    }

    // ---- Where it begins ----

    /// The truck's own region, or the one where the player was last.
    static (string Region, bool IsFront) SavedRegion(string truck) => TruckLocationSave.TryGetTruckRegion(truck, out var region, out bool isFront)
        ? (region, isFront) : (SaveSystem.GetString(WorldSpawner.PPKey), SaveSystem.GetBool(WorldSpawner.PPSideKey));

    /// The next drive's, as far as it is known before its scene stands: building it takes longest.
    public static string? NextRegion => JobRuntimeHandler.Instance is { HasActiveQuickJob: true, ActiveJobData: { } job } ? RegionOfQuickJob(job)?.locationIDs
        : GameSessionManager.Instance?.ActiveTruck is { Id: not "" } truck ? SavedRegion(truck.Id).Region : null;

    /// Called with the region in place.
    static (Vector3, Quaternion)? SavedPose(string id) =>
        SaveSystem.GetRecord<VehicleStateData>(id + TruckLocationSave.VehicleStateKeySuffix) is { IsPose: true } state
            ? (WorldFrame.FromFixedFrame(state.position), Quaternion.Normalize(state.rotation)) : null;

    /// <summary>
    /// The session's truck goes before the one saved in the garage, and an empty id counts as none
    /// in both. With neither it logs an error and returns an empty string, not null.
    /// </summary>
    public string GetActiveTruckID()
    {
        if (GameSessionManager.Instance?.ActiveTruck is { Id: not "" } truck) return truck.Id;
        if (GarageDatabase.Instance?.GetData().activeTruckId is { Length: > 0 } saved)
        {
            Game.Log.Warn($"[GameSceneInitializer] GameSession active truck missing. Using saved active truck id: {saved}");
            return saved;
        }
        Game.Log.Error("[GameSceneInitializer] Truck Data not found! cannot load truck");
        return "";
    }

    // ---- Steps ----

    async Routine<bool> EnterRegion(string region, bool isFront, JobRuntimeData? job = null)
    {
        // False comes back only after AbortLoadToMenu has run, so callers just leave.
        if (region == "") { await AbortLoadToMenu("No regionID found! cannot load world."); return false; }
        Game.Log.Info(job == null ? $"[GameSceneInitializer] World Spawn Details, Region {region} isFront {isFront}"
            : $"[GameSceneInitializer] Job Spawn Details. isFresh {job.isFreshJob} Region {region} isFront {isFront}");
        if (!await InitializeWorld(region, isFront)) { await AbortLoadToMenu($"World {region} failed to load."); return false; }
        await NextFrame;
        return true;
    }

    async Routine<bool> InitializeWorld(string regionID, bool isFront)
    {
        if (await runtimeSpawner.SpawnWorldByID(regionID, isFront, setParentPosition: true) == null) return false;
        Game.Log.Info($"[GameSceneInitializer] World loaded. ID {regionID} {isFront}");
        Loader?.UpdateSubProgress(.7f, loadingRegion);
        // Started but not awaited: it waits for a vehicle, which InitializePlayer spawns only
        // later, so awaiting it here would hold up the load for ever.
        warmUp = WarmUp();
        return true;
    }

    Routine warmUp;

    /// As soon as there is an eye to see with, while truck and trailer come to rest.
    async Routine WarmUp()
    {
        await Until(() => runtimeSpawner.playerloader.CurrentVehicle != null);
        await ShaderWarmup.RunAsync();
    }

    async Routine<Thing?> InitializePlayer(string truckID, string truckInstanceID, Vector3 position, Quaternion rotation)
    {
        Loader?.UpdateSubProgress(.8f, loadingTruck);
        Game.Log.Info($"Spawning Vehicle at {position} {rotation}");
        // Comes before the spawn, with the pose the truck is going to have. Skipped without free
        // trailers or a current region.
        if (freeTrailers is { } waiting && runtimeSpawner.worldLoader.currentRegionID is { } region) await waiting.Bring(region, position, new(truckID, position, rotation));
        if (await runtimeSpawner.SpawnPlayerByID(truckID, truckInstanceID, position, rotation) is not { } truck) return null;
        PrepareFreshJobStart(truck, restartFuelSession: false);
        StartFuelSession();
        SavePlace();
        Game.Log.Info($"[GameSceneInitializer] Vehicle loaded - ID {truckID} {truckInstanceID}.");
        return truck;
    }

    void StartFuelSession()
    {
        if (fuelManager.IsInitialized()) fuelManager.StartFuelSession();
        else Game.Log.Error("[GameSceneInitializer] fuelManager is not initialized");
    }

    async Routine ShowDrive(string news)
    {
        await RealSeconds(.2f);
        // The truck must have been spawned by now, or this wait has no end.
        await warmUp;
        // the first pictures, which take the most, come behind the cover: from his seat, then from outside
        var views = VehicleManager.Instance?.ActiveVehicle?.ve;
        views?.ShowCabinCamera();
        await Wait.Frames(2);
        Game.Stage.IsLoading = false;
        await Wait.Frames(2);
        // Frames have passed since views was read, so the vehicle may be gone by now.
        views.IfAlive?.ResetDrivingCamera();
        await Wait.Frames(3);
        Models.MeshBuilder.TidyUp();
        Game.Stage.TidyUp();
        await Wait.Frames(2); // else the long one would cut the fade short
        // The cover goes only after both views had their frames and the tidying is done: 2 + 2 + 3
        // + 2 = 9 awaited frames after the switch to the cabin. IsReady comes later still.
        Loader?.HideFull();
        BackgroundMusicManager.Instance?.Stop(5);
        IsReady.Now = true;
        Game.Log.Info(news);
    }

    // ---- The way back ----

    /// Once, however many find something missing.
    async Routine AbortLoadToMenu(string reason)
    {
        if (!Thing.ActiveInScene) return; // the game ended while it loaded: nothing is missing
        Game.Log.Error($"[GameSceneInitializer] {reason} Returning to menu.");
        if (isAbortingLoad) return;
        isAbortingLoad = true;
        JobRuntimeHandler.Instance?.ReportFailedLoad();
        // Goes to the spawner directly, not through this class's own cleanup, so a failed load
        // doesn't save the fuel state.
        await runtimeSpawner.CleanupGameplaySceneAsync(true, true, true);
        GameplayModalPauseManager.Instance.ForceClearAllPauses();
        // Sound comes back before the menu loads; the call in Begin's finally then finds nothing
        // left to undo.
        EndLoadingAudioPause();
        Notices.Tell("trouble.drive");
        while (Loader is { IsLoading: true }) await NextFrame;
        // Loader is read anew after the wait: if there is none, the menu is loaded without it.
        if (Loader is { } loader) loader.LoadSceneAsync(GameScenes.Menu);
        else Game.Scenes.Load(GameScenes.Menu);
    }

    public async Routine CleanupGameplaySceneAsync(bool unloadWorld, bool unloadPlayer, bool unloadTrailer)
    {
        fuelManager.SaveFuelState(true);
        await runtimeSpawner.CleanupGameplaySceneAsync(unloadWorld, unloadPlayer, unloadTrailer);
    }

    // ---- Silence while loading ----

    /// As it was before he had to wait; none while he drives.
    bool? wasSilent;

    void BeginLoadingAudioPause()
    {
        // A second call must not store again: it would take the pause set by the first for the
        // earlier state, and the sound would stay off afterwards.
        if (!pauseAudioDuringInitialization || wasSilent != null) return;
        var ears = Game.Of<Listener>();
        (wasSilent, ears.IsPaused) = (ears.IsPaused, true);
    }

    void EndLoadingAudioPause()
    {
        // Sound that was paused before loading stays paused (before is true), otherwise it comes
        // back. The null stored afterwards makes further calls do nothing.
        if (wasSilent is not { } before) return;
        (Game.Of<Listener>().IsPaused, wasSilent) = (before, null);
    }
}
