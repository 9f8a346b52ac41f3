using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// On an open road with a load: who steers?
public sealed class WheelTests : WorldTest
{
    const string offered = "hint.help", more = "hint.steady";

    [Theory, InlineData(Scan.Enter, DrivingHelp.Steady, "hint.steady.why"), InlineData(Scan.Escape, DrivingHelp.ButTurns, "hint.turns.why")]
    public void A_new_driver_says_once_he_has_the_trailer_of_his_second_delivery_who_steers_from_now_on(Scan answer, DrivingHelp steers, string reads)
    {
        Drive();
        Deliver();
        TakeTrailer();
        Game.Run(2);
        Assert.True(IsAsked);
        Press(answer, 2);
        Assert.Equal((false, steers, reads), (IsAsked, Help, (GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text));
        Game.Run(2);
        Assert.False(IsAsked);
        Assert.Equal((steers, null), RollOn());
    }

    /// He reads what he has earned then, and the question was gone before he saw it.
    [Fact]
    public void Nobody_is_asked_at_the_end_of_his_first_delivery()
    {
        DriveWithTrailer();
        Deliver();
        Game.Run(2);
        Assert.False(IsAsked);
    }

    /// By then he knows the roads, and holding one key has grown dull.
    [Theory, InlineData(80, null, true), InlineData(60, null, false), InlineData(80, DrivingHelp.ButTurns, false)]
    public void Who_has_never_chosen_his_help_is_asked_once_more_after_some_hours(int hours, DrivingHelp? chosen, bool isAsked)
    {
        Menu();
        PlayerDataManager.Instance!.PlayerData.missionsCompleted = 12;
        SaveSystem.SetFloat("TimeOnJobs", hours * 60);
        if (chosen is { } help) Game.Find<SettingsUIManager>()!.SetDrivingHelp(help);
        Go();
        foreach (bool asks in (ReadOnlySpan<bool>)[isAsked, false])
        {
            TakeTrailer();
            Game.Run(2);
            Assert.Equal((asks, DrivingHelp.ButTurns), (IsAsked, Help));
            if (asks) Press(Scan.Escape, 2);
            Truck.Hitch!.Detach();
            Truck.Thing.WorldPosition += Truck.Thing.Forward * 30;
            Game.Run(1);
        }
    }

    static bool IsAsked => GameUiManager.Instance!.IsUIOpen("WhoSteers");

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

    /// With light help a key takes him round, however he holds it.
    [Theory, InlineData(8, more), InlineData(6, null)]
    public void Who_knows_bends_well_is_offered_to_have_them_to_himself(int steered, string? reads)
    {
        Menu();
        SaveSystem.SetInt("BendsSteered", steered);
        Game.Find<SettingsUIManager>()!.SetDrivingHelp(DrivingHelp.Light);
        Go();
        TakeTrailer();
        Deliver();
        Assert.Equal((DrivingHelp.Light, reads), RollOn());
        if (reads == null) return;
        Press(Scan.F);
        Game.Run(1);
        Assert.Equal(DrivingHelp.Steady, Help);
    }

    /// By so many steps from the usual help; the second only passes by.
    [Theory, InlineData(1, "hint.help.why"), InlineData(2, "hint.steady.why"), InlineData(3, null)]
    public void Who_chooses_to_steer_himself_reads_what_is_his_now(int steps, string? reads)
    {
        Drive();
        Press(Scan.E, 2);
        for (int i = 0; i < steps; i++) HelpChoice.Next();
        Game.Run(5);
        Assert.Equal(reads, (GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
    }

    static DrivingHelp Help => (DrivingHelp)GameHost.Current.Find<SettingsManager>()!.Data!.laneKeeping;

    static void Deliver() => PlayerDataManager.Instance!.PlayerData.missionsCompleted++;

    /// Flat ground around a lane, and nothing leads him anywhere.
    Thing Pave(int link, int metre, out Vector3 at, out Quaternion along)
    {
        var (lane, start) = (RoadNetwork.Whole[link], RoadNetwork.Whole.PointAt(link, metre));
        (at, along) = (RoadNavigator.Instance!.WorldRoot!.ToWorld(new(start.X, lane.HeightAt(metre), start.Y)), Turns.Of(0, lane.HeadingAt(metre) * 180 / MathF.PI));
        RoadNavigator.Instance.Stop();
        return Game.Add(new Thing("Ground", new Box(900, 1, 900)) { Tag = new("Asphalt"), Position = at - new Vector3(0, .6f, 0) });
    }

    /// Along a straight where nothing turns off: his help afterwards, and what he was told about it.
    (DrivingHelp, string?) RollOn()
    {
        const float quick = 15; // m/s
        const int before = 30, runs = 260; // metres, as far as he sees
        var roads = RoadNetwork.Whole;
        int link = Enumerable.Range(0, roads.Count).Where(one => roads[one] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > runs }).MinBy(one => Enumerable.Range(0, runs).Max(at => MathF.Abs(roads[one].BendAt(at))));
        var ground = Pave(link, before, out var at, out var along);
        string? told = null;
        for (int i = 0; i < 160 && told == null; i++) // after another lesson he isn't told at once
        {
            if (i % 40 == 0) Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(at, along);
            Truck.Launch(quick);
            Game.Run(.25);
            if (GameUiManager.Instance!.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: var says } && says is offered or more) told = says;
        }
        ground.Destroy();
        return (Help, told);
    }
}
