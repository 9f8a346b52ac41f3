using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// With one's own truck among boards and yards.
public abstract class WorldJobTest : WorldTest
{
    protected static JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    protected Thing? Trailer => Game.Find<TrailerSpawner>()!.CurrentTrailer;
    protected static TrailerLoadAndDelivery Yard(string id) => JobSpawnPointDatabase.Instance!.GetHandlerForArea(id)!;
    protected static JobBoardScreen Screen => (JobBoardScreen)GameUiManager.Instance!.JobPanelUI!;
    protected static int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney - QuestPay;

    protected void Halt(string site)
    {
        var board = Yard(site).JobLoader!;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(board.WorldPosition, board.WorldRotation);
        Game.Run(1);
    }

    /// From board to board of one region, whatever hangs there.
    protected static void Post(string from, string to, string id, int pay)
    {
        var boards = GameSessionManager.Instance!.WorldJobsManager!;
        boards.GenerateJobsForLocation(from, null!, true, 0);
        boards.state.GetBoard(from)!.jobs.Add(new()
        {
            jobID = id, jobTitle = "Planks Delivery", originLocationID = from, destinationLocationID = to, originLocationName = from, destinationLocationName = to,
            cargoDetailID = "planks", cargoDisplayName = "Planks", cargoType = CargoType.Planks, cargoWeightTons = 12, totalDistanceKm = 76, payout = pay,
        });
    }
}
