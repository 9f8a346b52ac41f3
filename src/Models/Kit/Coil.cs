namespace Roadmirth.Models;

/// Winds a wire around a line of a few points, which may move and stretch: the turns keep to their stretch of it. From and to
/// are where the coil begins and ends, counted in points; before and behind it the wire is straight.
public sealed class Coil
{
    readonly (int At, float Share, Vector2 Aside)[] steps;
    readonly Vector3[] ahead, sides;
    readonly Vector3[] wire;

    /// Its turns open and close within the first and the last half of one.
    public Coil(int points, float from, float to, float turns, int perTurn, float radius)
    {
        int count = (int)MathF.Ceiling(turns * perTurn);
        steps = new (int, float, Vector2)[count + 1];
        for (int i = 0; i <= count; i++)
        {
            float share = i / (float)count, place = float.Lerp(from, to, share), turn = turns * MathF.Tau * share;
            int at = Math.Clamp((int)place, 0, points - 2);
            var (sine, cosine) = MathF.SinCos(turn);
            steps[i] = (at, place - at, new Vector2(cosine, sine) * (radius * Ease.Smooth(Math.Clamp(MathF.Min(turn, turns * MathF.Tau - turn) / MathF.PI, 0, 1))));
        }
        (ahead, sides, wire) = (new Vector3[points], new Vector3[points], new Vector3[count + 3]);
    }

    public int Count => wire.Length;

    /// The wire's middle. Side: to the right of the line's beginning. Good until the next call.
    public ReadOnlySpan<Vector3> Wind(ReadOnlySpan<Vector3> line, Vector3 side)
    {
        int last = ahead.Length - 1;
        Vector3 way = Vector3.UnitZ;
        for (int i = 0; i <= last; i++) (ahead[i], sides[i]) = (way, side) = LiveTubes.Carry(line[Math.Min(i + 1, last)] - line[Math.Max(i - 1, 0)], way, side);
        (wire[0], wire[^1]) = (line[0], line[last]);
        for (int i = 0; i < steps.Length; i++)
        {
            var (at, t, aside) = steps[i];
            float length = Vector3.Distance(line[at], line[at + 1]), s = 1 - t;
            // a curve through the points, along their directions
            var middle = line[at] * (s * s * (1 + 2 * t)) + line[at + 1] * (t * t * (1 + 2 * s)) + (ahead[at] * s - ahead[at + 1] * t) * (s * t * length);
            Vector3 forth = Vector3.Lerp(ahead[at], ahead[at + 1], t), right = Vector3.Lerp(sides[at], sides[at + 1], t);
            wire[i + 1] = middle + right * aside.X + Vector3.Cross(forth, right) * aside.Y;
        }
        return wire;
    }
}
