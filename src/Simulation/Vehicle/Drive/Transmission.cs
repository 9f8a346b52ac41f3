namespace Roadmirth.Simulation;

/// The gearbox: which gear is in, and the moment without pull while it changes.
public sealed class Transmission(GearboxData data)
{
    int gear, wanted;
    bool isUp;
    const float turning = .25f; // seconds, from forward to back: the truck stands, and no speeds have to be matched
    float left, duration, wheelSpeed;

    public int Gears => data.Forward.Length;
    public int ReverseGears => data.Reverse.Length;
    public float ShiftSeconds => data.ShiftSeconds;
    public bool IsAutomatic { get; set; } = true;

    /// Less than 0 reverse, 0 neutral. Setting it asks for a change; an automatic box takes the direction alone.
    public int Gear
    {
        get => gear;
        set
        {
            Direction = Math.Sign(value);
            if (!IsAutomatic) Engage(value);
        }
    }

    /// Where an automatic box shall go: 1, 0 or −1. It waits until the truck stands.
    public int Direction { get; set; } = 1;
    public bool IsShifting => left > 0;
    /// A new gear is in.
    public Signal<int> GearChanged { get; } = new();
    /// The change is over; true: to a higher gear.
    public Signal<bool> Shifted { get; } = new();

    internal float SinceShift { get; private set; } = 10;
    /// The gear that the engine matches while the clutch is open.
    internal int Coming => IsShifting ? wanted : gear;

    public void ShiftUp() => Shift(1);
    public void ShiftDown() => Shift(-1);

    void Shift(int by)
    {
        if (!IsAutomatic) Gear = Coming + by;
    }

    /// Turns of the engine for one of the wheels; negative in reverse, 0 in neutral.
    public float Ratio(int gear) => gear switch
    {
        > 0 => data.Forward[gear - 1] * data.Final,
        < 0 => -data.Reverse[-gear - 1] * data.Final,
        _ => 0,
    };

    internal void Engage(int next)
    {
        next = Math.Clamp(next, -data.Reverse.Length, data.Forward.Length);
        if (IsShifting || next == gear || !Bears(next)) return;
        wanted = next;
        isUp = Math.Abs(next) > Math.Abs(gear);
        left = duration = next * gear < 0 ? Math.Min(data.ShiftSeconds, turning) : data.ShiftSeconds;
    }

    /// No gear against the way it rolls, and none that would tear the engine apart.
    bool Bears(int next) => next == 0 || wheelSpeed * Ratio(next) is > -40 and < 300;

    internal void Advance(float wheelSpeed, float seconds)
    {
        this.wheelSpeed = wheelSpeed;
        SinceShift += seconds;
        if (!IsShifting) return;
        float engages = duration * .4f, before = left;
        left = Math.Max(0, left - seconds);
        if (before > engages && left <= engages)
        {
            gear = wanted;
            GearChanged.Send(gear);
        }
        if (IsShifting) return;
        SinceShift = 0;
        Shifted.Send(isUp);
    }

    /// Without the time of a change: the vehicle is put somewhere as it was.
    internal void Put(int next)
    {
        left = 0;
        gear = wanted = next;
        Direction = next == 0 ? Direction : Math.Sign(next);
    }
}
