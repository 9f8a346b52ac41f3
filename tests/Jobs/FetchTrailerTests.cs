using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// In the yard where his trailer waits, with his own truck.
public sealed class FetchTrailerTests : WorldJobTest
{
    static AlertScreen? Sign => GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen;

    /// His coupling so many metres to the right of the kingpin, and ahead of it.
    void Stand(float right, float ahead, float turned = 0)
    {
        var (pin, heading) = (Trailer!.Get<VehicleController>()!.Kingpin!, Trailer.WorldRotation * Turns.Of(0, turned));
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(Trailer.ToWorld(new(right, 0, pin.At.Z + ahead)) - Vector3.Transform(Truck.Hitch!.At with { Y = 0 }, heading), heading);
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
        Stand(right: 6, ahead: -1, turned: 150); // on his way round; the words had changed to and fro
        Assert.Equal("hint.askew", Sign?.Message.Words.Text);
    }

    /// Many trucks begin there. He read that there was no way through, and the tow service called.
    [Theory, InlineData(DrivingHelp.Full, "hint.on"), InlineData(DrivingHelp.ButTurns, "hint.on.road")]
    public void Who_backs_up_against_the_fence_before_his_trailer_reads_that_he_has_to_drive_on(DrivingHelp help, string says)
    {
        const float room = 1; // metres
        Begin();
        Game.Find<Roadmirth.Game.Drive.Driver>()!.Help = help;
        Game.Add(new Thing("Fence", new Box(8, 3, .2f)) { Tag = World.Tags.Wall, Position = Truck.Thing.ToWorld(new(0, 1.5f, Truck.Bounds.Min.Z - room)), Rotation = Truck.Thing.WorldRotation });
        var reads = new HashSet<string?>();
        Game.Input.Press(Scan.S);
        for (int i = 0; i < 14; i++, Game.Run(1)) reads.Add(Sign?.Title.Words.Text);
        Assert.Contains(says, reads);
        Assert.DoesNotContain("hint.blocked", reads);
        Assert.DoesNotContain("recovery.alert", reads);
    }

    /// He got out to pet a dog, and was told beside his truck to drive on.
    [Fact]
    public void What_his_truck_waits_for_he_reads_at_the_wheel_and_not_beside_it()
    {
        const string mayDrive = "hint.on";
        Begin();
        Game.Find<Roadmirth.Game.Drive.Driver>()!.Help = DrivingHelp.Full;
        Stand(right: 0, ahead: 3);
        Game.Input.Press(Scan.S);
        Assert.InRange(RunUntil(static () => Sign?.Title.Words.Text == mayDrive), 0, 20);
        Game.Input.Release(Scan.S);
        Press(Scan.Enter);
        Game.Run(.2);
        Assert.Null(Sign?.Title.Words.Text);
        Press(Scan.Enter);
        Assert.InRange(RunUntil(static () => Sign?.Title.Words.Text == mayDrive), 0, 10);
    }

    /// On his first job it stood there for six seconds, and kept the guide from saying that he had it.
    [Fact]
    public void Who_rolls_under_his_trailer_is_no_longer_told_to_back_up_further()
    {
        const string further = "hint.almost";
        Begin();
        Stand(right: 0, ahead: 1.5f);
        SaveSystem.SetInt(OnboardingManager.StartFirstMissionTutorialKey, 1);
        Press(Scan.S, .2);
        Assert.InRange(RunUntil(static () => Sign?.Title.Words.Text == further), 0, 5);
        Truck.Thing.WorldPosition -= Truck.Thing.Forward * 1.2f;
        Assert.InRange(RunUntil(() => Truck.Hitch!.IsAttached), 0, 2);
        Game.Run(.2);
        Assert.NotEqual(further, Sign?.Title.Words.Text);
    }
}
