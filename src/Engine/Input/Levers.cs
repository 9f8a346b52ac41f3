namespace Roadmirth.Engine;

/// Finds out which control a key or button means. Some buttons mean one thing when pressed shortly, another when
/// held, and a third together with their neighbour: those wait until that is clear.
sealed class Levers
{
    const float longPress = .4f, pairing = .12f;

    readonly Dictionary<Control, Lever> all = [];
    readonly List<Control> order = [];
    readonly HashSet<Scan> keys = [];
    readonly Dictionary<Pad, float> pads = [];
    readonly Dictionary<Pad, float> undecided = [];
    /// Short presses last one frame, so that whoever asks once a frame sees them.
    readonly List<Lever> taps = [];

    public Lever this[Control control]
    {
        get
        {
            if (all.TryGetValue(control, out var lever)) return lever;
            order.Add(control);
            return all[control] = new(control);
        }
    }

    public bool IsShifted => IsDown(Scan.LeftShift);
    public bool IsHeld(Key meant)
    {
        foreach (var key in keys) if (MenuKeys.Of(key, false) == meant) return true;
        return false;
    }

    bool IsDown(Scan key) => keys.Contains(key) || key is Scan.LeftShift or Scan.LeftCtrl or Scan.LeftAlt && keys.Contains(key + 1);

    // ---- Keys ----

    /// True when it belongs to a control that is always heard. Behind a menu, no other is; a key that is taken by a panel
    /// beside the road still moves pedals and wheel.
    public bool Press(Scan key, bool behindMenu, bool isTaken)
    {
        keys.Add(key);
        bool paired = Completes(key), always = false;
        if (!behindMenu && !isTaken && order.Find(control => all[control].IsAwaited && Means(control, key, paired)) is { } awaited) { all[awaited].Set((int)key, 1); return false; }
        for (int i = 0; i < order.Count; i++)
            if ((order[i].Always || !behindMenu && (!isTaken || order[i].Resumes)) && Means(order[i], key, paired))
            {
                always |= order[i].Always;
                all[order[i]].Set((int)key, 1);
            }
        return always;
    }

    public void Release(Scan key)
    {
        keys.Remove(key);
        for (int i = 0; i < order.Count; i++) all[order[i]].Set((int)key, 0);
    }

    /// Shift+L means the high beam, and then not the lights.
    bool Completes(Scan key)
    {
        foreach (var control in order)
            foreach (var press in all[control].Keys) if (press.Key == key && press.With != Scan.None && IsDown(press.With)) return true;
        return false;
    }

    bool Means(Control control, Scan key, bool paired)
    {
        foreach (var press in all[control].Keys)
            if (press.Key == key && (press.With == Scan.None ? !paired : IsDown(press.With))) return true;
        return false;
    }

    // ---- Gamepad ----

    public void Press(Pad button, float value, bool behindMenu, bool isTaken)
    {
        bool was = pads.GetValueOrDefault(button) > .5f, now = value > .5f;
        pads[button] = value;
        if (behindMenu || isTaken && now && !order.Exists(control => control.Resumes && IsPlain(control, button))) { TellAlways(button, value); return; }
        if (now && !isTaken && order.Find(control => all[control].IsAwaited && IsPlain(control, button)) is { } awaited) { all[awaited].Set(Source(button), value); return; }
        if (!IsManifold(button)) { Set(button, value); return; }
        if (now && !was) Begin(button);
        else if (was && !now && undecided.Remove(button)) Tap(button);
        else if (!now) Set(button, 0);
    }

    void TellAlways(Pad button, float value)
    {
        for (int i = 0; i < order.Count; i++) if (order[i].Always && IsPlain(order[i], button)) all[order[i]].Set(Source(button), value);
    }

    bool IsManifold(Pad button)
    {
        foreach (var control in order)
            foreach (var press in all[control].Buttons)
                if (press.IsLong && press.Button == button || press.And != Pad.None && (press.Button == button || press.And == button)) return true;
        return false;
    }

    void Set(Pad button, float value)
    {
        for (int i = 0; i < order.Count; i++)
            if (value == 0 || IsPlain(order[i], button)) all[order[i]].Set(Source(button), value);
    }

    static int Source(Pad button) => 1000 + (int)button;

    bool IsPlain(Control control, Pad button)
    {
        foreach (var press in all[control].Buttons) if (press.Button == button && press is { IsLong: false, And: Pad.None }) return true;
        return false;
    }

    void Begin(Pad button)
    {
        undecided[button] = 0;
        for (int i = 0; i < order.Count; i++)
            foreach (var press in all[order[i]].Buttons)
                if (press.And != Pad.None && undecided.ContainsKey(press.Button) && undecided.ContainsKey(press.And))
                {
                    undecided.Remove(press.Button);
                    undecided.Remove(press.And);
                    all[order[i]].Set(Source(button), 1);
                    return;
                }
    }

    void Tap(Pad button)
    {
        for (int i = 0; i < order.Count; i++)
            if (IsPlain(order[i], button))
            {
                all[order[i]].Set(Source(button), 1);
                taps.Add(all[order[i]]);
            }
    }

    // ---- Time ----

    public void Advance(float seconds)
    {
        foreach (var lever in taps) lever.LetGo();
        taps.Clear();
        if (undecided.Count == 0) return;
        foreach (var button in undecided.Keys.ToArray())
        {
            float held = undecided[button] += seconds;
            var lasting = order.Find(control => all[control].Buttons.Any(press => press.IsLong && press.Button == button));
            if (held < (lasting == null ? pairing : longPress)) continue;
            undecided.Remove(button);
            if (lasting == null) Set(button, 1);
            else all[lasting].Set(Source(button), 1);
        }
    }

    // ---- Menus and other windows ----

    /// A menu opened: the truck is left to itself.
    public void Rest()
    {
        undecided.Clear();
        for (int i = 0; i < order.Count; i++) if (!order[i].Always) all[order[i]].LetGo();
    }

    /// It closed: pedals and wheel that are still held go on.
    public void Resume()
    {
        foreach (var control in order)
        {
            if (!control.Resumes) continue;
            foreach (var press in all[control].Keys) if (keys.Contains(press.Key)) all[control].Set((int)press.Key, 1);
            foreach (var press in all[control].Buttons) all[control].Set(Source(press.Button), pads.GetValueOrDefault(press.Button));
        }
    }

    public void LetGo()
    {
        keys.Clear();
        pads.Clear();
        undecided.Clear();
        foreach (var (_, lever) in all) lever.LetGo();
    }
}
