using Roadmirth.World;

namespace Roadmirth.Simulation;

/// How a truck and its trailer stand on the plan: between the truck's rear wheels, where both look, and where its front wheels point, in radians.
readonly record struct RigPose(Vector2 Rear, float Heading, float Tail, float Turned)
{
    /// `shift` leads from the world into the plan.
    public static RigPose Now(VehicleController truck, Kingpin pin, Vector3 shift) =>
        new((truck.Thing.ToWorld(new(0, 0, truck.Wheels[0].Axle.Z - truck.Wheels.Wheelbase)) + shift).Plan(),
            Bearing.Of(truck.Thing.Forward.Plan()), Bearing.Of(pin.Vehicle.Thing.Forward.Plan()), truck.Steering.Angle * MathF.PI / 180);

    /// With its front axle on each point of a line that it has followed from the first one.
    public static RigPose[] Along(Vector2[] line, VehicleController truck, Kingpin pin)
    {
        float wheelbase = truck.Wheels.Wheelbase, saddle = truck.Hitch!.At.Z - truck.Wheels[0].Axle.Z + wheelbase, length = WideTurn.Length(pin);
        var ahead = Vector2.Normalize(line[1] - line[0]);
        var (rear, last) = (line[0] - ahead * wheelbase, line[0] - ahead * (wheelbase + length));
        var poses = new RigPose[line.Length];
        for (int i = 0; i < line.Length; i++)
        {
            rear = line[i] + Vector2.Normalize(rear - line[i]) * wheelbase;
            var forward = (line[i] - rear) / wheelbase;
            var kingpin = rear + forward * saddle;
            last = kingpin + Vector2.Normalize(last - kingpin) * length;
            poses[i] = new(rear, Bearing.Of(forward), Bearing.Of(kingpin - last), 0);
        }
        return poses;
    }
}
