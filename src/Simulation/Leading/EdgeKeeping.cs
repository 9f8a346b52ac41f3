using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who steers himself and misses a corner would end up far out in a meadow. So he comes to rest where his street ends, or on the far edge
/// of the one that he crosses. Whoever steers off the road wants to be there.
public sealed class EdgeKeeping(RoadNetwork roads)
{
    const float into = 4, sees = 40, wide = 4; // metres: past his lane's end, ahead, and from a lane's middle to the road's edge
    const float rolls = 2, corner = 7;         // m/s: slower, he means it, or his key takes him round
    const float across = .5f, means = .5f;     // radians: who points farther off his lane isn't led back to it; seconds of steering after which he knows where he goes
    const float room = 7, begins = 1.5f;        // metres of road before his nose, from where he is led along it; seconds in which that has to begin
    bool misses, backsOff;
    float steered, waited;

    /// He has backed away from the edge: forwards he is led along the road, or round where he wanted to turn.
    public bool HasRoom { get; private set; }

    public void Forget() => (misses, backsOff, HasRoom, steered) = (false, false, false, 0);

    /// `lane` is the one that he is on, or nearest to.
    public void Hold(VehicleController truck, Vector3 place, LanePlace? lane, TurningOff turning, float wish, float seconds)
    {
        steered = wish != 0 ? steered + seconds : 0;
        misses &= steered < means;
        if (wish != 0) backsOff = HasRoom = false;
        if (truck.Input.IsReversing)
        {
            BackOff(truck, place);
            return;
        }
        backsOff = false;
        if (HasRoom &= turning.IsAsked || (waited += seconds) < begins) return;
        if (wish == 0 && !turning.IsAsked && lane is { } beside && CanTurnIn(truck, place, beside))
        {
            (HasRoom, misses, waited) = (true, false, 0);
            return;
        }
        var forward = truck.Thing.Forward.Plan();
        float nose = truck.Bounds.Max.Z, heading = Bearing.Of(forward);
        bool isKey = wish is 1 or -1 && truck.Speed > corner;
        if (lane is { } his && !turning.IsAsked && (wish == 0 || isKey) && ToEnd(his, sees) is var end && end < sees)
            truck.RollGuard.Allow(Braking.Late(truck.Speed, 0, end + into - nose), WaitFor.Turn);
        else if (wish == 0 && !turning.IsHalfRound(heading) && !(lane is { } on && MathF.Abs(Bearing.Turn(roads[on.Link].HeadingAt(on.Along), heading)) < across))
        {
            misses |= truck.Speed > rolls && Braking.Late(truck.Speed, 0, ToEdge(place.Plan() + forward * nose, forward, place.Y, truck.Speed)) < 0;
            if (misses) truck.RollGuard.Allow(RollGuard.AtOnce, WaitFor.Edge);
        }
        else misses &= wish != 0;
    }

    /// He stands askew on his road, and drives on: it is wide enough for him to get along it.
    bool CanTurnIn(VehicleController truck, Vector3 place, LanePlace lane)
    {
        const float stands = .5f, askew = .25f; // m/s, radians
        var forward = truck.Thing.Forward.Plan();
        float skew = roads.Skew(lane, Bearing.Of(forward));
        return truck.Speed < stands && truck.Input.Throttle > 0 && skew > askew && IsRoad(place.Plan() + forward * (truck.Bounds.Max.Z + room * MathF.Tan(skew / 2)), place.Y);
    }

    /// No farther than he needs, until he presses the key once more: behind him is the other lane. In a yard nobody leads him afterwards, so he backs up as far as he likes.
    void BackOff(VehicleController truck, Vector3 place)
    {
        var (here, forward) = (place.Plan(), truck.Thing.Forward.Plan());
        var ahead = here + forward * (truck.Bounds.Max.Z + room);
        bool isInYard = roads.IsInYard(here) || roads.IsInYard(ahead);
        (backsOff, misses, waited) = ((backsOff || misses) && !isInYard && !(HasRoom && truck.Input.Throttle == 0), false, 0);
        HasRoom &= !isInYard;
        if (!backsOff) return;
        HasRoom |= IsRoad(ahead, place.Y) || !IsRoad(here + forward * truck.Bounds.Min.Z, place.Y);
        if (HasRoom) truck.RollGuard.Allow(0, WaitFor.Goal);
    }

    /// Nobody has begun a turn by rolling over its first metres.
    float ToEnd(LanePlace his, float most) => roads[his.Link].Turn != TurnWay.Straight && his.Along < into && roads.Before(his.Link) is var before
        ? roads.ToEnd(new(before, roads[before].Length + his.Along), most) : roads.ToEnd(his, most);

    /// Metres to where no road is before him. Who has none under him is elsewhere already.
    float ToEdge(Vector2 from, Vector2 forward, float height, float speed)
    {
        if (!IsRoad(from, height)) return float.MaxValue;
        int ahead = 0;
        while (ahead < speed * speed && IsRoad(from + forward * ahead, height)) ahead++;
        return ahead;
    }

    public bool IsRoad(Vector2 at, float height) => roads.IsInYard(at) || roads.Nearest(at, default, out _, height, wide);
}
