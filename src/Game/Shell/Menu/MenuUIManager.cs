using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Shell;

/// What happens each time the player comes into the menu.
public sealed class MenuUIManager : Component
{
    readonly CanvasView view = new() { Order = Order.Menu };
    readonly PopupBase dialog = new();
    readonly SettingsManager settings = new();

    public Canvas Canvas => view.Canvas;
    public MenuScreen? Screen { get; private set; }

    protected override void OnCreated()
    {
        Thing.Add(view);
        Thing.Add(new Thing("Dialog", dialog));
        Thing.Add(new Thing("Settings", settings));
        Screen = view.Canvas.Open(new MenuScreen(Drive, OpenSettingsMenu, AskToQuit));
    }

    protected override void OnStart()
    {
        settings.LoadGameSettings();
        BackgroundMusicManager.Instance?.PlayContext(BackgroundMusicContext.Menu, restartIfSame: false);
        LoadingManager.Instance?.HideFull();
        Notices.Came.Listen(this, TellNext);
        dialog.OnClosed.Listen(this, TellNext);
        TellNext();
    }

    /// What went wrong elsewhere, one after the other.
    void TellNext()
    {
        if (!dialog.IsOpen && Notices.TryTake(out var text)) dialog.Says(T.Ok, T.No).ShowDialogPopup("", text, () => { });
    }

    void Drive() => LoadingManager.Instance?.LoadSceneAsync(GameScenes.Game);

    public void OpenSettingsMenu() => settings.SettingsUI.OpenSettingsMenu();

    void AskToQuit() => dialog.Says(T.Quit, T.Stay).ShowDialogPopup(T.QuitAsks, T.QuitExplains, () => Game.WantsToQuit = true, () => { });
}
