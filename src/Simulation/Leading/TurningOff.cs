using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Nobody takes a trailer round a corner with a key that knows only all or nothing. So whoever asks for a turn sees his indicator blink,
/// is slowed down for it and led round into the new lane, as wide as his trailer needs it.
public sealed class TurningOff(RoadNetwork roads)
{
    const int before = 20, after = 25, end = 3; // metres of the road that he leaves, and of the one that he takes; before the end he is round
    const float soon = 45; // metres: once he is round, the next turn of his route counts
    const float beside = 8, wide = 1; // metres from the way round: it's no longer his; outside, he helps
    const float swingsRight = 1.25f, swingsLeft = .9f; // how much of what the trailer cuts is made good in front: to the left, too, somebody waits in the street
    const float bears = 2, brakes = 1.5f, back = -.3f; // m/s²; m/s: slower, he only stands on a slope

    readonly TurnWish wishes = new(roads);
    Course? course;
    Link? arc;
    int turn, start, side, answered, refused = -1;
    float ahead, slows;
    /// His GPS has asked for it, not he; or it led there, too, when he did.
    bool isGuided, isOnRoute;

    /// He really steers: nothing may happen against his key.
    public bool IsHis { private get; set; }

    /// He has asked for a turn, and isn't round yet.
    public bool IsAsked => arc != null;
    public bool IsLeading => course != null;
    /// Where to: 1 to the right, −1 to the left.
    public int Side => IsAsked ? side : 0;
    /// He has left his lane.
    public bool IsTurning => course?.Near > start;
    bool IsRound => course?.Near > start + arc!.Length;
    /// Metres that are left to it.
    public float Ahead => MathF.Max(0, ahead);
    /// Once it leads.
    public WayRound? Round => course is var (line, near) ? new(line, near, start, Math.Min(line.Length - 2, start + (int)arc!.Length), roads.RankOf(turn)) : null;
    /// He points more to the road that he takes than to the one that he leaves.
    public bool IsHalfRound(float heading) => arc is { Headings: var its } && MathF.Abs(Bearing.Turn(heading, its[^1])) < MathF.Abs(Bearing.Turn(its[0], its[^1])) / 2;
    /// The key that he holds has said all that it means, unless the bend gets too wide: then it helps.
    public bool TakesKey => answered != 0;
    /// So far he has pressed a key only to correct his way a little.
    public bool IsTouch => wishes.IsTouch;

    /// His way out of a yard. No lane keeping leads him to its gate.
    public bool LeavesYard => IsAsked && IsInYard;
    bool IsInYard => roads[roads.Before(turn)].Kind == LinkKind.Yard;

    /// Only he has asked for it, on a road: his GPS, if it leads at all, leads elsewhere.
    public bool IsOffRoute(Func<int, bool>? route) => IsAsked && !IsInYard && route?.Invoke(turn) != true;

    /// How far the front wheels have to point to the right, in radians, once it leads. `front` is between them; `route` says whether his
    /// GPS leads over a link, if it leads at all; `byItself`, that he needn't ask for what is plain.
    public float Steer(VehicleController truck, Vector2 front, float heading, LanePlace? lane, float wish, float seconds, Func<int, bool>? route, bool byItself)
    {
        int way = MathF.Sign(wish);
        if (way != answered) answered = 0;
        var asked = wishes.Find(truck, front, lane, way, seconds, route, byItself);
        if (way == 0 && asked == null && !(refused >= 0 && lane?.Link == roads.Before(refused))) refused = -1;
        if (arc != null && (IsOver(truck, front, way) || byItself && IsRound && lane is { } on && route != null && Next(on, soon, route) is var (next, _) && next != this.turn || (isGuided || isOnRoute && way == 0) && !IsTurning && route?.Invoke(turn) == false))
        {
            if (way == -side && !IsTurning && lane is { } his) Refuse(truck, his, way);
            else End(truck);
        }
        else if (arc == null && asked is var (turn, metres) && (way != 0 || turn != refused) && answered == 0 && truck.SignedSpeed > 0)
        {
            (isGuided, isOnRoute) = (way == 0 && truck.Lights.Shows == 0, route?.Invoke(turn) == true);
            Begin(truck, turn, metres);
        }
        if (arc == null) return 0;

        ahead -= truck.SignedSpeed * seconds;
        if (!IsLeading && (ahead < before || IsInYard)) course = new(Around(truck));
        bool runsWide = Follows(front) && course!.Right(front) * side < -wide;
        answered = way == side && !runsWide ? side : 0;
        return course?.Turn(truck, front, heading) ?? 0;
    }

