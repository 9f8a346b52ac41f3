/*
 * Shows the price of a tow with a button that runs the action handed to the constructor, and one
 * that closes the panel. The constructor lays out both the voluntary and the forced wording, so
 * Fill has to run before the panel is seen: it sets the price and hides what doesn't apply. Press
 * then reads from the close button's visibility whether the tow is forced.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Offers a tow at the edge of the picture, so that the truck stays in view. Who sits in a wreck has no other choice.
public sealed class RecoveryPanel : Screen
{
    static readonly Font price = new(34, 40, 800, 0, true);

    public Text recoveryDescription { get; }
    public Text recoveryDescriptionForced { get; }
    public Text TrailerComes { get; }
    public Text recoveryPriceText { get; }
    public Button recoveryPanelCloseButton { get; }
    public Button RecoverButton { get; }
    public override Node First => RecoverButton;

    public RecoveryPanel(Action recover)
    {
        ShowsWorld = true;
        Content = new Layer(new Column(16,
            new Row(14, new Sign("truck", 28), new Text(D.Recovery, Font.Head).Fits().Grow(), recoveryPriceText = new Text("", price).Whole()),
            recoveryDescription = new Text(D.RecoveryWhy, Font.Body).Dim().Lines(4), recoveryDescriptionForced = new Text(D.RecoveryForced, Font.Body).Dim().Lines(4),
            TrailerComes = new Text(D.RecoveryTrailer, Font.Body).Dim().Lines(2),
            new Column(10, RecoverButton = new Button(D.Recover, recover).Big().Go(), recoveryPanelCloseButton = new Button(D.Stay, Close)).Pad(0, 8, 0, 0))
            .Pad(24).Width(400).Looks(Look.Panel).Pin(end: 48));
    }

    /// <summary>
    /// Both descriptions get their words, but isForced decides which one shows and whether he may
    /// stay. isToRoad changes only the wording, bringsTrailer only the trailer's line.
    /// </summary>
    public void Fill(int cost, bool isForced, bool isToRoad, bool bringsTrailer)
    {
        (recoveryDescription.Words, recoveryDescriptionForced.Words) = isToRoad ? (D.RecoveryRoad, D.RecoveryForcedRoad) : (D.RecoveryWhy, D.RecoveryForced);
        recoveryPriceText.Words = MoneyFormatter.Format(cost);
        (recoveryDescription.Visible, recoveryPanelCloseButton.Visible, recoveryDescriptionForced.Visible, TrailerComes.Visible) = (!isForced, !isForced, isForced, bringsTrailer);
    }

    /// A wreck has no way back, but out of the drive.
    public override bool Press(Key key)
    {
        // While the close button is visible, Back takes the usual way. In a forced tow it brings
        // up the pause panel instead, and true marks the key as handled.
        if (key != Key.Back || recoveryPanelCloseButton.Visible) return base.Press(key);
        GameUiManager.Instance?.TogglePausePanel(true);
        return true;
    }

    [Showcase("recovery")]
    static Dictionary<string, Action<GameHost>> Shows => new() { ["road"] = game => Show(game, 200, isToRoad: true, bringsTrailer: false), ["tow"] = game => Show(game, 730), ["wreck"] = game => Show(game, 1500, isForced: true) };

    static void Show(GameHost game, int cost, bool isForced = false, bool isToRoad = false, bool bringsTrailer = true)
    {
        MenuScene.Stage(game.Scenes.Active);
        // The tow does nothing here: only the look of the three cases matters.
        var panel = new RecoveryPanel(() => { });
        panel.Fill(cost, isForced, isToRoad, bringsTrailer);
        game.Add(new CanvasView()).Canvas.Open(panel);
    }
}
