/*
 * Checks parking and yard driving for somebody who steers himself. One test judges a whole set of
 * simulated beginners by their results; the others step a rig on the flat track and use shift to
 * place it at a real bay or yard on the plan, where LeadingHand gets its position.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Who really steers parks himself, too.
public sealed class OwnBayTests : TrackTest
{
    const float step = .02f; // seconds
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    [Fact]
    public void A_beginner_with_late_fingers_gets_into_nearly_every_bay_within_a_minute()
    {
        const float soon = 60; // seconds
        var all = BayNovice.Drive(RegionRecord.All.First(), "box", "Market").ToArray();
        Assert.True(all.Length > 5);
        // One bay may go wrong or take too long, but no more; the number of presses is held for
        // all of them, that one included.
        Assert.InRange(all.Count(static one => one.Fault != null || one.Seconds > soon), 0, 1);
        Assert.All(all, static one => Assert.InRange(one.Presses, 1, 20));
    }

    /// From some way beside his bay he ends beside it, unless he is nearly there: then his trailer gets straight, and he halts in it.
    [Theory, InlineData(14, 3, false), InlineData(7, .8f, true)]
    public void Without_a_key_his_tail_runs_straight_back(float ahead, float aside, bool isParked)
    {
        const float tail = 6.2f, exact = 1, most = 20; // metres, seconds
        var region = RegionRecord.All.First();
        var spot = region.Sites[0].TrailerSpots![0];
        var bay = spot.Middle + region.Placement.WorldPosition.At;
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, (float)spot.Heading));
        var trailer = rig.Trailer!;
        // A point on the trailer's middle line, 6.2 m before its rear end. It is worked out anew
        // at each call, as the trailer moves and turns.
        Vector3 Pivot() => trailer.Thing.ToWorld(new(0, 0, trailer.Bounds.Min.Z + tail));
        // Chosen so that the pivot begins exactly ahead metres before the bay and aside metres to
        // its right.
        var shift = bay + trailer.Thing.Forward * ahead + trailer.Thing.Right * aside - Pivot();
        var hand = new LeadingHand(roads) { Help = DrivingHelp.Steady, Goal = bay.Plan() };
        rig.Truck.Powertrain!.Transmission.Direction = -1;
        // Metres still to go back, measured along the trailer: it begins at ahead and falls below
        // zero once the pivot is past the bay.
        float Left() => Vector3.Dot(Pivot() + shift - bay, trailer.Thing.Forward);
        for (float t = 0; t < most && Left() > -1; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = rig.Truck.Speed < 2 ? .6f : 0 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, null);
            track.Step(step);
            Assert.False(hand.IsBacking);
        }
        // Rolling on to -1 with .8 m aside would leave him 1.28 m away, so the parked case only
        // passes if he also halts or gets straighter. The other may end up to 6 m away, but its
        // way aside is held to 2.7 to 3.3 m below.
        Assert.InRange(Vector2.Distance((Pivot() + shift).Plan(), bay.Plan()), isParked ? 0 : exact, isParked ? exact : 2 * aside);
        if (!isParked) Assert.InRange(Vector3.Dot(Pivot() + shift - bay, trailer.Thing.Right), aside - .3f, aside + .3f);
    }

    /// A parked trailer, and he looks elsewhere.
    [Fact]
    public void In_a_yard_he_is_halted_before_what_he_would_run_into()
    {
        const float ahead = 34; // metres
        var region = RegionRecord.All.First();
        var rig = new Rig(track, trailer: "box", tonnes: 25);
        // Puts him in the middle of the yard. No Goal is set, so there is no bay that could
        // explain his halt.
        var shift = region.Sites[0].Middle + region.Placement.WorldPosition.At - rig.Truck.Thing.WorldPosition;
        rig.Put("box", new(0, 0, ahead), 15);
        track.Run(1);
        rig.Launch(30);
        var hand = new LeadingHand(roads) { Help = DrivingHelp.Steady };
        // At 30 km/h he would cover 67 m in 8 s, far beyond the trailer 34 m ahead. The throttle
        // stays down, so the halt has to come from the help.
        for (float t = 0; t < 8; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, null);
            track.Step(step);
        }
        Assert.InRange(rig.Truck.Damage.Amount, 0, .003f);
    }
}
