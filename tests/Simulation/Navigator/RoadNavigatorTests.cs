/*
 * Checks the navigator on the whole road network: its route, line and metres, the choice between
 * goals, its warning and the marks on its map. The constructor hangs a truck under a world root
 * that lies off the origin and gives that root to the navigator, so network places are local to
 * the root and have to go through it to become world places. The tests then set a target or move
 * the truck and let the game run before they read anything, because results appear only as the
 * game steps. The last test needs no game and walks the map pages alone.
 */
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class RoadNavigatorTests : GameTest
{
    static readonly RoadNetwork roads = RoadNetwork.Whole;
    readonly Thing root, truck;
    readonly RoadNavigator navigator;

    /// On the road from the sawmill, with the world moved as it is while somebody drives.
    public RoadNavigatorTests()
    {
        root = Game.Add(new Thing("World") { Position = new(4712, -113, -483) });
        // Last takes the highest numbered lane of that road over 200 m, so 20 m along it there is
        // still road ahead.
        int lane = Enumerable.Range(0, roads.Count).Last(link => roads[link] is { Road: "R1_MillRoad", Kind: LinkKind.Lane, Length: > 200 });
        var place = roads.PointAt(lane, 20);
        truck = new Thing("Truck", new NavigatorPlayer()) { Position = new(place.X, roads[lane].HeightAt(20), place.Y), Angles = new(0, roads[lane].HeadingAt(20) * 180 / MathF.PI, 0) };
        root.Add(truck);
        navigator = Game.Add(new RoadNavigator { WorldRoot = root });
    }

    /// <summary>
    /// A site's place is relative to its region, so the region's placement is added first and the
    /// root's own shift last. First throws where no site has that name.
    /// </summary>
    Vector3 PlaceOf(string road) => root.ToWorld(RegionRecord.All.SelectMany(region => region.Sites.Select(site => (site, region)))
        .Where(one => one.site.Id == road).Select(one => new Vector3((float)one.site.X, (float)one.site.Y, (float)one.site.Z) + one.region.Placement.WorldPosition.At).First());

    [Fact]
    public void The_way_stays_the_same_when_the_world_is_moved()
    {
        navigator.SetTarget(PlaceOf("Area_Saltmere_Port"));
        Game.Run(seconds: 2);
        Assert.InRange(navigator.Metres.Now, 2000, 9000);
        Assert.True(navigator.HasRoute);
        var (metres, line) = (navigator.Metres.Now, navigator.Line.ToArray());
        // This puts the truck at the world's origin while its place under the root stays as it
        // was; the navigator is told by Rebase straight after.
        root.Position -= truck.WorldPosition;
        navigator.Rebase(1, new(2, 3));
        Game.Run(seconds: 2);
        Assert.InRange(navigator.Metres.Now, metres - 1, metres + 1);
        // The line is compared without any correction for the move, so its points must not shift
        // with the root.
        Assert.True(Vector2.Distance(line[^1], navigator.Line[^1]) < .1f);
        navigator.Stop();
        Game.Run(seconds: 1);
        Assert.Equal((0, false), (navigator.Metres.Now, navigator.HasRoute));
    }

    [Fact]
    public void The_line_begins_at_the_truck_and_leads_on()
    {
        int lane = Enumerable.Range(0, roads.Count).Last(link => roads[link] is { Road: "R1_MillRoad", Kind: LinkKind.Lane, Length: > 200 });
        navigator.SetTarget(PlaceOf("Area_Saltmere_Port"));
        Game.Run(seconds: 1);
        // Eighty places from 20 to 178 m, each with a quarter of a second for the line to catch
        // up. The first piece of the line must point the way the lane runs, which a positive dot
        // product shows.
        for (float along = 20; along < 180; along += 2)
        {
            var (place, heading) = (roads.PointAt(lane, along), roads[lane].HeadingAt(along));
            (truck.Position, truck.Angles) = (new(place.X, roads[lane].HeightAt(along), place.Y), new(0, heading * 180 / MathF.PI, 0));
            Game.Run(seconds: .25);
            Assert.True(Vector2.Dot(navigator.Line[1] - navigator.Line[0], Bearing.Forward(heading)) > 0, $"leads back after {along} m");
        }
    }

    /// Of two trailers the one that lies nearer as the crow flies can be much farther by road.
    [Fact]
    public void The_nearest_is_the_one_that_is_reached_first()
    {
        Game.Run(seconds: .1);
        Thing On(int link)
        {
            var place = roads.PointAt(link, 30);
            return root.Add(new Thing("Goal") { Position = new(place.X, roads[link].HeightAt(30), place.Y) });
        }
        float Away(Thing goal) => Vector3.Distance(goal.WorldPosition, truck.WorldPosition);
        float Metres(Thing goal) => navigator.MetresTo(goal.WorldPosition)!.Value;
        // ToList matters: On adds a thing to the world, and the list is gone through twice below,
        // so a lazy query would make new goals the second time.
        var goals = Enumerable.Range(0, roads.Count).Where(link => roads[link] is { Kind: LinkKind.Lane, Length: > 60 }).Select(On).Where(goal => Away(goal) is > 200 and < 1500).ToList();
        // The greatest detour wins: 900 m by road to a goal 300 m away counts 3, and beats 1,000 m
        // to one 800 m away.
        var across = goals.MaxBy(goal => Metres(goal) / Away(goal))!;
        var along = goals.Where(goal => Away(goal) > Away(across) + 20).MinBy(Metres)!;
        // Without a clear gap by road the last check would prove little. There the wrong goal is
        // handed over first, so taking the first one fails too.
        Assert.True(Metres(across) > Metres(along) + 200);
        Assert.Equal(along, navigator.Nearest([across, along]));
    }

    /// Also when he is asked before he has read his map.
    [Theory, InlineData(0), InlineData(.1)]
    public void No_road_near_the_target_is_said_and_leaves_no_way(double after)
    {
        Game.Run(after);
        navigator.SetTarget(new(0, 0, 90000));
        Game.Run(seconds: 2);
        Assert.False(navigator.HasRoute);
        Assert.Contains(Game.Log.Warnings, text => text.Contains("no road near"));
    }

    [Fact]
    public void Markers_are_on_the_map_while_their_objects_are_active()
    {
        var map = Game.Add(new NavigatorMap());
        var canvas = new CanvasView();
        Game.Add(new Thing("Canvas", canvas));
        canvas.Canvas.Open(new Holder(map.View));
        var paw = new MapMarker { Icon = "paw" };
        var pet = new Thing("Pet", paw) { Active = false };
        // The pet has no position of its own, so it stands exactly where the truck does, and its
        // mark can be compared with the arrow's.
        truck.Add(pet);
        Game.Run(seconds: .1);
        Assert.Null(map.View.MarkOf(paw));
        pet.Active = true;
        Game.Run(seconds: .1);
        var icon = map.View.MarkOf(paw)!;
        Assert.Contains(icon, map.View.Children);
        // Relies on the arrow being the last mark among the children, also after the icon has
        // come.
        var arrow = map.View.Children.OfType<MapMark>().Last();
        Assert.Equal(arrow.Shift + new Vector2(2), icon.Shift); // they stand in one place, one is larger
        pet.Destroy();
        Game.Run(seconds: .1);
        Assert.DoesNotContain(icon, map.View.Children);
    }

    sealed class Holder : Screen
    {
        public Holder(Node map) => Content = new Layer(map.Size(300, 200).Pin());
    }

    /// Points of neighbouring pages count as one where they lie within 15 m of each other.
    [Fact]
    public void The_roads_of_all_pages_are_one_network()
    {
        var places = WorldMap.Pages.SelectMany(page => page.Points.Select(point => (point, point.Place.Plan(), page.Index))).ToArray();
        var reached = new HashSet<MapPoint> { places[0].point };
        var open = new Queue<(MapPoint Point, Vector2 At, int Page)>([places[0]]);
        // Finds a point's place and page again when it is reached through a connection.
        // ToDictionary throws if a point stands on two pages.
        var known = places.ToDictionary(place => place.point);
        while (open.TryDequeue(out var here))
            foreach (var next in here.Point.Connected.Concat(places.Where(place => place.Index != here.Page && Vector2.Distance(place.Item2, here.At) < 15).Select(place => place.point)))
                if (reached.Add(next)) open.Enqueue(known[next]);
        // The search began at one point, so equal counts mean that no point is cut off from it.
        Assert.Equal(places.Length, reached.Count);
    }
}
