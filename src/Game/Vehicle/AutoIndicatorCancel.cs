using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// After a bend the indicator goes off by itself, as the stalk of a real truck springs back.
public sealed class AutoIndicatorCancel : Component
{
    const float msToKph = 3.6f;

    public required VehicleController vehicle { get; init; }
    public float checkInterval { get; init; } = .1f;
    public float minimumSpeedKph { get; init; } = 5;
    /// Degrees at the wheels: so far they must turn, and so far they must come back.
    public float turnArmAngle { get; init; } = 8;
    public float centerCancelAngle { get; init; } = 3;

    int side; // −1 left, 1 right
    bool hasReachedTurnAngle;
    float wait;

    protected override void OnUpdate()
    {
        wait += Clock.Delta;
        if (wait < checkInterval) return;
        wait = 0;
        var lights = vehicle.Lights;
        if (lights.Shows != side) (side, hasReachedTurnAngle) = (lights.Shows, false);
        if (side == 0 || vehicle.Speed * msToKph < minimumSpeedKph) return;
        float angle = vehicle.Steering.Angle;
        hasReachedTurnAngle |= angle * side >= turnArmAngle && !vehicle.Steering.IsLed; // a bend on his way there
        if (!hasReachedTurnAngle || Math.Abs(angle) > centerCancelAngle) return;
        lights.Shows = 0;
    }
}
