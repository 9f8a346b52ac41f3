namespace Roadmirth.Tests;

public sealed class TweenTests : GameTest
{
    readonly Thing gate;
    readonly List<string> pages = [];

    public TweenTests() => gate = Game.Add(new Thing("Gate") { Position = new(1, 2, 3), Angles = new(0, 30, 0) });

    [Fact]
    public void Loops_tell_of_each_stroke_and_the_end_of_the_last()
    {
        gate.MoveX(5, 1, Ease.Linear).ForthAndBack(3).Each(() => pages.Add($"{gate.Position.X:0}")).Then(() => pages.Add("over"));
        gate.MoveY(4, 1, Ease.Linear).Again();
        Game.Run(1.5);
        Assert.Equal(new(3, 3, 3), gate.Position, (one, other) => Vector3.Distance(one, other) < .01f);
        Game.Run(2);
        Assert.Equal(["5", "1", "5", "over"], pages);
        Assert.Equal(3, gate.Position.Y, .01f);
    }

    [Fact]
    public void What_is_stopped_never_ends_and_what_is_completed_does()
    {
        gate.MoveX(5, 1).Then(() => pages.Add("stopped"));
        Game.Run(.5);
        Game.Tweens.StopAll(gate);
        gate.MoveX(5, 1).Then(() => pages.Add("completed"));
        Game.Tweens.StopAll(gate, complete: true);
        Game.Run(2);
        Assert.Equal(["completed"], pages);
        Assert.Equal(5, gate.Position.X);
    }

    [Fact]
    public void A_spin_goes_round_more_than_once()
    {
        gate.Spin(new(0, 720, 0), 2, Ease.Linear);
        float way = 0, before = gate.Angles.Y;
        for (int i = 0; i < 120; i++)
        {
            Game.Frame(1 / 60d);
            way += Turns.Way(before, gate.Angles.Y);
            before = gate.Angles.Y;
        }
        Assert.Equal(720, way, .1f);
        Assert.Equal(30, gate.Angles.Y, .1f);
    }

    [Fact]
    public void Punches_and_shakes_come_home()
    {
        gate.PunchPlace(new(0, 1, 0), 1, times: 5, elasticity: .5f);
        gate.ShakeTurn(new(2, 2, 2), 1, times: 20);
        float high = 2, low = 2, turned = 0;
        for (int i = 0; i < 61; i++)
        {
            Game.Frame(1 / 60d);
            (high, low) = (Math.Max(high, gate.Position.Y), Math.Min(low, gate.Position.Y));
            turned = Math.Max(turned, Vector3.Distance(gate.Angles, new(0, 30, 0)));
        }
        Assert.InRange(high, 2.7f, 3);
        Assert.InRange(low, 1.5f, 1.8f);
        Assert.InRange(turned, .5f, 4);
        Assert.Equal(new(1, 2, 3), gate.Position, (one, other) => Vector3.Distance(one, other) < .001f);
        Assert.Equal(30, gate.Angles.Y, .01f);
    }
}
