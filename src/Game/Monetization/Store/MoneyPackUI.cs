using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// A money pack. What it has more than usual is counted up before his eyes.
public sealed class MoneyPackUI : ShopItemUI
{
    const float delay = .25f, counts = .5f;
    static readonly Skin extra = new(new Paint { Fill = new(0xFFF6E6, .12f), Radius = 10 });
    int shown = -1;
    readonly Text oldAmountText = new Text("", Font.Body).Faint().Whole();

    public Text baseAmountText { get; } = new Text("", new Font(28, 34, 800, -.01f, true)).Whole();

    public MoneyPackUI(StoreItem item, Action<StoreItem> claim) : base(item, extra, O.Tomorrow, claim)
    {
        Add(new Row(24, new Photo(StorePictures.Of(item.picture)).Size(150, 126), new Column(0, oldAmountText, baseAmountText).Grow(), saleBadge, claimButton.Big().AtLeast(220)).Pad(24, 0));
        this.Height(160).Looks(Look.Card);
    }

    protected override void OnAttached() => shown = -1;

    public override void Refresh()
    {
        base.Refresh();
        var (amount, reference) = (Item.Money, Item.baseReferenceAmount);
        int own = reference > 0 ? Math.Max(0, Percent(Item.rewardAmount, reference)) : 0, percent = own + (Sales?.GetIAPBonusPercent() ?? 0);
        ShowBadge(percent > 0 ? O.Extra.With(percent) : "");
        if (amount == shown) return;
        int usual = own > 0 ? reference : Item.rewardAmount;
        shown = amount;
        (oldAmountText.Visible, oldAmountText.Words) = (percent > 0, $"{MoneyFormatter.Text(usual)} + {MoneyFormatter.Text(amount - usual)}");
        baseAmountText.Words = MoneyFormatter.Format(usual);
        baseAmountText.Still().Animate(counts, t => baseAmountText.Words = MoneyFormatter.Format(usual + (int)MathF.Round((amount - usual) * t)), delay);
    }

    static int Percent(int amount, int reference) => (int)MathF.Round((amount - reference) / (float)reference * 100);
}
