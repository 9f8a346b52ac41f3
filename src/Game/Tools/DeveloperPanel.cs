namespace Roadmirth.Game.Tools;

/// The small button at the left edge that opens the panel, and for a moment what became of a press.
sealed class DeveloperButton : Screen
{
    public Button Opener { get; }
    public Text Message { get; } = new Text("", Font.Strong).OnWorld();

    public DeveloperButton(Action open)
    {
        Modal = false;
        Content = new Layer(
            Opener = new Button(open, "settings").Small().Ghost().Pin(start: 0).Opacity(.7f),
            Message.Pin(bottom: 24)).Unmirrored();
    }

    public override bool Press(Key key) => false;
}

/// Everything that testers may do, at the right edge: its effect shows beside it. Its words are English for everybody.
public sealed class DeveloperPanel : Screen
{
    public const float Width = 320;
    static readonly string[] groups = ["Time", "Player", "Truck", "Job", "Road", "Garages", "Tools"];

    readonly Layer page = new();
    readonly Text title = new("Developer", Font.Head);
    readonly Node back;

    /// The groups with their buttons.
    public Column Grid { get; } = new(18);
    public Button CloseConsole { get; }
    public override Node? First => CloseConsole;

    public DeveloperPanel(GameHost game)
    {
        ShowsWorld = true;
        foreach (var group in PanelGroups.New(game, groups)) Grid.Add(group);
        Content = new Layer(new Layer(
                new Row(10, back = new Button(ShowAll, "back").Small().Ghost(), title.Fits().Grow(), CloseConsole = new Button(Close, "close").Small().Ghost()).Pin(start: 16, top: 12, end: 12),
                page.Pin(start: 0, top: 64, end: 0, bottom: 0))
            .Looks(Look.Panel.Round(0)).Width(Width).Pin(top: 0, end: 0, bottom: 0)).Unmirrored();
        ShowAll();
    }

    void ShowAll() => Show("Developer", Grid, isAll: true);

    /// What one component offers, until he goes back.
    public void Show(string name, Component component) => Show(name, new ComponentPage(component), isAll: false);

    void Show(string name, Node what, bool isAll)
    {
        (title.Words, back.Visible) = (name, !isAll);
        page.Clear();
        page.Add(new Scroll(what.Pad(16, 4, 12, 16)));
        if (Canvas != null) Canvas.Focus = First;
    }

    public override bool Press(Key key)
    {
        if (key != Key.Back || !back.Visible) return base.Press(key);
        ShowAll();
        return true;
    }
}
