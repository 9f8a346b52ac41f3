using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Roadmirth.Engine;

/// What moves, with all colliders on its object and below. The solver moves the object; whoever moves the object
/// himself teleports the body, a kinematic one pushes on its way.
public sealed class Body : Component
{
    RigidBody? rigid;
    (Vector3 Linear, Vector3 Angular) early; // said before it was in the world

    /// The solver's own. Its origin is the centre of mass. Only while the body is running.
    public RigidBody Rigid
    {
        get
        {
            if (rigid is null && IsRunning) Game.Physics.Sync();
            return rigid ?? throw new InvalidOperationException($"{Path} isn't running");
        }
    }

    // ---- What it is ----

    /// Kilograms.
    public float Mass { get; set { field = value; Weigh(); } } = 100;
    /// Seen from its object. Without it: the middle of its colliders.
    public Vector3? Centre { get; set { field = value; Weigh(); } }
    /// About the centre of mass, for pitch, yaw and roll, in kg m². Without it: that of its colliders.
    public Vector3? Inertia { get; set { field = value; Weigh(); } }

    /// Nothing moves it but its own velocity, or whoever moves its object.
    public bool IsKinematic { get; set { field = value; Apply(); } }
    public bool HasGravity { get; set { field = value; Apply(); } } = true;
    /// Switched off, it passes through everything, and triggers don't notice it.
    public bool Collides { get; set { field = value; Wake(); } } = true;
    /// Somebody leads it along a way that is clear: it meets other bodies alone, neither what stands still nor triggers, and
    /// its object moves only with the picture.
    public bool IsGuided { get; set; }
    /// Never falls asleep.
    public bool StaysAwake { get; set; }
    /// Between two steps its object is shown on the way from one to the other.
    public bool IsSmooth { get; set; } = true;

    // ---- How it moves ----

    public Vector3 Velocity
    {
        get => rigid?.Velocity ?? early.Linear;
        set
        {
            if (!float.IsFinite(value.LengthSquared())) return; // a mistake elsewhere: it goes on as it did
            if (rigid is null) early.Linear = value; else { rigid.Velocity = value; IsLed = false; }
        }
    }

