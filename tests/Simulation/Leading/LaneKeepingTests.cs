/*
 * Checks LaneKeeping without a truck or physics, by feeding it places and directions on the plan
 * and reading the bend it answers with. Roll turns that answer into a path, step by step, and
 * measures where it ends beside the lane; the other tests ask at chosen points. A LaneKeeping
 * carries what it learnt from one call to the next, so tests make a new one where earlier places
 * would disturb the result.
 */
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Points that roll over the plan as the lane leads them, with nobody at the wheel.
public sealed class LaneKeepingTests
{
    const float speed = 15, step = .05f;
    static readonly RoadNetwork roads = RoadNetwork.Whole;
    static readonly int[] lanes = [.. Enumerable.Range(0, roads.Count).Where(link => roads[link] is { Kind: LinkKind.Lane, Length: > 300 })];

    /// Metres beside the middle of his lane after so many seconds; to the right.
    static float Roll(int lane, float along, float beside, float turned, float seconds = 5)
    {
        var (keeping, link) = (new LaneKeeping(roads), roads[lane]);
        float heading = link.HeadingAt(along) + turned;
        var at = roads.PointAt(lane, along) + Bearing.Right(heading) * beside;
        // The heading turns first and the point then moves along the new one. The bend is held to
        // .03 per metre, a radius of 33 m, so one step of .75 m turns him by .0225 at most. Only a
        // start on the left is passed on as aside: -3.4 gives 3.4, while 1.5 gives 0.
        for (float t = 0; t < seconds; t += step, at += Bearing.Forward(heading) * speed * step)
            heading += Math.Clamp(keeping.Bend(at, Bearing.Forward(heading), link.HeightAt(along + t * speed), speed, false, step, aside: Math.Max(0, -beside)), -.03f, .03f) * speed * step;
        var middle = Enumerable.Range(0, (int)link.Length).Select(metres => (float)metres).MinBy(metres => Vector2.Distance(roads.PointAt(lane, metres), at));
        return Vector2.Dot(at - roads.PointAt(lane, middle), Bearing.Right(link.HeadingAt(middle)));
    }

    [Theory]
    [InlineData(0, 0, -.6f, .6f)]
    [InlineData(1.5f, 0, -.6f, .8f)] // on the verge: back
    [InlineData(0, .25f, -.6f, 2)] // off to the right: back
    [InlineData(-3.4f, 0, -4.5f, -2.4f)] // overtakes there
    [InlineData(0, 1.2f, 20, 90)] // wants to leave the road
    public void Whoever_lets_go_stays_in_his_lane_unless_he_means_to_leave_it(float beside, float turned, float least, float most)
    {
        // In 5 s at 15 m/s he rolls 75 m, from metre 100 to about 175, well inside lanes of more
        // than 300 m.
        foreach (int lane in lanes) Assert.InRange(Roll(lane, 100, beside, turned), least, most);
    }

    /// Others turn into his road there: their ways aren't his.
    [Fact]
    public void Who_is_pushed_aside_in_a_junction_is_led_back_to_his_own_lane()
    {
        int[] junctions = [.. Enumerable.Range(0, roads.Count).Where(static link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Straight, Length: > 30 })];
        Assert.NotEmpty(junctions);
        foreach (int link in junctions)
        {
            var keeping = new LaneKeeping(roads);
            float Bend(float along, float left, float turned) => keeping.Bend(roads.PointAt(link, along) - Bearing.Right(roads[link].HeadingAt(along)) * left,
                Bearing.Forward(roads[link].HeadingAt(along) - turned), roads[link].HeightAt(along), 6, false, step);
            float middle = roads[link].Length * .6f;
            // One call in the middle of the way, 8 m earlier, lets it know which way is his before
            // he is pushed aside. The loop then holds him 2.8 m to the left and turned left by
            // .42, about 24 degrees, for 2 s.
            Bend(middle - 8, 0, 0);
            for (float t = 0; t < 2; t += step) Bend(middle, 2.8f, .42f);
            // Positive is to the right, back to his way, and more than .02 means a radius under 50
            // m.
            Assert.True(Bend(middle, 2.8f, .42f) > .02f, $"{roads[link].Road} {link}");
        }
    }

    /// Metres a second on a straight and before the sharpest bend.
    [Fact]
    public void It_slows_him_down_for_bends_alone()
    {
        static float Bend(int lane, float at) => MathF.Abs(roads[lane].BendAt(at));
        static float Pace(int lane, float at)
        {
            var keeping = new LaneKeeping(roads);
            // Pace is given no place, so Bend has to be called first to tell it where he is.
            keeping.Bend(roads.PointAt(lane, at), Bearing.Forward(roads[lane].HeadingAt(at)), roads[lane].HeightAt(at), speed, false, step);
            return keeping.Pace(speed, 2.4f);
        }
        static float Worst(int lane) => Enumerable.Range(60, 200).Max(at => Bend(lane, at));
        // The lane whose worst bend is the mildest must allow twice the speed he drives at.
        Assert.True(Pace(lanes.MinBy(Worst), 60) > 30);
        int sharp = lanes.MaxBy(Worst);
        // Asks 10 m before the sharpest metre, where he must already be slowed to 14 m/s or less,
        // but not to a halt.
        Assert.InRange(Pace(sharp, Enumerable.Range(60, 200).MaxBy(at => Bend(sharp, at)) - 10), 3, speed - 1);
    }

    [Fact]
    public void It_leads_nobody_in_yards_at_a_walk_or_off_the_road()
    {
        // The lane that bends most at metre 100, so that the first answer is surely not 0 and the
        // zeros after it mean something.
        var (keeping, lane) = (new LaneKeeping(roads), lanes.MaxBy(lane => MathF.Abs(roads[lane].BendAt(100))));
        float Bend(int link, float beside, float speed)
        {
            var ahead = Bearing.Forward(roads[link].HeadingAt(100));
            return keeping.Bend(roads.PointAt(link, 100) + Bearing.Right(roads[link].HeadingAt(100)) * beside, ahead, roads[link].HeightAt(100), speed, true, step);
        }
        Assert.NotEqual(0, Bend(lane, 0, 15));
        Assert.Equal(0, Bend(lane, 0, 1.5f));
        Assert.Equal(0, Bend(lane, 9, 15));
        int yard = Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Yard, Length: > 110 });
        Assert.Equal(0, Bend(yard, 0, 15));
    }
}
