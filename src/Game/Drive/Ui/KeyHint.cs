using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Keys and what they do, in a line.
static class KeyHint
{
    static readonly Font words = new(15, 20, 600), asks = new(19, 24, 750);

    /// What is printed on its first key, or on the gamepad's button for who plays with that.
    public static string Label(Control control, bool isBrief = false)
    {
        var lever = GameHost.Current.Input[control];
        if (lever.Buttons.Count > 0 && (lever.Keys.Count == 0 || GameHost.Current.Input.Device.Now == Device.Gamepad)) return KeysAndButtons.Shown(lever.Buttons[0], isBrief);
        return lever.Keys.Count == 0 ? "" : (lever.Keys[0].With == Scan.None ? "" : "⇧") + GameHost.Current.Input.Label(lever.Keys[0].Key);
    }

    /// Follows him when he chooses another key, or takes the gamepad.
    public static KeyCap Cap(Control control, Skin? asks = null, bool isBrief = false)
    {
        var lever = GameHost.Current.Input[control];
        return new KeyCap(Label(control, isBrief)) { Asks = asks }
            .Poll(() => (lever.Keys, lever.Buttons, GameHost.Current.Input.Device.Now, GameHost.Current.Texts.Culture), (cap, _) => cap.Says = Label(control, isBrief));
    }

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
