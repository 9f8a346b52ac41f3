namespace Roadmirth.Game.Shell;

/// The way out of a drive: the pause panel with its choices, and what opens it.
public sealed class DriveMenus : Component
{
    protected override void OnCreated()
    {
        if (GameUiManager.Instance is { } ui) ui.PausePanel = new(() => { }, LeaveToMenu);
        Game.Input[Controls.Pause].Pressed.Listen(this, Pause);
        Game.Input.GamepadLost.Listen(this, Pause);
    }

    protected override void OnStart() => LoadingManager.Instance?.HideFull();

    void Pause() => GameUiManager.Instance?.TogglePausePanel(true);

    void LeaveToMenu()
    {
        GameplayModalPauseManager.Instance.ForceClearAllPauses();
        LoadingManager.Instance?.LoadSceneAsync(GameScenes.Menu);
    }
}
