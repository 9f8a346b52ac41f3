using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A beginner, soon after he has read that the truck keeps its lane.
public sealed class BendHintTests : WorldTest
{
    /// Who would rather not do so reads it no more on his later jobs.
    [Theory, InlineData(0, 1), InlineData(4, 0)]
    public void Before_his_first_bend_he_reads_once_that_he_can_steer_along(int before, int times)
    {
        SaveSystem.SetBool("HasHeardOfLane", true);
        Drive();
        SaveSystem.SetInt("HintBendLeft", before);
        Assert.Equal(times, CountAlong(DrivingHelp.Full, "hint.bend"));
    }

    /// The truck still carries his first ones, whoever steers. Who has long had some practice reads nothing.
    [Theory, InlineData(0, 1), InlineData(20, 0)]
    public void Who_steers_himself_reads_once_when_bends_are_his_own(int practised, int times)
    {
        Menu();
        SaveSystem.SetInt("BendsSteered", practised);
        Go();
        Assert.Equal(times, CountAlong(DrivingHelp.Light, "hint.own"));
    }

    /// How often he reads it on a region's first miles.
    int CountAlong(DrivingHelp help, string says)
    {
        const float quick = 15; // m/s
        Game.Find<SettingsUIManager>()!.SetDrivingHelp(help);
        var layout = Layout.Whole[0];
        var world = RoadNavigator.Instance!.WorldRoot!;
        int told = 0;
        bool isShown = false;
        for (int metres = 300; metres < 2300; metres += 100)
        {
            var (road, along) = RoadPilot.Place(layout, metres);
            var at = world.ToWorld(layout.Record.Placement.WorldPosition.At + road);
            var ground = Game.Add(new Thing("Ground", new Box(200, 1, 200)) { Tag = new("Asphalt"), Position = at - new Vector3(0, .6f, 0) });
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(at, along);
            RoadNavigator.Instance.Stop(); // else he'd read that his trailer lies behind him
            Game.Run(.5);
            for (int i = 0; i < 12; i++)
            {
                Truck.Launch(quick);
                Game.Run(.25);
                bool wasShown = isShown;
                isShown = GameUiManager.Instance!.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: var text } && text == says;
                if (isShown && !wasShown) told++;
            }
            ground.Destroy();
        }
        return told;
    }
}
