namespace Roadmirth.Game.Shell;

/// What a popup looks like: a dialog in the middle of a darker world.
sealed class PopupPage : Screen
{
    readonly Text title = new Text("", Dialog.Title).Lines(3), message;
    readonly Row buttons;
    readonly Node panel, shade;
    readonly Row keys = Bars.Hints(null, (Key.Left, T.KeyMove), (Key.Accept, T.KeySelect), (Key.Back, T.KeyBack));

    public Button Yes { get; }
    public Button No { get; }
    public override Node? First => No.Visible ? No : Yes.Visible ? Yes : null;

    public PopupPage(Action confirm, Action cancel)
    {
        Yes = new Button(T.Yes, confirm).Big().Letters(Dialog.Answer).Grow();
        No = new Button(T.No, cancel).Big().Letters(Dialog.Answer).Grow();
        buttons = new Row(12, No, Yes).Pad(0, 20, 0, 0);
        message = new Text("", Dialog.Message).Dim().Lines(8);
        Behind = shade = new Shade(new(0x181619, .5f), new(0x181619, .5f));
        Content = new Layer(panel = new Column(8, title, message, buttons, keys.Pad(0, 10, 0, 0)).Pad(28, 28, 28, 22).Width(520).Looks(Look.Panel));
    }

    public void Fill(Words title, Words dialog, bool hasYes, bool hasNo)
    {
        (this.title.Words, this.title.Visible) = (title.InOwnLanguage(), !string.IsNullOrWhiteSpace(title.Text));
        (message.Words, message.Visible) = (dialog.InOwnLanguage(), !string.IsNullOrWhiteSpace(dialog.Text));
        (Yes.Visible, No.Visible, buttons.Visible) = (hasYes, hasNo, hasYes || hasNo);
        keys.Visible = hasYes && hasNo;
        // What asks nothing stops nobody: it lies above the road while the truck drives on.
        Modal = shade.Visible = hasYes || hasNo;
        panel.Pin(top: Modal ? null : 96).TakesInput = Modal;
    }

    /// Back is the safe answer, or just the way out.
    public override bool Press(Key key)
    {
        if (key != Key.Back || !Modal) return false;
        if (No.Visible) No.Clicked?.Invoke();
        else Close();
        return true;
    }
}
