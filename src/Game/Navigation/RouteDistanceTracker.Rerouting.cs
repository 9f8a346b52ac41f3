using System.Globalization;

namespace Roadmirth.Game.Navigation;

/// What happens when the truck has left its route: another one from where it is, but less and less often when that changes
/// nothing.
public sealed partial class RouteDistanceTracker
{
    float offRouteTimer;
    double lastRerouteTime;
    int rerouteRepeatCount;
    Vector3? lastReroutePosition;

    public bool autoRerouteWhenOffRoute { get; init; } = true;
    /// Seconds.
    public float offRouteRerouteDelay { get; init; } = 2.5f;
    public float rerouteCooldown { get; init; } = 3;
    /// Metres.
    public float maxRerouteStartSearchDistance { get; init; } = 120;
    public float rerouteMinMove { get; init; } = 2;
    public int maxRerouteBackoffSteps { get; init; } = 2;

    void ForgetRerouting() => (offRouteTimer, lastRerouteTime, rerouteRepeatCount, lastReroutePosition) = (0, double.NegativeInfinity, 0, null);

    void RerouteIfLost(Vector3 truck)
    {
        if (!autoRerouteWhenOffRoute || !isOffRoute) { (offRouteTimer, rerouteRepeatCount, lastReroutePosition) = (0, 0, null); return; }
        offRouteTimer += Math.Max(updateInterval, .01f);
        double pause = rerouteCooldown * Math.Pow(2, Math.Min(rerouteRepeatCount, Math.Max(0, maxRerouteBackoffSteps)));
        if (offRouteTimer < offRouteRerouteDelay || Clock.Now - lastRerouteTime < pause) return;
        if (lastReroutePosition is { } before && Vector3.Distance(before, truck) < rerouteMinMove) return;
        (lastRerouteTime, lastReroutePosition) = (Clock.Now, truck);

        bool isFound = Reroute(out bool isSame);
        if (isFound) offRouteTimer = 0;
        rerouteRepeatCount = isFound && !isSame ? 0 : rerouteRepeatCount + 1;
    }

    /// From where the truck is now. False: nothing better is known, and the old way stays.
    [Command(Label = "Find the way anew")] public bool ForceRecalculateRoute() => Reroute(out _);

    bool Reroute(out bool isSame)
    {
        isSame = false;
        if (player == null || Goal == null) return Complain("Cannot reroute because player or destination is missing.");
        if (FindRoute(out float startDistance) is not { } route) return false;
        if (startDistance > maxRerouteStartSearchDistance) return Complain(string.Create(CultureInfo.InvariantCulture, $"Reroute failed. Closest usable start node is too far: {startDistance:F1}m."));
        isSame = route.Count == pathLength && route.Select((node, i) => currentPath[i] == node).All(same => same);
        Follow(route);
        if (isDebug) Game.Log.Info($"[RouteDistanceTracker] Rerouted. New path nodes: {route.Count}");
        return true;
    }

    bool Complain(string why)
    {
        if (isDebug) Game.Log.Warn($"[RouteDistanceTracker] {why}");
        return false;
    }
}
