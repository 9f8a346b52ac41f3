using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// In the yard where his trailer waits, with his own truck.
public sealed class FetchTrailerTests : WorldJobTest
{
    static AlertScreen? Sign => GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen;

    /// His coupling so many metres to the right of the kingpin, and ahead of it.
    void Stand(float right, float ahead)
    {
        var pin = Trailer!.Get<VehicleController>()!.Kingpin!;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(Trailer.ToWorld(new(right, 0, pin.At.Z + ahead)) - Vector3.Transform(Truck.Hitch!.At with { Y = 0 }, Trailer.WorldRotation), Trailer.WorldRotation);
        Game.Run(1);
    }

    void Begin()
    {
        const string mill = "Area_Northfield_Sawmill";
        Drive();
        FirstMinutes.Skip();
        var yard = Yard(mill).GetTruckSpawnPoint()!;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(yard.WorldPosition, yard.WorldRotation);
        Assert.True(Jobs.StartWorldJob(new() { jobID = "x", cargoDetailID = "planks", cargoWeightTons = 9, payout = 1500, totalDistanceKm = 50, originLocationID = mill, destinationLocationID = "Area_Larkwood_Forest" }));
        RunUntil(() => Trailer != null && GamePlayManager.Instance!.IsJobActive);
        Press(Scan.E, 3);
        if (Truck.Brakes.Handbrake > .5f) Press(Scan.Space);
    }

    /// He was told to drive past it when it lay behind him already.
    [Fact]
    public void What_he_reads_of_his_trailer_follows_from_where_he_stands()
    {
        Begin();
        Stand(right: 6, ahead: -8);
        Assert.InRange(RunUntil(static () => Sign?.Message.Words.Text == "first.back"), 0, 8);
        Stand(right: 6, ahead: 4);
        Assert.Equal("hint.askew", Sign?.Message.Words.Text);
    }
}
