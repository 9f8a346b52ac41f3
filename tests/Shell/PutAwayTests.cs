using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

public sealed class PutAwayTests : DriveTest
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
}
