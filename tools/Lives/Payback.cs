namespace Roadmirth.Lives;

/// How soon a property has brought back its price for who looks in once a day and repairs it then.
static class Payback
{
    public static IEnumerable<(string Name, double Days)> All()
    {
        foreach (var definition in PropertyDefinition.All)
        {
            using var game = new GameHost();
            FoundationObjects.AddTo(game);
            game.Add(new Thing("Properties", new PropertySystemBootstrap()));
            yield return (definition.displayName, Days(game, definition));
        }
    }

    static double Days(GameHost game, PropertyDefinition definition)
    {
        const int evenings = 200;
        const float jitter = 1, plays = 1.5f; // hours
        var property = PropertyBase.New(definition.propertyType, definition.propertyId);
        property.Initialize(0);
        double earned = 0;
        for (int i = 1; i <= evenings; i++)
        {
            float hours = i * 24 + game.Random.Between(-jitter, jitter);
            property.Tick(hours * 3600);
            earned += property.CollectIncome(remote: false) - property.GetMaintenanceCost();
            property.ApplyMaintenance(hours * 3600);
            property.Tick((hours + plays) * 3600);
        }
        return definition.purchaseCost / (earned / evenings);
    }
}
