/*
 * Plays a list of steps in a circle, each a drive along a curved path to a marker or a stand for
 * some seconds. Begin puts the machine somewhere on the round and calls StartStep, which notes the
 * pose of the arms and builds the path. Tick then gets the progress from Drive or Stand, blends
 * arm and bucket by it, passes it to the load, and starts the next step when this one is done.
 * WorkMachine supplies blocked, which stops both driving and the step's clock.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Drives its round from marker to marker, and brings a load from a heap to where it is needed. It moves the object that it
/// is on, within its site.
public sealed class WheelLoaderWorkCycle : WorkMachine
{
    public enum StepAction { None, Scoop, Dump }

    /// Where it drives to, and how arms and bucket are by then. Without a target it stands for some seconds.
    public sealed record Step(string name, string? target = null, bool reverse = false, float speed = 2.5f, float duration = 0, float armAngle = 0,
        float bucketAngle = 0, StepAction action = StepAction.None, bool waitIfBusy = false);

    /// A place at the site and a level direction.
    public readonly record struct Marker(Vector3 At, Vector3 Ahead);

    const float arrived = .01f, crawls = .1f, warns = .15f, eye = 2, rigRoom = 12; // metres, metres a second
    const float axle = WheelLoader.Axle * WheelLoader.Size;
    static readonly Color guide = new(0xFFC04A);
    readonly CurvedPath path = new();
    /// <summary>
    /// The arms' pose when the step began, the metres of its path, and the smoothed height of the
    /// ground.
    /// </summary>
    float armFrom, bucketFrom, length, groundY;
    /// <summary>
    /// False until Begin has placed the machine. With no steps it stays false, which keeps
    /// BeginElsewhere from reaching into an empty list.
    /// </summary>
    bool began;

    public required WheelLoaderRig rig { get => field; init; }
    public required BucketLoad load { get; init; }
    public MachineSounds sounds { get; init; } = new();
    public RollingDust tyreDust { get; init; } = new();
    public IReadOnlyList<Step> steps { get; init; } = [];
    public IReadOnlyDictionary<string, Marker> markers { get; init; } = new Dictionary<string, Marker>();
    /// It stops while a vehicle is this close to it or to where it is heading.
    [Setting(0, 20)] public float clearance { get; init; } = 6;
    /// Where others come to be loaded.
    public Vector3? busyZone { get; init; }
    [Setting(0, 60)] public float busyRadius { get; init; } = 24;
    /// Metres a second, each second.
    public float acceleration { get; init; } = .8f;
    public float braking { get; init; } = 1.2f;
    public bool followSlope { get; init; } = true;

    [Reading] public int index { get; private set; } = -1;
    [Reading] public float stepTime { get; private set; }
    [Reading] public float travelled { get; private set; }
    [Reading] public float speed { get; private set; }
    [Reading] public float effort { get; private set; }
    [Reading] public bool moving { get; private set; }
    [Reading] public string Doing => index >= 0 ? steps[index].name : "";

    Vector2 half;
    Thing Site => Thing.Parent!;
    Vector3 Ahead => Turns.Unit(Vector3.Transform(Vector3.UnitZ, Thing.Rotation) with { Y = 0 });
    protected override ModelView? Body => Thing.Get<ModelView>();

    [Command(Label = "Show the route")]
    public void ShowRoute() => Site.Add(new Thing("Route", new Guides(pen =>
    {
        var stops = steps.Where(step => step.target != null).Select(step => (step.reverse, Marker: markers[step.target!])).ToArray();
        var way = new CurvedPath();
        for (int i = 0; i < stops.Length; i++)
        {
            // Each stop is reached from the one before it, and the first from the last, which
            // closes the round: of four stops, stop 0 comes from (0 + 3) % 4 = 3.
            var (from, to) = (stops[(i + stops.Length - 1) % stops.Length].Marker, stops[i]);
            way.Build(from.At, from.Ahead, to.Marker.At, to.Marker.Ahead, to.reverse);
            for (float at = 0; at < way.Length; at += 1) pen.Line(Site.ToWorld(way.At(at)), Site.ToWorld(way.At(at + 1)), guide);
        }
        if (busyZone is { } busy) pen.Ball(Site.ToWorld(busy), busyRadius, guide);
    })));

    protected override void OnStart()
    {
        if (steps.Count == 0)
        {
            Enabled = false;
            return;
        }
        Vector3 front = rig.Skeleton["Wheel_FL"].World, back = rig.Skeleton["Wheel_RR"].World;
        // One diagonal pair of wheels gives both measures: half the wheelbase along Z and half the
        // track along X, in the order that RollingGround.Slope wants.
        half = new Vector2(front.Z - back.Z, back.X - front.X) / 2;
        load.SetLoad(false);
        sounds.Begin();
        Begin(null);
    }

    protected override void BeginElsewhere(Vector3 rig) { if (began) Begin(rig); }

    /// Where its round ends, so that the round closes; or elsewhere on it when somebody is there, or about to come.
    void Begin(Vector3? awaited)
    {
        int last = steps.Count - 1;
        while (last > 0 && steps[last].target == null) last--;
        // Searches backwards for the last marker that is free. If none is, it stays with the last
        // step that has a target; if no step has one, the machine stays where it was put.
        for (int k = last; k >= 0; k--)
            if (steps[k].target is { } name && IsFree(Site.ToWorld(markers[name].At)))
            {
                last = k;
                break;
            }
        if (steps[last].target is { } start) (Thing.Position, Thing.Rotation) = (markers[start].At, Turns.Looking(markers[start].Ahead));
        // Say the steps are to heap, scoop, back off, to truck, dump. Last is 3, end becomes 4,
        // the arms take the pose after dumping, and step 0 follows. With somebody at the truck,
        // last and end are 2 and it goes on with step 3.
        int end = last;
        while (end + 1 < steps.Count && steps[end + 1].target == null) end++; // what it does there is done
        (rig.armAngle, rig.bucketAngle, rig.bendAngle) = (steps[end].armAngle, steps[end].bucketAngle, 0);
        groundY = RollingGround.Under(Site, Thing.Position, Thing.Position.Y);
        Thing.Position = Thing.Position with { Y = groundY };
        StartStep((end + 1) % steps.Count);
        began = true;

        // For an awaited rig the marker must also be more than 12 m from where that will be.
        bool IsFree(Vector3 place) => !IsAnyoneIn(place, clearance) && (awaited is not { } one || Vector3.Distance(place, one) > rigRoom);
    }

    void StartStep(int step)
    {
        (index, stepTime, travelled) = (step, 0, 0);
        load.Begin();
        (armFrom, bucketFrom) = (rig.armAngle, rig.bucketAngle);
        // A target within 5 cm counts as reached: there is no path to build, and the step is
        // treated as a stand.
        moving = steps[step].target is { } name && Away(markers[name].At) > .05f;
        // Starts from where the machine really stands and looks, not from the previous marker, so
        // it does not jump between steps.
        if (moving) length = path.Build(Thing.Position, Ahead, markers[steps[step].target!].At, markers[steps[step].target!].Ahead, steps[step].reverse);
        else speed = 0;
    }

    float Away(Vector3 at) => ((at - Thing.Position) with { Y = 0 }).Length();

    protected override void Tick(float dt)
    {
        var step = steps[index];
        // Progress goes by metres when driving and by seconds when standing. A stand without
        // duration gives 1 at once, so the arms take their pose in a single Tick.
        float p = moving ? Drive(step, dt) : Stand(step, dt);
        tyreDust.Update(dt, moving ? speed : 0, IsRaining);
        float q = Math.Clamp(p, 0, 1), e = Ease.Smooth(q);
        var before = (rig.armAngle, rig.bucketAngle);
        (rig.armAngle, rig.bucketAngle) = (float.Lerp(armFrom, step.armAngle, e), float.Lerp(bucketFrom, step.bucketAngle, e));
        if (step.action == StepAction.Scoop)
        {
            load.Dig(e, near);
            load.Scoop(e, .35f);
        }
        else if (step.action == StepAction.Dump) load.Dump(e, near, blocked);

        const float full = 40; // degrees a second
        // Share of the step's speed plus the arms' movement: 10 degrees a second of arm and 20 of
        // bucket add 30 / 40 = .75. Dividing by dt relies on WorkMachine calling Tick only with a
        // step above zero.
        float target = (moving ? speed / Math.Max(step.speed, .1f) : 0) + (Math.Abs(rig.armAngle - before.armAngle) + Math.Abs(rig.bucketAngle - before.bucketAngle)) / dt / full;
        effort = Approach.Steadily(effort, Math.Clamp(target, 0, 1), 1.5f * dt);
        sounds.Play(effort);
        sounds.Beep(moving && step.reverse && speed > warns);

        // A drive ends when it is within 1 cm and slower than crawls; for both kinds of step,
        // duration is the least time they take.
        if (moving && (travelled < length - arrived || speed >= crawls) || stepTime < step.duration) return;
        int next = (index + 1) % steps.Count;
        // While the zone is busy the index stays, and the finished step is run again each Tick
        // with its progress at 1.
        if (!steps[next].waitIfBusy || !Busy()) StartStep(next);
    }

    float Stand(Step step, float dt)
    {
        // The clock stands still while blocked, so scooping and dumping halt halfway and go on
        // later.
        if (!blocked) stepTime += dt;
        return step.duration > 0 ? stepTime / step.duration : 1;
    }

    float Drive(Step step, float dt)
    {
        // The speed from which braking still suffices: 1 m left at 1.2 gives 1.55 + .05 m/s. The
        // .05 brings it to the very end and has to stay below crawls, or Tick would never see the
        // drive as finished.
        float wanted = blocked ? 0 : Math.Min(step.speed, MathF.Sqrt(Math.Max(length - travelled, 0) * 2 * braking) + .05f);
        // Blocked, it brakes at 3.6 m/s²: from 2.5 m/s it stands after .7 seconds.
        speed = Approach.Steadily(speed, wanted, dt * (wanted >= speed ? acceleration : blocked ? 3 * braking : braking));
        travelled = Math.Min(travelled + speed * dt, length);
        if (!blocked) stepTime += dt;
        Place(step.reverse, dt);
        return length > 0 ? travelled / length : 1;
    }

    /// Its hinge and both axles keep to the path.
    void Place(bool reverse, float dt)
    {
        // In reverse the rear axle leads, so it lies further along the path and the sign changes;
        // ahead still points to the front of the machine. Near the ends both axles ask for points
        // before 0 or beyond length.
        float way = reverse ? -axle : axle;
        var at = path.At(travelled);
        Vector3 ahead = Turns.Unit((at - path.At(travelled - way)) with { Y = 0 }), front = Turns.Unit((path.At(travelled + way) - at) with { Y = 0 });
        rig.bendAngle = float.Lerp(rig.bendAngle, Turns.Signed(ahead, front, Vector3.UnitY), Approach.Share(12, dt));
        float height = RollingGround.Under(Site, at, groundY);
        var turn = Turns.Looking(ahead);
        // Without followSlope it stays level and takes only the height under its hinge.
        if (followSlope) (height, turn) = RollingGround.Slope(Site, at, ahead, half, groundY);
        groundY += Approach.Share(8, dt) * (height - groundY);
        (Thing.Position, Thing.Rotation) = (at with { Y = groundY }, Quaternion.Slerp(Thing.Rotation, turn, Approach.Share(12, dt)));
    }

    protected override bool Blocked()
    {
        if (!began) return false;
        // Levelled, so that the box does not dip into the ground or rise from it on a slope.
        var level = Turns.Looking(Thing.Forward with { Y = 0 });
        var dir = Vector3.Transform(moving && steps[index].reverse ? -Vector3.UnitZ : Vector3.UnitZ, level);
        var middle = Thing.WorldPosition + Vector3.UnitY * eye;
        // With a clearance of 6 the box is 8 m wide and reaches from 2.5 m behind the middle to
        // 14.5 m ahead, in the direction of travel. The ball of 7.9 m then covers the sides and
        // the back.
        return IsAnyoneIn(middle + dir * (clearance * .5f + 3), new Vector3(clearance * .3f + 2.2f, 2.5f, clearance * .5f + 5.5f) * 2, level)
            || IsAnyoneIn(middle, clearance * .4f + 5.5f);
    }

    bool Busy() => busyZone is { } zone && IsAnyoneIn(Site.ToWorld(zone), busyRadius);

    protected override void Sleep(bool on)
    {
        // On waking, the rig's OnEnabled takes the position afresh, so its wheels do not roll for
        // any shift meanwhile.
        rig.Enabled = !on;
        sounds.Sleep(on);
        if (!on) return;
        // Load and tyres would go on giving off dust, as no Tick comes to stop them.
        load.Emit(false);
        tyreDust.Update(0, 0, false, now: true);
    }
}
