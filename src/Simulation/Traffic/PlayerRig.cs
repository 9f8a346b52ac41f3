namespace Roadmirth.Simulation;

/// The player's vehicle with everything that hangs on it, and trailers that stand around, as traffic sees them.
sealed class PlayerRig : IPlayerRig
{
    const int most = 8;
    const float near = 90;

    readonly Footprint[] bodies = new Footprint[most];
    readonly Roster<int, Body> owners = new();
    readonly Roster<Body, (Vector3 Min, Vector3 Max)> sizes = new();

    public int Bodies { get; private set; }
    public int Coupled { get; private set; }
    public float Speed { get; private set; }
    public float TurnRate { get; private set; }
    public Vector2 View { get; private set; }
    public bool Honks => truck is { IsHorning: true };
    public bool WantsPast => RoadNavigator.Instance is { IsKeptIn: true };
    public bool GetsIn => RoadNavigator.Instance is { GetsIn: true };
    VehicleController? truck { get => field.IfAlive; set; }
    public IReadOnlyList<Footprint> Claims => RoadNavigator.Instance?.Claims ?? [];
    public Footprint BodyAt(int index) => bodies[index];

    /// Where they are now, seen from the region.
    public void Look(Thing? player, Vector3 origin)
    {
        (Bodies, Coupled, this.truck) = (0, 0, null);
        if (player?.Down<Body>() is not { } truck) return;
        Add(truck, origin);
        var vehicle = this.truck = truck.Thing.Get<VehicleController>();
        for (var next = vehicle?.Hitch?.Trailer; next != null && Bodies < most; next = next.Vehicle.Hitch?.Trailer) Add(next.Vehicle.Body, origin);
        Coupled = Bodies;
        foreach (var other in truck.Game.Of<Kingpins>().All)
            if (Bodies < most && !other.IsAttached && Vector3.Distance(other.Vehicle.Body.Position, truck.Position) < near) Add(other.Vehicle.Body, origin);
        foreach (var person in truck.Game.Of<OnFoot.All>().People) if (Bodies < most && person.Body is { } body) Add(body, origin);
        var forward = Vector3.Transform(Vector3.UnitZ, truck.Rotation);
        View = Vector2.Normalize(forward.Plan() + new Vector2(0, 1e-6f));
        (Speed, TurnRate) = (Vector3.Dot(truck.Velocity, forward), truck.AngularVelocity.Y);
    }

    void Add(Body body, Vector3 origin)
    {
        if (!sizes.TryGet(body, out var size)) sizes[body] = size = SizeOf(body);
        var middle = body.Position + Vector3.Transform((size.Min + size.Max) / 2 * new Vector3(1, 0, 1), body.Rotation) - origin;
        var forward = Vector3.Transform(Vector3.UnitZ, body.Rotation);
        owners[Bodies] = body;
        bodies[Bodies++] = new(middle.Plan(), Bearing.Of(forward.Plan()), (size.Max.Z - size.Min.Z) / 2, (size.Max.X - size.Min.X) / 2, middle.Y);
    }

    static (Vector3, Vector3) SizeOf(Body body)
    {
        var parts = new List<Collider>();
        body.Thing.All(parts);
        var (min, max) = (new Vector3(-1.2f, 0, -3), new Vector3(1.2f, 2, 3));
        bool first = true;
        foreach (var part in parts)
        {
            if (part.IsTrigger || part.Body != body) continue;
            var (from, to) = part.LocalBounds;
            var at = body.Thing.ToLocal(part.Thing.WorldPosition);
            (min, max) = first ? (from + at, to + at) : (Vector3.Min(min, from + at), Vector3.Max(max, to + at));
            first = false;
        }
        return (min, max);
    }

    /// A collider of the rig near a point, for those who want to know what a car brakes for.
    public Collider? ColliderNear(Vector2 point)
    {
        int best = -1;
        for (int i = 0; i < Bodies; i++) if (best < 0 || bodies[i].Distance(point, bodies[i].Height) < bodies[best].Distance(point, bodies[best].Height)) best = i;
        return best < 0 ? null : owners[best]?.Thing.Down<Collider>();
    }
}
