namespace Roadmirth.Simulation;

/// The hand that rests on the wheel of a truck whose driver has only keys: it keeps his lane, leads him round where he turns off, and
/// waits where he has to.
public sealed partial class LeadingHand(RoadNetwork roads)
{
    const float sharpest = 1.2f; // radians
    const float asks = 150, early = 15; // metres before a turn, and seconds: before he is slowed down for it
    const float late = 45, answers = 4; // metres, seconds: nearer, he has to read of it in any case
    const float stands = .5f, atTurn = 5; // m/s; metres
    const float roams = 8; // m/s, beside all roads
    /// In yards, between fences, and where a lane ends.
    internal const float Strolls = 4.5f; // m/s
    static readonly Func<int, bool> nowhere = static _ => false;
    readonly LaneKeeping keeping = new(roads);
    readonly TurningOff turning = new(roads);
    readonly IndicatorReset indicator = new(roads);
    readonly HaltKeeping waiting = new(roads);
    readonly CrossKeeping crossing = new();
    readonly StraightOver over = new(roads);
    readonly YardKeeping yards = new(roads);
    readonly RigTurning rigs = new(roads);
    readonly BackKeeping backing = new(roads);
    readonly OwnTail tail = new();
    HaltPast past => field ??= new(roads, backing);
    readonly SteeringAlong bends = new(roads);
    readonly IdleHands hands = new();
    readonly ComingBack back = new(roads);
    readonly KerbKeeping kerbs = new(roads);
    EdgeKeeping edges => field ??= new(roads);
    OwnHands own => field ??= new(roads, keeping, turning, backing, kerbs, side, tail, Practice);
    OwnSide side => field ??= new(roads) { TurnsOff = TurnsOff };
    /// Whether his GPS leads over a link, if it leads at all.
    Func<int, bool>? leads;
    /// His lane has ended, and he hasn't steered since: he goes on slowly, or he'd hit what stands in the yard.
    bool isLetGo;
    /// In this step his way is the truck's business, but for the keys that he presses.
    bool isLed;
    /// The key of a turn, and the truck is about to take it.
    bool holds;
    /// He has steered or braked near a price tag, and may want to halt there, unless he is here for a load, or led to it. Who drives on from there is led out.
    bool isBuying;

    /// Where he wants to go in a yard, on the plan: a trailer, a bay, a pump, a door.
    public Vector2? Goal { private get; set; }

    /// His GPS leads on to another place: the goal here only counts if he backs up to it.
    public bool IsPassingBy { private get; set; }

    public DrivingHelp Help { get; set; } = DrivingHelp.Full;

    /// In bends that he steers round himself.
    public Practice Practice { get; init; } = new();

    /// Whoever stands ahead on his old lane doesn't concern him any more.
    public bool IsTurning => turning.IsTurning || IsCrossing;

    /// He stood across the road or on its other side, and is led over to his own.
    bool IsCrossing => back.Round != null;

    /// A fence, a wall or a parked trailer keeps him.
    public bool IsBlocked { get; private set; }

    /// Where his GPS leads off the road, and he has to say so himself.
    public TurnWay? Asks { get; private set; }

    /// Metres that are left until then.
    public float AsksIn { get; private set; }

    /// In this step he has turned off himself.
    public bool HasTurned { get; private set; }

    /// The road bends soon, and he can steer along: 1 to the right, −1 to the left.
    public int Bend => bends.Bend;

    /// Only his lane swings out there, to a gate or a booth: the road looks straight.
    public bool IsSwing => bends.IsSwing;

    /// He steers round that bend himself.
    public bool IsInBend => bends.IsInBend;

    /// Nobody has touched the wheel for too long, and the road bends.
    public bool MissesHands => Help == DrivingHelp.Steady ? steady.MissesHands : hands.AreMissed;

    /// Where his rig will be while he turns off, as traffic has it.
    public IReadOnlyList<Footprint> Claims => crossing.Claims;

    /// One touch to the left would take him past somebody, or will once nobody comes.
    public bool CanPass(VehicleController truck, bool inGap = false) => bends.Bend >= 0 && keeping is { IsLeading: true, Lane: { } lane } && side.CanPass(truck, lane, keeping.Left, inGap) && MayPass(asks);

