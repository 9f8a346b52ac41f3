using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// What is where. Triggers only count where somebody asks for them. None of these questions makes garbage.
public sealed partial class Physics
{
    public const uint AllLayers = uint.MaxValue;

    readonly DynamicTree.RayCastFilterPre rayMeets;
    readonly DynamicTree.RayCastFilterPost rayNotes;
    readonly DynamicTree.SweepCastFilterPre ballMeets;
    readonly DynamicTree.SweepCastFilterPost ballNotes;
    // of the question that is being answered
    uint asked;
    Func<Collider, bool>? counts;
    List<Hit>? all;
    (Vector3 From, Vector3 Way, float Length) ray;

    /// The nearest front face. `counts` may refuse further colliders: keep the function, don't write it anew each time.
    public bool Ray(Vector3 from, Vector3 direction, float length, out Hit hit, uint layers = AllLayers, Func<Collider, bool>? counts = null)
    {
        Ask(from, direction, length, layers, counts);
        hit = default;
        float share = 1;
        if (Cast(Still.Tree, Still.Offset, ref share, out var met)) hit = met;
        if (world != null && Cast(world.DynamicTree, Vector3.Zero, ref share, out met)) hit = met;
        this.counts = null; // whoever asked may go
        return hit.Collider != null;
    }

    /// All of them, the nearest first, into a list that you keep.
    public void Ray(Vector3 from, Vector3 direction, float length, List<Hit> found, uint layers = AllLayers, Func<Collider, bool>? counts = null)
    {
        Ask(from, direction, length, layers, counts);
        found.Clear();
        all = found;
        float share = 1;
        Cast(Still.Tree, Still.Offset, ref share, out _);
        if (world != null) Cast(world.DynamicTree, Vector3.Zero, ref share, out _);
        (all, this.counts) = (null, null);
        found.Sort(static (one, other) => one.Distance.CompareTo(other.Distance));
    }

    void Ask(Vector3 from, Vector3 direction, float length, uint layers, Func<Collider, bool>? counts)
    {
        Sync();
        float size = direction.Length();
        ray = (from, size > 1e-5f ? direction / size * length : Vector3.Zero, length);
        (asked, this.counts) = (layers, counts);
    }

    bool Counts(IDynamicTreeProxy proxy) =>
        proxy is IOwned { Owner: { Gone: false } owner } && (owner.Thing.Layer.Mask & asked) != 0 && owner.Carrier is not { Collides: false } && (counts is null || counts(owner));

    bool Cast(DynamicTree tree, Vector3 offset, ref float share, out Hit hit)
    {
        hit = default;
        if (ray.Way == Vector3.Zero) return false;
        if (!tree.RayCast(ray.From - offset, ray.Way, share, rayMeets, rayNotes, out var proxy, out var normal, out float nearest)) return false;
        share = nearest;
        hit = Describe(proxy!, normal, nearest);
        return true;
    }

    Hit Describe(IDynamicTreeProxy proxy, Vector3 normal, float share)
    {
        var owner = ((IOwned)proxy).Owner;
        var tag = proxy is Soup soup ? ((Triangles)owner).SurfaceOf(soup.Met) : owner.Tag;
        return new(owner, ray.From + ray.Way * share, normal, ray.Length * share, tag);
    }

    /// Nothing counts that a ray begins in.
    bool NoteRay(DynamicTree.RayCastResult met)
    {
        if (met.Lambda <= 0) return false;
        if (all is null) return true;
        all.Add(Describe(met.Entity!, met.Normal, met.Lambda));
        return false;
    }

    // ---- A ball on its way ----

    /// The first thing that a ball meets on its way; the distance is that of its middle. What it begins in doesn't count.
    public bool Sweep(float radius, Vector3 from, Vector3 direction, float length, out Hit hit, uint layers = AllLayers, Func<Collider, bool>? counts = null, bool triggersToo = false)
    {
        Ask(from, direction, length, layers, counts);
        hit = default;
        float share = 1;
        bool meets = Throw(Still.Tree, radius, Still.Offset, ref share, ref hit);
        meets |= world != null && Throw(world.DynamicTree, radius, Vector3.Zero, ref share, ref hit);
        meets |= triggersToo && Triggers.Tree is { } zones && Throw(zones, radius, Still.Offset, ref share, ref hit);
        this.counts = null;
        return meets;
    }

    bool Throw(DynamicTree tree, float radius, Vector3 offset, ref float share, ref Hit hit)
    {
        if (ray.Way == Vector3.Zero) return false;
        if (!tree.SweepCastSphere(radius, ray.From - offset, ray.Way, share, ballMeets, ballNotes, out var proxy, out _, out _, out var normal, out float nearest)) return false;
        share = nearest;
        hit = Describe(proxy!, -(Vector3)normal, nearest);
        hit = hit with { Point = hit.Point - hit.Normal * radius };
        return true;
    }

