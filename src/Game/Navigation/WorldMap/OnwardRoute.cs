using Roadmirth.Game.Drive;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Navigation;

/// While a job's trailer waits, the navigator leads to it. This tells the maps the way from there to the delivery.
public sealed class OnwardRoute : Component
{
    const float every = .25f, tolerance = .8f; // seconds; metres
    readonly List<Vector2> route = [];
    float since = every;
    (Vector2, Vector2)? known;

    protected override void OnUpdate()
    {
        if ((since += Clock.RealDelta) < every || NavigatorMap.Instance is not { } map || RoadNavigator.Instance is not { } navigator) return;
        since = 0;
        (Vector2 Trailer, Vector2 Goal)? ends = GamePlayManager.Instance is { } play && play.TryGetWaitingTrailerPosition(out var trailer) && play.TryGetDestinationPosition(out var goal)
            ? (navigator.ToPlan(trailer), navigator.ToPlan(goal)) : null;
        if (Near(ends, known)) return;
        known = ends;
        map.Onward = ends is var (from, to) ? Thin(Between(WorldRouteGraph.Whole, from, to, route)) : [];
    }

    static Vector2[] Thin(Vector2[] line) => line.Length > 0 ? [.. World.Thinning.Of(line, tolerance).Select(i => line[i])] : [];

    /// A trailer that settles on its feet is where it was, and so is everything after the world has moved.
    static bool Near((Vector2 A, Vector2 B)? one, (Vector2 A, Vector2 B)? other) =>
        one is var (a, b) && other is var (c, d) ? Vector2.Distance(a, c) < 1 && Vector2.Distance(b, d) < 1 : one == other;

    /// The whole way, both places included. Empty when none leads there.
    public static Vector2[] Between(WorldRouteGraph roads, Vector2 from, Vector2 to, List<Vector2> route) =>
        roads.TryFindRoute(roads.Nearest(from, out _, mainNetworkOnly: true), roads.Nearest(to, out _, mainNetworkOnly: true), route, out _) ? [from, .. route, to] : [];
}
