using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who has turned round on the road and lets go of the wheel too early, or too late, looks at a meadow or a house. He is led onto the
/// nearest lane that leads his way, or to his goal where there is room to turn for it, unless he steers away from it: then he wants to go there.
public sealed class ComingBack(RoadNetwork roads)
{
    const float waits = .6f, means = .5f, roams = 5;    // seconds: he may only pause; steers away; and has let go for so long that he has had enough of it
    const float far = 35, beside = 6, opposite = 9.5f;  // metres from a lane: there he has nothing to do with it any more; there keeping it is enough
    const float fromShore = 150, bank = 12;             // metres: so far he is led back from where he can't go on; higher, it is a bridge
    const float farToGoal = 50;                         // metres: a nearer road may lead him away for miles
    const float along = .35f, alongKept = .65f, ahead = 8, turns = 1.1f, steeply = .4f; // radians; metres, and more for each that he is beside it, or less along a shore
    const float aside = MathF.PI / 4, against = 2.2f; // radians: towed onto the other lane, he doesn't turn round for the old one
    const float bends = 12, road = 6, verge = 3;      // metres that his rig needs to turn, and that he may get beyond his lane to the left and to the right
    const float stands = .3f, caught = 1.5f, tries = 5; // m/s, seconds: something keeps him there, and he doesn't back up either
    static readonly float[] rounds = [0, aside, -aside, 2 * aside, -2 * aside, 3 * aside, -3 * aside, 4 * aside];
    readonly OverToLane over = new(roads);
    LanePlace? lane;
    float rests, steersAway, reach = far, stood;
    int side;
    bool isMeant;
    /// He turns for the lane that leads to his goal, or something kept him from it.
    bool isForGoal, isKeptOff;

    public bool IsLeading { get; private set; }

    /// He is beside all roads, or wants to leave his, and lets his truck run.
    public bool IsOff { get; private set; }

    /// Whether his GPS leads over a link, if it leads at all.
    public Func<int, bool>? Leads { private get; set; }

    /// His way over to his own lane, if he stood on the road.
    public WayRound? Round => over.Round;

    void Forget()
    {
        over.Forget();
        (lane, IsLeading, IsOff, rests, steersAway, isMeant, reach, isForGoal, isKeptOff) = (null, false, false, 0, 0, false, far, false, false);
    }

    /// Backwards nobody needs to let him in.
    public void BackUp()
    {
        over.Forget();
        stood = 0;
    }

    /// Where he turns, or wants to: 1 to the right, −1 to the left.
    public int Side => side;

    /// He gives gas in vain: a fence or a tree holds his trailer.
    public bool IsCaught => IsLeading && stood > caught;

    /// Ahead of him is water, or a drop: nobody means that. Or he only lets his truck run.
    public void TurnBack() => (isMeant, steersAway, reach) = (false, 0, fromShore);

    /// How far the front wheels have to point to the right, in radians, once it leads. `front` is between them; `isOnWay`,
    /// that something else leads him, and `isKept`, that he still keeps a lane.
    public float Steer(VehicleController truck, Vector2 front, float heading, float height, float wish, bool isOnWay, bool isKept, float seconds)
    {
        if (isOnWay) { Forget(); return 0; }
        rests = wish == 0 ? rests + seconds : 0;
        steersAway = wish * side < 0 ? steersAway + seconds : 0;
        isMeant |= steersAway > means;
        if (isMeant && rests > roams) TurnBack();
        (IsLeading, IsOff) = (false, wish == 0 && (isMeant || rests < waits && !isKept));
        if (wish != 0 || isMeant || rests < waits) { over.Forget(); return 0; }
        stood = truck.Input.Throttle > 0 && truck.Speed < stands && truck.RollGuard.Waits == WaitFor.None ? stood + seconds : 0;
        if (isForGoal && stood > tries) (lane, isForGoal, isKeptOff) = (null, false, true);
        if (lane is { } his && roads.Follow(front, ref his) && (isForGoal || roads.Skew(his, heading) < against)) lane = his;
        else isForGoal = (lane = ToGoal(front, heading, height)) != null;
        lane ??= Find(front, heading, height);
        if (lane is not { } on) { over.Forget(); IsOff = true; return 0; }
        var middle = roads.PointAt(on.Link, on.Along);
        float its = roads[on.Link].HeadingAt(on.Along), right = Vector2.Dot(front - middle, Bearing.Right(its)), skew = Bearing.Turn(heading, its);
        if (over.Steer(truck, front, heading, on, right, skew) is { } across)
        {
            (IsLeading, side) = (true, MathF.Sign(across));
            return Unfolded(truck, across);
        }
        bool isThere = right is > -opposite and < beside && MathF.Abs(skew) < (isKept ? alongKept : along);
        IsOff = MathF.Abs(right) > (isForGoal ? fromShore : reach);
        IsLeading = !isThere && !IsOff;
        if (!IsLeading) { lane = null; return 0; }
        float turn = Turn(on, front, heading, right);
        side = MathF.Sign(turn);
        return Unfolded(truck, turn);
    }

