using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Past a stop sign his lane may lead straight over a road whose drivers go first: he lets them pass there as he does where he turns off.
sealed class StraightOver(RoadNetwork roads)
{
    const int before = 30, after = 40; // metres of the lane that leads there, and of the one beyond
    const float beside = 4;            // metres
    int way = -1;
    Course? course;

    /// From a little before it until he is over. None where nobody goes first, or where he leaves his lane.
    public WayRound? Round(LanePlace? lane, Vector2 front)
    {
        int next = lane is { } on && roads[on.Link].Length - on.Along < before ? Over(on.Link) : -1;
        if (next != way) (way, course) = (next, next < 0 ? null : new([.. Enumerable.Range(-before, before + (int)roads[next].Length).Select(metres => roads.Through(next, metres)), .. roads.Line(roads.Ways(next)[0], after)]));
        return course?.Holds(front, beside, end: 2) == true ? new(course.Line, course.Near, before, before + (int)roads[way].Length, roads.RankOf(way)) : null;
    }

    int Over(int link)
    {
        if (IsOver(link)) return link;
        foreach (int next in roads.Ways(link)) if (IsOver(next)) return next;
        return -1;
    }

    bool IsOver(int link) => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Straight } && roads.RankOf(link) >= SignKeeping.GivesWay;
}
