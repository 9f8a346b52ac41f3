/*
 * Drives a rig over a level track and checks how it is steered along lanes of the road network,
 * which here is only data to look things up in. The driving tests search the network for a fitting
 * place, set a rig on the track with the heading found there, and work out a shift from the track
 * to the plan. Then they loop: LeadingHand gets the shifted position and the key and returns the
 * steering, and the track moves on by one step. Other tests ask SteeringAlong or IdleHands
 * directly, without a rig. Those objects remember earlier calls, so the order of calls matters.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A long rig on level ground, on the throttle all the time.
public sealed class BendTests : TrackTest
{
    /// <summary>
    /// The track and the steering must get the same step, or what the hand counts in seconds would
    /// no longer fit what the rig does. Half is how far the left side lies from a vehicle's middle.
    /// </summary>
    const float step = .02f, half = 1.25f; // seconds, metres
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// Round the sharpest bends that a road has. Who wants to turn off himself wants to steer, too.
    [Theory, InlineData(-1, DrivingHelp.Full, .75f, .93f), InlineData(1, DrivingHelp.Full, .75f, .93f), InlineData(-1, DrivingHelp.ButTurns, .5f, .8f), InlineData(1, DrivingHelp.ButTurns, .5f, .8f)]
    public void No_trailer_cuts_into_the_other_lane_and_who_steers_along_is_faster(int side, DrivingHelp help, float least, float most)
    {
        // Both runs cover the same stretch, so their ratio compares only the key. If he is led
        // round in 10 s, .75 to .93 means that he needs 7.5 to 9.3 s when he steers along.
        float led = Drive(side, steers: false, help), steered = Drive(side, steers: true, help);
        Assert.InRange(steered / led, least, most);
    }

    /// Seconds.
    static float Drive(int side, bool steers, DrivingHelp help)
    {
        const int runUp = 60, runOut = 40; // metres
        // Multiplying by side lets one search serve both directions: -1 finds the most negative
        // bend, 1 the most positive. A lane of 250 m offers the places from 60 to 209, which
        // leaves room to run up and out. The Max is needed because Range throws on a negative
        // count, as a lane shorter than 100 m would give.
        var (link, along) = (from lane in Enumerable.Range(0, roads.Count) where roads[lane] is { Kind: LinkKind.Lane, Twin: >= 0 }
                             from at in Enumerable.Range(runUp, Math.Max(0, (int)roads[lane].Length - runUp - runOut)) select (lane, at)).MaxBy(one => side * roads[one.lane].BendAt(one.at));
        Vector2 start = roads.PointAt(link, along - runUp), end = roads.PointAt(link, along + runOut);
        using var track = new Track();
        var rig = new Rig(track, trailer: "box", tonnes: 30, turn: Turns.Of(0, roads[link].HeadingAt(along - runUp) * 180 / MathF.PI));
        rig.Launch(30);
        rig.Truck.Cruise!.IsActive = false;
        // Added to a place on the track, the shift gives the place on the plan. It is taken once,
        // before the rig moves, and its height stays that of the bend.
        var (hand, shift) = (new LeadingHand(roads) { Help = help }, new Vector3(start.X, roads[link].HeightAt(along), start.Y) - rig.Truck.Thing.WorldPosition);
        float most = 0, seconds = 0;
        for (; Vector2.Distance((rig.Position + shift).Plan(), end) > 3; seconds += step)
        {
            // Ends the test if the rig misses the circle of 3 m round the end; the loop would
            // otherwise never stop.
            Assert.InRange(seconds, 0, 30);
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, steers ? side : 0, step, null);
            track.Step(step);
            // Only the left corners count, front and rear of truck and trailer, since the other
            // lane is on that side. The largest value of the whole run is kept, and 0 stands for
            // never having been over the middle.
            foreach (var vehicle in rig.All)
                foreach (float z in (float[])[vehicle.Bounds.Min.Z, vehicle.Bounds.Max.Z]) most = MathF.Max(most, Over((vehicle.Thing.ToWorld(new(-half, 0, z)) + shift).Plan()));
        }
        Assert.InRange(most, 0, .4f);
        return seconds;

        float Over(Vector2 corner)
        {
            // To the nearest whole metre, which is enough as the lane hardly turns within one.
            float at = Enumerable.Range(0, (int)roads[link].Length).MinBy(metres => Vector2.DistanceSquared(roads.PointAt(link, metres), corner));
            // The twin runs the other way, so its point beside this one is at its length less at.
            // Twin counts as Id does, while the network is indexed by place: with index 130, Id 30
            // and Twin 31 the twin is found at 131.
            var middle = (roads.PointAt(link, at) + roads.PointAt(roads[link].Twin + link - roads[link].Id, roads[link].Length - at)) / 2;
            // Positive where the corner lies to the left of the middle, in metres; negative while
            // it is on his own side.
            return Vector2.Dot(middle - corner, Bearing.Right(roads[link].HeadingAt(at)));
        }
    }

    /// On a straight, at speed, also where he slows down with the key held: after a bend it led off the road.
    [Theory, InlineData(.15f, .1f, .8f), InlineData(6, .9f, 1.4f), InlineData(6, .9f, 1.4f, .25f)]
    public void A_key_moves_him_and_he_stays_in_his_lane(float seconds, float least, float most, float brakes = 0)
    {
        const int runUp = 20, metres = 260;
        int link = Straight(runUp + metres);
        var start = roads.PointAt(link, runUp);
        var rig = new Rig(track, trailer: "box", tonnes: 30, turn: Turns.Of(0, roads[link].HeadingAt(runUp) * 180 / MathF.PI));
        rig.Launch(50);
        var (hand, shift, right) = (new LeadingHand(roads), new Vector3(start.X, roads[link].HeightAt(runUp), start.Y) - rig.Truck.Thing.WorldPosition, Bearing.Right(roads[link].HeadingAt(runUp)));
        // Metres to the right of the line on which he started, negative to the left.
        float Aside() => Vector2.Dot((rig.Truck.Thing.WorldPosition + shift).Plan() - start, right);
        float farthest = 0;
        // Goes on for 6 s after the key is let go, so that he has time to settle before the last
        // check.
        for (float t = 0; t < seconds + 6; t += step)
        {
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, t < seconds ? 1 : 0, step, null);
            // The brakes are let go at 5, so that he keeps rolling and can still be led sideways.
            rig.Truck.Input.Brakes = rig.Truck.Speed > 5 ? brakes : 0;
            track.Step(step);
            farthest = MathF.Max(farthest, Aside());
        }
        Assert.InRange(farthest, least, most);
        Assert.InRange(Aside(), .4f, .7f); // where he wanted to be, without touching its edge
    }

    /// With two wheels on the road, as in every town. A small truck's trailer is wider than itself.
    [Theory, InlineData("juniper", 1), InlineData("dumpling", 1), InlineData("dumpling", 0)]
    [InlineData("juniper", 1, DrivingHelp.Light, 0), InlineData("juniper", 1, DrivingHelp.Light, 20), InlineData("juniper", 1, DrivingHelp.Light, 20, 2), InlineData("dumpling", 1, DrivingHelp.Light, 0, 4), InlineData("dumpling", 0, DrivingHelp.Light, 20)]
    public void Whoever_comes_along_parked_cars_is_led_past_them(string truck, float key, DrivingHelp help = DrivingHelp.Full, int bends = 0, float holds = 12)
    {
        const int runUp = 20, metres = 260;
        int link = Straight(runUp + metres);
        float heading = roads[link].HeadingAt(runUp);
        var (start, turn) = (roads.PointAt(link, runUp), Turns.Of(0, heading * 180 / MathF.PI));
        var rig = new Rig(track, truck, trailer: "box", tonnes: 10, turn: turn);
        rig.Launch(50);
        var (hand, from) = (new LeadingHand(roads) { Help = help, Practice = { Bends = bends } }, rig.Truck.Thing.WorldPosition);
        var shift = new Vector3(start.X, roads[link].HeightAt(runUp), start.Y) - from;
        // Four cars, at 90, 99, 108 and 117 m. They are 1.7 m wide and their middle is 2.25 m to
        // the right, so their near side is 1.4 m from the line he starts on. A key of 1 pushes him
        // towards them.
        for (int ahead = 90; ahead < 120; ahead += 9)
            track.Game.Add(new Thing("Parked", new Box(1.7f, 1.5f, 4.4f) { Centre = new(0, .75f, 0) }) { Tag = Tags.Wall, Position = from + Vector3.Transform(new(2.25f, 0, ahead), turn), Rotation = turn });
        for (float t = 0; t < 12; t += step)
        {
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, t < holds ? key : 0, step, null);
            track.Step(step);
        }
        // The last car ends about 119 m ahead. Without this check a rig that stopped before the
        // cars would pass as undamaged.
        Assert.InRange(Vector3.Distance(from, rig.Truck.Thing.WorldPosition), 140, 400);
        Assert.Equal((0, 0), (rig.Truck.Damage.Amount, rig.Truck.Hitch!.Trailer!.Vehicle.Damage.Amount));
    }

    /// Who doesn't steer along is carried outwards, and so a trailer caught the first car after a bend.
    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.ButTurns), InlineData(DrivingHelp.Light), InlineData(DrivingHelp.Light, 20)]
    public void Nobody_runs_wide_where_cars_are_parked(DrivingHelp help, int bends = 0)
    {
        const int runUp = 60, bend = 60;
        // The bend has to stay between one and two times this sharp for 60 m: a radius of 160 down
        // to 80 m. Negative is to the left, so the cars on the right stand on the outside.
        const float sharp = 1 / 160f, beside = 2.77f;
        var (link, along) = (from lane in Enumerable.Range(0, roads.Count) where roads[lane].Kind == LinkKind.Lane
                             from at in Enumerable.Range(runUp, Math.Max(0, (int)roads[lane].Length - runUp - 2 * bend)) select (lane, at)).First(one => Enumerable.Range(0, bend).All(metres => roads[one.lane].BendAt(one.at + metres) is > -2 * sharp and < -sharp));
        var start = roads.PointAt(link, along - runUp);
        var rig = new Rig(track, "dumpling", "box", tonnes: 10, turn: Turns.Of(0, roads[link].HeadingAt(along - runUp) * 180 / MathF.PI));
        rig.Launch(45);
        // The with belongs to the truck's position alone, so the shift has no height. The cars
        // below can thus be put on the level ground by subtracting it, and the road's height is
        // added only for the hand.
        var (hand, shift) = (new LeadingHand(roads) { Help = help, Practice = { Bends = bends } }, new Vector3(start.X, 0, start.Y) - rig.Truck.Thing.WorldPosition with { Y = 0 });
        // Six cars, from 20 m before the end of the measured bend to 25 m after it, turned as the
        // lane is at their place.
        for (int at = along + bend - 20; at < along + bend + 30; at += 9)
        {
            var (middle, heading) = (roads.PointAt(link, at), roads[link].HeadingAt(at));
            var place = middle + Bearing.Right(heading) * beside;
            track.Game.Add(new Thing("Parked", new Box(1.7f, 1.5f, 4.4f) { Centre = new(0, .75f, 0) }) { Tag = Tags.Wall, Position = new Vector3(place.X, 0, place.Y) - shift, Rotation = Turns.Of(0, heading * 180 / MathF.PI) });
        }
        for (float t = 0; t < 14; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift with { Y = roads[link].HeightAt(along) }, 0, step, null);
            track.Step(step);
        }
        Assert.Equal((0, 0), (rig.Truck.Damage.Amount, rig.Truck.Hitch!.Trailer!.Vehicle.Damage.Amount));
    }

    /// Before gates and narrow places he read that he can steer through bends, and saw none.
    [Fact]
    public void A_lane_that_swings_out_to_a_gate_is_no_bend_of_its_road()
    {
        const int sees = 160; // metres
        int gates = 0, turns = 0;
        for (int link = 0; link < roads.Count; link++)
        {
            if (roads[link] is not { Kind: LinkKind.Lane } lane) continue;
            // A new one for every lane, as it carries what it saw from one place to the next.
            var along = new SteeringAlong(roads);
            for (float at = 0; at < lane.Length; at += 10)
            {
                along.Takes(new LanePlace(link, at), 0, 12, isMet: false, astray: 0, step);
                // Only places with a bend in sight count, and only where the way can be followed
                // for the whole 160 m, as both headings are needed.
                if (along.Bend == 0 || !roads.Onward(new(link, at), 0, out _, out float before) || !roads.Onward(new(link, at), sees, out _, out float after)) continue;
                bool isGate = roads.OpenFor(new(link, at), sees) < sees;
                float turn = MathF.Abs(Bearing.Turn(before, after)) * 180 / MathF.PI;
                // Leaves out what could be either. A gate counts if the road's heading is the same
                // beyond it to within 1 degree, a bend only from 40 degrees on; one of 25 is
                // skipped.
                if (isGate ? turn > 1 : turn < 40) continue;
                Assert.True(along.IsSwing == isGate, $"{lane.Road} {link} {at}");
                if (isGate) gates++;
                else turns++;
            }
        }
        // Makes sure that the filters above left enough to check; with none left the loop would
        // pass unseen.
        Assert.True(gates > 20 && turns > 100, $"{gates} {turns}");
    }

    /// <summary>
    /// Below .0005 at every whole metre means a radius of more than 2000 m. First throws if the
    /// network has no such lane.
    /// </summary>
    static int Straight(int metres) =>
        Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Lane } lane && lane.Length > metres && Enumerable.Range(0, metres).All(at => MathF.Abs(lane.BendAt(at)) < .0005f));

    /// Also askew, and with his trailer.
    [Theory]
    [InlineData(3.6f, 0, DrivingHelp.Full), InlineData(3.6f, 0, DrivingHelp.ButTurns), InlineData(3.6f, 15, DrivingHelp.Full), InlineData(3.6f, -25, DrivingHelp.ButTurns), InlineData(5.2f, 0, DrivingHelp.Full), InlineData(5.2f, -20, DrivingHelp.ButTurns)]
    public void Who_asks_for_help_on_the_wrong_side_is_led_back_to_his_own(float left, float askew, DrivingHelp help)
    {
        const int runUp = 20;
        int link = Straight(runUp + 240);
        float heading = roads[link].HeadingAt(runUp) * 180 / MathF.PI;
        var right = Bearing.Right(roads[link].HeadingAt(runUp));
        var start = roads.PointAt(link, runUp) - right * left;
        var rig = new Rig(track, trailer: "box", tonnes: 30, turn: Turns.Of(0, heading + askew));
        var (hand, shift) = (new LeadingHand(roads) { Help = help }, new Vector3(start.X, roads[link].HeightAt(runUp), start.Y) - rig.Truck.Thing.WorldPosition);
        for (float t = 0; t < 18; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, null);
            track.Step(step);
        }
        // He starts left of his lane's middle, so having moved right by just that much gives 0.
        // From 3.6 m, a move of 3.2 gives -.4, which is still allowed.
        Assert.InRange(Vector2.Dot((rig.Truck.Thing.WorldPosition + shift).Plan() - start, right) - left, -.6f, .6f);
    }

    /// From the bar of a check: it led into the meadow.
    [Theory, InlineData(-1), InlineData(1)]
    public void Who_holds_a_key_as_he_gathers_speed_behind_a_bar_stays_on_the_road(int key)
    {
        const int metres = 80;
        int post = Enumerable.Range(0, roads.Count).First(static link => roads[link].Kind == LinkKind.TruckPost);
        float bar = roads[post].Length / 2, heading = roads[post].HeadingAt(bar);
        var at = roads.PointAt(post, bar);
        var rig = new Rig(track, trailer: "box", tonnes: 30, turn: Turns.Of(0, heading * 180 / MathF.PI));
        var (hand, shift) = (new LeadingHand(roads), new Vector3(at.X, roads[post].HeightAt(bar), at.Y) - rig.Truck.Thing.WorldPosition);
        // Twice as long as the drive, because the loop measures its 80 m as the crow flies and the
        // lane may wind.
        Vector2[] lane = [.. roads.Line(post, 2 * metres, bar)];
        for (float t = 0; Vector2.Distance(Here(), at) < metres; t += step)
        {
            Assert.InRange(t, 0, 40);
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, null);
            track.Step(step);
            Assert.InRange(lane.Min(point => Vector2.Distance(point, Here())), 0, 2.2f);
        }

        Vector2 Here() => (rig.Truck.Thing.WorldPosition + shift).Plan();
    }

    /// With the key still held; it steered him into whoever stood before him. Pressed anew it is his own.
    [Theory, InlineData(-1), InlineData(1)]
    public void Who_comes_to_rest_as_he_steers_along_stays_in_his_lane(int key)
    {
        int lane = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Lane, Length: > 300 });
        var along = new SteeringAlong(roads);
        bool Takes(float wish, float speed, bool isLed = true) => along.Takes(isLed ? new LanePlace(lane, 100) : null, wish, speed, isMet: false, astray: 0, step);
        Assert.True(Takes(key, 12));
        // Slows down by 1 m/s in a second. From 2 m/s on he has no place on a lane any more, and
        // the held key must still be taken.
        for (float speed = 12; speed > 0; speed -= step) Assert.True(Takes(key, speed, isLed: speed > 2));
        Assert.True(Takes(key, 0, isLed: false));
        // The answer doesn't matter here, but the call does: it shows that the key was let go, so
        // that the next press is a new one.
        Takes(0, 0, isLed: false);
        Assert.False(Takes(key, 0, isLed: false));
    }

    /// <summary>
    /// One IdleHands goes through all the drives, so their seconds add up. After 40 s nothing is
    /// missed yet, and 60 s with nothing to steer change nothing. Another 25 s are then enough,
    /// which they can only be if the first 40 still count.
    /// </summary>
    [Fact]
    public void Who_leaves_the_wheel_alone_is_slowed_down_where_there_is_something_to_steer_until_he_touches_it()
    {
        const float speed = 20;
        var hands = new IdleHands();
        void Drive(float seconds, float wish = 0, bool areWanted = true, bool areOfUse = true) { for (float t = 0; t < seconds; t += step) hands.Advance(areWanted, areOfUse, true, wish, false, speed, step); }
        Drive(40);
        Assert.False(hands.AreMissed);
        Drive(60, areOfUse: false);
        Assert.True(!hands.AreMissed && hands.Pace > speed);
        Drive(25);
        Assert.True(hands.AreMissed && hands.Pace < .7f * speed);
        // A short touch is enough to clear it and to lift the pace above his speed again.
        Drive(.1f, wish: -1);
        Assert.True(!hands.AreMissed && hands.Pace > speed);
        Drive(100, areWanted: false);
        Assert.False(hands.AreMissed);
    }
}
