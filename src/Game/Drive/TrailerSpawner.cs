/*
 * Loads a trailer by its id at a spawn point, hangs it under the world's parent and hands it to
 * the trailer handler. The load stores its handle first, waits frame by frame, and names the
 * current trailer only once the object is there. Unloading destroys the trailer, clears the handle
 * and lets one frame pass.
 */
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// Brings the job's trailer into the world by its id.
public sealed class TrailerSpawner : Component
{
    Asset? currentHandle;

    public required Thing worldParent { get; init; }
    public required TrailerHandler trailerHandler { get; init; }

    public Thing? CurrentTrailer { get => field.IfAlive; private set; }
    /// From the start of a load until the trailer is gone.
    public bool IsTrailerSpawned => currentHandle != null;

    public async Routine<Thing?> LoadTrailerAsync(string trailerID, Thing? spawnPoint)
    {
        Game.Log.Info($"[TrailerSpawner] Loading {trailerID}");
        if (string.IsNullOrEmpty(trailerID)) { Game.Log.Error($"[TrailerSpawner] Invalid trailer ID{trailerID}"); return null; }
        // Without a spawn point the trailer stands at the world's origin, unturned.
        var (at, turn) = (spawnPoint?.WorldPosition ?? Vector3.Zero, spawnPoint?.WorldRotation ?? Quaternion.Identity);
        Props.Arrivals.MakeRoom(Game, at, turn);
        // The loader is given a pose relative to the parent, so the parent's own place and turn
        // are taken out of the world pose first. The handle is set before the first wait:
        // IsTrailerSpawned is already true while loading.
        var asset = currentHandle = Game.Assets.Load(trailerID, worldParent, worldParent.ToLocal(at), Quaternion.Conjugate(worldParent.WorldRotation) * turn);
        while (!asset.IsDone)
        {
            // The trailer fills only the second half of the bar: an asset half loaded shows .75.
            LoadingManager.Instance?.UpdateProgress(.5f + .5f * asset.Progress);
            await NextFrame;
        }
        if (asset.Object == null)
        {
            Game.Log.Error($"[TrailerSpawner] Failed to load trailer: {trailerID} {asset.Error}");
            // A later load may have stored its own handle during the wait; that one must survive
            // this failure.
            if (currentHandle == asset) currentHandle = null;
            asset.Release();
            return null;
        }
        CurrentTrailer = asset.Object;
        trailerHandler.Initialize(asset.Object);
        Game.Log.Info($"[TrailerSpawner] Trailer spawned: {trailerID}");
        return asset.Object;
    }

    /// With a reset, a trailer that isn't the player's own forgets where it was.
    public async Routine UnloadTrailerAsync(Thing? trailer, bool resetState)
    {
        if (trailer == null) return;
        if (resetState) trailer.Get<TrailerState>()?.ResetTrailerState();
        trailer.Destroy();
        currentHandle = null;
        Game.Log.Info("[TrailerSpawner] Trailer Unloading successful");
        await NextFrame;
    }

    public Routine UnloadCurrentTrailerAsync(bool resetState) => UnloadTrailerAsync(CurrentTrailer, resetState);
}
