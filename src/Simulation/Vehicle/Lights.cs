namespace Roadmirth.Simulation;

/// A vehicle's groups of lamps; together one number.
[Flags]
public enum Lamps { None = 0, LowBeam = 1, HighBeam = 2, Tail = 4, Brake = 8, Reverse = 16, Left = 32, Right = 64, Extra = 128 }

/// The lamps of a vehicle. An indicator's switch stays on while its lamp flashes.
public sealed class Lights
{
    const float flash = .37f; // seconds on, seconds off
    float sinceSwitched;
    Lamps switches;

    /// All lamps as one number; those of indicators count as on while they flash.
    public int State { get => (int)switches; set => Switch((Lamps)(value & 255)); }

    /// Shines at this moment.
    public bool IsLit(Lamps lamps) => (Shining & lamps) != 0;
    public Lamps Shining => sinceSwitched % (2 * flash) < flash ? switches : switches & ~(Lamps.Left | Lamps.Right);

    public bool LowBeam { get => Is(Lamps.LowBeam); set => Set(Lamps.LowBeam | Lamps.Tail, value); }
    public bool HighBeam { get => Is(Lamps.HighBeam); set => Set(Lamps.HighBeam, value); }
    public bool Extra { get => Is(Lamps.Extra); set => Set(Lamps.Extra, value); }
    public bool LeftSwitch { get => Is(Lamps.Left); set => Set(Lamps.Left, value); }
    public bool RightSwitch { get => Is(Lamps.Right); set => Set(Lamps.Right, value); }
    public bool Hazards { get => LeftSwitch && RightSwitch; set => Set(Lamps.Left | Lamps.Right, value); }

    /// Where he says that he goes: −1 left, 1 right, 0 neither.
    public int Shows
    {
        get => LeftSwitch == RightSwitch ? 0 : LeftSwitch ? -1 : 1;
        set => Switch(switches & ~(Lamps.Left | Lamps.Right) | value switch { < 0 => Lamps.Left, > 0 => Lamps.Right, _ => 0 });
    }

    public Signal<bool> LeftChanged { get; } = new();
    public Signal<bool> RightChanged { get; } = new();

    public void PressLeft() => Press(Lamps.Left, Lamps.Right);
    public void PressRight() => Press(Lamps.Right, Lamps.Left);

    /// One stalk: a side goes on and the other off, also after the hazard lights.
    void Press(Lamps side, Lamps other)
    {
        bool on = Hazards || !Is(side);
        Switch(switches & ~(side | other) | (on ? side : 0));
    }

    bool Is(Lamps lamps) => (switches & lamps) == lamps;
    void Set(Lamps lamps, bool on) => Switch(on ? switches | lamps : switches & ~lamps);

    void Switch(Lamps to)
    {
        var changed = switches ^ to;
        if ((changed & (Lamps.Left | Lamps.Right)) != 0) sinceSwitched = 0;
        switches = to;
        if ((changed & Lamps.Left) != 0) LeftChanged.Send(LeftSwitch);
        if ((changed & Lamps.Right) != 0) RightChanged.Send(RightSwitch);
    }

    internal void Advance(bool brakes, bool reverses, float seconds)
    {
        sinceSwitched += seconds;
        Set(Lamps.Brake, brakes);
        Set(Lamps.Reverse, reverses);
    }

    /// A trailer's lamps are its truck's.
    internal void Follow(Lights truck)
    {
        State = truck.State;
        sinceSwitched = truck.sinceSwitched;
    }
}
