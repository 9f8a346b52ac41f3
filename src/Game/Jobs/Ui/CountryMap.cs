using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// The whole country in one strip: the way of the chosen job, the player's truck, and in the menu a pin for each town.
public sealed class CountryMap : Layer
{
    /// Metres on the plan: all towns and yards with a little room around.
    static readonly Vector2 low, high;
    readonly MapView map = new MapView { RoadWidth = 2.5f, RouteWidth = 5 }.Looks(new Skin(new Paint()));
    readonly WorldJobLocationPin[] pins = [];
    readonly List<(Node Part, Vector2 At)> marks = [];
    readonly Vector2? truck;

    public JobMapUIController Routes { get; }

    static CountryMap()
    {
        const float room = 600;
        var yards = RegionRecord.All.SelectMany(region => region.Sites.Select(site => Plan(region, site.X, site.Z))).ToList();
        (low, high) = (yards.Aggregate(Vector2.Min) - new Vector2(room, room / 6), yards.Aggregate(Vector2.Max) + new Vector2(room, room / 6));
    }

    public CountryMap(JobPanelUI panel, bool hasPins)
    {
        var drawer = new MiniMapRouteDrawer(map);
        Routes = new(drawer, null);
        Add(new MapSurroundings(map));
        Add(map);
        Add(new MapNames(map, drawer) { HasTowns = !hasPins }.Untouchable());
        if (hasPins)
            pins = [.. from region in RegionRecord.All from town in region.Towns let at = Plan(region, town.X, town.Z) orderby at.X select new WorldJobLocationPin(panel, town.Id, at)];
        foreach (var pin in pins) Add(On(pin, pin.At));
        truck = hasPins ? TruckLocationSave.OnPlan() : null; // on the road he stands where the way begins
        if (truck is { } place) Add(On(MapMark.Truck(), place));
        this.Clip().Unmirrored().Looks(Look.Panel).Poll(() => new Vector2(Place.Width, Place.Height), static (strip, size) => strip.Show(size));
        Routes.Await(map);
    }

    /// All of it, whatever shape the strip has.
    void Show(Vector2 size)
    {
        (map.Zoom, map.Focus) = (Math.Min(size.X / (high - low).X, size.Y / (high - low).Y), (low + high) / 2);
        foreach (var (part, at) in marks) part.Placed(new(Share(at), Share(at), new(.5f), default, new(float.NaN)));
    }

    Node On(Node mark, Vector2 at)
    {
        marks.Add((mark, at));
        return mark;
    }

    /// From the lower left corner.
    Vector2 Share(Vector2 at) => map.OnMap(at) / new Vector2(Place.Width, Place.Height) is var share ? share with { Y = 1 - share.Y } : default;

    /// The town next to this one, to the east or to the west.
    public bool Turn(int by)
    {
        int at = Array.FindIndex(pins, pin => pin.Chosen) + by;
        if (at < 0 || at >= pins.Length) return pins.Length > 0;
        pins[at].OnPinPressed();
        return true;
    }

    /// The town with the yard next to his truck. Who has none begins where everybody does.
    public void OpenNearest()
    {
        var yards = from region in RegionRecord.All from site in region.Sites select (site.Town, At: Plan(region, site.X, site.Z));
        string town = truck is { } place ? yards.MinBy(yard => Vector2.Distance(place, yard.At)).Town : yards.First().Town;
        Array.Find(pins, pin => pin.regionID == town)?.OnPinPressed();
    }

    /// Metres by road from his truck to a yard. Null where it stands there, and until the roads are known.
    public float? WayTo(string? yard)
    {
        const float there = 100;
        if (truck is not { } from || yard == null || !JobMapRoads.Whole.IsCompletedSuccessfully) return null;
        var roads = WorldRouteGraph.Whole;
        int to = Enumerable.Range(0, roads.NodeCount).FirstOrDefault(node => roads.Point(node).Site == yard, -1);
        return roads.TryFindRoute(roads.Nearest(from, out _, mainNetworkOnly: true), to, [], out float metres) && metres > there ? metres : null;
    }

    static Vector2 Plan(RegionRecord region, double x, double z) => region.Placement.WorldPosition.At.Plan() + new Vector2((float)x, (float)z);
}
