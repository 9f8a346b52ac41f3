using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Puts the world where it belongs when a drive begins, so that the truck stays near the origin.
public sealed class WorldOriginRebaser : Component
{
    /// The truck.
    public Thing? player { get => field.IfAlive; set; }
    /// Carries all regions.
    public Thing? worldRoot { get => field.IfAlive; set; }

    /// The first placement of a drive. Traffic and the map hang on the root and go with it.
    public void RebaseTrafficAndNavigation(Vector3 offset, int navigatorIndex)
    {
        if (worldRoot is { } root && root.Position != offset) Game.Physics.Shift(root, offset - root.Position);
        TrafficSimulation.Instance?.MoveOrigin();
    }
}
