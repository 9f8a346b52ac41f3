namespace Roadmirth.Simulation;

/// Where the tail of a rig goes backwards as long as it stays folded, or its front wheels turned, as they are.
public readonly record struct TailWay
{
    readonly VehicleController last;
    readonly float axle, bend; // metres before its origin, 1/m: positive to the right

    public TailWay(VehicleController truck)
    {
        const float straight = 1e-4f; // 1/m
        if (truck.Hitch is { Trailer: { } pin, Joint: { } joint })
        {
            float length = WideTurn.Length(pin);
            (last, axle, bend) = (pin.Vehicle, pin.At.Z - length, MathF.Tan(-joint.Yaw * MathF.PI / 180) / length);
        }
        else (last, axle, bend) = (truck, truck.Wheels[0].Axle.Z - truck.Wheels.Wheelbase, MathF.Tan(truck.Steering.Angle * MathF.PI / 180) / truck.Wheels.Wheelbase);
        if (MathF.Abs(bend) < straight) bend = straight;
    }

    /// As far behind him as he could still go on like that.
    public float Reach => .4f * MathF.PI / MathF.Abs(bend);

    public float HalfWidth => last.Bounds.Max.X;

    /// In the world, at the height of its origin: so far behind its bumper, and to the right of its middle. Turned as it will be there.
    public (Vector3 At, Quaternion Turn) Behind(float metres, float right)
    {
        float turned = bend * metres;
        var (sin, cos) = MathF.SinCos(turned);
        float back = last.Bounds.Min.Z - axle; // the bumper swings round its wheels
        var at = new Vector3((1 - cos) / bend + right * cos - back * sin, 0, axle - sin / bend + right * sin + back * cos);
        return (last.Thing.ToWorld(at), last.Thing.WorldRotation * Turns.Of(0, -turned * 180 / MathF.PI));
    }
}
