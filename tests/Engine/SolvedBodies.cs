using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// As much of a solver as the triggers need: upright boxes, bodies that follow their objects when those are moved.
sealed class SolvedBodies : IPhysics
{
    sealed record Solid(Box Box, Body? Body, RigidBody Rigid, RigidBodyShape Shape);

    readonly Jitter2.World world = new Jitter2.World { SubstepCount = 4 };
    readonly Dictionary<Body, (RigidBody Rigid, Vector3 Last)> bodies = [];
    readonly List<Solid> solids = [];

    public void Add(Collider collider)
    {
        if (collider.IsTrigger) return; // asked, never solved
        var (box, body) = ((Box)collider, collider.Body);
        var rigid = body != null && bodies.TryGetValue(body, out var known) ? known.Rigid : Create(body, collider);
        var origin = (body?.Thing ?? collider.Thing).WorldPosition;
        var shape = new TransformedShape(new BoxShape(box.Size.X, box.Size.Y, box.Size.Z), collider.Thing.WorldPosition - origin);
        rigid.AddShape(shape);
        solids.Add(new(box, body, rigid, shape));
    }

    RigidBody Create(Body? body, Collider collider)
    {
        var rigid = world.CreateRigidBody();
        rigid.Position = (body?.Thing ?? collider.Thing).WorldPosition;
        if (body is null) rigid.MotionType = MotionType.Static;
        else bodies[body] = (rigid, body.Thing.WorldPosition);
        return rigid;
    }

    public void Remove(Collider collider)
    {
        if (solids.Find(one => one.Box == collider) is not { } solid) return;
        solids.Remove(solid);
        if (solids.Exists(one => one.Rigid == solid.Rigid)) { solid.Rigid.RemoveShape(solid.Shape); return; }
        world.Remove(solid.Rigid);
        if (solid.Body != null) bodies.Remove(solid.Body);
    }

    public void Step(float seconds)
    {
        foreach (var (body, (rigid, last)) in bodies)
            if (body.Thing.WorldPosition != last) { rigid.Position = body.Thing.WorldPosition; rigid.SetActivationState(true); }
        world.Step(seconds, multiThread: false);
        foreach (var (body, (rigid, _)) in bodies)
        {
            body.Thing.WorldPosition = rigid.Position;
            body.IsAsleep = !rigid.IsActive;
            bodies[body] = (rigid, body.Thing.WorldPosition);
        }
    }

    public void Touching(Collider trigger, List<Collider> found)
    {
        var zone = SupportPrimitives.CreateBox(((Box)trigger).Size / 2);
        foreach (var (box, body, rigid, shape) in solids)
            if (body != trigger.Body && NarrowPhase.Overlap(zone, shape, JQuaternion.Identity, rigid.Orientation, trigger.Thing.WorldPosition, rigid.Position))
                found.Add(box);
    }
}
