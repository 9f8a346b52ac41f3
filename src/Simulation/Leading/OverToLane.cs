using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who stands across the road, or on its other side, and only holds the throttle is led over to his own lane. Others see where he
/// will be, and let him.
sealed class OverToLane(RoadNetwork roads)
{
    const float stands = 1;                                     // m/s
    const float across = .25f, toLeft = 1.3f, farthest = 7, toVerge = 3; // radians; metres beside his lane: nearer it leads him by itself, and farther off he is elsewhere
    const float along = .12f, beside = .6f;                     // radians, metres: he is there
    const float tight = 1.5f, swings = 1.3f;                    // wheelbases; radians beyond what he has to turn
    const int nearest = 6, most = 40, apart = 2, behind = 3, after = 10, off = 2, end = 3; // metres
    const int rank = 1;                                         // who drives on his lane goes first
    Course? course;

    /// Where his front wheels go, for those who let him in.
    public WayRound? Round => course is var (line, near) ? new(line, near, 0, line.Length - 2, rank) : null;

    public void Forget() => course = null;

    /// How far the front wheels have to point to the right, in radians. `right` is how far he is beside that lane, `skew` how far it leads to the
    /// right of where he looks. None: he is in it, or doesn't stand on a road.
    public float? Steer(VehicleController truck, Vector2 front, float heading, LanePlace lane, float right, float skew)
    {
        bool wasLed = course != null;
        if (truck.Input.Throttle == 0 || right is < -farthest or > toVerge || roads[lane.Link].Kind != LinkKind.Lane) course = null;
        else if (course?.Holds(front, off, end) != true)
        {
            bool isThere = wasLed ? MathF.Abs(right) < beside && MathF.Abs(skew) < along : truck.Speed > stands || right > -toLeft && MathF.Abs(skew) < across;
            course = isThere ? null : Find(truck, front, heading, lane, MathF.Abs(skew) + swings);
        }
        return course?.Turn(truck, front, heading);
    }

    /// The shortest that he can bend.
    Course? Find(VehicleController truck, Vector2 front, float heading, LanePlace lane, float turns)
    {
        float wheelbase = truck.Wheels.Wheelbase;
        var rear = front - Bearing.Forward(heading) * wheelbase;
        for (int ahead = nearest; ahead < most && roads.Onward(lane, ahead, out var to, out float there); ahead += apart)
        {
            if (Bends.Between(rear, heading, to, there, tight * wheelbase) is not { } way || way.Begins + way.Ends > turns) continue;
            var line = new List<Vector2>();
            for (int i = -behind; i < 0; i++) line.Add(front + Bearing.Forward(heading) * i);
            for (int i = 0; i < way.Length; i++)
            {
                var (at, its) = way.After(i);
                line.Add(at + Bearing.Forward(its) * wheelbase);
            }
            for (int i = 0; i < after && roads.Onward(lane, ahead + wheelbase + i, out var on, out _); i++) line.Add(on);
            return new([.. line], behind);
        }
        return null;
    }
}
