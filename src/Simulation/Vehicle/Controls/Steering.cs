namespace Roadmirth.Simulation;

/// From the driver's wish to the angle of the wheels. How far they may turn shrinks with road speed, so that nobody tips over.
/// A key knows only all or nothing: touched, it turns the truck by the same two or three degrees at any speed on the road, and one
/// sees it at once; held on, it takes steadily more, so that twice as long turns it about twice as far; let go, the truck runs straight
/// at once. At walking pace, where a full turn swings it round, the wheels turn no faster than hands could, and a touch only corrects.
public sealed class Steering(float most, float wheelbase)
{
    const float liveliest = 3.9f; // the most that a full turn ever asks for, in m/s²
    internal const float Slips = 65; // m/s at which tyres take half of it: the wheels turn further for that
    const float returns = 5; // a key, in full turns a second
    const float follows = 1.5f; // a stick or a hand of the game's own is answered this much quicker on its way back
    const float touch = 7, softly = 4.5f, part = .6f; // what a touch turns the truck by, in degrees a second, on the road and at a walk, and at most of all that it may
    const float quick = 7, quickest = 200; // how fast a touch gets there: full turns, and degrees at the wheels, a second
    const float grows = 1.5f, gently = 3.5f, swings = 38; // what a second adds: full turns; at walking pace so many times what it has; at most so many degrees a second
    const float walks = 6, drives = 9; // m/s
    const float calmly = 45; // degrees a second at the wheels, at a walk: else a touch would turn them by half of all they can
    const float usual = 75;
    const float eases = .15f, settles = .25f; // s: a hand that rests on the wheel moves it softly
    const float holds = 14; // degrees by which one sees hands turn the wheel further that steer along
    float turned, led;

    /// Degrees of the steering wheel for one at the wheels while they are nearly straight. Turned by the second, they have taken
    /// half as many: nobody has to let go of it in a junction.
    const float ratio = 6, halves = 48;

    /// Degrees at the wheels; negative: left.
    public float Angle { get; private set; }
    /// The steering wheel that one sees, in degrees to the right. It turns no faster than hands can follow.
    public float Wheel => column.Turned;
    readonly SteeringColumn column = new();
    /// At the wheels, at walking pace. Less makes a touch do less; back to the middle they are always as quick.
    public float DegreesPerSecond { get; set => field = Math.Clamp(value, 25, 90); } = usual;

    /// The most that a full turn may ask for now, in m/s²: a tall load bears less.
    internal float Sideways { get; set => field = Math.Min(liveliest, value); } = liveliest;
    /// The wheels turn as far as they may, for the driver or for the road, and only the speed keeps them from turning further.
    internal bool IsAtLimit { get; private set; }

    /// How far the wheels turn at most at this speed, in degrees.
    public float Range(float speed) =>
        Math.Min(most, MathF.Atan(wheelbase * Sideways * (1 / Math.Max(1, speed * speed) + 1 / (Slips * Slips))) * 180 / MathF.PI);

    /// How the road bends that the wheels follow by themselves, in 1/m to the right: what the driver does comes on top. Said anew
    /// for each step.
    public float Follows { private get; set; }
    /// They do, and the driver leaves it to them.
    public bool IsLed { get; private set; }

    /// He steers along in a bend: 1 to the right, −1 to the left. Said anew for each step, too.
    public float Leans { private get; set; }
    float leant;

    internal void Advance(float wish, float speed, float seconds)
    {
        const float trusts = 1.25f; // with his hands on the wheel he may turn harder
        float range = Range(speed) * (Leans != 0 ? trusts : 1), now = Math.Abs(turned);
        leant += (Leans - leant) * Math.Min(1, seconds / settles);
        bool isReturning = Math.Abs(wish) < now || wish * turned < 0;
        bool isKey = wish is 0 or 1 or -1;
        float pace = !isKey ? DegreesPerSecond / most * (isReturning ? follows : 1) : isReturning ? returns : Key(now, range, speed, seconds);
        turned += Math.Clamp(wish - turned, -pace * seconds, pace * seconds);
        led += (MathF.Atan(Follows * wheelbase) * 180 / MathF.PI - led) * Math.Min(1, seconds / eases);
        (IsLed, Follows, Leans) = (Follows != 0 && wish == 0, 0, 0);
        float own = turned * range; // who steers into the bend himself isn't taken round twice
        float asked = led * own > 0 ? MathF.CopySign(MathF.Sqrt(led * led + own * own), own) : led + own;
        Angle = Math.Clamp(asked, -range, range);
        IsAtLimit = Math.Abs(asked) > .9f * range && Math.Abs(Angle) < most * .95f;
    }

    /// Full turns a second.
    float Key(float now, float range, float speed, float seconds)
    {
        const float stands = .3f; // m/s
        float share = speed < 0 ? 1 : Math.Clamp((speed - walks) / (drives - walks), 0, 1); // a trailer that is pushed has to be caught in time
        float fullest = Turning(range, Math.Max(stands, Math.Abs(speed))), lively = DegreesPerSecond / usual;
        float missing = Math.Max(0, Math.Min(part, lively * float.Lerp(softly, touch, share) / fullest) - now);
        float pace = Math.Min(missing / seconds, Math.Min(quick, quickest / range)) + lively * Math.Min(float.Lerp(gently * now, grows, share), swings / fullest);
        return Math.Min(pace, float.Lerp(lively * calmly, quickest, share) / range);
    }

    /// Degrees a second that the truck turns by once its tyres have answered; negative: left.
    public float Turning(float speed) => Turning(Angle, speed);
    float Turning(float angle, float speed) => speed / wheelbase * MathF.Tan(angle * MathF.PI / 180) * 180 / MathF.PI;

    /// Once a picture.
    internal void Show(float seconds) => column.Follow(Angle * ratio / (1 + Math.Abs(Angle) / halves) + holds * leant, seconds);
}
