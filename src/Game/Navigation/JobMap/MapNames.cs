/*
 * Writes town names over the job map and draws the pins at the ends of the route. Each Draw starts
 * with an empty list of taken rooms, enters the map's marks and the pins, then lets Write find a
 * free spot for one town after another. Every name written takes its own room, so the order of the
 * towns decides who stays. The pins are drawn last and lie on top; their places come from the
 * route drawer.
 */
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// Over the job map: the towns by name, and the pins of the route.
public sealed class MapNames(MapView map, MiniMapRouteDrawer route) : Drawn
{
    /// <summary>
    /// The tip lies at (20, 46) in a box of 48, which is what Draw shifts the box by to set it on
    /// the destination.
    /// </summary>
    const string drop = "M20 46S4 31 4 19a16 16 0 0 1 32 0c0 12-16 27-16 27z";
    static readonly Icon pinRim = new(drop, 48, 3), pin = new(drop, 48, 0), flag = new("M14.5 27V12.5M14.5 13h12l-3 4 3 4h-12", 48, 2.6f);
    static readonly Font font = new(15, 18, 700);
    /// Where two names overlap, that of the town with more work stays.
    static readonly (string Name, Vector2 At)[] towns = [.. RegionRecord.All.SelectMany(static region => region.Towns.Select(town => (Town: town, Region: region)))
        .OrderByDescending(static one => one.Region.Sites.Count(site => site.Town == one.Town.Name))
        .Select(static one => (one.Town.Name, one.Region.Placement.WorldPosition.At.Plan() + new Vector2((float)one.Town.X, (float)one.Town.Z)))];

    /// Where pins of their own don't name them.
    public bool HasTowns { get; init; } = true;

    /// By icons and other names.
    readonly List<Rect> taken = [];

    /// <summary>
    /// Rooms that only touch at an edge don't overlap.
    /// </summary>
    static bool Overlap(Rect a, Rect b) => a.X < b.X + b.Width && b.X < a.X + a.Width && a.Y < b.Y + b.Height && b.Y < a.Y + a.Height;

    bool IsTaken(Rect room)
    {
        foreach (var other in taken) if (Overlap(room, other)) return true;
        return false;
    }

    /// Below its town, or where else there is room. Without any the name stays away.
    void Write(Pen pen, string name, Vector2 town)
    {
        const float away = 16;
        var block = Typesetter.Set(new(name, font, float.PositiveInfinity, 1, false));
        var size = block.Size;
        // A town a little above the upper edge still counts, as its name is written below it.
        if (town.X < 0 || town.X > Place.Width || town.Y < -away || town.Y > Place.Height) return;
        // Tried in this order: below, above, right, left, further below. For a name of 60 by 18
        // the first offsets are (-30, 16) and (-30, -34).
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(-size.X / 2, away), new(-size.X / 2, -away - size.Y), new(away, -size.Y / 2), new(-away - size.X, -size.Y / 2), new(-size.X / 2, 2 * away)])
        {
            var at = town + corner;
            // The inner Max keeps the upper limit from falling under 8 on a narrow map, where
            // Clamp would throw.
            at.X = Math.Clamp(at.X, 8, Math.Max(8, Place.Width - size.X - 8)); // a name at the edge stays whole
            var room = new Rect(at.X, at.Y, size.X, size.Y);
            if (at.Y < 2 || at.Y + size.Y > Place.Height - 2 || IsTaken(room)) continue;
            taken.Add(room);
            // The rimmed dark text goes first, so that the light one covers all but its edge.
            pen.Text(block, at.X, at.Y, Look.Asphalt1, rim: 2.2f);
            pen.Text(block, at.X, at.Y, Look.Cream);
            return;
        }
    }

    protected override void Draw(Pen pen)
    {
        // Places on the map shift with zoom and focus, so nothing is kept from the last drawing.
        taken.Clear();
        foreach (var part in map.Children) if (part is MapMark { Visible: true, Alpha: > 0 } mark) taken.Add(mark.Box.Grown(-4));
        // A square of 24 around the start, a little more than the dot of 18 drawn there.
        if (route.OriginPin is { } start) taken.Add(new Rect(map.OnMap(start).X, map.OnMap(start).Y, 0, 0).Grown(12));
        if (route.DestinationPin is { } foot) taken.Add(new(map.OnMap(foot).X - 18, map.OnMap(foot).Y - 46, 36, 48));
        foreach (var (name, place) in HasTowns ? towns : []) Write(pen, name, map.OnMap(place));
        if (route.OriginPin is { } origin)
        {
            var at = map.OnMap(origin);
            pen.Box(new(at.X - 9, at.Y - 9, 18, 18), new() { Fill = Look.Cream, Radius = 9, Line = Look.Asphalt1, LineWidth = 4 });
        }
        // The drawer sets this only when its line is complete; until then the start stands alone.
        if (route.DestinationPin is not { } destination) return;
        var end = map.OnMap(destination);
        var box = new Rect(end.X - 20, end.Y - 46, 48, 48);
        pen.Icon(pinRim, box, Look.Asphalt1);
        pen.Icon(pin, box, Look.Road);
        pen.Icon(flag, box, Look.OnRoad);
    }
}
