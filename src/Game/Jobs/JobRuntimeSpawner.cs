using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// Brings region, truck and trailer of a drive into the world by their ids, joins them with what serves them, and takes
/// them out again in an order in which nobody misses anybody.
public sealed class JobRuntimeSpawner : Component
{
    public required WorldSpawner worldLoader { get; init; }
    public required PlayerSpawner playerloader { get; init; }
    public required TrailerSpawner trailerloader { get; init; }
    public TrafficSimulation? trafficComponent { get => field.IfAlive; init; }
    public required WorldOriginRebaser worldOriginRebaser { get; init; }
    public required VehicleHandler vehicleHandler { get; init; }
    public required TrailerHandler trailerHandler { get; init; }

    protected override void OnStart()
    {
        if (JobRuntimeHandler.Instance is not { } jobs) { Game.Log.Error("[JobRuntimeSpawner] Cannot register events"); return; }
        jobs.OnJobCompleted.Listen(this, OnJobCompleted);
        jobs.OnJobAbandoned.Listen(this, OnJobCompleted);
    }

    public Routine<Thing?> SpawnWorldByID(string regionID, bool isFront, bool setParentPosition) => worldLoader.LoadWorldAsync(regionID, isFront, setParentPosition);

    /// An instance id names a truck that is lent for a job.
    public async Routine<Thing?> SpawnPlayerByID(string vehicleID, string vehicleInstanceID, Vector3 position, Quaternion rotation)
    {
        Game.Assets.Background(VehicleCustomizer.Preparing(string.IsNullOrEmpty(vehicleInstanceID) ? vehicleID : ""));
        await playerloader.LoadVehiclesAsync(vehicleID, position, rotation);
        if (playerloader.CurrentVehicle == null)
        {
            Game.Log.Error($"[JobRuntimeSpawner] Failed to spawn vehicle {vehicleID}.");
            return null;
        }
        await Settle();
        if (playerloader.CurrentVehicle is not { } truck) return null;
        bool isLent = !string.IsNullOrEmpty(vehicleInstanceID);
        string id = isLent ? vehicleInstanceID : vehicleID;
        if (isLent && truck.Get<CompanyVehicleHandler>() is { } company) company.Initialize(id);
        else truck.Get<VehicleState>()?.Initialize(id);
        vehicleHandler.vehicleID = id;
        if (truck.Get<VehicleCustomizer>() is { } customizer) customizer.SetVehicleID(id, true);
        else Game.Log.Warn($"[JobRuntimeSpawner] VehicleCustomizer missing on spawned vehicle {truck.Name}.");
        vehicleHandler.Initialize(truck);
        worldOriginRebaser.player = truck;
        if (trafficComponent is { } traffic)
        {
            traffic.Player = truck;
            traffic.Initialise();
        }
        return truck;
    }

    public async Routine<Thing?> SpawnTrailerByID(string trailerID, Thing? spawnPoint)
    {
        await trailerloader.LoadTrailerAsync(trailerID, spawnPoint);
        if (trailerloader.CurrentTrailer == null)
        {
            Game.Log.Error($"[JobRuntimeSpawner] Failed to spawn trailer {trailerID}.");
            return null;
        }
        await Settle();
        return trailerloader.CurrentTrailer;
    }

    /// Until a vehicle rests on its springs. Behind the loading screen, where nobody sees it, that takes some frames in place of a second.
    async Routine Settle()
    {
        const int frames = 10;
        if (!Game.Stage.IsLoading) { await RealSeconds(1); return; }
        for (int i = 0; i < frames; i++)
        {
            Clock.HurryPhysics(1d / frames);
            await NextFrame;
        }
    }

    void OnJobCompleted(JobRuntimeData job) => unloading = UnloadTrailerAndReset();

    Routine unloading;
    /// The last job's trailer is still there, and will go.
    public bool IsUnloading => unloading.IsRunning;

    public async Routine UnloadTrailerAndReset()
    {
        await RealSeconds(1);
        trailerHandler.OnTrailerDespawn();
        await trailerloader.UnloadCurrentTrailerAsync(resetState: true);
        Game.Log.Info("[JobRuntimeSpawner] Unloading Trailer");
    }

    public async Routine CleanupGameplaySceneAsync(bool unloadWorld, bool unloadPlayer, bool unloadTrailer)
    {
        trafficComponent?.ShutDown();
        Environment.StreetLightManager.Instance?.Shutdown();
        Environment.EnvironmentAmbienceManager.Instance?.ClearSceneReferences();
        if (unloadTrailer)
        {
            trailerHandler.OnTrailerDespawn();
            await trailerloader.UnloadCurrentTrailerAsync(resetState: false);
        }
        if (unloadPlayer) await playerloader.UnloadVehicle();
        if (unloadWorld) await worldLoader.UnloadCurrentRegion();
    }
}
