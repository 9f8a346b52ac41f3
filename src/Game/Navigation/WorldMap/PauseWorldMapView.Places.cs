/*
 * Lets the player choose a place on the pause map and be led there. Taps, arrow keys and ShowPlace
 * all end in the one chosen marker, which the pop-up, the highlight and the GPS button read. Press
 * answers zooming, switching and closing wherever the focus is, while Take gets arrows and Accept
 * only when the map itself has it. ShowChosen runs at each late update, so that highlight and
 * pop-up follow the map as it moves.
 */
using Roadmirth.Simulation;

namespace Roadmirth.Game.Navigation;

/// Places on the map: one is chosen with keys or by a tap, and its pop-up leads there.
public sealed partial class PauseWorldMapView
{
    const float tapReach = 33, keyZoom = 1.5f, follows = .3f, inside = 90; // canvas units; a press of the key; seconds; from the edge where the map follows
    /// <summary>
    /// Reads as null once the marker is no longer alive, so each use has to check it.
    /// </summary>
    MapMarker? chosen { get => field?.IfAlive; set; }

    public required MapGps Gps { get; init; }
    /// The place that keys speak to, or whose pop-up is open.
    public MapMarker? SelectedPoi => chosen;

    /// All that can be chosen at this zoom.
    IEnumerable<MapMarker> Pois => NavigatorMap.Instance is { } map ? map.Markers.Where(marker => marker.Title != null && Map.MarkOf(marker) is { Visible: true }) : [];

    Vector2 PlaceOf(MapMarker marker) => RoadNavigator.Instance?.ToPlan(marker.Thing.WorldPosition) ?? default;

    /// <summary>
    /// Needs marks on the map already, hence the late update that OnPauseOpened runs first. Null
    /// when the player isn't found or no place is visible.
    /// </summary>
    void ChooseNearest() =>
        chosen = RoadNavigator.Instance is { } navigator && navigator.FindPlayer(out var here, out _) ? Pois.MinBy(marker => Vector2.Distance(PlaceOf(marker), here)) : null;

    /// As if he had tapped the one with this id.
    public void ShowPlace(string id) { if (Pois.FirstOrDefault(marker => marker.MapId == id) is { } place) ShowPopup(place); }

    void OnMapClick(Vector2 point)
    {
        // A tap on empty land closes the pop-up but keeps the choice, and arrows go on from there.
        if (FindPoiAt(point) is { } place) ShowPopup(place);
        else HidePopup();
    }

    MapMarker? FindPoiAt(Vector2 point)
    {
        // Measured on the canvas, so the reach is the same for a finger at any zoom: 33 units are
        // 66 metres at zoom .5 and 165 at .2.
        var nearest = Pois.MinBy(marker => Vector2.Distance(Map.OnMap(PlaceOf(marker)), point));
        return nearest != null && Vector2.Distance(Map.OnMap(PlaceOf(nearest)), point) <= tapReach ? nearest : null;
    }

    // ---- The pop-up ----

    void ShowPopup(MapMarker place)
    {
        // Set first, because ShowChosen below reads it to light the marker and to place the pop-up
        // at once.
        chosen = place;
        Popup.Open(place.Title!.Value, place.Kind, PlaceForSale.At(place.MapId), MapGps.MayLead(place));
        ShowChosen();
    }

    void HidePopup()
    {
        if (!Popup.Visible) return;
        // Asked before the pop-up hides. The map takes the focus back only if it was inside;
        // elsewhere it stays.
        bool hadFocus = Popup.Canvas?.Focus?.IsInside(Popup) == true;
        Popup.Visible = false;
        if (hadFocus) Popup.Canvas!.Focus = area;
    }

    void OnSetGps() => Try("setting the GPS", () =>
    {
        if (chosen is not { } place) return;
        if (Gps.Lead(place)) HidePopup();
        else Popup.Refuse();
    });

