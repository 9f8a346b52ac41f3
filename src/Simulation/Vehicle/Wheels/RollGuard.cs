namespace Roadmirth.Simulation;

/// What a truck waits for that stands by itself.
public enum WaitFor { None, Halt, Gap, Queue, Goal, Turn, Edge }

/// Keeps a tall load on its wheels, as the electronics of real trucks do. Who turns as hard as the rig bears for longer than
/// a lane change takes loses his throttle and is slowed down gently, until the bend fits; at a street corner, where nobody
/// changes lanes, almost at once. When one side of the rig grows light, at once and harder. On a steep hillside that may
/// still be too late.
public sealed class RollGuard
{
    /// Who drives slower is only held back where he has to stand.
    public const float Walk = 4; // m/s
    /// Said as pace: he has to stand as soon as he can.
    public const float AtOnce = -1;
    const float corner = 9, stands = .1f, patience = .7f, little = .2f, gently = .22f, firmly = .5f; // m/s, seconds, shares of the brakes
    float turning, pace = float.MaxValue;
    WaitFor because;

    /// Metres a second that the road ahead bears, as far as one knows it: the least of what is said, anew for each step.
    public float Pace { set => Allow(value); }
    /// The same, and what he waits for where it ends.
    public void Allow(float pace, WaitFor why = WaitFor.None)
    {
        if (pace < this.pace) (this.pace, because) = (pace, why);
    }

    public bool IsEnabled { get; set; } = true;
    /// It works right now.
    public bool IsActive => Brakes > 0;
    internal float Brakes { get; private set; }
    /// While he has to stand.
    public WaitFor Waits { get; private set; }
    /// The same, and already while he rolls to where he will.
    public WaitFor Slows { get; private set; }

    internal void Advance(bool turnsHard, bool isLight, float speed, float seconds)
    {
        turning = turnsHard ? turning + seconds : 0;
        float tooFast = pace < 0 ? 1 : pace < stands ? firmly : Math.Clamp((speed - pace) * gently, 0, firmly); // for the next bend, and downhill by more and more
        Slows = pace < Walk ? because : WaitFor.None;
        Waits = pace < stands ? because : WaitFor.None;
        pace = float.MaxValue;
        Brakes = !IsEnabled ? 0 : speed < Walk ? tooFast : isLight ? firmly : turning > (speed < corner ? little : patience) ? gently : tooFast;
    }
}
