using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Shell;

/// The way out of a drive: the pause panel with its choices, and what opens it.
public sealed class DriveMenus : Component
{
    /// Whoever sets up the truck loads the settings with it.
    public SettingsManager Settings { get; } = new() { IsGame = true };

    protected override void OnCreated()
    {
        Thing.Add(new Thing("Settings", Settings));
        if (GameUiManager.Instance is { } ui) ui.PausePanel = new(Settings.SettingsUI.OpenSettingsMenu, LeaveToMenu);
        Game.Input[Controls.Pause].Pressed.Listen(this, Pause);
        Game.Input.GamepadLost.Listen(this, Pause);
    }

    protected override void OnStart() => ShowWhenReady();

    static async Routine ShowWhenReady()
    {
        await ShaderWarmup.RunAsync();
        LoadingManager.Instance?.HideFull();
    }

    void Pause() => GameUiManager.Instance?.TogglePausePanel(true);

    void LeaveToMenu()
    {
        GameplayModalPauseManager.Instance.ForceClearAllPauses();
        LoadingManager.Instance?.LoadSceneAsync(GameScenes.Menu);
    }
}
