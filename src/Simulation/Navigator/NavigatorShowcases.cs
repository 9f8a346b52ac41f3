namespace Roadmirth.Simulation;

/// The navigator's map as drivers see it, small and in full, and lines in all their forms.
static class NavigatorShowcases
{
    [Showcase("map")]
    static Dictionary<string, Action<GameHost>> Maps => new()
    {
        ["driving"] = game => Drive(game, northUp: false),
        ["north up"] = game => Drive(game, northUp: true),
    };

    /// From the sawmill to the port, some way along.
    static void Drive(GameHost game, bool northUp)
    {
        foreach (var page in WorldMap.Pages.Take(2)) MapGround.PlainOf(page.Record).Wait();
        var roads = RoadNetwork.Whole;
        LanePlace Yard(string name) => new(Enumerable.Range(0, roads.Count).First(link => roads[link].Kind == LinkKind.Yard && roads[link].Road.Contains(name)), 20);
        var way = new List<int>();
        new RouteSearch(roads).Find(Yard("Northfield_Sawmill"), Yard("Saltmere_Port"), way, out _);
        int at = way[way.Count / 3];
        var (place, heading) = (roads.PointAt(at, 60), roads[at].HeadingAt(60));

        var navigator = game.Add(new RoadNavigator { Icon = TargetIcon.Destination });
        game.Add(new Thing("Truck", new NavigatorPlayer()) { Position = new(place.X, roads[at].HeightAt(60), place.Y), Angles = new(0, heading * 180 / MathF.PI, 0) });
        game.Add(new Thing("Pump", new MapMarker { Icon = "fuel", Ink = new(0xFF9A40) }) { Position = new(place.X + 130, 0, place.Y - 170) });
        var goal = roads.PointAt(way[^1], 10);
        navigator.SetTarget(new(goal.X, 0, goal.Y));

        var map = game.Add(new NavigatorMap { IsNorthUp = northUp });
        var canvas = new CanvasView();
        game.Add(new Thing("Canvas", canvas));
        canvas.Canvas.Open(new Frame(new Column(map.View.Height(184), JobLine(navigator)).Clip().Width(296).Looks(Look.Hud).Pin(start: 24, bottom: 24)));
    }

    static Node JobLine(RoadNavigator navigator) => new Row(12,
        new Text("Saltmere Port", Font.Strong).Grow(),
        new Text("", Font.Strong.Figures).In(Look.Road).Whole().Follow(navigator.Metres, (text, metres) => text.Words = $"{metres / 1000f:0.0} km")).Pad(18, 14, 18, 16);

    sealed class Frame : Screen
    {
        public Frame(Node content) => Content = new Layer(content);
    }

    [Showcase("lines")]
    static void Lines(GameHost game)
    {
        Vector2[] zigzag = [new(20, 90), new(80, 30), new(140, 90), new(200, 60), new(240, 100)];
        var rows = new Column(16f);
        foreach (var caps in Enum.GetValues<Ends>())
        {
            var row = new Row(16f);
            foreach (var joins in Enum.GetValues<Joins>()) row.Add(new Polyline { Points = zigzag, Thickness = 18, Caps = caps, Joins = joins, Ink = Look.Road }.Size(260, 120).Looks(Look.Card));
            rows.Add(row);
        }
        var canvas = new CanvasView();
        game.Add(new Thing("Canvas", canvas));
        canvas.Canvas.Open(new Frame(rows.Pin()));
    }
}
