using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// Who belongs to whom, and where it is: from the objects to the solver.
public sealed partial class Physics
{
    void Settle(Body body)
    {
        body.IsChanged = false;
        bool runs = body is { IsRunning: true, Gone: false };
        if (runs && body.Solved is null)
        {
            body.Enter(World.CreateRigidBody());
            bodies.Add(body);
            isUnsorted = true;
            Watch(body.Thing);
            Change(body.Thing); // what stood still so far may be a part of it
        }
        else if (!runs && body.Solved is { } rigid)
        {
            foreach (var part in body.Parts.ToArray()) { Take(part); Change(part); }
            bodies.Remove(body);
            world!.Remove(rigid);
            body.Exit();
        }
        if (body.Solved is null) return;
        body.Apply();
        int depth = 0;
        if (body.Thing.Parent?.Up<Body>() != null) for (var at = body.Thing.Parent; at != null; at = at.Parent) depth++;
        if (depth != body.Depth) (body.Depth, isUnsorted) = (depth, true);
        if (body.IsUnweighed) body.Balance();
    }

    void Settle(Collider collider)
    {
        collider.IsChanged = false;
        var carrier = collider.IsRunning ? CarrierOf(collider) : null;
        if (collider.IsRunning) Watch(collider.Thing);
        if (collider.IsTrigger) { Triggers.Settle(collider, carrier); return; }
        if (collider is Triangles triangles) { Settle(triangles, carrier); return; }

        var scale = collider.IsRunning ? ScaleOf(collider.Thing) : default;
        if (collider.Form is { } old && (!collider.IsRunning || old.IsOutdated || collider.Carrier != carrier || old.Scale != scale)) Take(collider);
        if (!collider.IsRunning || collider.Form != null) return;
        collider.Form = NewForm(collider);
        collider.Carrier = carrier;
        if (carrier is null)
        {
            PlaceStill(collider);
            Still.Add(collider.Form);
            Disturb(collider.Form.WorldBoundingBox);
            return;
        }
        for (var at = collider.Thing; at != carrier.Thing; at = at.Parent!) at.IsPart = true;
        carrier.Parts.Add(collider);
        carrier.Fit(collider);
        carrier.Solved!.AddShape(collider.Form, MassInertiaUpdateMode.Preserve);
        carrier.IsUnweighed = true;
        Change(carrier);
    }

    void Settle(Triangles triangles, Body? carrier)
    {
        if (carrier != null) game.Log.Warn($"{triangles.Path}: triangles can't be part of a body; a Hull can");
        bool stands = triangles.IsRunning && carrier is null;
        if (stands == triangles.Stands) return;
        triangles.Stands = stands;
        if (!stands) { Forget(triangles.Soup, triangles.Soup.FirstId, triangles.Soup.Tree.Count); return; }
        triangles.Soup.Place(triangles.Thing.WorldPosition - Still.Offset, triangles.Thing.WorldRotation, ScaleOf(triangles.Thing));
        Still.Add(triangles.Soup);
        Disturb(triangles.Soup.WorldBoundingBox);
    }

    internal void Swap(Triangles triangles, Soup old)
    {
        if (!triangles.Stands) return;
        triangles.Stands = false;
        Forget(old, old.FirstId, old.Tree.Count);
        Change(triangles);
    }

    static Body? CarrierOf(Collider collider)
    {
        for (var at = collider.Thing; at != null; at = at.Parent) if (at.Get<Body>() is { IsRunning: true } body) return body;
        return null;
    }

    static Vector3 ScaleOf(Thing thing)
    {
        var world = thing.World;
        var scale = new Vector3(Length(world.M11, world.M12, world.M13), Length(world.M21, world.M22, world.M23), Length(world.M31, world.M32, world.M33));
        return Vector3.DistanceSquared(scale, Vector3.One) < 1e-6f ? Vector3.One : scale;
        static float Length(float x, float y, float z) => new Vector3(x, y, z).Length();
    }

    /// It tells when it is moved from now on.
    static void Watch(Thing thing)
    {
        thing.IsSolid = true;
        _ = thing.World;
    }

    void Take(Collider collider)
    {
        var form = collider.Form!;
        if (collider.Carrier is { } carrier)
        {
            carrier.Parts.Remove(collider);
            carrier.Solved!.RemoveShape(form, MassInertiaUpdateMode.Preserve);
            carrier.IsUnweighed = true;
            Change(carrier);
        }
        else Forget(form, form.ShapeId, 1);
        collider.Form = null;
        collider.Carrier = null;
    }

