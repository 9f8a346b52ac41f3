namespace Roadmirth.Simulation;

/// Which ways through junctions he takes or needs.
sealed partial class PlayerWatch
{
    float idles;
    bool isHeld;

    /// He has stood still for so long, though no bar and no red light held him, that nobody waits for him any more.
    public bool IsLeft => idles > 8 && !isHeld;

    /// At the ends of the country only he drives, and those lanes lead into junctions, too.
    bool FindLane(Vector2 forward, out LanePlace lane)
    {
        const float reach = 3; // metres
        return graph.Nearest(Place, forward, out lane, true, bodies[0].Height, reach)
            || graph.Nearest(Place, forward, out lane, false, bodies[0].Height, reach) && graph.Links[lane.Link].Kind != LinkKind.TruckPost;
    }

    /// Traffic expects him in a junction when he has priority and is near, when he can't stop any more,
    /// or when he has waited at the line for a few seconds.
    void Approach()
    {
        const float patience = 3; // seconds
        isHeld = IsHeld();
        if (rests == 0) idles = 0;
        else if (!isHeld) idles += TrafficFlow.ThinkSeconds;
        int area = -1;
        float left = 0;
        if (Link >= 0)
        {
            left = graph.Links[Link].Length - Front;
            foreach (int next in graph.Links[Link].Next) area = Math.Max(area, graph.Links[next].Area);
        }
        Expect();
        if (area < 0 || left > 90) { waited = 0; rights.LetPlayerIn(-1, -1); return; }
        bool first = rights.IsFirst(area, Link), mayGo = first || !graph.Areas[area].HasLights;
        if (MathF.Abs(speed) > 2 || left > 9) waited = 0;
        else if (mayGo) waited += TrafficFlow.ThinkSeconds; // stands still while his light is red
        if (waited > 26) waited = -20; // he seems to rest there
        bool comes = speed > 2 && left < (first ? speed * 4.5f : speed * speed / 6 + 1);
        rights.LetPlayerIn(comes || waited > patience && mayGo ? area : -1, Link);
    }

    /// All junctions to which he comes soon, as if he drove on along his road: the next one may be close behind the first.
    void Expect()
    {
        const float far = 200, gains = 1; // metres; m/s²: he may have turned in a moment ago
        rights.ExpectNobody();
        if (speed <= 2 || Link < 0) return;
        int from = graph.Links[Link] is { Area: >= 0, Previous: [var before, ..] } && StraightOn(before) is >= 0 and var way ? way : Link; // at its line all ways through a junction lie upon each other
        float left = graph.Links[from].Length - Front;
        while (left < far)
        {
            int area = -1;
            foreach (int next in graph.Links[from].Next) area = Math.Max(area, graph.Links[next].Area);
            if (area >= 0) rights.ExpectPlayer(area, from, left, (speed + Braking.Pace(speed, gains, left)) / 2);
            if ((from = StraightOn(from)) < 0) return;
            left += graph.Links[from].Length;
        }
    }

    int StraightOn(int lane)
    {
        foreach (int next in graph.Links[lane].Next) if (graph.Links[next].Turn == TurnWay.Straight) return next;
        return -1;
    }

    /// A bar or a red light ends his lane.
    bool IsHeld()
    {
        if (Link < 0) return false;
        foreach (int next in graph.Links[Link].Next)
            if (graph.Links[next] is { Area: >= 0 and var area } way && (rights.IsShut(area, way.Slot) || graph.Areas[area].HasLights && !rights.IsFirst(area, Link))) return true;
        return false;
    }

    /// Which lights he comes to next, and his group there. None far from any.
    public (ConflictArea Area, int Group)? Lights
    {
        get
        {
            const float sees = 200; // metres: others need a while to clear his way
            if (Link < 0) return null;
            int link = Link;
            for (float left = graph.Links[link].Length - Front; left < sees; left += graph.Links[link].Length)
            {
                if (graph.Links[link].Next is not [int next, ..]) return null;
                link = next;
                if (graph.Links[link].Area is >= 0 and var at && graph.Areas[at] is { HasLights: true } area) return (area, area.Group[Array.IndexOf(area.Links, link)]);
            }
            return null;
        }
    }

    void BlockJunctions()
    {
        foreach (var area in graph.Areas)
        {
            ulong blocked = 0;
            float away = Vector2.Distance(area.Centre, Place) - area.Radius;
            if (away < 45)
                for (int slot = 0; slot < area.Links.Length; slot++)
                    if (Covers(graph.Links[area.Links[slot]])) blocked |= 1ul << slot;
            if (away < 6) blocked |= InTheWayOf(area);
            rights.BlockByPlayer(area.Id, blocked);
        }
    }

    /// Inside a junction the rig counts like traffic: whatever crosses a way that it may be on waits until its tail is through.
    ulong InTheWayOf(ConflictArea area)
    {
        ulong blocked = 0;
        var nose = bodies[0].Centre + bodies[0].Forward * bodies[0].HalfLength;
        for (int mine = 0; mine < area.Links.Length; mine++)
        {
            var way = graph.Links[area.Links[mine]];
            float at = PlaceOn(way, nose, bodies[0]);
            // His nose is long out when the trailer cuts the corner.
            bool turns = coupled > 1 && way.Turn == TurnWay.Left && (at >= 0 || PlaceOn(way, bodies[1].Centre + bodies[1].Forward * bodies[1].HalfLength, bodies[1]) >= 0);
            if (at < 0 && !turns) continue;
            for (int other = 0; other < area.Links.Length; other++)
                if (at >= 0 && area.Conflicts(mine, other) && at - Length < area.Overlap[mine, other].To || turns && Sweeps(way, graph.Links[area.Links[other]])) blocked |= 1ul << other;
        }
        return blocked;
    }

    /// Whether a trailer that cuts this turn needs room of a way beside it.
    static bool Sweeps(Link mine, Link other)
    {
        const float cut = 5;
        if (mine.Previous[0] == other.Previous[0]) return false;
        foreach (var point in mine.Points)
            foreach (var its in other.Points) if (Vector2.DistanceSquared(point, its) < cut * cut) return true;
        return false;
    }

    /// How far along a link the nose of a part of the rig is, if it may be driving there.
    static float PlaceOn(Link link, Vector2 nose, in Footprint body)
    {
        float best = 2.3f * 2.3f, at = -1;
        for (int i = 3; i < link.Points.Length; i++)
        {
            float away = Vector2.DistanceSquared(link.Points[i], nose);
            if (away < best && IsAligned(link.Headings[i], body) && MathF.Abs(link.Heights[i] - body.Height) < LaneGraph.Storey) (best, at) = (away, link.Along(i));
        }
        return at;
    }

    static bool IsAligned(float heading, in Footprint body) => MathF.Abs(Bearing.Turn(heading, body.Heading)) < aligned;

    bool Covers(Link link)
    {
        for (int i = 0; i < link.Points.Length; i += 2)
            for (int b = 0; b < all; b++)
            {
                if (bodies[b].Distance(link.Points[i], link.Heights[i]) > 1.45f) continue;
                // Follow it instead, or he waits at the line.
                if (IsAligned(link.Headings[i], bodies[b]) && (b >= real || speed > 3 || i < 4)) continue;
                return true;
            }
        return false;
    }
}
