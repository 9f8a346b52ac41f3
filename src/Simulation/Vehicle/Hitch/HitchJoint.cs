using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Roadmirth.Simulation;

/// What holds a trailer to its truck: a ball that cannot part, limits for pitch and roll, and one for folding that may be
/// set. Sits on the truck's object as long as a trailer hangs there.
public sealed class HitchJoint : Component
{
    const float pitches = 14, rolls = 2.5f; // degrees
    const float pull = .2f;
    const float hurries = .6f; // share of its time that it hasn't got across the truck: its corner would swing into the cab
    const float gentle = .45f; // seconds in which it takes up speed at first: a hard joint would be a blow

    BallSocket? ball;
    EllipticalConeLimit? cone;
    TwistAngle? twist;
    Vector3 start, approach;
    float settles, settled;

    /// The truck's body, and the trailer's.
    public required Body Body { get; init; }
    public required Body ConnectedBody { get; init; }
    /// Where the kingpin belongs on the truck, and where it is on the trailer.
    public required Vector3 Saddle { get; init; }
    public required Vector3 Pin { get; init; }

    /// How far the trailer may fold to either side, in degrees; null: all round.
    public float? YawLimit { get; set { field = value; Limit(); } } = 85;

    /// Degrees between the two; positive: the trailer's nose points further right.
    public float Yaw
    {
        get
        {
            var ahead = Vector3.Transform(Vector3.UnitZ, Quaternion.Conjugate(Body.Rotation) * ConnectedBody.Rotation);
            return MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI;
        }
    }

    /// How far the kingpin is off its place, in metres.
    public float Error => Vector3.Distance(PinNow, Body.Position + Vector3.Transform(Saddle, Body.Rotation));
    Vector3 PinNow => ConnectedBody.Position + Vector3.Transform(Pin, ConnectedBody.Rotation);

    protected override void OnEnabled()
    {
        var solver = Game.Physics.World;
        ball = solver.CreateConstraint<BallSocket>(Body.Rigid, ConnectedBody.Rigid);
        ball.Initialize(PinNow);
        (ball.Softness, ball.Bias) = (0, pull);

        Vector3 up = Up(Body), other = Up(ConnectedBody), right = Vector3.Transform(Vector3.UnitX, Body.Rotation);
        cone = solver.CreateConstraint<EllipticalConeLimit>(Body.Rigid, ConnectedBody.Rigid);
        cone.Initialize(up, other, right, new((JAngle)0f, JAngle.FromDegree(rolls)), new((JAngle)0f, JAngle.FromDegree(pitches)));
        (cone.Softness, cone.Bias) = (0, .1f);
        Limit();
        float askew = MathF.Abs(MathF.Sin(Yaw * MathF.PI / 180));
        Settle((.8f + .4f * Error) * (1 - hurries * askew)); // the longer the way, the more time
    }

    static Vector3 Up(Body body) => Vector3.Transform(Vector3.UnitY, body.Rotation);

    void Limit()
    {
        if (twist is { IsValid: true }) Game.Physics.World.Remove(twist);
        twist = null;
        if (YawLimit is not { } most || ball is null) return;
        float yaw = Yaw; // the joint counts from where the two are now
        twist = Game.Physics.World.CreateConstraint<TwistAngle>(Body.Rigid, ConnectedBody.Rigid);
        twist.Initialize(Up(Body), Up(ConnectedBody), new(JAngle.FromDegree(-most - yaw), JAngle.FromDegree(most - yaw)));
        (twist.Softness, twist.Bias) = (0, .1f);
    }

    internal bool IsSettled => settled >= settles;

    /// Takes the kingpin where it is now, and as it moves, and brings it home without a blow.
    internal void Settle(float seconds)
    {
        var back = Quaternion.Conjugate(Body.Rotation);
        start = Vector3.Transform(PinNow - Body.Position, back);
        approach = Vector3.Transform(ConnectedBody.VelocityAt(PinNow) - Body.VelocityAt(PinNow), back);
        (settles, settled) = (seconds, 0);
        Lead();
        ball?.ResetWarmStart();
    }

    /// The way home is a curve that starts with the speed of the moment and ends without any.
    void Lead()
    {
        if (ball is not { IsValid: true }) return;
        float t = settles > 0 ? settled / settles : 1, left = 1 - t;
        var at = start * (left * left * (1 + 2 * t)) + Saddle * (t * t * (3 - 2 * t)) + approach * (settles * t * left * left);
        var speed = settles > 0 && t < 1 ? (Saddle - start) * (6 * t * left / settles) + approach * (left * (1 - 3 * t)) : default;
        float late = Game.Physics.SubStep / pull; // the joint follows its anchor with this delay
        ball.Softness = gentle / Lighter * left * left * left;
        ball.Data.LocalAnchor1 = at + speed * late - Centre(Body);
        ball.Data.LocalAnchor2 = Pin - Centre(ConnectedBody);
    }

    /// What the two weigh for each other when they meet.
    float Lighter => Body.Mass * ConnectedBody.Mass / (Body.Mass + ConnectedBody.Mass);

    static Vector3 Centre(Body body) => body.Centre ?? Vector3.Zero;

    protected override void OnSubStep()
    {
        settled = Math.Min(settles, settled + Game.Physics.SubStep);
        Lead();
        if (!Body.WasHit && !ConnectedBody.WasHit) return;
        // a blow that the joint remembers would be dealt out again
        ball?.ResetWarmStart();
        cone?.ResetWarmStart();
        twist?.ResetWarmStart();
    }

    protected override void OnDisabled()
    {
        foreach (Constraint? part in new Constraint?[] { twist, cone, ball })
            if (part is { IsValid: true }) Game.Physics.World.Remove(part);
        (twist, cone, ball) = (null, null, null);
    }
}