    void Begin(VehicleController truck, int turn, float metres)
    {
        (arc, this.turn, ahead) = (roads[turn], turn, metres);
        truck.Lights.Shows = side = arc.Turn == TurnWay.Right ? 1 : -1;
        slows = MathF.Max(brakes, (truck.Speed * truck.Speed - MathF.Pow(Pace(arc, bears), 2)) / (2 * MathF.Max(1, metres)));
    }

    /// Round, or it's his own will: the other key, backwards, off the way, or no sign any more that he wants to turn.
    bool IsOver(VehicleController truck, Vector2 front, int way) =>
        way == -side && !IsTouch || truck.SignedSpeed < back || IsLeading && !Follows(front) || !IsTurning && way != side && truck.Lights.Shows != side;

    /// He drives on along his road, whatever his GPS asks for. Until he lets go his key has said that, unless a street leaves there, too.
    public void Refuse(VehicleController truck, LanePlace lane, int key)
    {
        refused = turn;
        int side = -this.side;
        End(truck);
        if (key == side && !roads.HasTurnOff(lane, Ahead + before, side > 0 ? TurnWay.Right : TurnWay.Left)) answered = key;
    }

    public void End(VehicleController truck)
    {
        if (course is not var (line, near) || near < line.Length - end) answered = 0; // else what he still holds is answered until he lets go
        if (truck.Lights.Shows == side && (isGuided || truck.SignedSpeed >= back)) truck.Lights.Shows = 0; // who rolls back before a red light still wants to turn
        (arc, course) = (null, null);
    }

    bool Follows(Vector2 front) => course?.Holds(front, beside, end) == true;

    Vector2[] Around(VehicleController truck)
    {
        start = Math.Max(before, (int)ahead);
        Vector3[] middle = [.. Enumerable.Range(-start, start + (int)arc!.Length).Select(metres => roads.Through(turn, metres)).Concat(roads.Line(roads.Ways(turn)[0], after)).Select(static at => new Vector3(at.X, 0, at.Y))];
        Vector2[] front = [.. WideTurn.Around(middle, truck, side > 0 ? swingsRight : swingsLeft).Select(at => at.Plan())];
        if (IsHis) GoDeeper(front, middle);
        return front;
    }

    /// Who steers to the right doesn't want to go left first, whatever his trailer needs: he drives on straight until he is on the way round.
    void GoDeeper(Vector2[] front, Vector3[] middle)
    {
        var (mouth, aside) = (middle[start].Plan(), Bearing.Right(arc!.Headings[0]) * side);
        float most = 0;
        for (int i = 0; i < front.Length; i++)
        {
            if (i < start) front[i] = middle[i].Plan();
            else if (Vector2.Dot(front[i] - mouth, aside) is var off && off < most) front[i] += aside * (most - off);
            else most = off;
        }
    }

    /// Metres a second at which the bend asks for no more than a push to the side, in m/s², if he brakes in time.
    public float Pace(VehicleController truck, float sideways)
    {
        if (arc == null || IsRound) return float.MaxValue;
        float pace = Braking.Pace(Pace(arc, sideways), slows, MathF.Max(0, ahead));
        return IsInYard && ahead > 0 ? MathF.Min(pace, YardWay.PaceAlong(truck, course)) : pace;
    }

    /// The same before the next turn of his route: there he only has to ask for it.
    public float Pace(LanePlace lane, float speed, float sideways, Func<int, bool> route) =>
        Next(lane, speed * speed / (2 * brakes), route) is var (turn, ahead) ? Braking.Pace(Pace(roads[turn], sideways), brakes, MathF.Max(0, ahead)) : float.MaxValue;

    /// The next turn of his route within so many metres, if he hasn't refused it.
    public (int Turn, float Ahead)? Next(LanePlace lane, float within, Func<int, bool> route)
    {
        float ahead = roads[lane.Link].Length - lane.Along;
        for (int link = lane.Link; ahead < within; ahead += roads[link].Length)
        {
            int from = link;
            link = -1;
            foreach (int way in roads.Ways(from)) if (route(way)) link = way;
            if (link < 0) return null;
            if (roads[link].Turn != TurnWay.Straight) return link == refused ? null : (link, ahead);
        }
        return null;
    }

    internal static float Pace(Link arc, float sideways) => MathF.Sqrt(MathF.Min(bears, sideways) * arc.Length / MathF.Abs(Bearing.Turn(arc.Headings[0], arc.Headings[^1])));
}
