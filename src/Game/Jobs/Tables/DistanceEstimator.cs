using System.Globalization;

namespace Roadmirth.Game.Jobs;

/// The one distance that all jobs count with: by road, measured in either direction.
public static class DistanceEstimator
{
    public const float MissingRouteFallbackKm = 1;

    sealed class State { public readonly HashSet<string> loggedMissingPairs = []; }

    public static bool TryEstimate(string? originLocationID, string? destinationLocationID, out float distanceKm)
    {
        distanceKm = 0;
        return RouteDistanceDatabase.Instance is { } table
            && (table.TryGetDistance(originLocationID, destinationLocationID, out distanceKm) || table.TryGetDistance(destinationLocationID, originLocationID, out distanceKm));
    }

    public static float Estimate(string originLocationID, string destinationLocationID)
    {
        if (TryEstimate(originLocationID, destinationLocationID, out float km)) return km;
        LogMissingRouteOnce(originLocationID, destinationLocationID, force: false);
        return MissingRouteFallbackKm;
    }

    public static void LogMissingRouteOnce(string originLocationID, string destinationLocationID, bool force)
    {
        if (!GameHost.State<State>().loggedMissingPairs.Add($"{originLocationID}->{destinationLocationID}") && !force) return;
        var log = GameHost.Current.Log;
        if (RouteDistanceDatabase.Instance == null)
            log.Error($"[DistanceEstimator] RouteDistanceDatabase.Instance is missing. Cannot estimate {originLocationID} -> {destinationLocationID}. Fallback 1 km will be used.");
        else
            log.Warn($"[DistanceEstimator] Missing route distance {originLocationID} -> {destinationLocationID}. Fallback 1 km will be used.\n"
                + $"Origin: {GetLocationDebug(originLocationID)}\nDestination: {GetLocationDebug(destinationLocationID)}\n"
                + "Fix: add this pair to RouteDistanceListSO or regenerate the route database from RoadAreaNodes.");
    }

    /// For developers.
    public static void DebugCheckDistance(string originLocationID, string destinationLocationID)
    {
        if (TryEstimate(originLocationID, destinationLocationID, out float km))
            GameHost.Current.Log.Info(string.Create(CultureInfo.InvariantCulture, $"[DistanceEstimator] FOUND {originLocationID} -> {destinationLocationID}: {km:0.##} km"));
        else LogMissingRouteOnce(originLocationID, destinationLocationID, force: true);
    }

    public static string GetLocationDebug(string? locationID)
    {
        if (string.IsNullOrWhiteSpace(locationID)) return "<empty>";
        if (LocationDatabase.Instance is not { } table) return $"{locationID} | LocationDatabase missing";
        return table.GetByID(locationID) is { } found
            ? $"{found.locationID} | region={found.regionID} | worldRegion={found.worldRegionID} | type={found.locationType}"
            : $"{locationID} | not found in LocationDatabase";
    }
}
