namespace Roadmirth.Game.Garage;

/// Brings the properties in when the game starts, and saves them when the player turns away.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class PropertySystemBootstrap : Component
{
    public IReadOnlyList<PropertyDefinition> propertyDefinitions { get; init; } = PropertyDefinition.All;

    protected override void OnCreated()
    {
        if (GameHost.Single<PropertySystemBootstrap>() != this) return;
        PauseSave.Register(SaveForPause, PauseSave.OrderProperties, nameof(PropertySystemBootstrap));
        PropertyDatabase.Instance.Initialize(propertyDefinitions);
        var known = PropertyDiscoveryManager.Instance;
        known.ClearAll();
        foreach (var one in propertyDefinitions)
            known.RegisterProperty(new() { propertyId = one.propertyId, propertyType = one.propertyType, requiredLevel = one.requiredLevel, purchaseCost = one.purchaseCost });
        PropertyManager.Instance.LoadProperties();
        SaveSystem.Replaced.Listen(this, PropertyManager.Instance.LoadProperties);
    }

    public static void SaveForPause() => PropertyManager.Instance.SaveProperties();

    protected override void OnDestroyed() => PauseSave.Unregister(SaveForPause);
}

/// Lets time pass for them now and then. What a pause has cost comes with the next step.
public sealed class PropertySimulationUpdater : Component
{
    float timer;

    public float tickIntervalSeconds { get; init; } = 15;

    protected override void OnUpdate()
    {
        if ((timer += Clock.Delta) < tickIntervalSeconds) return;
        timer = 0;
        PropertyManager.Instance.UpdateAll(PropertyManager.GetRealSimulationTime());
    }
}
