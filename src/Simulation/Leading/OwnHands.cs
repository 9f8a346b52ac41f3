using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who wants to steer himself still has keys that know only all or nothing. So they count beside the road's own way: held, they take him
/// round a bend, a corner or across his lane, and once he lets go the truck runs along the road again. A bend that nobody steers round
/// takes him onto the verge or the other lane, once he has had some practice. Backwards they say where the tail goes.
sealed class OwnHands(RoadNetwork roads, LaneKeeping keeping, TurningOff turning, BackKeeping backing, KerbKeeping kerbs, Practice practice)
{
    const float gentle = 1 / 320f, sharp = 1 / 160f, idle = .5f;       // 1/m, and what of a sharp bend a truck takes by itself
    const float beside = .8f, farthest = 2, stays = .8f;               // metres from his lane's middle: there the bend has him again; on a straight he stays there, off the verge with its posts
    const float drifts = .4f;                                           // metres by which it takes a beginner wide who doesn't steer
    const float bears = 1.15f, calmly = .7f;                            // of what his load may bear in a bend; while a beginner doesn't steer
    const float forgets = 3, firmly = .7f;                              // seconds after which a bend has him again; how much more the wheels turn for what a heavy rig still lacks
    const float toVerge = .7f, toMiddle = .4f, other = 3.4f;            // metres by which a key moves him on a straight, and to the other lane
    const float strolls = 5;                                            // m/s: slower, a key is his own
    const float straight = .25f, across = .7f;                          // radians: who points farther off the road wants to leave it
    const float inside = .3f, over = 12, most = 2.4f;                   // metres to the right where he steers round a bend to the left: his trailer cuts it, and somebody may come; in which he gets there; metres a second
    const float near = 4, perSpeed = .6f;                               // metres and seconds in which he points along the road again
    const float corner = 18, folds = .3f, mostFolded = .55f; // metres before a side street; radians a second, radians
    const float rig = 20; // metres
    float folded, grip, slip, meets;
    bool passes;

    public bool IsBacking { get; private set; }
    public bool HoldsTail { get; private set; }
    /// One touch to the left would take him past somebody.
    public required Func<VehicleController, bool> CanPass { private get; init; }
    public required Func<VehicleController, bool> StaysOut { private get; init; }
    /// Somebody comes on the other lane, or stands there.
    public required Func<VehicleController, bool> Meets { private get; init; }
    /// He has pressed his key for a bend, and doesn't want into the next street.
    public bool IsForBend { private get; set; }

