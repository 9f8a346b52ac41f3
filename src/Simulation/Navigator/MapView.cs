namespace Roadmirth.Simulation;

/// A view of the world's map: its ground turns and zooms below roads, route and icons. Places are on the plan, as the world
/// root sees them. Maps read the same way in every language.
public sealed class MapView : Layer
{
    const float edge = 22;
    readonly List<MapPage> near = [];
    IReadOnlyList<Vector2> route = [], onward = [];

    public MapView()
    {
        this.Clip().Unmirrored().Looks(new Ui.Skin(new Paint { Fill = MapInk.Dark.Water }));
        AwaitPicture(() => IsWaiting);
    }

    /// Keys speak to whatever steers the map.
    public override bool TakesFocus => false;
    /// Filled by the navigator, for maps that he leads with.
    internal MapMarks Marks => field ??= new(this);

    public MapInk Inks { get; set => Change(ref field, value, Spoils.Picture); } = MapInk.Dark;
    public IReadOnlyList<MapPage> Pages { get; set => Change(ref field, value, Spoils.Picture); } = [];
    /// Without it there are only the roads.
    public bool ShowsGround { get; set => Change(ref field, value, Spoils.Picture); } = true;
    /// It turns with whoever looks at it: nothing on its ground stands upright.
    public bool IsTurning { get; init; }
    /// Another part shows the country below this one, with so many metres in a pixel. From afar that will do.
    public float MetresBelow { get; set; }
    bool IsFromAfar => Canvas is { } canvas && Zoom * canvas.PixelsPerUnit * MetresBelow is > 0 and < 1.15f;
    /// Some of the ground is still being painted.
    public bool IsWaiting { get; private set; }
    public Vector2 Focus { get; set => Change(ref field, value, Spoils.Picture); }
    /// Canvas units a metre.
    public float Zoom { get; set => Change(ref field, value, Spoils.Picture); } = .32f;
    /// The one that shows the whole country. 0 for maps that never do.
    public float LeastZoom { get; set; }
    /// Radians to the right; 0 has north above.
    public float Turn { get; set => Change(ref field, value, Spoils.Picture); }
    /// Where the focus lies, from the top.
    public float Eye { get; set => Change(ref field, value, Spoils.Picture); } = .5f;
    public float RoadWidth { get; set => Change(ref field, value, Spoils.Picture); } = 6;
    public float RouteWidth { get; init; } = 7;

    /// Trailer and goal stay at its edge while they are farther away. On a very small map they would cover the way there.
    public bool KeepsTargets { get; init; } = true;
    /// What words cover at its left, top, right and bottom: icons keep out of there.
    public Vector4 Covered { get; init; }

    /// What stands on it, beside it in the same layer: it hides no icon that is kept.
    public IReadOnlyList<Node> Signs { private get; set; } = [];

    /// The line to the target, and what comes after it. Call it again when points have changed.
    public void Show(IReadOnlyList<Vector2> line, IReadOnlyList<Vector2>? after = null)
    {
        (route, onward) = (line, after ?? []);
        Spoil(Spoils.Picture);
    }

    public MapMark? MarkOf(MapMarker marker) => Marks.Of(marker);

    // ---- Where is what ----

    Vector2 EyeAt => new(Place.Width / 2, Place.Height * Eye);

    /// From the plan to the part, counted from its upper left corner.
    public Vector2 OnMap(Vector2 place)
    {
        var way = new Vector2(place.X - Focus.X, Focus.Y - place.Y) * Zoom;
        var (sin, cos) = MathF.SinCos(Turn);
        return EyeAt + new Vector2(way.X * cos - way.Y * sin, way.X * sin + way.Y * cos);
    }

    /// The place on the plan that a point of the part shows.
    public Vector2 Under(Vector2 point)
    {
        var way = (point - EyeAt) / Zoom;
        var (sin, cos) = MathF.SinCos(-Turn);
        return Focus + new Vector2(way.X * cos - way.Y * sin, -(way.X * sin + way.Y * cos));
    }

    /// The place under this point stays there.
    public void ZoomAt(Vector2 point, float zoom)
    {
        var under = Under(point);
        Zoom = zoom;
        Focus += under - Under(point);
    }

