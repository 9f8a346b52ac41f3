namespace Roadmirth.Game.Cab;

/// Where on the glass a blade passed, and when: its sweep in 64 parts.
public sealed class BladeTrack
{
    public const int WipeBins = 64;
    const float never = -10_000, rest = .02f, end = .98f;

    public required Thing arm { get => field; init; }
    public required Vector3 tipLocal { get; init; }
    /// On the glass, in metres.
    public required Vector2 pivot { get; init; }
    /// Radians around the pivot.
    public required float angleStart { get; init; }
    public required float angleEnd { get; init; }
    public required float reachInner { get; init; }
    public required float reachOuter { get; init; }

    public float[] lastPass { get; } = [.. Enumerable.Repeat(never, WipeBins)];
    public float[] lastStroke { get; } = [.. Enumerable.Repeat(never, WipeBins)];
    public float lastS { get; private set; } = -1;
    public float lastMove { get; private set; } = never;
    public float endTime { get; private set; } = never;
    public float restTime { get; private set; } = never;
    public int stroke { get; private set; }
    public int direction { get; private set; }

    float Sweep => MathF.IEEERemainder(angleEnd - angleStart, MathF.Tau);

    /// From 0 at rest to 1 at the top.
    float Share(Vector2 place)
    {
        var away = place - pivot;
        return Math.Abs(Sweep) < MathF.PI / 180 ? 0 : MathF.IEEERemainder(MathF.Atan2(away.Y, away.X) - angleStart, MathF.Tau) / Sweep;
    }

    /// The tip's place on the glass at a moment.
    public void Follow(Vector2 tip, float now, bool wipes = true)
    {
        float s = Math.Clamp(Share(tip), 0, 1), before = lastS < 0 ? s : lastS;
        lastS = s;
        if (!wipes || Math.Abs(s - before) < 1e-4f) return;
        lastMove = now;
        int way = s >= before ? 1 : -1;
        if (direction != 0 && direction != way) stroke++;
        direction = way;
        int last = (int)MathF.Ceiling((WipeBins - 1) * Math.Max(s, before));
        for (int i = (int)((WipeBins - 1) * Math.Min(s, before)); i <= last; i++) (lastPass[i], lastStroke[i]) = (now, stroke);
        if (s >= end && before < end) endTime = now;
        if (s <= rest && before > rest) restTime = now;
    }

    /// Metres from the edge of what it wipes; below 0 outside of it.
    public float Depth(Vector2 place)
    {
        float away = Vector2.Distance(place, pivot), share = Share(place), along = Math.Min(share, 1 - share) * Math.Abs(Sweep) * away;
        return Math.Min(along, Math.Min(away - reachInner, reachOuter - away));
    }

    /// When a place was last wiped; long ago where the blade doesn't reach.
    public float LastAt(Vector2 place)
    {
        const float rim = .03f;
        float away = Vector2.Distance(place, pivot);
        if (away < reachInner || away > reachOuter) return never;
        float share = Share(place);
        return share < -rim || share > 1 + rim ? never : lastPass[(int)MathF.Round(Math.Clamp(share, 0, 1) * (WipeBins - 1))];
    }
}
