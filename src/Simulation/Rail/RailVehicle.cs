namespace Roadmirth.Simulation;

/// Marks every locomotive and wagon, and names the object that stands for the whole of it.
public sealed class RailVehicle : Component
{
    readonly Body body;

    internal RailVehicle(Body body, float behind, float bogieSpan, float halfLength) => (this.body, Behind, BogieSpan, HalfLength) = (body, behind, bogieSpan, halfLength);

    public Thing Vehicle => Thing;
    internal SplineLocomotive? Engine { get => field.IfAlive; set; }
    /// From the train's first bogie to its own, in metres.
    internal float Behind { get; }
    internal float BogieSpan { get; }
    internal float HalfLength { get; }

    protected override void OnEnabled() => Game.Of<RollingStock>().All.Add(this);
    protected override void OnDisabled() => Game.Of<RollingStock>().All.Remove(this);

    protected override void OnCollision(Collision hit) => Shove(hit.Other.Body);
    protected override void OnContact(Collision hit) => Shove(hit.Other.Body);

    /// Off the rails and out of the way. So much weight would throw a truck into the sky, the more so with a trailer at its
    /// back: no coupling holds that.
    void Shove(Body? other)
    {
        const float faster = 2, upwards = 2.5f, spin = 2.5f, gentle = 2; // metres and radians a second
        float speed = body.Velocity.Length();
        if (other is not { IsKinematic: false } || speed < gentle) return;
        if (other.Thing.Get<VehicleController>() is { } vehicle)
        {
            vehicle.Hitch?.Tear();
            vehicle.Kingpin?.Hitch?.Tear();
        }
        var moves = Approach.Steadily(default, other.Velocity, speed + faster);
        (other.Velocity, other.AngularVelocity) = (moves with { Y = Math.Min(moves.Y, upwards) }, Approach.Steadily(default, other.AngularVelocity, spin));
    }

    /// Less than some metres from a place of its rails, or there within seconds.
    public bool IsNear(RailSpline rail, float along, float seconds, float metres)
    {
        if (Engine is not { } engine || engine.MetresTo(rail, along) is not { } first) return false;
        float middle = first + Behind + BogieSpan / 2, away = MathF.Abs(middle) - HalfLength;
        return away < metres || middle * engine.Speed > 0 && away < MathF.Abs(engine.Speed) * seconds;
    }

    /// Everything that runs on rails in one game.
    public static Group<RailVehicle> All(GameHost game) => game.Of<RollingStock>().All;

    internal void Put((Vector3 Middle, Vector3 Forward) pose) => (Thing.WorldPosition, Thing.WorldRotation) = (pose.Middle, Lead(pose.Forward));

    internal void Lead((Vector3 Middle, Vector3 Forward) pose, float seconds) => body.MoveTo(pose.Middle, Lead(pose.Forward), seconds);

    static Quaternion Lead(Vector3 forward) => BodyGuide.Looking(forward);
}

sealed class RollingStock
{
    public Group<RailVehicle> All { get; } = new();
}
