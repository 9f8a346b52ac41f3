namespace Roadmirth.Engine;

/// One key or button as it has to be pressed for a control.
public readonly record struct Press(Scan Key, Pad Button = Pad.None)
{
    /// For keys: the other key that must be down as well. Without one, a plain press must not have one.
    public Scan With { get; init; }
    /// For gamepads: the other button of a pair.
    public Pad Both { get; init; }
    /// For gamepads: held for a moment, where a short press means something else.
    public bool Long { get; init; }

    public static implicit operator Press(Scan key) => new(key);
    public static implicit operator Press(Pad button) => new(Scan.None, button);
}

/// Something the player can do, with what does it. `game.Input[Controls.Horn].Pressed.Listen(this, Honk)`
public sealed record Control(string Name, Press[] Keys, params Press[] Pads)
{
    /// Heard also while a menu is open.
    public bool Always { get; init; }
    public override string ToString() => Name;
    public bool Equals(Control? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => Name.GetHashCode();
}

/// How far a control is pressed in one game.
public sealed class Lever
{
    /// From 0 to 1; keys know only the two.
    public float Value { get; internal set; }
    public bool IsHeld { get; private set; }
    public Signal Pressed { get; } = new();
    public Signal Released { get; } = new();

    internal void Set(float value)
    {
        Value = value;
        // Half-pressed triggers don't flicker.
        bool now = IsHeld ? value > .3f : value > .5f;
        if (now == IsHeld) return;
        IsHeld = now;
        (now ? Pressed : Released).Send();
    }
}
