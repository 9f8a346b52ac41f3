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
        vehicleEvents.OnTrailerAttached.Listen(this, () => vehicleSound.PlayOneShot(VehicleSoundType.TrailerAttach, closes));
        vehicleEvents.OnTrailerDetached.Listen(this, () => vehicleSound.PlayOneShot(VehicleSoundType.TrailerAttach, opens));
    }

    public void EnterVehicle() => vehicle.vehicleHandler?.SpawnFppPlayer();
}
