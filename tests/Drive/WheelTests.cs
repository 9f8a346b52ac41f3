using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// On an open road with a load: who steers?
public sealed class WheelTests : WorldTest
{
    const string taken = "hint.wheel", offered = "hint.help", more = "hint.steady";
    const float reads = 15; // seconds

    /// Two jobs later a player read that his truck helps him less: he had only let a sign pass, and touched a key.
    [Theory, InlineData(2, 0, DrivingHelp.Light), InlineData(0, 1, DrivingHelp.ButTurns), InlineData(1, 1, DrivingHelp.ButTurns)]
    public void A_new_driver_is_asked_on_his_second_delivery_to_steer_and_does_so_once_he_has_tried_it(int steered, int tapped, DrivingHelp ends)
    {
        SaveSystem.SetBool("HasHeardOfLane", true);
        Menu();
        Go();
        TakeTrailer();
        Assert.Equal((DrivingHelp.ButTurns, null), RollOn());
        Deliver();
        Assert.Equal((DrivingHelp.ButTurns, taken), RollOn());
        Game.Run(reads);
        for (int i = 0; i < steered; i++) RollRound(holds: 20);
        for (int i = 0; i < tapped; i++) RollRound(holds: .2f);
        Assert.Equal(ends, Help);
        for (int i = 0; i < 2; i++) if (ends != DrivingHelp.Light) RollRound(holds: 20); // later he only steers along
        Assert.Equal(ends, Help);
        Deliver();
        Assert.Equal((ends, null), RollOn());
    }

    [Fact]
    public void Who_would_rather_be_driven_says_so_or_turns_off_the_road()
    {
        DriveWithTrailer();
        Deliver();
        Assert.Equal((DrivingHelp.ButTurns, taken), RollOn());
        Press(Scan.F);
        Game.Run(1);
        Assert.False(GameUiManager.Instance!.IsAlertShown("HintWheel"));
        GameUiManager.Instance.ShowAlert("HintWheel", reads);
        var yard = Layout.Whole[0].Record.Sites[0];
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(RoadNavigator.Instance!.WorldRoot!.ToWorld(Layout.Whole[0].Record.Placement.WorldPosition.At + yard.Middle), default);
        Game.Run(.5);
        Assert.False(GameUiManager.Instance.IsAlertShown("HintWheel"));
        Assert.Equal(DrivingHelp.ButTurns, Help);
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

    /// Round a bend, its key held for so many seconds, and on along the straight behind it.
    void RollRound(float holds)
    {
        const float quick = 15, most = 20; // m/s, seconds
        const int before = 40, round = 120, behind = 130; // metres
        var roads = RoadNetwork.Whole;
        var (link, from, _) = (from one in Enumerable.Range(0, roads.Count)
                               where roads[one] is { Kind: LinkKind.Lane, Twin: >= 0 }
                               from m in Enumerable.Range(0, Math.Max(0, (int)roads[one].Length - before - round - behind - 20) / 10).Select(static ten => ten * 10 + 10)
                               let turns = MathF.Abs(Bearing.Turn(roads[one].HeadingAt(m + before), roads[one].HeadingAt(m + before + round)))
                               let wavers = Enumerable.Range(0, before).Concat(Enumerable.Range(before + round, behind)).Max(metre => MathF.Abs(roads[one].BendAt(m + metre)))
                               let climbs = MathF.Abs(roads[one].HeightAt(m) - roads[one].HeightAt(m + before + round + behind))
                               where turns > .5f && climbs < 3
                               select (one, m, wavers)).MinBy(static found => found.wavers);
        var ground = Pave(link, from, out var at, out var along);
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(at, along);
        Game.Run(.5);
        for (float t = 0, straight = 0; t < most && straight < 3; t += .25f)
        {
            Truck.Launch(quick);
            int bend = RoadNavigator.Instance!.Bend;
            straight = bend == 0 && t > 4 ? straight + .25f : 0;
            foreach (var (side, key) in ((int, Scan)[])[(-1, Scan.A), (1, Scan.D)])
                if (bend == side && (holds -= .25f) > -.25f) Game.Input.Press(key); else Game.Input.Release(key);
            Game.Run(.25);
        }
        ground.Destroy();
    }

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
            if (GameUiManager.Instance!.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: var says } && says is taken or offered or more) told = says;
        }
        ground.Destroy();
        return (Help, told);
    }
}