    public bool IsPassing => side.IsPassing;

    /// He has to get back to his own lane, and others there let him in.
    public bool GetsIn => side.Returns && side.IsOut;

    /// He holds his key to get over to the other lane, and waits for a gap there.
    public bool IsKeptIn => isLed ? side.IsKeptIn : Help == DrivingHelp.Light && own.IsKeptIn && (bends.Bend >= 0 || side.IsBeside); // else he steers along

    public Vector3? Ahead(float metres) => keeping.Ahead(metres);

    /// One step of a truck at a place on the plan. Who insists doesn't wait.
    readonly record struct Moment(VehicleController Truck, Vector3 Place, Yard? Yard, float Seconds, bool Insists)
    {
        public Vector2 Forward { get; } = Truck.Thing.Forward.Plan();
        public Vector2 Front => Place.Plan() + Forward * Truck.Wheels[0].Axle.Z;
        public float Heading => Bearing.Of(Forward);
        /// From the plan to the world.
        public Vector3 Origin => Truck.Thing.WorldPosition - Place;
    }

    /// Leads a truck at a place on the plan through this step, no faster than the bends bear. `route` says whether its GPS leads over
    /// a link, if it leads at all. What is left of the driver's wish is his own; who insists doesn't wait.
    public float Lead(VehicleController truck, Vector3 place, float wish, float seconds, Func<int, bool>? route, bool insists = false)
    {
        (IsBlocked, IsBacking, HoldsTail, CanBackIn, HasTurned, Asks, TurnsInto, HoldsFrom) = (false, false, false, false, false, null, -1, 0);
        if (truck.Input.IsReversing || Help == DrivingHelp.None) crossing.Forget();
        var now = new Moment(truck, place, roads.YardAt(place.Plan()), seconds, insists);
        (leads, back.Leads, side.Shift, keeping.IsOut, turning.IsHis) = (route, route, now.Origin, side.IsOut, Help == DrivingHelp.Steady);
        past.Look(truck, -now.Origin, Goal, now.Yard);
        if (truck.Input.IsReversing) truck.Limiter?.Allowed = BackKeeping.Calmly; // else his keys would fold his rig before he sees it
        float left = Lead(now, wish, route);
        indicator.Advance(truck, keeping.Lane, keeping.Left, turning.IsAsked, seconds);
        ByHand.Go(truck, wish, IsBacking ? backing.Tail : null, Goal, seconds);
        return left;
    }

    float Lead(Moment now, float wish, Func<int, bool>? route)
    {
        var truck = now.Truck;
        bool mayChange = turning.LeavesYard && !turning.IsHalfRound(now.Heading); // at a gate he may still want to go the other way
        if (Help == DrivingHelp.Light && Practice.IsNew && turning.IsTurning && !mayChange && wish * turning.Side < 0) wish = 0; // halfway round, a beginner's other key would leave him across the road
        isLed = Help switch { DrivingHelp.None or DrivingHelp.Steady => false, DrivingHelp.Light => IsLedHere(now, wish, route), _ => true };
        if (Help == DrivingHelp.Steady) return truck.Input.IsReversing ? BackHimself(now, wish) : Steady(now, wish, route);
        if (isLed && Help == DrivingHelp.Light) edges.Forget();
        if (!isLed && Help == DrivingHelp.Light && !now.Insists && keeping.Lane is { } lane) truck.RollGuard.Pace = SignKeeping.Late(roads, lane, truck);
        side.Stays = Help == DrivingHelp.Light && !isLed;
        return isLed ? LeadFully(now, wish, route) : Help == DrivingHelp.None ? Watch(now, wish, route) : LeadLightly(now, wish, route);
    }

