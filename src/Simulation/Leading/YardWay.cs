namespace Roadmirth.Simulation;

/// Where he halts in a yard, in metres of his way.
abstract record YardStop(int? At)
{
    /// Beside a pump or a door.
    public sealed record Beside(int Metre) : YardStop(Metre);
    /// So far past a trailer or a bay that he only has to back up.
    public sealed record Past(int Metre) : YardStop(Metre)
    {
        /// Metres that he had to drive on from where one usually halts, or that he halts before it.
        public int Farther { get; init; }
    }
    /// His way only leads past the price tag that he wants to: from wherever there is room he is led over to it.
    public sealed record Aside(int? Metre) : YardStop(Metre);
}

/// A way on which somebody is led through a yard. Its first metres may lead him round whatever stands there.
sealed class YardWay(Course course, int round = 0)
{
    internal const float Beside = 9, Exact = 1; // metres: from there on he wants to go elsewhere; he stands on it
    internal const float Brakes = 1.3f;         // m/s²
    const float close = .15f, askew = .03f;     // metres and radians beside it, for each metre that is left of it
    const float swift = 4, slow = .6f;          // m/s
    const float sharp = .7f, late = .35f;       // radians: what front wheels can, and how far behind they may be before he waits for them
    const int over = 3;                         // metres
    float turn, pushes;

    public Course Course => course;
    /// None: it leads him out.
    public YardStop? Stop { get; set; }
    public bool HasRound => round > 0;
    public bool IsRound => course.Near < round;
    public bool IsThere => Left < 2;
    /// Metres to where he halts, if that is ahead of him.
    public float? Left => Stop?.At - (float)course.Near is >= -over and var left ? left : null;

    public bool Holds(Vector2 front) => course.Holds(front, Beside, end: 2);

    /// He needn't turn much to follow it, and hasn't passed where he wants to halt. Before its beginning a trailer may stand.
    public bool LeadsOn(Vector2 front, float heading)
    {
        var (line, near) = course;
        float left = (Stop?.At ?? line.Length) - near;
        return (near >= 1 || Vector2.Distance(line[0], front) < Exact) && left > -over && Vector2.Distance(line[near], front) < Exact + close * left
            && MathF.Abs(Bearing.Turn(heading, Bearing.Of(line[near + 1] - line[near]))) < askew * (Exact + left) + .1f;
    }

    /// He has been where he halts. To a price tag he may still be led from farther on.
    public void GoOn() => Stop = Stop is YardStop.Aside ? new YardStop.Aside(null) : null;

    /// Seconds for which he has wanted to drive on from there.
    public float Pushes(VehicleController truck, float seconds) => pushes = IsThere && truck.Speed < .1f && truck.Input.Throttle > 0 ? pushes + seconds : 0;

    /// How far the front wheels have to point to the right, in radians.
    public float Turn(VehicleController truck, Vector2 front, float heading) => turn = course.Turn(truck, front, heading);

    /// Metres a second at which they can.
    float PaceRound(VehicleController truck) =>
        float.Lerp(swift, slow, Math.Clamp(MathF.Abs(Math.Clamp(turn, -sharp, sharp) - truck.Steering.Angle * MathF.PI / 180) / late, 0, 1));

    /// Metres a second on it, up to where he halts.
    public float Pace(VehicleController truck) =>
        MathF.Min(IsRound ? PaceRound(truck) : Stop is YardStop.Aside ? LeadingHand.Strolls : PaceAlong(truck, course), Left is { } left ? Braking.Pace(0, Brakes, left) : float.MaxValue);

    /// Metres a second along a yard's lane: briskly where it is straight, unless somebody walks or works on his way.
    internal static float PaceAlong(VehicleController truck, Course? course)
    {
        const float brisk = 9, aside = 3; // m/s, metres
        const int sees = 24; // metres
        if (course == null) return LeadingHand.Strolls;
        var shift = course.Front - truck.Thing.ToWorld(new(0, 0, truck.Wheels[0].Axle.Z)).Plan();
        foreach (var body in truck.Game.Stage.Bodies)
            if (!Rides(body.Thing, truck.Thing) && course.Passes(body.Thing.WorldPosition.Plan() + shift, aside, sees)) return LeadingHand.Strolls;
        return MathF.Max(LeadingHand.Strolls, course.Pace(brisk));
    }

    /// The driver himself, or whom he has with him.
    static bool Rides(Thing who, Thing truck) => who == truck || who.Parent is { } carrier && Rides(carrier, truck);
}
