using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Vehicle;

/// The player's truck and trailer, and he himself at the wheel or on his feet.
static class RigObjects
{
    public static void AddTo(DriveParts parts)
    {
        var scene = parts.Scene;
        var hands = new Driver();
        scene.Add(new Thing("Driver", hands));
        var feet = new Walker();
        var walker = new Thing("Walker", feet, new FppInteractor { camera = feet.Eyes }) { Active = false };
        scene.Add(walker);
        var truck = parts.Truck = new VehicleHandler
        {
            fuelManager = parts.Fuel, damageManager = parts.Damage, recoveryManager = parts.Recovery, saveManager = parts.Saves, settingsManager = parts.Settings,
            dashGUIController = parts.Dashboard, vehicleInputProvider = hands, firstPersonController = walker,
        };
        walker.Add(new CharacterInteractor { vehicleHandler = truck });
        var cruise = new TruckCruiseControlController { vehicleHandler = truck };
        var hints = new Hints { truck = truck, cruise = cruise };
        scene.Add(new Thing("Keys", new DriveKeys { truck = truck, hints = hints }, hints, new WaitSign(), new PassSign(), new TurnMarks(), new HaltMark(), new TailMarks { hands = hands }, cruise));
        parts.Ui.DriverScreen.Dials.Readings.Add(CruiseChip.For(cruise));
        parts.Ui.DriverScreen.Notes.Add("cruise", () => DriverScreen.IsInCab ? cruise.ShownSpeed : 0, TruckCruiseControlController.Shown);
        parts.Trailer = new() { vehicleHandler = truck, saveManager = parts.Saves, damageManager = parts.Damage, recoveryManager = parts.Recovery };
        scene.Add(new Thing("Rig", truck, parts.Trailer, new VehicleManager { ActiveVehicle = truck }, new DistanceBook(), parts.Fuel, parts.Damage, parts.Recovery, parts.Saves));
    }
}
