namespace Roadmirth.Simulation;

/// What a car brakes for: what it is, as far as it is solid, and the point of it that is nearest.
public readonly record struct CarObstacle(ObstacleKind Kind, Collider? Collider, Vector3 Point, float Metres);

/// One pooled car in the scene. It follows the flow of traffic until somebody hits it.
public sealed class TrafficCar : Component
{
    const float mostFolded = .7f, besideRoad = 2.3f;
    /// Who leans on it moves it a little. It comes back in so many steps: in one, it would tremble between him and its lane.
    const float gives = 4;
    /// Pushed so many metres along its lane, it rolls that way: as fast as this share of them in each step.
    const float yields = .5f, rolls = .3f;
    readonly TrafficSimulation traffic;

    internal TrafficCar(TrafficSimulation traffic, TrafficVehicle vehicle, GuidedBody cab, GuidedBody? towed) =>
        (this.traffic, Vehicle, Cab, Towed) = (traffic, vehicle, cab, towed);

    internal GuidedBody Cab { get; }
    internal GuidedBody? Towed { get => field.IfAlive; }
    HitchJoint? joint { get => field.IfAlive; set; }

    internal TrafficVehicle Vehicle { get; set; }
    /// The use of its vehicle that is shown now.
    internal int Uses { get; set; }

    // ---- What the game reads ----

