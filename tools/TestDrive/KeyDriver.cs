namespace Roadmirth.TestDrive;

/// Somebody new to the game who steers a truck along a line with two keys. He sees pictures, not states: where his way leads in
/// a second or two, a quarter of a second late. He makes one decision at a time, and has one idea of what a tap does.
public sealed class KeyDriver(Rig rig, Vector3[] line, Chance chance, float degreesPerSecond = 12)
{
    const float late = .28f, shortest = .08f, longest = .5f, looks = 1.4f, nearest = 7; // seconds; metres
    const float minds = .4f; // metres that he lets pass

    readonly Queue<float> seen = new();
    float free, lifts;
    int near, side, pressed;

    /// Touches no key, and sees where the truck goes.
    public bool LetsGo { get; init; }
    public int Presses { get; private set; }
    /// He steered one way and at once back.
    public int Corrections { get; private set; }
    /// Metres to the right of the line.
    public float Off { get; private set; }
    public int At => near;
    public bool IsThere => near >= line.Length - 3;

    public void Step(float seconds)
    {
        var truck = rig.Truck;
        var at = truck.Thing.ToWorld(new(0, 0, Front));
        while (near < line.Length - 1 && Away(near + 1, at) < Away(near, at)) near++;
        Off = Vector3.Dot(at - line[near], Vector3.Cross(Vector3.UnitY, WideTurn.Ahead(line, near)));

        if (LetsGo) return;
        seen.Enqueue(Aside(at));
        truck.Input.Steering = pressed;
        if (seen.Count <= late / seconds) return;
        float aside = seen.Dequeue();
        free -= seconds;
        lifts -= seconds;
        if (lifts <= 0 && pressed != 0 && Math.Abs(aside) > 5 + Math.Abs(truck.Body.AngularVelocity.Y) * late * 180 / MathF.PI && Math.Sign(aside) == pressed) lifts = shortest; // not round yet, and won't be in a moment: he holds on
        if (lifts <= 0 && pressed != 0) (pressed, free) = (0, late + chance.Between(0, .1f));
        if (pressed == 0 && free <= 0 && aside != 0) Press(Math.Sign(aside), Math.Abs(aside));
        truck.Input.Steering = pressed;

    }

    void Press(int way, float degrees)
    {
        lifts = Math.Clamp(degrees / degreesPerSecond * chance.Between(.8f, 1.25f), shortest, longest);
        Presses++;
        if (way == -side) Corrections++;
        pressed = side = way;
    }

    float Front { get; } = rig.Truck.Wheels.Max(wheel => wheel.Axle.Z);

    /// Degrees by which he must turn to be on the line in a moment, if he let go of the keys now. A little beside it is all right.
    float Aside(Vector3 at)
    {
        float ahead = Math.Max(nearest, rig.Truck.Speed * looks), heading = rig.Truck.Body.AngularVelocity.Y * late * 1.3f;
        var there = at + Vector3.Transform(new Vector3(MathF.Sin(heading), 0, MathF.Cos(heading)) * ahead, rig.Truck.Body.Rotation);
        int i = Math.Min(line.Length - 1, near + (int)ahead);
        float off = Vector3.Dot(line[i] - there, Vector3.Cross(Vector3.UnitY, WideTurn.Ahead(line, i)));
        return Math.Abs(off) < minds ? 0 : 1.2f * off / ahead * 180 / MathF.PI;
    }

    float Away(int i, Vector3 at) => Vector2.DistanceSquared(new(line[i].X, line[i].Z), new(at.X, at.Z));
}
