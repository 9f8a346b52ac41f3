using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;

namespace Roadmirth.Game.Shell;

/// The world stands still, and the player decides how to go on. Beside the choices lies the map.
public sealed class PausePanel : Screen
{
    /// Between the map, whose places take all arrows, and the choices beside it.
    public static readonly Control Across = new("across", [Scan.C], Pad.North) { Always = true };
    const float mapEnd = 384, edge = 24;
    static readonly Font resume = new(24, 28, 800, .03f), way = new(18, 22, 700);

    PauseWorldMapView? worldMapView { get => field.IfAlive; set; }

    public Button Resume { get; }
    public Node Settings { get; }
    public Node Menu { get; }
    /// What he was offered on the road and let pass. There is room for one.
    public Node TurnAround { get; }
    public Node TakeWheel { get; }
    /// Comes last, and stays once it has done its work: nothing else moves below a finger that clicks twice.
    public Node ClearGps { get; }
    /// For who is stuck, whatever the game thinks of it.
    public Node Tow { get; }
    /// Opened with the map's key, it begins with the nearest place on it.
    public bool BeginsOnMap { get; set; }
    public override Node? First => BeginsOnMap && worldMapView != null ? worldMapView.View : Resume;

    public PausePanel(Action settings, Action menu, Action quit, Action? abandon = null, PauseWorldMapView? worldMapView = null)
    {
        this.worldMapView = worldMapView;
        OpenedBy = [Controls.Pause, Controls.Map];
        Behind = new Shade(new(0x40352E, .62f), new(0x181618, .86f));
        var abandons = abandon == null ? null : new Button(Words.Of("pause.abandon"), abandon, "close").Risk()
            .Poll(static () => Jobs.JobRuntimeHandler.Instance is { HasActiveJob: true }, static (button, has) => button.Visible = has);
        Content = new Layer(
            new Text(T.Paused, Font.Title).Pin(start: 48, top: 32),
            PlayerEconomyManager.Instance is { } wallet ? Bars.Money(wallet.Money, GameUiManager.Left).Pin(end: 48, top: 28) : null,
            // its other corners lie beyond the screen
            worldMapView == null ? null : new Layer(worldMapView.View.Pin(start: edge, top: 0, end: 0, bottom: edge)).Clip().Looks(Look.Panel).Pin(start: -edge, top: 108, end: mapEnd, bottom: -edge),
            new Column(16,
                Resume = new Button(T.Resume, Close, "play").Big().Go().Letters(resume, iconSize: 28).Ends(new Spacer()).Height(72),
                // what comes and goes stands below what stays: else a click on an old place does something new
                new Column(2, Settings = Way("settings", T.Settings, settings), Menu = Way("garage", T.ToMenu, menu), Way("exit", T.KeyQuit, quit),
                    Tow = Way("wrench", D.Recovery, () => GoOn(static () => VehicleRecoveryManager.Instance?.ShowHideRecoveryToGaragePanel(isForced: false))),
                    Way("cargo", Jobs.J.Title, static () => GameUiManager.Instance?.OpenTownJobs()).Poll(static () => Jobs.NextLoad.MayChoose, static (way, may) => way.Visible = may),
                    new Column(2, TurnAround = Way("turn-around", TurnAhead.Around, () => GoOn(Hints.TurnAround)), TakeWheel = Way("truck", new Text("", way).Poll(static () => Hints.Offer, static (text, offer) => text.Words = offer), () => GoOn(Hints.TakeWheel)))
                        .Poll(() => ClearGps!.Visible && Jobs.JobRuntimeHandler.Instance is { HasActiveJob: true }, static (offers, isFull) => offers.Visible = !isFull),
                    ClearGps = Way("route", M.ClearGps, () => worldMapView?.Gps.Clear()).Poll(() => worldMapView is { Gps.IsSet: true }, static (way, has) => (way.Visible, way.Enabled) = (way.Visible || has, has))))
                .Width(312).Pin(end: 48, top: 108),
            new Column(16, worldMapView?.JobPanel, abandons, Keys(worldMapView)).Width(312).Pin(end: 48, bottom: 24));
    }

    /// For the device that he used last.
    Node Keys(PauseWorldMapView? map)
    {
        if (map == null) return Bars.Hints(null, (Key.Accept, T.KeySelect), (Key.Back, T.KeyResume)).Height(28);
        var mouse = new Row(22, new Row(8, new KeyCap(M.Wheel), new Text(M.KeyZoom, Font.Small).Dim().Whole()), Back());
        var keys = new Column(8,
            new Row(22, Bars.Hint(Key.Up, () => IsOnMap ? M.KeyPlaces : T.KeyMove), Bars.Hint(Key.Accept, () => IsOnMap ? M.KeyOpen : T.KeySelect)),
            new Row(22, Bars.Hints(null, (Key.TabLeft, M.KeyZoom)), new Row(8, new KeyCap(Key.Extra), new Text("", Font.Small).Dim().Poll(() => map.IsShown, static (text, isWorld) => text.Words = isWorld ? M.KeyArea : M.KeyWorld))),
            new Row(22, Back(), new Row(8, Drive.KeyHint.Cap(Across), new Text("", Font.Small).Dim().Poll(() => IsOnMap, static (text, isOnMap) => text.Words = isOnMap ? M.KeyMenu : M.KeyMap))));
        var both = new Column(0, mouse, keys).Height(100); // whichever shows: the button above must not move away from a pointer
        return both.Poll(() => both.Canvas is { Keyboard: true }, (_, isKeys) => (mouse.Visible, keys.Visible) = (!isKeys, isKeys));

        // first it closes what the map tells about a place
        Node Back() => Bars.Hint(Key.Back, () => map.Popup.Visible ? T.KeyBack : T.KeyResume);
    }

    bool IsOnMap => worldMapView != null && Canvas?.Focus?.IsInside(worldMapView.View) == true;

    public void GoAcross()
    {
        if (worldMapView != null && Canvas is { } canvas && canvas.Top == this) canvas.Focus = IsOnMap ? Resume : worldMapView.View;
    }

    void GoOn(Action does)
    {
        Close();
        does();
    }

    public override void Arrive()
    {
        bool mayTow = VehicleRecoveryManager.Instance is { MayTow: true }; // a few metres on he may no longer
        (Tow.Enabled, Tow.Alpha) = (mayTow, mayTow ? 1 : .4f);
        bool sitsInIt = Vehicle.VehicleManager.Instance is not { ActiveVehicle.IsOnFoot: true }; // his truck would leave without him
        TurnAround.Visible = sitsInIt && Hints.MayTurnAround;
        TakeWheel.Visible = sitsInIt && !TurnAround.Visible && Hints.MayTakeWheel;
        base.Arrive();
        ClearGps.Visible = worldMapView is { Gps.IsSet: true };
        if (worldMapView == null) return;
        worldMapView.OnPauseOpened();
        OnceClosed(() => worldMapView?.OnPauseClosed());
    }

    public override bool Press(Key key) => worldMapView?.Press(key) == true || base.Press(key);

    static Node Way(string icon, Words name, Action go) => Way(icon, new Text(name, way), go);

    static Node Way(string icon, Text name, Action go) =>
        new Row(16, new Sign(icon).In(Look.Cream2), name.Fits().Grow()) { Clicked = go, RingOnEdge = true }.Pad(20, 0).Height(44).Looks(Look.Row);
}
