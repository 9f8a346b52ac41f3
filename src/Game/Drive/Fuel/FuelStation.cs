using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// The lanes beside a station's pumps. Who drives out has paid.
public sealed class FuelStation : ServicePlace
{
    public const string offerKey = "FuelOffer";

    public required string areaID { get; init; }
    public required string title { get; init; }
    public bool isFuelPanelOpened => IsOpen;

    protected override string OfferKey => offerKey;

    protected override bool Open()
    {
        if (FuelManager.Instance is not { } fuel || WorldPriceManager.Instance is not { } prices) return false;
        fuel.Panel.Name(title);
        return fuel.ShowFuelPanel(prices.GetFuelPrice(areaID));
    }

    protected override void Close() => FuelManager.Instance?.HideFuelPanel();

    protected override void Describe(Offer offer)
    {
        offer.Title.Words = F.Stop; // he may still roll past
        offer.Message.Words = F.Diesel.With(string.Create(Game.Texts.Culture, $"{WorldPriceManager.Instance?.GetFuelPrice(areaID) ?? 0:0.00}"));
    }
}
