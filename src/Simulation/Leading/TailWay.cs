namespace Roadmirth.Simulation;

/// Where the tail of a rig goes backwards if he lets go of his keys now: it unfolds, and runs straight on. Without a trailer, as long as its front wheels stay turned as they are.
public readonly record struct TailWay
{
    readonly VehicleController last;
    readonly float axle, length, turned; // metres before its origin, and between what steers it and its wheels; radians
    readonly bool unfolds;

    public TailWay(VehicleController truck)
    {
        if (truck.Hitch is { Trailer: { } pin, Joint: { } joint })
        {
            length = WideTurn.Length(pin);
            (last, axle, turned, unfolds) = (pin.Vehicle, pin.At.Z - length, -joint.Yaw * MathF.PI / 180, true);
        }
        else (last, length, axle, turned) = (truck, truck.Wheels.Wheelbase, truck.Wheels[0].Axle.Z - truck.Wheels.Wheelbase, truck.Steering.Angle * MathF.PI / 180);
    }

    /// As far behind him as he could still go on like that.
    public float Reach => unfolds ? float.MaxValue : .4f * MathF.PI * length / MathF.Abs(MathF.Tan(turned));

    public float HalfWidth => last.Bounds.Max.X;

    /// In the world, at the height of its origin: so far behind its bumper, and to the right of its middle. Turned as it will be there.
    public (Vector3 At, Quaternion Turn) Behind(float metres, float right)
    {
        const float piece = .5f; // metres
        float heading = 0, now = turned, back = last.Bounds.Min.Z - axle; // the bumper swings round its wheels
        var at = new Vector3(0, 0, axle);
        for (float gone = 0; gone < metres; gone += piece)
        {
            float along = MathF.Min(piece, metres - gone);
            if (unfolds) now += OwnTail.Rate(-now) * along;
            float bend = MathF.Tan(now) / length;
            var (aside, ahead) = MathF.SinCos(heading + bend * along / 2);
            (at, heading) = (at + new Vector3(aside, 0, -ahead) * along, heading + bend * along);
        }
        var (sin, cos) = MathF.SinCos(heading);
        at += new Vector3(right * cos - back * sin, 0, right * sin + back * cos);
        return (last.Thing.ToWorld(at), last.Thing.WorldRotation * Turns.Of(0, -heading * 180 / MathF.PI));
    }
}
