namespace Roadmirth.Simulation;

/// Makes of keys what a foot would do. The key to go back brakes, and when the truck has stood for a moment, drives
/// backwards; the key to go on does the same the other way round.
public sealed class Pedals
{
    const float presses = 2.2f, lifts = 5, brakes = 2.8f;
    public const float Backs = 5.5f; // metres a second: nobody hurries backwards
    const float walks = 2.5f, drives = 5, holds = .3f; // m/s; at a walk, feet off the pedals bring it to a stop
    const float halts = .5f; // backwards sooner: who backs into a bay lets go where he wishes to stand
    readonly Selector selector = new();
    float ahead, back;

    /// 1 forward, −1 backward. Only an automatic gearbox follows it.
    public int Direction => selector.Direction;

    /// `ahead` and `back` are 0 to 1: keys, or the triggers of a gamepad.
    public (float Throttle, float Brakes) Advance(float ahead, float back, float speed, bool isAutomatic, float seconds)
    {
        int before = Direction;
        if (isAutomatic) selector.Advance(ahead, back, speed, seconds);
        else selector.Reset(1);
        if (Direction != before) this.ahead = this.back = 0; // the foot that braked is on the other pedal now, and presses it softly
        this.ahead = Follow(this.ahead, ahead, Direction > 0 ? presses : brakes, seconds);
        this.back = Follow(this.back, back, Direction > 0 ? brakes : presses, seconds);
        var (pushes, slows) = Direction > 0 ? (this.ahead, this.back) : (Math.Min(this.back, Math.Clamp((Backs + speed) * 2.5f, 0, 1)), this.ahead);
        bool isFree = isAutomatic && ahead + back < .01f;
        float stops = Direction < 0 ? halts : holds * Math.Clamp((drives - Math.Abs(speed)) / (drives - walks), 0, 1);
        return (pushes, isFree ? Math.Max(slows, stops) : slows);
    }

    static float Follow(float now, float wanted, float pace, float seconds) =>
        now + Math.Clamp(wanted - now, -lifts * seconds, pace * seconds);

    public void Reset(int direction)
    {
        (ahead, back) = (0, 0);
        selector.Reset(direction);
    }
}
