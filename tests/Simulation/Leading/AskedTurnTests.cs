using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What somebody reads before his route turns off.
public sealed class AskedTurnTests : TrackTest
{
    const float step = .02f, road = 14; // s, m/s
    static readonly RoadNetwork roads = RoadNetwork.Whole;
    static readonly int right = TurningOffTests.Junction(TurnWay.Right);

    /// Somebody so many metres before the turn to the right, and where that is on the plan.
    (Rig Rig, Vector3 At) Before(int metres, float kmh)
    {
        var start = roads.Through(right, -metres);
        var rig = new Rig(track, turn: Turns.Of(0, Bearing.Of(roads.Through(right, 1 - metres) - start) * 180 / MathF.PI));
        rig.Launch(kmh);
        return (rig, new(start.X, roads[right].Heights[0], start.Y));
    }

    [Theory, InlineData(DrivingHelp.Light), InlineData(DrivingHelp.None)]
    public void Who_steers_himself_reads_early_where_he_turns_off_and_when_to_brake(DrivingHelp help)
    {
        const int early = 130, late = 25; // metres
        int turn = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Left } && roads[roads.Before(link)] is { Kind: LinkKind.Lane, Length: > early + 20 });
        foreach (int before in new[] { early, late })
        {
            var way = roads.Round(turn, before, after: 1).ToArray();
            var rig = new Rig(track, turn: Turns.Of(0, Bearing.Of((way[1] - way[0]).Plan()) * 180 / MathF.PI));
            rig.Launch(road * 3.6f);
            track.Step(step);
            var hand = new LeadingHand(roads) { Help = help };
            Assert.Equal(0, hand.Lead(rig.Truck, way[0], 0, step, turn.Equals));
            Assert.Equal((TurnWay.Left, turn, before == late), (hand.Asks, hand.TurnsInto, hand.IsTooFast));
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }

    [Fact]
    public void Who_steers_himself_reads_where_his_route_turns_off()
    {
        const int before = 15; // metres
        var (rig, start) = Before(before, 30);
        var hand = new LeadingHand(roads) { Help = DrivingHelp.Light };
        hand.Lead(rig.Truck, start, 0, step, right.Equals);
        Assert.Equal(TurnWay.Right, hand.Asks);
        Assert.Equal(before, hand.AsksIn, 2f);
    }

    /// He had pressed its key once, and was asked for it long after he had set another goal.
    [Fact]
    public void Nobody_is_asked_for_a_turn_that_his_GPS_no_longer_takes()
    {
        var (rig, start) = Before(40, 20);
        var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.ButTurns }, start - rig.Truck.Thing.WorldPosition);
        Go(1, right.Equals);
        Go(0, right.Equals);
        Assert.Equal(TurnWay.Right, hand.Asks);
        Go(0, static _ => false);
        Assert.Null(hand.Asks);

        void Go(float key, Func<int, bool> route)
        {
            for (int i = 0; i < 15; i++)
            {
                hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, route);
                track.Step(step);
            }
        }
    }

    /// It blinked on, and took him into the next street.
    [Fact]
    public void Who_chooses_another_help_halfway_round_a_turn_shows_no_other_one()
    {
        var (rig, start) = Before(5, 15);
        var (hand, shift) = (new LeadingHand(roads), start - rig.Truck.Thing.WorldPosition);
        for (int i = 0; i < 100; i++)
        {
            hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 1, step, right.Equals);
            track.Step(step);
        }
        Assert.Equal((true, 1), (hand.IsTurning, rig.Truck.Lights.Shows));
        hand.LetGo(rig.Truck);
        Assert.Equal(0, rig.Truck.Lights.Shows);
    }

    /// He took the first one for it.
    [Fact]
    public void Nobody_is_asked_to_turn_off_before_he_has_passed_another_street_on_that_side()
    {
        var (lane, first, turn) = (from link in Enumerable.Range(0, roads.Count) where roads[link] is { Kind: LinkKind.Lane, Length: > 80 }
                                   let offs = roads.TurnsOff(new(link, 0), 400).ToArray() from one in offs from next in offs
                                   where next.Metres - one.Metres is > 70 and < 110 && one.Metres > 60
                                       && offs.Where(off => roads[off.Turn].Turn == roads[next.Turn].Turn && off.Metres <= next.Metres).Select(static off => off.Turn).TakeLast(2).SequenceEqual([one.Turn, next.Turn])
                                   select (link, one.Metres, next.Turn)).First();
        HashSet<int> route = [turn];
        for (int link = lane; !roads.Ways(link).Contains(turn); route.Add(link)) link = roads.Ways(link).ToArray().First(way => roads[way] is { Turn: TurnWay.Straight, Kind: not LinkKind.Yard });
        Assert.Null(Asks(first - 30));
        Assert.Equal(roads[turn].Turn, Asks(first + 20));

        TurnWay? Asks(float along)
        {
            Assert.True(roads.Onward(new(lane, 0), along, out var at, out float heading));
            roads.Nearest(at, Bearing.Forward(heading), out var place);
            var rig = new Rig(track, turn: Turns.Of(0, heading * 180 / MathF.PI));
            rig.Launch(30);
            var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.ButTurns }, new Vector3(at.X, roads[place.Link].HeightAt(place.Along), at.Y) - rig.Truck.Thing.WorldPosition);
            for (int i = 0; i < 5; i++)
            {
                hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, route.Contains);
                track.Step(step);
            }
            rig.Truck.Thing.Destroy();
            return hand.Asks;
        }
    }
}
