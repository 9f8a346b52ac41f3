namespace Roadmirth.Engine.Desktop;

/// What hills hide from one eye: how steeply it looks up over them all around, and the farther away the more. In a canyon a seventh of all triangles lies behind them.
sealed class Horizon
{
    const int Columns = 512, Rings = 16;
    /// Metres to the nearest ring, and how much farther away each next one is.
    const float First = 30, Wider = 1.35f;
    /// So many metres something must lie below what it hides behind.
    const float Spare = .5f;
    static readonly float perRing = 1 / MathF.Log2(Wider);
    static readonly Vector2[] ways = [.. Enumerable.Range(0, Columns).Select(Way)];
    readonly float[] slopes = new float[Columns * Rings];
    readonly bool[] isKnown = new bool[Columns];
    Hills? hills;
    Vector3 eye;

    /// Without hills it hides nothing. Who stands below them is in a tunnel.
    public void Aim(Hills? land, Vector3 from)
    {
        hills = land?.At(from.X, from.Z) < from.Y ? land : null;
        eye = from;
        Array.Clear(isKnown);
    }

    /// Whether nothing in this box is seen.
    public bool Hides(Vector3 min, Vector3 max)
    {
        if (hills == null) return false;
        Vector2 low = new(min.X - eye.X, min.Z - eye.Z), high = new(max.X - eye.X, max.Z - eye.Z);
        float near = Vector2.Clamp(Vector2.Zero, low, high).Length();
        if (near < First) return false;
        float up = max.Y + Spare - eye.Y, slope = up / (up > 0 ? near : Vector2.Max(Vector2.Abs(low), Vector2.Abs(high)).Length());
        float first = Column(low), from = first, to = first;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(high.X, low.Y), high, new(low.X, high.Y)])
        {
            float at = Column(corner);
            if (at - first > Columns / 2) at -= Columns;
            else if (first - at > Columns / 2) at += Columns;
            (from, to) = (Math.Min(from, at), Math.Max(to, at));
        }
        int ring = Math.Min((int)(MathF.Log2(near / First) * perRing), Rings - 1);
        for (int column = (int)MathF.Floor(from), last = (int)MathF.Ceiling(to); column <= last; column++)
            if (Slope(column & (Columns - 1), ring) <= slope) return false;
        return true;
    }

    float Slope(int column, int ring)
    {
        if (!isKnown[column]) Look(column);
        return slopes[column * Rings + ring];
    }

    void Look(int column)
    {
        const float step = 12, wider = .08f;
        isKnown[column] = true;
        var way = ways[column];
        float steepest = float.MinValue, away = step, until = First;
        for (int ring = 0; ring < Rings; ring++, until *= Wider)
        {
            for (; away <= until; away += Math.Max(step, away * wider)) steepest = Math.Max(steepest, (hills!.At(eye.X + way.X * away, eye.Z + way.Y * away) - eye.Y) / away);
            slopes[column * Rings + ring] = steepest;
        }
    }

    /// Directions are counted along a square that stands on its corner: no angle needs to be known.
    static float Column(Vector2 at)
    {
        float aside = at.X / (MathF.Abs(at.X) + MathF.Abs(at.Y));
        return ((at.Y >= 0 ? aside : 2 - aside) + 1) * (Columns / 4f);
    }

    static Vector2 Way(int column)
    {
        float at = column * 4f / Columns - 1, aside = at <= 1 ? at : 2 - at;
        return Vector2.Normalize(new(aside, (1 - MathF.Abs(aside)) * (at <= 1 ? 1 : -1)));
    }
}
