using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// He has cut a corner, is on the new road already, and still turns the wheel.
public sealed class CutAcrossTests : TrackTest
{
    const float step = .02f, askew = 40; // seconds, degrees
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// It was told as soon as his nose was there: he read "right" while he turned left.
    [Theory, InlineData(TurnWay.Left), InlineData(TurnWay.Right)]
    public void The_next_turn_to_the_other_side_is_told_once_he_looks_down_the_new_road(TurnWay way)
    {
        const float on = 6, soon = 140, beyond = 30; // metres
        var (turn, next) = (from one in Enumerable.Range(0, roads.Count) where roads[one] is { Kind: LinkKind.Turn } arc && arc.Turn == way && roads[roads.Ways(one)[0]] is { Kind: LinkKind.Lane, Length: > 40 }
                            from off in roads.TurnsOff(new(roads.Ways(one)[0], 0), soon) where roads[off.Turn].Turn is not TurnWay.Straight and var to && to != way && roads[roads.Ways(off.Turn)[0]].Length > beyond select (one, off.Turn)).First();
        var (road, goal) = (roads.Ways(turn)[0], roads.Ways(next)[0]);
        var guidance = new Guidance(roads) { Turning = Guidance.Never };
        Assert.True(guidance.Start(roads.PointAt(goal, beyond), roads[goal].HeightAt(beyond)));
        Go(roads.Before(turn), roads[roads.Before(turn)].Length - 5, 0);
        foreach (bool isRound in new[] { false, true })
        {
            float off = isRound ? 0 : way == TurnWay.Left ? askew : -askew;
            Go(road, on, off);
            Assert.Equal(isRound ? roads[next].Turn : way, guidance.Next.Way);
            var (rig, at) = Put(road, on, off);
            var hand = new LeadingHand(roads) { Help = DrivingHelp.Steady };
            hand.Lead(rig.Truck, at, 0, step, guidance.Leads);
            Assert.Equal(isRound ? roads[next].Turn : null, hand.Asks);
            rig.Truck.Thing.Destroy();
        }

        void Go(int link, float along, float degrees) =>
            guidance.Update(roads.PointAt(link, along), Bearing.Forward(roads[link].HeadingAt(along) + degrees * MathF.PI / 180), roads[link].HeightAt(along), .2f);
    }

    /// Its indicator went on, and he was asked for that street.
    [Theory, InlineData(20, 14), InlineData(0, 40)]
    public void A_key_that_takes_him_back_along_his_lane_means_no_street(int bends, int before)
    {
        const float holds = 1.2f; // seconds
        int turn = TurningOffTests.Junction(TurnWay.Left), road = roads.Before(turn);
        var (rig, at) = Put(road, roads[road].Length - before, askew / 2);
        var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.Light, Practice = { Bends = bends } }, at - rig.Truck.Thing.WorldPosition);
        for (float t = 0; t < holds; t += step)
        {
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, -1, step, static way => roads[way].Turn == TurnWay.Straight);
            track.Step(step);
            Assert.Equal((0, null), (rig.Truck.Lights.Shows, hand.Asks));
        }
    }

    /// Somebody there who looks so many degrees to the right of his lane, and where he is on the plan.
    (Rig Rig, Vector3 At) Put(int link, float along, float degrees)
    {
        var rig = new Rig(track, turn: Turns.Of(0, roads[link].HeadingAt(along) * 180 / MathF.PI + degrees));
        rig.Launch(18);
        track.Step(step);
        return (rig, new(roads.PointAt(link, along).X, roads[link].HeightAt(along), roads.PointAt(link, along).Y));
    }
}
