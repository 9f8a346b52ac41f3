using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// His GPS leads off the road, and he presses the other key.
public sealed class RefusedTurnTests : TrackTest
{
    const float step = .02f, walk = 4.5f; // s, m/s
    const int before = 60; // metres
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// Metres before the turn at which he presses it, and for how long; at 0 he does so where he has to stand. It took him as far as the meadow, or
    /// with light help into the street that he didn't want.
    [Theory]
    [InlineData(DrivingHelp.Full, 30, 1), InlineData(DrivingHelp.Full, 15, 2), InlineData(DrivingHelp.ButTurns, 30, 2), InlineData(DrivingHelp.ButTurns, 0, 1)]
    [InlineData(DrivingHelp.Light, 30, 1), InlineData(DrivingHelp.Light, 15, 2), InlineData(DrivingHelp.Light, 0, .5f)]
    public void Who_wants_past_drives_straight_on(DrivingHelp help, int from, float seconds)
    {
        foreach (var way in new[] { TurnWay.Right, TurnWay.Left })
        {
            int turn = Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Turn } arc && arc.Turn == way && roads[roads.Before(link)] is { Kind: LinkKind.Lane, Length: > 80 } road
                && Straight(link) >= 0 && !roads.HasTurnOff(new(roads.Before(link), road.Length - before), 100, way == TurnWay.Right ? TurnWay.Left : TurnWay.Right) && MathF.Abs(arc.Heights[0] - arc.Heights[^1]) < 2);
            Assert.InRange(Strays(turn, way == TurnWay.Right ? -1 : 1, help, from, seconds), 0, 1);
        }
    }

    /// The truck stopped in the junction, and asked him for the turn.
    [Fact]
    public void Who_wants_past_somebody_slow_before_a_street_is_not_taken_into_it()
    {
        int turn = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Left } arc && roads[roads.Before(link)] is { Kind: LinkKind.Lane, Length: > 80 }
            && Straight(link) >= 0 && MathF.Abs(arc.Heights[0] - arc.Heights[^1]) < 2);
        Assert.InRange(Strays(turn, -1, DrivingHelp.Light, 14, 3, follows: true), 0, 4);
    }

    /// He had missed a station's entrance and let go of its key. The truck stopped before the exit, and waited for him to turn there.
    [Theory, InlineData(TurnWay.Right, 1.5f, 0), InlineData(TurnWay.Left, 1.5f, 0), InlineData(TurnWay.Right, 0, 1)]
    public void Who_lets_go_of_the_key_before_a_street_where_his_GPS_leads_on_drives_on(TurnWay way, float seconds, int lamp)
    {
        int turn = Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Turn } arc && arc.Turn == way && roads[roads.Before(link)] is { Kind: LinkKind.Lane, Length: > 80 }
            && Straight(link) >= 0 && MathF.Abs(arc.Heights[0] - arc.Heights[^1]) < 2);
        Assert.InRange(Strays(turn, way == TurnWay.Right ? 1 : -1, DrivingHelp.ButTurns, 50, seconds, lamp, leadsOn: true), 0, 2);
    }

    static int Straight(int turn)
    {
        foreach (int way in roads.Ways(roads.Before(turn))) if (roads[way].Turn == TurnWay.Straight) return way;
        return -1;
    }

    /// Metres beside his lane at most, until he is well past.
    float Strays(int turn, int key, DrivingHelp help, int from, float seconds, int lamp = 0, bool follows = false, bool leadsOn = false)
    {
        const float patience = 40, behind = 15; // seconds, metres
        int on = Straight(turn), near = 0;
        Vector2[] line = [.. Enumerable.Range(-before, before + (int)roads[on].Length).Select(metres => roads.Through(on, metres)), .. roads.Line(roads.Ways(on)[0], before)];
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, Bearing.Of(line[1] - line[0]) * 180 / MathF.PI));
        rig.Launch(walk * 3.6f);
        rig.Truck.Lights.Shows = lamp;
        var hand = new LeadingHand(roads) { Help = help };
        var axle = new Vector3(0, 0, rig.Truck.Wheels[0].Axle.Z);
        var shift = new Vector3(line[0].X, roads[turn].Heights[0], line[0].Y) - rig.Truck.Thing.ToWorld(axle);
        float held = 0, stood = 0, most = 0;
        if (follows) track.Game.Add(new Thing("Tractor", new Body { IsKinematic = true, Velocity = rig.Truck.Thing.Forward * walk }, new Box(2, 2, 4)) { Layer = Layers.Traffic, Position = rig.Truck.Thing.ToWorld(new(0, 1, behind)), Rotation = rig.Truck.Thing.WorldRotation });
        for (float t = 0; near < line.Length - 5; t += step)
        {
            Assert.True(t < patience);
            var front = (rig.Truck.Thing.ToWorld(axle) + shift).Plan();
            while (near < line.Length - 2 && Vector2.Distance(line[near + 1], front) < Vector2.Distance(line[near], front)) near++;
            most = MathF.Max(most, Vector2.Distance(line[near], front));
            if (rig.Truck.Speed < .3f) stood += step;
            bool presses = held < seconds && (from > 0 ? before - near < from : stood > 1);
            if (leadsOn && held > 0 && !presses && rig.Truck.Lights.Shows != 0) rig.Launch(-.3f); // in a queue on a slope nobody stands quite still
            if (presses) held += step;
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = rig.Truck.Speed < walk ? .6f : .1f };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, presses ? key : 0, step, follows || leadsOn ? on.Equals : turn.Equals);
            track.Step(step);
        }
        Assert.Equal(0, rig.Truck.Lights.Shows); // it blinked on for miles
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return most;
    }
}
