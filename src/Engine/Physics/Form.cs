using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// What the solver's trees hold: it leads back to the collider.
interface IOwned : IDynamicTreeProxy
{
    Collider Owner { get; }
}

/// A collider's convex shape. A body's is placed relative to its centre of mass, any other relative to the still world.
sealed class Form(Collider owner, RigidBodyShape shape, Vector3 scale) : TransformedShape(shape, JVector.Zero), IOwned
{
    public Collider Owner => owner;
    public Vector3 Scale => scale;
    /// The collider's size changed: a new one is due.
    public bool IsOutdated { get; set; }
    /// Seen from the body's object, or in the still world.
    public Vector3 At { get; private set; }
    public Quaternion Turn { get; private set; } = Quaternion.Identity;

    /// False when it is there already.
    public bool Place(Vector3 at, Quaternion turn, Vector3 centre)
    {
        bool moved = Vector3.DistanceSquared(at, At) > 1e-8f, turned = Math.Abs(Quaternion.Dot(turn, Turn)) < 1 - 1e-7f;
        if (turned)
        {
            Turn = turn;
            Transformation = JMatrix.CreateFromQuaternion(turn);
        }
        if (moved || turned) At = at;
        if (moved || turned || (Vector3)Translation != At - centre) Translation = At - centre;
        else return false;
        return true;
    }
}

/// What capsules and cylinders share.
static class Upright
{
    public static (Vector3, Vector3) Bounds(Vector3 centre, Vector2 size)
    {
        var half = new Vector3(size.X, size.Y / 2, size.X);
        return (centre - half, centre + half);
    }

    public static (float Round, float High) Scaled(Vector2 size, Vector3 scale) => (size.X * Math.Max(scale.X, scale.Z), size.Y * scale.Y);
}