    // ---- Who is in a place ----

    /// Everything in a ball, into a list that you keep.
    public void Overlaps(Vector3 centre, float radius, List<Hit> found, uint layers = AllLayers, Func<Collider, bool>? counts = null, bool triggersToo = false) =>
        Find(SupportPrimitives.CreateSphere(radius), centre, Quaternion.Identity, found, layers, counts, triggersToo);

    /// Everything in a box, which may be turned. `counts` may refuse colliders before anybody looks closely: much ground lies under everything.
    public void Overlaps(Vector3 centre, Vector3 size, Quaternion turn, List<Hit> found, uint layers = AllLayers, Func<Collider, bool>? counts = null, bool triggersToo = false) =>
        Find(SupportPrimitives.CreateBox(size / 2), centre, turn, found, layers, counts, triggersToo);

    void Find<T>(in T shape, Vector3 centre, Quaternion turn, List<Hit> found, uint layers, Func<Collider, bool>? counts = null, bool triggersToo = false) where T : ISupportMappable
    {
        Ask(centre, Vector3.Zero, 0, layers, counts);
        found.Clear();
        proxies.Clear();
        Shapes.Bounds(shape, turn, centre - Still.Offset, out var min, out var max);
        Around(min, max, proxies);
        if (triggersToo) Triggers.Tree?.Query(proxies, new JBoundingBox(min, max));
        foreach (var proxy in proxies)
            if (Counts(proxy) && Overlap(shape, centre - Still.Offset, turn, min, max, proxy))
                found.Add(new(((IOwned)proxy).Owner, centre, Vector3.Zero, 0, ((IOwned)proxy).Owner.Tag));
        this.counts = null;
    }

    /// All solid colliders whose boxes touch this one of the still world.
    void Around(Vector3 min, Vector3 max, List<IDynamicTreeProxy> found)
    {
        Still.Tree.Query(found, new JBoundingBox(min, max));
        world?.DynamicTree.Query(found, new JBoundingBox(min + Still.Offset, max + Still.Offset));
    }

    internal void Around(Form trigger, List<IDynamicTreeProxy> found) =>
        Around(trigger.WorldBoundingBox.Min, trigger.WorldBoundingBox.Max, found);

    internal bool Overlap(Form trigger, IDynamicTreeProxy other) =>
        Overlap(trigger, Vector3.Zero, Quaternion.Identity, trigger.WorldBoundingBox.Min, trigger.WorldBoundingBox.Max, other);

    /// A shape at its place in the still world, and anything solid.
    bool Overlap<T>(in T shape, Vector3 at, Quaternion turn, Vector3 min, Vector3 max, IDynamicTreeProxy other) where T : ISupportMappable
    {
        if (other is Soup soup) return soup.Overlaps(shape, turn, at, min, max);
        var form = (Form)other;
        var (place, heading) = form.RigidBody is { } rigid ? ((Vector3)rigid.Position - Still.Offset, (Quaternion)rigid.Orientation) : (Vector3.Zero, Quaternion.Identity);
        return NarrowPhase.Overlap(shape, form, turn, heading, at, place);
    }

    internal (Vector3 Min, Vector3 Max) BoundsOf(Collider collider)
    {
        Sync();
        if (collider is { IsTrigger: true, Carrier: not null, Form: not null }) PlaceStill(collider); // others do that once a step
        var box = collider is Triangles triangles ? triangles.Soup.WorldBoundingBox : collider.Form?.WorldBoundingBox ?? default;
        var offset = collider is { Carrier: not null, IsTrigger: false } ? Vector3.Zero : Still.Offset;
        return ((Vector3)box.Min + offset, (Vector3)box.Max + offset);
    }

    // ---- Who passes through whom ----

    readonly HashSet<(Living, Living)> strangers = [];

    /// Two bodies or colliders pass through each other, until told otherwise.
    public void Ignore(Living one, Living other, bool ignore = true)
    {
        strangers.RemoveWhere(static pair => pair.Item1.Gone || pair.Item2.Gone);
        foreach (var pair in ((Living, Living)[])[(one, other), (other, one)])
            if (ignore) strangers.Add(pair); else strangers.Remove(pair);
    }

    internal bool Meet(Collider one, Collider other)
    {
        if (one.Gone || other.Gone || !game.Layers.Meet(one, other) || one.Carrier is { Collides: false } || other.Carrier is { Collides: false }) return false;
        if (strangers.Count == 0) return true;
        Living first = (Living?)one.Carrier ?? one, second = (Living?)other.Carrier ?? other;
        return !strangers.Contains((one, other)) && !strangers.Contains((first, second)) && !strangers.Contains((one, second)) && !strangers.Contains((first, other));
    }

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy one, IDynamicTreeProxy other) =>
        one is not Form a || other is not Form b || Meet(a.Owner, b.Owner);
}
