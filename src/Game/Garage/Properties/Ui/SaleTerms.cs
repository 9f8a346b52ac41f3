namespace Roadmirth.Game.Garage;

/// What a card says of a place that isn't his yet.
static class SaleTerms
{
    /// What he lacks first; with level and money enough he only has to go there.
    public static (Words Says, Color Ink) Of(int price, int level = 0) =>
        PlayerLevelManager.Instance is { } levels && levels.GetPlayerLevel() < level ? (Words.Fixed("Required level: {0}").With(level), Look.Bad)
        : PlayerEconomyManager.Instance is { } wallet && wallet.PlayerCurrentMoney < price ? (G.NoMoney, Look.Bad)
        : (G.BoughtThere, Look.Cream2);
}
