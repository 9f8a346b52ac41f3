using Roadmirth.World;

namespace Roadmirth.Simulation;

/// What it asks him: where his route leaves the road he turns off himself.
public sealed partial class LeadingHand
{
    /// The turn of his route that he steers round himself, from where he reads of it until he is round. None is −1.
    public int TurnsInto { get; private set; } = -1;

    /// Metres a second that it bears.
    public float TurnPace { get; private set; }

    /// From here on he has to brake for it.
    public bool IsTooFast { get; private set; }

    /// He reads that the key to the left takes him past somebody. Pressed since then, it takes him into no street.
    public bool IsToldToPass { private get; set; }
    /// The key that he holds is for that, and the same where he has only begun to wait for a gap: bends don't change it.
    bool isToPass, waitsForGap;
    bool holdsLeft;
    float reads;

    /// For so many metres the key to the left means no street and no gate, and his road goes on.
    public bool MayPass(float metres) => keeping is { IsLeading: true, Lane: { } lane } && !turning.IsAsked && !roads.HasTurnOff(lane, metres, TurnWay.Left)
        && TurnsOff(lane) > metres && roads.OpenFor(lane, metres, toPass: true) >= metres && roads.ToEnd(lane, metres) >= metres;

    /// Who has held it through a bend may only have forgotten it.
    void TakeToPass(float wish, float seconds)
    {
        const float lateFingers = 1; // seconds
        reads = wish < 0 && IsToldToPass ? reads + seconds : 0;
        isToPass = wish < 0 && (isToPass || IsToldToPass && !holdsLeft || reads > lateFingers);
        waitsForGap = wish < 0 && (isToPass || waitsForGap || side.IsKeptIn);
        holdsLeft = wish < 0;
    }

    /// Else its indicator would go on, and soon mean the next street.
    public void LetGo(VehicleController truck)
    {
        if (turning.IsAsked) turning.End(truck);
    }

    void Announce(VehicleController truck, LanePlace lane, Func<int, bool>? route)
    {
        const float firmly = 1.8f, more = 1.2f; // m/s², m/s
        IsTooFast = false;
        if (route == null) return;
        bool isInIt = roads[lane.Link].Turn != TurnWay.Straight && route(lane.Link);
        if ((isInIt ? (lane.Link, 0) : TurnOfRoute(truck, lane, route)) is not var (turn, ahead)) return;
        (TurnsInto, TurnPace) = (turn, TurningOff.Pace(roads[turn], truck.Steering.Sideways));
        IsTooFast = truck.SignedSpeed > Braking.Pace(TurnPace, firmly, ahead) + more;
        if (!isInIt && !turning.IsAsked && !IsStillTurning(truck, lane)) (Asks, AsksIn) = (Tells(truck, lane, turn, ahead), ahead);
    }

    /// He still steers round the last corner: the next one may be on the other side.
    bool IsStillTurning(VehicleController truck, LanePlace lane) => lane.Along < NextTurn.Cut && roads[lane.Link].Kind != LinkKind.Yard
        && roads.Skew(lane, Bearing.Of(truck.Thing.Forward.Plan())) > NextTurn.Askew;

    /// He holds the key until he has left his lane: then the truck takes him round, so that nobody stands across a road. Before, it waits for him. Once he
    /// is there, or reads that it waits for others, he has said enough: his fingers rest. Where only he wanted to turn, and lets go, it drives on.
    void WaitForKey(Moment now, float wish, Func<int, bool>? route)
    {
        const float forgets = 1; // seconds
        if (keeping.Lane is { } lane) Announce(now.Truck, lane, route);
        if (!turning.IsAsked || turning.IsTurning)
        {
            (HasTurned, holds, hasSaid, lets) = (holds, false, false, null);
            return;
        }
        bool isKey = MathF.Sign(wish) == turning.Side;
        hasSaid = isKey && (turning.Ahead < atTurn || now.Truck.RollGuard.Slows is WaitFor.Gap or WaitFor.Queue) || hasSaid && wish == 0;
        lets = isKey ? 0 : lets + now.Seconds;
        if (holds = isKey || hasSaid) return;
        bool mayDriveOn = turning.IsOffRoute(route) && keeping.Lane is { } on && roads.ToEnd(on, turning.Ahead + atTurn) >= turning.Ahead + atTurn;
        if ((WantsPast(now, wish) || mayDriveOn && (lets > forgets || turning.Ahead < atTurn)) && keeping.Lane is { } his)
        {
            turning.Refuse(now.Truck, his, MathF.Sign(wish));
            return;
        }
        (Asks, AsksIn) = (turning.Side > 0 ? TurnWay.Right : TurnWay.Left, turning.Ahead);
        if (!mayDriveOn && !now.Insists && !now.Truck.Input.IsReversing) now.Truck.RollGuard.Allow(HaltKeeping.Pace(turning.Ahead), WaitFor.Turn);
    }

    /// He stands where he is asked, and presses on anew, or the other key: he has read it, and wants to stay on his road.
    bool WantsPast(Moment now, float wish)
    {
        const float means = .3f; // seconds: who only shifts his fingers to the key of the turn doesn't
        bool presses = now.Truck.Input.Throttle > 0, isAsked = now.Truck.Speed < stands && turning.Ahead < atTurn;
        letGo = isAsked && (letGo || !presses);
        pressed = letGo && presses || isAsked && wish != 0 ? pressed + now.Seconds : 0;
        return pressed > means;
    }

    bool letGo, hasSaid;
    /// Seconds since he let go of the key of this turn, if he has held it.
    float? lets;
    float pressed;

    /// Metres until his route leaves the road, as far as somebody looks who overtakes.
    float TurnsOff(LanePlace lane) => leads != null && turning.Next(lane, Passing.Farthest, leads) is var (_, ahead) ? ahead : float.MaxValue;

    /// So early that he needn't hurry.
    (int Turn, float Ahead)? TurnOfRoute(VehicleController truck, LanePlace lane, Func<int, bool> route) => turning.Next(lane, MathF.Max(asks, early * truck.Speed), route);

    /// Who reads of it before another street on that side would take that one.
    TurnWay? Tells(VehicleController truck, LanePlace lane, int turn, float ahead) =>
        roads.TurnsOff(lane, ahead - MathF.Max(late, answers * truck.Speed)).Any(other => other.Metres > 0 && other.Turn != turn && roads[other.Turn].Turn == roads[turn].Turn) ? null : roads[turn].Turn;
}
