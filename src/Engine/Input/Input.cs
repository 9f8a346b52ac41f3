namespace Roadmirth.Engine;

/// What the player's hands do. The window tells it every event as it happens, and tests tell it the same.
/// Screens hear first; what they have no use for belongs to the game.
public sealed partial class Input
{
    const float repeatAfter = .4f, repeatEvery = .11f;

    readonly GameHost game;
    readonly Levers levers = new();
    readonly HashSet<Pad> pads = [];
    (Pad Button, float Wait) repeating;
    bool wasParked, usesKeys;
    Canvas? front;

    internal Input(GameHost game) => this.game = game;

    /// How far a control is pressed, and when.
    public Lever this[Control control] => levers[control];

    /// What a key says on the player's own keyboard.
    public Func<Scan, string> Label { get; set; } = key => key.ToString();
    /// Whether the player last used keyboard and mouse or a gamepad: hints speak of that one.
    public Live<Device> Device { get; } = new(Ui.Device.Keyboard);
    /// A gamepad was unplugged while the game ran.
    public Signal GamepadLost { get; } = new();
    /// Shakes a gamepad: how hard, from 0 to 1, and for how many seconds.
    public Action<float, float>? Shakes { get; set; }

    /// The front canvas with a screen that wants all keys for itself: a menu, a dialog.
    Canvas? Menu
    {
        get
        {
            var canvases = game.Stage.FromBack();
            for (int i = canvases.Count - 1; i >= 0; i--) if (canvases[i].Canvas.IsModal) return canvases[i].Canvas;
            return null;
        }
    }

    /// Pedals and wheel mean nothing now.
    bool IsParked
    {
        get
        {
            foreach (var view in game.Stage.Canvases) if (!view.Canvas.DrivingGoesOn) return true;
            return false;
        }
    }

    /// Letters are being typed: the window opens the system's text input for it.
    public bool IsTyping => Menu?.Focus is { TakesText: true };
    /// Where the next letter appears, in the window's pixels: upper left corner and height.
    public (Vector2 At, float Height) TypesAt => Menu is { Focus: Entry { CaretOnScreen: var caret } } menu
        ? (new Vector2(caret.X, caret.Y) * menu.PixelsPerUnit, caret.Height * menu.PixelsPerUnit) : default;

    /// In his hands only: one that lies on the desk keeps still.
    public void Shake(float strength, float seconds) { if (Device.Now == Ui.Device.Gamepad) Shakes?.Invoke(strength, seconds); }

    public void Press(Scan key, bool repeated = false) => Safely(() =>
    {
        if (key == Scan.None) return;
        (Device.Now, usesKeys) = (Ui.Device.Keyboard, true);
        if (key < Scan.LeftShift && IsCaught(new(key) { With = levers.IsShifted ? Scan.LeftShift : Scan.None })) return;
        var menu = Menu;
        if (menu?.Focus is { TakesText: true } && MenuKeys.Writes(key)) return; // a letter turns no view
        bool isParked = IsParked;
        // Who drives on beside a panel brakes with this key, and buys nothing.
        var said = menu == null || !isParked && key == Scan.Space ? null : MenuKeys.Of(key, levers.IsShifted) ?? Closes(menu, press => press.Key == key);
        if (!repeated && levers.Press(key, isParked, isTaken: said != null) || said is not { } meant || menu!.IsSurprised) return;
        if (!repeated || meant is not (Key.Accept or Key.Back or Key.Extra)) menu.Press(meant); // who still brakes answers nothing
    });

    Key? Closes(Canvas menu, Func<Press, bool> isIt) =>
        menu.Top!.OpenedBy.Any(control => this[control].Keys.Concat(this[control].Buttons).Any(isIt)) ? Key.Back : null;

    /// Takes the next key or button for itself: somebody asks which one it shall be.
    public Action<Press>? Catches { get; set; }

    bool IsCaught(Press press)
    {
        if (Catches is not { } caught) return false;
        Catches = null;
        caught(press);
        return true;
    }

    /// What moves for as long as it is pressed, in a menu.
    public bool IsHeld(Key meant)
    {
        foreach (var button in pads) if (MenuKeys.Of(button) == meant) return true;
        return levers.IsHeld(meant);
    }

    public void Release(Scan key) => Safely(() => levers.Release(key));
    public void Type(string letters) => Safely(() => Menu?.Type(letters));

    /// A button, a trigger or one side of a stick, from 0 to 1.
    public void Press(Pad button, float value = 1) => Safely(() =>
    {
        const float presses = .6f, lets = .4f; // a stick that isn't held quite still is no second press
        bool was = pads.Contains(button), now = value > (was ? lets : presses);
        if (now) pads.Add(button); else pads.Remove(button);
        if (now) (Device.Now, usesKeys) = (Ui.Device.Gamepad, true);
        if (now && !was && IsCaught(button)) return;
        var menu = Menu;
        bool isParked = IsParked;
        // who drives on beside a panel steers with this, and chooses with the cross
        var meant = menu == null || !isParked && button is >= Pad.StickLeft and <= Pad.StickDown ? null : MenuKeys.Of(button) ?? Closes(menu, press => press.Button == button);
        levers.Press(button, value, isParked, isTaken: meant != null);
        if (!now && repeating.Button == button) repeating = default;
        if (was || !now || meant is not { } said || menu!.IsSurprised) return;
        menu.Press(said, Ui.Device.Gamepad);
        if (said is Key.Up or Key.Down or Key.Left or Key.Right) repeating = (button, repeatAfter);
    });

    public void Release(Pad button) => Press(button, 0);

    /// Once a frame, before the game's own work.
    internal void Advance(float realSeconds)
    {
        AdvanceFingers();
        levers.Advance(realSeconds);
        if (Menu is var menu && menu != front) HandOver(menu);
        if (IsParked != wasParked)
        {
            wasParked = !wasParked;
            if (wasParked) levers.Rest(); else levers.Resume();
        }
        if (repeating.Button != Pad.None) Repeat(menu, realSeconds);
    }

    /// Keys speak to another canvas now: only there a ring shows where they are.
    void HandOver(Canvas? menu)
    {
        front?.Keyboard = false;
        if (usesKeys) menu?.Keyboard = true;
        front = menu;
    }

    /// Keyboards repeat by themselves, gamepads don't.
    void Repeat(Canvas? menu, float realSeconds)
    {
        if (menu == null) { repeating = default; return; }
        repeating.Wait -= realSeconds;
        if (repeating.Wait > 0) return;
        repeating.Wait = repeatEvery;
        menu.Press(MenuKeys.Of(repeating.Button)!.Value, Ui.Device.Gamepad);
    }

    /// The window lost the keys: nothing stays pressed.
    public void LetGo() => Safely(() =>
    {
        LetFingersGo();
        levers.LetGo();
        pads.Clear();
        repeating = default;
    });

    /// Listeners and buttons run inside: a mistake in one must not end the game.
    void Safely(Action act)
    {
        using var here = game.Enter();
        try { act(); }
        catch (Exception mistake) { game.Log.Error(null, "an input", mistake); }
    }
}
