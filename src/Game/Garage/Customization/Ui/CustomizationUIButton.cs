/*
 * One card of the shop's row: Setup gives it picture, texts and action, and may be called again
 * for another thing, since it replaces all of these.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// One thing to choose, with its picture, its name and its price.
public sealed class CustomizationUIButton : Layer
{
    static readonly Font name = new(15, 20, 700), price = new(14, 20, 600, 0, true);
    static readonly Skin look = new(Look.Card.Rest with { Fill = new(0x27262B, .96f) }) { Hover = Look.Card.Hover, Chosen = Look.Card.Chosen };

    readonly Layer iconImage = new();
    readonly Text itemName = new Text("", name).Fits(), priceText = new Text("", price).Fits();

    public bool IsSelected => Chosen;

    public CustomizationUIButton()
    {
        Add(new Column(0, iconImage.Height(78).Clip().Looks(Look.Shelf), itemName.Pad(0, 8, 0, 0), priceText));
        Focused = static () => { }; // a click brings the keys here
        this.Pad(10).Size(148, 152).Looks(look);
    }

    public void Setup(CustomizationItemData data, Node picture, bool isOwned, Action onClickAction)
    {
        // Without this, a second Setup would put the new picture in beside the old one.
        iconImage.Clear();
        iconImage.Add(picture);
        itemName.Words = data.displayName;
        (priceText.Words, priceText.Ink) = isOwned ? (C.Owned, Look.Good) : (MoneyFormatter.Format(data.price), Look.Cream2);
        Clicked = onClickAction;
        // Setup ends with the card not chosen, so a caller that wants it marked has to call
        // SetSelected afterwards.
        SetSelected(false);
    }

    public void SetSelected(bool selected) => Chosen = selected;
}
