using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// The way backwards into a spot, as the wheels of a trailer take it: what a truck that leaves the spot draws behind itself,
/// turned round.
public static class WayIn
{
    /// From a usual truck's front axle to its kingpin, and on to the trailer's wheels.
    const float truck = 5.6f, trailer = 7.6f, step = .5f, straightOn = 24;

    /// From the yard's lane to the spot, as the region has it.
    public static List<Vector3> Of(TrailerSpot spot)
    {
        if (spot.WayOut is not { Length: > 1 } way) return [];
        var curve = new Curve(way, 0, step);
        var ahead = Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)spot.Heading));
        Vector3 Level(Vector3 at) => at with { Y = (float)spot.Y };
        var kingpin = Level(new((float)spot.X, 0, (float)spot.Z)) + ahead * 5;
        var front = new List<Vector3> { kingpin + ahead * truck };
        for (float s = 0; s < curve.Length + straightOn; s += step)
        {
            var here = curve.At(Math.Min(s, curve.Length));
            var at = Level(here.Position + here.Ahead * Math.Max(0, s - (float)curve.Length));
            if (Vector3.Dot(at - front[0], ahead) > 0) front.Add(at);
        }
        var wheels = Drawn(Drawn(front, kingpin, truck), kingpin - ahead * trailer, trailer);
        wheels.Reverse();
        return wheels;
    }

    /// Where something goes that is drawn along a way on a bar of that length.
    public static List<Vector3> Drawn(IReadOnlyList<Vector3> way, Vector3 from, float length)
    {
        var trace = new List<Vector3>(way.Count);
        foreach (var at in way) trace.Add(from = at + Vector3.Normalize(from - at) * length);
        return trace;
    }
}
