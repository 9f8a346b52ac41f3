/*
 * Passes each setting straight through to the given thing and keeps no copy, so an edit acts at
 * once; DesignScreen makes one per page without adding it to the thing.
 */
namespace Roadmirth.Game.Tools;

/// Where something is, as numbers beside its settings.
sealed class Pose(Thing thing) : Component
{
    [Setting] public Vector3 Place { get => thing.Position; set => thing.Position = value; }
    [Setting] public Vector3 Turned { get => thing.Angles; set => thing.Angles = value; }
    [Setting] public Vector3 Size { get => thing.Scale; set => thing.Scale = value; }
    [Setting] public bool Shown { get => thing.Active; set => thing.Active = value; }
}