    void ShowChosen()
    {
        bool isLit = Popup.Visible || View.Canvas is { Keyboard: true } canvas && canvas.Focus == area;
        // Goes through all markers, so that the one chosen before loses its highlight.
        if (NavigatorMap.Instance is { } map) foreach (var marker in map.Markers) Map.MarkOf(marker)?.Chosen = isLit && marker == chosen;
        if (!Popup.Visible) return;
        // While the map glides, a mark may be out of sight for a moment, so the pop-up closes only
        // once the map rests.
        if (chosen is { } place && Map.MarkOf(place) is { Visible: true, Alpha: > 0 }) Popup.Stand(Map.OnMap(PlaceOf(place)), Size);
        else if (gliding >= 1) HidePopup();
    }

    // ---- Keys ----

    /// What the map answers wherever the focus is.
    public bool Press(Key key)
    {
        if (isBroken) return false;
        switch (key)
        {
            case Key.Extra: OnToggle(); return true;
            case Key.TabLeft or Key.TabRight:
                var goal = Goal;
                var about = chosen is { } place ? PlaceOf(place) : goal.Focus;
                // Starts from where the map is going, so quick presses add up: .2 becomes .3, then
                // .45. The zoom is bounded before About uses it; otherwise the map would slide
                // sideways at the limit, though it couldn't zoom any further.
                Glide(goal.About(about, Bound(goal with { Zoom = key == Key.TabLeft ? goal.Zoom / keyZoom : goal.Zoom * keyZoom }).Zoom), follows);
                return true;
            case Key.Back when Popup.Visible: HidePopup(); return true;
            default: return false;
        }
    }

    bool Take(Key key)
    {
        if (isBroken) return false;
        if (key == Key.Accept && chosen is { } place) { Try("opening a place", () => ShowPopup(place)); return true; }
        if (Next(key) is not { } next) return false; // on to the buttons
        chosen = next;
        var goal = Goal;
        var at = (PlaceOf(next) - goal.Focus) * goal.Zoom;
        // Measured from the frame where the map will come to rest. On a map 1000 units wide, a
        // place more than 410 from the middle makes it glide there.
        if (MathF.Abs(at.X) > Size.X / 2 - inside || MathF.Abs(at.Y) > Size.Y / 2 - inside) Glide(goal with { Focus = PlaceOf(next) }, follows);
        return true;
    }

    /// The nearest place in the direction of an arrow.
    MapMarker? Next(Key key)
    {
        // Up is plus Y, as north is above. Other keys give no direction and so no place.
        var way = key switch { Key.Up => Vector2.UnitY, Key.Down => -Vector2.UnitY, Key.Left => -Vector2.UnitX, Key.Right => Vector2.UnitX, _ => default };
        if (way == default) return null;
        var here = chosen is { } place ? PlaceOf(place) : Map.Focus;
        return Pois.Where(marker => marker != chosen && Cost(marker) < float.MaxValue).MinBy(Cost);

        // Distance ahead plus twice the distance aside. For Right, a place at (100, 40) costs 180
        // and loses to one at (150, 0), which costs 150; one at (100, 160) is left out, as 160
        // isn't below 1.5 times 100.
        float Cost(MapMarker marker)
        {
            var off = PlaceOf(marker) - here;
            float ahead = Vector2.Dot(off, way), beside = MathF.Abs(off.X * way.Y - off.Y * way.X);
            return ahead > 0 && beside < 1.5f * ahead ? ahead + 2 * beside : float.MaxValue;
        }
    }

    /// Has the focus for all places.
    sealed class Field : Layer
    {
        readonly PauseWorldMapView owner;
        public Field(PauseWorldMapView owner, params ReadOnlySpan<Node?> parts) : base(parts) => this.owner = owner;
        public override bool TakesFocus => true;
        protected override bool RingsFocus => false;
        /// <summary>
        /// While a button inside has the focus, arrows and Accept don't change the choice.
        /// </summary>
        public override bool Take(Key key) => Canvas!.Focus == this && owner.Take(key);
    }
}
