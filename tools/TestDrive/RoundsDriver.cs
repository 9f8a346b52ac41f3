using Roadmirth.Game.Props;

namespace Roadmirth.TestDrive;

/// Takes a rig over a region's roads by its traffic's rules: he keeps his lane and his distance, gives way, and waits before
/// lights and bars until they let him through.
[Order(-200_000)] // as a player, who decides before the others
public sealed class RoundsDriver : Component
{
    const float swing = .75f, nose = 1.5f, far = 130, wide = 1.55f, room = 3.2f, cuts = 5, beforeLine = 4; // share, metres
    const float behind = 5, beforeBar = 2.5f, beside = 3, crawls = 4, slows = 1.2f; // metres, m/s, m/s²

    readonly TrafficFlow traffic;
    readonly Thing region;
    readonly Rig rig;
    readonly RoadDriver wheel;
    readonly GiveWay manners;
    readonly List<Vector3> halts = [];
    /// By metres of the way: where he drives, and on which link.
    readonly List<Vector3> way;
    readonly List<Link> links;
    float limit;
    int step;

    public RoundsDriver(VehicleController truck, Thing region, TrafficFlow traffic, Chance chance, double metres)
    {
        (this.traffic, this.region, rig) = (traffic, region, new(truck));
        manners = new(traffic, new(-1, "tern with box"));
        (way, links) = new RoundTrip(traffic.Graph, chance).From(truck.Body.Position - region.WorldPosition, truck.Thing.Forward, metres);
        way = way.ConvertAll(at => at + region.WorldPosition);
        wheel = new(rig, [.. way], swing);
        truck.Input.ReadsPlayer = false;
    }

    public Link On => links[wheel.At];

    protected override void OnPhysics()
    {
        if (step++ % 5 == 0) limit = MathF.Min(MathF.Min(Allowed(), BeforeHalts()), MathF.Min(BehindOthers(), WhereLanesJoin()));
        wheel.Limit = limit;
        wheel.Step();
        if (limit <= 0) wheel.Stop(); // or his engine would creep on
        CheckpostController.Instance?.OnVerifyClicked();
    }

    float Allowed()
    {
        float least = float.MaxValue;
        for (int i = wheel.At; i < Math.Min(links.Count, wheel.At + far); i += 5)
            least = MathF.Min(least, MathF.Sqrt(links[i].Speed.Max() * links[i].Speed.Max() + 2 * slows * (i - wheel.At)));
        return least;
    }

    /// For those on his way, and at junctions.
    float BehindOthers()
    {
        float speed = rig.Truck.Speed, reach = 20 + speed * 1.5f + speed * speed / 3;
        for (int i = wheel.At + (int)nose; i < Math.Min(way.Count, wheel.At + nose + reach); i++)
        {
            float ahead = i - wheel.At - nose;
            if (links[i] != links[i - 1] && links[i].Area >= 0 && manners.IsAsked(links[i], ahead, speed, IsCrowded(i))) return Slowing(ahead - beforeLine);
            Vector3 trailer = way[i] - region.WorldPosition, truck = wheel.Line[i] - region.WorldPosition;
            foreach (var car in traffic.Cars)
                if (car.Active && Vector2.DistanceSquared(car.Front, truck.Plan()) < 400 && (IsOn(car, truck) || IsOn(car, trailer)))
                {
                    float itsSpeed = car.Speed * MathF.Max(0, Vector3.Dot(car.Forward, rig.Truck.Thing.Forward));
                    return ahead > behind + speed ? itsSpeed + Slowing(ahead - behind - speed) : ahead > behind ? itsSpeed * .8f : 0;
                }
        }
        return float.MaxValue;
    }

    /// Behind a toll his lane becomes one with the cars': who is ahead of him there goes first.
    float WhereLanesJoin()
    {
        const float near = 70, slower = 1.5f; // metres, m/s
        var (mine, least) = (links[wheel.At], float.MaxValue);
        float left = 0;
        for (int i = wheel.At; i < links.Count && links[i] == mine; i++) left++;
        if (mine.Joins.Link < 0 || left > near) return least;
        foreach (var car in traffic.Cars)
        {
            if (!car.Active || car.Link != mine.Joins.Link) continue;
            float itsLeft = traffic.Graph.Links[car.Link].Length - car.Along, room = left - nose - itsLeft - car.Kind.Back;
            if (itsLeft < left) least = MathF.Min(least, MathF.Max(0, car.Speed - slower) + Slowing(room - behind));
        }
        return least;
    }

    static bool IsOn(TrafficVehicle car, Vector3 at) => car.Cab.Distance(at.Plan(), at.Y) < wide || car.HasTrailer && car.Trailer.Distance(at.Plan(), at.Y) < wide;

    /// He swings out for his trailer, which cuts the corner all the same: whoever is in the junction and passes there goes first.
    bool IsCrowded(int at)
    {
        var mine = links[at];
        foreach (var car in traffic.Cars)
            if (car.Active && traffic.Rights.Holds(car.Index, mine.Area) && WayThrough(car, mine.Area) is { } its && its.Previous[0] != mine.Previous[0])
                for (int i = at; i < links.Count && links[i] == mine; i++) if (IsNear(its, wheel.Line[i], room) || mine.Turn == TurnWay.Left && IsNear(its, way[i], cuts)) return true;
        return false;
    }

    bool IsNear(Link other, Vector3 place, float metres) => other.Points.Any(point => Vector2.Distance(point, (place - region.WorldPosition).Plan()) < metres);

    Link? WayThrough(TrafficVehicle car, int area) =>
        car.Route.Take(car.RouteCount).Prepend(car.Link).Concat(car.Trail).Where(static link => link >= 0).Select(link => traffic.Graph.Links[link]).FirstOrDefault(link => link.Area == area);

    float BeforeHalts()
    {
        float least = float.MaxValue;
        Game.Of<Halts>().Find(rig.Truck.Body.Position, rig.Truck.Thing.Forward, far, halts);
        foreach (var halt in halts)
            for (int i = wheel.At; i < Math.Min(way.Count, wheel.At + far); i++)
            {
                if (Vector2.DistanceSquared(way[i].Plan(), halt.Plan()) > beside * beside) continue;
                float left = i - wheel.At - nose - beforeBar;
                if (left > -beforeBar && (rig.Truck.Speed < crawls || Halts.CanStop(rig.Truck.Speed, left))) least = MathF.Min(least, Slowing(left));
                break;
            }
        return least;
    }

    static float Slowing(float metres) => metres <= .3f ? 0 : MathF.Sqrt(2 * slows * metres);
}
