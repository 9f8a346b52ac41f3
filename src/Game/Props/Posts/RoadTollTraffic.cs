using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// A lane that traffic takes, too: its bar is up while a car is in it, free of charge. Cars pass through triggers unnoticed,
/// so it looks for them itself, as long as somebody could see it.
public sealed class RoadTollTraffic : Component
{
    const float often = .2f, near = 260; // seconds, metres
    readonly List<Hit> there = [];
    float look;

    public required CheckpostSystem checkpointSystem { get => field.IfAlive!; init; }
    /// Around its object.
    public required Vector3 size { get; init; }
    public int vehicleCount { get; private set; }

    protected override void OnUpdate()
    {
        if ((look -= Clock.Delta) > 0) return;
        look = often;
        bool isSeen = Game.Stage.Eye is not { } eye || Vector3.DistanceSquared(eye.Thing.WorldPosition, Thing.WorldPosition) < near * near;
        if (isSeen) Game.Physics.Overlaps(Thing.ToWorld(new(0, size.Y / 2, 0)), size, Thing.WorldRotation, there, Layers.Traffic.Mask);
        else there.Clear();
        int before = vehicleCount;
        vehicleCount = there.Count(static hit => hit.Collider is { IsTrigger: false });
        there.Clear();
        if (before > 0 != vehicleCount > 0) checkpointSystem?.LetTraffic(vehicleCount > 0);
    }
}
