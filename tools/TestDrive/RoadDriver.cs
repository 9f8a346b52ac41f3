namespace Roadmirth.TestDrive;

/// Somebody who keeps a rig on a line by wheel and pedals: he points the front wheels at a place a little way ahead, and is slow
/// enough for every bend to come.
public sealed class RoadDriver
{
    const float sideways = 1.5f, slows = 1.2f; // m/s²
    const float fullest = .999f; // all of it would be a key's
    readonly Rig rig;
    readonly Vector3[] line;
    readonly float axle;
    int near;

    /// Swing: how much of what the trailer cuts he makes good in front.
    public RoadDriver(Rig rig, Vector3[] middle, float swing)
    {
        this.rig = rig;
        axle = rig.Truck.Wheels[0].Axle.Z;
        line = WideTurn.Around(middle, rig.Truck, swing);
    }

    public float Limit { get; set; } = 70 / 3.6f;
    /// The point of the line where he is.
    public int At => near;
    /// Where his front axle goes.
    public ReadOnlySpan<Vector3> Line => line;
    public bool IsThere => near >= line.Length - 3;

    /// Puts the rig on the line, already rolling or at rest.
    public void Begin(int at, bool rolls = true)
    {
        near = at;
        rig.Place(line[at] - WideTurn.Ahead(line, at) * axle + new Vector3(0, .15f, 0), Turns.Looking(line[at + 1] - line[at - 1]));
        foreach (var vehicle in rig.All) vehicle.Launch(rolls ? Speed() : 0);
    }

    /// He is back where he began.
    public void Return() => near = Enumerable.Range(0, line.Length).MinBy(i => Away(i, rig.Truck.Thing.ToWorld(new(0, 0, axle))));

    /// Stops as soon as he can.
    public void Stop()
    {
        rig.Truck.Input.Throttle = 0;
        rig.Truck.Input.Brakes = .6f;
    }

    public void Step()
    {
        var truck = rig.Truck;
        var at = truck.Thing.ToWorld(new(0, 0, axle));
        while (near < line.Length - 1 && Away(near + 1, at) < Away(near, at)) near++;
        var goal = Vector3.Transform(line[Math.Min(line.Length - 1, near + (int)(3 + truck.Speed * .5f))] - at, Quaternion.Conjugate(truck.Body.Rotation));
        truck.Input.Steering = Math.Clamp(MathF.Atan2(goal.X, goal.Z) * 180 / MathF.PI / truck.Steering.Range(truck.Speed), -fullest, fullest);
        float missing = Speed() - truck.SignedSpeed;
        truck.Input.Throttle = Math.Clamp(missing * .6f, 0, 1);
        truck.Input.Brakes = Math.Clamp(-missing * .3f - .1f, 0, 1);
    }

    float Away(int i, Vector3 at) => Vector2.DistanceSquared(new(line[i].X, line[i].Z), new(at.X, at.Z));

    float Speed()
    {
        float fastest = Limit;
        for (int i = near; i + 8 < line.Length && i < near + 160; i += 3)
        {
            Vector3 a = WideTurn.Ahead(line, i), b = WideTurn.Ahead(line, i + 8);
            float bend = MathF.Acos(Math.Clamp(Vector3.Dot(a, b), -1, 1)) / 8;
            fastest = Math.Min(fastest, MathF.Sqrt(sideways / Math.Max(bend, 1e-4f) + 2 * slows * Math.Max(0, i - near - 6)));
        }
        return fastest;
    }
}
