/*
 * Puts the driver into his seat for the cab tests: SitInside starts the drive and changes to the
 * cabin camera.
 */
using Roadmirth.Game.Cab;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// Somebody sits in the truck.
public abstract class CabTest : DriveTest
{
    protected VehicleEffects View => Handle.ve!;
    protected CameraCabin Eyes => Truck.Thing.Down<CameraCabin>()!;

    protected void SitInside()
    {
        Drive();
        View.ShowCabinCamera();
        Game.Run(1);
    }

    /// <summary>
    /// Leaves W pressed, so the truck keeps accelerating afterwards.
    /// </summary>
    protected void AssertDrivesOff()
    {
        Press(Scan.E, 2);
        Press(Scan.Space);
        Game.Input.Press(Scan.W);
        Game.Run(4);
        Assert.True(Truck.Speed > 1);
    }
}
