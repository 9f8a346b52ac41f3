namespace Roadmirth.Game.Drive;

/// Brings the player's truck into the world by its id.
public sealed class PlayerSpawner : Component
{
    Asset? loaded;

    public Thing? CurrentVehicle => loaded?.Object;

    public async Routine<Thing?> LoadVehiclesAsync(string vehicleID, Vector3 position, Quaternion rotation)
    {
        Game.Log.Info($"[PlayerSpawner] Loading {vehicleID}");
        Props.Arrivals.MakeRoom(Game, position, rotation);
        var asset = Game.Assets.Load(vehicleID, null, position, rotation);
        while (!asset.IsDone) await NextFrame;
        if (asset.Object == null)
        {
            Game.Log.Error($"[PlayerSpawner] Failed to load: {vehicleID} {asset.Error}");
            asset.Release();
            return null;
        }
        loaded = asset;
        Game.Log.Info($"[PlayerSpawner] Vehicle spawned: {vehicleID}");
        return asset.Object;
    }

    public async Routine UnloadVehicle()
    {
        if (loaded is not { } asset) return;
        loaded = null;
        asset.Release();
        await NextFrame;
    }
}
