using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who steers to the left behind somebody wants to overtake: he is led to the other side, unless somebody comes there. Once nobody is beside
/// or before him on his own any more, he is led back; as soon as there is room, if he steers to the right or is met. Who holds the key stays
/// there for as long.
public sealed class OwnSide
{
    const float across = 3.5f, other = .8f, inside = .8f, overtakes = 2; // metres to the left: the other lane, and from where on he means to be there
    const float wide = 2.4f, high = 2; // metres
    const float behind = 22, ahead = 12, perSpeed = 2, near = 10; // metres, seconds
    const float waits = 1, takes = 3; // seconds
    const float drives = 8, begins = 1.2f; // m/s, metres to the left: slower or nearer, his key steers
    readonly List<Hit> there = [];
    float free;
    bool passes, returns;

    /// The key to the left says that he wants to be on the other side, not that he leaves the road there.
    public bool TakesKey { get; private set; }

    /// Metres to the left of his lane where he wants to drive; `left` is where he does. `wish` is what he steers.
    public float Aside(VehicleController truck, float left, float wish, float seconds)
    {
        TakesKey = wish == -1 && truck.Speed > drives && (TakesKey || left > begins);
        if (TakesKey) wish = 0;
        float front = ahead + perSpeed * truck.Speed;
        bool isMet = (passes || wish < 0 || left > other) && IsMet(truck, left);
        returns = wish > 0 || (returns || isMet) && left > other && wish == 0;
        passes = !returns && !isMet && (passes || TakesKey || wish < 0 && left < other && IsTaken(truck, left, truck.Bounds.Max.Z, front));
        free = left < other || wish != 0 || TakesKey && !returns || IsTaken(truck, left, -behind, returns ? near : front) ? 0 : free + seconds;
        if (free > waits) passes = false;
        return passes ? across : left * Math.Clamp((left - inside) / (overtakes - inside), 0, 1) * (1 - Math.Clamp((free - (returns ? 0 : waits)) / takes, 0, 1));
    }

    /// Somebody drives before him on his own side, and nobody comes on the other.
    public bool CanPass(VehicleController truck, float left) => left < other && IsTaken(truck, left, truck.Bounds.Max.Z, ahead + perSpeed * truck.Speed) && !IsMet(truck, left);

    bool IsMet(VehicleController truck, float left)
    {
        const float sight = 70, perSpeed = 5, comes = -1; // metres, seconds, m/s
        Find(truck, left - across, truck.Bounds.Max.Z, sight + perSpeed * truck.Speed);
        foreach (var hit in there) if (hit.Body is { } body && Vector3.Dot(body.Velocity, truck.Thing.Forward) < comes) return true;
        return false;
    }

    /// Somebody is between these places on his own side, in metres before him.
    bool IsTaken(VehicleController truck, float left, float from, float to)
    {
        Find(truck, left, from, to);
        return there.Count > 0;
    }

    void Find(VehicleController truck, float beside, float from, float to) =>
        truck.Game.Physics.Overlaps(truck.Thing.ToWorld(new(beside, high / 2, (from + to) / 2)), new(wide, high, to - from), truck.Thing.WorldRotation, there, Layers.Traffic.Mask);
}