    /// Radians a second around each axis of the world.
    public Vector3 AngularVelocity
    {
        get => rigid?.AngularVelocity ?? early.Angular;
        set
        {
            if (!float.IsFinite(value.LengthSquared())) return;
            if (rigid is null) early.Angular = value; else { rigid.AngularVelocity = value; IsLed = false; }
        }
    }

    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - CentreNow);

    /// Newton seconds, at a point in the world.
    public void Push(Vector3 impulse, Vector3 point) => Rigid.ApplyImpulse(impulse, point);
    public void Push(Vector3 impulse) => Rigid.ApplyImpulse(impulse);

    /// Stands so still that the solver leaves it alone. Triggers count it all the same.
    public bool IsAsleep => rigid is { IsActive: false };
    public void Wake() => rigid?.SetActivationState(true);

    /// Where the solver has its object: exact, while the object itself is shown between two steps.
    public Vector3 Position => rigid is null ? Thing.WorldPosition : At;
    public Quaternion Rotation => rigid is null ? Thing.WorldRotation : Turn;
    public Vector3 CentreNow => rigid?.Position ?? Thing.WorldPosition;

    /// A blow since the last sub-step began: what joints remember of it would throw it back.
    public bool WasHit { get; internal set; }

    // ---- For the solver ----

    internal RigidBody? Solved => rigid;
    internal List<Collider> Parts { get; } = [];
    /// Where its object was before the last step, and where it is now.
    internal (Vector3 Position, Quaternion Rotation) Before { get; set; }
    internal Vector3 At { get; private set; }
    internal Quaternion Turn { get; private set; } = Quaternion.Identity;
    /// The centre of mass, seen from the object.
    internal Vector3 Middle { get; private set; }
    internal bool IsChanged { get; set; }
    internal bool IsUnweighed { get; set; }
    /// Its object is moved by somebody else, and it follows.
    internal bool IsLed { get; set; }
    /// 0, or how far below others its object is, if one of those is a body that carries it along.
    internal int Depth { get; set; }
    /// Its object isn't where the solver has it, but on the way there.
    internal bool IsBetween { get; set; }

    protected override void OnEnabled() => Game.Physics.Change(this);
    protected override void OnDisabled() => Game.Physics.Change(this);

    void Weigh()
    {
        IsUnweighed = true;
        if (rigid != null) Game.Physics.Change(this);
    }

    internal void Enter(RigidBody fresh)
    {
        rigid = fresh;
        rigid.Tag = this;
        rigid.Damping = (0, 0);
        rigid.DeactivationThreshold = (.05f, .05f);
        IsUnweighed = true;
        Apply();
        (At, Turn) = (Thing.WorldPosition, Thing.WorldRotation);
        Before = (At, Turn);
        Place();
        if (early.Linear != Vector3.Zero) rigid.Velocity = early.Linear;
        if (early.Angular != Vector3.Zero) rigid.AngularVelocity = early.Angular;
        early = default;
    }

    internal void Exit() => (rigid, IsLed, IsBetween) = (null, false, false);

    internal void Apply()
    {
        if (rigid is null) return;
        if (Game.Physics.IsStepping) { Game.Physics.Change(this); return; } // not under the solver's hands
        IsLed &= IsKinematic;
        rigid.MotionType = IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        rigid.AffectedByGravity = HasGravity;
        rigid.SetActivationState(true);
    }

    /// Mass, its middle and its inertia, from what was said and from the colliders for the rest.
    internal void Balance()
    {
        IsUnweighed = false;
        Middle = Centre ?? MiddleOfParts();
        foreach (var part in Parts) Fit(part);
        Place();
        var (x, y, z) = Inertia is { } said ? (said.X, said.Y, said.Z) : (Mass, Mass, Mass);
        if (Inertia is null && Parts.Count > 0) Rigid.SetMassInertia(Mass);
        else Rigid.SetMassInertia(new JSymmetricMatrix(x, 0, 0, y, 0, z), Mass);
    }

    Vector3 MiddleOfParts()
    {
        var (sum, weight) = (Vector3.Zero, 0f);
        foreach (var part in Parts)
        {
            part.Form!.CalculateMassInertia(out _, out var middle, out float mass);
            (sum, weight) = (sum + (middle + Middle) * mass, weight + mass);
        }
        return weight > 0 ? sum / weight : Vector3.Zero;
    }

    /// Where a part sits, seen from the object. True when that changed.
    internal bool Fit(Collider part)
    {
        var back = Quaternion.Conjugate(Thing.WorldRotation);
        var at = Vector3.Transform(part.Thing.ToWorld(part.Centre) - Thing.WorldPosition, back);
        return part.Form!.Place(at, back * part.Thing.WorldRotation, Middle);
    }

    /// Puts the solver's body to where At and Turn say.
    void Place()
    {
        rigid!.Orientation = Turn;
        rigid.Position = At + Vector3.Transform(Middle, Turn);
    }

    internal void Teleport(Vector3 at, Quaternion turn)
    {
        (At, Turn, IsBetween) = (at, turn, false);
        Place();
    }

    /// With the whole world: what it touches goes with it, so nothing is forgotten.
    internal void Shift(Vector3 by)
    {
        (At, Before) = (At + by, (Before.Position + by, Before.Rotation));
        rigid!.Data.Position += by;
        foreach (var part in Parts) rigid.World.DynamicTree.Update(part.Form!);
    }

    // ---- Steps ----

    (Vector3 Linear, Vector3 Angular) impact;
    (Vector3 Position, Quaternion Rotation)? goal;

    internal void Prepare(float seconds)
    {
        if (StaysAwake) Wake();
        if (IsLed) Push(seconds);
        else Before = (At, Turn);
        impact = (rigid!.Velocity, rigid.AngularVelocity);
    }

    /// Led to a new place, it gets there within the step, as fast as that needs: so it takes others along instead of
    /// appearing in them. Too far for one step is a teleport.
    void Push(float seconds)
    {
        const float far = 2;
        var (now, before) = ((At, Turn), Before);
        bool moves = now != before && Vector3.Distance(At, before.Position) < far;
        var from = before.Position + Vector3.Transform(Middle, before.Rotation);
        rigid!.Velocity = moves ? (CentreNow - from) / seconds : Vector3.Zero;
        rigid.AngularVelocity = moves ? Spin(before.Rotation, Turn) / seconds : Vector3.Zero;
        Before = now;
        if (!moves) return;
        goal = now;
        (At, Turn) = before;
        Place();
    }

    /// The shortest turn between two, as an axis as long as its radians.
    static Vector3 Spin(Quaternion from, Quaternion to)
    {
        var way = to * Quaternion.Conjugate(from);
        if (way.W < 0) way = -way;
        var axis = new Vector3(way.X, way.Y, way.Z);
        float sine = axis.Length();
        return sine < 1e-6f ? Vector3.Zero : axis * (2 * MathF.Atan2(sine, way.W) / sine);
    }

    /// After a step.
    internal void Read()
    {
        if (goal is { } reached) Teleport(reached.Position, reached.Rotation);
        goal = null;
        if (IsLed) return;
        ref var data = ref rigid!.Data;
        Turn = data.Orientation;
        At = data.Position - Vector3.Transform(Middle, Turn);
    }

    /// How fast that point of it was before it met something.
    internal Vector3 ImpactAt(Vector3 point) => impact.Linear + Vector3.Cross(impact.Angular, point - CentreNow);
}
