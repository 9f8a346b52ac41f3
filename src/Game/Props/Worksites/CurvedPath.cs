namespace Roadmirth.Game.Props;

/// From a place and a heading to another place and heading, in one soft curve. It is kept and drawn anew for each way.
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
            float t = i / (float)steps, t2 = t * t, t3 = t2 * t;
            var at = (2 * t3 - 3 * t2 + 1) * from + (t3 - 2 * t2 + t) * far * heading + (3 * t2 - 2 * t3) * to + (t3 - t2) * far * goalHeading;
            points[i] = at with { Y = from.Y + (to.Y - from.Y) * t };
            along[i] = i == 0 ? 0 : along[i - 1] + Vector3.Distance(points[i - 1], points[i]);
        }
        return Length;
    }

    /// A place so many metres from its beginning, and the level direction there.
    public (Vector3 At, Vector3 Ahead) At(float metres)
    {
        int found = Array.BinarySearch(along, metres), k = Math.Clamp(found < 0 ? ~found : found, 1, steps);
        float length = along[k] - along[k - 1], t = length > 0 ? Math.Clamp((metres - along[k - 1]) / length, 0, 1) : 0;
        return (Vector3.Lerp(points[k - 1], points[k], t), Turns.Unit((points[k] - points[k - 1]) with { Y = 0 }));
    }
}
