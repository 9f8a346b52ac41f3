namespace Roadmirth.World;

/// Lines with as few points as the eye allows.
public static class Thinning
{
    /// The places of the points that a line can't do without: each would move it by more than the tolerance.
    public static List<int> Of(IReadOnlyList<Vector2> line, float tolerance)
    {
        var kept = new List<int> { 0 };
        if (line.Count > 1) Keep(0, line.Count - 1);
        return kept;

        void Keep(int from, int to)
        {
            int worst = -1;
            float most = tolerance;
            Vector2 start = line[from], way = line[to] - start;
            float length = way.Length();
            for (int i = from + 1; i < to; i++)
            {
                var off = line[i] - start;
                float away = length < .01f ? off.Length() : MathF.Abs(off.X * way.Y - off.Y * way.X) / length;
                if (away > most) (worst, most) = (i, away);
            }
            if (worst < 0) { kept.Add(to); return; }
            Keep(from, worst);
            Keep(worst, to);
        }
    }
}
