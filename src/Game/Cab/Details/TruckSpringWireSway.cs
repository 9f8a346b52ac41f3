/*
 * Leans a rod against the truck's acceleration and lets a spring carry it there and back; a second
 * spring may lengthen it. Sway turns Motion.Push into goals, pulls and limits the springs, then
 * poses visualRoot. Rest clears both springs along with the pose, so that no old swing lives on.
 */
namespace Roadmirth.Game.Cab;

/// A rod or a wire on a spring. It may be drawn out a little, too.
public sealed class TruckSpringWireSway : PushedAround
{
    /// <summary>
    /// Sway uses the number as an index into the scale, so X, Y and Z must stay in this order.
    /// </summary>
    public enum StretchAxis { X, Y, Z }

    public required Hinged visualRoot { get; init; }
    /// Degrees for each m/s²: what stands lags behind.
    public float forwardBackAnglePerAcceleration { get; init; } = -.45f;
    public float sideAnglePerAcceleration { get; init; } = .65f;
    public float maxForwardBackAngle { get; init; } = 7;
    public float maxSideAngle { get; init; } = 9;
    public float springStrength { get; init; } = 24;
    public float damping { get; init; } = 7;
    public float perObjectVariation { get; init; } = .08f;

    public bool useStretch { get; init; }
    public StretchAxis stretchAxis { get; init; } = StretchAxis.Z;
    /// Shares of its length.
    public float stretchPerForwardAcceleration { get; init; } = .004f;
    public float maxStretchAmount { get; init; } = .08f;
    public float stretchSpringStrength { get; init; } = 18;
    public float stretchDamping { get; init; } = 6;

    Spring swing, stretch;
    /// <summary>
    /// Scales spring and damping of the swing alike; the stretch ignores it.
    /// </summary>
    float response = 1;

    /// Degrees.
    public Vector2 Swing => swing.At;
    protected override bool IsSeen => visualRoot.IsSeen;
    protected override void OnCreated() => RandomizeResponse();
    public void RandomizeResponse() => response = Vary(perObjectVariation);

    protected override void Sway(float seconds)
    {
        Vector2 most = new(maxForwardBackAngle, maxSideAngle), longest = new(maxStretchAmount, 0);
        // A forward push of 20 asks for −9 degrees and gets −7.
        var goal = Vector2.Clamp(new(Motion.Push.Z * forwardBackAnglePerAcceleration, Motion.Push.X * sideAnglePerAcceleration), -most, most);
        swing.Pull(goal, springStrength * response, damping * response, seconds);
        // The goal was limited already, but a spring can swing past its goal.
        swing.Limit(most);
        var scale = Vector3.One;
        if (useStretch)
        {
            stretch.Pull(Vector2.Clamp(new(Motion.Push.Z * stretchPerForwardAcceleration, 0), -longest, longest), stretchSpringStrength, stretchDamping, seconds);
            stretch.Limit(longest);
            // At the full .08 it is 1.08 times as long; the floor keeps the scale above 0 if
            // maxStretchAmount is set very high.
            scale[(int)stretchAxis] = Math.Max(.01f, 1 + stretch.At.X);
        }
        // Scaled first and turned after, so it grows along its own axis.
        visualRoot.Pose(Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(Turns.Of(swing.At.X, 0, swing.At.Y)));
    }

    protected override void Rest() => ResetWireMotion();

    public void ResetWireMotion()
    {
        (swing, stretch) = (default, default);
        visualRoot.Rest();
    }
}
