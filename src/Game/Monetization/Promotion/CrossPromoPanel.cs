/*
 * Shows a card with slides, a play button and a close button over the garage. Show builds it,
 * marks the promo level as handled, reports the event and hands the card to the garage. Clicks on
 * a slide and on the button both go through Play, while the close button and the back key go
 * through Leave. A forced card does all this without marking or reporting.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// The card that shows the maker's other game.
public sealed class CrossPromoPanel : Screen
{
    const float beat = 1.2f; // seconds
    static readonly Font title = new(40, 48, 800, -.02f);

    /// <summary>
    /// Read while the card is built, before Show marks the level as handled; afterwards it would be
    /// 0. At player level 12 with 5 handled and the default levels, it is 10, and the events and
    /// the store address keep that.
    /// </summary>
    readonly int promoLevel = CrossPromo.PendingLevel(PlayerDataManager.Level);
    readonly double openedAt = GameHost.Current.Clock.RealNow;
    readonly bool isForced;
    bool isClicked;

    public Button playButton { get; }
    public override Node First => playButton;

    CrossPromoPanel(bool isForced)
    {
        this.isForced = isForced;
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .62f));
        playButton = new Button(O.Play, () => Play("button"), "play").Big().Go().Arriving(Beat);
        Content = new Layer(new Layer(
            new SlideShow([.. Enumerable.Range(1, 3).Select(static i => StorePictures.Of($"pelliwag-{i}.webp"))]) { Clicked = () => Play("image") },
            new Row(24, new Column(new Text("Pelliwag", title).OnWorld(), new Text(O.SiblingWhy).OnWorld().Fits()).Grow(), playButton).Aligned(Align.End).Pin(start: 32, end: 32, bottom: 40),
            new Button(Leave, "close").Ghost().Pin(end: 18, top: 18)).Size(960, 540).Looks(Look.Panel).Clip().Pin());
    }

    /// A forced one leaves no trace in the campaign.
    public static void Show(bool isForced)
    {
        // Checked first, so that a level isn't spent when there is no garage to show the card in.
        if (GarageUIHandler.Instance is not { } garage) return;
        var panel = new CrossPromoPanel(isForced);
        if (!isForced) CrossPromo.MarkShown(PlayerDataManager.Level);
        panel.Report("cross_promo_shown");
        garage.Show(panel);
    }

    static void Beat(Button button)
    {
        if (button.Canvas!.ReducedMotion) return;
        // The scale goes from 1 to 1.06 at half time and back to 1, so the next beat joins without
        // a jump. Each beat starts the following one and asks again for reduced motion.
        button.Animate(beat, t => button.Scale = 1 + .03f * (1 - MathF.Cos(t * MathF.Tau)), ease: Ease.Linear, done: () => Beat(button));
    }

    void Play(string source)
    {
        // The slides and the button share this flag, so a second click neither reports nor opens
        // the store again.
        if (isClicked) return;
        isClicked = true;
        Report("cross_promo_clicked", ("source", source));
        Close();
        CrossPromo.OpenStore(promoLevel);
    }

    void Leave()
    {
        Report("cross_promo_closed");
        Close();
    }

    public override bool Press(Key key)
    {
        if (key == Key.Back) Leave();
        return key == Key.Back || base.Press(key);
    }

    void Report(string name, (string Name, string Value)? more = null)
    {
        if (isForced) return;
        var values = CrossPromo.EventParams(promoLevel);
        if (more is { } own) values[own.Name] = own.Value;
        // The event for showing has no seconds_open, as the card has only just been made.
        if (name != "cross_promo_shown") values["seconds_open"] = (int)Math.Round(GameHost.Current.Clock.RealNow - openedAt);
        FirebaseAnalyticsManager.LogEvent(name, values);
    }
}
