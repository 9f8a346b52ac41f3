namespace Roadmirth.Game.Vehicle;

/// One hears the coupling close and open, and the driver can leave the cab.
public sealed class VehicleInteractor : Component
{
    const float closes = .75f, opens = .5f;

    public required VehicleInitialzer vehicle { get; init; }
    public required VehicleSound vehicleSound { get; init; }
    public required VehicleEvent vehicleEvents { get; init; }

    protected override void OnStart()
    {
        vehicleEvents.OnTrailerAttached.Listen(this, () => vehicleSound.PlayOneShotWithPitch(VehicleSoundType.TrailerAttach, closes, false));
        vehicleEvents.OnTrailerDetached.Listen(this, () => vehicleSound.PlayOneShotWithPitch(VehicleSoundType.TrailerAttach, opens, false));
    }

    public void EnterVehicle()
    {
        Game.Log.Info("Entervc");
        vehicle.vehicleHandler?.SpawnFppPlayer();
    }
}
