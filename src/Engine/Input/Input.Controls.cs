namespace Roadmirth.Engine;

/// Keys and gamepad buttons, as menu keys while a menu is open and as controls otherwise.
public sealed partial class Input
{
    /// From here a press is a long one; so long a pair's second button may come after the first.
    const float longPress = .4f, pairing = .12f;
    const float repeatAfter = .4f, repeatEvery = .11f;

    readonly Dictionary<Control, Lever> levers = [];
    readonly HashSet<Scan> keys = [];
    readonly Dictionary<Pad, float> pads = [];
    /// Buttons whose press may still turn out to mean one thing or another.
    readonly Dictionary<Pad, float> undecided = [];
    /// What a gamepad button set off: it ends with the button.
    readonly Dictionary<Pad, Control> begun = [];
    readonly List<Control> taps = [];
    (Pad Button, float Wait) repeating;

    public Lever this[Control control]
    {
        get
        {
            if (!levers.TryGetValue(control, out var lever)) levers.Add(control, lever = new());
            return lever;
        }
    }

    // ---- Keyboard ----

    public void Press(Scan key, bool repeated = false) => Safely(() =>
    {
        if (key == Scan.None) return;
        if (!repeated) keys.Add(key);
        var menu = Menu;
        if (!repeated)
            foreach (var control in levers.Keys.ToArray())
                if ((menu == null || control.Always) && IsMeant(control, key)) { levers[control].Set(1); if (control.Always) return; }
        if (menu == null) return;
        if (menu.Canvas.Focus is { TakesText: true } && MenuKeys.Writes(key)) return;
        if (MenuKeys.Of(key, keys.Contains(Scan.LeftShift) || keys.Contains(Scan.RightShift)) is { } said) menu.Canvas.Press(said);
    });

    public void Release(Scan key) => Safely(() =>
    {
        if (!keys.Remove(key)) return;
        foreach (var (control, lever) in levers.ToArray())
            if (lever.Value > 0 && !control.Keys.Any(press => IsDown(press)) && control.Keys.Any(press => press.Key == key || Same(press.With, key))) lever.Set(Padded(control));
    });

    public void Type(string letters) => Safely(() => Menu?.Canvas.Type(letters));

    bool IsDown(Press press) => keys.Contains(press.Key) && (press.With == Scan.None || keys.Any(key => Same(press.With, key)));

    /// This key completes one of the control's presses, and no longer one that needs a second key.
    bool IsMeant(Control control, Scan key)
    {
        foreach (var press in control.Keys)
            if (press.Key == key && IsDown(press) && (press.With != Scan.None || !levers.Keys.Any(other => other.Keys.Any(more => more.Key == key && more.With != Scan.None && IsDown(more))))) return true;
        return false;
    }

    /// Left and right ones mean the same.
    static bool Same(Scan wanted, Scan key) => wanted != Scan.None && (wanted == key || wanted is Scan.LeftShift or Scan.LeftCtrl or Scan.LeftAlt && key == wanted + 1);

    // ---- Gamepad ----

    /// A button, a trigger or one side of a stick, from 0 to 1.
    public void Press(Pad button, float value = 1) => Safely(() =>
    {
        float before = pads.GetValueOrDefault(button);
        pads[button] = value;
        bool was = before > .5f, now = value > .5f;
        if (Menu is { } menu)
        {
            if (!now && repeating.Button == button) repeating = default;
            if (was || !now || MenuKeys.Of(button) is not { } said) return;
            menu.Canvas.Press(said, Device.Gamepad);
            if (said is Key.Up or Key.Down or Key.Left or Key.Right) repeating = (button, repeatAfter);
            return;
        }
        if (now && !was && IsAmbiguous(button)) { Begin(button); return; }
        if (!now && undecided.Remove(button)) { Tap(button); return; }
        if (undecided.ContainsKey(button)) return;
        if (begun.Remove(button, out var control)) { levers[control].Set(0); return; }
        foreach (var (each, lever) in levers.ToArray())
            foreach (var press in each.Pads) if (press.Button == button && press is { Both: Pad.None, Long: false }) lever.Set(Math.Max(value, each.Keys.Any(IsDown) ? 1 : 0));
    });

    bool IsAmbiguous(Pad button) => levers.Keys.Any(control => control.Pads.Any(press =>
        press.Long && press.Button == button || press.Both != Pad.None && (press.Button == button || press.Both == button)));

    void Begin(Pad button)
    {
        undecided[button] = 0;
        foreach (var control in levers.Keys.ToArray())
            foreach (var press in control.Pads)
                if (press.Both != Pad.None && undecided.ContainsKey(press.Button) && undecided.ContainsKey(press.Both))
                {
                    undecided.Remove(press.Button);
                    undecided.Remove(press.Both);
                    Start(control, button);
                    return;
                }
    }

    void Start(Control control, Pad button)
    {
        begun[button] = control;
        levers[control].Set(1);
    }

    /// Short presses last one frame, so that whoever asks once a frame sees them.
    void Tap(Pad button)
    {
        if (Short(button) is not { } control) return;
        levers[control].Set(1);
        taps.Add(control);
    }

    Control? Short(Pad button) => levers.Keys.FirstOrDefault(control => control.Pads.Any(press => press.Button == button && press is { Both: Pad.None, Long: false }));
    Control? Lasting(Pad button) => levers.Keys.FirstOrDefault(control => control.Pads.Any(press => press.Button == button && press.Long));

    static float Strongest(Control control, Dictionary<Pad, float> pads)
    {
        float most = 0;
        foreach (var press in control.Pads) if (press is { Both: Pad.None, Long: false }) most = Math.Max(most, pads.GetValueOrDefault(press.Button));
        return most;
    }

    float Padded(Control control) => control.Pads.Any(press => IsAmbiguous(press.Button)) ? 0 : Strongest(control, pads);

    // ---- Time ----

    void AdvanceControls(float realSeconds)
    {
        foreach (var control in taps) levers[control].Set(0);
        taps.Clear();
        if (undecided.Count > 0) Decide(realSeconds);
        var menu = Menu;
        if (menu != null) foreach (var (control, lever) in levers) if (lever.Value > 0 && !control.Always) lever.Set(0);
        if (repeating.Button == Pad.None) return;
        if (menu == null) { repeating = default; return; }
        repeating.Wait -= realSeconds;
        if (repeating.Wait > 0) return;
        repeating.Wait = repeatEvery;
        menu.Canvas.Press(MenuKeys.Of(repeating.Button)!.Value, Device.Gamepad);
    }

    void Decide(float realSeconds)
    {
        foreach (var button in undecided.Keys.ToArray())
        {
            float held = undecided[button] += realSeconds;
            var lasting = Lasting(button);
            if (held < (lasting == null ? pairing : longPress)) continue;
            undecided.Remove(button);
            if ((lasting ?? Short(button)) is { } control) Start(control, button);
        }
    }

    void LetControlsGo()
    {
        keys.Clear();
        pads.Clear();
        undecided.Clear();
        begun.Clear();
        repeating = default;
        foreach (var lever in levers.Values) lever.Set(0);
    }
}
