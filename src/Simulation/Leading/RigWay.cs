using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Where a rig will be while it is led round a corner, seen from above: its last wheels take a shorter way than its front ones.
static class RigWay
{
    const int apart = 3;   // metres between two of its places
    const float air = .3f; // metres on either side

    /// Truck and trailer for every few metres of the way, with the metre on which the front axle is then. `here` leads from the plan to the
    /// region's own frame, `shift` is where that lies in the world.
    public static void Find(VehicleController truck, in WayRound way, Vector2 here, Vector3 shift, List<(int Axle, Footprint Body)> found)
    {
        found.Clear();
        float height = truck.Thing.WorldPosition.Y - shift.Y, steers = truck.Wheels[0].Axle.Z, saddle = steers - (truck.Hitch?.At.Z ?? truck.Wheels[^1].Axle.Z);
        var hitch = Plan(truck, steers - saddle);
        var pin = truck.Hitch?.Trailer;
        float length = pin == null ? 0 : WideTurn.Length(pin);
        var wheels = pin == null ? hitch : Plan(pin.Vehicle, pin.At.Z - length);
        for (int i = way.At + 1; i < way.Line.Length; i++)
        {
            var front = way.Line[i] + here;
            hitch = front + Vector2.Normalize(hitch - front) * saddle;
            if (pin != null) wheels = hitch + Vector2.Normalize(wheels - hitch) * length;
            if ((i - way.At) % apart != 0) continue;
            found.Add((i, Body(truck, front, front - hitch, steers)));
            if (pin != null) found.Add((i, Body(pin.Vehicle, hitch, hitch - wheels, pin.At.Z)));
        }

        Vector2 Plan(VehicleController part, float along) => (part.Thing.ToWorld(new(0, 0, along)) - shift).Plan();

        Footprint Body(VehicleController part, Vector2 at, Vector2 ahead, float along)
        {
            var (min, max) = part.Bounds;
            return new(at + Vector2.Normalize(ahead) * ((min.Z + max.Z) / 2 - along), Bearing.Of(ahead), (max.Z - min.Z) / 2, (max.X - min.X) / 2 + air, height);
        }
    }
}
