/*
 * Drives a truck out of a yard and checks which way it turns and which lamps it shows. Two tests
 * share Drive, which starts before a gate and in each step asks a callback for key and brakes,
 * then lets LeadingHand steer along the given route. Drive renews its before it asks the callback,
 * which may therefore read it, and gathers the lamps in shown after each step. The third test has
 * its own loop, on a straight piece of yard lane.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Out of a yard his GPS leads to one side, and he wants to the other.
public sealed class OwnWayTests : TrackTest
{
    const float step = .02f;  // seconds
    const int inYard = 35;    // metres before the gate
    static readonly RoadNetwork roads = RoadNetwork.Whole;
    /// Out of a yard, round its last bend.
    static readonly int left = Enumerable.Range(0, roads.Count).First(static link => roads[link].Turn == TurnWay.Left && roads[roads.Before(link)] is { Kind: LinkKind.Yard, Length: > inYard } lane
        && MathF.Abs(Bearing.Turn(lane.HeadingAt(lane.Length - inYard), lane.Headings[^1])) > 1 && Other(link, TurnWay.Right) >= 0);

    /// <summary>
    /// Searches the ways out of the lane that the given turn starts from, and gives -1 if none goes
    /// to that side. The gate in left was picked so that a right turn exists.
    /// </summary>
    static int Other(int turn, TurnWay side)
    {
        foreach (int way in roads.Ways(roads.Before(turn))) if (roads[way].Turn == side) return way;
        return -1;
    }

    /// Who thought of it late was taken to the wrong side.
    [Theory]
    [InlineData(DrivingHelp.Full, 12, 1), InlineData(DrivingHelp.Full, -1, 9), InlineData(DrivingHelp.ButTurns, 6, 9)]
    [InlineData(DrivingHelp.Light, 3, 9), InlineData(DrivingHelp.Light, -1, 9)]
    public void Who_presses_the_other_key_at_a_gate_goes_there(DrivingHelp help, float from, float seconds)
    {
        foreach (int key in new[] { 1, -1 })
        {
            // The route goes against the key: key 1 is right while the GPS says left, key -1 the
            // reverse. Both leave by the same gate.
            int route = key > 0 ? left : Other(left, TurnWay.Right);
            float held = 0;
            // Time is counted only from the given distance on, since && skips the sum before. With
            // 12 and 1 he holds the key for the first second from 12 m before the mouth; -1 means
            // he starts a metre beyond it. Times the key, a left turn of -90 degrees for key -1
            // counts as 90.
            Assert.InRange(Drive(left, inYard, 4, help, metres => metres < from && (held += step) < seconds ? (key, 0) : (0, 0), route.Equals) * key, 45, 135);
        }
    }

    /// Before the gate his lamps blinked right as his GPS said left.
    [Fact]
    public void Who_steers_round_a_yards_last_bend_does_not_turn_off_to_that_side()
    {
        const float sees = 7, lags = .12f; // metres, radians
        // The GPS is sent to the side opposite the lane's last bend, so a lamp on the bend's side
        // could only come from his steering.
        int lane = roads.Before(left), side = MathF.Sign(Bearing.Turn(roads[lane].HeadingAt(roads[lane].Length - inYard), roads[lane].Headings[^1])), route = side < 0 ? Other(left, TurnWay.Right) : left;
        Drive(left, inYard, 4, DrivingHelp.Light, _ => (Steers(), 0), route.Equals);
        Assert.DoesNotContain(side, shown);

        // by the lane's middle, with a key
        float Steers()
        {
            int along = Enumerable.Range(0, (int)roads[lane].Length).MinBy(metre => Vector2.Distance(roads.PointAt(lane, metre), its.Front));
            // No key over the last 7 m, as the point he looks at would lie beyond the lane's end.
            if (along + sees > roads[lane].Length) return 0;
            float off = Bearing.Turn(its.Heading, Bearing.Of(roads.PointAt(lane, along + sees) - its.Front));
            return MathF.Abs(off) > lags ? MathF.Sign(off) : 0;
        }
    }

    /// It turned round with him two seconds later.
    [Theory, InlineData(-1), InlineData(1)]
    public void Who_steers_elsewhere_in_a_yard_goes_there_once_he_lets_go(int key)
    {
        const float steers = 1.2f, lasts = 5, straight = 3; // seconds, degrees
        // From 35 to 74 m the lane hardly bends, so a change of heading comes from steering. The
        // 6.7 s of driving at about 4 m/s take some 27 m, which fits into that piece.
        int lane = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Yard, Length: > 90 } yard && Enumerable.Range(inYard, 40).All(at => MathF.Abs(yard.BendAt(at)) < 1 / 200f));
        var start = roads.PointAt(lane, inYard);
        var rig = new Rig(track, turn: Turns.Of(0, roads[lane].HeadingAt(inYard) * 180 / MathF.PI));
        rig.Launch(14);
        rig.Truck.Cruise!.IsActive = false;
        var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.Light }, new Vector3(start.X, roads[lane].HeightAt(inYard), start.Y) - rig.Truck.Thing.WorldPosition);
        Go(steers, key);
        // Half a second for the truck to come out of the turn before its heading is noted; only
        // what happens after that is judged.
        Go(.5f, 0);
        float heading = Heading();
        Go(lasts, 0);
        Assert.InRange(heading - Heading(), -straight, straight);

        float Heading() => Turns.Angles(rig.Truck.Body.Rotation).Y;
        void Go(float seconds, int key)
        {
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = rig.Truck.Speed < 4 ? .5f : 0 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, null);
                track.Step(step);
            }
        }
    }

    /// <summary>
    /// xUnit makes a new object for each test case, so this starts empty without being cleared.
    /// </summary>
    readonly HashSet<int> shown = [];
    (Vector2 Front, float Heading) its;

    /// Degrees to the right that he has turned. What he does depends on the metres that are left to the mouth.
    float Drive(int turn, int before, float speed, DrivingHelp help, Func<float, (float Key, float Brakes)> does, Func<int, bool> route)
    {
        const float near = 6, far = 24, most = 25; // metres, seconds
        var (start, mouth, heading) = (roads.Through(turn, -before), roads.Through(turn, 0), roads[turn].Headings[0]);
        // Heads along the first metre of the path, as the lane may still bend before the gate.
        var rig = new Rig(track, turn: Turns.Of(0, Bearing.Of(roads.Through(turn, 1 - before) - start) * 180 / MathF.PI));
        rig.Launch(speed * 3.6f);
        rig.Truck.Cruise!.IsActive = false;
        var hand = new LeadingHand(roads) { Help = help };
        // Puts the front axle, not the truck's origin, on the start, because distances to the
        // mouth are measured from that axle.
        var shift = new Vector3(start.X, roads[turn].Heights[0], start.Y) - rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z));
        bool wasThere = false;
        for (float t = 0; t < most; t += step)
        {
            var front = (rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z)) + shift).Plan();
            float away = Vector2.Distance(front, mouth);
            // Remembers that he has been at the mouth. Without it a start farther than 24 m away
            // would end the loop at once.
            wasThere |= away < near;
            its = (front, Bearing.Of(rig.Truck.Thing.Forward.Plan()));
            if (wasThere && away > far) break;
            // Measured along the turn's first heading, so it falls below zero once the axle is
            // past the mouth.
            var (key, brakes) = does(Vector2.Dot(mouth - front, Bearing.Forward(heading)));
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = brakes > 0 ? 0 : .5f, Brakes = brakes };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, route);
            track.Step(step);
            shown.Add(rig.Truck.Lights.Shows);
        }
        float turned = Bearing.Turn(heading, Bearing.Of(rig.Truck.Thing.Forward.Plan())) * 180 / MathF.PI;
        // Takes the truck off the track, so that a second drive in the same test doesn't meet it.
        rig.Truck.Thing.Destroy();
        return turned;
    }
}
