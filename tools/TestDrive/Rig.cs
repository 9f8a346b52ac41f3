namespace Roadmirth.TestDrive;

/// A truck with its trailer, ready to drive, and somebody who can hold a line.
public sealed class Rig
{
    public VehicleController Truck { get; }
    public VehicleController? Trailer { get => field.IfAlive; }
    public Hitch Hitch => Truck.Hitch!;

    /// Tonnes are those of all together. Stands along the slope at this place.
    public Rig(Track track, string truck = "juniper", string? trailer = null, float tonnes = 0, Vector3 at = default, Quaternion? turn = null,
        bool parked = false)
    {
        var rotation = turn ?? Quaternion.Identity;
        var data = Content.Get<TruckData>(truck)!;
        Truck = Add(track.Game, VehicleFactory.BuildTruck(data, Layers.Player), at, rotation);
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = parked ? 1 : 0;
        if (trailer is null) return;
        var behind = at + Vector3.Transform(data.FifthWheel with { Y = 0 }, rotation);
        Trailer = Add(track.Game, VehicleFactory.BuildTrailer(Content.Get<TrailerData>(trailer)!, Layers.Trailer), behind, rotation);
        if (tonnes > 0) Trailer.Weight.Total = tonnes * 1000 - Truck.Weight.Total;
        track.Run(1); // the trailer settles onto the truck
    }

    /// One that drives already, with whatever hangs on it.
    public Rig(VehicleController truck) => (Truck, Trailer) = (truck, truck.Hitch?.Trailer?.Vehicle);

    static VehicleController Add(GameHost game, Thing vehicle, Vector3 at, Quaternion turn)
    {
        (vehicle.Position, vehicle.Rotation) = (at, turn);
        game.Add(vehicle);
        return vehicle.Get<VehicleController>()!;
    }

    /// Another trailer, on its feet.
    public VehicleController Put(string trailer, Vector3 at, float tonnes)
    {
        var put = Add(Truck.Game, VehicleFactory.BuildTrailer(Content.Get<TrailerData>(trailer)!, Layers.Trailer), at, Quaternion.Identity);
        put.Weight.Total = tonnes * 1000;
        return put;
    }

    /// Puts truck and trailer somewhere else, straight and at rest, as a tow truck would.
    public void Place(Vector3 at, Quaternion turn)
    {
        foreach (var vehicle in All)
        {
            (vehicle.Body.Velocity, vehicle.Body.AngularVelocity) = (default, default);
            vehicle.Thing.WorldRotation = turn;
            vehicle.Thing.WorldPosition = vehicle == Truck ? at : at + Vector3.Transform(Hitch.At - vehicle.Kingpin!.At, turn);
        }
        Truck.Game.Physics.Sync(); // or who launches it sends it off sideways
    }

    public IEnumerable<VehicleController> All => Trailer is null ? [Truck] : [Truck, Trailer];
    public Vector3 Position => Truck.Body.Position;
    public float Kmh => Truck.SignedSpeed * 3.6f;

    /// Rolls at this speed at once, in top gear or the one given.
    public void Launch(float kmh, int? gear = null)
    {
        foreach (var vehicle in All) vehicle.Launch(kmh / 3.6f, gear);
        Truck.Cruise!.Target = kmh / 3.6f;
        Truck.Cruise.IsActive = true;
    }

    /// Looks ahead along a path x(z) and steers there, no faster than hands do.
    public void Follow(Func<float, float> path, float ahead)
    {
        var body = Truck.Body;
        var to = new Vector3(path(body.Position.Z + ahead), body.Position.Y, body.Position.Z + ahead) - body.Position;
        to = Vector3.Transform(to, Quaternion.Conjugate(body.Rotation));
        float degrees = MathF.Atan(2 * Truck.Wheels.Wheelbase * to.X / to.LengthSquared()) * 180 / MathF.PI;
        Truck.Input.Steering = Math.Clamp(degrees / Truck.Steering.Range(Truck.Speed), -1, 1);
    }
}
