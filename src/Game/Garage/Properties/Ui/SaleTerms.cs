using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Garage;

/// What a card says of a place that isn't his yet.
static class SaleTerms
{
    /// Everything is bought where it stands: with a truck, level and money enough he only has to go there.
    public static (Words Says, Color Ink) Of(int price, int level = 0) => Lacks(price, level) is { } lacks ? (lacks, Look.Bad) : (G.DriveThere, Look.Cream2);

    /// All that is missing: who had met one condition would only then read the next.
    public static Words? Lacks(int price, int level = 0)
    {
        Words? lacks = null;
        if (TruckGarageManager.Instance?.HasAnyTruck() == false) Add(J.TruckNeeded);
        if (PlayerLevelManager.Instance is { } levels && levels.GetPlayerLevel() < level) Add(Words.Fixed("Required level: {0}").With(level));
        if (PlayerEconomyManager.Instance is { } wallet && wallet.PlayerCurrentMoney < price) Add(G.NoMoney);
        return lacks;

        void Add(Words one) => lacks = lacks is { } others ? new Words("{0} · {1}").With(others, one) : one;
    }
}
