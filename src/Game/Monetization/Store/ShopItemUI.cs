using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// A card of the store: what it holds, what is special about it now, and its button. Keys speak to the card.
public abstract class ShopItemUI : Layer
{
    static readonly Font badge = new(13, 16, 800);
    readonly Text badgeText = new Text("", badge).Aligned(Align.Center).Lines(2);
    readonly Words rests;

    public StoreItem Item { get; }
    public Button claimButton { get; }
    public Node saleBadge { get; }
    public override bool InnerFocus => false;

    protected static SaleManager? Sales => SaleManager.Instance;

    protected ShopItemUI(StoreItem item, Skin badgeLooks, Words rests, Action<StoreItem> claim)
    {
        (Item, this.rests) = (item, rests);
        claimButton = new Button(item.Offers, () => claim(item));
        saleBadge = new Layer(badgeText).Pad(12, 6).Looks(badgeLooks).Untouchable().ShinesOnce();
        (Focused, Accepted) = (static () => { }, () => { if (claimButton.Enabled) claim(item); });
        this.Poll(() => Canvas?.Focus == this, static (card, isFocused) => card.claimButton.Looks((isFocused ? Look.Go : Look.Plain).Round(12)));
    }

    /// What he has can't be taken again: the button says why.
    public virtual void Refresh() => (claimButton.Enabled, claimButton.Words) = Item.IsTaken ? (false, rests) : (true, Item.Offers);

    protected void ShowBadge(Words says) => (saleBadge.Visible, badgeText.Words) = (says.Text != "", says);
}
