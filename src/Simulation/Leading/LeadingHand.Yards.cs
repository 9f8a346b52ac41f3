using Roadmirth.World;

namespace Roadmirth.Simulation;

/// In yards, where he backs up and stands before walls.
public sealed partial class LeadingHand
{
    /// He has driven past a trailer or a bay, and only has to back up now.
    public bool IsPastSpot => yards.IsPastSpot;
    public bool IsCornered => yards.IsCornered || rigs.IsCornered;

    /// Where he has to drive past his bay, as soon as he is in its yard.
    public HaltLine? HaltsPast => past.Place;
    /// Metres until he is there, or by which he is past that. None where he isn't on the way there.
    public float? HaltsIn => past.Left;

    /// How he brings his load into it.
    public ParkingByHand ByHand { get; } = new();

    /// He has backed out of a corner, off the road's edge or under his trailer, or backs up too early: he only has to drive on now, and is led.
    public bool HasToDriveOn => yards.HasBackedOut || rigs.HasBackedOut || HasTrailer && isLed || backing.IsEarly || edges.HasRoom;

    /// He has backed under his trailer and still presses the pedal.
    public bool HasTrailer => backing.HasTrailer;

    /// He is led backwards under his trailer or into his bay.
    public bool IsBacking { get; private set; }

    /// Backwards he says himself where the tail of his trailer goes.
    public bool HoldsTail { get; private set; }

    /// However he got there, backwards he'd be led into his bay or under his trailer if he let go of the wheel.
    public bool CanBackIn { get; private set; }

    /// He is led on past his trailer or his bay, and halts where he only has to back up.
    public bool LeadsPast => isLed && yards is { HaltsAhead: true, IsPastSpot: false };

    /// He stands in a yard, and hasn't said yet which way he goes on.
    static bool MayBackUp(VehicleController truck, Yard? inside) => inside != null && truck.Speed < stands && truck.Input.Throttle == 0;

    /// What he wants stands in this yard: a trailer, or a bay for his own.
    bool IsForLoad(Yard? inside) => !IsPassingBy && !yards.HasToLeave && Goal is { } goal && inside?.Contains(goal) == true && inside.SpotAt(goal) != null;

    /// A key with which he only corrected his way before he halted doesn't take him out at the gate.
    void StayInYard(VehicleController truck, float wish)
    {
        if (wish == 0 && truck.Speed < stands && turning.LeavesYard) turning.End(truck);
    }

    /// Seconds for which he has backed up with his hands off the wheel, and nothing leads him: he'd roll on past his trailer.
    float adrift;

    void LeadBack(Moment now, Yard? inside, bool steers)
    {
        var truck = now.Truck;
        if (steers) CanBackIn = backing.CanLeadIn(truck, -now.Origin, Goal);
        float turn = backing.Steer(truck, -now.Origin, Goal, steers);
        if (!steers) CanBackIn = backing.LeadsIn(truck);
        float? around = yards.Back(truck, now.Front, now.Heading, inside, steers || backing.IsLeading, now.Seconds);
        if (!steers && !backing.IsLeading) around ??= inside != null ? rigs.Back(truck, now.Front, now.Heading, inside, now.Seconds) : rigs.Back(truck, back.Side, now.Seconds);
        else rigs.Forget();
        IsBacking = backing.IsLeading || around != null;
        adrift = IsBacking || steers ? 0 : adrift + now.Seconds;
        if (IsBacking) Point(truck, around ?? turn);
        truck.RollGuard.Pace = MathF.Min(backing.Pace, MathF.Min(yards.BackPace, rigs.BackPace));
        if ((!IsBacking || rigs.IsCornered) && !steers && (inside != null || rigs.IsCornered)) KeepOffWallsBehind(truck);
        bool getsThereHimself = IsBacking || steers || truck.Hitch is { IsAttached: true } && (inside == null || !yards.HasWay(now.Front, now.Heading, inside));
        if (backing.Holds(truck, -now.Origin, getsThereHimself || WallKeeping.StandsBefore(truck) ? null : Goal, now.Seconds, isAdrift: adrift > pauses, isShut: IsBlocked)) truck.RollGuard.Allow(0, WaitFor.Goal);
    }

    void KeepOffWalls(Moment now, Yard? inside)
    {
        var truck = now.Truck;
        float free = yards.IsFree ? WallKeeping.Pace(truck, YardKeeping.Close) : WallKeeping.Pace(truck);
        bool isLost = !yards.IsLeading && !keeping.IsLeading && !turning.IsLeading; // nothing but his foot takes him on
        if (isLost && inside != null) free = MathF.Min(free, WallKeeping.PaceInside(inside, now.Front, now.Forward));
        if (!yards.IsLeading && (back.IsLeading || !keeping.IsLeading) && ShoreKeeping.Room(truck) is < float.MaxValue and var room)
        {
            back.TurnBack();
            free = MathF.Min(free, ShoreKeeping.Pace(room));
        }
        IsBlocked = free < 1 && truck.Speed < 1;
        if (inside == null && back.IsLeading && (IsBlocked || back.IsCaught)) rigs.Corner();
        else if (truck.Hitch is not { IsAttached: true }) yards.Push(IsBlocked && inside != null && truck.Input.Throttle > 0, now.Seconds);
        else if (IsBlocked && inside != null) rigs.Corner();
        truck.RollGuard.Pace = free;
        truck.RollGuard.Allow(yards.Pace(truck), WaitFor.Goal);
    }

    void KeepOffWallsBehind(VehicleController truck)
    {
        float free = WallKeeping.PaceBehind(truck);
        IsBlocked = free < 1 && truck.Speed < 1;
        truck.RollGuard.Pace = free;
    }
}
