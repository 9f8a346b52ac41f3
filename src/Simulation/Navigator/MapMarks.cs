namespace Roadmirth.Simulation;

/// What lies on one map: truck, trailer, goal and the icons of all markers. Every map of the navigator shows the same.
sealed class MapMarks
{
    readonly MapView view;
    readonly MapMark trailer = new("trailer", Look.Road), goal = MapMark.Goal();
    readonly Roster<MapMarker, MapMark> icons = new();
    (IReadOnlyList<Vector2>? Line, IReadOnlyList<Vector2>? Onward, int Edition) shown;
    int round;

    public MapMarks(MapView view)
    {
        this.view = view;
        foreach (var mark in new[] { trailer, goal, Truck }) view.Add(mark);
    }

    public MapMark Truck { get; } = MapMark.Truck();
    public MapMark? Of(MapMarker marker) => icons[marker];

    public void Update(RoadNavigator navigator, Group<MapMarker> markers, IReadOnlyList<Vector2> onward)
    {
        Truck.Visible = navigator.FindPlayer(out var place, out float heading);
        (Truck.At, Truck.Rotation, Truck.Ink) = (place, heading + view.Turn, view.Inks.Truck);
        view.Put(Truck);
        PutTargets(navigator, onward);
        PutIcons(navigator, markers);
        var line = navigator.IsAtTrailer ? [] : navigator.Line;
        if (shown == (line, onward, navigator.Edition) && !view.IsWaiting) return;
        shown = (line, onward, navigator.Edition);
        view.Show(line, onward);
    }

    /// While a trailer waits, the goal is where it will be wanted.
    void PutTargets(RoadNavigator navigator, IReadOnlyList<Vector2> onward)
    {
        var target = navigator.Target.Now;
        bool isTrailer = navigator.Icon == TargetIcon.Trailer;
        Put(trailer, isTrailer ? target : null);
        (trailer.IsKept, goal.IsKept) = (view.KeepsTargets, view.KeepsTargets && !isTrailer);
        Put(goal, !isTrailer ? target : onward.Count > 0 ? onward[^1] : null);
    }

    void Put(MapMark mark, Vector2? at)
    {
        mark.Visible = at != null;
        if (at is not { } place) return;
        mark.At = place;
        view.Put(mark);
    }

    void PutIcons(RoadNavigator navigator, Group<MapMarker> markers)
    {
        const float wide = 40; // pixels
        Vector2? last = null;
        round++;
        foreach (var marker in markers)
        {
            if (!icons.TryGet(marker, out var mark))
            {
                view.Add(icons[marker] = mark = new(marker.Icon, marker.Ink, marker.IsUrgent));
                mark.IsOnTop = !marker.IsOnTop; // it takes its place below
            }
            if (mark.IsOnTop != marker.IsOnTop) (mark.IsOnTop, mark.ChildOrder) = (marker.IsOnTop, (marker.IsOnTop ? Truck : trailer).ChildOrder);
            (mark.IconName, mark.IsFull) = (marker.Icon, marker.IsFull);
            (mark.At, mark.Seen) = (navigator.ToPlan(marker.Thing.WorldPosition), round);
            mark.Visible = view.Zoom >= view.LeastZoom * marker.FromZoom;
            view.Put(mark);
            if (!marker.IsOnTop || !mark.Visible) continue;
            // a pet waits beside a bed: both are shown
            if (last is { } other && Vector2.Distance(mark.Shift, other) < wide / 2) mark.Shift += new Vector2(wide, 0);
            last = mark.Shift;
        }
        for (int i = view.Children.Count - 1; i >= 0; i--)
        {
            if (view.Children[i] is not MapMark mark || mark.Seen >= round) continue;
            view.Remove(mark);
            foreach (var (marker, icon) in icons) if (icon == mark) { icons.Remove(marker); break; }
        }
    }
}
