using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// One thing in a pack: its picture, its name, and what is to know of it.
sealed class OfferRow : Layer
{
    static readonly Font name = new(17, 22, 800, .01f);
    readonly Text more = new Text("", Font.Small).Fits();

    public OfferRow(Node picture, Words says, Words why)
    {
        Add(new Row(14, picture, new Column(new Text(says, name).Fits(), more).Grow()).Pad(14, 5));
        this.Looks(Look.Card).Untouchable();
        Tell(why);
    }

    /// What is his already is green.
    public void Tell(Words why, bool isHis = false) => (more.Words, more.Ink) = (why, isHis ? Look.Good : Look.Cream2);

    public static OfferRow Truck(TruckData truck)
    {
        var row = new OfferRow(TruckPictures.Of(truck) is { } picture ? new Photo(picture).Size(76, 50) : new Sign("truck", 32).In(Look.Cream3), truck.ShownName.ToUpperInvariant(), O.KeepTruck);
        if (Owns(truck)) row.Tell(O.OwnTruck, isHis: true);
        return row;
    }

    public static OfferRow Cash(int amount) => new(new Photo(StorePictures.Of("money-3.png")).Size(76, 50), MoneyFormatter.Format(amount), O.Cash);

    public static bool Owns(TruckData truck) => TruckGarageManager.Instance?.IsOwned(truck.truckId) == true;

    /// What he would pay for it elsewhere; trucks that he has count for nothing.
    public static Text Worth(StoreItem pack) => new Text(O.Worth.With(FormatWorth(pack.rewardAmount + pack.Given.Where(static truck => !Owns(truck)).Sum(static truck => truck.price)))).Dim().Fits();

    internal static string FormatWorth(int value) => value > 999_999
        ? string.Create(System.Globalization.CultureInfo.InvariantCulture, $"${value / 1e6:0.##}M") : string.Create(System.Globalization.CultureInfo.InvariantCulture, $"${Math.Round(value / 1000d):0}K");
}
