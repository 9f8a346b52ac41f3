using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Drives with a job: on the player's own truck, or on one that is lent for it.
public sealed partial class GameSceneInitializer
{
    public bool randomizeFreshQuickJobFuel { get; init; } = true;
    public float freshQuickJobMinFuel { get; init; } = 50;
    public float freshQuickJobMaxFuel { get; init; } = 250;

    /// Where a job begins and ends.
    readonly record struct Ends(TrailerLoadAndDelivery Origin, TrailerLoadAndDelivery Destination);

    static Ends? EndsOf(JobRuntimeData job) =>
        JobSpawnPointDatabase.Instance is { } spots && spots.GetHandlerForArea(job.originLocationID) is { } origin
        && spots.GetHandlerForArea(job.destinationLocationID) is { } destination ? new(origin, destination) : null;

    async Routine WorldJob(JobRuntimeData job)
    {
        Game.Log.Info($"[GameSceneInitializer] Active world job found {job.jobTitle}");
        string truckID = GetActiveTruckID();
        var (region, isFront) = SavedRegion(truckID);
        if (!await EnterRegion(region, isFront, job)) return;
        if (EndsOf(job) is not { } ends) { await AbortLoadToMenu("No Spawn points found."); return; }
        if ((SavedPose(truckID) ?? PoseOf(ends.Origin.GetTruckSpawnPoint())) is not var (position, rotation)) { await AbortLoadToMenu("No Spawn points found."); return; }
        if (await InitializePlayer(truckID, "", position, rotation) == null) { await AbortLoadToMenu($"Truck {truckID} failed to spawn."); return; }
        // his own truck can be driven without it: the way leads to where it should stand
        if (!await BringJobTrailer(job, ends.Origin, region)) Game.Log.Error($"[GameSceneInitializer] Trailer {job.activeTrailerID} failed to spawn.");
        await Finish(job, ends, "[GameSceneInitializer] GameScene fully loaded with world ActiveJob");
    }

    async Routine QuickJob(JobRuntimeData job)
    {
        Game.Log.Info($"[GameSceneInitializer] Active quick job found {job.jobTitle}");
        if (RegionOfQuickJob(job) is not { } region) { await AbortLoadToMenu($"No region found for quick job origin {job.originLocationID}."); return; }
        if (!await EnterRegion(region.locationIDs, region.isFront, job)) return;
        if (EndsOf(job) is not { } ends) { await AbortLoadToMenu("No Spawn points found."); return; }
        bool isFirst = IsFirstDrive(job);
        var pose = isFirst ? BeforeTrailer(job, ends.Origin) : SavedPose(job.activeTruckInstanceID);
        pose ??= PoseOf(ends.Origin.GetTruckSpawnPoint());
        if (pose is not var (position, rotation)) { await AbortLoadToMenu("No Spawn points found."); return; }
        if (await InitializePlayer(job.activeTruckID, job.activeTruckInstanceID, position, rotation) == null)
        {
            await AbortLoadToMenu($"Truck {job.activeTruckID} failed to spawn.");
            return;
        }
        if (isFirst) ApplyFreshQuickJobFuel(job);
        if (!await BringJobTrailer(job, ends.Origin, region.locationIDs)) { await AbortLoadToMenu($"Trailer {job.activeTrailerID} failed to spawn."); return; }
        await Finish(job, ends, "[GameSceneInitializer] GameScene fully loaded with quick ActiveJob");
    }

    /// A starter job's truck stands in line with its trailer: who only backs up is coupled.
    static (Vector3, Quaternion)? BeforeTrailer(JobRuntimeData job, TrailerLoadAndDelivery origin)
    {
        const float gap = 4; // metres from fifth wheel to kingpin
        return ScriptedQuickJobDatabase.Instance?.HasJobID(job.jobID) == true && origin.GetTrailerSpawnPoint(job.jobDifficulty) is { } trailer && Content.Get<Simulation.TruckData>(job.activeTruckID) is { } truck
            ? (trailer.WorldPosition + trailer.Forward * (gap - truck.FifthWheel.Z), trailer.WorldRotation) : null;
    }

    static (Vector3, Quaternion)? PoseOf(Thing? point) => point == null ? null : (point.WorldPosition, point.WorldRotation);

    /// A rig that stood on the road once goes on from where and how it was left, coupled or not.
    static bool IsFirstDrive(JobRuntimeData job) => job is { isFreshJob: true, damageBaselineCaptured: false };

    static locationIdWrapper? RegionOfQuickJob(JobRuntimeData job)
    {
        if (!IsFirstDrive(job)) return new(SaveSystem.GetString(WorldSpawner.PPQuickJobKey), SaveSystem.GetBool(WorldSpawner.PPQuickJobSideKey));
        foreach (var region in WorldDatabase.Instance?.regions ?? [])
            foreach (var location in region.locationIdList)
                if (location.locationIDs == job.originLocationID) return new(region.regionID, location.isFront);
        return null;
    }

