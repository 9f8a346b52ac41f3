using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

/// What happens each time the player comes into the menu.
public sealed class MenuUIManager : Component
{
    readonly CanvasView view = new() { Order = Order.Menu };
    readonly PopupBase dialog = new();

    public Canvas Canvas => view.Canvas;
    public MenuScreen? Screen { get; private set; }

    protected override void OnCreated()
    {
        Thing.Add(view);
        Thing.Add(new Thing("Dialog", dialog));
        Screen = view.Canvas.Open(new MenuScreen(Drive, OpenSettingsMenu, AskToQuit));
    }

    protected override void OnStart()
    {
        BackgroundMusicManager.Instance?.PlayContext(BackgroundMusicContext.Menu, restartIfSame: false);
        LoadingManager.Instance?.HideFull();
        Foundation.Notices.Came.Listen(this, TellNext);
        dialog.OnClosed.Listen(this, TellNext);
        TellNext();
    }

    /// What went wrong elsewhere, one after the other.
    void TellNext()
    {
        if (!dialog.IsOpen && Foundation.Notices.TryTake(out var text)) dialog.Says(T.Ok, T.No).ShowDialogPopup("", text, () => { });
    }

    void Drive() => LoadingManager.Instance?.LoadSceneAsync(GameScenes.Game);

    public void OpenSettingsMenu() { }

    void AskToQuit() => dialog.Says(T.Quit, T.Stay).ShowDialogPopup(T.QuitAsks, T.QuitExplains, () => Game.WantsToQuit = true, () => { });
}
