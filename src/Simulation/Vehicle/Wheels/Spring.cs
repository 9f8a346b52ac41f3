namespace Roadmirth.Simulation;

/// An air spring with its damper. Its stiffness follows the weight it carries, so a loaded trailer swings as an empty one.
public sealed class Spring(AxleData axle)
{
    const float gravity = 9.81f, up = .13f, down = .16f;
    readonly float swing = MathF.Tau * axle.Hertz;

    /// What it carries at rest, in newtons.
    public float Rest { get; internal set; } = 20_000;
    /// How far it is pressed in, in metres; 0 at ride height.
    public float Travel { get; internal set; } = -down;
    internal float Speed { get; private set; }
    internal static float Reach => down;

    /// How far the body sinks under its own weight.
    float Sink => gravity / (swing * swing);

    internal void Hang() => (Travel, Speed) = (-down, 0);

    /// The force at this travel and speed. Valves keep the damper from throwing the body. Beyond its way it meets rubber,
    /// which gives little back: a wheel that was pressed deep into the ground must not shoot the truck out again.
    internal float Press(float travel, float speed)
    {
        (Travel, Speed) = (travel, speed);
        float damper = 2 * axle.Damping * Rest / gravity * swing * (speed > 0 ? .8f : 1.25f);
        float force = Rest * (1 + travel / Sink) + Math.Clamp(damper * speed, -1.2f * Rest, 1.5f * Rest);
        if (travel > up)
        {
            float returns = Math.Clamp(1 + (speed + .3f), .05f, 1); // negative: it comes out
            force = force * returns + Math.Min(.12f, travel - up) * 6 * Rest / Sink * returns + Math.Max(0, speed) * damper;
        }
        return Math.Max(0, force);
    }

    /// The levelling valve: slowly takes over whatever weight came or went.
    internal void Level(float travel, float seconds)
    {
        const float takes = 4;
        Rest = Math.Max(500, Rest * (1 + Math.Clamp(travel, -.05f, .05f) / Sink * seconds / takes));
    }
}
