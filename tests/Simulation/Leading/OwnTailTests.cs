/*
 * Backs a simulated truck up and checks where its tail ends. Each test builds a Rig on the shared
 * track, then repeats one round: set the pedal, ask LeadingHand.Lead (or OwnTail.Hold) for the
 * steering, step the track. The rig drives on the test track while the hand is told a position
 * moved by a fixed shift, so that same shift has to be added to measured points before they are
 * compared with a bay in the world.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who steers himself and backs up.
public sealed class OwnTailTests : TrackTest
{
    /// <summary>
    /// Given both to the hand and to the track in each round, so that the time the hand counts and
    /// the time the truck moves stay equal.
    /// </summary>
    const float step = .02f; // seconds
    static readonly RoadNetwork roads = RoadNetwork.Whole;
    /// <summary>
    /// Added only to the position told to Lead, so the hand finds no road or yard nearby that could
    /// steer for him.
    /// </summary>
    static readonly Vector3 far = new(50_000, 0, 0); // from every road

    [Theory, InlineData(-1, DrivingHelp.Light), InlineData(1, DrivingHelp.Light), InlineData(1, DrivingHelp.Steady), InlineData(-1, DrivingHelp.ButTurns), InlineData(1, DrivingHelp.Full)]
    public void Backwards_a_key_says_where_the_tail_goes_and_let_go_the_rig_straightens(int key, DrivingHelp help)
    {
        const float holds = 6, most = 45; // seconds, degrees
        // With 10 the loop runs 16 s, the last 10 without a key; with 0 it ends after 6 s and the
        // check for a straight rig is left out.
        float rests = help is DrivingHelp.Light or DrivingHelp.Steady ? 10 : 0; // else his foot alone straightens it
        var rig = new Rig(track, trailer: "box", tonnes: 30);
        var hand = new LeadingHand(roads) { Help = help };
        float folded = 0;
        for (float t = 0; t < holds + rests; t += step)
        {
            rig.Truck.Powertrain!.Transmission.Direction = -1;
            // The pedal is released from 2 m/s on, which keeps the rig at a walking pace however
            // long the loop runs.
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = rig.Truck.Speed < 2 ? .6f : 0 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + far, t < holds ? key : 0, step, null);
            track.Step(step);
            // The greatest fold of the whole run, so a rig that folds too far while it straightens
            // is caught as well.
            folded = MathF.Max(folded, MathF.Abs(rig.Hitch.Joint!.Yaw));
        }
        Assert.InRange(folded, 8, most);
        // How far the trailer's rear end lies to the side of the truck. Multiplied by the key, one
        // range serves both sides: key -1 with the end at X -5 gives 5.
        Assert.InRange(key * Vector3.Dot(rig.Trailer!.Thing.ToWorld(new(0, 0, rig.Trailer.Bounds.Min.Z)) - rig.Position, Vector3.UnitX), 1, 30);
        if (rests > 0) Assert.InRange(MathF.Abs(rig.Hitch.Joint!.Yaw), 0, 4);
    }

    /// With a trailer from where he lets go of his key; without one as long as its wheels stay turned.
    [Theory, InlineData(-.35f, null), InlineData(.35f, null), InlineData(-1, "box"), InlineData(1, "box"), InlineData(1, "lowbed")]
    public void The_marks_on_the_ground_show_where_the_tail_will_be(float turned, string? trailer)
    {
        const float settles = 5, goes = 8, beside = .5f; // seconds, metres
        var rig = new Rig(track, trailer: trailer, tonnes: 30);
        var tail = new OwnTail();
        // A new TailWay for each call, so that it tells where the bumper is now and not where it
        // was when the test began.
        Vector3 Bumper() => new TailWay(rig.Truck).Behind(0, 0).At;
        void Back(Func<bool> until, float key)
        {
            while (!until())
            {
                rig.Truck.Powertrain!.Transmission.Direction = -1;
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = rig.Truck.Speed < 2 ? .6f : 0 };
                // Where Hold returns false the test points the wheels itself, at the same angle in
                // both phases, so the curve goes on after the key is let go.
                if (!tail.Hold(rig.Truck, key, step)) LeadingHand.Point(rig.Truck, turned);
                track.Step(step);
            }
        }

        double end = track.Game.Clock.Now + settles;
        Back(() => track.Game.Clock.Now > end, turned);
        // The forecast is taken once, at the moment the key is let go, and is not renewed while he
        // backs up.
        var (from, goal) = (Bumper(), new TailWay(rig.Truck).Behind(goes, 0).At);
        // Ends by distance and not by time: once the bumper is as far from its start as the
        // forecast point was, the two places can be compared whatever the speed was.
        Back(() => Vector3.Distance(Bumper(), from) >= Vector3.Distance(goal, from), 0);
        Assert.InRange(Vector2.Distance(Bumper().Plan(), goal.Plan()), 0, beside);
        Assert.InRange((goal - from).X * MathF.Sign(turned), 2, goes);
    }

    [Theory, InlineData(-1), InlineData(1)]
    public void Before_his_bay_his_key_wins_and_let_go_the_truck_parks(int key)
    {
        const float ahead = 26, holds = 3.5f, most = 40, tail = 6.2f, exact = 1.5f; // metres, seconds, seconds, metres, metres
        var region = RegionRecord.All.First();
        var spot = region.Sites[0].TrailerSpots![0];
        var bay = spot.Middle + region.Placement.WorldPosition.At;
        // Turned to the bay's heading from the start, so that a shift alone, without a rotation,
        // brings track and world together.
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, (float)spot.Heading));
        // Truck position plus shift is the bay's middle plus 26 m forward, so he starts straight
        // in front of it.
        var shift = bay + rig.Truck.Thing.Forward * ahead - rig.Truck.Thing.WorldPosition;
        var hand = new LeadingHand(roads) { Help = DrivingHelp.Light, Goal = bay.Plan() };
        Back(holds, key);
        Assert.True(hand.CanBackIn);
        // The joint's yaw has the opposite sign to the key: key 1 needs a yaw between -45 and -4.
        Assert.InRange(-key * rig.Hitch.Joint!.Yaw, 4, 45);
        Back(most, 0);
        Assert.InRange(rig.Truck.Speed, 0, .1f);
        // The point 6.2 m ahead of the trailer's rear end has to lie within 1.5 m of the bay's
        // middle, seen from above.
        Assert.InRange(Vector2.Distance((rig.Trailer!.Thing.ToWorld(new(0, 0, rig.Trailer.Bounds.Min.Z + tail)) + shift).Plan(), bay.Plan()), 0, exact);

        void Back(float seconds, int key)
        {
            rig.Truck.Powertrain!.Transmission.Direction = -1;
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = rig.Truck.Speed < 2 ? .6f : 0 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, null);
                track.Step(step);
            }
        }
    }

    /// He sees by the lines on the ground where its tail will go, and points them towards the middle of the bay, the less the nearer it is. Or he touches a key for a second, or none.
    [Theory]
    [InlineData(DrivingHelp.ButTurns, 4, 0, 25, true)]
    [InlineData(DrivingHelp.ButTurns, 4, 2, 25, true)]
    [InlineData(DrivingHelp.ButTurns, 4, 0, 0, false)]
    [InlineData(DrivingHelp.ButTurns, 1, 2, 3, false)]
    [InlineData(DrivingHelp.Full, 0, 2, 3, false)]
    [InlineData(DrivingHelp.Light, 4, 0, 25, true)]
    [InlineData(DrivingHelp.Light, 0, 2, 3, false)]
    public void Who_steers_along_into_his_bay_has_parked_himself(DrivingHelp help, float aside, float from, float until, bool isHis)
    {
        const float ahead = 34, far = 12, most = .35f, little = .08f, soon = .6f, tail = 6.2f, exact = 1.5f; // metres, radians, metres
        var region = RegionRecord.All.First();
        var spot = region.Sites[0].TrailerSpots![0];
        var bay = spot.Middle + region.Placement.WorldPosition.At;
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, (float)spot.Heading));
        // Subtracting the right vector starts him 4 m to the left of the bay's line where aside is
        // 4, and 34 m in front of it.
        var shift = bay + rig.Truck.Thing.Forward * ahead - rig.Truck.Thing.Right * aside - rig.Truck.Thing.WorldPosition;
        var hand = new LeadingHand(roads) { Help = help, Goal = bay.Plan() };
        // Kept from before he moves. It stays the bay's sideways axis while the truck itself
        // turns.
        var right = rig.Truck.Thing.Right;
        rig.Truck.Powertrain!.Transmission.Direction = -1;
        // A key window longer than a second means he steers by eye and stops within .08 of his
        // aim. For a one-second touch nothing is close enough, so the key stays down.
        float sees = until - from > 1 ? little : 0; // a touch has no reason
        for (float t = 0; t < 25; t += step)
        {
            // Sideways distance as a wished angle, plus the trailer's present angle, plus part of
            // the fold that will still turn it. With the bay 2.4 m to the right and all straight
            // it is 2.4 / 12 = .2, so he presses right; once the trailer's angle is -.2 the sum is
            // 0 and he lets go. The clamp is reached at 4.2 m.
            float missing = Math.Clamp(Vector3.Dot(bay - shift - rig.Trailer!.Thing.WorldPosition, right) / far, -most, most) + Vector3.Dot(rig.Trailer.Thing.Forward, right) + soon * rig.Hitch.Joint!.Yaw * MathF.PI / 180;
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, t >= from && t < until && MathF.Abs(missing) > sees ? MathF.Sign(missing) : 0, step, null);
            track.Step(step);
        }
        Assert.InRange(Vector2.Distance((rig.Trailer!.Thing.ToWorld(new(0, 0, rig.Trailer.Bounds.Min.Z + tail)) + shift).Plan(), bay.Plan()), 0, exact);
        Assert.Equal((isHis, isHis), (hand.ByHand.IsByHand, hand.ByHand.IsAtOnce));
    }

    [Fact]
    public void Who_steers_under_a_trailer_and_still_backs_up_does_not_push_it_away()
    {
        const float before = 5, most = .8f; // metres
        var rig = new Rig(track);
        // On the ground, 5 m behind the hitch and in line with it, so backing straight meets it.
        var trailer = rig.Put("box", rig.Hitch.At with { Y = 0 } - new Vector3(0, 0, before), 15);
        track.Run(1);
        // The trailer's place is noted only after the track has run, so its settling does not
        // count as being pushed.
        var (hand, from) = (new LeadingHand(roads) { Help = DrivingHelp.Light }, trailer.Thing.WorldPosition);
        rig.Truck.Powertrain!.Transmission.Direction = -1;
        for (float t = 0; t < 12; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            // The wish of .01 keeps a key touched in every step. The returned steering is not
            // used, so the wheels are not turned by it.
            hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + far, .01f, step, null);
            track.Step(step);
        }
        Assert.True(rig.Hitch.IsAttached && hand is { HasTrailer: true, HasToDriveOn: false });
        // Full throttle for 12 s has to couple the trailer and still leave it within .8 m of where
        // it stood.
        Assert.InRange(Vector3.Distance(from, trailer.Thing.WorldPosition), 0, most);
    }

    /// Its rim halts him like a road's edge, but nobody leads him there as long as he touches his keys now and then.
    [Fact]
    public void In_a_yard_who_steers_himself_backs_up_as_long_as_he_holds_the_pedal()
    {
        const float runs = 20, backs = 8, far = 10; // seconds, metres
        var region = RegionRecord.All.First();
        var rig = new Rig(track, trailer: "box", tonnes: 25);
        var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.Light }, region.Sites[0].Middle + region.Placement.WorldPosition.At - rig.Truck.Thing.WorldPosition);
        Hold(runs, 1);
        // Shows that the rim really has halted him; otherwise backing up afterwards would prove
        // nothing.
        Assert.Equal(WaitFor.Edge, rig.Truck.RollGuard.Waits);
        var from = rig.Position;
        Hold(backs, -1);
        Assert.True(Vector3.Distance(from, rig.Position) > far);
        Assert.False(hand.HasToDriveOn);

        void Hold(float seconds, int gear)
        {
            rig.Truck.Powertrain!.Transmission.Direction = gear;
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                // True for about one step in each second, which makes a brief touch of the key,
                // too weak to steer by.
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, t % 1 < step ? .01f : 0, step, null);
                track.Step(step);
            }
        }
    }
}
