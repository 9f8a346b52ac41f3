namespace Roadmirth.Simulation;

/// Makes of keys what a foot would do. The key to go back brakes, and once the truck stands, drives backwards; the key to
/// go on does the same the other way round.
public sealed class Pedals
{
    const float presses = 2.2f, lifts = 5, brakes = 2.8f;
    const float backs = 3.6f; // metres a second: nobody hurries with a trailer behind
    const float walks = 2.5f, drives = 5, holds = .3f; // m/s; at a walk, feet off the pedals bring it to a stop
    readonly Selector selector = new();
    float ahead, back;

    /// The key to go back is held on: in a moment the truck will.
    public bool AsksBack => selector.AsksBack;

    /// 1 forward, −1 backward. Only an automatic gearbox follows it.
    public int Direction => selector.Direction;

    /// `ahead` and `back` are 0 to 1: keys, or the triggers of a gamepad.
    public (float Throttle, float Brakes) Advance(float ahead, float back, float speed, bool isAutomatic, float seconds)
    {
        if (isAutomatic) selector.Advance(ahead, back, speed, seconds);
        else selector.Reset(1);
        this.ahead = Follow(this.ahead, ahead, Direction > 0 ? presses : brakes, seconds);
        this.back = Follow(this.back, back, Direction > 0 ? brakes : presses, seconds);
        var (pushes, slows) = Direction > 0 ? (this.ahead, this.back) : (Math.Min(this.back, Math.Clamp((backs + speed) * 2.5f, 0, 1)), this.ahead);
        bool isFree = isAutomatic && ahead + back < .01f;
        float share = Direction < 0 ? 1 : Math.Clamp((drives - Math.Abs(speed)) / (drives - walks), 0, 1);
        return (pushes, isFree ? Math.Max(slows, holds * share) : slows);
    }

    static float Follow(float now, float wanted, float pace, float seconds) =>
        now + Math.Clamp(wanted - now, -lifts * seconds, pace * seconds);

    /// It ran into something ahead.
    public void Bump() => selector.Bump();

    public void Reset(int direction)
    {
        (ahead, back) = (0, 0);
        selector.Reset(direction);
    }
}
