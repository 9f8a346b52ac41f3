using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The navigator on the dashboard: what the small map shows, what to do next, and how fast one may go. It moves ten times a
/// second, as smoothly as such screens do.
[Order(20)]
public sealed class DashGpsScreen : Component
{
    const int wide = 320, high = 200;
    const float every = .1f, night = .5f;
    static readonly Font next = new(21, 26, 800, 0, true), name = new(18, 24, 700), limit = new(25, 30, 800, 0, true), pace = new(32, 36, 800, 0, true), rest = new(17, 22, 700, 0, true);
    static readonly Color ink = new(0xFFFFFF), soft = new(0xCFE2F4);

    readonly MapView map = new() { Eye = .66f, RoadWidth = 9, RouteWidth = 9 };
    readonly Sign left = new Sign("turn-left", 24).In(ink), right = new Sign("turn-right", 24).In(ink), ahead = new Sign("flag", 22).In(ink);
    readonly Text metres = new Text("", next).In(ink).Whole(), road = new Text("", name).In(soft), most = new Text("", limit).In(new(0x1B1A1E)).Aligned(Align.Center).Whole(),
        speed = new Text("", pace).In(ink).Aligned(Align.Center).Whole(), toGo = new Text("", rest).In(ink).Whole(), time = new Text("", rest).In(soft).Whole();
    Ui.Node sign = null!;
    float since = every;

    sealed class Page : Screen
    {
        public Page(Ui.Node content) => Content = content;
    }

    protected override void OnCreated()
    {
        sign = new Layer(most.Pin()).Size(50, 50).Looks(new Ui.Skin(new Paint { Fill = new(0xFFFFFF), Radius = 25, Line = new(0xD8301F), LineWidth = 6 })).Pin(end: 11, bottom: 80);
        var bar = new Ui.Skin(new Paint { Top = new(0x2A6CB0), Bottom = new(0x1D528C) });
        var canvas = new Canvas(wide, high);
        canvas.Open(new Page(new Layer(map, sign,
            new Layer(speed.Pin()).Size(64, 44).Looks(new Ui.Skin(new Paint { Fill = new(0x1D528C), Radius = 10 })).Pin(end: 4, bottom: 32),
            new Row(8, left, right, ahead, metres, road.Fits().Grow()).Pad(12, 0).Height(40).Looks(bar).Pin(start: 0, end: 0, top: 0),
            new Row(8, time.Grow(), toGo).Pad(12, 0).Height(28).Looks(bar).Pin(start: 0, end: 0, bottom: 0))));
        Thing.Get<CabinView>()!.Screen.Showing(canvas, wide, high).IsLively = true;
    }

    protected override void OnLateUpdate()
    {
        if ((since += Clock.RealDelta) < every || RoadNavigator.Instance is not { } navigator || !navigator.FindPlayer(out var place, out float heading)) return;
        since = 0;
        map.Inks = Game.Stage.Air.Dark > night ? MapInk.Dark : MapInk.Bright;
        (map.Focus, map.Turn) = (place, -heading);
        if (NavigatorMap.Instance is { } navigatorMap)
        {
            map.Zoom = navigatorMap.Zoom;
            navigatorMap.Fill(map);
        }
        Say(navigator);
    }

    /// With a way to go: the next turn and the road it leads to. Without one: the road he is on.
    void Say(RoadNavigator navigator)
    {
        var (here, fastest) = navigator.Signs();
        var turn = navigator.Next;
        bool leads = navigator.HasRoute;
        (left.Visible, right.Visible, ahead.Visible) = (leads && turn.Way == World.TurnWay.Left, leads && turn.Way == World.TurnWay.Right, leads && turn.IsTarget);
        metres.Visible = toGo.Visible = leads;
        var (job, toTrailer) = (JobRuntimeHandler.Instance?.ActiveJobData, navigator.Icon == TargetIcon.Trailer);
        road.Words = !leads ? here : !turn.IsTarget ? navigator.NameOf(turn.Onto) : (toTrailer ? job?.originLocationName : job?.destinationLocationName) ?? here;
        if (leads)
        {
            metres.Words = Distance(turn.Metres);
            // as far as the job says
            toGo.Words = !toTrailer && GamePlayManager.Instance?.routeTracker?.distanceText.Now is { Length: > 0 } left ? left : Distance(navigator.Metres.Now);
        }
        speed.Words = UnitFormatter.ConvertSpeedFromKmh(VehicleManager.Instance?.ActiveVehicle?.dashGUIController.Speed ?? 0).ToString("0", Game.Texts.Culture);
        sign.Visible = fastest > 0;
        most.Words = (UnitFormatter.UseMph ? MathF.Round(UnitFormatter.ConvertSpeedFromKmh(fastest) / 5) * 5 : fastest).ToString("0", Game.Texts.Culture);
        time.Words = Environment.TimeManager.Instance?.timeText?.Words ?? "";
    }

    static string Distance(float metres) => UnitFormatter.FormatDistanceFromKm(MathF.Round(metres / 100) / 10, "0.0");
}
