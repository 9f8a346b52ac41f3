using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Shell;

/// The balance on the driver's screen, and a notice of each change.
public sealed partial class GameUiManager
{
    protected override void OnStart()
    {
        LearnScreens();
        if (PlayerEconomyManager.Instance is not { } wallet) return;
        wallet.Money.Watch(this, money => DriverScreen.Purse.Money.Words = MoneyFormatter.Format(money));
        wallet.OnMoneyChangedNotify.Listen(this, Notify);
    }

    void Notify(int change) => DriverScreen.Purse.Tell(change < 0 ? $"- {MoneyFormatter.Text(-(long)change)}" : $"+ {MoneyFormatter.Text(change)}");
}
