using Roadmirth.Game.Monetization;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// What the driver reads on the road when his tank runs low, and when it is empty.
public sealed class FuelAlerts
{
    static FuelManager? Fuel => FuelManager.Instance;

    public AlertScreen Low { get; } = RewardedOffer.Promising(new("fuel", F.Low, F.LowFree, AlertPriority.High, RewardedOffer.Button(F.FillUp, static () => Fuel?.TryWatchAdAndFillFullTank()),
        new Button(M.SetGps, static () =>
        {
            MapGps.Instance?.LeadToPump();
            Fuel?.CloseFreeFuelPopup();
        })) { Stays = FuelManager.freeFuelPopupAutoCloseTime });

    public AlertScreen Empty { get; } = new("fuel", F.Out, F.FullTank, AlertPriority.Critical,
        new Button(F.Pay, static () => Fuel?.TryPayAndFillFullTank()).Go(),
        RewardedOffer.IfNeeded(RewardedOffer.Button(W.Free, static () => Fuel?.TryWatchAdAndFillFullTank()), static () => Fuel?.FullTankCost ?? 0)) { NamesPrice = true };

    public FuelAlerts() => Low.Title.Lines(2);

    /// Metres by road to the next pump, where one is known.
    public void TellLow(float litres, float? toPump) => Low.Title.Words = toPump is { } metres ? F.LowPump.With(WorldScale.Distance(metres)) : F.Low.With((int)litres);
    public void TellEmpty(int cost) => Empty.Message.Words = F.FullTank.With(MoneyFormatter.Format(cost));
}

/// The words of pumps and tanks.
static class F
{
    public static readonly Words
        Low = Words.Of("fuel.low"), LowFree = Words.Of("fuel.low.free"), LowPump = Words.Of("fuel.low.pump"), FillUp = Words.Of("fuel.fill"), Out = Words.Of("fuel.out"), FullTank = Words.Of("fuel.full"), Pay = Words.Of("fuel.pay"),
        Hold = Words.Of("fuel.hold"), Litres = Words.Of("fuel.litres"), Cost = Words.Of("fuel.cost"), PerLitre = Words.Of("fuel.price"), Stop = Words.Of("fuel.stop"), Diesel = Words.Of("fuel.offer"), Credit = Words.Of("fuel.credit");
}
