using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// How a vehicle stands at a place once its springs have settled: level with the ground under its axles.
static class Standing
{
    const float aside = .9f;

    public static (Vector3 Position, Quaternion Turn) At(Vector3 place, Quaternion heading, VehicleController vehicle)
    {
        float first = vehicle.Wheels.Max(wheel => wheel.Axle.Z), last = Rear(vehicle);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, heading), right = Vector3.Transform(Vector3.UnitX, heading);
        if (!GroundProbe.Finds(place + ahead * first, out var front) || !GroundProbe.Finds(place + ahead * last, out var back)
            || !GroundProbe.Finds(place + right * aside, out var one) || !GroundProbe.Finds(place - right * aside, out var other)) return (place, heading);
        var way = front.Point - back.Point;
        return (back.Point - way * (last / (first - last)), Turns.Looking(way, Vector3.Cross(way, one.Point - other.Point)));
    }

    /// Its front on the saddle, its axles on the road.
    public static (Vector3 Position, Quaternion Turn) Behind(Hitch saddle, Kingpin pin)
    {
        var front = saddle.Vehicle.Thing;
        var (turn, up) = (front.WorldRotation, Vector3.Transform(Vector3.UnitY, front.WorldRotation));
        var held = front.WorldPosition + Vector3.Transform(saddle.At, turn);
        var axles = held + Vector3.Transform(new(0, -pin.At.Y, Rear(pin.Vehicle) - pin.At.Z), turn);
        if (GroundProbe.Finds(axles, out var road)) turn = Turns.Looking(held - up * pin.At.Y - road.Point, up);
        return (held - Vector3.Transform(pin.At, turn), turn);
    }

    /// The middle of the axles that carry its rear.
    static float Rear(VehicleController vehicle) => vehicle.Wheels.Where(wheel => !wheel.IsFoot && wheel.Axle.Z < 0).Average(wheel => wheel.Axle.Z);
}