    // ---- The still world ----

    internal static Form NewForm(Collider collider)
    {
        var scale = ScaleOf(collider.Thing);
        return new(collider, collider.Shape(scale), scale);
    }

    /// False when it is there already.
    internal bool PlaceStill(Collider collider) =>
        collider.Form!.Place(collider.Thing.ToWorld(collider.Centre) - Still.Offset, collider.Thing.WorldRotation, Vector3.Zero);

    /// Takes it out, with all that the solver remembers of it under these numbers.
    void Forget(IOwned one, ulong first, int count)
    {
        Still.Remove(one);
        Loosen(one.WorldBoundingBox, first, count);
    }

    /// Nobody touches it there any more, and who slept on it wakes.
    void Loosen(JBoundingBox box, ulong first, int count)
    {
        if (world is null) return;
        foreach (var body in Near(box))
        {
            foreach (var arbiter in body.Contacts)
                if (arbiter.Handle.Data.Key.Key1 - first < (ulong)count) world.Remove(arbiter);
            body.SetActivationState(true);
        }
    }

    /// Who sleeps on it or beside it wakes.
    internal void Disturb(JBoundingBox box)
    {
        if (world != null) foreach (var body in Near(box)) body.SetActivationState(true);
    }

    readonly List<IDynamicTreeProxy> proxies = [];
    readonly HashSet<RigidBody> neighbours = [];

    HashSet<RigidBody> Near(JBoundingBox box)
    {
        proxies.Clear();
        neighbours.Clear();
        var (offset, room) = (Still.Offset, new Vector3(.2f));
        world!.DynamicTree.Query(proxies, new JBoundingBox((Vector3)box.Min + offset - room, (Vector3)box.Max + offset + room));
        foreach (var proxy in proxies) if (proxy is Form form) neighbours.Add(form.RigidBody);
        return neighbours;
    }

    // ---- Moved objects ----

    void Follow(Thing thing)
    {
        if (thing.Gone || !thing.ActiveInScene) return;
        _ = thing.World;
        foreach (var component in thing.Components)
            if (component is Body { Solved: not null } body) Lead(body);
            else if (component is Collider { Carrier: null } collider) FollowStill(collider);
            else if (component is Collider { IsTrigger: true, Carrier: { } moving }) moving.Wake();
        if (!thing.IsPart) return;
        thing.All(below);
        foreach (var one in below)
            if (one is Collider { IsTrigger: false, Carrier: { } carrier, Form: { } form } part && carrier.Fit(part)) world!.DynamicTree.Update(form);
        below.Clear();
    }

    void FollowStill(Collider collider)
    {
        if (collider.IsTrigger) Triggers.Follow(collider);
        else if (collider is Triangles { Stands: true, Soup: { } soup } triangles)
        {
            var (at, turn, scale) = (triangles.Thing.WorldPosition - Still.Offset, triangles.Thing.WorldRotation, ScaleOf(triangles.Thing));
            if (Vector3.DistanceSquared(at, soup.At) < 1e-6f && Math.Abs(Quaternion.Dot(turn, soup.Turn)) > 1 - 1e-7f && scale == soup.Scale) return;
            Loosen(soup.WorldBoundingBox, soup.FirstId, soup.Tree.Count);
            soup.Place(at, turn, scale);
            Still.Update(soup);
            Disturb(soup.WorldBoundingBox);
        }
        else if (collider.Form is { } form)
        {
            var before = form.WorldBoundingBox;
            if (!PlaceStill(collider)) return;
            Loosen(before, form.ShapeId, 1);
            Still.Update(form);
            Disturb(form.WorldBoundingBox);
        }
    }

    /// The object was moved: its body goes with it.
    void Lead(Body body)
    {
        if (isShifting) return;
        var (at, turn) = (body.Thing.WorldPosition, body.Thing.WorldRotation);
        if (!float.IsFinite(at.LengthSquared() + turn.LengthSquared()))
        {
            game.Log.Warn($"{body.Path} stays where it is: there is no such place as {at} {turn}");
            Show(body, body.At, body.Turn);
            return;
        }
        body.Teleport(at, turn);
        if (body.IsKinematic) body.IsLed = true;
        else body.Before = (at, turn);
    }
}
