using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

public enum StoreCategory { Money, Bundles }

/// The store, in which nothing costs real money: money for every day, and packs, some of them only for a while.
public sealed class ShopManager : Screen
{
    const float counts = .5f;

    readonly Tabs tabs = new(new(0), O.Money, O.Bundles);
    readonly Layer specialItem = new();
    readonly Grid moneyCategory, bundlesCategory;
    readonly Text news = new Text("", Font.Strong).Fits();
    readonly Live<int> playerMoney = new(0);

    public IReadOnlyList<ShopItemUI> Items { get; }
    /// The pack that is there for a while, or none.
    public OfferStoreCard? Special { get; private set; }
    public override Node? First => Special ?? Items[0];

    static SaleManager? Sales => SaleManager.Instance;
    static int Balance => PlayerEconomyManager.Instance?.PlayerCurrentMoney ?? 0;

    public ShopManager()
    {
        var money = StoreItems.All.Where(static item => item.IsMoneyPack).Select(item => new MoneyPackUI(item, Claim)).ToArray();
        var bundles = StoreItems.All.Where(static item => item.hasPets).Select(item => new OfferStoreCard(item, Claim, isWide: true).Height(472)).ToArray();
        Items = [.. money, .. bundles];
        (moneyCategory, bundlesCategory) = (new(16, 1, money), new(16, 1, bundles));
        Behind = new Dusk();
        Content = new Layer(
            Bars.Top(this, O.Title, tabs, Bars.Money(playerMoney, MoneyFormatter.Format)),
            new Row(24, specialItem.Width(388), new Column(12,
                new Row(16, new Column(0, news, new Text(O.Free).Dim().Fits()).Grow(), TimeLeft(static () => Sales?.GetActiveIAPSale()?.SecondsLeft ?? 0)).Height(48),
                new Layer(moneyCategory, bundlesCategory).Grow()).Grow()).Aligned(Align.Stretch).Pin(start: 48, top: 108, end: 48, bottom: 80),
            Bars.Keys((Key.Accept, T.KeySelect), (Key.Up, J.KeyChoose), (Key.TabLeft, T.KeyPage), (Key.Back, T.KeyBack)));
        tabs.Follow(tabs.Open, (_, open) => ShowCategory((StoreCategory)open));
        // a sale that ends, or a new day, changes the cards at once
        this.Poll(static () => (GameHost.Current.Clock.Today, Sales?.GetActiveIAPSale(), Sales?.GetActiveSpecialItemSale()), static (shop, _) => shop.RefreshShop());
    }

    public static void OpenStore() => GarageUIHandler.Instance?.Show(new ShopManager());

    /// The first time, a screen waits for its code to be compiled and its letters to be set. So it opens once before he comes,
    /// on any thread, in a game of its own.
    public static void Rehearse()
    {
        using var game = new GameHost();
        FoundationObjects.AddTo(game);
        game.Frame(.02);
        game.Add(new CanvasView()).Canvas.Open(new ShopManager());
        game.Run(.3);
    }

    /// How long a sale lasts; nothing when it is over.
    internal static Node TimeLeft(Func<long> seconds) =>
        new Row(8, new Sign("clock", 18).In(Look.Cream2), new Text("", Font.Strong.Figures).Whole().Show(seconds, static left => JobItemUI.Shown(left)))
            .Pad(12, 0).Height(36).Looks(Look.Chip.Round(10)).Poll(() => seconds() > 0, static (chip, runs) => chip.Visible = runs);

    public override void Arrive()
    {
        playerMoney.Now = Balance;
        tabs.Open.Now = (int)StoreCategory.Money;
        if (PlayerDataManager.Instance is { } player)
        {
            player.OnStoreVisited();
            Sales?.ScheduleSale(player.PlayerData);
        }
        LogStoreOpened();
        RefreshShop();
        base.Arrive();
        Canvas!.Focus = First;
    }

    void ShowCategory(StoreCategory category)
    {
        (moneyCategory.Visible, bundlesCategory.Visible) = (category == StoreCategory.Money, category == StoreCategory.Bundles);
        news.Visible = moneyCategory.Visible; // it speaks of money that is given away
        if (Canvas is { Focus: ShopItemUI { Reachable: false } } canvas) canvas.Focus = Items.FirstOrDefault(static card => card.Reachable);
    }

    public override bool Press(Key key) => tabs.Turn(key) || base.Press(key);

    // ---- What there is now ----

    public void RefreshShop()
    {
        ShowSpecial(StoreItems.All.FirstOrDefault(static item => item.trucks.Length > 0 && !item.IsTaken && Sales?.GetActiveSpecialItemSale(item.productId) != null));
        foreach (var card in Items) card.Refresh();
        news.Words = Sales?.GetActiveIAPSale() is { } bonus ? O.Bonus.With(bonus.Percent) : O.Presents;
    }

    /// One that he has just taken stays until he leaves.
    void ShowSpecial(StoreItem? item)
    {
        if (item == null && Special is { Item.IsTaken: true }) item = Special.Item;
        if (Special?.Item != item)
        {
            specialItem.Clear();
            specialItem.Add(Special = item == null ? null : new(item, Claim));
        }
        specialItem.Visible = Special != null;
        Special?.Refresh();
    }

    void Claim(StoreItem item)
    {
        if (!item.IsAffordable) GarageUIHandler.Instance?.OpenUI(TruckDetailsPanel.NoMoneyUIPanelKey);
        if (!item.Take()) return;
        RefreshShop();
        var (from, to) = (playerMoney.Now, Balance);
        this.Animate(counts, t => playerMoney.Now = from + (int)MathF.Round((to - from) * t));
    }

    static void LogStoreOpened()
    {
        var sale = Sales?.GetActiveStoreSale();
        FirebaseAnalyticsManager.LogEvent("store_opened", new Dictionary<string, object?>
        {
            ["sale_active"] = sale != null, ["sale_type"] = sale?.saleType.ToString() ?? "none", ["sale_bonus_percent"] = sale?.Percent ?? 0,
        });
    }
}
