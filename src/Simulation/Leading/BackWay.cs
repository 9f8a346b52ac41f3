using Roadmirth.World;

namespace Roadmirth.Simulation;

/// A way on the plan on which somebody backs up, and straight on beyond its end.
sealed class BackWay
{
    const float beyond = 12; // metres
    readonly List<Vector2> points = [];

    /// `its` is where he looks at its end.
    public void Take(ReadOnlySpan<Vector2> line, Vector2 end, float its)
    {
        points.Clear();
        points.AddRange(line);
        points.Add(end);
        points.Add(end - Bearing.Forward(its) * beyond);
    }

    /// Where he looks on it.
    public float Heading(int along) => Bearing.Of(points[along] - points[along + 1]);

    /// Of the arc to where it is so many metres on, in 1/m; positive where its middle lies to the right. `gently`: how many more metres for each that he is beside it.
    public float Bend(Vector2 here, float heading, float metres, float gently = 0)
    {
        const float near = 1; // metres
        var (at, i) = Nearest(here);
        metres += gently * MathF.Max(0, Vector2.Distance(at, here) - near);
        for (; i < points.Count - 1; at = points[++i])
        {
            float far = Vector2.Distance(at, points[i + 1]);
            if (far >= metres) { at = Vector2.Lerp(at, points[i + 1], metres / far); break; }
            metres -= far;
        }
        return 2 * Vector2.Dot(at - here, Bearing.Right(heading)) / (at - here).LengthSquared();
    }

    /// The place on it, and the point before that.
    public (Vector2 At, int Along) Nearest(Vector2 here)
    {
        var (best, along) = (points[0], 0);
        for (int i = 0; i + 1 < points.Count; i++)
        {
            var piece = points[i + 1] - points[i];
            if (piece == Vector2.Zero) continue;
            var at = points[i] + piece * Math.Clamp(Vector2.Dot(here - points[i], piece) / piece.LengthSquared(), 0, 1);
            if (Vector2.DistanceSquared(at, here) < Vector2.DistanceSquared(best, here)) (best, along) = (at, i);
        }
        return (best, along);
    }
}
