using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// The world stands still as long as one reason is left.
public sealed class PauseTests : GameTest
{
    GameplayModalPauseManager Pause => GameplayModalPauseManager.Instance;

    /// "+A" pushes, "-A" pops.
    [Theory]
    [InlineData("+A +A -A", true)]
    [InlineData("+A +A -A -A", false)]
    [InlineData("+A +B -A", true)]
    [InlineData("+A +B -A -B", false)]
    [InlineData("+ -", false)]
    [InlineData("+A -B", true)]
    [InlineData("-A +A", true)]
    public void Every_reason_must_go(string steps, bool isPaused)
    {
        foreach (var step in steps.Split(' '))
            if (step[0] == '+') Pause.PushPause(step[1..]); else Pause.PopPause(step[1..]);
        Assert.Equal(isPaused, Pause.IsPaused);
        Assert.Equal(isPaused, Game.Of<Listener>().IsPaused);
        Game.Run(1);
        Assert.Equal(isPaused ? 0 : 1, Game.Clock.Scale);
    }

    [Fact]
    public void It_eases_and_never_takes_a_half_restored_speed_for_the_usual_one()
    {
        Game.Clock.Scale = .8f;
        Pause.PushPause("A");
        Game.Run(.25);
        Assert.InRange(Game.Clock.Scale, .2f, .6f);
        Game.Run(.5);
        Pause.PopPause("A");
        Game.Run(.25);
        Assert.InRange(Game.Clock.Scale, .2f, .6f);
        Pause.PushPause("A");
        Game.Run(1);
        Assert.Equal(0, Game.Clock.Scale);
        Pause.PopPause("A");
        Game.Run(1);
        Assert.Equal(.8f, Game.Clock.Scale);
    }

    [Fact]
    public void A_forced_end_counts_at_once()
    {
        Pause.PushPause("A");
        Game.Run(.1);
        Pause.ForceClearAllPauses();
        Assert.Equal((1f, false), (Game.Clock.Scale, Pause.IsPaused));
        Game.Run(1);
        Assert.Equal(1, Game.Clock.Scale);
    }
}
