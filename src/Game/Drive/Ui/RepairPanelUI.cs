/*
 * Shows damage as a bar and a percentage, with the price of mending it. UpdatePanel works out that
 * price and keeps it, and Repair later charges the kept one, so UpdatePanel has to run first and
 * again when the damage changes. Both ask for themselves whether the company pays, in which case
 * the player's price is 0.
 */
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// What a repair costs at a workshop, and the button for it.
public sealed class RepairPanelUI : Asking
{
    static readonly Font price = new(28, 32, 800, 0, true), share = new(17, 24, 700, 0, true);

    readonly Text why;
    int totalCostToRepair = 100;

    public Text totalCostText { get; }
    public Text damagePercentageText { get; }
    public Bar damageSlider { get; }
    public Button repairButton { get; }

    public RepairPanelUI()
    {
        NamesPrice = true;
        Content = new Column(14,
            new Row(14, new Sign("wrench", 28), new Text(D.Repair, Font.Head).Fits().Grow(), totalCostText = new Text("", price).Whole()),
            new Row(16, new Text(J.Damage, Font.Small).Dim(), (damageSlider = new Bar(Look.Bad, 12)).Grow(), damagePercentageText = new Text("", share).In(Look.Bad).Whole()),
            why = new Text("", Font.Small).Dim().Lines(2),
            repairButton = new Button(D.RepairGo, Repair).Big().Go(), Second = new Button(D.Close, Close)).Pad(22).Looks(Look.Hud);
        Answer = repairButton;
    }

    public void UpdatePanel(float damage)
    {
        // Without a price manager the previous price stays, which is 100 at first.
        totalCostToRepair = WorldPriceManager.Instance?.GetRepairCost(damage, null) ?? totalCostToRepair;
        bool isFree = VehicleDamageManager.IsCompanyPaidQuickJob();
        (totalCostText.Words, why.Words) = (MoneyFormatter.Format(isFree ? 0 : totalCostToRepair), damage <= 0 ? D.RepairNone : isFree ? D.RepairCompany : WorldPriceManager.Instance?.RepairFee ?? default);
        // Damage is a share of 1: .46 reads 46%, written as the player's language does it.
        damagePercentageText.Words = string.Create(GameHost.Current.Texts.Culture, $"{damage * 100:0}%");
        damageSlider.Value = damage;
        repairButton.Enabled = damage > 0;
    }

    /// <summary>
    /// RepairVehicle gets the full cost even when the player pays 0. It runs from the callback
    /// handed to Pay, and Close is passed on to it.
    /// </summary>
    public void Repair() => GameUiManager.Pay(VehicleDamageManager.IsCompanyPaidQuickJob() ? 0 : totalCostToRepair, () => VehicleDamageManager.Instance?.RepairVehicle(totalCostToRepair, Close));

    [Showcase("repair")]
    static void Show(GameHost game)
    {
        MenuScene.Stage(game.Scenes.Active);
        // Added before UpdatePanel, which asks it for the price.
        game.Add(new WorldPriceManager());
        var panel = new RepairPanelUI();
        panel.UpdatePanel(.46f);
        game.Add(new GameUiManager()).DriverScreen.Panel.Show(panel);
    }
}
