/*
 * Drives a truck along a yard's lane, turns it towards a business for sale and lets go of the key.
 * LeadingHand then either lets it go on there or, if it has a load's spot as its goal, leads it
 * back. Turned compares the truck with the lane's heading, once on letting go and once 2.5 s
 * later.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody in a yard where a business is for sale, on level ground.
public sealed class PriceTagTests : TrackTest
{
    const float step = .02f, walk = 4, before = 15; // s, m/s, metres
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// But for who is here for a load, it only lies on his way.
    [Theory, InlineData(false), InlineData(true)]
    public void Who_steers_towards_it_is_not_led_back_to_the_lane(bool isForLoad)
    {
        var record = RegionRecord.All.First();
        var tag = record.Stops.SelectMany(static stop => stop.Services!).First(static service => service.Kind == "PropertyBuy").At.Plan() + record.Placement.WorldPosition.At.Plan();
        var yard = roads.YardAt(tag)!;
        var lane = roads[yard.Lane];
        // The metre of the lane nearest to the tag, less 15 m, so that he can still turn off
        // before he reaches it.
        float along = Enumerable.Range(0, (int)lane.Length).MinBy(at => Vector2.Distance(roads.PointAt(yard.Lane, at), tag)) - before;
        var start = roads.PointAt(yard.Lane, along);
        float heading = lane.HeadingAt(along), side = MathF.Sign(Vector2.Dot(tag - start, Bearing.Right(heading)));
        var rig = new Rig(track, turn: Turns.Of(0, heading * 180 / MathF.PI));
        var shift = new Vector3(start.X, lane.HeightAt(along), start.Y) - rig.Truck.Thing.WorldPosition;
        rig.Launch(walk * 3.6f);
        var hand = new LeadingHand(roads) { Goal = isForLoad ? yard.Spots[0].Middle.Plan() + yard.Shift : null };
        // Times the side, so that degrees towards the tag are positive on either side of the lane.
        float Turned() => Bearing.Turn(heading, Bearing.Of(rig.Truck.Thing.Forward.Plan())) * side * 180 / MathF.PI;
        Go(1.2f, side);
        float letsGo = Turned();
        // Unless the key has really turned him, the comparison below would say nothing.
        Assert.True(letsGo > 5);
        Go(2.5f, 0);
        // One line for both cases. If he let go at 12 degrees, 11 passes only without a load, and
        // 6 only with one.
        Assert.True(Turned() > letsGo - 2 != isForLoad, $"{letsGo} to {Turned()}");

        void Go(float seconds, float wish)
        {
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = .5f };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, wish, step, null);
                track.Step(step);
            }
        }
    }
}
