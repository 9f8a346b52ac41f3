using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// What a wash costs, below its gantry.
public sealed class TruckWashPanel : Asking
{
    public const string Key = "TruckWashPanel";
    static readonly Font price = new(28, 32, 800, 0, true);

    readonly RewardedOffer free = new("TruckWashFree", nameof(TruckWashPanel), "free wash");
    readonly Text name;
    TruckWash? bay { get => field.IfAlive; set; }

    public Text priceText { get; }
    public Button payButton { get; }
    public override bool IsOfPlace => true;

    public TruckWashPanel()
    {
        NamesPrice = true;
        Answer = payButton = new Button(W.Go, Pay).Big().Go();
        Second = RewardedOffer.IfNeeded(RewardedOffer.Button(W.Free, WashForNothing), () => bay?.washPrice ?? 0);
        Content = new Column(14,
            new Row(14, new Sign("wash", 28), name = new Text("", Font.Head).Fits().Grow(), priceText = new Text("", price).Whole()),
            new Text(W.Why, Font.Small).Dim().Lines(2), payButton, Second).Pad(22).Looks(Look.Hud);
    }

    public void Show(TruckWash washBay)
    {
        bay = washBay;
        name.Words = washBay.title;
        priceText.Words = washBay.washPrice <= 0 ? W.Free : MoneyFormatter.Format(washBay.washPrice);
        payButton.Enabled = washBay.washPrice <= 0 || PlayerEconomyManager.Instance is not { } wallet || wallet.CanAfford(washBay.washPrice);
        GameUiManager.Instance?.OpenUI(Key);
    }

    public void CloseFor(TruckWash washBay) { if (bay == washBay) GameUiManager.Instance?.CloseUI(Key); }

    void Pay() => bay?.TryStartWash(pay: true);

    void WashForNothing()
    {
        if (bay is not { } chosen || !chosen.CanStartWash(showMessage: true)) return;
        free.Show(() =>
        {
            PlayerDataManager.Instance?.OnRewardedAdWatched();
            bay?.TryStartWash(pay: false);
        });
    }
}

/// The words of washes.
static class W
{
    public static readonly Words Offer = Words.Of("wash.offer"), Stop = Words.Of("wash.stop"), Why = Words.Of("wash.why"), Go = Words.Of("wash.go"), Free = Words.Of("wash.free"),
        Ahead = Words.Of("jobs.bay.deep"), Back = Words.Of("hint.almost"), Left = Words.Of("jobs.bay.left"), Right = Words.Of("jobs.bay.right");
}

static class WashObjects
{
    public static void AddTo(DriveParts parts)
    {
        parts.Ui.Panels.Add(new(TruckWashPanel.Key, new TruckWashPanel()));
        parts.Ui.Popups.Add(new(TruckWash.PopupKey, new Offer("wash", W.Offer, W.Stop)));
    }
}
