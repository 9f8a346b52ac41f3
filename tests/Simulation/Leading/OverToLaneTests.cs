/*
 * Starts a standing rig beside or across its lane, holds the throttle for 14 s and checks that it
 * ends up in the lane, facing along it and still moving. The rig drives on a flat track, and shift
 * carries its position to the plan, where LeadingHand steers and the result is measured.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// On an empty road he stood on its other side, or across it, and drove on there, nose to nose with whoever came.
public sealed class OverToLaneTests : TrackTest
{
    [Theory]
    [InlineData(DrivingHelp.Full, 3.6f, 0), InlineData(DrivingHelp.Full, 2, -40), InlineData(DrivingHelp.ButTurns, 0, 55)]
    [InlineData(DrivingHelp.Light, 2, -40), InlineData(DrivingHelp.Light, 2, 40)]
    public void Who_stands_there_and_only_holds_W_is_soon_in_his_own_lane(DrivingHelp help, float left, float turned)
    {
        const float step = .02f, soon = 14, beside = 1, askew = 8; // seconds, metres, degrees
        const int begins = 30, length = 150;
        var roads = RoadNetwork.Whole;
        // The first lane whose opening 150 m have no bend tighter than a radius of 500 m, so that
        // coming over is all the steering there is to do.
        int link = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Lane, Length: > length } lane && Enumerable.Range(0, length).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 500f));
        float its = roads[link].HeadingAt(begins);
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, its * 180 / MathF.PI + turned));
        // left counts to the left of the lane's middle, while a positive turned points him to the
        // right of its heading.
        var start = roads.PointAt(link, begins) - Bearing.Right(its) * left;
        var (hand, shift) = (new LeadingHand(roads) { Help = help }, new Vector3(start.X, roads[link].HeightAt(begins), start.Y) - rig.Truck.Thing.WorldPosition);
        for (float t = 0; t < soon; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, null);
            track.Step(step);
        }
        var (place, forward) = ((rig.Truck.Thing.WorldPosition + shift).Plan(), rig.Truck.Thing.Forward.Plan());
        // Searches with the road's heading and not with his own, so that a rig facing the wrong
        // way isn't measured against the lane it happens to face along.
        Assert.True(roads.Nearest(place, Bearing.Forward(its), out var lane));
        its = roads[lane.Link].HeadingAt(lane.Along);
        Assert.InRange(Vector2.Dot(place - roads.PointAt(lane.Link, lane.Along), Bearing.Right(its)), -beside, beside);
        Assert.InRange(Bearing.Turn(its, Bearing.Of(forward)) * 180 / MathF.PI, -askew, askew);
        Assert.InRange(rig.Truck.Speed, 2, 20);
    }
}
