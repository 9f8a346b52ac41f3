using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// The whole country in one strip: the way of the chosen job, the player's truck, and a pin for each town.
public sealed class CountryMap : Layer
{
    /// Metres on the plan: all towns and yards with a little room around.
    static readonly Vector2 low, high;
    readonly MapView map = new MapView { RoadWidth = 2.5f, RouteWidth = 5 }.Looks(new Skin(new Paint()));
    readonly WorldJobLocationPin[] pins;
    readonly MapMark truck = MapMark.Truck();
    readonly JobPanelUI panel;

    public IEnumerable<string> Towns => pins.Select(static pin => pin.regionID);
    public JobMapUIController Routes { get; }
    /// From where his truck stood when the map was opened.
    public YardWays Ways { get; private set; } = new();

    static CountryMap()
    {
        const float room = 600;
        var yards = RegionRecord.All.SelectMany(region => region.Yards.Select(site => Plan(region, site.X, site.Z))).ToList();
        (low, high) = (yards.Aggregate(Vector2.Min) - new Vector2(room, room / 6), yards.Aggregate(Vector2.Max) + new Vector2(room, room / 6));
    }

    public CountryMap(JobPanelUI panel)
    {
        this.panel = panel;
        var drawer = new MiniMapRouteDrawer(map);
        Routes = new(drawer, null);
        pins = [.. from region in RegionRecord.All from town in region.Towns let at = Plan(region, town.X, town.Z) orderby at.X select new WorldJobLocationPin(panel, town.Id, at)];
        Add(new MapSurroundings(map));
        Add(map);
        Add(new MapNames(map, drawer) { HasTowns = false }.Untouchable());
        foreach (var pin in pins) Add(pin);
        Add(truck);
        Add(new Row(6, new Sign("star", 16), new Text(J.Special, Font.Small).Whole()).Pad(10, 0, 12, 0).Height(28).Looks(Look.Hud).Untouchable().Pin(start: 10, bottom: 10)
            .Poll(() => panel.Special.Count > 0, static (legend, isNeeded) => legend.Visible = isNeeded)); // beside a town's name it would say that one waits there
        this.Clip().Unmirrored().Looks(Look.Panel).Poll(() => (new Vector2(Place.Width, Place.Height), Ways), static (strip, now) => strip.Show(now.Item1));
        Routes.Await(map);
    }

    protected override void OnAttached() => Ways = new();

    /// All of it, whatever shape the strip has.
    void Show(Vector2 size)
    {
        (map.Zoom, map.Focus) = (Math.Min(size.X / (high - low).X, size.Y / (high - low).Y), (low + high) / 2);
        foreach (var pin in pins) Put(pin, pin.At);
        truck.Visible = Ways.Truck != null;
        if (Ways.Truck is { } place) Put(truck, place);
    }

    void Put(Node mark, Vector2 at) => mark.Placed(new(Share(at), Share(at), new(.5f), default, new(float.NaN)));

    /// From the lower left corner.
    Vector2 Share(Vector2 at) => map.OnMap(at) / new Vector2(Place.Width, Place.Height) is var share ? share with { Y = 1 - share.Y } : default;

    /// The town next to this one, to the east or to the west; from a yard's own board to the nearest.
    public void Turn(int by)
    {
        int at = Array.FindIndex(pins, static pin => pin.Chosen);
        if (at < 0) OpenNearest();
        else pins.ElementAtOrDefault(at + by)?.OnPinPressed();
    }

    public void OpenNearest()
    {
        string town = Ways.Town;
        if (Array.Find(pins, pin => pin.regionID == town) is not { } nearest) return;
        panel.FillTowns(but: nearest.regionID);
        nearest.OnPinPressed();
    }

    static Vector2 Plan(RegionRecord region, double x, double z) => region.Placement.WorldPosition.At.Plan() + new Vector2((float)x, (float)z);
}
