namespace Roadmirth.Simulation;

/// Before a bar that is down and a light that isn't green a truck comes to rest by itself, and drives on once its way is free.
public sealed class HaltKeeping(RoadNetwork roads)
{
    const float brakes = 1.6f, early = .9f, sees = 20; // m/s², m/s: brakes only bite beyond what is allowed; metres
    readonly List<Vector3> way = [];

    /// Metres a second that end there. `shift` leads from the plan into the world.
    public float Pace(VehicleController truck, LanePlace lane, Vector3 shift, bool isLate = false)
    {
        if (truck.SignedSpeed < -.1f || truck.Input.IsReversing) return float.MaxValue;
        way.Clear();
        foreach (var at in roads.Line(lane.Link, sees + truck.Speed * truck.Speed / (2 * brakes), lane.Along + truck.Bounds.Max.Z)) way.Add(new Vector3(at.X, 0, at.Y) + shift);
        float room = truck.Game.Of<Halts>().Room(truck, way);
        return isLate ? Braking.Late(truck.Speed, 0, room) : Pace(room);
    }

    /// That end so many metres ahead.
    internal static float Pace(float room) => MathF.Max(0, Braking.Pace(0, brakes, room) - early);
}
