using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Where his route turns off.
public sealed partial class SteadyHandTests
{
    /// The words over the road say so. He holds W, too, and the key from far too early on, but perhaps not to the end.
    [Theory, InlineData(1, true), InlineData(-1, true), InlineData(1, false), InlineData(-1, false)]
    public void Held_where_his_route_turns_off_a_key_takes_him_round(int key, bool holdsOn)
    {
        const float round = .1f, beside = .8f, against = .35f; // radians, metres
        const int before = 8; // metres
        int turn = TurningOffTests.Junction(key > 0 ? TurnWay.Right : TurnWay.Left);
        Begin("juniper", "box", 25, 40, roads.Before(turn), 2);
        for (float t = 0; t < 20 && MathF.Abs(Bearing.Turn(Heading, roads[turn].Headings[^1])) > round; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            Drive(step, holdsOn || At < roads[link].Length - before ? key : 0, turn.Equals);
            if (At < roads[link].Length - 1) Assert.True(key * Right > -against);
        }
        link = roads.Ways(turn)[0];
        Drive(3, 0);
        Assert.InRange(At, 10, 40);
        Assert.InRange(Right, -beside, beside);
    }

    /// His nose is on the crossing already. The key just turned his wheels, and he drove into a shop window.
    [Theory, InlineData(1, 1), InlineData(1, 3), InlineData(1, 5), InlineData(-1, 1), InlineData(-1, 4), InlineData(-1, 7)]
    public void Pressed_only_on_the_crossing_the_key_still_takes_him_round(int key, int late)
    {
        int turn = TurningOffTests.Junction(key > 0 ? TurnWay.Right : TurnWay.Left);
        Begin("juniper", "box", 25, 25, roads.Before(turn), 2);
        var (line, ahead) = (roads.PointAt(link, roads[link].Length), Bearing.Forward(Heading));
        for (float t = 0, since = 0; t < 25 && since < 12; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            if (since > 0 || Vector2.Dot((rig.Truck.Thing.WorldPosition + shift).Plan() - line, ahead) > late) since += step;
            Drive(step, since is > 0 and < 5 ? key : 0, turn.Equals);
        }
        link = roads.Ways(turn)[0];
        Drive(step, 0);
        Assert.InRange(Right, -1.8f, 1.8f);
    }

    /// He reads of it as long before as he needs to slow down.
    [Theory, InlineData(1, 50), InlineData(-1, 50), InlineData(1, 30)]
    public void However_fast_he_comes_the_key_that_he_reads_takes_him_into_the_next_street(int key, int kmh)
    {
        const int begins = 130; // metres
        int turn = TurnAfter(key, begins);
        Begin("juniper", "box", 25, kmh, roads.Before(turn), (int)roads[roads.Before(turn)].Length - begins);
        bool isTold = false;
        for (float t = 0; t < 20 && MathF.Abs(Bearing.Turn(Heading, roads[turn].Headings[^1])) > .1f; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            isTold |= hand.Asks != null && hand.AsksIn < hand.HoldsFrom;
            Drive(step, isTold ? key : 0, turn.Equals);
        }
        link = roads.Ways(turn)[0];
        Drive(1, 0);
        Assert.InRange(Right, -1.5f, 1.5f);
    }

    /// He holds W all the way, reads of it late, or doesn't want to turn.
    [Theory, InlineData(1, 18), InlineData(-1, 18), InlineData(1, 60), InlineData(1, 0), InlineData(1, 0, true)]
    public void Who_forgets_to_brake_before_a_turn_can_still_take_it_or_drives_on(int key, int before, bool insists = false)
    {
        const int begins = 150; // metres
        const float slow = 9, fast = 24; // m/s
        int turn = TurnAfter(key, begins);
        Begin("juniper", "box", 25, 74, roads.Before(turn), (int)roads[roads.Before(turn)].Length - begins);
        float slowest = float.MaxValue;
        for (float t = 0; t < 25 && (before == 0 ? At < roads[link].Length - 2 : MathF.Abs(Bearing.Turn(Heading, roads[turn].Headings[^1])) > .1f); t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            Drive(step, roads[link].Length - At < before ? key : 0, turn.Equals, insists);
            slowest = MathF.Min(slowest, rig.Truck.Speed);
        }
        if (before == 0)
        {
            Assert.InRange(slowest, insists ? fast : slow, insists ? 30 : fast);
            return;
        }
        link = roads.Ways(turn)[0];
        Drive(1, 0);
        Assert.InRange(Right, -1.5f, 1.5f);
    }

    /// He comes out far too fast, steers along the yard's lane, and presses the key that he reads late.
    [Theory, InlineData(14), InlineData(4)]
    public void Out_at_a_gate_a_late_key_still_takes_him_round(int before)
    {
        const float minds = .06f; // radians
        const int begins = 75, ahead = 12; // metres
        var (yard, turn) = Gate();
        int end = (int)roads[yard].Length;
        Begin("juniper", "box", 25, 50, yard, end - begins);
        for (float t = 0; t < 14; t += step)
        {
            var front = (rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z)) + shift).Plan();
            int at = Enumerable.Range(0, end).MinBy(metres => Vector2.DistanceSquared(roads.PointAt(yard, metres), front));
            float aside = Bearing.Turn(Heading, Bearing.Of(roads.PointAt(yard, Math.Min(end, at + ahead)) - front));
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            Drive(step, end - at <= before ? 1 : MathF.Abs(aside) > minds ? MathF.Sign(aside) : 0, way => way == turn || roads[way].Turn == TurnWay.Straight);
        }
        link = roads.Ways(turn)[0];
        Drive(step, 0);
        Assert.InRange(Right, -2, 2);
    }

    /// From a trailer's place the yard's lane lies some metres to his left. He only held W, and with the key that he read he drove into the woods.
    /// Or he pressed it late, and more than once: until he does, his truck waits.
    [Theory, InlineData(18, 1), InlineData(5, 2), InlineData(2, 1), InlineData(2, 2), InlineData(2, 4), InlineData(18, 1, false), InlineData(2, 2, false)]
    public void Beside_the_lane_of_a_yard_the_key_takes_him_round_at_its_gate_too(int reads, int times, bool hasGoal = true)
    {
        const float beside = 4.6f, presses = 1.5f, apart = .2f, seconds = 12; // metres, seconds
        const int begins = 40; // metres
        var (yard, turn) = Gate();
        int end = (int)roads[yard].Length;
        Begin("juniper", "box", 25, 10, yard, end - begins);
        var aside = Bearing.Right(Heading) * beside;
        shift += new Vector3(aside.X, 0, aside.Y);
        for (float t = 0, since = 0; since < seconds && t < 25; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            if (end - At <= reads || since > 0 || t > 8 && rig.Truck.Speed < .3f) since += step;
            Drive(step, since > 0 && since < times * (presses + apart) && since % (presses + apart) < presses ? 1 : 0, hasGoal ? way => way == turn || roads[way].Turn == TurnWay.Straight : null);
        }
        link = roads.Ways(turn)[0];
        Drive(step, 0);
        Assert.InRange(Right, -1.5f, 1.5f);
    }

    /// The first yard's lane, and where it turns right onto the road.
    static (int Yard, int Turn) Gate()
    {
        int yard = roads.YardAt((RegionRecord.All.First().Sites[0].TrailerSpots![0].Middle + RegionRecord.All.First().Placement.WorldPosition.At).Plan())!.Lane;
        return (yard, roads.Ways(yard).ToArray().First(way => roads[way].Turn == TurnWay.Right));
    }
}
