using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Without a trailer, too, somebody may stand anywhere in a yard: askew, or before a wall. He looks for room to get onto his way, and where there is
/// none he backs up first.
sealed class TruckTurning
{
    const float again = 1, soon = .3f;              // seconds
    const float nearly = .5f;                       // metres
    const float stands = .5f;                       // m/s
    const float resigns = .3f;                      // seconds

    /// Closer: he has backed up for the way that he finds next, and may pass closer.
    abstract record Move(bool Closer);
    sealed record None(bool Closer) : Move(Closer);
    /// Holds: what he finds counts from where he stands, but he looks there only once.
    sealed record Looks(IEnumerator<YardPlan?> Plans, Func<int, YardStop?> StopAt, bool Holds, bool Closer) : Move(Closer);
    /// He has to back up, but has rolled on: he looks again once he stands.
    sealed record Halts(bool Closer) : Move(Closer);
    /// Next: what he does from where he has backed up to, as long as that isn't known.
    sealed record Backs(float Turn) : Move(false)
    {
        public float Metres { get; set; }
        public IEnumerator<YardPlan?>? Next { get; set; }
        public bool IsDone { get; set; }
    }

    Move move = new None(false);
    /// Seconds since he has looked, and where that was.
    float since = again;
    Vector2 from;
    /// Seconds for which he has pushed on before something.
    float pushes;

    /// Where he stands there is no room to get round.
    public bool IsCornered => move is Backs { IsDone: false };
    /// There is room for him now to drive on.
    public bool HasBackedOut => move is Backs { IsDone: true };
    /// He has backed up as far as he was asked to.
    public bool IsBack => move is Backs { Metres: <= nearly };
    public float BackPace => move is Backs { Metres: var metres } ? Braking.Pace(0, YardWay.Brakes, metres) : float.MaxValue;

    public void Forget() => move = new None(false);

    /// He may not drive on now.
    public bool Waits(VehicleController truck) => move is Backs or Halts || move is Looks { Holds: true } && truck.Speed < stands;

    /// He has backed out, and looks for room from there.
    public void DriveOn() => move = new None(Closer: true);

    /// Something may stand right before him while he has his foot on the throttle.
    public void Push(bool isBlocked, float seconds) => pushes = isBlocked ? pushes + seconds : 0;

    /// How far the front wheels have to point to the right for who backs up to get round afterwards. None where that doesn't help.
    public float? Back(VehicleController truck, bool steers, float seconds)
    {
        (since, pushes) = (again, 0);
        if (!steers && move is Backs backs)
        {
            backs.Metres = MathF.Max(0, backs.Metres + truck.SignedSpeed * seconds);
            return backs.Turn;
        }
        move = new None(move.Closer);
        return null;
    }

    /// Who is back makes sure that he gets on from there: else he'd read to drive on, and at once to back up again.
    public void LookOn(VehicleController truck, Vector2 front, float heading, Yard yard, (Vector2[] Line, int To, Func<int, YardStop?> StopAt)? goal)
    {
        if (move is not Backs { IsDone: false } backs || truck.Speed > stands) return;
        if (goal is var (line, to, _)) backs.Next ??= new YardRoom(truck, front, heading, yard, hasBacked: true).Onto(line, to, mustBackUp: false).GetEnumerator();
        backs.IsDone = backs.Next?.MoveNext() != true || backs.Next.Current is YardPlan.DriveOn;
        if (!backs.IsDone && backs.Next!.Current is YardPlan.BackUp more) move = new Backs(more.Turn) { Metres = more.Metres };
    }

    /// It is time to look for room: all along his way if that leads past a price tag, else where he can't follow it.
    public bool HasToLook(VehicleController truck, YardWay? way, bool isNew, Vector2 front, float heading, float seconds)
    {
        bool hasHalted = move is Halts;
        if (hasHalted && truck.Speed > stands) return false;
        if (hasHalted) (move, since) = (new None(move.Closer), again);
        bool isAside = way?.Stop is YardStop.Aside, isStuck = move is None && pushes > resigns;
        return (since += seconds) > (isAside ? soon : again) && (isStuck || isAside && move is not Looks || (isNew || hasHalted || way == null) && way?.LeadsOn(front, heading) != true);
    }

    /// Begins to look for room to get onto a line before so many of its metres, to halt there.
    public void Look(VehicleController truck, Vector2 front, float heading, Yard yard, (Vector2[] Line, int To, Func<int, YardStop?> StopAt)? goal)
    {
        bool isElsewhere = Vector2.Distance(front, from) > YardWay.Exact;
        (since, from) = (0, front);
        move = goal is var (line, to, stopAt) ? new Looks(new YardRoom(truck, front, heading, yard, move.Closer).Onto(line, to, mustBackUp: pushes > resigns).GetEnumerator(), stopAt, isElsewhere, move.Closer) : new None(move.Closer);
    }

    /// The way that he has found in this step.
    public YardWay? Find(Vector2 front, YardWay? way)
    {
        if (move is not Looks looks) return null;
        if (!looks.Plans.MoveNext()) move = new None(looks.Closer);
        else if (looks.Plans.Current is YardPlan.DriveOn on)
        {
            Forget();
            return new(new(on.Line), on.Joins) { Stop = looks.StopAt(on.Joins) };
        }
        else if (looks.Plans.Current is YardPlan.BackUp back)
        {
            bool isAside = way?.Stop is YardStop.Aside;
            if (isAside && !way!.IsThere) Forget(); // farther on there may be more room
            else move = isAside || Vector2.Distance(front, from) < nearly ? new Backs(back.Turn) { Metres = back.Metres } : new Halts(looks.Closer);
        }
        return null;
    }
}
