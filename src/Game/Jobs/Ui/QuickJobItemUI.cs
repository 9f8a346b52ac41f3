using System.Globalization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// One offer as a row: picture, cargo and way, pay at the end.
public sealed class QuickJobItemUI : Layer
{
    public QuickJobOffer offer { get; }

    public QuickJobItemUI(QuickJobOffer offer)
    {
        this.offer = offer;
        int xp = JobRewardCalculator.CalculateForQuickJob(offer).xp;
        Add(new Row(14,
            new Layer(JobPictures.Of(offer.trailerSkinId, offer.cargoDetailID, offer.trailerID) is { } picture ? new Photo(picture) : new Sign("trailer", 32).In(Look.Cream3).Pin())
                .Size(106, 66).Pad(4, 6).Looks(Look.Shelf),
            new Column(4,
                new Row(12, new Text(J.Load(offer.cargoDisplayName, offer.cargoWeightTons), Font.Strong.Figures).Grow(),
                    new Text(string.Create(CultureInfo.InvariantCulture, $"+{xp} XP"), Font.Small.Figures).Faint().Whole(),
                    new Text(string.Create(CultureInfo.InvariantCulture, $"${offer.payout}"), Font.Head.Figures).Whole()),
                new Row(16, new Way(offer.originLocationName, offer.destinationLocationName).Grow(),
                    new Text(UnitFormatter.FormatDistanceFromKm(offer.totalDistanceKm, "0.0"), Font.Small.Figures).Faint().Whole())).Grow()));
        this.Pad(7, 0, 18, 0).Height(80).Looks(Look.Card);
    }
}
