namespace Roadmirth.World;

/// One region on the map. Places are on the plan as the world root sees them, x east and z north.
public sealed class MapPage
{
    internal MapPage(Layout layout)
    {
        Record = layout.Record;
        var middle = Record.Placement.WorldPosition.At.Plan();
        Metres = (float)Record.SizeMetres;
        Corner = middle - new Vector2(Metres / 2);
        Roads = [.. layout.Record.Roads.Where(road => !road.IsYard).Select(road => Thin(layout.Roads[road.Id], middle))];
        Points = MapPoint.Of(layout);
    }

    public RegionRecord Record { get; }
    public int Index => Record.Placement.GpsMapIndex;
    public Vector2 Corner { get; }
    /// The length of each side in the world.
    public float Metres { get; }
    /// Null until it is painted, which begins in the background when somebody first asks.
    public Picture? Picture => MapGround.Of(Record) is { IsCompletedSuccessfully: true, Result: var ground } ? ground : null;
    /// The same for maps that turn.
    public Picture? Plain => MapGround.PlainOf(Record) is { IsCompletedSuccessfully: true, Result: var ground } ? ground : null;
    public Vector2[][] Roads { get; }
    public IReadOnlyList<MapPoint> Points { get; }

    static Vector2[] Thin(Curve curve, Vector2 middle) => [.. Stations(curve).Select(s => curve.At(s).Position.Plan() + middle)];

    /// The distances along a curve that its line on the map needs.
    internal static double[] Stations(Curve curve)
    {
        int steps = Math.Max(1, (int)(curve.Length / 3));
        var all = Enumerable.Range(0, steps + 1).Select(i => curve.Length * i / steps).ToArray();
        return [.. Thinning.Of([.. all.Select(s => curve.At(s).Position.Plan())], .8f).Select(i => all[i])];
    }
}

/// All pages from west to east, in one row.
public static class WorldMap
{
    static readonly Lazy<MapPage[]> pages = new(() => [.. Layout.Whole.Select(layout => new MapPage(layout))]);
    public static IReadOnlyList<MapPage> Pages => pages.Value;
}
