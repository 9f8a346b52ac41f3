using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Garage;

/// What a card says of a place that isn't his yet.
static class SaleTerms
{
    /// Everything is bought where it stands: with a truck, level and money enough he only has to go there.
    public static (Words Says, Color Ink) Of(int price, int level = 0) => Lacks(price, level) is { } lacks ? (lacks, Look.Bad) : (G.DriveThere, Look.Cream2);

    /// The first thing that is missing.
    public static Words? Lacks(int price, int level = 0) =>
        TruckGarageManager.Instance?.HasAnyTruck() == false ? J.TruckNeeded
        : PlayerLevelManager.Instance is { } levels && levels.GetPlayerLevel() < level ? Words.Fixed("Required level: {0}").With(level)
        : PlayerEconomyManager.Instance is { } wallet && wallet.PlayerCurrentMoney < price ? G.NoMoney : default(Words?);
}
