using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Takes the player's rig across a border: behind a black screen one region is exchanged for the next. Whatever goes wrong,
/// there is ground under the truck, and the picture comes back.
[Single(Second.Replaces)]
public sealed class WorldStreamManager : Component
{
    public const string WorldTransitionInterstitialPlacement = "WorldTransitionInterstitial";
    const float fades = .5f, settles = 1.2f, still = .05f, calm = .1f;

    public static WorldStreamManager? Instance => GameHost.Single<WorldStreamManager>();

    public required WorldOriginRebaser rebaseManager { get; init; }
    public required WorldSpawner worldSpawner { get; init; }
    public required GameSceneInitializer gameSceneInitializer { get; init; }
    /// Closed when a region doesn't come.
    public Screen? uiPoliceCheckScreen { get; init; }

    /// The new region's id: it is there, and the old one is gone.
    public Signal<string> WorldTransitionCompleted { get; } = new();
    public bool IsCrossing => crossing.IsRunning;
    /// Somebody drives, and nobody else is moving his truck. In a pause everything stays where it is.
    public bool MayCross => !IsCrossing && !GameplayModalPauseManager.Instance.IsPaused && gameSceneInitializer is { IsReady.Now: true, Taking.IsRunning: false } && VehicleRecoveryManager.Instance is { IsRecovering: false };
    /// Where he was last asked for patience.
    public WorldLoaderCheckpoint? Post { get => field.IfAlive; set; }
    Routine crossing;

    public void StartWorldTransition(string nextWorldID, string currentWorldID, bool isFront, string nextWorldSpawnPointId = "")
    {
        if (string.IsNullOrEmpty(nextWorldID) || string.IsNullOrEmpty(currentWorldID)) Game.Log.Error("[WorldStreamManager] Cannot load world, ID not found");
        else if (IsCrossing) Game.Log.Warn($"[WorldStreamManager] A border is being crossed already: {nextWorldID} has to wait");
        else crossing = Cross(nextWorldID, currentWorldID, isFront, nextWorldSpawnPointId);
    }

    async Routine Cross(string next, string current, bool isFront, string spawnPointId)
    {
        float pace = Truck?.SignedSpeed ?? 0;
        Words region = RegionRecord.Get(next)?.Name ?? next;
        try
        {
            if (ScreenFadeController.Instance is { } cover)
            {
                cover.Says = region;
                await cover.FadeOut(fades);
            }
            if (!await Load(next, current, isFront, spawnPointId)) return;
            await ShowInterstitial();
            if (Truck is { } truck && truck.SignedSpeed < pace) truck.LaunchRig(pace); // he rolls on as he came
            Greet(region);
        }
        finally { ScreenFadeController.Instance?.FadeIn(fades); }
    }

    /// Once the cover, which names the region, too, has lifted.
    async Routine Greet(Words region)
    {
        await RealSeconds(fades);
        GameUiManager.Instance?.TellNow(new WelcomeSign(region), voice: Voice.Guide);
    }

    async Routine<bool> Load(string next, string current, bool isFront, string spawnPointId)
    {
        var progress = ShowProgress(next);
        try { return await Exchange(next, current, isFront, spawnPointId); }
        finally
        {
            progress.Stop();
            LoadingManager.Instance?.HideFull();
        }
    }

    /// Whoever has to wait for long behind the cover sees how far it is.
    async Routine ShowProgress(string next)
    {
        await RealSeconds(1);
        if (!DriveAssets.IsReady(Game, next)) LoadingManager.Instance?.ShowFull();
    }

    /// False: everything is as it was.
    async Routine<bool> Exchange(string next, string current, bool isFront, string spawnPointId)
    {
        var old = worldSpawner.instance;
        if (await worldSpawner.LoadWorldAsync(next, isFront, setParentPosition: false) is not { } region)
        {
            Game.Log.Error("Failed to load next world. Abort transition.");
            uiPoliceCheckScreen?.Close();
            return false;
        }
        await gameSceneInitializer.LeaveTrailers();
        old.IfAlive?.Active = false; // where the regions meet, the scenery of one lies over the roads of the other
        await rebaseManager.RebaseWorldAsync(next, isFront, FindSpawnPoint(region, spawnPointId));
        if (WorldFrame.regionId != next) // nothing has moved
        {
            old.IfAlive?.Active = true;
            await worldSpawner.UnloadRegion(next);
            await gameSceneInitializer.BringTrailers(current);
            return false;
        }
        gameSceneInitializer.SavePlace();
        await gameSceneInitializer.BringTrailers(next);
        await worldSpawner.UnloadRegion(current);
        Game.Stage.TidyUp(); // a whole region lies behind him
        worldSpawner.StartTraffic();
        await Rest();
        WorldTransitionCompleted.Send(next);
        return true;
    }

    Thing? FindSpawnPoint(Thing region, string id)
    {
        if (string.IsNullOrWhiteSpace(id)) return null;
        if (region.All<WorldSpawnPoint>().Find(point => point.spawnPointId == id) is { } found) return found.Thing;
        Game.Log.Warn($"[WorldStreamManager] Spawn point '{id}' was not found in '{region.Name}'. Falling back to zero reset.");
        return null;
    }

    /// Until the rig stands on its springs, even if he drives on: where it turns from down to up it rests for a moment only.
    async Routine Rest()
    {
        for (float waited = 0, rested = 0; waited < settles && rested < calm; waited += Clock.RealDelta)
        {
            await NextFrame;
            rested = IsAtRest() ? rested + Clock.Delta : 0;
        }
    }

    static VehicleController? Truck => VehicleManager.Instance?.ActiveVehicle?.vc;

    static bool IsAtRest() => Truck is not { } truck
        || Math.Abs(truck.Body.Velocity.Y) < still && Math.Abs((truck.Hitch?.Trailer?.Vehicle.Body.Velocity ?? default).Y) < still;

    async Routine ShowInterstitial()
    {
        if (AdMobManager.Instance is not { } ads) return;
        bool isClosed = false;
        if (ads.ShowInGameInterstitial(WorldTransitionInterstitialPlacement, () => isClosed = true)) await Until(() => isClosed);
    }
}