    /// Puts an icon where it belongs; whatever left the map is hidden or kept at its edge.
    public void Put(MapMark mark)
    {
        const float fades = 8;
        Vector2 at = OnMap(mark.At) - mark.Foot, low = new(edge + Covered.X, edge + Covered.Y), high = Vector2.Max(low, new(Place.Width - edge - Covered.Z, Place.Height - edge - Covered.W));
        var inside = Vector2.Clamp(at, low, high);
        float leaves = Covered == default ? 2 * edge : fades;
        mark.Alpha = mark.IsKept ? 1 : Math.Clamp((leaves - Vector2.Distance(at, inside)) / fades, 0, 1);
        if (mark.IsKept) at = Keep(at, new(low.X, low.Y, high.X - low.X, high.Y - low.Y), mark.Wide / 2);
        mark.Shift = at - new Vector2(mark.Wide / 2);
    }

    /// On the way there from the truck, which is where it points: on the map, and before what stands on that.
    Vector2 Keep(Vector2 at, Rect box, float room)
    {
        var eye = EyeAt;
        at = box.Within(eye, at);
        foreach (var sign in Signs)
            if (sign is { Visible: true, Place: var place }) at = (place with { X = place.X - Place.X, Y = place.Y - Place.Y }).Grown(room).Before(eye, at);
        return at;
    }

    // ---- Drawing ----

    protected override void Draw(Pen pen)
    {
        var box = new Rect(0, 0, Place.Width, Place.Height);
        IsWaiting = false;
        var (middle, reach) = Seen;
        near.Clear();
        for (int i = 0; i < Pages.Count; i++) if (IsNear(Pages[i], middle, reach)) near.Add(Pages[i]);
        bool isBringing = false; // one new picture at a time
        foreach (var page in near)
        {
            if (!ShowsGround || IsFromAfar) break;
            if (GroundOf(page) is not { } ground || isBringing && !ground.IsShown) { IsWaiting = true; continue; }
            isBringing |= !ground.IsShown;
            ground.IsShown = true;
            float pixel = page.Metres / ground.Width;
            var focus = (middle - page.Corner) / pixel;
            pen.Window(ground, box, focus with { Y = ground.Height - focus.Y }, Zoom * pixel, Turn);
        }
        pen.Box(box, new() { Fill = Inks.Veil });
        foreach (var page in near) foreach (var line in page.Roads) Trace(pen, line, RoadWidth * 1.7f, Inks.Rim);
        foreach (var page in near) foreach (var line in page.Roads) Trace(pen, line, RoadWidth, Inks.Road);
        Trace(pen, onward, RouteWidth * 1.75f, Inks.RouteRim);
        Trace(pen, onward, RouteWidth, Inks.Onward);
        Trace(pen, route, RouteWidth * 1.75f, Inks.RouteRim);
        Trace(pen, route, RouteWidth, Inks.Route);
    }

    /// The middle of what it shows, and how far that reaches.
    (Vector2 Middle, float Reach) Seen => (Under(new(Place.Width / 2, Place.Height / 2)), new Vector2(Place.Width, Place.Height).Length() / 2 / Zoom);

    /// Regions fill it: nothing is seen of the land around the country.
    public bool IsFilled
    {
        get
        {
            if (!ShowsGround || IsFromAfar) return false;
            var (middle, reach) = Seen;
            float filled = middle.X - reach; // so far from the west, from where the pages come
            for (int i = 0; i < Pages.Count; i++) if (GoesOn(Pages[i], filled, middle.Y, reach) && GroundOf(Pages[i]) != null) filled = Pages[i].Corner.X + Pages[i].Metres;
            return filled > middle.X + reach;
        }
    }

    Picture? GroundOf(MapPage page) => IsTurning ? page.Plain : page.Picture;

    static bool GoesOn(MapPage page, float from, float middle, float reach) =>
        from >= page.Corner.X && from < page.Corner.X + page.Metres && MathF.Abs(middle - page.Corner.Y - page.Metres / 2) + reach < page.Metres / 2;

    static bool IsNear(MapPage page, Vector2 middle, float reach)
    {
        var nearest = Vector2.Clamp(middle, page.Corner, page.Corner + new Vector2(page.Metres));
        return Vector2.Distance(nearest, middle) < reach;
    }

    void Trace(Pen pen, IReadOnlyList<Vector2> line, float width, Color colour)
    {
        if (line.Count == 0) return;
        var from = OnMap(line[0]);
        for (int i = 1; i < line.Count; i++)
        {
            var to = OnMap(line[i]);
            var (low, high) = (Vector2.Min(from, to), Vector2.Max(from, to));
            if (low.X < Place.Width + width && high.X > -width && low.Y < Place.Height + width && high.Y > -width) pen.Line(from, to, width, colour);
            from = to;
        }
    }
}
