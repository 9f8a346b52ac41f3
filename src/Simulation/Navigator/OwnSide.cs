using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who steers to the left behind somebody wants to overtake: he is led to the other side. Once nobody is beside or before him on his own
/// any more, or he steers to the right, he is led back there.
public sealed class OwnSide
{
    const float across = 3.5f, other = .8f, inside = .8f, overtakes = 2; // metres to the left: the other lane, and from where on he means to be there
    const float wide = 2.4f, high = 2; // metres
    const float behind = 22, ahead = 12, perSpeed = 2, near = 10; // metres, seconds
    const float waits = 1, takes = 3; // seconds
    readonly List<Hit> there = [];
    float free;
    bool passes, returns;

    /// Metres to the left of his lane where he wants to drive; `left` is where he does. `wish` is what he steers.
    public float Aside(VehicleController truck, float left, float wish, float seconds)
    {
        float front = ahead + perSpeed * truck.Speed;
        returns = wish > 0 || returns && left > other && wish == 0;
        passes = !returns && (passes || wish < 0 && left < other && IsTaken(truck, left, truck.Bounds.Max.Z, front));
        free = left < other || wish != 0 || IsTaken(truck, left, -behind, returns ? near : front) ? 0 : free + seconds;
        if (free > waits) passes = false;
        return passes ? across : left * Math.Clamp((left - inside) / (overtakes - inside), 0, 1) * (1 - Math.Clamp((free - (returns ? 0 : waits)) / takes, 0, 1));
    }

    /// Somebody is between these places on his own side, in metres before him.
    bool IsTaken(VehicleController truck, float left, float from, float to)
    {
        truck.Game.Physics.Overlaps(truck.Thing.ToWorld(new(left, high / 2, (from + to) / 2)), new(wide, high, to - from), truck.Thing.WorldRotation, there, Layers.Traffic.Mask);
        return there.Count > 0;
    }
}
