namespace Roadmirth.Simulation;

public enum MapWork { Off = 0, Navigator = 1 }

/// The map that follows the player in a corner of the screen. Whoever shows it puts `View` on his canvas. Other maps get the
/// same things to show.
[Single(Second.Replaces)]
public sealed class NavigatorMap : Component
{
    const float ahead = .66f; // the truck stands low: more road is seen before it, and an icon finds room behind it
    const float smallZoom = .32f, turnZoom = 1.1f, mostZoom = 2;
    const float elsewhere = 100; // metres
    const float apart = 60, back = 45, reach = 115, zoomsIn = 3; // on the map: from the truck to a trailer in sight, to the road beside him, to a turn; a second

    public static NavigatorMap? Instance => GameHost.Single<NavigatorMap>();

    volatile IReadOnlyList<MapPage>? pages;

    /// The small map itself.
    public MapView View { get; } = new MapView { IsTurning = true }.Untouchable().Looks(new Ui.Skin(new Paint()));
    public MapWork Work { get; set; } = MapWork.Navigator;
    /// North above, or the way that the truck looks.
    public bool IsNorthUp { get; set; }
    /// One for each region, by its map index. Empty for a moment at the start.
    public IReadOnlyList<MapPage> Pages => pages ?? [];
    /// Everything that puts an icon on the maps.
    public Group<MapMarker> Markers => Game.Of<MapMarkers>().All;
    /// The way that comes after the present target. Its end is where he is wanted then.
    public IReadOnlyList<Vector2> Onward { get; set; } = [];

    protected override void OnCreated() => Game.Assets.Background(() => pages = WorldMap.Pages);

    /// Gives a map all that the navigator knows: ground and roads, the way, and what lies on it.
    public void Fill(MapView view)
    {
        if (RoadNavigator.Instance is not { } navigator) return;
        if (pages != null) view.Pages = pages;
        view.Marks.Update(navigator, Markers, navigator.Icon == TargetIcon.Trailer ? Onward : []);
    }

    /// What maps that follow the truck show: more of what is near a trailer in sight, beside the road, in a yard, or where he must turn.
    public float Zoom { get; private set; } = smallZoom;

    protected override void OnLateUpdate()
    {
        if (Work == MapWork.Off || RoadNavigator.Instance is not { } navigator) return;
        bool isThere = navigator.FindPlayer(out var place, out float heading);
        float zoom = navigator.IsAtTrailer ? Math.Clamp(apart / Vector2.Distance(place, navigator.Target.Now!.Value), smallZoom, mostZoom)
            : navigator.WayBack is { } road ? Math.Clamp(back / Vector2.Distance(place, road), smallZoom, turnZoom)
            : navigator.IsInYard ? turnZoom
            : navigator is { HasRoute: true, Next: { Way: TurnWay.Left or TurnWay.Right } turn } ? Math.Clamp(reach / turn.Metres, smallZoom, turnZoom)
            : smallZoom;
        Zoom += (zoom - Zoom) * Math.Min(1, Clock.RealDelta * zoomsIn);
        bool isSeen = IsSeen;
        // it would begin with the land elsewhere, whose pictures take longest
        if (isThere && (isSeen || Vector2.Distance(View.Focus, place) > elsewhere)) (View.Focus, View.Turn, View.Eye, View.Zoom) = (place, IsNorthUp ? 0 : -heading, IsNorthUp ? .5f : ahead, Zoom);
        if (isSeen) Fill(View);
    }

    /// In the cab the screen has no small map: the dashboard has one.
    bool IsSeen
    {
        get
        {
            for (Node? part = View; part != null; part = part.Parent) if (!part.Visible) return false;
            return View.Canvas != null;
        }
    }
}
