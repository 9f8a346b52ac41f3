namespace Roadmirth.Simulation;

/// How a body stands and moves at one moment of a physics step, as its wheels feel it.
struct BodyMotion
{
    public Vector3 Centre, Right, Up, Forward, Velocity, Spin;

    public void Turn(Quaternion rotation)
    {
        Right = Vector3.Transform(Vector3.UnitX, rotation);
        Up = Vector3.Transform(Vector3.UnitY, rotation);
        Forward = Vector3.Transform(Vector3.UnitZ, rotation);
    }

    /// Where a point of the body is, given from its centre of mass.
    public readonly Vector3 At(Vector3 local) => Centre + Right * local.X + Up * local.Y + Forward * local.Z;
    public readonly Vector3 SpeedAt(Vector3 point) => Velocity + Vector3.Cross(Spin, point - Centre);
}
