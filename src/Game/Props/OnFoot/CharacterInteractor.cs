using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Props;

/// The driver on his feet, and the way back: his truck's door, which he can touch.
public sealed class CharacterInteractor : Component
{
    const float beside = 1.15f, high = 1.5f; // metres from where he steps out

    Thing door = null!;

    public required VehicleHandler vehicleHandler { get; init; }
    public VehicleInteractor? vi { get => field.IfAlive; private set; }

    protected override void OnCreated()
    {
        var handle = new ObjectInteractor { Name = Words.Of("touch.door"), Does = Words.Of("touch.door.does"), interactIcon = "truck" };
        handle.onInteract.Listen(this, () => vi?.EnterVehicle());
        door = ObjectInteractor.Around(handle, new(.3f, 2.2f, 1.1f));
        Thing.Scene!.Add(door);
    }

    /// Each time he climbs down it may be from another truck, or on its other side.
    protected override void OnEnabled()
    {
        vi = vehicleHandler.vi;
        if (vehicleHandler is not { vu: { } truck, vehicle: { } place }) return;
        door.WorldRotation = place.WorldRotation;
        var at = place.ToLocal(truck.GetFppSpawnPos()) + new Vector3(beside, high, 0);
        if (place.ToLocal(Thing.WorldPosition).X > 0) at.X = -at.X; // he came out there
        door.WorldPosition = place.ToWorld(at);
        door.Active = true;
    }

    protected override void OnDisabled() => door.Active = false;
}
