using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Moves the world instead of the truck, which so stays near the origin: when a drive begins, and at every border.
public sealed class WorldOriginRebaser : Component
{
    /// The truck.
    public Thing? player { get => field.IfAlive; set; }
    /// Carries all regions.
    public Thing? worldRoot { get => field.IfAlive; set; }
    /// Holds the rig meanwhile.
    public VehicleRecoveryManager? recoveryManager { get => field.IfAlive; init; }

    /// The first placement of a drive. Traffic and the map hang on the root and go with it.
    public void RebaseTrafficAndNavigation(Vector3 offset, int navigatorIndex)
    {
        if (worldRoot is { } root && root.Position != offset) Game.Physics.Shift(root, offset - root.Position);
        TrafficSimulation.Instance?.MoveOrigin();
        ShowMap(navigatorIndex);
    }

    bool ShowMap(int index)
    {
        if (RoadNavigator.Instance is not { } navigator)
        {
            Game.Log.Error("[WorldOrginRebaser] Navigator not found! cannot setup map");
            return false;
        }
        navigator.Rebase(index, default);
        return true;
    }

    public void RebaseWorld(string regionID, bool isFront) => RebaseWorldAsync(regionID, isFront, null);

    /// Where the truck stands becomes the origin; then the rig is set down at a place in the region that is entered, or
    /// where it was. False: something was missing. If `WorldFrame` still names the old region, nothing has moved.
    public async Routine<bool> RebaseWorldAsync(string regionID, bool isFront, Thing? vehicleTargetAfterRebase)
    {
        if (WorldDatabase.Instance?.Find(regionID) is not { } region) return Fail($"Invalid regionID ID{regionID}");
        if (recoveryManager is not { } recovery) return Fail("RecoveryManager not found! cannot reposition vehicle");
        if (player is not { } truck || worldRoot is not { } root) return Fail("There is no truck in a world.");

        recovery.BeginWorldTransitionRecoveryLock();
        WorldFrame.BeginShift();
        try
        {
            var start = truck.WorldPosition;
            Game.Physics.Shift(root, -start);
            TrafficSimulation.Instance?.MoveOrigin();
            // Within the same frame: nobody sees the one without the other.
            await (vehicleTargetAfterRebase is { } target
                ? recovery.ResetPositionToPoseRoutine(target.WorldPosition, target.WorldRotation) : recovery.ResetPositionToZeroRoutine());
        }
        finally
        {
            recovery.IfAlive?.EndWorldTransitionRecoveryLock();
            WorldFrame.SetFrame(regionID, isFront);
        }
        if (!ShowMap(region.GpsMapIndex)) return false;
        if (GamePlayManager.Instance is not { } game || game.RefreshDebugGpsDestination()) return true;
        if (recovery.IfAlive?.IsTrailerAttached() == true) game.UpdateGpsTargetPointToDestination();
        else game.UpdateGpsTargetPointToTrailer();
        return true;
    }

    bool Fail(string why)
    {
        Game.Log.Error($"[WorldOriginRebaser] {why}");
        return false;
    }
}
