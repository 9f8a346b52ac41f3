using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Keys and what they do, in a line.
static class KeyHint
{
    static readonly Font words = new(15, 20, 600), asks = new(19, 24, 750);

    /// Its first key, or the gamepad's button for who plays with that. Follows him when he chooses another one, or takes the other device.
    public static KeyCap Cap(Control control, Skin? asks = null, bool isBrief = false)
    {
        var lever = GameHost.Current.Input[control];
        var cap = new KeyCap("") { Asks = asks };
        Show(cap, lever, isBrief);
        return cap.Poll(() => (lever.Keys, lever.Buttons, GameHost.Current.Input.Device.Now, GameHost.Current.Texts.Culture), (cap, _) => Show(cap, lever, isBrief));
    }

    static void Show(KeyCap cap, Lever lever, bool isBrief)
    {
        bool hasPad = GameHost.Current.Input.Device.Now == Device.Gamepad;
        cap.Visible = !hasPad || lever.Buttons.Count > 0; // he finds it among the switches
        if (lever.Buttons.Count > 0 && (lever.Keys.Count == 0 || hasPad)) cap.Show([lever.Buttons[0].Button], Apart(lever.Buttons[0], isBrief));
        else cap.Says = lever.Keys.Count == 0 ? "" : (lever.Keys[0].With == Scan.None ? "" : "⇧") + GameHost.Current.Input.Label(lever.Keys[0].Key);
    }

    /// What makes it different from a short press, which does something else: a word, or a sign where there is little room.
    static Words Apart(Press press, bool isBrief) =>
        press.And != Pad.None ? "+" + KeyCap.Printed(press.And) : !press.IsLong ? default(Words) : isBrief ? "…" : $" {GameHost.Current.Texts.Get("settings.hold")}";

    public static Node For(Control control) => For(Words.Of("control." + control.Name), control);

    public static Node For(Words does, params ReadOnlySpan<Control> controls)
    {
        var row = new Row(6);
        foreach (var control in controls) row.Add(Cap(control));
        row.Add(new Text(does, words).Dim().Lines(2));
        return row;
    }

    /// What he has to press now.
    public static Node Ask(Words does, params Control[] keys) => new Row(10, [.. keys.Select(static key => Cap(key, Look.RoadKey)), new Text(does, asks).Lines(2)]);
}
