using Roadmirth.World;

namespace Roadmirth.Simulation;

/// A truck without a trailer that stands anywhere in a yard gets onto the way out of a spot, round whatever stands there; where that is too narrow, it backs up first.
sealed class YardRoom(VehicleController truck, Vector2 front, float heading, Yard yard)
{
    const float tight = 1.15f; // wheelbases
    const float aside = .9f, low = .6f, begins = 2, checks = 1.5f; // metres
    const int apart = 2; // metres

    readonly float wheelbase = truck.Wheels.Wheelbase, radius = tight * truck.Wheels.Wheelbase;
    readonly Vector3 shift = truck.Thing.ToWorld(new(0, 0, truck.Wheels[0].Axle.Z)) - new Vector3(front.X, 0, front.Y);
    readonly List<Hit> found = [];
    Vector2 Rear => front - Bearing.Forward(heading) * wheelbase;

    /// What the front wheels draw onto a way before so many of its metres, a point for each, and where they reach it.
    public (Vector2[] Line, int Joins)? Onto(Vector2[] way, int to)
    {
        if (Find(Rear, heading, way, to) is not var (bends, at)) return null;
        Vector2[] line = [.. Enumerable.Range(0, (int)bends.Length + 1).Select(metres => bends.After(metres)).Select(there => there.At + Bearing.Forward(there.Heading) * wheelbase)];
        return ([.. line, .. way.Skip(at + 1)], line.Length - 1);
    }

    /// How far the front wheels point to the right, and for how many metres he backs up before he gets onto the way.
    public (float Turn, float Metres)? BackFor(Vector2[] way, int to)
    {
        foreach (float metres in (ReadOnlySpan<float>)[6, 12])
            foreach (int side in (ReadOnlySpan<int>)[0, 1, -1])
            {
                var (at, there) = Behind(side, metres);
                if (IsFree(back => Behind(side, back), metres) && Find(at, there, way, to) != null) return (side * MathF.Atan(wheelbase / radius), metres);
            }
        return null;
    }

    (Vector2 At, float Heading) Behind(int side, float metres)
    {
        if (side == 0) return (Rear - Bearing.Forward(heading) * metres, heading);
        float there = heading - side * metres / radius;
        return (Rear + (Bearing.Right(heading) - Bearing.Right(there)) * side * radius, there);
    }

    (Bends Way, int At)? Find(Vector2 rear, float heading, Vector2[] way, int to)
    {
        var tries = new List<(float Cost, Bends Way, int At)>();
        var drawn = way[0] - Vector2.Normalize(way[1] - way[0]) * wheelbase;
        for (int i = 0; i <= Math.Min(to, way.Length - 1); i++)
        {
            drawn = way[i] + Vector2.Normalize(drawn - way[i]) * wheelbase;
            if (i % apart == 0 && Bends.Between(rear, heading, drawn, Bearing.Of(way[i] - drawn), radius) is { } bends) tries.Add((bends.Length + i, bends, i));
        }
        tries.Sort(static (one, other) => one.Cost.CompareTo(other.Cost));
        foreach (var (_, bends, at) in tries) if (IsFree(bends.After, bends.Length)) return (bends, at);
        return null;
    }

    bool IsFree(Func<float, (Vector2 At, float Heading)> way, float length)
    {
        var (min, max) = truck.Bounds;
        var size = max - min + new Vector3(2 * aside, -low, 2 * aside);
        var middle = (min + max) / 2 + new Vector3(0, low / 2, -truck.Wheels[0].Axle.Z);
        for (float metres = begins; metres < length; metres += checks)
        {
            var (at, ahead) = way(metres);
            var axle = at + Bearing.Forward(ahead) * wheelbase;
            if (!yard.Contains(axle)) return false;
            var turn = Turns.Of(0, ahead * 180 / MathF.PI);
            truck.Game.Physics.Overlaps(new Vector3(axle.X, 0, axle.Y) + shift + Vector3.Transform(middle, turn), size, turn, found, Layers.Ground | Layers.Trailer.Mask);
            foreach (var hit in found) if (WallKeeping.Stops(hit.Collider)) return false;
        }
        return true;
    }
}
