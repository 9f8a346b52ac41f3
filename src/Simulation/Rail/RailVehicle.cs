namespace Roadmirth.Simulation;

/// Marks every locomotive and wagon, and names the object that stands for the whole of it.
public sealed class RailVehicle : Component
{
    readonly Body body;

    internal RailVehicle(Body body, float behind, float bogieSpan, float halfLength) => (this.body, Behind, BogieSpan, HalfLength) = (body, behind, bogieSpan, halfLength);

    public Thing Vehicle => Thing;
    /// From the train's first bogie to its own, in metres.
    internal float Behind { get; }
    internal float BogieSpan { get; }
    internal float HalfLength { get; }
    internal Vector3 Velocity => body.Velocity;

    protected override void OnEnabled() => Game.Of<RollingStock>().All.Add(this);
    protected override void OnDisabled() => Game.Of<RollingStock>().All.Remove(this);

    /// On a place of its rails, or there within seconds.
    public bool IsNear(Vector3 place, float seconds, float metres)
    {
        var way = place - Thing.WorldPosition;
        float away = way.Length() - HalfLength, closer = Vector3.Dot(Velocity, way) / MathF.Max(way.Length(), .1f);
        return away < metres || closer > .5f && away / closer < seconds;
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