    // ---- The trailer ----

    /// With its load, where it was left or where the job begins. Without the ground of its region it waits until that is entered.
    /// False: it should be here and can't.
    async Routine<bool> BringJobTrailer(JobRuntimeData job, TrailerLoadAndDelivery origin, string region)
    {
        if (trailerLoader.IsTrailerSpawned) return true;
        if (RegionOfTrailer(job) is var its && its != region)
        {
            Game.Log.Info($"[GameSceneInitializer] Cannot spawn trailer, current {region} region is different {its}");
            return true;
        }
        var point = origin.GetTrailerSpawnPoint(job.jobDifficulty);
        origin.SpawnPickupZone(point, job.isFreshJob);
        Loader?.UpdateSubProgress(.9f, loadingTrailer);
        var left = PlaceOf(job);
        var spawned = await runtimeSpawner.SpawnTrailerByID(job.activeTrailerID, left ?? point);
        left.IfAlive?.Destroy();
        if (spawned is not { } trailer) return false;
        Game.Log.Info($"[GameSceneInitializer] Trailer loaded. ID {job.activeTrailerID}");
        trailer.Get<TrailerState>()?.SetTrailerInstanceID(job.activeTrailerInstanceID);
        trailer.Get<TrailerCargoLoader>()?.LoadCargo(CargoDetailDatabase.Instance?.GetByID(job.cargoDetailID), job.cargoWeightTons);
        JobRuntimeHandler.Instance?.CaptureActiveJobDamageBaselineIfNeeded();
        GamePlayManager.Instance?.SetTrailer(trailer);
        return true;
    }

    /// Where it was left: at the job's beginning there may be no ground to set it down on.
    static Thing? PlaceOf(JobRuntimeData job)
    {
        if (SaveSystem.GetRecord<TrailerStateData>(TrailerState.Prefix + job.activeTrailerInstanceID) is not { IsPose: true } left || WorldFrame.root is not { } root) return null;
        var place = root.Add(new Thing("Left trailer"));
        (place.WorldPosition, place.WorldRotation) = (WorldFrame.FromFixedFrame(left.position, left.region, left.isFront), Quaternion.Normalize(left.rotation));
        return place;
    }

    /// The player may have changed trucks since he left it.
    static string? RegionOfTrailer(JobRuntimeData job) =>
        SaveSystem.GetRecord<TrailerStateData>(TrailerState.Prefix + job.activeTrailerInstanceID) is { IsPose: true, region.Length: > 0 } left ? left.region : RegionOf(job.originLocationID);

    static string? RegionOf(string location) => LocationDatabase.Instance?.GetWorldRegionIdByLocationId(location);

    // ---- Across borders ----

    /// What the job has in a region that is entered: its trailer, its bay.
    async Routine EnterWithJob(string region)
    {
        if (JobRuntimeHandler.Instance is not { HasActiveJob: true, ActiveJobData: { } job } || EndsOf(job) is not { } ends) return;
        if (!await BringJobTrailer(job, ends.Origin, region)) Game.Log.Error($"[GameSceneInitializer] Trailer {job.activeTrailerID} failed to spawn.");
        MarkBay(job, ends, region);
    }

    /// A bay needs its ground.
    static void MarkBay(JobRuntimeData job, Ends ends, string? region)
    {
        if (RegionOf(job.destinationLocationID) == region) ends.Destination.SpawnDeliveryZone(job.jobDifficulty);
        else ends.Destination.ClearDeliveryMarker();
    }

    // ---- The hand-over ----

    async Routine Finish(JobRuntimeData job, Ends ends, string news)
    {
        MarkBay(job, ends, runtimeSpawner.worldLoader.currentRegionID);
        GamePlayManager.Instance?.SetupDestinationPoint(ends.Destination.Thing);
        await ShowDrive(news);
        await HandOver(job, ends);
    }

    /// Where no trailer came, its place stands in for it.
    async Routine HandOver(JobRuntimeData job, Ends ends)
    {
        await RealSeconds(.5f);
        var trailer = trailerLoader.CurrentTrailer ?? PlaceOf(job) ?? ends.Origin.GetTrailerSpawnPoint(job.jobDifficulty);
        CoupleAgain(trailer);
        const float looksAround = 7, isNews = 30; // seconds: there is much to see; later he has found out himself
        double until = Clock.Now + isNews;
        if (passed is { } hours) Shell.GameUiManager.Instance?.ShowDialogPopup(hours, default, autoCloseTime: looksAround, holds: () => Clock.Now < until); // before all else that there is to read; the clock stands beside it
        passed = null;
        GamePlayManager.Instance?.HandleOnJobSpawned(null, trailer, ends.Origin, ends.Destination);
    }

