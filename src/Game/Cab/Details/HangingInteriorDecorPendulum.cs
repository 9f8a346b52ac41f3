/*
 * Swings a hinge by two angles, forward-back and sideways, that one spring pulls towards a goal
 * made from the truck's pushes and a slow idle sway. Swaying calls Sway for frames in which the
 * motion could be measured, and Rest when the swing has to start over. The pose is set from the
 * spring's angles, not added to the last one.
 */
namespace Roadmirth.Game.Cab;

/// A charm that hangs in the cab: forward when he brakes, outward in a bend, and never quite still.
public sealed class HangingInteriorDecorPendulum : PushedAround
{
    public required Hinged visualRoot { get; init; }
    /// Degrees for each m/s²: back, and to the right.
    public float forwardBackAnglePerAcceleration { get; init; } = 1.2f;
    public float sideAnglePerAcceleration { get; init; } = -1;
    public float maxForwardBackAngle { get; init; } = 12;
    public float maxSideAngle { get; init; } = 10;
    public float springStrength { get; init; } = 35;
    public float damping { get; init; } = 8;
    public bool useIdleSway { get; init; } = true;
    public float idleSwayAngle { get; init; } = .75f;
    /// Radians a second.
    public Vector2 idleSwaySpeed { get; init; } = new(.7f, .9f);

    Spring swing;
    float idlePhase;

    /// <summary>
    /// At 0 PointMotion passes the pushes on unsmoothed; the spring does the softening.
    /// </summary>
    public HangingInteriorDecorPendulum() => accelerationSmoothing = 0;

    /// Degrees.
    public Vector2 Swing => swing.At;
    protected override bool IsSeen => visualRoot.IsSeen;
    protected override void OnCreated() => idlePhase = Game.Random.Between(0, 100);

    protected override void Sway(float seconds)
    {
        var most = new Vector2(maxForwardBackAngle, maxSideAngle);
        // Braking at 8 m/s² gives −9.6 degrees, which brings the lower end forward.
        var goal = Vector2.Clamp(new(Motion.Push.Z * forwardBackAnglePerAcceleration, Motion.Push.X * sideAnglePerAcceleration), -most, most);
        float time = (float)(Clock.Now % 1000) + idlePhase;
        // Added after the clamp, so the goal may pass the limits slightly; the Limit below still
        // holds the swing itself.
        if (useIdleSway) goal += new Vector2(MathF.Sin(time * idleSwaySpeed.X), MathF.Sin(time * idleSwaySpeed.Y + 1.37f)) * idleSwayAngle;
        swing.Pull(goal, springStrength, damping, seconds);
        swing.Limit(most);
        visualRoot.Pose(Turns.Of(swing.At.X, 0, swing.At.Y));
    }

    protected override void Rest() => ResetSwing();

    public void ResetSwing()
    {
        // Clears the speed too, or it would swing on from the hinge's rest.
        swing = default;
        visualRoot.Rest();
    }
}