    float LeadFully(Moment now, float wish, Func<int, bool>? route)
    {
        var (truck, seconds) = (now.Truck, now.Seconds);
        var inside = now.Yard;
        bool isOnRoad = inside == null && IsOnRoad;
        bool steersAlong = bends.Takes(isOnRoad ? keeping.Lane : null, wish, truck.SignedSpeed, side.IsMet, hands.Astray, seconds);
        hands.Advance(Help == DrivingHelp.ButTurns && !bends.IsGuarded, HasToSteer, isOnRoad, wish, bends.IsInBend, truck.SignedSpeed, seconds);
        truck.Steering.Leans = bends.IsInBend ? wish : 0;
        bool isForLoad = IsForLoad(inside);
        if (yards.HaltsAhead || isForLoad) route = nowhere; // else it leads out and round to what stands behind him
        if (isForLoad) StayInYard(truck, wish);
        leads = route;
        float key = wish;
        bool wasLed = keeping.IsLeading || turning.IsAsked || isLetGo;
        TakeToPass(wish, seconds);
        bool isForBend = bends.IsInBend || bends.IsHeldOn && inside == null && (turning.IsAsked || route != null && keeping.IsLeading); // without a route only he knows where to
        float points = turning.Steer(truck, now.Front, now.Heading, keeping.Lane, isForBend || isToPass ? 0 : wish, seconds, route, byItself: true), most = truck.Steering.Sideways;
        if (Help != DrivingHelp.Full) WaitForKey(now, key, route);
        if (turning.TakesKey || isForBend && !waitsForGap) wish = 0; // who overtakes does so on a straight
        float aside = turning.IsAsked || IsCrossing ? 0 : GoAside(now, ref wish, steersAlong);
        if (isToPass && keeping.IsLeading) wish = 0; // whom he wanted to pass may have turned off
        keeping.Behind = (truck.Wheels.Wheelbase - truck.Wheels[0].Axle.Z, truck.Hitch?.Trailer is { } pin ? WideTurn.Length(pin) : 0);
        (keeping.Wide, keeping.IsNarrow, keeping.IsHeld) = (hands.Wide, kerbs.IsNarrow, steersAlong);
        float bend = keeping.Bend(now.Place.Plan(), now.Forward, now.Place.Y, truck.SignedSpeed, wish != 0, seconds, aside);
        bool steers = wish != 0 && !turning.IsTouch; // a touch comes on top of where he is led
        bool drivesOn = truck.Speed < stands && truck.Input.Throttle > 0;
        isBuying = !isForLoad && inside?.IsForSale(now.Front) == true && (isBuying && !drivesOn || steers || truck.Input.Brakes > 0 && !(Goal is { } goal && inside.Contains(goal)));
        bool isLeftAlone = steers || isBuying;
        if (isBuying) bend = 0;
        if (truck.Input.IsReversing)
        {
            back.BackUp();
            LeadBack(now, inside, isLeftAlone && !backing.Agrees(truck, -now.Origin, Goal, wish));
            if (!IsBacking && wish != 0 && truck.Hitch is { IsAttached: true } && (HoldsTail = tail.Hold(truck, wish, seconds, backing.WayFrom(truck, -now.Origin, Goal)))) return 0; // a wheel turned all the way would fold his rig
            return backing.IsLeading ? 0 : wish;
        }
        CanBackIn = MayBackUp(truck, inside) && !(LeadsPast && truck.Hitch is { IsAttached: true }) && backing.CanLeadIn(truck, -now.Origin, Goal);
        if (yards.IsPastSpot && !yards.IsCornered && truck.Speed < stands && !backing.WouldLead(truck, -now.Origin, Goal)) yards.GoFarther();
        if (LeadsPast && past.Place is { } halt) yards.HaltAt(halt.Front.Plan(), truck.Speed);
        if (LeadsPast && truck.Hitch is { IsAttached: true }) yards.Rehearse(backing.WouldLead(truck, -now.Origin, Goal) && backing.IsNeat, truck.Speed);
        backing.Forget(truck);
        var yard = turning.IsAsked ? null : inside ?? (keeping.Lane is { } his ? roads.YardOf(his.Link) : null);
        float along = yards.Steer(truck, now.Front, now.Heading, yard, IsPassingBy ? null : Goal, isLeftAlone, seconds);
        bool turnsRig = inside != null && !yards.IsLeading && !keeping.IsLeading && !turning.IsLeading && !isLeftAlone && !now.Insists && truck.Hitch is { IsAttached: true };
        bool isElsewhere = inside != null || yards.IsLeading || turning.IsLeading || side.GetsBack(keeping.IsLeading) || now.Insists && !IsCrossing;
        float comes = back.Steer(truck, now.Front, now.Heading, now.Place.Y, wish, isElsewhere, keeping.IsLeading, seconds);
        if (turnsRig) Point(truck, rigs.Steer(truck, now.Front, now.Heading, inside!));
        else if (turning.IsLeading || yards.IsLeading) Point(truck, yards.IsLeading ? along : points);
        else if (back.IsLeading) Point(truck, comes);
        else truck.Steering.Follows = bend;
        float pace = RoadPace(now, most, route);
        isLetGo = wasLed && !keeping.IsLeading && !turning.IsAsked && wish == 0 && !now.Insists;
        if (isLetGo && !yards.IsLeading || back.IsLeading) pace = MathF.Min(pace, Strolls);
        else if (back.IsOff) pace = MathF.Min(pace, roams);
        truck.RollGuard.Pace = MathF.Max(RollGuard.Walk, pace);
        if (inside == null) rigs.Forget();
        if (!now.Insists && !steers && (yard != null || isLetGo || back.IsLeading || back.IsOff)) KeepOffWalls(now, inside);
        return wish;
    }

