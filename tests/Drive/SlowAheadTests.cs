using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Behind a slow car, with a foot on the throttle.
public sealed class SlowAheadTests : WorldTest
{
    [Fact]
    public void Who_stays_behind_somebody_slow_reads_that_he_can_overtake()
    {
        const float slow = 5.5f; // m/s
        Drive();
        Game.Find<Game.Drive.Driver>()!.Help = DrivingHelp.Full;
        var layout = Layout.Whole[0];
        var (road, along) = RoadPilot.Place(layout, 560);
        var at = RoadNavigator.Instance!.WorldRoot!.ToWorld(layout.Record.Placement.WorldPosition.At + road);
        Game.Add(new Thing("Ground", new Box(300, 1, 300)) { Tag = new("Asphalt"), Position = at - new Vector3(0, .6f, 0) });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(at, along);
        Game.Run(2);
        Press(Scan.E, 3);
        Press(Scan.Space);
        var body = new Body { IsKinematic = true };
        Game.Add(new Thing("Car", body, new Box(1.8f, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = Truck.Thing.ToWorld(new(0, 1, 20)), Rotation = Truck.Thing.WorldRotation });
        body.Velocity = Truck.Thing.Forward * slow;
        Truck.Launch(slow);
        Game.Input.Press(Scan.W);
        Game.Run(7);
        Assert.Equal("hint.overtake", (GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
    }
}
