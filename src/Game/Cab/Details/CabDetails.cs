using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// Lets everything in a cab swing that hangs there, and whatever stands on its dashboard nod, sway or rattle. In the garage there
/// is no vehicle: then only a draught moves it.
static class CabDetails
{
    public static void AddTo(Thing interior, CabinView cab, VehicleController? vehicle = null, EngineVibration? shake = null, VehicleEngine? engine = null)
    {
        var room = cab.Room;
        if (room.Model.Socket(Hangings.Cord + " from") is { } from && room.Model.Socket(Hangings.Cord + " to") is { } to)
            interior.Add(new CoiledCord
            {
                Room = room, start = from, end = to, Length = Hangings.CordLength, coilRadius = .0075f, wireRadius = .0026f, pitch = .0125f, wireSides = 3, segmentsPerTurn = 5, startExitLength = .02f, endExitLength = .02f, room = .17f,
            });
        if (room.Model.Joint(Hangings.Tassels) >= 0) interior.Add(new CurtainTassels { Room = room, vehicle = vehicle });
        interior.Add(new HangingInteriorDecorPendulum { visualRoot = new(Hangings.Charm, room) });
        if (vehicle == null) return;
        interior.Add(new DashboardBobblehead { Figure = cab.Trinket, vehicle = vehicle, engineVibration = shake });
        interior.Add(new TruckSpringWireSway { visualRoot = new("wire", cab.Trinket), forwardBackAnglePerAcceleration = -1.1f, sideAnglePerAcceleration = 1.4f, maxForwardBackAngle = 14, maxSideAngle = 16, springStrength = 60, damping = 4 });
        interior.Add(new TransformVibrationFeedback { target = new("rattle", cab.Trinket), vehicleEngine = engine });
    }
}
