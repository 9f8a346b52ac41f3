using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Drives a truck along the main loop of its region, in its lane: for measuring, for pictures, for long trials. It decides
/// before the others, as a player would.
[Order(-200_000)]
public sealed class RoadPilot : Component
{
    const float looksAhead = 8, perSpeed = .7f, sideways = 1.6f, brakes = 1.2f; // m, s, m/s²

    public required VehicleController truck { get; init; }
    public required Layout layout { get; init; }
    /// The region's object: the plan's places count from it.
    public required Thing region { get; init; }
    /// Metres per second, where the road allows it.
    public float Pace { get; init; } = 17;

    /// Where he drives, if not round the main loop.
    public Leg[]? Way { get; init; }
    IReadOnlyList<Leg> Legs => Way ?? layout.Record.MainLoop.Legs;

    /// Full throttle, whatever comes: for measuring what that costs.
    public bool IsReckless { get; set; }

    /// Metres to the right of the lane's middle.
    public float Aside { get; set; }

    readonly List<Vector3> halts = [];
    int leg = -1;

    /// A place on the loop, in the right-hand lane: for putting a truck there.
    public static (Vector3 At, Quaternion Turn) Place(Layout layout, double metres)
    {
        foreach (var part in layout.Record.MainLoop.Legs)
        {
            double length = Length(part);
            if (metres > length) { metres -= length; continue; }
            var (at, ahead) = Lane(layout, part, metres);
            return (at, Turns.Looking(ahead));
        }
        return Place(layout, 0);
    }

    /// Where the lane of the loop's first road leads, so many metres ahead of a place on the plan.
    public static Vector3 Ahead(Layout layout, Vector3 here, double metres)
    {
        var first = layout.Record.MainLoop.Legs[0];
        return Lane(layout, first, Along(layout, first, here) + metres).At;
    }

    /// Where on the loop most houses stand around.
    public static double Busiest(Layout layout)
    {
        const double step = 50, near = 150;
        double best = 0;
        int most = -1;
        var houses = layout.Record.Towns.SelectMany(town => town.Houses).Select(house => new Vector2((float)house.Area.Average(p => p.X), (float)house.Area.Average(p => p.Z))).ToList();
        for (double metres = 100; metres < layout.Record.MainLoop.LengthMetres - 100; metres += step)
        {
            var at = Place(layout, metres).At.Plan();
            int count = houses.Count(house => Vector2.Distance(house, at) < near);
            if (count > most) (best, most) = (metres, count);
        }
        return best;
    }

    static (Vector3 At, Vector3 Ahead) Lane(Layout layout, Leg part, double along)
    {
        int way = Math.Sign(part.To - part.From);
        var (road, curve) = (layout.RoadRecords[part.Road], layout.Roads[part.Road]);
        Vector3 On(double s)
        {
            double at = part.From + way * s;
            return curve.At(at).Beside(LaneCourse.Offset(road, truckPost: true, (float)at) * way);
        }
        return (On(along), On(along + 4) - On(along));
    }

    protected override void OnCreated() => truck.Input.ReadsPlayer = false;

    protected override void OnPhysics()
    {
        var legs = Legs;
        var here = truck.Body.Position - region.WorldPosition;
        float ahead = looksAhead + perSpeed * truck.Speed;
        if (leg < 0) leg = Nearest(here);
        if (IsRound(here)) leg = Next;
        double along = Along(legs[leg], here);
        var goal = Onward(along + ahead) + truck.Thing.Right * Aside;
        var way = Vector3.Transform(goal - here, Quaternion.Conjugate(truck.Body.Rotation));
        float bend = 2 * way.X / Math.Max(1, way.X * way.X + way.Z * way.Z), angle = MathF.Atan(bend * truck.Wheels.Wheelbase) * 180 / MathF.PI;
        // slower where the road bends further on
        var wide = Vector3.Transform(Onward(along + ahead * 2.5) - here, Quaternion.Conjugate(truck.Body.Rotation));
        float sharp = Math.Max(Math.Abs(bend), 2 * Math.Abs(wide.X) / Math.Max(1, wide.LengthSquared()));
        float pace = Math.Min(Math.Min(Pace, MathF.Sqrt(sideways / Math.Max(sharp, .001f))), MathF.Sqrt(2 * brakes * Math.Max(0, Math.Min(Room(goal + region.WorldPosition) - 8, ToHalt(legs[leg], along))))), missing = pace - truck.SignedSpeed;
        truck.Input.State = truck.Input.State with
        {
            Steering = Math.Clamp(angle / truck.Steering.Range(truck.Speed), -1, 1), Throttle = IsReckless ? 1 : Math.Clamp(missing * .5f, 0, 1), Brakes = IsReckless ? 0 : Math.Clamp(-missing * .25f - .1f, 0, 1),
        };
    }

    int Next => (leg + 1) % Legs.Count;

    /// His lane so many metres along this leg, and round the corner into the next one: who makes straight for that ends up on its other side.
    Vector3 Onward(double metres) => metres - Length(Legs[leg]) is > 0 and var beyond ? Lane(layout, Legs[Next], beyond).At : Lane(layout, Legs[leg], metres).At;

    /// He is nearer to the next leg's lane than to this one's.
    bool IsRound(Vector3 here)
    {
        const float corner = 20; // metres
        return Along(Legs[leg], here) > Length(Legs[leg]) - corner && Away(Legs[Next], here) < Away(Legs[leg], here);
    }

    /// Metres that his nose may still roll: before bars and lights he waits, and shows his papers where somebody asks.
    float ToHalt(Leg part, double along)
    {
        const float sight = 130, nose = 4.6f, before = 2.5f, aside = 4;
        float room = sight;
        Game.Of<Halts>().Find(truck.Body.Position, truck.Thing.Forward, sight, halts);
        foreach (var halt in halts)
        {
            var at = halt - region.WorldPosition;
            double there = Along(part, at);
            if (there < along + nose - 1 || Vector2.Distance(Lane(layout, part, there).At.Plan(), at.Plan()) > aside) continue;
            float left = (float)(there - along) - nose - before;
            if (Halts.CanStop(truck.Speed, left)) room = Math.Min(room, left);
        }
        Props.CheckpostController.Instance?.OnVerifyClicked();
        return room;
    }

    /// He may begin anywhere on the loop.
    int Nearest(Vector3 here)
    {
        var legs = Legs;
        return legs.ToList().IndexOf(legs.MinBy(part => Away(part, here))!);
    }

    double Away(Leg part, Vector3 here) => Vector3.Distance(Lane(layout, part, Math.Min(Along(part, here), Length(part))).At, here);
    static double Length(Leg part) => Math.Abs(part.To - part.From);

    /// Metres to whoever drives ahead, on the way to a point: beside it others may stand.
    float Room(Vector3 goal)
    {
        const float nose = 4.5f, behind = 2, sight = 120; // metres; so it sees those whom the truck touches, too
        var from = truck.Body.Position + truck.Thing.Forward * (nose - behind) + Vector3.UnitY;
        return Game.Physics.Ray(from, (goal - from) with { Y = truck.Thing.Forward.Y }, sight, out var hit, Layers.Traffic.Mask) ? hit.Distance - behind : sight;
    }

    double Along(Leg part, Vector3 here) => Along(layout, part, here);
    static double Along(Layout layout, Leg part, Vector3 here) => Math.Max(0, (layout.Roads[part.Road].Nearest(here.X, here.Z).S - part.From) * Math.Sign(part.To - part.From));
}
