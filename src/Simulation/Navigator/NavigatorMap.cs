namespace Roadmirth.Simulation;

public enum MapWork { Off = 0, Navigator = 1 }

/// The map that follows the player: small in a corner, or in full for a menu. Whoever shows it puts `View` on his canvas.
[Single(Second.Replaces)]
public sealed class NavigatorMap : Component
{
    const float ahead = .7f; // the truck stands low: more road is seen before it
    const float smallZoom = .32f, mostZoom = 2, leastZoom = .05f, wheelStep = 1.15f;
    const float apart = 60, zoomsIn = 3; // from the truck to a trailer in sight; a second

    public static NavigatorMap? Instance => GameHost.Single<NavigatorMap>();

    readonly MapMark trailer = new("trailer", Look.Road) { IsKept = true }, destination = new("flag", Look.Road) { IsKept = true };
    volatile IReadOnlyList<MapPage>? pages;
    Vector2 grip;
    int shown = -1;
    bool isHeld;

    public NavigatorMap()
    {
        foreach (var mark in new[] { trailer, destination, PlayerIcon }) View.Add(mark);
        View.Pressed = point => grip = View.Under(point);
        View.Dragged = Drag;
        View.Wheeled = (_, steps) => ZoomBy(MathF.Pow(wheelStep, Math.Clamp(steps, -3, 3)));
        View.TakesInput = false;
    }

    /// The map itself. It takes the pointer only while `TakesInput` says so.
    public MapView View { get; } = new();
    public MapWork Work { get; set; } = MapWork.Navigator;
    /// North above, or the way that the truck looks.
    public bool IsNorthUp { get; set; }
    /// Added to the player's heading when his icon is drawn, in degrees.
    public float PlayerIconAngle { get; set; }
    public MapMark PlayerIcon { get; } = MapMark.Truck();
    /// The icons of all markers that are shown now.
    public Roster<MapMarker, MapMark> IconsOnMap { get; } = new();
    /// One for each region, by its map index. Empty for a moment at the start.
    public IReadOnlyList<MapPage> Pages => pages ?? [];

    /// Shows the whole region with north above; it may be dragged and zoomed.
    public bool IsFull
    {
        get;
        set
        {
            (field, isHeld) = (value, false);
            if (!value) View.Zoom = smallZoom;
        }
    }

    protected override void OnCreated() => Game.Assets.Background(() => pages = WorldMap.Pages);

    public void ZoomBy(float factor)
    {
        if (IsFull) (View.Zoom, isHeld) = (Math.Clamp(View.Zoom * factor, leastZoom, mostZoom), true);
    }

    void Drag(Vector2 point)
    {
        if (!IsFull) return;
        View.Focus += grip - View.Under(point);
        isHeld = true;
    }

    protected override void OnLateUpdate()
    {
        if (Work == MapWork.Off || View.Canvas == null || RoadNavigator.Instance is not { } navigator) return;
        if (pages != null && View.Pages != pages) View.Pages = pages;
        bool isThere = navigator.FindPlayer(out var place, out float heading);
        if (IsFull) ShowRegion(navigator.MapIndex);
        else if (isThere)
        {
            (View.Focus, View.Turn, View.Eye) = (place, IsNorthUp ? 0 : -heading, IsNorthUp ? .5f : ahead);
            float zoom = navigator.IsAtTrailer ? Math.Clamp(apart / Vector2.Distance(place, navigator.Target.Now!.Value), smallZoom, mostZoom) : smallZoom;
            View.Zoom += (zoom - View.Zoom) * Math.Min(1, Clock.RealDelta * zoomsIn);
        }
        PlayerIcon.Visible = isThere;
        (PlayerIcon.At, PlayerIcon.Rotation) = (place, heading + View.Turn + PlayerIconAngle * MathF.PI / 180);
        View.Put(PlayerIcon);
        ShowTarget(navigator);
        ShowMarkers(navigator);
        if (shown == navigator.Edition && navigator.Target.Now != null && !View.IsWaiting) return;
        shown = navigator.Edition;
        View.Show(navigator.IsAtTrailer ? [] : navigator.Line);
    }

    void ShowRegion(int index)
    {
        (View.Turn, View.Eye) = (0, .5f);
        if (isHeld || index < 0 || index >= Pages.Count) return;
        var page = Pages[index];
        View.Zoom = MathF.Min(View.Place.Width, View.Place.Height) / page.Metres;
        // beside it the neighbours, not the end of the world
        float half = View.Place.Width / 2 / View.Zoom, west = Pages.Min(one => one.Corner.X) + half, east = Pages.Max(one => one.Corner.X + one.Metres) - half;
        var middle = page.Corner + new Vector2(page.Metres / 2);
        View.Focus = west < east ? middle with { X = Math.Clamp(middle.X, west, east) } : middle;
    }

    void ShowTarget(RoadNavigator navigator)
    {
        var target = navigator.Target.Now;
        trailer.Visible = target != null && navigator.Icon == TargetIcon.Trailer;
        destination.Visible = target != null && navigator.Icon == TargetIcon.Destination;
        if (target is not { } at) return;
        var mark = trailer.Visible ? trailer : destination;
        mark.At = at;
        View.Put(mark);
    }

    void ShowMarkers(RoadNavigator navigator)
    {
        foreach (var marker in Game.Of<MapMarkers>().All)
        {
            if (!IconsOnMap.TryGet(marker, out var mark))
            {
                IconsOnMap[marker] = mark = new(marker.Icon, marker.Ink);
                View.Add(mark);
                PlayerIcon.ChildOrder = int.MaxValue;
            }
            (mark.At, mark.Seen) = (navigator.ToPlan(marker.Thing.WorldPosition), Clock.Frame);
            View.Put(mark);
        }
        for (int i = View.Children.Count - 1; i >= 0; i--)
        {
            if (View.Children[i] is not MapMark mark || mark.Seen >= Clock.Frame) continue;
            View.Remove(mark);
            foreach (var (marker, icon) in IconsOnMap) if (icon == mark) { IconsOnMap.Remove(marker); break; }
        }
    }
}
