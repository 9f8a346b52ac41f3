namespace Roadmirth.Game.Shell;

/// The balance on the driver's screen, a notice of each change, and a question before it becomes a debt.
public sealed partial class GameUiManager
{
    protected override void OnStart()
    {
        LearnScreens();
        if (PlayerEconomyManager.Instance is not { } wallet) return;
        wallet.Money.Watch(this, _ => ShowMoney());
        wallet.OnMoneyChangedNotify.Listen(this, Notify);
    }

    /// A bill that still grows. The purse shows what it leaves him.
    public int OpenBill { private get; set { if (field != value) { field = value; ShowMoney(); } } }

    public static Words Left(int money) => MoneyFormatter.Format(money - (Instance?.OpenBill ?? 0));

    void ShowMoney() => DriverScreen.Purse.Money.Words = Left(PlayerEconomyManager.Instance?.PlayerCurrentMoney ?? 0);

    /// Bills are paid whether he can afford them or not, but nobody gets into debt unasked.
    public static void Pay(int cost, Action pay)
    {
        if (cost <= 0 || Instance is not { } ui || PlayerEconomyManager.Instance is not { } wallet || wallet.CanAfford(cost)) pay();
        else ui.ShowModalDialogPopup(T.Credit, T.CreditWhy.With(MoneyFormatter.Format(cost - wallet.PlayerCurrentMoney)), pay, () => { }, 0, nameof(Pay));
    }

    void Notify(int change) => DriverScreen.Purse.Tell(change < 0 ? $"- {MoneyFormatter.Text(-(long)change)}" : $"+ {MoneyFormatter.Text(change)}");
}
