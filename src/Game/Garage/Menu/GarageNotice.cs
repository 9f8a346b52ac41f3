using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Why something can't be bought now, and what he can do about it.
sealed class GarageNotice : Screen
{
    readonly Text message = new Text("", Dialog.Message).Dim().Lines(5);
    readonly Func<Words> why;
    readonly Button close;

    public override Node First => close;

    GarageNotice(string icon, Words title, Func<Words> why, Button? way = null)
    {
        this.why = why;
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .5f));
        Content = new Layer(new Column(10,
            new Row(14, new Layer(new Sign(icon, 28).Pin()).Size(48, 48).Looks(Look.NoticeSign), new Text(title, Dialog.Title).Lines(2).Grow()),
            message, new Row(12, (close = new Button(Words.Of("close"), Close).Big()).Grow(), way?.Big().Grow()).Pad(0, 18, 0, 0)).Pad(28).Width(520).Looks(Look.Panel).Pin());
    }

    public override void Arrive()
    {
        message.Words = why();
        base.Arrive();
    }

    /// All that the garage's screens open by their keys.
    public static UIPanelReference[] All()
    {
        GarageNotice money = null!;
        money = new("money", G.NoMoney, static () => G.NoMoneyWhy, new Button(G.ToJobs, () =>
        {
            money.Close();
            JobsMenu.Instance?.Open();
        }, "cargo"));
        return
        [
            new(TruckDetailsPanel.NoMoneyUIPanelKey, money),
            new(TruckDetailsPanel.NoGarageOwnedUIPanelKey, new GarageNotice("garage", G.NoGarage, NextGarage)),
            new(TruckDetailsPanel.NoGarageSpaceUIPanelKey, new GarageNotice("garage", G.NoSpace, NextGarage)),
        ];
    }

    /// Where the cheapest stands that he can still buy, and for how much.
    static Words NextGarage() => GarageDatabase.Instance?.GetNextGarage() is { } next
        ? G.ForSale.With($"{next.displayName} ({next.regionName})", MoneyFormatter.Format(next.purchaseCost)) : G.AllOwned;
}
