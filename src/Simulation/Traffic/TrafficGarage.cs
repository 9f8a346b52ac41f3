namespace Roadmirth.Simulation;

/// Builds the objects of pooled cars.
static class TrafficGarage
{
    const float kilogramsPerCube = 115, wheelRadius = .36f, truckWheelRadius = .5f, carHeight = 1.5f, truckHeight = 3.2f;

    public static TrafficCar Build(TrafficSimulation traffic, TrafficVehicle vehicle)
    {
        var kind = vehicle.Kind;
        var cab = NewBody(traffic, vehicle.Template, kind.Nose + kind.End, kind.Width, kind.Type);
        var towed = kind.Towed is { } trailer ? NewBody(traffic, $"{vehicle.Template}: trailer", trailer.Nose + trailer.End, trailer.Width, kind.Type) : null;
        if (towed != null) traffic.Game.Physics.Ignore(cab.Body, towed.Body); // the drawbar keeps them apart
        var car = cab.Thing.Add(new TrafficCar(traffic, vehicle, cab, towed));
        cab.Thing.Add(new TrafficSound { Car = car });
        cab.Thing.Add(new TrafficLook(kind.Model ?? vehicle.Template, (kind.Nose - kind.End) / 2, false) { Car = car });
        towed?.Thing.Add(new TrafficLook(kind.Towed!.Model, (kind.Towed.Nose - kind.Towed.End) / 2, true) { Car = car });
        return car;
    }

    static GuidedBody NewBody(TrafficSimulation traffic, string name, float length, float width, VehicleType type)
    {
        var size = new Vector3(width, type == VehicleType.Car ? carHeight : truckHeight, length);
        var thing = VehicleFactory.BuildCar(name, size, size.X * size.Y * size.Z * kilogramsPerCube,
            type == VehicleType.Car ? wheelRadius : truckWheelRadius, Tags.Traffic, traffic.Layer);
        foreach (var hub in thing.All<WheelHub>()) hub.Thing.Destroy(); // its look turns the wheels only when they are seen
        thing.Active = false;
        traffic.Thing.Add(thing);
        return thing.Get<GuidedBody>()!;
    }
}
