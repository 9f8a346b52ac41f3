using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Bars of checks and tolls, and who gets past them.
public sealed class PostTests : GameTest
{
    static readonly Tag player = VehicleFactory.Player, trailer = VehicleFactory.Trailer;
    readonly BarrierArm arm;
    readonly Barrier barrier;
    readonly Thing truck, behind;

    public PostTests()
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Papers", new CheckpostController { ui = new() }));
        var view = new ModelView(Works.Get("checkpost"));
        Game.Add(new Thing("Post", view, arm = new BarrierArm(view, view.Model.Joint("BarrierArm_R")), barrier = new Barrier { barrierArm = arm }));
        (truck, behind) = (Part("Truck", player, -30), Part("Trailer", trailer, -40));
    }

    Thing Part(string name, Tag tag, float z) => Game.Add(new Thing(name, new Body { IsKinematic = true }, new Box(2.5f, 3, 8)) { Tag = tag, Position = new(50, 1.5f, z) });

    static Thing Zone(Component mind, float from, float to) => new("Zone", mind, new Box(6, 5, to - from) { Centre = new(0, 2, (from + to) / 2), IsTrigger = true }) { Position = new(50, 0, 0) };

    /// The rig moves to where its truck's middle is at z.
    void Drive(float z, double seconds = .2)
    {
        (truck.Position, behind.Position) = (new(50, 1.5f, z), new(50, 1.5f, z - 9));
        Game.Run(seconds);
    }

    [Fact]
    public void Who_changes_lanes_while_his_papers_are_read_is_asked_there_too()
    {
        CheckpostSystem first = new(), second = new() { barrierLeft = barrier, isWaitingAllowed = true };
        Game.Add(new Thing("Lanes", first, second));
        var papers = CheckpostController.Instance!;
        papers.RegisterCheckpoint(first);
        papers.OnVerifyClicked();
        papers.RegisterCheckpoint(second);
        Game.Run(5);
        Assert.False(barrier.isOpen);
        papers.OnVerifyClicked();
        Game.Run(5);
        Assert.True(barrier.isOpen);
    }

    /// Whose lane was meant he sees too late: what was checked in one is good in both.
    [Fact]
    public void Papers_are_good_for_both_lanes_and_asked_once()
    {
        CheckpostSystem first = new() { isWaitingAllowed = true }, second = new() { barrierLeft = barrier, isWaitingAllowed = true, beside = first };
        first.beside = second;
        Game.Add(new Thing("Lane", first));
        Game.Add(Zone(second, -9, 7));
        var asks = new CheckpostTrigger { checkpointSystem = second };
        Game.Add(Zone(asks, -26, 2));
        var papers = CheckpostController.Instance!;
        papers.RegisterCheckpoint(first);
        papers.OnVerifyClicked();
        Game.Run(5);
        Assert.True(barrier.isOpen);
        Drive(-6);
        Assert.Null(papers.activeCheckpost);
        Drive(40);
        Assert.Equal((false, false), (first.IsOpen, second.IsOpen));
    }

    [Fact]
    public void Who_turns_round_before_the_open_bar_finds_it_shut_again()
    {
        var system = new CheckpostSystem { barrierLeft = barrier, isWaitingAllowed = true };
        Game.Add(Zone(system, -9, 7));
        CheckpostController.Instance!.RegisterCheckpoint(system);
        CheckpostController.Instance.OnVerifyClicked();
        Drive(-30, 5);
        Assert.True(barrier.isOpen);
        Drive(-200);
        Assert.Equal((false, false), (barrier.isOpen, system.LetsRigPass));
    }

    [Fact]
    public void Who_leaves_a_lane_for_the_one_beside_it_is_still_asked()
    {
        var papers = new AlertScreen("profile", "Papers");
        var ui = Game.Add(new GameUiManager { Popups = { new(CheckpostTrigger.Papers, papers) } });
        CheckpostSystem first = new(), second = new();
        Game.Add(new Thing("Lanes", first, second));
        Game.Add(Zone(new CheckpostTrigger { checkpointSystem = first }, -40, -20));
        Game.Add(Zone(new CheckpostTrigger { checkpointSystem = second }, -26, 2));
        Drive(-30);
        Drive(-23);
        Drive(-10);
        Assert.Same(papers, ui.DriverScreen.Here.Top);
        Drive(40);
        Assert.Null(ui.DriverScreen.Here.Top);
    }

    /// A rig that rolls through behind a car has a gap between truck and trailer.
    [Fact]
    public void A_bar_comes_down_on_nobody()
    {
        const float lane = -3.2f, bar = 4.9f, half = 4;
        var view = new ModelView(Works.Get("border post"));
        var boom = new BarrierArm(view, view.Model.Joint("BarrierArm_L"));
        Game.Add(new Thing("Border", view, boom));
        var car = Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 4)) { Layer = Layers.Traffic, Position = new(lane, .9f, 1) });
        (truck.Layer, behind.Layer) = (Layers.Player, Layers.Trailer);
        Game.Run(2);
        Assert.Equal(1, boom.Lift);
        float lowest = 1;
        for (float z = -6; z - 9 - half < bar; z += .12f)
        {
            (car.Position, truck.Position, behind.Position) = (new(lane, .9f, z + 7), new(lane, 1.5f, z), new(lane, 1.5f, z - 9));
            Game.Run(.1);
            if (z + half > bar) lowest = Math.Min(lowest, boom.Lift);
        }
        Assert.True(lowest > .9f && !boom.IsKnockedAside, $"{lowest}");
        (truck.Position, behind.Position) = (new(lane, 1.5f, 40), new(lane, 1.5f, 31));
        Game.Run(3);
        Assert.Equal(0, boom.Lift);
    }

    [Fact]
    public void Who_still_turns_into_the_lane_is_asked_when_he_is_in_it()
    {
        var asks = new CheckpostTrigger { checkpointSystem = new() };
        Game.Add(new Thing("Lane", asks.checkpointSystem));
        Game.Add(Zone(asks, -26, 2));
        truck.Get<Body>()!.Velocity = new(0, 0, 4);
        truck.Angles = new(0, 40, 0);
        Drive(-18);
        Assert.False(asks.isDialogOpened);
        truck.Angles = default;
        Drive(-16);
        Assert.True(asks.isDialogOpened);
    }

    /// He has that bar behind him.
    [Fact]
    public void Who_slipped_through_in_the_middle_is_not_asked_in_the_lane_of_those_who_come()
    {
        var asks = new CheckpostTrigger { checkpointSystem = new() };
        Game.Add(new Thing("Lane", asks.checkpointSystem));
        Game.Add(Zone(asks, -26, 2));
        truck.Angles = new(0, 175, 0);
        Drive(-12, 1);
        Assert.False(asks.isDialogOpened);
    }

    [Fact]
    public void Who_was_checked_a_short_while_ago_is_waved_through()
    {
        const int remembers = 30;
        var papers = Game.Add(new CheckpostController { ui = new(), remembers = remembers });
        CheckpostSystem first = new() { isWaitingAllowed = true }, second = new() { barrierLeft = barrier, isWaitingAllowed = true };
        Game.Add(new Thing("Post", first));
        Game.Add(Zone(second, -9, 7));
        var asks = new CheckpostTrigger { checkpointSystem = second };
        Game.Add(Zone(asks, -26, 2));
        Drive(-200);
        papers.RegisterCheckpoint(first);
        papers.OnVerifyClicked();
        Game.Run(5);
        Drive(-18);
        Assert.Equal((true, false), (barrier.isOpen, asks.isDialogOpened));
        Drive(-200, remembers);
        Drive(-18);
        Assert.Equal((false, true), (barrier.isOpen, asks.isDialogOpened));
    }

    [Fact]
    public void Papers_open_the_bar_until_the_trailer_is_through()
    {
        var system = new CheckpostSystem { barrierLeft = barrier, isWaitingAllowed = true };
        Game.Add(Zone(system, -9, 7));
        Game.Add(Zone(new CheckpostTrigger { checkpointSystem = system }, -26, 2));
        var papers = CheckpostController.Instance!;
        papers.OnVerifyClicked();
        Assert.False(papers.isVerifying); // nobody has asked
        Drive(-6, 10);
        Assert.False(barrier.isOpen);
        papers.OnVerifyClicked();
        Game.Run(2);
        papers.OnVerifyClicked();
        Assert.False(barrier.isOpen);
        Game.Run(4.2);
        Assert.True(barrier.isOpen);
        Assert.Equal(1, arm.Lift);
        Drive(4);
        Drive(13);
        Assert.True(barrier.isOpen);
        Drive(22, 2);
        Assert.False(barrier.isOpen);
        papers.OnVerifyClicked();
        Assert.False(papers.isVerifying);
    }

    [Fact]
    public void Without_papers_a_bar_opens_for_who_waits_but_not_for_who_backs_out()
    {
        var system = new CheckpostSystem { barrierLeft = barrier };
        Game.Add(Zone(system, -9, 7));
        Drive(-9, .7);
        Drive(-40, 2);
        Assert.False(barrier.isOpen);
        Drive(-9, 1.3);
        Assert.True(barrier.isOpen);
        system.LetTraffic(true);
        system.LetTraffic(false);
        Assert.True(barrier.isOpen); // not in his face
    }

    [Fact]
    public void A_toll_is_paid_once_a_passage_and_not_by_who_races_through()
    {
        var system = new CheckpostSystem { barrierLeft = barrier, isWaitingAllowed = true };
        Game.Add(new Thing("Prices", new Roadmirth.Game.Drive.WorldPriceManager()));
        Game.Add(Zone(new RoadToll { areaID = "WorldRegion2", checkpointSystem = system }, -17, 7));
        var wallet = PlayerEconomyManager.Instance!;
        int money = wallet.PlayerCurrentMoney;
        Drive(-5, 1.5);
        Drive(40, 1);
        Assert.Equal((money, false), (wallet.PlayerCurrentMoney, barrier.isOpen));
        Drive(-5, 2.5);
        Assert.Equal((money - 120, true), (wallet.PlayerCurrentMoney, barrier.isOpen));
        Drive(4);
        Drive(13, 3); // the trailer is still there
        Assert.True(barrier.isOpen);
        Drive(40);
        Assert.Equal((money - 120, false), (wallet.PlayerCurrentMoney, barrier.isOpen));
        Assert.Equal(120, Roadmirth.Game.Jobs.JobTrip.Tolls); // it stands on the job's bill
    }

    [Fact]
    public void Who_has_paid_in_one_lane_passes_in_the_one_beside_it()
    {
        CheckpostSystem first = new() { isWaitingAllowed = true }, second = new() { barrierLeft = barrier, isWaitingAllowed = true, beside = first };
        first.beside = second;
        Game.Add(new Thing("Lanes", first, second));
        Game.Add(new Thing("Prices", new Roadmirth.Game.Drive.WorldPriceManager()));
        Game.Add(Zone(new RoadToll { areaID = "WorldRegion2", checkpointSystem = first }, -40, -24));
        Game.Add(Zone(new RoadToll { areaID = "WorldRegion2", checkpointSystem = second }, -26, 7));
        int money = PlayerEconomyManager.Instance!.PlayerCurrentMoney;
        Drive(-31, 2.5);
        Drive(-10, 2.5);
        Assert.Equal((money - 120, true), (PlayerEconomyManager.Instance.PlayerCurrentMoney, barrier.isOpen));
    }
}