    public int Index => Vehicle.Index;
    public VehicleType Type => Vehicle.Kind.Type;
    /// Its front, on the road.
    public Vector3 Position => Cab.Body.Position + Forward * (Vehicle.Kind.Nose + Vehicle.Kind.End) / 2;
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Cab.Body.Rotation);
    /// m/s.
    public float Speed => Vehicle.IsAdrift ? Cab.Body.Velocity.Length() : Vehicle.Speed;
    public Thing? Trailer => Towed?.Thing;
    /// It has a reason to stand soon: lights, a shut crossing or boom, or the player in its way.
    public bool StopAhead => Vehicle.StopAhead || Vehicle.Obstacle.Kind is ObstacleKind.Boom or ObstacleKind.Player;
    public bool GiveWayAhead => Vehicle.GiveWayAhead;
    /// It was hit, and its driver isn't back yet.
    public bool IsAdrift => Vehicle.IsAdrift;
    /// Its head lamps flash for the player.
    internal bool Greets { get; set; }

    public CarObstacle? ClosestObstacle
    {
        get
        {
            var ahead = Vehicle.Obstacle;
            if (ahead.Kind == ObstacleKind.None) return null;
            var collider = ahead.Kind switch
            {
                ObstacleKind.Vehicle => traffic.Cars[ahead.Vehicle]?.Thing.Down<Collider>(),
                ObstacleKind.Player => traffic.Rig.ColliderNear(ahead.Point),
                _ => null,
            };
            return new(ahead.Kind, collider, new Vector3(ahead.Point.X, Vehicle.Height, ahead.Point.Y) + traffic.Origin, ahead.Distance);
        }
    }

    // ---- On its way ----

    /// Appears on the road.
    internal void Appear()
    {
        Cab.Recover();
        Towed?.Recover();
        Steer(1, atOnce: true);
        Thing.Active = true;
        if (Trailer is { } trailer) trailer.Active = true;
    }

    internal void Vanish()
    {
        joint?.DestroyNow();
        Thing.Active = false;
        if (Trailer is { } trailer) trailer.Active = false;
    }

    /// Towards the place that traffic wants it at after this step.
    internal void Steer(float seconds, bool atOnce = false)
    {
        if (Vehicle.IsAdrift) return;
        Cab.IsPushed = Vehicle.IsShaken;
        Towed?.IsPushed = Vehicle.IsShaken;
        var (kind, origin) = (Vehicle.Kind, traffic.Origin);
        var place = Vehicle.Position + Vehicle.Forward * ((kind.Nose - kind.End) / 2) + origin;
        float ahead = Vector3.Dot(Cab.Body.Position - place, Vehicle.Forward);
        if (Vehicle.IsShaken && MathF.Abs(ahead) > yields) Vehicle.Push(Vehicle.Forward.Plan() * (rolls * ahead));
        Guide(Cab, place, Vehicle.Forward, seconds, atOnce);
        if (Towed != null && kind.Towed is { } towed)
            Guide(Towed, Vehicle.TrailerPosition + Vehicle.TrailerForward * ((towed.Nose - towed.End) / 2) + origin, Vehicle.TrailerForward, seconds, atOnce);
    }

    void Guide(GuidedBody guided, Vector3 place, Vector3 forward, float seconds, bool atOnce)
    {
        // On its way back to the road it drives over whatever lies there.
        if (MathF.Abs(Vehicle.Side) > besideRoad && !Vehicle.IsPassing && Game.Physics.Ray(place + Vector3.UnitY * 2, -Vector3.UnitY, 5, out var ground, Layers.Ground)) place.Y = ground.Point.Y;
        var turn = BodyGuide.Looking(forward);
        var goes = Vehicle.IsShaken ? forward * (Vehicle.Backwards ? -Vehicle.Speed : Vehicle.Speed) : default;
        var way = atOnce ? null : guided.Body.VelocitiesTo(place - goes * seconds, turn, Vehicle.IsShaken ? gives * seconds : seconds);
        if (way is null) (guided.Body.Thing.WorldPosition, guided.Body.Thing.WorldRotation) = (place, turn);
        (guided.Velocity, guided.Turning) = way is { } found ? (found.Linear + goes, found.Angular) : (forward * Vehicle.Speed, default);
    }

    // ---- Hit ----

    protected override void OnCreated()
    {
        Cab.Hit.Listen(this, LoseControl);
        Cab.Pushed.Listen(this, change => Vehicle.Push(change.Plan() * Share(Cab)));
        if (Towed is not { } trailer) return;
        trailer.Hit.Listen(this, LoseControl);
        trailer.Pushed.Listen(this, change => Vehicle.Push(change.Plan() * Share(trailer)));
        Game.Physics.Ignore(Cab.Body, trailer.Body); // in tight bends the one reaches over the other
    }

    /// Who pushes a part pushes all of it.
    float Share(GuidedBody part) => part.Body.Mass / (Cab.Body.Mass + (Towed?.Body.Mass ?? 0));

    /// From now on cab and trailer are left to the forces.
    void LoseControl()
    {
        Cab.Release();
        Towed?.Release();
        if (Towed != null && joint == null && Vehicle.Kind.Towed is { } towed)
            joint = Thing.Add(new HitchJoint
            {
                Body = Cab.Body, ConnectedBody = Towed.Body,
                Saddle = new(0, 1.2f, (Vehicle.Kind.End - Vehicle.Kind.Nose) / 2 - towed.Pin), Pin = new(0, 1.2f, (towed.End - towed.Nose) / 2),
            });
        traffic.LetGo(Index);
    }

    /// True when its driver has it under control again.
    internal bool Drift(TrafficFlow flow)
    {
        var forward = Forward;
        bool upright = IsUpright(Cab);
        if (Towed is { } trailer)
        {
            Vehicle.TrailerHeading = Bearing.Of(Vector3.Transform(Vector3.UnitZ, trailer.Body.Rotation).Plan());
            upright &= IsUpright(trailer) && MathF.Abs(Bearing.Turn(Vehicle.TrailerHeading, Bearing.Of(forward.Plan()))) < mostFolded;
        }
        var front = Cab.Body.Position + forward * ((Vehicle.Kind.End - Vehicle.Kind.Nose) / 2) - traffic.Origin;
        if (!flow.Drift(Index, front, Bearing.Of(forward.Plan()), Cab.Body.Velocity.Length(), upright)) return false;
        joint?.DestroyNow();
        Cab.Recover();
        Towed?.Recover();
        return true;
    }

    static bool IsUpright(GuidedBody part) => Vector3.Transform(Vector3.UnitY, part.Body.Rotation).Y > .9f;

    protected override void OnCollision(Collision collision) => traffic.Report(this, collision);
}
