namespace Roadmirth.Simulation;

/// Marks every locomotive and wagon, and names the object that stands for the whole of it.
public sealed class RailVehicle : Component
{
    readonly Body body;

    internal RailVehicle(Body body, float behind, float bogieSpan) => (this.body, Behind, BogieSpan) = (body, behind, bogieSpan);

    public Thing Vehicle => Thing;
    /// From the train's first bogie to its own, in metres.
    internal float Behind { get; }
    internal float BogieSpan { get; }

    internal void Put((Vector3 Middle, Vector3 Forward) pose) => (Thing.WorldPosition, Thing.WorldRotation) = (pose.Middle, Lead(pose.Forward));

    internal void Lead((Vector3 Middle, Vector3 Forward) pose, float seconds) => body.MoveTo(pose.Middle, Lead(pose.Forward), seconds);

    static Quaternion Lead(Vector3 forward) => BodyGuide.Looking(forward);
}
