namespace Roadmirth.Simulation;

/// The next thing to do: after so many metres turn onto a road, or arrive.
public readonly record struct NextTurn(TurnWay Way, float Metres, string Onto, bool IsTarget)
{
    /// Metres along his new road, and radians off its course: so long he still turns onto it.
    internal const float Cut = 25, Askew = .35f;

    /// Another junction lies before it, where one goes straight on.
    public bool IsBeyond { get; init; }
    /// His way begins behind him: first he turns round.
    public bool IsBehind { get; init; }

    /// For somebody so many metres along one link of his route. Straight on counts, too: whoever read of a turn beyond a crossroads took it there.
    /// Of one that follows soon he hears before it all the same, or he couldn't slow down any more. A turn is told until he is round its corner, and looks
    /// down the new road: a long rig begins it late, and who cuts it is on that road long before he has turned the wheel back.
    public static NextTurn Of(RoadNetwork roads, List<int> route, int at, float along, float left, float heading)
    {
        const float soon = 150; // metres
        if (at > 0 && along < Cut && roads[route[at]].Kind != LinkKind.Yard && IsTurning(roads[route[at - 1]], heading)) return new(roads[route[at - 1]].Turn, 0, roads[route[at]].Road, false);
        NextTurn? crossing = null;
        float ahead = -along;
        for (int i = at; i + 1 < route.Count; ahead += roads[route[i]].Length - roads.Skipped(route[i], i == at ? along : 0), i++)
        {
            var link = roads[route[i]];
            if (link.Kind != LinkKind.Turn || ahead < -link.Length / 2 && !IsTurning(link, heading)) continue;
            if (ahead > crossing?.Metres + soon) break;
            var turn = new NextTurn(link.Turn, MathF.Max(0, ahead), roads[route[i + 1]].Road, false) { IsBeyond = crossing != null };
            if (link.Turn != TurnWay.Straight) return turn;
            crossing ??= turn;
        }
        return crossing ?? new(TurnWay.Straight, left, "", true);
    }

    static bool IsTurning(Link way, float heading) =>
        Bearing.Turn(heading, way.Headings[^1]) is var turns && way.Turn switch { TurnWay.Right => turns > Askew, TurnWay.Left => turns < -Askew, _ => false };
}
