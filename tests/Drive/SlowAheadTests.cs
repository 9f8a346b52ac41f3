using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Behind a slow car, with a foot on the throttle.
public sealed class SlowAheadTests : WorldTest
{
    sealed class RedLight(Vector3 at, Vector3 ahead) : IHalt
    {
        public bool IsShut => true;
        public (Vector3 At, Vector3 Ahead) Lane => (at, ahead);
    }

    /// Metres to the other's middle. Who is slow himself has others at his tail, and before a red light everybody is.
    [Theory, InlineData(16, false, true), InlineData(-9, false, false), InlineData(16, true, false)]
    public void Who_stays_behind_somebody_slow_reads_when_he_can_overtake_and_one_touch_takes_him_past(float ahead, bool isRed, bool isTold)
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
        Game.Add(new Thing("Car", body, new Box(1.8f, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = Truck.Thing.ToWorld(new(0, 1, ahead)), Rotation = Truck.Thing.WorldRotation });
        body.Velocity = Truck.Thing.Forward * slow;
        if (isRed) Game.Of<Halts>().All.Add(new RedLight(Truck.Thing.ToWorld(new(0, 0, 140)), Truck.Thing.Forward));
        Game.Input.Press(Scan.W);
        Follow(5);
        Assert.Equal(isTold, GameUiManager.Instance!.DriverScreen.Sign.Top is GuideLine and not FirstMinutes);
        Press(Scan.A);
        Follow(1);
        Assert.True(!isTold || RoadNavigator.Instance!.IsPassing);

        void Follow(int seconds)
        {
            for (int i = 0; i < 2 * seconds; i++)
            {
                Truck.Launch(slow);
                Game.Run(.5);
            }
        }
    }
}
