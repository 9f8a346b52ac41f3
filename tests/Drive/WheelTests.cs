using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// On an open road with a load: who steers?
public sealed class WheelTests : WorldTest
{
    const string taken = "hint.wheel", offered = "hint.help";

    [Fact]
    public void A_new_driver_steers_from_his_second_delivery_on_until_he_hands_the_wheel_back()
    {
        DriveWithTrailer();
        Assert.Equal((DrivingHelp.ButTurns, null), RollOn());
        Deliver();
        Assert.Equal((DrivingHelp.Light, taken), RollOn());
        Press(Scan.F);
        Game.Run(1);
        Assert.Equal(DrivingHelp.ButTurns, Help);
        Deliver();
        Assert.Equal((DrivingHelp.ButTurns, null), RollOn());
    }

    /// He has chosen his help before he could be handed the wheel; or he has long driven with it.
    [Theory, InlineData(0, DrivingHelp.Full, offered), InlineData(0, DrivingHelp.ButTurns, offered), InlineData(0, DrivingHelp.None, null), InlineData(12, null, offered)]
    public void Nobody_takes_his_help_from_who_has_chosen_it_or_is_used_to_it(int deliveries, DrivingHelp? chosen, string? reads)
    {
        Menu();
        PlayerDataManager.Instance!.PlayerData.missionsCompleted = deliveries;
        SaveSystem.SetInt("TurnsTaken", 3);
        if (chosen is { } help) Game.Find<SettingsUIManager>()!.SetDrivingHelp(help);
        Go();
        TakeTrailer();
        Deliver();
        Assert.Equal((chosen ?? DrivingHelp.ButTurns, reads), RollOn());
    }

    /// By so many steps from the usual help; the second only passes by.
    [Theory, InlineData(1, "hint.help.why"), InlineData(2, null)]
    public void Who_chooses_to_steer_himself_reads_what_is_his_now(int steps, string? reads)
    {
        Drive();
        Press(Scan.E, 2);
        for (int i = 0; i < steps; i++) HelpChoice.Next();
        Game.Run(3);
        Assert.Equal(reads, (GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
    }

    static DrivingHelp Help => (DrivingHelp)GameHost.Current.Find<SettingsManager>()!.Data!.laneKeeping;

    static void Deliver() => PlayerDataManager.Instance!.PlayerData.missionsCompleted++;

    /// Along a straight where nothing turns off: his help afterwards, and what he was told about it.
    (DrivingHelp, string?) RollOn()
    {
        const float quick = 15; // m/s
        const int before = 30, runs = 260; // metres, as far as he sees
        var roads = RoadNetwork.Whole;
        int link = Enumerable.Range(0, roads.Count).Where(one => roads[one] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > runs }).MinBy(one => Enumerable.Range(0, runs).Max(at => MathF.Abs(roads[one].BendAt(at))));
        var (start, heading) = (roads.PointAt(link, before), roads[link].HeadingAt(before));
        var at = RoadNavigator.Instance!.WorldRoot!.ToWorld(new(start.X, roads[link].HeightAt(before), start.Y));
        var ground = Game.Add(new Thing("Ground", new Box(600, 1, 600)) { Tag = new("Asphalt"), Position = at - new Vector3(0, .6f, 0) });
        RoadNavigator.Instance.Stop();
        string? told = null;
        for (int i = 0; i < 160 && told == null; i++) // after another lesson he isn't told at once
        {
            if (i % 40 == 0) Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(at, Turns.Of(0, heading * 180 / MathF.PI));
            Truck.Launch(quick);
            Game.Run(.25);
            if (GameUiManager.Instance!.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: var says } && says is taken or offered) told = says;
        }
        ground.Destroy();
        return (Help, told);
    }
}
