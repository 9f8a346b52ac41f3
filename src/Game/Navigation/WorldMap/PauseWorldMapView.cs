using Roadmirth.Game.Jobs;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Navigation;

/// The map of the pause. It shows the region where the player is or the whole country, with all places that he can be led to,
/// and glides from the one to the other. He drags and zooms it as he likes.
public sealed partial class PauseWorldMapView : Component
{
    const float closest = .85f, glides = .5f, rim = 120, beyond = 2300; // canvas units a metre; seconds; metres of land beside the country, above and below it
    const float thinRoad = 2.6f, wideRoad = 6;

    readonly Field area;
    readonly MapHand hand;
    MapFrame from, to;
    float gliding = 1;
    bool isFramed, isBroken;

    public PauseWorldMapView(Live<string>? distanceLeft = null)
    {
        Map = new MapView { RouteWidth = 6 }.Looks(new Skin(new Paint())); // the land goes on around it
        hand = new(Map) { Zoomed = ZoomBy, Moved = LetGo };
        Map.Clicked = () => Try("tapping a map icon", () => OnMapClick(hand.PressedAt));
        Popup = new(OnSetGps, HidePopup);
        ToggleButton = new Button(M.World, OnToggle, "map").Ghost();
        JobPanel = new ActiveJobUI(distanceLeft).Looks(Look.Hud);
        area = new(this, new MapSurroundings(Map).Poll(static () => MapSurroundings.Ground.IsCompletedSuccessfully, static (land, isPainted) => land.Visible = isPainted),
            Map, new MapNames(Map, new(Map)).Untouchable(), ToggleButton.Pin(start: 48, top: 20), Popup);
        Enabled = false;
    }

    /// The part that a screen shows.
    public Layer View => area;
    public MapView Map { get; }
    public Button ToggleButton { get; }
    public PlacePopup Popup { get; }
    /// Beside the map, where it hides no place.
    public ActiveJobUI JobPanel { get; }
    /// The whole country, not the region.
    public bool IsShown { get; private set; }

    Vector2 Size => new(Map.Place.Width, Map.Place.Height);
    static IReadOnlyList<World.MapPage> Pages => NavigatorMap.Instance?.Pages ?? [];
    static Vector2 Low => Pages[0].Corner;
    static Vector2 High => Pages[^1].Corner + new Vector2(Pages[^1].Metres);

    public void OnPauseOpened() => Try("opening the pause menu", () =>
    {
        SetShown(false);
        (isFramed, gliding, Enabled) = (false, 1, true);
        OnLateUpdate();
        ChooseNearest();
    });

    public void OnPauseClosed() => Try("closing the pause menu", () =>
    {
        HidePopup();
        Enabled = false;
    });

    public void OnToggle() => Try("switching the map", () =>
    {
        SetShown(!IsShown);
        if (Pages.Count > 0) Glide(IsShown ? Country : Region, glides);
    });

    void SetShown(bool whole)
    {
        IsShown = whole;
        HidePopup();
        ToggleButton.Words = whole ? M.Area : M.World;
    }

    // ---- What is seen ----

    MapFrame Country => MapFrame.Around(Low - new Vector2(rim), High + new Vector2(rim), Size);

    MapFrame Region
    {
        get
        {
            var page = Pages[Math.Clamp(RoadNavigator.Instance?.MapIndex ?? 0, 0, Pages.Count - 1)];
            return Bound(MapFrame.Around(page.Corner, page.Corner + new Vector2(page.Metres), Size));
        }
    }

    /// Where the map goes, or is.
    MapFrame Goal => gliding < 1 ? to : new(Map.Focus, Map.Zoom);

    MapFrame Bound(MapFrame frame) => (frame with { Zoom = Math.Clamp(frame.Zoom, Country.Zoom, Math.Max(closest, Country.Zoom)) }).Within(Low - new Vector2(rim, beyond), High + new Vector2(rim, beyond), Size);

    void Glide(MapFrame goal, float seconds)
    {
        (from, to, gliding) = (new(Map.Focus, Map.Zoom), Bound(goal), Map.Canvas is { ReducedMotion: true } ? 1 : 0);
        glideSeconds = seconds;
        if (gliding >= 1) See(to);
    }

    float glideSeconds = glides;

    /// By hand: from now on the map stays as he has put it.
    void LetGo() => (isFramed, gliding) = (true, 1);

    void ZoomBy(Vector2 point, float factor)
    {
        LetGo();
        var here = new MapFrame(Map.Focus, Map.Zoom);
        See(Bound(here.About(Map.Under(point), Bound(here with { Zoom = here.Zoom * factor }).Zoom)));
    }

    void See(MapFrame frame) => (Map.Focus, Map.Zoom) = (frame.Focus, frame.Zoom);

    protected override void OnLateUpdate()
    {
        if (Map.Canvas == null || NavigatorMap.Instance is not { Pages.Count: > 0 } navigator || Size.X < 1) return;
        if (gliding < 1)
        {
            gliding = Math.Min(1, gliding + Clock.RealDelta / glideSeconds);
            See(from.Towards(to, Ease.Smooth(gliding)));
            isFramed |= gliding >= 1;
        }
        else See(isFramed ? Bound(new(Map.Focus, Map.Zoom)) : IsShown ? Country : Region); // the window may have got another size
        Map.LeastZoom = Country.Zoom;
        Map.RoadWidth = Math.Clamp(wideRoad * MathF.Sqrt(Map.Zoom / .35f), thinRoad, wideRoad);
        navigator.Fill(Map);
        Try("refreshing the markers", ShowChosen);
    }

    // ---- Trouble ----

    /// The region's map works on, whatever happens to the rest.
    internal void Try(string what, Action act)
    {
        if (isBroken) return;
        try { act(); }
        catch (Exception mistake)
        {
            Game.Log.Error($"[PauseWorldMapView] Problem while {what}, the world map is switched off: {mistake}");
            (isBroken, IsShown, isFramed, gliding, chosen) = (true, false, false, 1, null);
            (ToggleButton.Visible, Popup.Visible) = (false, false);
        }
    }
}
