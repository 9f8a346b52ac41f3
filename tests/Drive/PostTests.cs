/*
 * Checks for whom a bar opens, when it shuts, and what a toll costs. A CheckpostSystem in a zone
 * watches the rig at the bar, while a CheckpostTrigger or a RoadToll in a zone of its own asks for
 * papers or money. Tests jump the rig from place to place with Drive, and the seconds given there
 * decide whether it has waited long enough. A_bar_comes_down_on_nobody uses a post of its own and
 * moves everything in small steps, since a jump would miss the gap it is about.
 */
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Bars of checks and tolls: for whom they open, and how long.
public sealed class PostTests : PostTest
{
    [Fact]
    public void Who_turns_round_before_the_open_bar_finds_it_shut_again()
    {
        var system = new CheckpostSystem { barrierLeft = barrier, isWaitingAllowed = true };
        Game.Add(Zone(system, -9, 7));
        CheckpostController.Instance!.RegisterCheckpoint(system);
        CheckpostController.Instance.OnVerifyClicked();
        Drive(-30, 5);
        // It opens while the truck is still before the zone: the papers do it, not his waiting.
        Assert.True(barrier.isOpen);
        Drive(-200);
        Assert.Equal((false, false), (barrier.isOpen, system.LetsRigPass));
    }

    /// A rig that rolls through behind a car has a gap between truck and trailer.
    [Fact]
    public void A_bar_comes_down_on_nobody()
    {
        // half is half the length of truck and trailer, so z + half is the truck's front.
        const float lane = -3.2f, bar = 4.9f, half = 4;
        var view = new ModelView(Works.Get("border post"));
        var boom = new BarrierArm(view, view.Model.Joint("BarrierArm_L"));
        Game.Add(new Thing("Border", view, boom));
        var car = Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 4)) { Layer = Layers.Traffic, Position = new(lane, .9f, 1) });
        (truck.Layer, behind.Layer) = (Layers.Player, Layers.Trailer);
        Game.Run(2);
        Assert.Equal(1, boom.Lift);
        float lowest = 1;
        // Goes on until the trailer's rear, at z - 13, has passed the bar. A step of .12 m each .1
        // s is 1.2 m/s. The truck ends at z - 4 and the trailer begins at z - 5, which leaves a
        // gap of 1 m under the boom.
        for (float z = -6; z - 9 - half < bar; z += .12f)
        {
            (car.Position, truck.Position, behind.Position) = (new(lane, .9f, z + 7), new(lane, 1.5f, z), new(lane, 1.5f, z - 9));
            Game.Run(.1);
            // Counts from where the truck's front is under the bar.
            if (z + half > bar) lowest = Math.Min(lowest, boom.Lift);
        }
        Assert.True(lowest > .9f && !boom.IsKnockedAside, $"{lowest}");
        (truck.Position, behind.Position) = (new(lane, 1.5f, 40), new(lane, 1.5f, 31));
        Game.Run(3);
        // With the rig well past, it does come down; a boom that merely stayed up would have
        // passed so far.
        Assert.Equal(0, boom.Lift);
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
        // Even 10 s before the bar open nothing as long as nobody shows papers.
        Drive(-6, 10);
        Assert.False(barrier.isOpen);
        papers.OnVerifyClicked();
        Game.Run(2);
        papers.OnVerifyClicked();
        Assert.False(barrier.isOpen);
        // 6.2 s after the first click. The second one, made while papers were being read, must
        // neither open the bar at once nor spoil the first.
        Game.Run(4.2);
        Assert.True(barrier.isOpen);
        Assert.Equal(1, arm.Lift);
        Drive(4);
        // The truck is out of the zone, which ends at 7, but the trailer, from 0 to 8, is not.
        Drive(13);
        Assert.True(barrier.isOpen);
        // Now the trailer reaches from 9 to 17 and has left the zone too.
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
        // .7 s is too short a wait, and once he has backed out the bar must not open late. Below,
        // 1.3 s is enough.
        Drive(-9, .7);
        Drive(-40, 2);
        Assert.False(barrier.isOpen);
        Drive(-9, 1.3);
        Assert.True(barrier.isOpen);
        // The traffic's turn begins and ends while he stands in the zone. Its end would shut the
        // bar if he didn't count.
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
        // He is gone after 1.5 s, before the toll is taken: no money, and no open bar. The 2.5 s
        // below are enough.
        Drive(-5, 1.5);
        Drive(40, 1);
        Assert.Equal((money, false), (wallet.PlayerCurrentMoney, barrier.isOpen));
        Drive(-5, 2.5);
        Assert.Equal((money - 120, true), (wallet.PlayerCurrentMoney, barrier.isOpen));
        Drive(4);
        Drive(13, 3); // the trailer is still there
        Assert.True(barrier.isOpen);
        Drive(40);
        // Leaving shuts the bar and costs nothing more.
        Assert.Equal((money - 120, false), (wallet.PlayerCurrentMoney, barrier.isOpen));
        Assert.Equal(120, Roadmirth.Game.Jobs.JobTrip.Tolls); // it stands on the job's bill
    }

    /// He comes back for it.
    [Theory]
    [InlineData(-40, 2)]
    [InlineData(-4, 1)]
    public void Who_left_his_trailer_in_a_lane_gets_to_it_and_on(float left, int payments)
    {
        var system = new CheckpostSystem { barrierLeft = barrier, isWaitingAllowed = true };
        Game.Add(new Thing("Prices", new Roadmirth.Game.Drive.WorldPriceManager()));
        Game.Add(Zone(system, -9, 7));
        Game.Add(Zone(new RoadToll { areaID = "WorldRegion2", checkpointSystem = system }, -60, 7));
        int money = PlayerEconomyManager.Instance!.PlayerCurrentMoney;
        Drive(left + 9, 2.5);
        // Only the truck goes; the trailer stays where Drive put it.
        truck.Position = new(50, 1.5f, 200);
        Game.Run(3);
        Assert.Equal(payments == 1, barrier.isOpen); // nothing comes down on it
        // 9 m before the trailer, the same distance that Drive keeps.
        truck.Position = behind.Position + new Vector3(0, 0, 9);
        Game.Run(2.5);
        Assert.Equal((money - 120 * payments, true), (PlayerEconomyManager.Instance.PlayerCurrentMoney, barrier.isOpen));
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
        // At -31 only the first lane's toll has the truck, and 2.5 s are enough to pay. At -10 the
        // truck is in the second, whose bar must open without another 120.
        Drive(-31, 2.5);
        Drive(-10, 2.5);
        Assert.Equal((money - 120, true), (PlayerEconomyManager.Instance.PlayerCurrentMoney, barrier.isOpen));
    }
}
