using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Nobody who only left the road is towed across the country: the road service has a workshop on wheels.
public sealed partial class VehicleRecoveryManager
{
    const int rigNose = 4, rigTail = 18; // metres

    ServiceGarage? roadService;

    /// It comes to where he left the road, and sets him back there. A wreck needs a workshop that mends it.
    void CallRoadService(VehicleController vehicle)
    {
        if (vehicle.Damage.Amount >= 1 || PlaceOnRoad(vehicle) is not var (place, turn)) { DismissRoadService(); return; }
        if (roadService == null)
        {
            var spot = new Thing("Truck");
            Thing.Add(new Thing("RoadService", roadService = new() { garageID = "RoadService", truckSpawnPoint = spot }, spot));
        }
        (roadService.TruckSpawn!.WorldPosition, roadService.TruckSpawn.WorldRotation) = (place, turn);
        RegisterGarage(roadService);
    }

    void DismissRoadService()
    {
        if (roadService != null) Forget(roadService);
    }

    /// The nearest place where his lane is straight and free for a whole rig.
    (Vector3, Quaternion)? PlaceOnRoad(VehicleController vehicle)
    {
        const int step = 5, behind = 40, far = 200;
        const float straight = .6f, slope = 4, bank = 15; // metres
        var (from, turn) = lastOnRoad ?? (vehicle.Thing.WorldPosition, vehicle.Thing.WorldRotation);
        var above = from + new Vector3(0, lastOnRoad == null ? bank : slope, 0); // so much higher the road may lie
        var lane = RoadNavigator.Instance?.LaneBeside(above, Vector3.Transform(Vector3.UnitZ, turn), behind, far).ToArray() ?? [];
        int known = 0;
        for (float height = above.Y; known < lane.Length && GroundProbe.Finds(lane[known] with { Y = height }, out var ground); known++) height = lane[known].Y = ground.Point.Y;

        List<Body> own = [vehicle.Body, .. Coupled().Select(static pin => pin.Vehicle.Body)];
        foreach (int i in Enumerable.Range(0, known).Where(static i => i >= rigTail && i % step == 0).OrderBy(i => Vector3.Distance(lane[i], from)))
        {
            var (front, middle, back) = (lane[i], lane[i - rigTail / 2], lane[i - rigTail]);
            var heading = Turns.Looking(front - back);
            if (Vector3.Distance(middle, (front + back) / 2) < straight && Room.IsFree(front, heading, rigTail, rigNose, own)) return (front, heading);
        }
        return null;
    }
}
