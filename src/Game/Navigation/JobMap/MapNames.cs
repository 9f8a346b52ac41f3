using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// Over the job map: the towns by name, and the pins of the route.
public sealed class MapNames(MapView map, MiniMapRouteDrawer route) : Drawn
{
    const string drop = "M20 46S4 31 4 19a16 16 0 0 1 32 0c0 12-16 27-16 27z";
    static readonly Icon pinRim = new(drop, 48, 3), pin = new(drop, 48, 0), flag = new("M14.5 27V12.5M14.5 13h12l-3 4 3 4h-12", 48, 2.6f);
    static readonly Font font = new(15, 18, 700);
    static readonly (string Name, Vector2 At)[] towns =
        [.. RegionRecord.All.SelectMany(region => region.Towns.Select(town => (town.Name, region.Placement.WorldPosition.At.Plan() + new Vector2((float)town.X, (float)town.Z))))];

    /// Where pins of their own don't name them.
    public bool HasTowns { get; init; } = true;

    /// A name that a pin would stand on moves under its foot.
    Vector2 Below(Vector2? pin, Vector2 at, Vector2 size)
    {
        const float round = 12;
        if (pin is not { } place || map.OnMap(place) is var foot && (foot.X < at.X - round || foot.X > at.X + size.X + round || foot.Y < at.Y - round || foot.Y > at.Y + size.Y + round)) return at;
        return at with { Y = foot.Y + round };
    }

    protected override void Draw(Pen pen)
    {
        foreach (var (name, place) in HasTowns ? towns : [])
        {
            var block = Typesetter.Set(new(name, font, float.PositiveInfinity, 1, false));
            var at = map.OnMap(place) + new Vector2(-block.Size.X / 2, 16);
            if (at.X < -block.Size.X / 2 || at.X > Place.Width - block.Size.X / 2) continue;
            at.X = Math.Clamp(at.X, 8, Math.Max(8, Place.Width - block.Size.X - 8)); // a name at the edge stays whole
            at.Y = Below(route.OriginPin, Below(route.DestinationPin, at, block.Size), block.Size).Y;
            pen.Text(block, at.X, at.Y, Look.Asphalt1, rim: 1.5f);
            pen.Text(block, at.X, at.Y, Look.Cream);
        }
        if (route.OriginPin is { } origin)
        {
            var at = map.OnMap(origin);
            pen.Box(new(at.X - 9, at.Y - 9, 18, 18), new() { Fill = Look.Cream, Radius = 9, Line = Look.Asphalt1, LineWidth = 4 });
        }
        if (route.DestinationPin is not { } destination) return;
        var end = map.OnMap(destination);
        var box = new Rect(end.X - 20, end.Y - 46, 48, 48);
        pen.Icon(pinRim, box, Look.Asphalt1);
        pen.Icon(pin, box, Look.Road);
        pen.Icon(flag, box, Look.OnRoad);
    }
}
