using Roadmirth.World;

namespace Roadmirth.Simulation;

/// For who really steers, and only wants a calm truck.
public sealed partial class LeadingHand
{
    const float atGate = 28, comes = 5; // metres: between fences he needs his keys until then; m/s
    SteadyHand steady => field ??= new(roads, keeping, side);
    /// The key that he holds since his route was about to turn off to its side: until he lets go it means that, and no meadow.
    float turnKey;

    /// Metres before a turn of his route from which a key to its side means that: the faster he comes, the more he needs to slow down. None where he needn't be told.
    public float HoldsFrom { get; private set; }

    static float KeyCounts(float speed)
    {
        const float reads = 1.5f, brakes = 2.2f; // seconds, m/s²
        return MathF.Max(near, reads * speed + speed * speed / (2 * brakes));
    }

    /// Forwards his way is all his own: it only brakes where he has forgotten to, and takes his trailer round where he is told to hold a key.
    float Steady(Moment now, float wish, Func<int, bool>? route)
    {
        var truck = now.Truck;
        var yard = now.Yard;
        CanBackIn = (MayBackUp(truck, yard) || HaltsIn is not > 0 && yard != null && truck.Speed < comes && truck.Hitch is { IsAttached: true }) && backing.CanLeadIn(truck, -now.Origin, Goal); // nobody halts him there
        backing.Forget(truck);
        if (IsForLoad(yard)) route = nowhere;
        if (yard != null && !now.Insists) truck.RollGuard.Pace = WallKeeping.Late(truck);
        keeping.Bend(now.Place.Plan(), now.Forward, now.Place.Y, truck.SignedSpeed, steers: true, now.Seconds);
        if (keeping.Lane is not { } lane)
        {
            steady.Forget();
            ComesBack(now, wish);
            return wish;
        }
        bends.Takes(keeping.IsLeading ? lane : null, wish, truck.SignedSpeed, isMet: false, astray: 0, now.Seconds);
        bool isHeld = wish != 0 || bends.IsSwing;
        if (TurnsRound(now, lane, ref wish, route))
        {
            steady.Forget();
            kerbs.Forget();
        }
        else
        {
            if (keeping.IsLeading && yard == null && !now.Insists) SlowForParked(now, lane);
            wish = steady.Lead(truck, wish, isHeld, now.Seconds);
        }
        ComesBack(now, wish);
        if (!now.Insists) truck.RollGuard.Allow(waiting.Pace(truck, lane, now.Origin, isLate: true), WaitFor.Halt);
        Announce(truck, lane, route);
        HoldsFrom = KeyCounts(truck.Speed) - truck.Speed / 2; // until he has found it
        return wish;
    }

    /// At a walk he may touch what he likes.
    void SlowForParked(Moment now, LanePlace lane)
    {
        const float walks = 1.5f, near = 5, hard = 6, farthest = 60; // m/s; metres; m/s²
        var truck = now.Truck;
        float turns = Bearing.Turn(now.Heading, roads[lane.Link].HeadingAt(lane.Along)), within = MathF.Min(farthest, near + truck.Speed * truck.Speed / hard);
        truck.RollGuard.Pace = Braking.Late(truck.Speed, walks, kerbs.Room(truck, lane, keeping.Left, turns, now.Origin, within, now.Seconds) - 1);
    }

    /// Nobody parks for him. On the way into his bay or under his trailer he backs up at a walk, and halts there.
    float BackHimself(Moment now, float wish)
    {
        const float walks = 2; // m/s
        var truck = now.Truck;
        steady.Forget();
        CanBackIn = backing.CanLeadIn(truck, -now.Origin, Goal);
        var way = backing.WayFrom(truck, -now.Origin, Goal);
        backing.Steer(truck, -now.Origin, Goal, steers: true);
        truck.RollGuard.Pace = MathF.Min(backing.Pace, way is { } into ? MathF.Min(walks, into.Pace) : float.MaxValue);
        if (now.Yard != null) KeepOffWallsBehind(truck);
        HoldsTail = tail.Hold(truck, wish, now.Seconds, way);
        if (!HoldsTail && way is { } under) tail.Turn(truck, wish, now.Seconds, under);
        return HoldsTail || way != null ? 0 : wish;
    }

    /// Nobody presses it on the very metre: a little early it slows him down, and his truck stays on the road. Who has forgotten to brake can still
    /// take his turn; who drives on past it has lost little.
    bool TurnsRound(Moment now, LanePlace lane, ref float wish, Func<int, bool>? route)
    {
        const float past = 14, edge = 4; // metres: nearer, he doesn't want to turn; where he halts before a road, while he still can take the turn
        var truck = now.Truck;
        bool isInYard = roads[lane.Link].Kind == LinkKind.Yard;
        if (wish == 0 && turning.IsLeading && turnKey == turning.Side) wish = turnKey; // right before it he has said enough: his fingers rest
        if (route != null && !turning.IsAsked && wish != 0) lane = BeforeCrossing(lane, route);
        var next = route != null ? turning.Next(lane, KeyCounts(truck.Speed), route) : isInYard ? AtGate(lane, wish) : null;
        bool isSoon = next is var (way, metres) && (!isInYard || metres < atGate) && wish == (roads[way].Turn == TurnWay.Right ? 1 : -1);
        if (isSoon) (turnKey, route) = (wish, route ?? Only(next!.Value.Turn));
        if (next is var (turn, ahead) && !turning.IsAsked)
        {
            float left = ahead - truck.Wheels[0].Axle.Z;
            bool turns = isSoon || isInYard; // out at a gate he does in any case
            if (turns || left > past && !now.Insists) truck.RollGuard.Allow(Braking.Late(truck.Speed, TurningOff.Pace(roads[turn], truck.Steering.Sideways), left), turns ? WaitFor.None : WaitFor.Turn);
            if (isInYard && wish == 0 && !now.Insists) truck.RollGuard.Allow(Braking.Late(truck.Speed, 0, left - edge), WaitFor.Turn); // straight on there are woods
        }
        if (!isSoon && wish != turnKey)
        {
            if (turnKey != 0 && !turning.IsTurning) LetGo(truck);
            turnKey = 0;
        }
        bool isRound = own.Turn(truck, now.Front, lane, ref wish, isSoon, now.Seconds, route);
        GiveWay(now);
        if (!turning.IsAsked && turnKey != 0 && keeping.IsLeading && !isInYard) wish = 0;
        return isRound;
    }

    /// Without a goal he turns off to where he steers, and halts before he does.
    (int Turn, float Ahead)? AtGate(LanePlace lane, float wish)
    {
        foreach (int way in roads.Ways(lane.Link))
            if (roads[way].Turn is not TurnWay.Straight and var side && (wish == 0 || wish == (side == TurnWay.Right ? 1 : -1))) return (way, roads[lane.Link].Length - lane.Along);
        return null;
    }

    static Func<int, bool> Only(int turn) => way => way == turn;

    /// Who presses it only on the crossing still means the turn of his route, which leaves from the road behind him.
    LanePlace BeforeCrossing(LanePlace lane, Func<int, bool> route)
    {
        const float late = 8; // metres
        if (roads[lane.Link] is not { Kind: LinkKind.Turn, Turn: TurnWay.Straight } || lane.Along > late || route(lane.Link)) return lane;
        int before = roads.Before(lane.Link);
        return new(before, roads[before].Length + lane.Along);
    }
}
