/*
 * Looks up a hand-drawn route between two areas, works out where its end pins stand on the map's
 * rectangle and has the drawer draw the line. ShowRoute leads: Find asks the database, the two
 * conversions turn the ends into pin places, and the way points go to the drawer in the plan's own
 * coordinates. The ends are kept between calls, as they serve again when no route is found.
 */
using System.Globalization;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Navigation;

/// Shows a route that was drawn by hand, with a pin at each end.
public sealed class MiniMapRouteUI : Component
{
    public required MapView mapRect { get; init; }
    public required MiniMapRouteDrawer routeDrawer { get; init; }
    public RouteDatabase? routeDatabase { get => field.IfAlive; init; }
    /// The range that way points count in, from this corner of the plan.
    public Vector2 worldMapSize { get; init; } = new(1000, 1000);
    public Vector2 worldMapCorner { get; init; }

    /// The ends of the last route.
    public Vector2 originMapPos { get; private set; }
    public Vector2 destinationMapPos { get; private set; }
    /// Where their pins stand on the map's rectangle.
    public Vector2 originPin { get; private set; }
    public Vector2 destinationPin { get; private set; }

    public void ShowRoute(string originAreaID, string destinationAreaID)
    {
        var route = Find(originAreaID, destinationAreaID);
        // Matches from two points on. Otherwise the ends of the last route stay, both zero before
        // the first one.
        if (route is [var first, .., var last]) (originMapPos, destinationMapPos) = (first, last);
        var (origin, destination) = (NormalizeMapPos(originMapPos), NormalizeMapPos(destinationMapPos));
        (originPin, destinationPin) = (NormalizedToMapPosition(origin), NormalizedToMapPosition(destination));
        Game.Log.Info(string.Create(CultureInfo.InvariantCulture, $"Normalized Origin: {origin} | UI Pos: {originPin}"));
        Game.Log.Info(string.Create(CultureInfo.InvariantCulture, $"Normalized Destination: {destination} | UI Pos: {destinationPin}"));
        // Without a route this is a straight line between the kept ends. The corner is added here
        // only: the pins are fractions of the range, which begins at zero.
        routeDrawer.DrawUILine([.. (route ?? [originMapPos, destinationMapPos]).Select(point => worldMapCorner + point)]);
    }

    IReadOnlyList<Vector2>? Find(string origin, string destination)
    {
        if (routeDatabase is not { } routes) { Game.Log.Error("RouteDatabase is not assigned."); return null; }
        var route = routes.GetRoute(origin, destination);
        if (route == null) Game.Log.Warn($"No route found for {origin} to {destination}");
        return route;
    }

    /// <summary>
    /// A place outside the range lands on its edge: with a range of 1000 by 1000, (250, 1200)
    /// becomes (0.25, 1).
    /// </summary>
    public Vector2 NormalizeMapPos(Vector2 position) => Vector2.Clamp(position / worldMapSize, Vector2.Zero, Vector2.One);
    /// <summary>
    /// On a rectangle 400 wide and 200 high, (0.25, 1) becomes (100, 200). The map's zoom and focus
    /// don't enter into it.
    /// </summary>
    public Vector2 NormalizedToMapPosition(Vector2 normalized) => normalized * new Vector2(mapRect.Place.Width, mapRect.Place.Height);
}
