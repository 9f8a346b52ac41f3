/*
 * Checks whether a driver is asked for his papers when lanes lie side by side, when he stands
 * askew or comes from the other side, and when he was checked before. CheckpostSystem is a lane,
 * CheckpostTrigger the zone that asks in it, and CheckpostController holds the one post whose
 * papers are being read. RegisterCheckpoint has to come before OnVerifyClicked, and the bar
 * follows only after some seconds, hence the runs of 5 s. Drive puts the rig into the zones, which
 * all lie on its line.
 */
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// Who is asked for his papers, and where.
public sealed class PapersTests : PostTest
{
    [Fact]
    public void Who_changes_lanes_while_his_papers_are_read_is_asked_there_too()
    {
        // Only the second lane has the bar, so a check that counted for the first can't be
        // mistaken for it.
        CheckpostSystem first = new(), second = new() { barrierLeft = barrier, isWaitingAllowed = true };
        Game.Add(new Thing("Lanes", first, second));
        var papers = CheckpostController.Instance!;
        papers.RegisterCheckpoint(first);
        papers.OnVerifyClicked();
        papers.RegisterCheckpoint(second);
        // Time enough for the first check to end. It was overtaken by the second lane and must not
        // open that one.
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
        // Each lane has to know the other, and the first exists before the second does, so its
        // link is set afterwards.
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
        // He stands in the asking zone, and still no post is waiting for him.
        Assert.Null(papers.activeCheckpost);
        Drive(40);
        Assert.Equal((false, false), (first.IsOpen, second.IsOpen));
    }

    [Fact]
    public void Who_leaves_a_lane_for_the_one_beside_it_is_still_asked()
    {
        var papers = new AlertScreen("profile", "Papers");
        // The screen is entered under the trigger's own key, so the test can tell by the same
        // object whether the papers are on top.
        var ui = Game.Add(new GameUiManager { Popups = { new(CheckpostTrigger.Papers, papers) } });
        CheckpostSystem first = new(), second = new();
        Game.Add(new Thing("Lanes", first, second));
        // The zones overlap from -26 to -20. At -23 the truck is in both, so the second lane is
        // entered before the first is left.
        Game.Add(Zone(new CheckpostTrigger { checkpointSystem = first }, -40, -20));
        Game.Add(Zone(new CheckpostTrigger { checkpointSystem = second }, -26, 2));
        Drive(-30);
        Drive(-23);
        Drive(-10);
        Assert.Same(papers, ui.DriverScreen.Here.Top);
        Drive(40);
        Assert.Null(ui.DriverScreen.Here.Top);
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
        // Both places are well inside the zone; only his heading changes the answer.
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
        // Nearly the opposite direction, though he is in the zone just the same.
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
        // He stays away for the whole 30 s. With the time that has passed since the check, it is
        // now too old to count.
        Drive(-200, remembers);
        Drive(-18);
        Assert.Equal((false, true), (barrier.isOpen, asks.isDialogOpened));
    }
}
