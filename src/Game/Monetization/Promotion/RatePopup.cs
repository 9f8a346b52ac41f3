/*
 * Asks for a rating with two buttons: both close the popup, and the rating one then lets Social
 * open the page.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// Asks for a rating. "Later" changes nothing.
public sealed class RatePopup : Screen
{
    readonly Button later;
    public override Node First => later;

    RatePopup()
    {
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .62f));
        Content = new Layer(Dialog.Body(O.RateAsks, O.RateWhy,
            (later = new Button(O.RateLater, Close).Big()).Grow(),
            new Button(O.Rate, () => { Close(); Social.PromptRating(); }, "star").Big().Go().Grow()).Pin());
    }

    public static void Show()
    {
        // Noted in the state of this run, which makes Social.Obstacle hold back a second ask.
        Social.NoteAsked();
        GarageUIHandler.Instance?.Show(new RatePopup());
    }
}
