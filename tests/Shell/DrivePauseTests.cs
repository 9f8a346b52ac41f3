using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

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

    [Fact]
    public void The_pause_borrows_the_driver_s_map()
    {
        Drive();
        var (map, hud) = (NavigatorMap.Instance!, GameUiManager.Instance!.Hud);
        Game.Input.Press(Scan.M);
        Game.Frame(1 / 60d);
        float zoom = map.View.Zoom;
        Game.Input.Release(Scan.M);
        Game.Run(1);
        Assert.Equal(zoom, map.View.Zoom);
        Assert.Equal((true, GameUiManager.Instance.Front), (map.IsFull, map.View.Canvas));
        Assert.True(map.View.Place.Width > 600);
        Assert.True(map.View.Under(default).X > map.Pages.Min(page => page.Corner.X) - 1, "The map shows what lies beside the world");
        Press(Scan.M);
        Game.Run(1);
        Assert.Equal((false, hud), (map.IsFull, map.View.Canvas));
        Assert.False(GameplayModalPauseManager.Instance.IsPaused);
    }
}