    /// What is left of his wish is the truck's own steering.
    public float Lead(VehicleController truck, Vector3 place, float wish, float seconds, Func<int, bool>? route, Vector2? goal)
    {
        IsBacking = HoldsTail = false;
        if (truck.Input.IsReversing) return Back(truck, place, wish, seconds, goal);
        folded = 0;
        backing.Forget();
        var forward = truck.Thing.Forward.Plan();
        float heading = Bearing.Of(forward), bend = keeping.Bend(place.Plan(), forward, place.Y, truck.SignedSpeed, steers: true, seconds);
        if (keeping.Lane is not { } lane) return wish;
        if (Turn(truck, place.Plan() + forward * truck.Wheels[0].Axle.Z, heading, lane, ref wish, seconds, route) || !keeping.IsLeading || roads[lane.Link].Kind == LinkKind.Yard)
        {
            practice.Forget();
            return wish;
        }

        float skew = Bearing.Turn(roads[lane.Link].HeadingAt(lane.Along), heading), soon = near + perSpeed * truck.Speed, off = -keeping.Left;
        float sharpness = Math.Clamp((MathF.Abs(bend) - gentle) / (sharp - gentle), 0, 1), along = 1 - Math.Clamp((MathF.Abs(skew) - straight) / (across - straight), 0, 1);
        bool isInBend = sharpness > 0 && wish == MathF.Sign(bend);
        practice.Advance(sharpness > 0, isInBend, wish, off, seconds);
        float carries = practice.Carries, goes = MathF.Abs(off + skew * truck.Speed);
        float where = isInBend ? bend < 0 ? inside : 0 : float.Lerp(Math.Clamp(off, -stays, stays), sharpness > 0 ? -MathF.Sign(bend) * drifts : 0, carries);
        passes = wish < 0 && (passes ? StaysOut(truck) : practice.IsMeant && CanPass(truck)); // who holds his key too long may meet somebody there
        grip = isInBend ? 1 : MathF.Max(0, grip - seconds / forgets);
        slip = wish is 1 or -1 && (wish == slip || truck.Speed > strolls) ? wish : 0; // also when he has to slow down meanwhile
        meets = (bend > 0 || off < 0) && Meets(truck) ? rig : meets - truck.Speed * seconds; // until his trailer, too, is past
        if (isInBend) (truck.Steering.Leans, sharpness, wish) = (wish, 0, 0);
        else if (slip != 0) (truck.Steering.Leans, where, sharpness, wish) = (wish, wish > 0 ? toVerge : passes ? -other : -toMiddle, 0, 0);
        else if (meets > 0 && wish == 0) (where, sharpness) = (inside, 0); // a bend to the right would take him there
        else sharpness *= (1 - carries) * (1 - grip) * (1 - Math.Clamp((goes - beside) / (farthest - beside), 0, 1));
        float kept = -kerbs.Past(truck, lane, -where, truck.Thing.WorldPosition - place, seconds);
        bool isNarrow = kept < where || kerbs.IsNarrow && bend < 0;
        if (isNarrow) (where, sharpness) = (MathF.Min(kept, 0), 0); // who touches a parked car is thrown across the road
        truck.RollGuard.Pace = keeping.Pace(truck.Speed, truck.Steering.Sideways * float.Lerp(bears, calmly, (isNarrow ? 1 : carries) * (1 - grip)));
        float aside = most / MathF.Max(strolls, truck.Speed), leads = bend + (Math.Clamp((where - off) / over, -aside, aside) - skew) / soon;
        leads += firmly * grip * (leads - truck.Body.AngularVelocity.Y / MathF.Max(strolls, truck.Speed));
        truck.Steering.Follows = wish != 0 ? bend : along * float.Lerp(leads, idle * bend, sharpness);
        return wish;
    }

    /// Round a corner as wide as his trailer needs it, if he holds the key until he is half round. Who holds it longer doesn't mean the meadow.
    bool Turn(VehicleController truck, Vector2 front, float heading, LanePlace lane, ref float wish, float seconds, Func<int, bool>? route)
    {
        float side = wish == 0 || turning.IsAsked || turning.TakesKey || !IsForBend && roads.HasTurnOff(lane, truck.Wheels[0].Axle.Z + corner, wish > 0 ? TurnWay.Right : TurnWay.Left) ? wish : 0;
        float points = turning.Steer(truck, front, heading, lane, side, seconds, route, byItself: false);
        if (turning.TakesKey) wish = 0;
        truck.RollGuard.Pace = turning.Pace(truck, truck.Steering.Sideways);
        if (!turning.IsLeading) return false;
        if (side == turning.Side || turning.IsHalfRound(heading)) LeadingHand.Point(truck, points);
        return true;
    }

    float Back(VehicleController truck, Vector3 place, float wish, float seconds, Vector2? goal)
    {
        float turn = backing.Steer(truck, place - truck.Thing.WorldPosition, goal, steers: wish != 0);
        truck.RollGuard.Pace = backing.Pace;
        if (IsBacking = backing.IsLeading)
        {
            LeaveTail(truck);
            LeadingHand.Point(truck, turn);
        }
        else if (HoldTail(truck, wish, seconds)) wish = 0;
        return wish;
    }

    /// His keys say where the tail of a trailer goes, and the truck holds it there. False without one.
    public bool HoldTail(VehicleController truck, float wish, float seconds)
    {
        if (truck.Hitch is not { Trailer: { } pin, Joint: { } joint }) return false;
        folded = Math.Clamp(wish == 0 ? folded - Math.Clamp(folded, -folds * seconds, folds * seconds) : folded + wish * folds * seconds, -mostFolded, mostFolded);
        LeadingHand.Point(truck, BackKeeping.Fold(truck, joint, WideTurn.Length(pin), folded));
        return HoldsTail = true;
    }

    /// His next key goes on from where others have steered it.
    public void LeaveTail(VehicleController truck) => folded = truck.Hitch is { Joint: { } joint } ? -joint.Yaw * MathF.PI / 180 : 0;
}
