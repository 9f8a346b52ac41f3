using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Nobody is towed across the country, away from his trailer: the road service has a workshop on wheels.
public sealed partial class VehicleRecoveryManager
{
    const int rigNose = 4, rigTail = 18; // metres

    ServiceGarage? roadService { get => field.IfAlive; set; }
    /// Where its mechanic works.
    Box? mechanic { get => field.IfAlive; set; }

    /// Its mechanic has come along, and no workshop is near.
    public bool RepairsOnRoad => mechanic is { Enabled: true };

    /// It comes to where he left the road, and sets him back there.
    void CallRoadService(VehicleController vehicle)
    {
        DismissRoadService();
        if (PlaceOnRoad(vehicle) is not var (place, turn)) return;
        if (roadService == null)
        {
            var spot = new Thing("Truck");
            Thing.Add(new Thing("RoadService", mechanic = new(5, 5, 12) { IsTrigger = true, Enabled = false }, roadService = new() { garageID = "RoadService", truckSpawnPoint = spot }, spot));
        }
        (roadService.Thing.WorldPosition, roadService.Thing.WorldRotation) = (place, turn);
        RegisterGarage(roadService);
    }

    /// Who has been set back can be repaired there, until he drives on.
    void BeginRoadRepair()
    {
        if (roadService is not { } service || VehicleDamageManager.Instance is not { IsHurt: true }) return;
        mechanic!.Enabled = true;
        RegisterGarage(service);
    }

    void DismissRoadService()
    {
        if (roadService is not { } service || mechanic is { Enabled: true } && truck is { } vehicle && Distance(service, vehicle.Body.Position, isFlat: true) < atWorkshop) return;
        mechanic?.Enabled = false;
        Forget(service);
    }

    /// The nearest place where his lane is straight and free for a whole rig, and where it holds up nobody: no junction and no rails.
    /// Cars make way.
    (Vector3, Quaternion)? PlaceOnRoad(VehicleController vehicle)
    {
        const int step = 5, behind = 40, far = 200, comes = 25, ahead = 15;
        const float straight = .6f, slope = 4, bank = 15; // metres
        var (from, turn) = lastOnRoad ?? (vehicle.Thing.WorldPosition, vehicle.Thing.WorldRotation);
        if (RoadNavigator.Instance is not { } map) return null;
        Vector3[] lane = [.. map.WayBeside(from, Vector3.Transform(Vector3.UnitZ, turn), behind, far)];
        int known = 0;
        float height = from.Y + (lastOnRoad == null ? bank : slope); // so much higher the road may lie
        for (; known < lane.Length && GroundProbe.Finds(lane[known] with { Y = height }, out var ground); known++) height = lane[known].Y = ground.Point.Y;

        List<Body> own = [vehicle.Body, .. Coupled().Select(static pin => pin.Vehicle.Body)];
        foreach (int i in Enumerable.Range(0, known).Where(static i => i >= rigTail && i % step == 0).OrderBy(i => Vector3.Distance(lane[i], from)))
        {
            var (front, middle, back) = (lane[i], lane[i - rigTail / 2], lane[i - rigTail]);
            var heading = Turns.Looking(front - back);
            if (Vector3.Distance(middle, (front + back) / 2) < straight && lane.Take(known).Skip(i - rigTail).Take(rigTail + ahead).All(map.IsOpenRoad)
                && Room.IsFree(front, heading, rigTail, rigNose, own, countsCars: false) && Room.IsFree(front, heading, rigTail + comes, ahead, own, countsWalls: false, countsCars: false)) return (front, heading);
        }
        return null;
    }
}
