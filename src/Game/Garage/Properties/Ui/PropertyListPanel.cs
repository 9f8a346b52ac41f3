/*
 * Lists the defined properties as a grid of cards under a bar with totals. Arriving ticks the
 * owned properties and builds the cards anew; after that a poll refreshes the cards and totals
 * each second without rebuilding them. A card reports its own changes through RefreshSummaryOnly,
 * and the extra key is passed to the focused card as a repair.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// All properties that there are: first the player's own, with what they have earned, then what he could still buy.
public sealed class PropertyListPanel : Screen
{
    public const string Key = "PropertyListPanel";
    const int columns = 3;

    /// <summary>
    /// One panel shared by the cards, handed to each as it is made.
    /// </summary>
    readonly PropertyRepairPaymentPanel repairPaymentPanel = new();
    readonly Layer contentRoot = new();
    readonly Text totalPropertiesText = new Text("", Font.Strong.Figures).Whole(), dailyIncomeText = new Text("", Font.Strong.Figures).Whole();

    public List<PropertyCardUI> activeCards { get; } = [];
    public override Node? First => activeCards.FirstOrDefault();

    public PropertyListPanel()
    {
        Behind = new Dusk();
        Content = new Layer(
            Bars.Top(this, P.Title, null, new Row(28, Figure(P.Owned, totalPropertiesText), Figure(P.DailyIncome, dailyIncomeText), Bars.Money(PlayerEconomyManager.Instance?.Money ?? new(0), MoneyFormatter.Format))),
            new Scroll(contentRoot.Pad(4)).Pin(start: 44, top: 104, end: 44, bottom: 56),
            new Row(22, Bars.Hint(Ui.Key.Accept, () => (Canvas?.Focus as PropertyCardUI)?.Does ?? default), Bars.Hint(Ui.Key.Extra, () => Canvas?.Focus is PropertyCardUI { CanRepair: true } ? P.KeyRepair : default),
                Bars.Hints(null, (Ui.Key.Up, G.KeyChoose), (Ui.Key.Back, T.KeyBack))).Height(28).Pin(start: 48, bottom: 20));
        this.Poll(static () => (long)GameHost.Current.Clock.RealNow, static (panel, _) => panel.RefreshCards()); // once a second
    }

    static Column Figure(Words says, Text shows) => new Column(0, new Text(says, Font.Small).Dim().Whole(), shows).Aligned(Align.End);

    public override void Arrive()
    {
        BuildList();
        base.Arrive();
        // Set after the list is built, since First is the first card, or null when there is none.
        Canvas!.Focus = First;
    }

    public void BuildList()
    {
        var own = PropertyManager.Instance;
        // Before the cards are bound, so that they show income up to this moment.
        own.UpdateAll(PropertyManager.GetRealSimulationTime());
        activeCards.Clear();
        // False sorts before true, so owned ones lead; the sort is stable and keeps the database's
        // order within both groups.
        foreach (var definition in PropertyDatabase.Instance.GetAll().OrderBy(definition => own.Find(definition.propertyId) == null))
        {
            var card = new PropertyCardUI { repairPaymentPanel = repairPaymentPanel };
            if (own.Find(definition.propertyId) is { } property) card.BindOwned(definition, property, RefreshSummaryOnly);
            else card.BindLocked(definition);
            activeCards.Add(card);
        }
        contentRoot.Clear();
        contentRoot.Add(new Grid(14, columns, activeCards));
        RefreshSummaryOnly();
    }

    /// <summary>
    /// Only rereads the figures; time is advanced by the tick in BuildList and by the updater, not
    /// here.
    /// </summary>
    void RefreshCards()
    {
        foreach (var card in activeCards) card.Refresh();
        RefreshSummaryOnly();
    }

    public void RefreshSummaryOnly()
    {
        var own = PropertyManager.Instance.GetOwnedProperties();
        totalPropertiesText.Words = own.Count.ToString(GameHost.Current.Texts.Culture);
        // Summed first and rounded once: two properties at 10.3 an hour give 494.4 a day, shown as
        // 494.
        dailyIncomeText.Words = MoneyFormatter.Format((int)MathF.Round(own.Sum(static one => one.GetHourlyIncome()) * 24));
    }

    public override bool Press(Key key)
    {
        if (key == Ui.Key.Extra && Canvas?.Focus is PropertyCardUI card) card.OnRepairPressed();
        // The extra key counts as handled even when no card could be repaired.
        return key == Ui.Key.Extra || base.Press(key);
    }
}
