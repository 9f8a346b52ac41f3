namespace Roadmirth.Game.Garage;

/// A garage as it stands in its region. What is for sale is shut and dark; what the player owns stands open.
public sealed class WorldGarage : Component
{
    public required GarageDefinitionSO garageDefinition { get; init; }
    /// Another one than the definition's; empty: the same.
    public string garageId { get; init; } = "";
    public Group<Thing> showWhenOwned { get; init; } = new();
    public Group<Thing> showWhenNotOwned { get; init; } = new();
    public Thing? purchaseTrigger { get => field.IfAlive; init; }
    public CinematicCameraSequencePlayer? purchaseCinematic { get => field.IfAlive; init; }

    public string GarageId => garageId != "" ? garageId : garageDefinition.garageId;
    public GarageDefinitionSO GarageDefinition => garageDefinition;
    public CinematicCameraSequencePlayer? PurchaseCinematic => purchaseCinematic;

    protected override void OnEnabled()
    {
        GarageDatabase.Instance?.RegisterGarages([garageDefinition]);
        GarageDatabase.Instance?.OnGarageOwnershipChanged.Listen(this, RefreshOwnershipState);
        RefreshOwnershipState();
    }

    public void RefreshOwnershipState()
    {
        bool isOwned = GarageDatabase.Instance?.IsGarageOwned(GarageId) ?? TruckGarageManager.Instance?.IsGarageOwned(GarageId) ?? false;
        foreach (var thing in showWhenOwned) thing.Active = isOwned;
        foreach (var thing in showWhenNotOwned) thing.Active = !isOwned;
        purchaseTrigger?.Active = !isOwned;
    }
}
