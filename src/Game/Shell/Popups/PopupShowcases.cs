namespace Roadmirth.Game.Shell;

/// Everything that pops up over a drive.
static class PopupShowcases
{
    [Showcase("alerts")]
    static void Alerts(GameHost game)
    {
        MenuScene.Stage(game.Scenes.Active);
        var fuel = new Drive.FuelAlerts();
        fuel.TellEmpty(612);
        game.Add(new CanvasView()).Canvas.Open(new Sheet(
            fuel.Empty,
            new AlertScreen("engine", Words.Of("engine.stalled"), Words.Of("engine.stalled.why"), AlertPriority.High, new Button("REPAIR", () => { }, "video")) { Does = Controls.Engine },
            new AlertScreen("handbrake", "Release the handbrake"),
            (AlertScreen)Drive.Hints.Alerts().First(static alert => alert.Key == "HintHelp").Panel!,
            new AlertScreen("info", Jobs.J.DropFirst, Jobs.J.DropFirstWhy)));
    }

    /// Players see one at a time.
    sealed class Sheet : Screen
    {
        public Sheet(params ReadOnlySpan<AlertScreen> alerts)
        {
            Modal = false;
            var column = new Column(18);
            foreach (var alert in alerts) column.Add(alert.Panel);
            Content = new Layer(column.Pin(start: 48, top: 40));
        }
    }

    [Showcase("dialog")]
    static void Dialog(GameHost game)
    {
        MenuScene.Stage(game.Scenes.Active);
        var popup = game.Add(new PopupBase()).Says("ABANDON", "KEEP DRIVING", isFinal: true);
        popup.ShowDialogPopup("Abandon this job?", "The apples go back to the farm and you pay $480.", () => { }, () => { });
        popup.Canvas.Keyboard = true;
    }

    [Showcase("who-steers")]
    static void WhoSteers(GameHost game)
    {
        MenuScene.Stage(game.Scenes.Active);
        game.Add(new CanvasView()).Canvas.Open(new Drive.WheelQuestion());
    }

    [Showcase("loading")]
    static void Loading(GameHost game)
    {
        var loader = game.Add(new LoadingManager());
        loader.ShowFull();
        loader.UpdateSubProgress(.8f, "Loading Truck...");
    }
}
