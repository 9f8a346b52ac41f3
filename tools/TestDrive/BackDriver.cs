namespace Roadmirth.TestDrive;

/// Somebody who backs a trailer along a line with two keys: he watches the trailer's wheels and steers it by how far it is
/// folded, a fifth of a second late.
public sealed class BackDriver(Rig rig, IReadOnlyList<Vector3> line)
{
    readonly Queue<int> decided = new(Enumerable.Repeat(0, 10));
    readonly float axles = rig.Trailer!.Wheels.Where(wheel => wheel.Axle.Z < -3).Average(wheel => wheel.Axle.Z);
    int near;

    /// How far the trailer's wheels are beside the line, in metres.
    public float Off { get; private set; }
    public bool IsThere => near >= line.Count - 1;

    public void Step()
    {
        var (trailer, truck) = (rig.Trailer!.Body, rig.Truck);
        var at = trailer.Position + Vector3.Transform(new(0, 0, axles), trailer.Rotation);
        while (near < line.Count - 1 && Vector3.DistanceSquared(line[near + 1], at) < Vector3.DistanceSquared(line[near], at)) near++;
        Off = Vector3.Distance(line[near] with { Y = 0 }, at with { Y = 0 });

        var goal = Vector3.Transform(line[Math.Min(line.Count - 1, near + 14)] - at, Quaternion.Conjugate(trailer.Rotation));
        float bend = -2 * goal.X / Math.Max(1, goal.X * goal.X + goal.Z * goal.Z);       // 1/m, seen backwards
        float wanted = Math.Clamp(MathF.Atan(bend * axles) * 180 / MathF.PI, -38, 38), folded = -rig.Hitch.Joint!.Yaw;
        float steady = MathF.Atan(truck.Wheels.Wheelbase * MathF.Sin(folded * MathF.PI / 180) / -axles) * 180 / MathF.PI;
        float turn = steady - 1.6f * (wanted - folded), now = truck.Steering.Angle;
        decided.Enqueue(turn - now > 5 ? 1 : turn - now < -5 ? -1 : Math.Abs(turn) > 6 ? Math.Sign(turn) : 0);
        truck.Input.Steering = decided.Dequeue();
        truck.Input.Throttle = truck.SignedSpeed > -1.2f ? .4f : 0;
        truck.Powertrain!.Transmission.Direction = -1;
    }
}
