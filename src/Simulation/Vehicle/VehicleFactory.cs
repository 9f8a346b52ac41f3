namespace Roadmirth.Simulation;

/// Builds vehicles from their data: an object with body, solid parts, wheels and coupling. Whoever has a model hangs it on.
/// The object's origin is the model's, on the ground.
public static class VehicleFactory
{
    public static Tag Player { get; } = new("Player");
    public static Tag Trailer { get; } = new("Trailer");

    public static Thing BuildTruck(TruckData data, PhysicsLayer layer = default)
    {
        var body = new Body();
        var controller = new VehicleController(data.Chassis, [], new(data.Chassis), data.SteeringDegrees, data) { Body = body };
        var truck = new Thing(data.Name, body, controller, new Hitch { At = data.FifthWheel, Vehicle = controller });
        truck.Add(new Thing("HitchPoint") { Position = data.FifthWheel });
        return Finish(truck, controller, data.Chassis, Player, layer);
    }

    public static Thing BuildTrailer(TrailerData data, PhysicsLayer layer = default)
    {
        var body = new Body();
        var controller = new VehicleController(data.Chassis, data.Feet, new(data.Chassis, data.LoadCentre, data.LoadSize), 0, null) { Body = body };
        controller.Wheels.FeetDown = true;
        controller.Brakes.Handbrake = 1;
        var stand = new Thing("Stand") { Tag = Trailer, Layer = layer };
        foreach (var foot in data.Feet) stand.Add(new Box(.2f, .5f, .2f) { Centre = foot + new Vector3(0, .3f, 0) });
        var kingpin = new Kingpin { At = data.Kingpin, Vehicle = controller, Stand = stand };
        var trailer = new Thing(data.Name, body, controller, kingpin);
        if (data.FifthWheel is { } saddle) trailer.Add(new Hitch { At = saddle, Vehicle = controller });
        trailer.Add(stand);
        trailer.Add(new Thing("HitchPoint") { Position = data.Kingpin });
        return Finish(trailer, controller, data.Chassis, Trailer, layer);
    }

    /// Two trailers as one object: the second hangs on the first one's own fifth wheel, and lies below it.
    public static Thing BuildDouble(TrailerData front, TrailerData rear, PhysicsLayer layer = default)
    {
        var first = BuildTrailer(front, layer);
        var second = BuildTrailer(rear, layer);
        second.Position = (front.FifthWheel ?? throw new ArgumentException($"{front.Name} has no fifth wheel")) - rear.Kingpin;
        first.Add(second);
        return first;
    }

    /// A traffic car of this size, on the ground. Its driver tells its GuidedBody where to go.
    public static Thing BuildCar(string name, Vector3 size, float mass, float wheelRadius, Tag tag, PhysicsLayer layer = default)
    {
        const float floor = .25f;
        float wheel = size.Z * .3f, half = size.X / 2 - .12f, firm = mass * 45;
        AxleData Axle(float z) => new(z, half, wheelRadius, Driven: z < 0, Hertz: 1.6f, Damping: .35f, AntiRoll: firm, RatedLoad: mass * 4);
        var solid = new BoxData(new(0, (size.Y + floor) / 2, 0), size with { Y = size.Y - floor });
        var chassis = new ChassisData(mass, new(0, size.Y * .38f, 0), new(size.Z * .29f, size.Z * .3f, size.X * .36f),
            [Axle(wheel), Axle(-wheel)], [solid], size.X * size.Y * .3f, size.Y / 2);
        var body = new Body { Mass = mass };
        var controller = new VehicleController(chassis, [], new(chassis), 0, null) { Body = body, Enabled = false };
        return Finish(new Thing(name, body, controller, new GuidedBody { Body = body, Wheels = controller }), controller, chassis, tag, layer);
    }

    /// Steel on earth: who sits on the edge of a yard gets off it again.
    const float slips = .25f;

    static Thing Finish(Thing vehicle, VehicleController controller, ChassisData chassis, Tag tag, PhysicsLayer layer)
    {
        (vehicle.Tag, vehicle.Layer) = (tag, layer);
        var solid = new Thing("Solid") { Tag = tag, Layer = layer };
        foreach (var box in chassis.Boxes) solid.Add(Shape(box));
        vehicle.Add(solid);
        int axle = 0;
        foreach (var wheel in controller.Wheels)
            if (!wheel.IsFoot) vehicle.Add(new Thing($"Wheel {++axle}", new WheelHub(wheel)) { Tag = tag, Layer = layer });
        return vehicle;
    }

    static Collider Shape(BoxData box)
    {
        if (box.Cut == 0) return new Box(box.Size.X, box.Size.Y, box.Size.Z) { Centre = box.At, Friction = slips };
        var (half, corners) = (box.Size / 2, new List<Vector3>());
        foreach (int x in (ReadOnlySpan<int>)[-1, 1])
            foreach (int y in (ReadOnlySpan<int>)[-1, 1])
                foreach (int z in (ReadOnlySpan<int>)[-1, 1])
                    corners.AddRange([new(x * half.X, y * half.Y, z * (half.Z - box.Cut)), new(x * (half.X - box.Cut), y * half.Y, z * half.Z)]);
        return new Hull([.. corners]) { Centre = box.At, Friction = slips };
    }
}
