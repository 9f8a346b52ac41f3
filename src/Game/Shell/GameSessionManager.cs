using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Shell;

/// Holds what one run of the game goes through menu and drive with: the chosen truck and the job boards.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class GameSessionManager : Component
{
    public static GameSessionManager? Instance => GameHost.Single<GameSessionManager>();

    public TruckData? ActiveTruck { get; private set; }
    public WorldJobsManager? WorldJobsManager { get; private set; }
    public QuickJobsManager? QuickJobsManager { get; private set; }

    public void SetActiveTruck(TruckData truck) => ActiveTruck = truck;
    public TruckData? GetActiveTruck() => ActiveTruck;

    protected override void OnStart()
    {
        WorldJobsManager = new(WorldJobSave.Load() ?? new());
        RefreshQuickJobs();
    }

    public void OnJobFinished() => RefreshQuickJobs();

    public void RefreshQuickJobs()
    {
        QuickJobsManager ??= new();
        if (PlayerDataManager.Instance?.PlayerData is { } player) QuickJobsManager.Evaluate(player);
        else Game.Log.Warn("[GameSessionManager] Cannot refresh quick jobs. PlayerData is missing.");
    }
}
