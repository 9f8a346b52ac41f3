namespace Roadmirth.Game.Shell;

/// When a scene can't be built: the player is back in the menu and hears why, or can at least leave the game.
static class Trouble
{
    public static void Tell(string scene) => Notices.Tell(scene == GameScenes.Game ? "trouble.drive" : "trouble.scene");

    /// Not even the menu can be built.
    public static void GiveUp(GameHost game)
    {
        var view = new CanvasView { Order = Order.Loading + 1 };
        game.Texts.Tell(view.Canvas);
        game.Scenes.Keep(game.Add(new Thing("Trouble", view)));
        view.Canvas.Open(new LastWords(() => game.WantsToQuit = true));
    }

    sealed class LastWords : Screen
    {
        readonly Button quit;
        public override Node First => quit;

        public LastWords(Action leave)
        {
            Behind = new Shade(new(0x181619, .8f), new(0x181619, .8f));
            Content = new Layer(Dialog.Body(T.TroubleTitle, T.TroubleMenu, quit = new Button(T.Quit, leave).Big().Go().Grow()).Pin());
        }

        public override bool Press(Key key) => true;
    }
}
