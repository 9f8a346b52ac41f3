/*
 * Sends the navigator to a job location or to a marked spot, and releases it again. Both ways end
 * in TryApplyTarget, which asks GamePlayManager and puts the outcome in the status.
 * ActiveLocationId is what was asked for and ActiveTarget what was last accepted, so an id whose
 * destination isn't loaded can wait, and the listener from OnEnabled tries it again after a world
 * transition. A marked spot has no id and isn't retried.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Tools;

/// Hands the chosen place to the navigator, and takes it away again.
public sealed partial class GpsDestinationTestController
{
    /// <summary>
    /// Read anew at each use; null counts as not running.
    /// </summary>
    static GamePlayManager? gamePlayManager => GamePlayManager.Instance;

    /// <summary>
    /// Without a manager or a valid choice it returns before anything is changed. After that the id
    /// is kept even on failure, because the retry needs it.
    /// </summary>
    [Command(Label = "Lead there")]
    public bool ApplySelectedLocation()
    {
        if (gamePlayManager == null) { SetStatus(notRunning); return false; }
        if (!TryGetSelectedLocation(out var location)) return false;
        (ActiveLocationId, ActiveTarget) = (location.locationIDs, null);
        if (TryResolveAndApplyLocation()) return true;
        // LastStatus still holds the reason that the failed attempt has just written, so it stays
        // as the first line.
        SetStatus($"{LastStatus}\n'{ActiveLocationId}' is selected. It will be retried after the next world transition.");
        return false;
    }

    /// The place where the truck stands now, to be led back to later.
    [Command(Label = "Mark this place")]
    void Mark()
    {
        if (Vehicle.VehicleManager.Instance?.ActiveVehicle?.vehicle is not { } truck || WorldFrame.root is not { } world) { SetStatus(notRunning); return; }
        // One mark at a time. The old one goes only after the check above, so a failed try keeps
        // it.
        manualDestination?.Destroy();
        var mark = world.Add(new Thing("Marked place"));
        (mark.WorldPosition, manualDestination) = (truck.WorldPosition, mark);
        SetStatus("This place is marked.");
    }

    [Command(Label = "Lead to the mark")]
    public bool ApplyManualDestination()
    {
        if (gamePlayManager == null) SetStatus(notRunning);
        else if (manualDestination is not { } mark) SetStatus("Assign a Manual Destination Transform first.");
        else
        {
            // Emptied, or the next world transition would lead to the earlier location instead of
            // the mark.
            ActiveLocationId = "";
            return TryApplyTarget(mark, "manual destination");
        }
        return false;
    }

    /// <summary>
    /// Emptying the id also ends the retries after world transitions.
    /// </summary>
    [Command(Label = "Lead as usual")]
    public void ClearGpsTest()
    {
        (ActiveLocationId, ActiveTarget) = ("", null);
        gamePlayManager?.ClearDebugGpsDestination();
        SetStatus("GPS test target cleared.");
    }

    [Command(Label = "What is there?")]
    public void ValidateSelectedLocation()
    {
        if (!TryGetSelectedLocation(out var location)) return;
        var (id, isFront) = location;
        // The region can't be null here: without one there are no locations, and the check above
        // has returned.
        string report = $"Region: {SelectedRegion!.regionID} | GPS map index: {SelectedRegion.GpsMapIndex} | Location: {id} | Entry side: {Side(isFront)}";
        // A database that isn't there adds no line at all, while "missing" means that it is there
        // and doesn't know the id.
        if (LocationDatabase.Instance is { } locations) report += "\n" + (locations.GetByID(id) is { } entry ? $"Location database entry: {entry.regionName} ({entry.regionID})" : "Location database entry: missing");
        if (JobSpawnPointDatabase.Instance is { } spots) report += "\nLive destination handler: " + (spots.GetHandlerForArea(id)?.Thing.Name ?? "not loaded");
        SetStatus(report);
    }

    /// <summary>
    /// A blank id returns without a status, since this also runs after transitions when no test is
    /// active.
    /// </summary>
    bool TryResolveAndApplyLocation()
    {
        if (string.IsNullOrWhiteSpace(ActiveLocationId)) return false;
        if (JobSpawnPointDatabase.Instance is not { } spots) SetStatus("JobSpawnPointDatabase is not ready yet.");
        else if (spots.GetHandlerForArea(ActiveLocationId) is not { } handler) SetStatus($"Destination '{ActiveLocationId}' is not loaded in the current world yet.");
        else return TryApplyTarget(handler.Thing, $"{ActiveLocationId} ({handler.Thing.Name})");
        return false;
    }

    bool TryApplyTarget(Thing target, string description)
    {
        // Stays as the message when there is no manager, because the call is then skipped and sets
        // nothing.
        string message = "GamePlayManager is not ready yet.";
        bool isSet = gamePlayManager?.TrySetDebugGpsDestination(target, allowActiveJobOverride, out message) == true;
        // Only on success, so a refused target leaves the former one standing.
        if (isSet) ActiveTarget = target;
        SetStatus(isSet ? $"GPS test active: {description}. {message}" : message);
        return isSet;
    }
}
