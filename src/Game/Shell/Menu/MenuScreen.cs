namespace Roadmirth.Game.Shell;

/// The first thing to choose from: one button leads to the road.
public sealed class MenuScreen : Screen
{
    static readonly Font name = new(64, 64, 800, -.035f), drive = new(28, 32, 800, .03f), way = new(18, 22, 700);
    readonly Action quit;

    public Button Drive { get; }
    public Node Jobs { get; }
    public Node Settings { get; }
    public Node Quit { get; }
    public override Node First => Drive;

    public MenuScreen(Action drives, Action jobs, Action settings, Action quit)
    {
        this.quit = quit;
        Behind = new Layer(
            new Shade(new(0x121114, .62f), new(0x121114, 0)).Height(190).Pin(start: 0, top: 0, end: 0),
            new Shade(new(0x121114, 0), new(0x121114, .62f)).Height(220).Pin(start: 0, end: 0, bottom: 0));
        Content = new Layer(
            new Text("Roadmirth", name).OnWorld().Whole().Pin(start: 64, top: 52),
            new Column(
                Jobs = Way("cargo", Words.Of("jobs.title"), jobs),
                Settings = Way("settings", T.Settings, settings),
                Quit = Way("close", T.KeyQuit, quit)).Pad(8).Width(280).Looks(Look.Hud).Pin(start: 48, bottom: 72),
            Drive = new Button(T.Drive, drives, "road").Big().Go().Letters(MenuScreen.drive, iconSize: 32).Ends(new Sign("right")).Height(88)
                .Width(280).Pin(end: 48, bottom: 72),
            Bars.Keys((Key.Accept, T.KeySelect), (Key.Up, T.KeyMove), (Key.Back, T.KeyQuit)));
    }

    static Node Way(string icon, Words name, Action go) =>
        new Row(16, new Sign(icon).In(Look.Cream2), new Text(name, way).Grow()) { Clicked = go, RingOnEdge = true }.Pad(18, 0).Height(56).Looks(Look.Row);

    /// The front screen can't be closed: Back asks whether to leave the game.
    public override bool Press(Key key)
    {
        if (key == Key.Back) quit();
        return key == Key.Back;
    }
}
