namespace Roadmirth.Game.Drive;

/// The box around a vehicle, seen from itself, and how two of them stand to each other.
readonly record struct RigBox(Thing Frame, Vector3 Centre, Vector3 Half)
{
    public static RigBox Of(Simulation.VehicleController vehicle)
    {
        var (min, max) = vehicle.Bounds;
        return new(vehicle.Thing, (min + max) / 2, (max - min) / 2);
    }

    /// How far a car reaches under this body, by its corners and its middle; 0 when it is beside, or as high.
    public float DepthUnder(in RigBox car, float clearance)
    {
        if (Seen(car, car.Centre with { Y = car.Centre.Y - car.Half.Y }).Y > Centre.Y - Half.Y - clearance) return 0;
        float deepest = 0;
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(0, 0), (-1, -1), (-1, 1), (1, -1), (1, 1)])
        {
            var at = Seen(car, car.Centre + new Vector3(x * car.Half.X, 0, z * car.Half.Z)) - Centre;
            deepest = MathF.Max(deepest, MathF.Min(Half.X - MathF.Abs(at.X), Half.Z - MathF.Abs(at.Z)));
        }
        return deepest;
    }

    /// Metres between the two, below 0 where they overlap, and whether the car is beside this body rather than before or behind it.
    public float Gap(in RigBox car, out bool isBeside)
    {
        var at = Vector3.Abs(Seen(car, car.Centre) - Centre);
        isBeside = at.Z < Half.Z + car.Half.Z / 2;
        return MathF.Max(at.X - Half.X - car.Half.X, at.Z - Half.Z - car.Half.Z);
    }

    Vector3 Seen(in RigBox car, Vector3 point) => Frame.ToLocal(car.Frame.ToWorld(point));
}
