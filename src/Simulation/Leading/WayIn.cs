using Roadmirth.World;

namespace Roadmirth.Simulation;

/// The way backwards into a spot: what a truck that leaves the spot draws behind itself, turned round.
public static class WayIn
{
    /// From a usual truck's front axle to its kingpin, and on to the trailer's wheels.
    const float truck = 5.6f, trailer = 7.6f, step = .5f, straightOn = 24;

    /// As the wheels of a trailer take it, from the yard's lane to the spot, as the region has it. `lane`: where that goes on, or else straight.
    public static List<Vector3> Of(TrailerSpot spot, IReadOnlyList<Vector3>? lane = null)
    {
        var way = Under(spot, lane);
        if (way.Count == 0) return way;
        way.Reverse();
        var wheels = Drawn(way, way[0] - Ahead(spot) * trailer, trailer);
        wheels.Reverse();
        return wheels;
    }

    /// As the fifth wheel of a truck takes it that couples the trailer there.
    public static List<Vector3> Under(TrailerSpot spot, IReadOnlyList<Vector3>? lane = null)
    {
        if (spot.WayOut is not { Length: > 1 } way) return [];
        var curve = new Curve(way, 0, step);
        var ahead = Ahead(spot);
        Vector3 Level(Vector3 at) => at with { Y = (float)spot.Y };
        var kingpin = Level(new((float)spot.X, 0, (float)spot.Z)) + ahead * 5;
        var front = new List<Vector3> { kingpin + ahead * truck };
        for (float s = 0; s < curve.Length + (lane == null ? straightOn : 0); s += step)
        {
            var here = curve.At(Math.Min(s, curve.Length));
            var at = Level(here.Position + here.Ahead * Math.Max(0, s - (float)curve.Length));
            if (Vector3.Dot(at - front[0], ahead) > 0) front.Add(at);
        }
        if (lane != null) front.AddRange(lane.SkipWhile(at => Vector3.Dot(Level(at) - front[^1], front[^1] - front[^2]) <= 0).Select(Level));
        var pins = Drawn(front, kingpin, truck);
        pins.Reverse();
        return pins;
    }

    static Vector3 Ahead(TrailerSpot spot) => Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)spot.Heading));

    /// Where something goes that is drawn along a way on a bar of that length.
    public static List<Vector3> Drawn(IReadOnlyList<Vector3> way, Vector3 from, float length)
    {
        var trace = new List<Vector3>(way.Count);
        foreach (var at in way) trace.Add(from = at + Vector3.Normalize(from - at) * length);
        return trace;
    }
}
