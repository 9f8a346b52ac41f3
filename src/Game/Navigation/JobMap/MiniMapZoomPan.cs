using Roadmirth.Simulation;

namespace Roadmirth.Game.Navigation;

/// Lets the player zoom the job map and push it about, within bounds. It counts in map units from the middle of the country.
public sealed class MiniMapZoomPan
{
    /// Metres in a unit.
    public const float Unit = 8;
    readonly MapView map;
    readonly Vector2 home;
    Vector2 grip;

    /// Home is the place on the plan where it begins.
    public MiniMapZoomPan(MapView map, Vector2 home = default)
    {
        (this.map, this.home) = (map, home);
        map.Pressed = point => grip = point;
        map.Dragged = point => { OnDrag(new(point.X - grip.X, grip.Y - point.Y)); grip = point; };
        map.Wheeled = OnScroll;
        ResetView();
    }

    /// Scale for each step of the wheel.
    public float zoomSpeed { get; init; } = .1f;
    public float minZoom { get; init; } = .75f;
    public float maxZoom { get; init; } = 3;
    public float startScale { get; init; } = 1;
    public Vector2 dragBoundsX { get; init; } = new(-1800, 1800);
    public Vector2 dragBoundsY { get; init; } = new(-800, 800);
    public float focusPadding { get; init; } = 80;
    /// Room for places that are all to be seen, padding included.
    public Vector2 focusReferenceSize { get; set; } = new(460);
    /// How far below the view's middle they lie.
    public float Below { get; set; }
    /// How much one sees: the map stays within the painted country, where that is large enough.
    public Vector2 View { get; set; }

    public float Scale { get; private set; }
    /// Where the middle of the country lies, from the middle of the view; upwards counts.
    public Vector2 Position { get; private set; }

    /// The place under the pointer stays there.
    public void OnScroll(Vector2 point, float steps)
    {
        map.ZoomAt(point, Math.Clamp(Scale + steps * zoomSpeed, minZoom, maxZoom) / Unit);
        Set(map.Zoom * Unit, -map.Focus * map.Zoom);
    }

    public void OnDrag(Vector2 moved) => Set(Scale, Position + moved);

    /// Places on the plan, all of them in view.
    public void FocusOnPoints(IReadOnlyList<Vector2> points)
    {
        if (points.Count == 0) return;
        Vector2 low = points.Aggregate(Vector2.Min), high = points.Aggregate(Vector2.Max), room = focusReferenceSize / ((high - low) / Unit + new Vector2(focusPadding));
        float scale = Math.Clamp(Math.Min(room.X, room.Y), minZoom, maxZoom);
        Set(scale, -(low + high) / 2 / Unit * scale - new Vector2(0, Below));
    }

    public void ResetView() => Set(startScale, -home / Unit * startScale);

    void Set(float scale, Vector2 position)
    {
        (Scale, Position) = (scale, new(Math.Clamp(position.X, dragBoundsX.X, dragBoundsX.Y), Math.Clamp(position.Y, dragBoundsY.X, dragBoundsY.Y)));
        var frame = new MapFrame(-Position / Scale * Unit, Scale / Unit);
        if (View != default) frame = frame.Within(-World.MapGround.CountryMetres / 2, World.MapGround.CountryMetres / 2, View);
        (map.Zoom, map.Focus, Position) = (frame.Zoom, frame.Focus, -frame.Focus * frame.Zoom);
    }
}
