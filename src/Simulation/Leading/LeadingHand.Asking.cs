using Roadmirth.World;

namespace Roadmirth.Simulation;

/// What it asks him: where his route leaves the road he has to say that he wants to go there.
public sealed partial class LeadingHand
{
    /// He is held before it until he answers; who insists on driving on is led round after a while.
    void AskFor(Moment now, LanePlace lane, int turn, float ahead)
    {
        var truck = now.Truck;
        (Asks, AsksIn) = (Tells(truck, lane, turn, ahead), ahead);
        insisted = truck.Speed < stands && truck.Input.Throttle > 0 ? insisted + now.Seconds : 0;
        if (insisted > patience) (said, insisted) = (turn, 0);
        if (!now.Insists) truck.RollGuard.Allow(HaltKeeping.Pace(ahead - truck.Bounds.Max.Z), WaitFor.Turn);
    }

    /// The turn of his route that he steers round himself, from where he reads of it until he is round. None is −1.
    public int TurnsInto { get; private set; } = -1;

    /// Metres a second that it bears.
    public float TurnPace { get; private set; }

    /// From here on he has to brake for it.
    public bool IsTooFast { get; private set; }

    void Announce(VehicleController truck, LanePlace lane, Func<int, bool>? route)
    {
        const float firmly = 1.8f, more = 1.2f; // m/s², m/s
        IsTooFast = false;
        if (route == null) return;
        bool isInIt = roads[lane.Link].Turn != TurnWay.Straight && route(lane.Link);
        if ((isInIt ? (lane.Link, 0) : NextTurn(truck, lane, route)) is not var (turn, ahead)) return;
        (TurnsInto, TurnPace) = (turn, TurningOff.Pace(roads[turn], truck.Steering.Sideways));
        IsTooFast = truck.SignedSpeed > Braking.Pace(TurnPace, firmly, ahead) + more;
        if (!isInIt && !turning.IsAsked) (Asks, AsksIn) = (Tells(truck, lane, turn, ahead), ahead);
    }

    /// A touch of a key doesn't take him round.
    public bool TurnsHimself => Help is DrivingHelp.Light or DrivingHelp.None || Help == DrivingHelp.ButTurns && !IsNew;

    /// He holds the key until he is half round. Else the truck, which keeps to the way round and its pace, waits for him.
    void WaitForKey(Moment now, int key, Func<int, bool>? route)
    {
        if (keeping.Lane is { } lane) Announce(now.Truck, lane, route);
        if (!turning.IsLeading || turning.IsHalfRound(now.Heading))
        {
            (HasJustAsked, holds) = (holds, false);
            return;
        }
        if (holds = key == turning.Side) return;
        (Asks, AsksIn) = (turning.Side > 0 ? TurnWay.Right : TurnWay.Left, turning.Ahead);
        if (!now.Insists) now.Truck.RollGuard.Allow(turning.IsTurning ? MathF.Max(0, now.Truck.Speed - softly) : HaltKeeping.Pace(turning.Ahead), WaitFor.Turn);
    }

    /// Metres until his route leaves the road, as far as somebody looks who overtakes.
    float TurnsOff(LanePlace lane) => leads != null && turning.Next(lane, Passing.Farthest, leads) is var (_, ahead) ? ahead : float.MaxValue;

    /// The turn of his route that he has to ask for. One touch of its key will do, however early, also while he stands.
    (int Turn, float Ahead)? FindTurn(VehicleController truck, ref float wish, Func<int, bool>? route)
    {
        if (turning.IsAsked) said = -1;
        if (Help == DrivingHelp.Full || TurnsHimself || turning.IsTurning || route == null || keeping.Lane is not { } lane || NextTurn(truck, lane, route) is not var (turn, ahead)) return null;
        int its = roads[turn].Turn == TurnWay.Right ? 1 : -1;
        if (turning.IsAsked)
        {
            if (wish != its || turning.Side == its) return null;
            turning.GiveUp(truck); // his indicator showed to the other side
        }
        if (wish == its) (HasJustAsked, said, wish) = (said != turn, turn, 0);
        else if (wish == -its && !bends.IsInBend && ahead < elsewhere)
        {
            said = -1;
            foreach (int way in roads.Ways(roads.Before(turn))) if (roads[way].Turn is var other && other != TurnWay.Straight && other != roads[turn].Turn) truck.Lights.Shows = -its; // he'd rather go there
        }
        return (turn, ahead);
    }

    /// So early that he needn't hurry.
    (int Turn, float Ahead)? NextTurn(VehicleController truck, LanePlace lane, Func<int, bool> route) => turning.Next(lane, MathF.Max(asks, early * truck.Speed), route);

    /// Who reads of it before another street on that side would take that one.
    TurnWay? Tells(VehicleController truck, LanePlace lane, int turn, float ahead) =>
        roads.TurnsOff(lane, ahead - MathF.Max(late, answers * truck.Speed)).Any(other => other.Metres > 0 && other.Turn != turn && roads[other.Turn].Turn == roads[turn].Turn) ? null : roads[turn].Turn;
}
