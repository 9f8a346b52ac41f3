namespace Roadmirth.Simulation;

/// The arm of a barrier over a lane. It rises for whoever waits before it, never comes down on anybody, and lets itself be
/// knocked aside by those who don't wait: a wooden bar stops no truck.
public sealed class BarrierArm(ModelView view, int joint) : Component, IHalt
{
    const float length = 4.2f, before = 13, behind = 3, near = 260; // metres
    const float opens = 1.5f, staysAside = 5, swings = 4, returns = .5f, fastest = 2.6f; // seconds, radians a second
    const float thin = .3f, gap = 2.4f; // metres along the lane
    const float aside = 1.4f, free = .55f, high = .9f; // radians; the shares of its way up that let vehicles through, and make drivers go

    static readonly uint everybody = Layers.Traffic.Mask | Layers.Player.Mask | Layers.Trailer.Mask;

    readonly Joint hinge = view.Model.Joints[joint];
    readonly SoundSource knock = new() { Clip = SoundClip.Get("sounds/crash"), Volume = .3f, Pitch = 1.7f, Spatial = 1, Near = 8, Far = 120, Group = SoundGroup.World };
    readonly List<Hit> there = [];
    float look, swing, swingTo, rest, shown, warned;

    /// As its model calls it.
    public string Name => hinge.Name;

    /// Down until this is over, whoever waits. Null: it serves those who come.
    public bool? IsShut { get; set; }
    /// Down, it says that a train comes.
    public bool GuardsRails { get; set; }
    /// Seconds that it still stands up once it is told to shut: who can't stop any more gets through.
    public float Warns { get; set; }
    /// How much worse it makes a truck that doesn't wait.
    public float Dents { get; set; }

    /// 0 down, 1 up.
    public float Lift { get; private set; }
    public bool IsKnockedAside => swingTo != 0;
    /// Somebody could see it: only then it looks who comes.
    public bool IsWatched { get; private set; }
    /// Unseen, it stands as traffic has it: up when somebody comes into sight who drives through.
    public bool LetsThrough { get; set; }
    /// Somebody is under it, or on his way there.
    bool isCalled, isOver;

    /// To which side of its post it reaches.
    float Way => hinge.Axis.Z < 0 ? -1 : 1;

    bool IHalt.IsShut => (Lift < high || IsShut == true) && !IsKnockedAside;
    (Vector3, Vector3) IHalt.Lane => (Thing.ToWorld(hinge.Pivot + new Vector3(Way * length / 2, 0, 0)), Thing.Forward);

    protected override void OnCreated() => Thing.Add(knock);
    protected override void OnEnabled() => Game.Of<Halts>().All.Add(this);
    protected override void OnDisabled() => Game.Of<Halts>().All.Remove(this);

    protected override void OnUpdate()
    {
        IsWatched = Game.Stage.Eye is not { } eye || Vector3.DistanceSquared(eye.Thing.WorldPosition, Thing.WorldPosition) < near * near;
        if (!IsWatched) (isCalled, isOver) = (LetsThrough, false);
        else if ((look -= Clock.Delta) <= 0) Look();
        warned = IsShut == true ? warned + Clock.Delta : 0;
        bool isUp = IsShut is { } shut ? !shut || Lift > free && (isOver || warned < Warns) || !IsWatched && LetsThrough : isCalled || isOver && Lift > free;
        Lift = Math.Clamp(Lift + (isUp ? 1 : -1) * Clock.Delta / opens, 0, 1);
        if (swingTo != 0 && !isOver && (rest -= Clock.Delta) <= 0) swingTo = 0;
        // it swings beyond its place and settles; who changes his mind half-way sees no jump
        float angle = hinge.Most * (isUp ? Ease.OutBack(Lift) : 1 - Ease.InBack(1 - Lift)), most = fastest * Clock.Delta;
        shown += Math.Clamp(angle - shown, -most, most);
        float step = (swingTo != 0 ? swings : returns) * Clock.Delta;
        swing += Math.Clamp(swingTo - swing, -step, step);
        view.Poses[joint] = Matrix4x4.CreateFromAxisAngle(hinge.Axis, shown) * Matrix4x4.CreateRotationY(swing) * Matrix4x4.CreateTranslation(hinge.Pivot);
    }

    void Look()
    {
        const float often = .05f;
        look = often;
        if (IsShut == null) isCalled = IsAnybodyIn(new(length - 1, 1.5f, before + behind), (behind - before) / 2, out _);
        // Up, it waits for what comes behind the gap of a rig, too.
        isOver = IsAnybodyIn(new(length - .6f, .5f, thin), 0, out var over) || Lift > free && IsAnybodyIn(new(length - .6f, .5f, gap), gap / 2, out over);
        if (!isOver || Lift > free || swingTo != 0) return;
        float ahead = Vector3.Dot(over!.Velocity, Thing.Forward);
        (swingTo, rest) = (-Way * (ahead < 0 ? -1 : 1) * aside, staysAside);
        knock.Play();
        if (IsShut == true && over.Thing.Get<VehicleController>() is { Powertrain: not null } truck) truck.Damage.Dent(Dents); // who may pass is only early
    }

    bool IsAnybodyIn(Vector3 size, float ahead, out Body? who)
    {
        who = null;
        var middle = hinge.Pivot + new Vector3(Way * (length / 2 + .3f), 0, ahead);
        Game.Physics.Overlaps(Thing.ToWorld(middle), size, Thing.WorldRotation, there, everybody);
        foreach (var hit in there)
        {
            if (hit.Collider is not { IsTrigger: false, Body: { } body }) continue;
            who = body;
            return true;
        }
        return false;
    }
}
