namespace Roadmirth.Game.Cab;

/// Points in a row, kept at their distances: what hangs between two ends. Held ones stay where they are put.
sealed class Rope
{
    const float none = 1e-6f;
    readonly Vector3[] now, before;
    readonly bool[] held;
    readonly Stretch[] parts;

    /// How long the part from one point to the next may be, and likes to be.
    public readonly record struct Stretch(float Least, float Rest, float Most);

    public Rope(int points, Func<int, Stretch> part)
    {
        (now, before, held) = (new Vector3[points], new Vector3[points], new bool[points]);
        parts = [.. Enumerable.Range(0, points - 1).Select(part)];
    }

    public int Count => now.Length;
    public ReadOnlySpan<Vector3> Points => now;
    public ref Vector3 this[int point] => ref now[point];
    public bool IsHeld(int point) => held[point];
    public Stretch Part(int part) => parts[part];

    /// Without any speed.
    public void Put(int point, Vector3 at, bool isHeld) => (now[point], before[point], held[point]) = (at, at, isHeld);

    public void Stop() => now.CopyTo(before);

    /// Free points go on as they did, but for what is lost, and by that much more.
    public void Move(Vector3 push, float kept)
    {
        for (int i = 0; i < now.Length; i++)
            if (!held[i]) (now[i], before[i]) = (now[i] + (now[i] - before[i]) * kept + push, now[i]);
    }

    /// Pull: how much of the way each part goes back to its own length, within its limits.
    public void Tighten(int passes, float pull = 1)
    {
        for (; passes > 0; passes--)
            for (int i = 0; i < parts.Length; i++)
            {
                float first = held[i] ? 0 : 1, second = held[i + 1] ? 0 : 1;
                var way = now[i + 1] - now[i];
                float length = way.Length();
                if (first + second == 0 || length < none) continue;
                float goal = Math.Clamp(float.Lerp(length, parts[i].Rest, pull), parts[i].Least, parts[i].Most);
                way *= (length - goal) / ((first + second) * length);
                now[i] += way * first;
                now[i + 1] -= way * second;
            }
    }

    /// Metres that the fastest point went in the last step.
    public float Moved()
    {
        float most = 0;
        for (int i = 0; i < now.Length; i++) if (!held[i]) most = Math.Max(most, Vector3.DistanceSquared(now[i], before[i]));
        return MathF.Sqrt(most);
    }
}
