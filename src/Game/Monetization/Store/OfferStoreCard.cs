using Roadmirth.Game.Companions;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// A pack in the store: the same as in its pop-up.
public sealed class OfferStoreCard : ShopItemUI
{
    static readonly Skin special = new(new Paint { Fill = Look.Cream, Radius = 10, Ink = Look.Asphalt1 });
    static readonly Font title = new(30, 36, 800, -.02f), line = new(17, 24, 500);
    readonly PackPicture picture;
    readonly Text contents = new Text("", line).Dim().Lines(3);

    /// Upright beside the other cards, or as wide as all of them.
    public OfferStoreCard(StoreItem item, Action<StoreItem> claim, bool isWide = false) : base(item, special, O.Owned, claim)
    {
        var about = new Column(8, new Text(item.ShownName, title).Fits(), contents);
        Add((picture = new() { IsWide = isWide }).Pin(start: 16, top: 56, end: 16, bottom: isWide ? 130 : 224));
        Add((isWide ? (Node)new Row(24, about.Grow(), claimButton.Big().Width(332)).Aligned(Align.End) : new Column(12, about, claimButton.Big())).Pin(start: 28, end: 28, bottom: 28));
        Add(saleBadge.Pin(end: 14, top: 14));
        this.Looks(PackPicture.Hall);
    }

    public override void Refresh()
    {
        base.Refresh();
        picture.Showing(Item);
        contents.Words = Item.hasPets ? string.Join(", ", PetsOffer.Pets.Select(static pet => Markup.Literal(CompanionManager.GetName(pet.id))))
            : string.Join("\n+ ", [.. Item.Given.Select(static truck => truck.ShownName), MoneyFormatter.Text(Item.rewardAmount)]);
        ShowBadge(Sales?.GetActiveSpecialItemSale(Item.productId) is not { } sale ? "" : sale.Percent > 0 ? O.SpecialPercent.With(sale.Percent) : O.Special);
    }
}
