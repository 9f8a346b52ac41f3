using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who wants to steer himself still has keys that know only all or nothing. So they count beside the road's own way: held, they take him
/// round a bend, a corner or across the road, and once he lets go the truck runs along it again. A bend that nobody steers round
/// takes him onto the verge or the other lane, once he has had some practice. Backwards they say where the tail goes.
sealed class OwnHands(RoadNetwork roads, LaneKeeping keeping, TurningOff turning, BackKeeping backing, KerbKeeping kerbs, OwnSide side, OwnTail tail, Practice practice)
{
    const float gentle = 1 / 320f, sharp = 1 / 160f, idle = .5f;       // 1/m, and what of a sharp bend a truck takes by itself
    const float beside = .6f, toGrass = 1.5f, toOthers = 2, stays = .8f; // metres from his lane's middle: from there to there the bend has him again; on a straight he stays there, off the verge with its posts
    const float drifts = .4f;                                           // metres by which it takes a beginner wide who doesn't steer
    const float bears = 1.15f, idles = .9f, calmly = .7f;               // of what his load may bear in a bend; where he doesn't steer; while a beginner doesn't
    const float forgets = 3, firmly = .7f;                              // seconds after which a bend has him again; how much more the wheels turn for what a heavy rig still lacks
    const float toVerge = .6f, toMiddle = .5f, over = 1.9f;             // metres by which a key moves him on a straight: to the right there may be a railing, and beyond the last one the other lane has him
    const float strolls = 5, follows = 3;                               // m/s: slower, a key is his own, also behind somebody
    const float straight = .25f, across = .7f;                          // radians: who points farther off the road wants to leave it
    const float inside = .3f;                                           // metres to the right where he steers round a bend to the left: his trailer cuts it, and somebody may come
    const float within = 12, calms = 20, quickest = 2.4f;               // metres in which he gets there; m/s², on straights: faster he would sway, and swing round as soon as he brakes; metres a second
    const float near = 4, perSpeed = .6f, atOnce = .55f;                // metres and seconds in which he points along the road again; what of that while a key moves him
    const float calmer = .75f;                                          // the same on the other lane
    const float corner = 18; // metres before a side street
    const float rig = 20; // metres
    float grip, trust, slip, meets, looked, pressed;
    /// He has held his key since a bend.
    bool isLate;

    public bool IsBacking { get; private set; }
    public bool HoldsTail { get; private set; }
    /// He has held his key since no street was near, or since somebody drove before him: it only moves him.
    public bool IsAside { get; private set; }
    /// He wants over to the other lane, and somebody comes there.
    public bool IsKeptIn { get; private set; }
    /// His key is for a bend, or takes him past somebody, and not into the next street.
    public bool IsForRoad { private get; set; }
    /// He may press it early for a street on the left.
    public bool IsForStreet { private get; set; }

