using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// How much of the driving somebody leaves to his truck.
public sealed class HelpTests : DriveTest
{
    /// The first press only shows them: one had taken a player who steered to "Off", and into the meadow.
    [Fact]
    public void One_key_shows_all_kinds_of_help_for_a_moment_and_moves_on_through_them()
    {
        const float stays = 4; // seconds
        Drive();
        var (driver, sign) = (Game.Find<Driver>()!, GameUiManager.Instance!.DriverScreen.Sign);
        Game.Input.Press(Scan.LeftShift);
        var had = driver.Help;
        Press(Scan.U, .2);
        Assert.Equal(had, driver.Help);
        foreach (var next in new[] { Simulation.DrivingHelp.Light, Simulation.DrivingHelp.Steady, Simulation.DrivingHelp.None, Simulation.DrivingHelp.Full, Simulation.DrivingHelp.ButTurns })
        {
            Press(Scan.U, .2);
            Assert.Equal(next, driver.Help);
            Assert.IsType<HelpChoice>(sign.Top);
        }
        Game.Input.Release(Scan.LeftShift);
        Game.Run(stays);
        Assert.Equal((null, null), (sign.Top as HelpChoice, GameUiManager.Instance.DriverScreen.Panel.Top));
    }

    [Fact]
    public void Who_takes_the_wheel_is_not_asked_again()
    {
        const float stays = 15; // seconds
        Drive();
        var ui = GameUiManager.Instance!;
        ui.ShowAlert("HintHelp", stays);
        Game.Run(.5);
        Press(Scan.Enter);
        Assert.True(Handle.IsOnFoot);
        Press(Scan.Enter);
        Assert.NotEqual(Simulation.DrivingHelp.Steady, Game.Find<Driver>()!.Help);
        Press(Scan.M, .5);
        Game.Input.Press(Scan.M);
        Game.Input.Release(Scan.M);
        Press(Scan.F); // at once, before the offer is drawn again
        Game.Run(stays - 3);
        Assert.Equal(Simulation.DrivingHelp.Steady, Game.Find<Game.Drive.Driver>()!.Help);
        Assert.False(ui.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: "hint.help" });
    }

    /// "The truck steers by itself" stood there while it went straight on into a meadow.
    [Theory, InlineData("HintHelp"), InlineData("HintDriveOn"), InlineData("HintSteers")]
    public void Who_steers_all_by_himself_reads_of_no_help(string key)
    {
        const float stays = 15, chooses = 3; // seconds
        Drive();
        var ui = GameUiManager.Instance!;
        ui.ShowAlert(key, stays);
        Game.Run(.5);
        Game.Find<SettingsUIManager>()!.SetDrivingHelp(Simulation.DrivingHelp.None);
        Game.Run(chooses);
        Assert.False(ui.IsAlertShown(key));
    }

    [Fact]
    public void An_offer_that_was_covered_still_leaves_him_its_time()
    {
        const float stays = 5; // seconds
        Drive();
        var ui = GameUiManager.Instance!;
        ui.ShowAlert("HintHelp", stays);
        Game.Run(1);
        ui.ShowSimpleDialogPopup("Truck Repaired", stays, isAnswer: true);
        Game.Run(stays + .5);
        Press(Scan.Escape, stays);
        Press(Scan.Escape, stays - 2);
        Assert.True(ui.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: "hint.help" });
        Game.Run(stays);
        Assert.False(ui.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: "hint.help" });
    }
}
