using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Brings regions into the world and takes them out again. After a border there are two of them for a while.
public sealed class WorldSpawner : Component
{
    public const string PPKey = "LastSaveRegionID", PPSideKey = "LastSaveRegionIsFront";
    public const string PPQuickJobKey = "LastSaveQuickJobRegionID", PPQuickJobSideKey = "LastSaveQuickJobRegionIsFront";

    /// The bar's share, when a region is there.
    const float loaded = .7f;

    sealed record Region(string Id, bool IsFront, Asset Asset);

    Region? current, previous;

    public required WorldOriginRebaser rebaseManager { get; init; }
    public TrafficSimulation? trafficComponent { get => field.IfAlive; init; }
    public float trafficInitializeDelaySeconds { get; init; } = .25f;
    /// Every region hangs below it.
    public required Thing worldParent { get; init; }

    public Thing? instance => current?.Asset.Object;
    public string? currentRegionID => current?.Id;
    public string? previousRegionID => previous?.Id;
    public IEnumerable<string> loadedRegions => new[] { current, previous }.OfType<Region>().Select(region => region.Id);

    /// The region's object, or none. The first region of a drive also says where the world stands.
    public async Routine<Thing?> LoadWorldAsync(string regionID, bool isFront, bool setParentPosition)
    {
        Game.Log.Info($"[WorldSpawner] Loading {regionID}, entered from its {(isFront ? "front" : "back")}");
        if (WorldDatabase.Instance?.GetRegion(regionID) is not { } region)
        {
            Game.Log.Error($"[WorldSpawner] Invalid regionID ID{regionID}");
            return null;
        }
        if (Loaded(regionID) is { } known)
        {
            Game.Log.Warn($"Region already loaded: {regionID}");
            return known.Asset.Object;
        }
        if (setParentPosition)
        {
            rebaseManager.RebaseTrafficAndNavigation(region.ParentPosition(isFront), region.GpsMapIndex);
            WorldFrame.SetFrame(regionID, isFront);
        }
        var asset = Game.Assets.Load(regionID, worldParent, region.worldPosition, region.rotation);
        while (!asset.IsDone)
        {
            LoadingManager.Instance?.UpdateSubProgress(loaded * asset.Progress, GameSceneInitializer.loadingRegion);
            await NextFrame;
        }
        if (asset.Object == null)
        {
            Game.Log.Error($"[WorldSpawner] Failed to load: {regionID} {asset.Error}");
            asset.Release();
            return null;
        }
        (previous, current) = (current, new(regionID, isFront, asset));
        if (setParentPosition)
        {
            if (trafficInitializeDelaySeconds > 0) await RealSeconds(MathF.Round(trafficInitializeDelaySeconds * 1000) / 1000);
            StartTraffic();
        }
        Game.Log.Info($"[WorldSpawner] World spawned: {regionID}");
        return asset.Object;
    }

    /// On the roads of the region that came last. After a border: once the rig stands there.
    public void StartTraffic()
    {
        if (trafficComponent is { HasPlayer: true } traffic) traffic.Initialise();
    }

    Region? Loaded(string id) => current?.Id == id ? current : previous?.Id == id ? previous : null;

    /// Called once the truck stands in the region: where it is and in which region must never be saved apart.
    public void SaveRegion()
    {
        if (current is not { } region) return;
        if (JobRuntimeHandler.Instance is not { } jobs) { Game.Log.Error("[WorldSpawner] cannot save loaded world ID's, JobRuntimeHandler not found"); return; }
        bool isLent = jobs.HasActiveQuickJob;
        SaveSystem.SetString(isLent ? PPQuickJobKey : PPKey, region.Id);
        SaveSystem.SetBool(isLent ? PPQuickJobSideKey : PPSideKey, region.IsFront);
        if (!isLent && GameSessionManager.Instance?.ActiveTruck is { } truck) TruckLocationSave.SaveTruckRegion(truck.Id, region.Id, region.IsFront);
    }

    public async Routine UnloadRegion(string regionID)
    {
        if (string.IsNullOrEmpty(regionID) || Loaded(regionID) is not { } region) return;
        if (region == current) current = previous;
        previous = null;
        foreach (var area in region.Asset.Object?.All<WorldAreaHandler>() ?? []) area.Shutdown();
        region.Asset.Release();
        await NextFrame;
    }

    public async Routine UnloadCurrentRegion()
    {
        if (current is { } region) await UnloadRegion(region.Id);
    }
}
