namespace Roadmirth.Simulation;

/// From the driver's wish to the angle of the wheels. A truck at speed must not jump aside because somebody touched a key:
/// the way the wheels may turn shrinks with road speed, and the wish gets there at the same calm pace.
public sealed class Steering(float most, float wheelbase)
{
    const float liveliest = 3.4f; // the most that a full turn ever asks for, in m/s²
    const float returns = 1.5f;  // quicker back to the middle
    float turned;

    /// Degrees of the steering wheel for one at the wheels.
    const float ratio = 6;

    /// Degrees at the wheels; negative: left.
    public float Angle { get; private set; }
    /// The steering wheel that one sees, in degrees to the right. It turns no faster than hands can follow.
    public float Wheel => column.Turned;
    readonly SteeringColumn column = new();
    /// Degrees a second at walking pace.
    public float DegreesPerSecond { get; set => field = Math.Clamp(value, 25, 90); } = 75;

    /// The most that a full turn may ask for now, in m/s²: a tall load bears less.
    internal float Sideways { get; set => field = Math.Min(liveliest, value); } = liveliest;
    /// The driver turns as far as he may, and only his speed keeps him from turning further.
    internal bool IsAtLimit => Math.Abs(turned) > .9f && Math.Abs(Angle) < most * .95f;

    /// How far the wheels turn at most at this speed, in degrees.
    public float Range(float speed) =>
        Math.Min(most, MathF.Atan(wheelbase * Sideways / Math.Max(1, speed * speed)) * 180 / MathF.PI);

    internal void Advance(float wish, float speed, float seconds)
    {
        speed = Math.Abs(speed);
        bool isReturning = Math.Abs(wish) < Math.Abs(turned) || wish * turned < 0;
        float calm = 1 / (1 + speed / 80); // a little slower still at speed
        float pace = DegreesPerSecond / most * calm * (isReturning ? returns : 1);
        turned += Math.Clamp(wish - turned, -pace * seconds, pace * seconds);
        Angle = turned * Range(speed);
    }

    /// Once a picture.
    internal void Show(float seconds) => column.Follow(Angle * ratio, seconds);

    /// For who steers by angle: a replay, a test.
    internal void Set(float degrees) => (Angle, turned) = (Math.Clamp(degrees, -most, most), 0);
}