    /// The road bends soon, and no street is near into which a key would turn him off.
    bool HasToSteer => bends.Bend != 0 && keeping.Lane is { } lane && !roads.TurnsOff(lane, asks).Any();

    /// His lane has a claim on him, or he stands at a check.
    bool IsOnRoad => !turning.IsLeading && !side.IsOut && keeping is { IsLeading: true, Lane: { } on } && roads[on.Link].Kind != LinkKind.Yard
        || keeping.Lane is { } post && roads[post.Link].Kind is LinkKind.Post or LinkKind.TruckPost;

    /// Metres beside his lane: past somebody, or where his keys move him within it.
    float GoAside(Moment now, ref float wish, bool steersAlong)
    {
        var truck = now.Truck;
        float aside = side.Aside(truck, keeping.Lane, keeping.Left, wish, now.Seconds);
        if (!now.Insists && !truck.Input.IsReversing) truck.RollGuard.Allow(side.Pace, WaitFor.Gap);
        if (side.TakesKey && (keeping.IsLeading || side.Returns)) wish = 0; // who has to halt there doesn't mean the verge
        else if (!side.IsOut)
        {
            aside = bends.Aside > 0 ? MathF.Max(aside, bends.Aside) : aside + bends.Aside;
            if (steersAlong) wish = 0;
            if (!truck.Input.IsReversing && !now.Insists) aside = kerbs.Past(truck, keeping.IsLeading ? keeping.Lane : null, aside, now.Origin, now.Seconds);
        }
        return aside;
    }

    /// No faster than its bends bear, and no farther than where he has to wait.
    float RoadPace(Moment now, float most, Func<int, bool>? route)
    {
        var truck = now.Truck;
        float pace = turning.Pace(truck, most);
        if (!turning.IsLeading) pace = MathF.Min(pace, MathF.Min(hands.Pace, keeping.Pace(truck.Speed, most * hands.Share)));
        if (keeping.Lane is { } lane)
        {
            if (route != null && !turning.IsAsked) pace = MathF.Min(pace, turning.Pace(lane, truck.Speed, most, route));
            if (!side.IsOut) pace = MathF.Min(pace, SignKeeping.Pace(roads, lane, truck));
            if (!now.Insists) truck.RollGuard.Allow(waiting.Pace(truck, lane, now.Origin), WaitFor.Halt);
        }
        GiveWay(now);
        return pace;
    }

    /// Where he turns off, or crosses a road, he waits until nobody comes. As long as the truck waits for his key, nobody stops to let him in.
    void GiveWay(Moment now)
    {
        var way = turning.Round ?? back.Round ?? (turning.IsAsked ? null : over.Round(keeping.Lane, now.Front));
        if (way is not { } round || turning.IsAsked && Asks != null) crossing.Forget();
        else if (crossing.Pace(now.Truck, round, now.Origin, now.Seconds) is var gap && !now.Insists) now.Truck.RollGuard.Allow(gap, crossing.IsIn ? WaitFor.Queue : WaitFor.Gap);
    }

    /// The front wheels, in radians to the right.
    internal static void Point(VehicleController truck, float turn) => truck.Steering.Follows = MathF.Tan(Math.Clamp(turn, -sharpest, sharpest)) / truck.Wheels.Wheelbase;
}
