using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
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
    const int says = 5; // moves: nobody reads faster
    const float every = .1f, night = .5f;
    static readonly Font name = new(18, 24, 700), limit = new(25, 30, 800, 0, true), pace = new(32, 36, 800, 0, true), rest = new(17, 22, 700, 0, true);
    static readonly Color ink = new(0xFFF8E8), soft = new(0xD6E4DE), lit = new(0xFFC04A);

    /// Below the truck there is room for what lies behind it.
    readonly MapView map = new() { IsTurning = true, Eye = .55f, RoadWidth = 9, RouteWidth = 9, Covered = new(0, 40, 66, 32), KeepsTargets = false };
    readonly Text road = new Text("", name).In(soft), speed = new Text("", pace).In(ink).Aligned(Align.Center).Whole(), toGo = new Text("", rest).In(ink).Whole(), time = new Text("", rest).In(soft).Whole();
    float since;
    int moved;

    sealed class Page : Screen
    {
        public Page(Ui.Node content) => Content = content;
    }

    protected override void OnCreated()
    {
        // what it says floats on cards over the land
        var card = new Ui.Skin(new Paint { Top = new(0x1F5A60), Bottom = new(0x12393F), Radius = 11, Line = new(0xFFF8E8, .28f), LineWidth = 1.2f, Shadow = new(2, 7, .5f) });
        var canvas = new Canvas(wide, high);
        canvas.Open(new Page(new Layer(map,
            new Row(10, new TurnAhead(26, ink, lit), road.Fits().Grow()).Pad(13, 0).Height(38).Looks(card).Pin(start: 11, end: 11, top: 11),
            new Row(10, time, toGo).Pad(11, 0).Height(30).Looks(card).Pin(start: 11, bottom: 11),
            new Layer(speed.Pin()).Size(62, 40).Looks(card).Pin(end: 11, bottom: 11), new LimitSign(48, limit).Pin(end: 18, bottom: 55))));
        Thing.Get<CabinView>()!.Screen.Showing(canvas, wide, high).IsLively = true;
    }

    /// While nobody sat here it stood still.
    protected override void OnEnabled()
    {
        moved = 0;
        Move();
    }

    protected override void OnLateUpdate() { if ((since += Clock.RealDelta) >= every) Move(); }

    void Move()
    {
        if (RoadNavigator.Instance is not { } navigator || !navigator.FindPlayer(out var place, out float heading)) return;
        since = 0;
        map.Inks = Game.Stage.Air.Dark > night ? MapInk.Night : MapInk.Bright;
        (map.Focus, map.Turn) = (place, -heading);
        if (NavigatorMap.Instance is { } navigatorMap)
        {
            map.Zoom = navigatorMap.Zoom;
            navigatorMap.Fill(map);
        }
        if (moved++ % says == 0) Say(navigator);
    }

    /// With a way to go: the next turn and the road it leads to. Without one: the road he is on.
    void Say(RoadNavigator navigator)
    {
        string here = navigator.Signs().Name;
        var turn = navigator.Next;
        bool leads = navigator is { HasRoute: true, IsAtTrailer: false };
        toGo.Visible = leads && !navigator.IsInTrailersYard;
        var (job, toTrailer) = (JobRuntimeHandler.Instance?.ActiveJobData, navigator.Icon == TargetIcon.Trailer);
        if (leads && navigator.WayBack != null) road.Words = TurnAhead.Back;
        else if (leads && turn.IsBehind) road.Words = TurnAhead.Around;
        else road.Words = !leads ? here : !turn.IsTarget ? navigator.NameOf(turn.Onto) : MapGps.Instance?.Title ?? (toTrailer ? job?.originLocationName : job?.destinationLocationName) ?? here;
        // as far as the job says
        if (leads) toGo.Words = !toTrailer && GamePlayManager.Instance is { HasDebugGpsDestination: false, routeTracker.distanceText.Now: { Length: > 0 } left } ? left : WorldScale.Distance(navigator.Metres.Now);
        speed.Words = UnitFormatter.ConvertSpeedFromKmh(VehicleManager.Instance?.ActiveVehicle?.dashGUIController.Speed ?? 0).ToString("0", Game.Texts.Culture);
        time.Words = Environment.TimeManager.Instance?.timeText?.Words ?? "";
    }
}
