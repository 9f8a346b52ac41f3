namespace Roadmirth.Simulation;

/// Keeps an object where a wheel is seen: sprung, steered, turning. Models hang their wheels on it, or take its pose.
public sealed class WheelHub(Wheel wheel) : Component
{
    float travel, angle;

    public Wheel Wheel => wheel;
    /// Metres above ride height, as shown.
    public float Travel => travel;

    protected override void OnLateUpdate()
    {
        // between two physics steps the wheel goes on evenly
        travel += (wheel.Spring.Travel - travel) * Math.Min(1, Clock.Delta * 40);
        angle = (angle + wheel.AngularSpeed * Clock.Delta) % MathF.Tau;
        Thing.Position = new(wheel.Side * wheel.Axle.HalfTrack, wheel.Radius + travel, wheel.Axle.Z);
        Thing.Rotation = Turns.InRadians(angle, wheel.Steer);
    }
}
