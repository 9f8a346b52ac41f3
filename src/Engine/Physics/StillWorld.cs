using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// Everything without a body, in a tree of its own: the solver never looks at it, and moving the whole world is one
/// changed number. Finds what bodies touch in it and tells the solver.
sealed class StillWorld(Physics physics)
{
    /// Bodies faster than this a step (metres) are stopped where they would pass through.
    const float fast = .1f;
    /// Whatever is deeper in the ground isn't really in it.
    const float deepest = 1.5f;

    DynamicTree? tree;
    readonly List<IDynamicTreeProxy> near = [];
    readonly Dictionary<ulong, Collider> owners = [];
    readonly List<Soup> soups = [];

    /// Where the tree's origin is now.
    public Vector3 Offset { get; private set; }
    public DynamicTree Tree => tree ??= new((_, _) => false) { EnableAutomaticOptimization = false };
    /// Stands for all of it in the solver.
    public RigidBody? Rigid { get; set { field = value; Anchor(); } }

    public void Shift(Vector3 by)
    {
        Offset += by;
        Anchor();
    }

    void Anchor() { if (Rigid != null) Rigid.Data.Position = Offset; }

    public void Add(IOwned one)
    {
        Tree.AddProxy(one, active: false);
        if (one is Soup soup) soups.Add(soup);
        else owners.Add(((Form)one).ShapeId, one.Owner);
    }

    public void Remove(IOwned one)
    {
        Tree.RemoveProxy(one);
        if (one is Soup soup) soups.Remove(soup);
        else owners.Remove(((Form)one).ShapeId);
    }

    public void Update(IOwned one) => Tree.Update(one);

    /// Whom the solver means by this number.
    public (Collider? Collider, Tag Tag) Owner(ulong id)
    {
        if (owners.TryGetValue(id, out var owner)) return (owner, owner.Tag);
        foreach (var soup in soups)
            if (id - soup.FirstId < (ulong)soup.Tree.Count) return (soup.Owner, ((Triangles)soup.Owner).SurfaceOf((int)(id - soup.FirstId)));
        return default;
    }

    // ---- Contacts ----

    /// Finds what one part of a moving body touches.
    public void Collide(Form form, float seconds)
    {
        var body = form.RigidBody;
        var way = (Vector3)body.Velocity * seconds;
        if (way.LengthSquared() < fast * fast) way = Vector3.Zero;
        var box = form.WorldBoundingBox;
        Vector3 min = (Vector3)box.Min - Offset, max = (Vector3)box.Max - Offset;
        (min, max) = (Vector3.Min(min, min + way), Vector3.Max(max, max + way));
        near.Clear();
        Tree.Query(near, new JBoundingBox(min, max));
        foreach (var proxy in near)
        {
            var owner = ((IOwned)proxy).Owner;
            if (!physics.Meet(form.Owner, owner)) continue;
            if (proxy is Form wall) Touch(wall, form, way);
            else Touch((Soup)proxy, form, way, min, max);
        }
    }

    void Touch(Form wall, Form form, Vector3 way)
    {
        ref var body = ref form.RigidBody.Data;
        JVector from = (Vector3)body.Position - Offset, offset = Offset;
        if (NarrowPhase.MprEpa(wall, form, body.Orientation, from, out var a, out var b, out var normal, out _))
            Press(wall, new(wall.Owner, form, wall.ShapeId), JQuaternion.Identity, offset, a + offset, b + offset, normal);
        else if (way != Vector3.Zero && NarrowPhase.Sweep(wall, form, body.Orientation, from, way, out a, out b, out normal, out float share) && share is > 0 and <= 1)
            Expect(new(wall.Owner, form, wall.ShapeId), a + offset, b + offset - (JVector)(way * share), normal);
    }

    void Touch(Soup soup, Form form, Vector3 way, Vector3 min, Vector3 max)
    {
        ref var body = ref form.RigidBody.Data;
        var (turn, at, back) = (soup.Turn, soup.At + Offset, Quaternion.Conjugate(soup.Turn));
        JQuaternion turned = back * (Quaternion)body.Orientation;
        JVector from = Vector3.Transform(body.Position - at, back), along = Vector3.Transform(way, back);
        bool isSolid = ((Triangles)soup.Owner).IsSolid;

        foreach (int triangle in soup.Near(min, max))
        {
            var facet = soup.Facet(triangle);
            var pair = new Pair(soup.Owner, form, soup.FirstId + (ulong)triangle);
            JVector face = soup.Tree.Normal(triangle);
            float above = Edges.Above(facet, face, form, turned, from, out var lowest);
            JVector a = default, b = default, normal = default;
            if (above > 0 || !NarrowPhase.MprEpa(facet, form, turned, from, out a, out b, out normal, out _))
            {
                if (JVector.Dot(face, along) > -fast) continue;
                if (!NarrowPhase.Sweep(facet, form, turned, from, along, out a, out b, out _, out float share) || share is <= 0 or > 1) continue;
                Expect(pair, Outward(a), Outward(b - share * along), Vector3.Transform(face, turn));
                continue;
            }
            if (isSolid && JVector.Dot(normal, face) < -.2f)
            {
                // What was pressed through the ground comes up again, not out below.
                if (above < -deepest) continue;
                (a, b, normal) = (lowest - above * face, lowest, face);
            }
            else if (!Edges.Cure(soup.Tree, triangle, facet, form, turned, from, ref a, ref b, ref normal)) continue;
            Press(facet, pair, turn, at, Outward(a), Outward(b), Vector3.Transform(normal, turn));
        }

        JVector Outward(JVector point) => at + Vector3.Transform(point, turn);
    }

    /// What lies still, what meets it, and the number under which the solver knows that.
    readonly record struct Pair(Collider Still, Form Form, ulong Id);

    void Press<T>(in T still, Pair pair, in JQuaternion turn, in JVector at, in JVector a, in JVector b, in JVector normal) where T : ISupportMappable
    {
        var body = pair.Form.RigidBody;
        Unsafe.SkipInit(out CollisionManifold manifold);
        manifold.BuildManifold(still, pair.Form, turn, body.Orientation, at, body.Position, a, b, normal);
        Rub(pair);
        body.World.RegisterContact(pair.Id, pair.Form.ShapeId, Rigid!, body, normal, ref manifold);
    }

    /// It isn't there yet, but will be before the step is over.
    void Expect(Pair pair, in JVector a, in JVector b, in JVector normal)
    {
        Rub(pair);
        pair.Form.RigidBody.World.RegisterContact(pair.Id, pair.Form.ShapeId, Rigid!, pair.Form.RigidBody, a, b, normal);
    }

    void Rub(Pair pair)
    {
        var body = pair.Form.RigidBody;
        body.World.GetOrCreateArbiter(pair.Id, pair.Form.ShapeId, Rigid!, body, out var arbiter);
        ref var contact = ref arbiter.Handle.Data;
        contact.Friction = MathF.Sqrt(pair.Still.Friction * pair.Form.Owner.Friction);
        contact.Restitution = Math.Max(pair.Still.Bounce, pair.Form.Owner.Bounce);
    }
}
