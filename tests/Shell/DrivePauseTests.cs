using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

public sealed class DrivePauseTests : DriveTest
{
    [Fact]
    public void A_drive_waits_for_whoever_comes_back_to_its_window()
    {
        Drive();
        Game.Minimised.Send(true);
        Game.Minimised.Send(false);
        Game.Run(1);
        Assert.True(GameplayModalPauseManager.Instance.IsPaused);
        Press(Scan.Enter);
        Game.Run(1);
        Assert.Equal((1f, false), (Game.Clock.Scale, GameplayModalPauseManager.Instance.IsPaused));
    }

    [Fact]
    public void A_gamepad_s_button_ends_the_pause_that_it_began()
    {
        Drive();
        foreach (bool pauses in (ReadOnlySpan<bool>)[true, false])
        {
            Game.Input.Press(Pad.Start);
            Game.Run(.1);
            Game.Input.Release(Pad.Start);
            Game.Run(1);
            Assert.Equal(pauses, GameplayModalPauseManager.Instance.IsPaused);
        }
    }
}
