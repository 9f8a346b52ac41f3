using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Shell;

/// The balance on the driver's screen, and a notice of each change.
public sealed partial class GameUiManager
{
    public Text? MoneyText { get; set; }
    /// The game's clock writes here.
    public Text? ClockText { get; set; }
    public CurrencyNotifyPopup? CurrencyNotifyPopup { get; set; }

    protected override void OnStart()
    {
        if (PlayerEconomyManager.Instance is not { } wallet) return;
        wallet.Money.Watch(this, money => MoneyText?.Words = MoneyFormatter.Plain(money));
        wallet.OnMoneyChangedNotify.Listen(this, Notify);
    }

    void Notify(int change)
    {
        if (CurrencyNotifyPopup is not { } notice) return;
        notice.Init(change < 0 ? $"- {MoneyFormatter.Plain(-(long)change)}" : $"+ {MoneyFormatter.Plain(change)}", new(0xFFFFFF));
        notice.Visible = true;
    }
}
