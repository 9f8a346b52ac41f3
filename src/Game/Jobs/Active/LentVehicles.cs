using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Jobs;

/// The truck and the trailer of a job are the player's only until it ends. Then nothing of them stays in the save.
static class LentVehicles
{
    public static void Forget(JobRuntimeData job)
    {
        // Those that still stand in the world stop saving themselves first.
        if (GamePlayManager.Instance is { } drive) drive.trailerHandler.ResetTrailerState();
        if (VehicleManager.Instance?.ActiveVehicle?.vehicle?.Get<VehicleState>() is { } truck && truck.vehicleID == job.activeTruckInstanceID) truck.Forget();
        SaveSystem.DeleteKey(job.activeTruckInstanceID + TruckLocationSave.VehicleStateKeySuffix);
        SaveSystem.DeleteKey(TrailerState.Prefix + job.activeTrailerInstanceID);
    }
}
