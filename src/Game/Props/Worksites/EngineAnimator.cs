namespace Roadmirth.Game.Props;

/// Two fans that spin up, and an engine that shakes when it starts: whenever its object is shown.
public sealed class EngineAnimator : Component
{
    const float spinsUp = .75f;
    const int times = 20;

    public Thing? leftFan { get => field.IfAlive; init; }
    public Thing? rightFan { get => field.IfAlive; init; }
    public Thing? engine { get => field.IfAlive; init; }
    /// Degrees a second.
    [Reading] public float speed { get; private set; }
    public int maxSpeed { get; init; } = 1000;
    /// Seconds that it shakes, and how far, in degrees.
    public int engineRunTime { get; init; } = 2;
    public int shakePower { get; init; } = 2;
    [Reading] public bool isOn { get; private set; }

    protected override void OnEnabled()
    {
        (isOn, speed) = (true, 0);
        engine?.ShakeTurn(new(shakePower), engineRunTime, times);
    }

    protected override void OnDisabled() => isOn = false;

    protected override void OnUpdate()
    {
        if (!isOn) return;
        speed += (maxSpeed - speed) * Math.Clamp(spinsUp * Clock.Delta, 0, 1);
        foreach (var fan in (ReadOnlySpan<Thing?>)[leftFan, rightFan]) if (fan is { }) fan.Rotation *= Turns.Of(0, 0, -speed * Clock.Delta);
    }
}
