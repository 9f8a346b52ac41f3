namespace Roadmirth.Tests;

public sealed class MathsTests
{
    static void Near(Vector3 expected, Vector3 actual, float by = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) < by, $"{actual}, not {expected}");

    [Fact]
    public void Angles_come_back_as_they_went_in()
    {
        for (int pitch = -90; pitch <= 90; pitch += 15)
            for (int yaw = -165; yaw <= 180; yaw += 15)
                for (int roll = -165; roll <= 180; roll += 45)
                {
                    var turn = Turns.Of(pitch, yaw, roll);
                    Assert.True(Math.Abs(Quaternion.Dot(turn, Turns.Of(Turns.Angles(turn)))) > .99999f, $"{pitch} {yaw} {roll}");
                    if (Math.Abs(pitch) < 90 && yaw < 180 && roll < 180) Near(new(pitch, yaw, roll), Turns.Angles(turn), .05f);
                }
    }

    [Fact]
    public void Looking_and_shortest_turns_reach_every_direction()
    {
        Vector3[] ways = [new(0, 0, 1), new(0, 0, -1), new(1, 0, 0), new(0, 1, 0), new(0, -1, 0), new(.3f, -.5f, -2), new(-5, .1f, .1f)];
        foreach (var to in ways)
        {
            Near(Vector3.Normalize(to), Vector3.Transform(Vector3.UnitZ, Turns.Looking(to)));
            foreach (var from in ways) Near(Vector3.Normalize(to), Vector3.Transform(Vector3.Normalize(from), Turns.Between(from, to)));
        }
        Assert.True(Vector3.Transform(Vector3.UnitY, Turns.Looking(new(3, 1, 1))).Y > .9f); // upright
        Assert.Equal(Quaternion.Identity, Turns.Looking(Vector3.Zero));
    }

    [Theory]
    [InlineData(0, 90, 90)]
    [InlineData(350, 10, 20)]
    [InlineData(10, 350, -20)]
    [InlineData(-170, 170, -20)]
    [InlineData(720, 30, 30)]
    public void The_way_between_angles_is_the_short_one(float from, float to, float way)
    {
        Assert.Equal(way, Turns.Way(from, to), .001f);
        var (a, b) = (Vector3.Transform(Vector3.UnitZ, Turns.Of(0, from)), Vector3.Transform(Vector3.UnitZ, Turns.Of(0, to)));
        Assert.Equal(way, Turns.Signed(a, b, Vector3.UnitY), .01f);
        Assert.Equal(Math.Abs(way) / 2, Turns.Signed(a, Vector3.Transform(Vector3.UnitZ, Turns.Towards(Turns.Of(0, from), Turns.Of(0, to), Math.Abs(way) / 2)), Vector3.UnitY * way), .01f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(7)]
    public void A_soft_approach_arrives_in_time_and_never_swings_over(int framesPerSecond)
    {
        var (now, speed, before) = (0f, 0f, 0f);
        for (int i = 0; i < 2 * framesPerSecond; i++)
        {
            now = Approach.Softly(now, 10, ref speed, .5f, 1f / framesPerSecond);
            Assert.InRange(now, before, 10);
            before = now;
            if (i == framesPerSecond / 2) Assert.InRange(now, 4, 9.5f);
        }
        Assert.Equal(10, now, .05f);
    }

    [Fact]
    public void Steady_ones_stop_at_the_goal_and_cycles_go_round()
    {
        Assert.Equal([3, 5, -2, 2], [Approach.Steadily(0, 5, 3), Approach.Steadily(4, 5, 3), Approach.Steadily(1, -9, 3), Approach.Steadily(new Vector3(0, 4, 0), new(0, -1, 0), 2).Y]);
        Assert.Equal([1, 2, 0], [Cycle.Wrap(7, 3), Cycle.Wrap(-1, 3), Cycle.Wrap(3, 3)]);
        Assert.Equal([1, 2, 1, 1], [Cycle.Swing(1, 2), Cycle.Swing(2, 2), Cycle.Swing(3, 2), Cycle.Swing(-1, 2)]);
    }

    [Fact]
    public void Noise_flows_between_0_and_1()
    {
        float low = 1, high = 0, sum = 0;
        for (int i = 0; i < 40_000; i++)
        {
            var (x, y) = (i % 200 * .13f - 9, i / 200 * .17f - 9);
            float here = Perlin.At(x, y);
            Assert.True(Math.Abs(here - Perlin.At(x + .001f, y)) < .005f);
            (low, high, sum) = (Math.Min(low, here), Math.Max(high, here), sum + here);
        }
        Assert.InRange(low, 0, .15f);
        Assert.InRange(high, .85f, 1);
        Assert.Equal(.5f, sum / 40_000, .03f);
        Assert.Equal(.5f, Perlin.At(3, -8), .0001f);
    }

    [Fact]
    public void A_curve_follows_its_slopes()
    {
        var soft = new KeyCurve(new(0, 0), new(1, 1));
        Assert.Equal([0, 0, .104f, .5f, 1, 1], new[] { -1, 0, .2f, .5f, 1, 9 }.Select(at => MathF.Round(soft[at], 3)));
        var straight = KeyCurve.Straight((0, 0), (2, 4), (3, 0));
        Assert.Equal([1, 4, 2], [straight[.5f], straight[2], straight[2.5f]]);
        var step = new KeyCurve(new(0, 1, 0, float.PositiveInfinity), new(1, 2));
        Assert.Equal([1, 2], [step[.99f], step[1]]);
        Assert.Equal(0, new KeyCurve()[1]);
    }
}
