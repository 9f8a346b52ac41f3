namespace Roadmirth.Game.Jobs;

/// How far it is by road. A factor other than 1 stretches the measured way.
public sealed record RouteDistance(string originLocationID, string destinationLocationID, float distanceKm, float routeFactor = 1.15f);

/// The measured ways between all job locations. `tools/JobContent routes` writes the file anew after roads have moved.
[Content("jobs/routes.json", IsOne = true)]
public sealed record RouteDistanceListSO(RouteDistance[] routes);

/// Distances by their two ends, in the direction in which they were measured.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class RouteDistanceDatabase : Component
{
    Dictionary<string, float>? lookup;

    public static RouteDistanceDatabase? Instance => GameHost.Single<RouteDistanceDatabase>();

    public RouteDistanceListSO routes { get; init; } = Content.Only<RouteDistanceListSO>();
    public bool IsReady => lookup != null;
    public int RouteCount => lookup?.Count ?? 0;

    protected override void OnCreated() => RebuildLookup();

    /// The last entry of a pair counts.
    public void RebuildLookup()
    {
        lookup = new(StringComparer.OrdinalIgnoreCase);
        int skipped = 0;
        foreach (var route in routes.routes)
            if (string.IsNullOrWhiteSpace(route.originLocationID) || string.IsNullOrWhiteSpace(route.destinationLocationID)) skipped++;
            else lookup[MakeKey(route.originLocationID, route.destinationLocationID)] = Math.Max(route.distanceKm, 0) * Math.Max(route.routeFactor, .0001f);
        if (skipped > 0) Game.Log.Warn($"[RouteDistanceDatabase] Skipped {skipped} invalid route distance entries.");
    }

    public static string MakeKey(string? a, string? b) => $"{a?.Trim()}->{b?.Trim()}";

    public bool TryGetDistance(string? from, string? to, out float distanceKm)
    {
        distanceKm = 0;
        return !string.IsNullOrWhiteSpace(from) && !string.IsNullOrWhiteSpace(to) && lookup?.TryGetValue(MakeKey(from, to), out distanceKm) == true;
    }

    /// For developers.
    public void DebugCheckRouteDistance(string originLocationID, string destinationLocationID)
    {
        if (TryGetDistance(originLocationID, destinationLocationID, out float km))
            Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"[RouteDistanceDatabase] FOUND {originLocationID} -> {destinationLocationID}: {km:0.##} km"));
        else if (TryGetDistance(destinationLocationID, originLocationID, out km))
            Game.Log.Warn(string.Create(System.Globalization.CultureInfo.InvariantCulture,
                $"[RouteDistanceDatabase] Missing directed route {originLocationID} -> {destinationLocationID}, but reverse exists: {km:0.##} km"));
        else Game.Log.Error($"[RouteDistanceDatabase] MISSING route pair: {originLocationID} -> {destinationLocationID}");
    }
}
