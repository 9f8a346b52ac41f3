using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;

namespace Roadmirth.Game.Shell;

/// The way out of a drive: the pause panel with its choices, and what opens it.
public sealed class DriveMenus : Component
{
    /// Whoever sets up the truck loads the settings with it.
    public SettingsManager Settings { get; } = new() { IsGame = true };

    protected override void OnCreated()
    {
        Thing.Add(new Thing("Settings", Settings));
        var (abandon, quit) = (new Jobs.AbandonQuestion(), new PopupBase());
        Thing.Add(new Thing("Abandon", abandon));
        Thing.Add(new Thing("Quit", quit));
        if (GameUiManager.Instance is { } ui) ui.PausePanel = new(() => Settings.SettingsUI.OpenSettingsMenu(ui.PausePanel), LeaveToMenu, quit.AskToQuit, abandon.ShowAbandonJobNotifyPanel, Thing.Get<PauseWorldMapView>());
        Game.Input[Controls.Pause].Pressed.Listen(this, Leave);
        Game.Input[Controls.Map].Pressed.Listen(this, () => Pause(onMap: true));
        Game.Input[PausePanel.Across].Pressed.Listen(this, static () => GameUiManager.Instance?.PausePanel?.GoAcross());
        Game.Input.GamepadLost.Listen(this, () => Pause());
    }

    /// What he opened beside the road closes first.
    static void Leave()
    {
        if (GameUiManager.Instance?.DriverScreen.Panel.Top is { } panel and not Asking { IsOfPlace: true }) panel.Close();
        else Pause();
    }

    static void Pause(bool onMap = false)
    {
        if (GameUiManager.Instance is not { PausePanel: { IsOpen: false } panel } ui) return;
        panel.BeginsOnMap = onMap;
        ui.TogglePausePanel(true);
    }

    /// Saves the drive first.
    static void LeaveToMenu() => GamePlayManager.Instance?.LoadMenu();
}
