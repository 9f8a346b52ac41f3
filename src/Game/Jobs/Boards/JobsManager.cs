using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// Remembers whose board the player reads: one location's, or that of a town. Makes sure that jobs hang there.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class JobsManager : Component
{
    public static JobsManager? Instance => GameHost.Single<JobsManager>();

    /// One of the two, or none.
    public string? currentLocationID { get; private set; }
    public string? currentRegionID { get; private set; }

    public string? GetSelectedLocationID() => currentLocationID;
    public void SetCurrentLocationID(string? locationID) => (currentLocationID, currentRegionID) = (locationID, null);
    public void SetCurrentRegionID(string? regionID) => (currentLocationID, currentRegionID) = (null, regionID);

    public void SelectLocationAndOpenBoard(string? locationID)
    {
        if (string.IsNullOrWhiteSpace(locationID)) { Game.Log.Error("[JobsManager] Cannot open board from pin. locationID is null/empty."); return; }
        SetCurrentLocationID(locationID);
        SetLocationBoardData(locationID);
    }

    public void SelectRegionAndOpenBoard(string? regionID)
    {
        if (string.IsNullOrWhiteSpace(regionID)) { Game.Log.Error("[JobsManager] Cannot open region board from pin. regionID is null/empty."); return; }
        SetCurrentRegionID(regionID);
        SetRegionBoardData(regionID);
    }

    public void SetLocationBoardData(string? locationID)
    {
        if (string.IsNullOrWhiteSpace(locationID)) Game.Log.Error("[JobsManager] Cannot generate board. locationID is null/empty.");
        else if (GameSessionManager.Instance is { WorldJobsManager: { } boards } session)
            boards.GenerateJobsForLocation(locationID, session.QuickJobsManager?.CooldownManager, forceGenerateBoard: false, WorldJobsManager.TARGET_PROCEDURAL_JOBS_PER_LOCATION);
        else Game.Log.Error("[JobsManager] Cannot Load LocationBoard Data");
    }

    public void SetRegionBoardData(string? regionID)
    {
        if (string.IsNullOrWhiteSpace(regionID)) Game.Log.Error("[JobsManager] Cannot generate region board. regionID is null/empty.");
        else if (GameSessionManager.Instance is { WorldJobsManager: { } boards } session) boards.GenerateJobsForRegion(regionID, session.QuickJobsManager?.CooldownManager, forceGenerateBoard: false);
        else Game.Log.Error("[JobsManager] Cannot load region board data. GameSession is missing.");
    }

    /// For developers: the next look at a board finds new jobs.
    [Command("jobs.clear", "Takes all jobs off all boards", Label = "Clear all world jobs")]
    public void DebugClearAllWorldJobs()
    {
        if (GameSessionManager.Instance?.WorldJobsManager is not { } boards) { Game.Log.Error("[JobsManager] DebugClearAllWorldJobs failed. WorldJobs state is missing."); return; }
        boards.state.boards.Clear();
        WorldJobSave.Save(boards.state);
        SetCurrentLocationID(null);
        Game.Log.Info("[JobsManager] DEBUG: Cleared all generated world job boards.");
    }
}