    /// What is left of his wish is the truck's own steering.
    public float Lead(VehicleController truck, Vector3 place, float wish, float seconds, Func<int, bool>? route, Vector2? goal)
    {
        IsBacking = HoldsTail = IsKeptIn = false;
        if (truck.Input.IsReversing) return Back(truck, place, wish, seconds, goal);
        backing.Forget(truck);
        var forward = truck.Thing.Forward.Plan();
        float heading = Bearing.Of(forward), bend = keeping.Bend(place.Plan(), forward, place.Y, truck.SignedSpeed, steers: true, seconds);
        if (keeping.Lane is not { } lane) return wish;
        if (Turn(truck, place.Plan() + forward * truck.Wheels[0].Axle.Z, lane, ref wish, MeansStreet(truck, lane, wish), seconds, route) || !keeping.IsLeading || roads[lane.Link].Kind == LinkKind.Yard)
        {
            practice.Forget();
            side.Forget();
            return wish;
        }

        float skew = Bearing.Turn(roads[lane.Link].HeadingAt(lane.Along), heading), soon = near + perSpeed * truck.Speed, off = -keeping.Left;
        float sharpness = Math.Clamp((MathF.Abs(bend) - gentle) / (sharp - gentle), 0, 1), along = 1 - Math.Clamp((MathF.Abs(skew) - straight) / (across - straight), 0, 1);
        bool isInBend = sharpness > 0 && wish == MathF.Sign(bend);
        if (side.IsOut) practice.Forget();
        else practice.Advance(sharpness > 0, isInBend, wish, off, seconds);
        float carries = practice.Carries, goes = MathF.Abs(off + skew * truck.Speed);
        isLate = isInBend || isLate && wish == pressed && !practice.IsMeant;
        pressed = wish;
        bool mayCross = wish < 0 && !isLate && !IsForStreet;
        float aside = side.Aside(truck, lane, keeping.Left, wish > 0 && !isLate || mayCross ? wish : 0, seconds);
        bool crosses = mayCross && !side.IsMet;
        truck.RollGuard.Allow(side.Pace, WaitFor.Gap);
        grip = isInBend ? 1 : MathF.Max(0, grip - seconds / forgets);
        if (sharpness > 0) trust = isInBend ? 1 : MathF.Max(0, trust - seconds / forgets);
        slip = wish is 1 or -1 && (wish == slip || truck.Speed > (mayCross && side.IsBeside ? follows : strolls)) ? wish : 0; // also when he has to slow down meanwhile
        IsKeptIn = slip < 0 && mayCross && !crosses && !side.IsOut && (practice.IsMeant || side.IsBeside);
        looked = looked > OwnSide.Often ? 0 : looked + seconds;
        meets = looked == 0 && (bend > 0 || off < 0) && side.Meets(truck, lane) ? rig : meets - truck.Speed * seconds; // until his trailer, too, is past
        float where = float.Lerp(Math.Clamp(off, -toMiddle, stays), sharpness > 0 ? -MathF.Sign(bend) * drifts : 0, carries);
        if (isInBend) (truck.Steering.Leans, where, sharpness, wish) = (wish, bend < 0 ? inside : 0, 0, 0);
        else if (slip != 0) (truck.Steering.Leans, where, sharpness, wish) = (wish, wish > 0 ? isLate ? toMiddle : toVerge : crosses ? -over : -toMiddle, 0, 0);
        else if (meets > 0 && wish == 0) (where, sharpness) = (inside, 0); // a bend to the right would take him there
        else sharpness *= (1 - carries) * (1 - grip) * (1 - Math.Clamp((goes - beside) / ((bend < 0 ? toGrass : toOthers) - beside), 0, 1));
        if (side.IsOut && (!side.Returns || side.IsBeside) || side.TakesKey) (where, sharpness) = (-aside, 0);
        float kept = -kerbs.Past(truck, lane, -where, truck.Thing.WorldPosition - place, seconds);
        bool isNarrow = kept < where || kerbs.IsNarrow && bend < 0;
        if (isNarrow) (where, sharpness) = (MathF.Min(kept, 0), 0); // who touches a parked car is thrown across the road
        truck.RollGuard.Pace = keeping.Pace(truck.Speed, truck.Steering.Sideways * float.Lerp(isNarrow ? calmly : float.Lerp(idles, calmly, carries), bears, isNarrow ? grip : trust));
        float reach = float.Lerp(within, MathF.Max(within, truck.Speed * truck.Speed / calms), side.IsOut ? 1 : MathF.Max(0, 1 - MathF.Abs(bend) / gentle));
        if (side.IsOut) soon *= calmer;
        else if (slip != 0) soon *= atOnce;
        float most = quickest / MathF.Max(strolls, truck.Speed), leads = bend + (Math.Clamp((where - off) / reach, -most, most) - skew) / soon;
        leads += firmly * grip * (leads - truck.Body.AngularVelocity.Y / MathF.Max(strolls, truck.Speed));
        truck.Steering.Follows = wish != 0 ? bend : along * float.Lerp(leads, idle * bend, sharpness);
        return wish;
    }

    bool MeansStreet(VehicleController truck, LanePlace lane, float wish)
    {
        bool isNear = wish != 0 && roads.HasTurnOff(lane, truck.Wheels[0].Axle.Z + corner, wish > 0 ? TurnWay.Right : TurnWay.Left);
        IsAside = wish != 0 && (!isNear || wish == pressed && (IsAside || wish < 0 && side.IsBeside));
        return isNear && !IsForRoad;
    }

    /// Round a corner as wide as his trailer needs it, if he holds the key until he is half round. Who holds it longer doesn't mean the meadow.
    public bool Turn(VehicleController truck, Vector2 front, LanePlace lane, ref float wish, bool isForStreet, float seconds, Func<int, bool>? route)
    {
        float heading = Bearing.Of(truck.Thing.Forward.Plan()), key = wish == 0 || turning.IsAsked || turning.TakesKey || isForStreet ? wish : 0;
        float points = turning.Steer(truck, front, heading, lane, key, seconds, route, byItself: false);
        if (turning.TakesKey) wish = 0;
        truck.RollGuard.Pace = turning.Pace(truck, truck.Steering.Sideways);
        if (!turning.IsLeading) return false;
        if (key == turning.Side || turning.IsHalfRound(heading)) LeadingHand.Point(truck, points);
        return true;
    }

    float Back(VehicleController truck, Vector3 place, float wish, float seconds, Vector2? goal)
    {
        var shift = place - truck.Thing.WorldPosition;
        float turn = backing.Steer(truck, shift, goal, steers: wish != 0 && !backing.Agrees(truck, shift, goal, wish));
        truck.RollGuard.Pace = backing.Pace;
        if (IsBacking = backing.IsLeading)
        {
            LeadingHand.Point(truck, turn);
            wish = 0;
        }
        else if (truck.Hitch is { IsAttached: true } && (HoldsTail = tail.Hold(truck, wish, seconds, backing.WayFrom(truck, shift, goal)))) wish = 0;
        return wish;
    }
}
