namespace Roadmirth.Game.Jobs;

/// Finds the spots of a job location by its id.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class JobSpawnPointDatabase : Component
{
    readonly Roster<string, TrailerLoadAndDelivery> jobLoadAndDeliveryHandlers = new();

    public static JobSpawnPointDatabase? Instance => GameHost.Single<JobSpawnPointDatabase>();

    /// The first one of an id counts.
    public void RegisterTrailerHandler(string areaID, TrailerLoadAndDelivery handler)
    {
        if (jobLoadAndDeliveryHandlers[areaID] == null) jobLoadAndDeliveryHandlers[areaID] = handler;
    }

    /// Each takes away only itself.
    public void UnregisterTrailerHandler(string areaID, TrailerLoadAndDelivery handler)
    {
        if (jobLoadAndDeliveryHandlers[areaID] == handler) jobLoadAndDeliveryHandlers.Remove(areaID);
    }

    public TrailerLoadAndDelivery? GetHandlerForArea(string areaID)
    {
        if (string.IsNullOrEmpty(areaID)) { Game.Log.Error("Tried to get Job Handler with empty AreaID"); return null; }
        if (jobLoadAndDeliveryHandlers[areaID] is { } handler) return handler;
        Game.Log.Warn($"No Job Load/Delivery handler found for area: {areaID}");
        return null;
    }
}
