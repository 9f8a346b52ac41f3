using Roadmirth.Game.Cab;

namespace Roadmirth.Game.Vehicle;

/// The mudflaps of a truck or a trailer: wind and gas push them back, the brakes forward, and in a bend they twist.
public sealed class TruckMudflapSway : PushedAround
{
    public sealed class MudflapTarget(Hinged flap)
    {
        public Hinged visualRoot => flap;
        public bool HasVisual => visualRoot.Exists;
        /// A mirrored flap may be turned the other way.
        public float mainAngleMultiplier { get; init; } = 1;
        public float sideAngleMultiplier { get; init; } = 1;
        internal float Response = 1;
        /// Degrees: back, and to the right.
        public Spring Angles;
    }

    public required MudflapTarget leftMudflap { get; init; }
    public required MudflapTarget rightMudflap { get; init; }

    public bool useSpeedLean { get; init; } = true;
    /// m/s, and the degrees by which wind of that speed holds them back.
    public float forwardSpeedForFullLean { get; init; } = 25;
    public float forwardSpeedLeanAngle { get; init; } = 7;
    /// Degrees for each m/s².
    public float forwardBackAnglePerAcceleration { get; init; } = .35f;
    public float sideAnglePerAcceleration { get; init; } = -.25f;
    public float maxMainAngle { get; init; } = 18;
    public float maxSideAngle { get; init; } = 5;
    public float springStrength { get; init; } = 22;
    public float damping { get; init; } = 7;
    public float perFlapVariation { get; init; } = .05f;

    /// On a model's own flaps.
    public static TruckMudflapSway On(ModelView view) => new() { leftMudflap = new(new("flap left", view)), rightMudflap = new(new("flap right", view)) };

    protected override bool IsSeen => leftMudflap.visualRoot.IsSeen || rightMudflap.visualRoot.IsSeen;

    protected override void OnCreated() => (leftMudflap.Response, rightMudflap.Response) = (Vary(perFlapVariation), Vary(perFlapVariation));

    protected override void Sway(float seconds)
    {
        float lean = useSpeedLean && forwardSpeedForFullLean > 0 ? forwardSpeedLeanAngle * Math.Clamp(Motion.Velocity.Z / forwardSpeedForFullLean, -1, 1) : 0;
        var (most, push) = (new Vector2(maxMainAngle, maxSideAngle), Motion.Push);
        var goal = Vector2.Clamp(new(push.Z * forwardBackAnglePerAcceleration + lean, push.X * sideAnglePerAcceleration), -most, most);
        Swing(leftMudflap, goal, most, seconds);
        Swing(rightMudflap, goal, most, seconds);
    }

    void Swing(MudflapTarget flap, Vector2 goal, Vector2 most, float seconds)
    {
        if (!flap.HasVisual) return;
        flap.Angles.Pull(goal * new Vector2(flap.mainAngleMultiplier, flap.sideAngleMultiplier), springStrength * flap.Response, damping * flap.Response, seconds);
        flap.Angles.Limit(most);
        flap.visualRoot.Pose(Turns.About(Vector3.UnitX, flap.Angles.At.X) * Turns.About(Vector3.UnitZ, flap.Angles.At.Y));
    }

    protected override void Rest() => ResetMudflapMotion();

    public void ResetMudflapMotion()
    {
        foreach (var flap in (ReadOnlySpan<MudflapTarget>)[leftMudflap, rightMudflap])
        {
            flap.Angles = default;
            flap.visualRoot.Rest();
        }
    }
}
