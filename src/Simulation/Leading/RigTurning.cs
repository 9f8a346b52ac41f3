using Roadmirth.World;

namespace Roadmirth.Simulation;

/// With his trailer somebody may stand anywhere in a yard, before a fence or a stack. Forwards he is led to the yard's lane, as tightly as the rig
/// bends. Where something is in his way he backs up in an arc that turns the whole rig towards it: each time he gets farther round.
sealed class RigTurning(RoadNetwork roads)
{
    const float ahead = 12, perMetre = 1;      // metres along the lane, and more for each that he is beside it
    const float back = 20, folded = .6f;       // metres, radians
    const float brakes = .5f, nearly = .5f;    // m/s², metres
    /// Metres that are left to back up, once he can't go on.
    float? left;
    (Yard? Yard, Vector2[] Lane) known = (null, []);

    public bool IsCornered => left > nearly;
    /// There is room for him now to drive on.
    public bool HasBackedOut => left <= nearly;
    public float BackPace => left is { } metres ? Braking.Pace(0, brakes, metres) : float.MaxValue;

    /// Something is in his way.
    public void Corner() => left = back;
    public void Forget() => left = null;

    /// How far the front wheels have to point to the right, in radians. `front` is between them.
    public float Steer(VehicleController truck, Vector2 front, float heading, Yard yard)
    {
        if (HasBackedOut) left = null;
        return ComingBack.Unfolded(truck, ToLane(front, heading, yard));
    }

    /// The same backwards. None: he isn't cornered, and backs up as he likes.
    public float? Back(VehicleController truck, Vector2 front, float heading, Yard yard, float seconds) => left == null || truck.Hitch is not { IsAttached: true } ? null : Back(truck, MathF.Sign(ToLane(front, heading, yard)), seconds);

    /// Beside a road, `side` is where he wants to turn: 1 to the right, −1 to the left.
    public float? Back(VehicleController truck, int side, float seconds)
    {
        if (left is not { } metres) return null;
        left = MathF.Max(0, metres + truck.SignedSpeed * seconds);
        return truck.Hitch is { Trailer: { } pin, Joint: { } joint } ? BackKeeping.Fold(truck, joint, WideTurn.Length(pin), -folded * side) : -folded * side;
    }

    float ToLane(Vector2 front, float heading, Yard yard)
    {
        if (yard != known.Yard) known = (yard, [.. roads.Line(yard.Lane, roads[yard.Lane].Length)]);
        var lane = known.Lane;
        int near = 0;
        for (int i = 1; i < lane.Length; i++) if (Vector2.DistanceSquared(lane[i], front) < Vector2.DistanceSquared(lane[near], front)) near = i;
        int goal = near + (int)(ahead + perMetre * Vector2.Distance(lane[near], front));
        return Bearing.Turn(heading, Bearing.Of(lane[Math.Min(goal, lane.Length - 1)] - front));
    }
}
