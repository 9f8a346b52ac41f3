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
    readonly List<Component> below = [];
    List<Component> changed = [], changing = [];
    List<Thing> moved = [], moving = [];
    World? world;
    bool isShifting, isUnsorted, isOver;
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

    /// The solver's memory isn't the program's: whoever still asks a body afterwards must not reach into it.
    public void Dispose()
    {
        foreach (var body in bodies) body.Exit();
        bodies.Clear();
        world?.Dispose();
        (world, isOver) = (null, true);
    }

    internal bool IsStepping { get; private set; }
    internal StillWorld Still { get; }
    internal List<Body> Bodies => bodies;
    internal Contacts Contacts { get; }
    internal Triggers Triggers { get; }

    /// The solver's own, for joints and whatever else a vehicle needs of it.
    public World World => world ?? Open();

    public Vector3 Gravity { get; set { field = value; if (world != null) world.Gravity = value; } } = new(0, -9.81f, 0);

    /// Seconds from one OnSubStep to the next.
    public float SubStep => game.Clock.PhysicsDelta / subSteps;

    World Open()
    {
        ObjectDisposedException.ThrowIf(isOver, this);
        world = new() { SubstepCount = subSteps, SolverIterations = (4, 2), BroadPhaseFilter = this, Gravity = Gravity };
        Still.Rigid = world.CreateRigidBody();
        Still.Rigid.MotionType = MotionType.Static;
        world.PreStep += step =>
        {
            foreach (var body in bodies)
                if (body is { IsKinematic: false, Collides: true, IsGuided: false, IsAsleep: false })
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

    /// Everything in it may belong to somebody else now.
    internal void Change(Thing tree)
    {
        tree.All(below);
        foreach (var one in below) Change(one);
        below.Clear();
    }

    /// An object with a body, a collider or a part of a body was moved, perhaps because the one above it was.
    internal void Move(Thing thing)
    {
        if (written is null || thing != written && thing.Get<Body>() is { IsKinematic: true } or { IsLed: true }) moved.Add(thing);
    }

    /// Moves the object that carries the world, and everything in it: cheap, and nothing that rests there notices.
    public void Shift(Thing carrier, Vector3 by)
    {
        if (IsStepping) throw new InvalidOperationException("The world can't move within a step");
        Sync();
        carrier.WorldPosition += by;
        Still.Shift(by);
        foreach (var body in bodies)
            if (carrier.Holds(body.Thing)) body.Shift(by);
            else
            {
                body.Rigid.ClearContactCache();
                body.Wake();
            }
        foreach (var tree in (DynamicTree?[])[Still.Tree, Triggers.Tree])
            if (tree != null)
                foreach (var proxy in tree.Proxies) // some may stand elsewhere
                    if (proxy is IOwned { Owner.Thing: var thing } && !carrier.Holds(thing)) moved.Add(thing);
        isShifting = true;
        Sync();
        isShifting = false;
    }

    /// Everything that was moved, added or removed takes its place now, not only with the next question or step.
    public void Sync()
    {
        if (IsStepping || isOver) return;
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
        if (!isUnsorted) return;
        isUnsorted = false; // those that carry others come first
        bodies.Sort(static (one, other) => one.Depth != other.Depth ? one.Depth - other.Depth : one.Key.CompareTo(other.Key));
    }

    // ---- Steps ----

    internal void Step(float seconds)
    {
        foreach (var body in bodies) if (body.Gone) Change(body); // it takes its leave only at the frame's end
        Sync();
        if (world is null) return;
        foreach (var body in bodies) body.Prepare(seconds);
        IsStepping = true;
        try { world.Step(seconds, multiThread: false); }
        finally { IsStepping = false; }
        foreach (var body in bodies)
        {
            if (body.IsAsleep && body.Depth == 0) continue;
            body.Read();
            if (body is { IsLed: false, IsGuided: false }) Show(body, body.At, body.Turn);
        }
        Contacts.Report();
        Triggers.Step();
    }

    /// Before the steps of a frame: objects stand where the solver has them.
    internal void ShowExact()
    {
        Sync();
        foreach (var body in bodies)
        {
            if (body is not { IsBetween: true, IsGuided: false }) continue;
            body.IsBetween = false;
            Show(body, body.At, body.Turn);
        }
    }

    /// After them: the share of a step that has passed since the last one.
    internal void ShowBetween(float share)
    {
        Sync();
        foreach (var body in bodies)
        {
            if (body.IsLed || !body.IsSmooth) continue;
            bool stands = body.Before == (body.At, body.Turn) && body.Depth == 0;
            if (stands && !body.IsBetween) continue;
            body.IsBetween = !stands;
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
