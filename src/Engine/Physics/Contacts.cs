using Jitter2.Dynamics;

namespace Roadmirth.Engine;

/// Turns the solver's contacts, of which there may be one for each triangle, into reports: one for two bodies, or for a
/// body and what stands still. Only for those that have a component that listens.
sealed class Contacts(GameHost game)
{
    readonly record struct Link(Arbiter Arbiter, Body? First, Body? Second, Collision? Collision);

    readonly List<Link> links = [];
    readonly List<Collision> lasting = [];
    readonly Stack<Collision> spare = new();

    /// After each sub-step: the solver forgets the impulse of the last one, and after the last one the contacts.
    public void Sum(List<Body> bodies, bool isLast)
    {
        if (links.Count == 0) Collect(bodies);
        foreach (var body in bodies) body.WasHit = false;
        foreach (var (arbiter, first, second, collision) in links)
        {
            ref var data = ref arbiter.Handle.Data;
            float impulse = Impulse(ref data);
            collision?.Add(impulse);
            if (isLast && collision != null) Describe(collision, arbiter);
            SoftenBlow(ref data, impulse, first, second);
        }
        if (isLast) links.Clear();
    }

    static float Impulse(ref ContactData data)
    {
        float sum = 0;
        uint used = data.UsageMask;
        if ((used & ContactData.MaskContact0) != 0) sum += data.Contact0.Impulse;
        if ((used & ContactData.MaskContact1) != 0) sum += data.Contact1.Impulse;
        if ((used & ContactData.MaskContact2) != 0) sum += data.Contact2.Impulse;
        if ((used & ContactData.MaskContact3) != 0) sum += data.Contact3.Impulse;
        return sum;
    }

    /// The solver begins each sub-step with the last one's impulses. After a crash that would throw a truck back.
    static void SoftenBlow(ref ContactData data, float impulse, Body? first, Body? second)
    {
        const float hard = .3f; // metres a second
        if (impulse < hard * Math.Max(Weight(first), Weight(second))) return;
        data.ResetImpulses();
        if (first != null) first.WasHit = true;
        if (second != null) second.WasHit = true;
    }

    static float Weight(Body? body) => body is { IsKinematic: false } ? body.Mass : 0;

    void Collect(List<Body> bodies)
    {
        foreach (var body in bodies)
        {
            if (body.IsAsleep) continue;
            foreach (var arbiter in body.Rigid.Contacts)
            {
                if (arbiter.Body2 != body.Rigid && arbiter.Body2.IsActive) continue; // the other one brings it
                var collision = Find(arbiter);
                collision?.Open(game.Clock.PhysicsSteps);
                links.Add(new(arbiter, arbiter.Body1.Tag as Body, arbiter.Body2.Tag as Body, collision));
            }
        }
    }

    Collision? Find(Arbiter arbiter)
    {
        if ((arbiter.Handle.Data.UsageMask & ContactData.MaskContactAll) == 0) return null; // they touch no more
        var key = arbiter.Handle.Data.Key;
        var (one, other) = (Owner(arbiter.Body1, key.Key1), Owner(arbiter.Body2, key.Key2));
        if (one.Collider is null || other.Collider is null) return null;
        if (!Hears(one.Collider) && !Hears(other.Collider)) return null;
        Living first = (Living?)(arbiter.Body1.Tag as Body) ?? one.Collider, second = (Living?)(arbiter.Body2.Tag as Body) ?? other.Collider;
        foreach (var known in lasting)
            if (known.First == first && known.Second == second || known.First == second && known.Second == first) return known;
        if (!spare.TryPop(out var fresh)) fresh = new();
        fresh.Begin(first, second);
        lasting.Add(fresh);
        return fresh;
    }

    (Collider? Collider, Tag Tag) Owner(RigidBody rigid, ulong id)
    {
        if (rigid.Tag is not Body body) return game.Physics.Still.Owner(id);
        foreach (var part in body.Parts) if (part.Form!.ShapeId == id) return (part, part.Tag);
        return default;
    }

    // ---- Reports ----

    public void Report()
    {
        long step = game.Clock.PhysicsSteps;
        for (int i = 0; i < lasting.Count; i++)
        {
            var one = lasting[i];
            if (one.Step == step) Tell(one, one.IsNew ? Moment.Collision : Moment.Contact);
            else if (IsAtRest(one.First) && IsAtRest(one.Second)) continue; // the solver leaves them alone
            else if (step - one.Step < 4 && IsThere(one.First) && IsThere(one.Second)) continue; // a little hop is no parting
            else
            {
                lasting.RemoveAt(i--);
                Tell(one, Moment.Parted);
                one.End();
                spare.Push(one);
                continue;
            }
            one.IsNew = false;
        }
    }

    static bool IsThere(Living one) => one is Component { IsRunning: true };
    static bool IsAtRest(Living one) => IsThere(one) && one is not Body { IsAsleep: false };

    void Describe(Collision collision, Arbiter arbiter)
    {
        ref var data = ref arbiter.Handle.Data;
        var (one, other) = (Owner(arbiter.Body1, data.Key.Key1), Owner(arbiter.Body2, data.Key.Key2));
        if (one.Collider is null || other.Collider is null) return;
        bool isTurned = collision.First != ((Living?)(arbiter.Body1.Tag as Body) ?? one.Collider);
        uint used = data.UsageMask;
        if ((used & ContactData.MaskContact0) != 0) Add(data.Contact0);
        if ((used & ContactData.MaskContact1) != 0) Add(data.Contact1);
        if ((used & ContactData.MaskContact2) != 0) Add(data.Contact2);
        if ((used & ContactData.MaskContact3) != 0) Add(data.Contact3);

        void Add(in ContactData.Contact contact)
        {
            Vector3 point = arbiter.Body1.Position + contact.RelativePosition1, normal = contact.Normal; // from the first to the second
            var velocity = Speed(arbiter.Body2, point) - Speed(arbiter.Body1, point);
            collision.Touch(point, isTurned ? normal : -normal);
            if (isTurned) collision.Name(other!, one!, contact.Impulse, -velocity);
            else collision.Name(one!, other!, contact.Impulse, velocity);
        }
    }

    static Vector3 Speed(RigidBody rigid, Vector3 point) => (rigid.Tag as Body)?.ImpactAt(point) ?? Vector3.Zero;

    static void Tell(Collision collision, Moment moment)
    {
        Triggers.TellSide(collision.Own, collision, moment);
        collision.Turn();
        Triggers.TellSide(collision.Own, collision, moment);
        collision.Turn();
    }

    static bool Hears(Collider side) => Hears(side.Thing) || side.Carrier is { } body && body.Thing != side.Thing && Hears(body.Thing);

    static bool Hears(Thing thing)
    {
        foreach (var component in thing.Components)
            if (component.Facts.Wants(Moment.Collision) || component.Facts.Wants(Moment.Contact) || component.Facts.Wants(Moment.Parted)) return true;
        return false;
    }
}
