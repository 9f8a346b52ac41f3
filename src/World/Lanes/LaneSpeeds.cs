namespace Roadmirth.World;

/// How fast a link can be driven in comfort, how much they bend, and where one may overtake.
static class LaneSpeeds
{
    const float sideGrip = 2.6f, braking = 1.4f;
    /// Past posts, and where there is one lane for both ways; kilometres an hour.
    public const float Slow = 30;
    /// Metres before a post or a one-lane bridge, and behind it, where its signs stand.
    public const float SignsBefore = 95;

    public static void Set(Link link, Road road)
    {
        int count = link.Points.Length;
        float step = link.Length / (count - 1);
        var bends = Bends(link, step);
        link.Speed = [.. bends.Select((bend, i) =>
        {
            float at = link.RoadFrom + (link.RoadTo - link.RoadFrom) * i / (count - 1);
            return MathF.Min(Limit(link.Kind, road, at), MathF.Sqrt(sideGrip / MathF.Max(MathF.Abs(bend), 1e-5f)));
        })];
        for (int i = count - 2; i >= 0; i--)
            link.Speed[i] = MathF.Min(link.Speed[i], MathF.Sqrt(link.Speed[i + 1] * link.Speed[i + 1] + 2 * braking * step));
        link.Seconds = link.Speed.Sum(speed => step / speed);
        link.Bend = [.. bends.Select((_, i) => Mean(bends, i, 8))];
        link.MayOvertake = link.Kind == LinkKind.Lane && link.Twin >= 0;
        link.Narrow = [.. Narrow(link, road)];
    }

    /// Where signs allow less than on the rest of the road, in kilometres an hour.
    public static (double From, double To, int Limit)? Slowed(Section section)
    {
        if (section.Limit > 0) return (section.From, section.To, (int)section.Limit);
        double middle = (section.From + section.To) / 2;
        return section.Kind == SectionKind.OneLane || RoadCuts.IsPost(section) ? (middle - SignsBefore, middle + SignsBefore, (int)Slow) : null;
    }

    /// What a driver reads on his signs and on his map.
    public static int SignedAt(Road road, double at)
    {
        int least = (int)road.SpeedLimit;
        foreach (var section in road.Sections) if (Slowed(section) is var (from, to, limit) && at >= from && at <= to) least = Math.Min(least, limit);
        return least;
    }

    /// What a lane bears, in metres a second.
    static float Limit(LinkKind kind, Road road, float at)
    {
        double limit = road.SpeedLimit;
        foreach (var section in road.Sections)
            if (section.Limit > 0 && at >= section.From && at <= section.To) limit = Math.Min(limit, section.Limit);
        float most = (float)limit / 3.6f;
        return kind is LinkKind.OneLane or LinkKind.Post or LinkKind.TruckPost ? MathF.Min(most, Slow / 3.6f) : most;
    }

    /// Radians a metre.
    static float[] Bends(Link link, float step) => [.. link.Points.Select((_, i) =>
    {
        int from = Math.Max(0, i - 3), to = Math.Min(link.Points.Length - 1, i + 3);
        return Bearing.Turn(link.Headings[from], link.Headings[to]) / MathF.Max((to - from) * step, .5f);
    })];

    static float Mean(float[] values, int at, int reach)
    {
        int from = Math.Max(0, at - reach), to = Math.Min(values.Length - 1, at + reach);
        float sum = 0;
        for (int i = from; i <= to; i++) sum += values[i];
        return sum / (to - from + 1);
    }

    static IEnumerable<(float From, float To)> Narrow(Link link, Road road)
    {
        float scale = link.Length / MathF.Max(MathF.Abs(link.RoadTo - link.RoadFrom), 1);
        bool forward = link.RoadTo > link.RoadFrom;
        foreach (var section in road.Sections)
        {
            if (section.Kind is not (SectionKind.Tunnel or SectionKind.Bridge)) continue;
            float from = (float)(forward ? section.From - link.RoadFrom : link.RoadFrom - section.To) * scale;
            float to = (float)(forward ? section.To - link.RoadFrom : link.RoadFrom - section.From) * scale;
            if (to > 0 && from < link.Length) yield return (from, to);
        }
    }
}
