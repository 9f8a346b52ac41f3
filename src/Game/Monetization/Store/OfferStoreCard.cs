using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// A pack in the store: the same trucks and money as in its pop-up.
public sealed class OfferStoreCard : ShopItemUI
{
    static readonly Skin special = new(new Paint { Fill = Look.Cream, Radius = 10, Ink = Look.Asphalt1 });
    static readonly Font title = new(30, 36, 800, -.02f), line = new(17, 24, 500);
    readonly PackPicture picture = new();
    readonly Text contents = new Text("", line).Dim().Lines(3);

    public OfferStoreCard(StoreItem item, Action<StoreItem> claim) : base(item, special, O.Owned, claim)
    {
        Add(picture.Pin(start: 16, top: 56, end: 16, bottom: 224));
        Add(new Column(8, new Text(item.ShownName, title).Fits(), contents, new Layer().Height(4), claimButton.Big()).Pin(start: 28, end: 28, bottom: 28));
        Add(saleBadge);
        this.Looks(PackPicture.Hall);
    }

    public override void Refresh()
    {
        base.Refresh();
        picture.Showing(Item);
        contents.Words = string.Join("\n+ ", [.. Item.Given.Select(static truck => truck.ShownName), MoneyFormatter.Text(Item.rewardAmount)]);
        ShowBadge(Sales?.GetActiveSpecialItemSale(Item.productId) is not { } sale ? "" : sale.Percent > 0 ? O.SpecialPercent.With(sale.Percent) : O.Special);
    }
}