    /// A trailer that hung on his truck hangs on it again, though a wall or a slope has pushed them apart as they were set down: from
    /// some places he could never back under it.
    void CoupleAgain(Thing? trailer)
    {
        const float near = 20; // metres: farther off, he has left it
        if (trailer?.Get<Kingpin>() is not { IsExpected: true, IsAttached: false } pin || VehicleManager.Instance?.ActiveVehicle?.vc?.Hitch is not { IsAttached: false } saddle
            || Vector3.Distance(trailer.WorldPosition, saddle.Vehicle.Thing.WorldPosition) > near) return;
        VehicleRecoveryManager.AlignTrailerToTruckHitch(saddle, pin);
        Game.Physics.Sync();
        saddle.Attach(pin);
    }

    /// A job that was taken a moment ago: until its trailer stands there, nobody may take away its region.
    public Routine Taking { get; private set; }

    /// A job that was taken while driving. Where its trailer can't come, the player pays nothing and drives on.
    public void StartActiveWorldJob() => Taking = TakeJob();

    async Routine TakeJob()
    {
        if (JobRuntimeHandler.Instance is not { ActiveJobData: { } job } jobs) return;
        Game.Log.Info($"[GameSceneInitializer] Active world job found {job.jobTitle}");
        if (job.isFreshJob) PrepareFreshJobStart(null, restartFuelSession: true);
        string region = runtimeSpawner.worldLoader.currentRegionID ?? "";
        while (runtimeSpawner.IsUnloading) await NextFrame;
        if (EndsOf(job) is { } ends && await BringJobTrailer(job, ends.Origin, region))
        {
            MarkBay(job, ends, region);
            GamePlayManager.Instance?.SetupDestinationPoint(ends.Destination.Thing);
            Game.Log.Info("[GameSceneInitializer] GameScene fully loaded with world ActiveJob");
            await HandOver(job, ends);
            return;
        }
        Game.Log.Error($"[GameSceneInitializer] Job {job.jobID} can't be driven: no spawn points, or trailer {job.activeTrailerID} failed to spawn.");
        jobs.IfAlive?.ReportFailedLoad();
        jobs.IfAlive?.CancelUndrivableJob();
        Shell.ScreenFadeController.Instance?.FadeIn(.5f);
    }

    // ---- A fresh job ----

    void PrepareFreshJobStart(Thing? given, bool restartFuelSession)
    {
        if (JobRuntimeHandler.Instance is not { HasActiveJob: true, ActiveJobData: { isFreshJob: true } job }) return;
        var truck = given ?? VehicleManager.Instance?.ActiveVehicle?.vehicle;
        if (truck?.Down<VehicleUtils>() is { } utils) utils.SetTrailerAttachOnEnter(true);
        else if (truck != null) Game.Log.Warn("[GameSceneInitializer] Fresh job truck has no VehicleUtils. Cannot enable TrailerHitch AttachOnEnter.");
        if (IsFirstDrive(job)) ApplyStart(job);
        if (restartFuelSession) StartFuelSession();
    }

    /// Since he last drove, where the clock went on without him: he should know why it shows another hour.
    Words? passed;

    /// To the next time that it is the job's hour.
    void GoOnTo(float hour, TimeManager clock)
    {
        const float evening = 17; // o'clock
        if (clock.IsAbout(hour)) return;
        float before = clock.currentGameMinutes;
        bool isTomorrow = clock.GoOnTo(hour);
        if (isTomorrow) PlayerStatusManager.Instance?.SetFatigue(0); // he has slept
        if (StartHour.IsMissed((clock.currentGameMinutes - before) / 60)) passed = isTomorrow ? J.Tomorrow : hour >= evening ? J.Evening : J.Later;
    }

    void ApplyStart(JobRuntimeData job)
    {
        var clock = TimeManager.Instance;
        if (job.useStartTime && clock == null) Game.Log.Warn("[GameSceneInitializer] Cannot apply job start time. TimeManager is missing.");
        else if (job.useStartTime) GoOnTo(job.startHour, clock!);
        if (job.useStartWeather && WeatherManager.Instance is { } weather) weather.ApplyScriptedWeather(job.startWeather);
        else if (job.useStartWeather) Game.Log.Warn("[GameSceneInitializer] Cannot apply job start weather. WeatherManager is missing.");

        SaveSystem.SetFloat(FuelManager.UsedKey, 0);
        if (clock != null) JobTrip.Start(clock);
        else Game.Log.Warn("[GameSceneInitializer] Cannot save job start time. TimeManager is missing.");
        SaveSystem.SaveToDisk();
    }

    void ApplyFreshQuickJobFuel(JobRuntimeData job)
    {
        if (!randomizeFreshQuickJobFuel || !fuelManager.IsInitialized()) return;
        float litres = Game.Random.Between(Math.Min(freshQuickJobMinFuel, freshQuickJobMaxFuel), Math.Max(freshQuickJobMinFuel, freshQuickJobMaxFuel));
        litres = Math.Max(litres, FuelManager.EnoughFor(job));
        fuelManager.SetFuelAmount(litres, resetSessionTracking: true);
        Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"[GameSceneInitializer] Fresh quick job fuel assigned: {litres:0.#}L"));
    }
}
