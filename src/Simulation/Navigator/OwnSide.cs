using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who drives on the other side overtakes, or has turned into the wrong lane. Once he steers no more and nobody is beside or before
/// him on his own side, he is led back there.
public sealed class OwnSide
{
    const float other = .8f, wide = 2.4f, high = 2; // metres
    const float behind = 22, ahead = 12, perSpeed = 2; // metres, seconds
    const float waits = 1, takes = 3; // seconds
    readonly List<Hit> there = [];
    float free;

    /// How much of his way to the left he still means, from 1 to 0, so many metres left of his lane.
    public float Means(VehicleController truck, float left, bool steers, float seconds)
    {
        free = left < other || steers || IsTaken(truck, left) ? 0 : free + seconds;
        return 1 - Math.Clamp((free - waits) / takes, 0, 1);
    }

    bool IsTaken(VehicleController truck, float left)
    {
        float front = ahead + perSpeed * truck.Speed;
        truck.Game.Physics.Overlaps(truck.Thing.ToWorld(new(left, high / 2, (front - behind) / 2)), new(wide, high, front + behind), truck.Thing.WorldRotation, there, Layers.Traffic.Mask);
        return there.Count > 0;
    }
}
