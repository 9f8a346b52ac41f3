using Roadmirth.Game.Navigation;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Shell;

/// The world stands still, and the player decides how to go on. Meanwhile the driver's map is here and shows the whole
/// region; it can be pushed about and zoomed.
public sealed class PausePanel : Screen
{
    static readonly Font resume = new(24, 28, 800, .03f), way = new(18, 22, 700);

    NavigatorMap? map { get => field.IfAlive; set; }
    readonly Layer chart = new();

    public Button Resume { get; }
    public Node Settings { get; }
    public Node Menu { get; }
    public override Node First => Resume;

    public PausePanel(Action settings, Action menu, Action? abandon = null, NavigatorMap? map = null)
    {
        this.map = map;
        OpenedBy = [Controls.Pause, Controls.Map];
        Behind = new Shade(new(0x40352E, .62f), new(0x181618, .86f));
        Content = new Layer(
            new Text(T.Paused, Font.Title).Pin(start: 48, top: 32),
            PlayerEconomyManager.Instance is { } wallet ? Bars.Money(wallet.Money, MoneyFormatter.Format).Pin(end: 48, top: 28) : null,
            map == null ? null : new Layer(
                new MapSurroundings(map.View).Poll(static () => MapSurroundings.Ground.IsCompletedSuccessfully, static (land, isPainted) => land.Visible = isPainted),
                chart, new MapNames(map.View, new(map.View)).Untouchable()).Clip().Looks(Look.Panel).Pin(start: 48, top: 104, end: 384, bottom: 68),
            new Column(20,
                Resume = new Button(T.Resume, Close, "play").Big().Go().Letters(resume, iconSize: 28).Ends(new Spacer()).Height(72),
                new Column(2, Settings = Way("settings", T.Settings, settings), Menu = Way("garage", T.ToMenu, menu)))
                .Width(312).Pin(end: 48, top: 108),
            abandon == null ? null : new Button(Words.Of("pause.abandon"), abandon, "close").Risk().Width(312).Pin(end: 48, bottom: 76)
                .Poll(static () => Jobs.JobRuntimeHandler.Instance is { HasActiveJob: true }, static (button, has) => button.Visible = has),
            Bars.Keys((Key.Accept, T.KeySelect), (Key.Up, T.KeyMove), (Key.Back, T.KeyResume)));
    }

    public override void Arrive()
    {
        base.Arrive();
        if (map?.View is not { Parent: { } home } view) return;
        var ground = view.Skin;
        Show(view, chart, isFull: true);
        view.Skin = null; // the land goes on around it
        Canvas!.Layout(); // the map's size says how much of the land it shows
        OnceClosed(() =>
        {
            Show(view, home, isFull: false);
            view.Skin = ground;
        });
    }

    void Show(MapView view, Node where, bool isFull)
    {
        where.Add(view);
        view.TakesInput = isFull;
        map?.IsFull = isFull;
    }

    static Node Way(string icon, Words name, Action go) =>
        new Row(16, new Sign(icon).In(Look.Cream2), new Text(name, way).Grow()) { Clicked = go, RingOnEdge = true }.Pad(20, 0).Height(56).Looks(Look.Row);
}
