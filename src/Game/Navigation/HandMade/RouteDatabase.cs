namespace Roadmirth.Game.Navigation;

/// Between two areas.
public readonly record struct RouteKey(string originID, string destinationID);

/// Its way points run from the origin on, or back to it.
public sealed record RouteEntry(string originID, string destinationID, Vector2[] uiWaypoints, bool isReversedRoute = false)
{
    public RouteKey Key => new(originID, destinationID);
}

/// Routes that were drawn by hand, for places where the roads' own graph says nothing.
public sealed class RouteDatabase : Component
{
    [Content("jobs/drawn-routes.json", IsOne = true)]
    sealed record Drawn(RouteEntry[] Routes);

    public IReadOnlyList<RouteEntry> allRoutes { get; init; } = Content.Only<Drawn>().Routes;

    /// From origin to destination; null when nobody has drawn it.
    public IReadOnlyList<Vector2>? GetRoute(string origin, string destination) =>
        allRoutes.FirstOrDefault(route => route.Key == new RouteKey(origin, destination)) is not { } found ? null : found.isReversedRoute ? [.. found.uiWaypoints.Reverse()] : found.uiWaypoints;
}
