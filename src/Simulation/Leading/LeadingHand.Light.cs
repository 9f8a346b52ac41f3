using Roadmirth.World;

namespace Roadmirth.Simulation;

/// For who steers himself.
public sealed partial class LeadingHand
{
    const float near = 45, street = 65, pauses = 2; // metres before a turn, and before a street that he may want; seconds
    const float touch = .5f, roves = 8, alike = .25f; // seconds that a key takes him elsewhere in a yard, and for which he goes there; radians: it's where its lane leads
    float rests = float.MaxValue; // seconds since he steered
    /// He has steered elsewhere in a yard, and hasn't come to rest since. Who has only touched a key still wants to be led to his trailer.
    bool isRoving;
    float steered; // seconds, until he rests

    /// Nobody wants to search his way between fences: with his hands off the wheel he is led there, and out onto the road. A key is his own, and so is what he does for a while after it.
    /// And as long as he learns to steer, he turns off as he is used to: the truck waits for his key, and takes him round.
    bool IsLedHere(Moment now, float wish, Func<int, bool>? route)
    {
        bool isInYard = turning.LeavesYard || !turning.IsAsked && (now.Yard != null || keeping.Lane is { } lane && roads[lane.Link].Kind == LinkKind.Yard);
        rests = wish == 0 || turning.IsAsked || turning.TakesKey ? rests + now.Seconds : 0;
        if (rests > pauses) steered = 0;
        if (isInYard) return rests > pauses && !Roves(now);
        return Practice.IsNew && !now.Truck.Input.IsReversing && (turning.IsAsked || bends.IsGuarded || route != null && TurnsOffSoon(route) != null);
    }

    /// Else the truck would turn round with him as soon as he lets go of the wheel.
    bool Roves(Moment now)
    {
        bool isAlong = keeping.Lane is { } lane && MathF.Abs(Bearing.Turn(roads[lane.Link].HeadingAt(lane.Along), now.Heading)) < alike;
        return isRoving &= rests < roves && now.Truck.Speed > stands && !now.Truck.Input.IsReversing && !isAlong;
    }

    /// He can still halt before a wall that comes into sight, and where the yard ends; and past his trailer once he is led again.
    void SlowInYard(Moment now)
    {
        const float halts = 6; // m/s
        var guard = now.Truck.RollGuard;
        guard.Pace = MathF.Min(isRoving ? halts : Strolls, WallKeeping.Pace(now.Truck));
        if (!keeping.IsLeading) guard.Allow(WallKeeping.PaceInside(now.Yard!, now.Front, now.Forward), WaitFor.Edge);
    }

    /// He was beside somebody, and is led back behind him.
    public bool FallsBack => Help is not (DrivingHelp.None or DrivingHelp.Steady) && side.FallsBack;

    /// However long he held his key to get over to the other lane, or stayed there, he wouldn't get past anybody.
    public bool IsTooShort => (IsKeptIn || FallsBack) && side.IsShort;

    TurnWay? TurnsOffSoon(Func<int, bool> route) => keeping is { IsLeading: true, Lane: { } on } && turning.Next(on, near, route) is var (turn, _) ? roads[turn].Turn : null;

    /// He steers; it only keeps him off the verge, before what he has to stop for, and parks if he lets it.
    float LeadLightly(Moment now, float wish, Func<int, bool>? route)
    {
        var (truck, key) = (now.Truck, wish);
        yards.Forget();
        rigs.Forget();
        bool isLed = truck.Input.IsReversing && wish == 0;
        if (!isLed) CanBackIn = (truck.Input.IsReversing || MayBackUp(truck, now.Yard)) && backing.CanLeadIn(truck, -now.Origin, Goal);
        bool isHelped = edges.HasRoom && wish == 0 && !truck.Input.IsReversing;
        own.IsForRoad = route != null && TurnsOffSoon(route) != (wish > 0 ? TurnWay.Right : TurnWay.Left) && (bends.IsHeldOn || own.IsAside); // it would take him away from there
        own.IsForStreet = wish < 0 && keeping.Lane is { } on && (route == null ? roads.HasTurnOff(on, street, TurnWay.Left) : TurnOfRoute(truck, on, route) is var (next, _) && roads[next].Turn == TurnWay.Left);
        wish = own.Lead(truck, now.Place, isHelped ? turning.Side : wish, now.Seconds, route, Goal);
        if (isHelped) wish = 0;
        if (wish != 0) steered += now.Seconds;
        bool isForLoad = IsForLoad(now.Yard);
        isRoving = (isRoving || steered > (isForLoad ? touch : 0)) && now.Yard != null;
        if ((isRoving || isForLoad) && wish == 0 && !now.Insists && !truck.Input.IsReversing) SlowInYard(now);
        if (isLed) CanBackIn = backing.LeadsIn(truck);
        (IsBacking, HoldsTail) = (own.IsBacking, own.HoldsTail);
        bends.Takes(keeping.IsLeading ? keeping.Lane : null, key, truck.SignedSpeed, isMet: false, astray: 0, now.Seconds); // who asks for the next bend hears of it
        GiveWay(now);
        if (ComesBack(now, wish) || now.Insists) edges.Forget();
        else edges.Hold(truck, now.Place, keeping.Lane, turning, wish, now.Seconds);
        if (keeping.Lane is not { } lane) return wish;
        if (!now.Insists) truck.RollGuard.Allow(waiting.Pace(truck, lane, now.Origin, isLate: true), WaitFor.Halt);
        if (route != null && Practice.IsNew) truck.RollGuard.Pace = turning.Pace(lane, truck.Speed, truck.Steering.Sideways, route);
        Announce(truck, lane, isForLoad ? nowhere : route); // else he reads of the way out before he has his trailer
        return wish;
    }

    /// Beside all roads who lets go of the wheel is led back onto the nearest one, until he drives along it.
    bool ComesBack(Moment now, float wish)
    {
        var truck = now.Truck;
        bool isElsewhere = now.Insists || truck.Input.IsReversing || turning.IsAsked || roads.IsInYard(now.Front) || !back.IsLeading && !edges.HasRoom && edges.IsRoad(now.Front, now.Place.Y);
        float comes = back.Steer(truck, now.Front, now.Heading, now.Place.Y, wish, isElsewhere, isKept: false, now.Seconds); // his lane hardly turns who still crosses it
        if (!back.IsLeading && !back.IsOff) return false;
        float room = ShoreKeeping.Room(truck);
        truck.RollGuard.Pace = ShoreKeeping.Pace(room);
        if (room < float.MaxValue) back.TurnBack();
        if (!back.IsLeading) return false;
        Point(truck, comes);
        truck.RollGuard.Pace = MathF.Min(Strolls, WallKeeping.Pace(truck));
        return true;
    }

    /// He does all of it himself, and only reads where his way turns off.
    float Watch(Moment now, float wish, Func<int, bool>? route)
    {
        keeping.Bend(now.Place.Plan(), now.Forward, now.Place.Y, now.Truck.SignedSpeed, steers: true, now.Seconds);
        if (keeping.Lane is { } lane) Announce(now.Truck, lane, route);
        return wish;
    }
}