    /// Radians to the right, to a place ahead on a lane.
    float Turn(LanePlace lane, Vector2 front, float heading, float right)
    {
        float metres = ahead + (reach > far ? steeply : turns) * MathF.Abs(right);
        if (!roads.Onward(lane, metres, out var goal, out _)) goal = roads.PointAt(lane.Link, lane.Along) + Bearing.Forward(roads[lane.Link].HeadingAt(lane.Along)) * metres;
        return Bearing.Turn(heading, Bearing.Of(goal - front));
    }

    /// Round a tight turn a trailer folds until it stands in its truck's way.
    internal static float Unfolded(VehicleController truck, float turn)
    {
        const float most = .9f, opens = 1.5f; // radians; how hard he works against more
        if (truck.Hitch is not { Trailer: { } pin, Joint: { } joint }) return turn;
        int side = MathF.Sign(turn);
        float folded = -joint.Yaw * MathF.PI / 180 * side;
        return folded <= 0 ? turn : side * MathF.Min(MathF.Abs(turn), MathF.Atan(truck.Wheels.Wheelbase * MathF.Sin(folded) / WideTurn.Length(pin)) + opens * (most - folded));
    }

    /// From beside the road he gets to the lane that leads there, if he needn't cross the road and come back to it.
    LanePlace? ToGoal(Vector2 front, float heading, float height)
    {
        if (Leads == null || isKeptOff || roads.Nearest(front, Vector2.Zero, out _, height, beside)) return null;
        foreach (float turned in rounds)
        {
            if (!roads.Nearest(front, Bearing.Forward(heading + turned), out var found, height, MathF.Max(reach, farToGoal)) || !Leads(found.Link) || roads[found.Link].Kind == LinkKind.Yard) continue;
            float its = roads[found.Link].HeadingAt(found.Along), right = Vector2.Dot(front - roads.PointAt(found.Link, found.Along), Bearing.Right(its));
            float end = right - MathF.Sign(Turn(found, front, heading, right)) * bends * (1 - MathF.Cos(Bearing.Turn(heading, its)));
            return (right > 0 ? end > -road : end < verge) ? found : null;
        }
        return null;
    }

    /// Who looks straight across the road takes the way to which he has less to turn.
    LanePlace? Find(Vector2 front, float heading, float height)
    {
        return OnLevel(height) ?? OnLevel(float.NaN); // his road may lie above the bank

        LanePlace? OnLevel(float level) => Look(0, level) ?? (Look(aside, level), Look(-aside, level)) switch
        {
            ({ } one, { } other) => roads.Skew(one, heading) < roads.Skew(other, heading) ? one : other,
            var (one, other) => one ?? other,
        };

        LanePlace? Look(float turned, float level) => roads.Nearest(front, Bearing.Forward(heading + turned), out var found, level, reach)
            && roads[found.Link] is { Kind: not LinkKind.Yard } link && MathF.Abs(link.HeightAt(found.Along) - height) < bank ? Leads?.Invoke(found.Link) == false && roads.StraightPast(found, front) is { } straight && Leads(straight.Link) ? straight : found : null; // the next street isn't his
    }
}
