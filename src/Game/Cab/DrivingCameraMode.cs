namespace Roadmirth.Game.Cab;

/// Views from outside. The settings know them by these numbers.
public enum DrivingCameraMode { FreeOrbit, TireView, TopDown, HoodView }

/// A view that stays where it is on the truck.
public sealed record DrivingCameraModePreset(DrivingCameraMode mode, Vector3 targetSpaceOffset)
{
    /// Offsets along the truck's axes; else along the world's.
    public bool useTargetSpaceOffset { get; init; } = true;
    /// Looks at this point on the truck; else turned by fixedRotationEuler from it.
    public Vector3? lookAtOffset { get; init; }
    public Vector3 fixedRotationEuler { get; init; }
    public bool useTargetYawOnly { get; init; }
    /// How fast it follows, per second.
    public float damping { get; init; } = 12;

    public (Vector3 Position, Quaternion Rotation) On(Thing target)
    {
        Vector3 Along(Vector3 way) => Vector3.Transform(way, target.WorldRotation);
        var position = target.WorldPosition + (useTargetSpaceOffset ? Along(targetSpaceOffset) : targetSpaceOffset);
        if (lookAtOffset is { } look && target.WorldPosition + Along(look) - position is var way && way.LengthSquared() > 1e-4f) return (position, Turns.Looking(way));
        var turn = useTargetYawOnly ? Turns.Of(0, Turns.Angles(target.WorldRotation).Y) : target.WorldRotation;
        return (position, turn * Turns.Of(fixedRotationEuler));
    }
}
