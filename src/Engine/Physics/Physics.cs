using Jitter2;
using Jitter2.Collision;
using Jitter2.Dynamics;

namespace Roadmirth.Engine;

/// Bodies and what they meet. The solver does rigid bodies and joints; what stands still, triggers and reports are ours.
/// Whatever is moved, added or removed reaches it with the next question or step: `Sync` says "now".
public sealed partial class Physics : IBroadPhaseFilter, IDisposable
{
    const int subSteps = 4;

    readonly GameHost game;
    readonly List<Body> bodies = [];
    readonly List<Collider> below = [];
    List<Component> changed = [], changing = [];
    List<Thing> moved = [], moving = [];
    World? world;
    bool isStepping, isShifting;
    /// The solver itself moves this one now.
    Thing? written;

    internal Physics(GameHost game)
    {
        this.game = game;
        Still = new(this);
        Contacts = new(game);
        Triggers = new(game);
        (rayMeets, rayNotes, ballMeets, ballNotes) = (Counts, NoteRay, Counts, static met => met.Lambda > 0);
    }

    public void Dispose() => world?.Dispose();

    internal StillWorld Still { get; }
    internal List<Body> Bodies => bodies;
    internal Contacts Contacts { get; }
    internal Triggers Triggers { get; }

    /// The solver's own, for joints and whatever else a vehicle needs of it.
    public World World => world ?? Open();

    /// Seconds from one OnSubStep to the next.
    public float SubStep => game.Clock.PhysicsDelta / subSteps;

    World Open()
    {
        world = new() { SubstepCount = subSteps, SolverIterations = (4, 2), BroadPhaseFilter = this };
        Still.Rigid = world.CreateRigidBody();
        Still.Rigid.MotionType = MotionType.Static;
        world.PreStep += step =>
        {
            foreach (var body in bodies)
                if (body is { IsKinematic: false, Collides: true, IsAsleep: false })
                    foreach (var part in body.Parts) Still.Collide(part.Form!, step.StepDt);
        };
        world.PreSubStep += _ => game.Lives.SubSteps.Run();
        int done = 0;
        world.PostSubStep += _ => Contacts.Sum(bodies, isLast: ++done % subSteps == 0);
        return world;
    }

    // ---- What changes ----

    internal void Change(Component one)
    {
        if (one is Body { IsChanged: false } body) { body.IsChanged = true; changed.Add(body); }
        if (one is Collider { IsChanged: false } collider) { collider.IsChanged = true; changed.Add(collider); }
    }

    /// All colliders in it may belong to somebody else now.
    internal void Change(Thing tree)
    {
        tree.All(below);
        foreach (var collider in below) Change(collider);
        below.Clear();
    }

    /// An object with a body, a collider or a part of a body was moved, perhaps because the one above it was.
    internal void Move(Thing thing)
    {
        if (written is null || thing != written && thing.Get<Body>() is { IsKinematic: true }) moved.Add(thing);
    }

    /// Moves the object that carries the world, and everything in it: cheap, and nothing that rests there notices.
    public void Shift(Thing carrier, Vector3 by)
    {
        Sync();
        carrier.WorldPosition += by;
        Still.Shift(by);
        foreach (var body in bodies)
            if (carrier.Holds(body.Thing)) body.Shift(by);
            else body.Rigid.ClearContactCache();
        isShifting = true;
        Sync();
        isShifting = false;
    }

    /// Everything that was moved, added or removed takes its place now, not only with the next question or step.
    public void Sync()
    {
        if (isStepping) return;
        while (changed.Count + moved.Count > 0)
        {
            (changed, changing) = (changing, changed);
            (moved, moving) = (moving, moved);
            foreach (var one in changing) if (one is Body body) Settle(body);
            foreach (var one in changing) if (one is Collider collider) Settle(collider);
            foreach (var thing in moving) Follow(thing);
            changing.Clear();
            moving.Clear();
        }
    }

    // ---- Steps ----

    internal void Step(float seconds)
    {
        Sync();
        if (world is null) return;
        foreach (var body in bodies) body.Prepare(seconds);
        isStepping = true;
        try { world.Step(seconds, multiThread: false); }
        finally { isStepping = false; }
        foreach (var body in bodies)
        {
            if (body.IsAsleep && !body.IsNested) continue;
            body.Read();
            if (!body.IsLed) Show(body, body.At, body.Turn);
        }
        Contacts.Report();
        Triggers.Step();
    }

    /// Before the steps of a frame: objects stand where the solver has them.
    internal void ShowExact()
    {
        Sync();
        foreach (var body in bodies) if (body.IsBetween) { body.IsBetween = false; Show(body, body.At, body.Turn); }
    }

    /// After them: the share of a step that has passed since the last one.
    internal void ShowBetween(float share)
    {
        Sync();
        foreach (var body in bodies)
        {
            if (body.IsLed || !body.IsSmooth || body.Before == (body.At, body.Turn) && !body.IsNested) continue;
            body.IsBetween = true;
            Show(body, Vector3.Lerp(body.Before.Position, body.At, share), Quaternion.Slerp(body.Before.Rotation, body.Turn, share));
        }
    }

    void Show(Body body, Vector3 at, Quaternion turn)
    {
        var thing = written = body.Thing;
        (thing.WorldPosition, thing.WorldRotation) = (at, turn);
        _ = thing.World;
        written = null;
    }
}
