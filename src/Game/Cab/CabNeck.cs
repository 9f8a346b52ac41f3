using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Cab;

/// What the driver's eyes sit on: it nods about his seat, leans in bends and sways with the engine, and the view itself knows nothing of it.
static class CabNeck
{
    public static Thing Carry(Thing eyes, Vector3 seat, VehicleInitialzer truck, VehicleEvent events) =>
        new("Neck", new CabinCameraImpactMotion { truckController = truck.vc, events = events, activeOnlyWhenObjectActive = eyes },
            new Thing("Lean", new BendSway { vehicle = truck.vc },
                new Thing("Sway", new InteriorCameraInertia { vehicle = truck, maxBackOffset = .025f, forwardKick = .01f, response = 2.5f }, eyes) { Position = -seat })) { Position = seat };
}
