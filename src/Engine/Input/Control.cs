namespace Roadmirth.Engine;

/// One key or button as it has to be pressed for a control.
public readonly record struct Press(Scan Key, Pad Button = Pad.None)
{
    /// The other key or button that must be down as well.
    public Scan With { get; init; }
    public Pad And { get; init; }
    /// Held for a moment, where a short press of the same button means something else.
    public bool IsLong { get; init; }

    public static implicit operator Press(Scan key) => new(key);
    public static implicit operator Press(Pad button) => new(Scan.None, button);
}

/// Something the player can do, with the keys and buttons that do it:
/// `game.Input[Controls.Horn].Pressed.Listen(this, Honk)`, `game.Input[Controls.Brake].Value`.
public sealed class Control(string name, Press[] keys, params Press[] buttons)
{
    public string Name => name;
    public IReadOnlyList<Press> Keys => keys;
    public IReadOnlyList<Press> Buttons => buttons;
    /// Heard also while a menu is open.
    public bool Always { get; init; }
    /// A pedal or wheel: when a menu closes, what is still held counts again.
    public bool Resumes { get; init; }
    public override string ToString() => name;
}

/// A control in one game: what moves it there, and how far it is pressed.
public sealed class Lever(Control control)
{
    readonly Dictionary<int, float> sources = [];

    /// Those of the control, unless the player has chosen others.
    public IReadOnlyList<Press> Keys { get; set; } = control.Keys;
    public IReadOnlyList<Press> Buttons { get; set; } = control.Buttons;

    /// From 0 to 1; keys know only the two.
    public float Value { get; private set; }
    public bool IsHeld { get; private set; }
    /// Somebody waits for it: its keys and buttons mean nothing else now.
    public bool IsAwaited { get; set; }
    public Signal Pressed { get; } = new();
    public Signal Released { get; } = new();

    /// By a button on the glass that does the same.
    public void Touch(float value) => Set(onGlass, value);
    const int onGlass = -1000;

    /// Two keys may do the same: the control is as far pressed as the one that presses more.
    internal void Set(int source, float value)
    {
        if (value > 0) sources[source] = value;
        else if (!sources.Remove(source)) return;
        Value = 0;
        foreach (var (_, each) in sources) Value = Math.Max(Value, each);
        // A trigger held halfway doesn't flicker.
        bool now = IsHeld ? Value > .3f : Value > .5f;
        if (now == IsHeld) return;
        IsHeld = now;
        (now ? Pressed : Released).Send();
    }

    /// What is held now means nothing any more, until it is pressed anew.
    public void LetGo()
    {
        sources.Clear();
        Value = 0;
        if (!IsHeld) return;
        IsHeld = false;
        Released.Send();
    }
}
