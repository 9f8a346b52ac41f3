namespace Roadmirth.Game.Props;

/// From a place and a heading to another place and heading, in one soft curve that begins and ends straight. It is kept and
/// drawn anew for each way.
public sealed class CurvedPath
{
    const int steps = 48;
    readonly Vector3[] points = new Vector3[steps + 1];
    readonly float[] along = new float[steps + 1];

    public float Length => along[^1];

    /// Whoever backs up leaves tail first and arrives tail first, his nose on the goal's heading.
    public float Build(Vector3 from, Vector3 heading, Vector3 to, Vector3 goalHeading, bool reverse)
    {
        float far = Vector2.Distance(new(from.X, from.Z), new(to.X, to.Z)) * (reverse ? -1 : 1);
        for (int i = 0; i <= steps; i++)
        {
            float t = i / (float)steps, t3 = t * t * t, t4 = t3 * t, t5 = t4 * t, there = 10 * t3 - 15 * t4 + 6 * t5;
            var at = Vector3.Lerp(from, to, there) + (t - 6 * t3 + 8 * t4 - 3 * t5) * far * heading + (7 * t4 - 4 * t3 - 3 * t5) * far * goalHeading;
            points[i] = at with { Y = from.Y + (to.Y - from.Y) * t };
            along[i] = i == 0 ? 0 : along[i - 1] + Vector3.Distance(points[i - 1], points[i]);
        }
        return Length;
    }

    /// A place so many metres from its beginning. Before that and beyond its end it goes straight on.
    public Vector3 At(float metres)
    {
        int found = Array.BinarySearch(along, metres), k = Math.Clamp(found < 0 ? ~found : found, 1, steps);
        float length = along[k] - along[k - 1];
        return length > 0 ? points[k - 1] + (points[k] - points[k - 1]) * ((metres - along[k - 1]) / length) : points[k];
    }
}
