/*
 * Leads an excavator's arm through a list of steps and begins again after the last one. StartStep
 * notes the angles that the arm has; Tick eases from those to the step's own, hands the same eased
 * share to BucketLoad for digging, scooping or dumping, and gets the effort for the sounds from
 * how fast the angles changed. OnStart has to pose the rig before it calls StartStep, since the
 * first step sets out from that pose. While the way is blocked the step's clock stands still, and
 * the arm with it.
 */
namespace Roadmirth.Game.Props;

/// Digs, swings and tips for as long as somebody is about: the same steps over and over.
public sealed class ExcavatorWorkCycle : WorkMachine
{
    public enum StepAction { None, Dig, Scoop, Dump }

    /// Where the arm is at the end of the step, in degrees, and the seconds for the way there.
    public sealed record Step(string name, float duration = 1.5f, float swing = 0, bool useDumpSwing = false, float boom = 0, float stick = 0, float bucket = 0, StepAction action = StepAction.None);

    const float slack = 1, centreHeight = 1.5f; // metres
    static readonly Color guide = new(0xFFC04A);
    (float swing, float boom, float stick, float bucket) from;

    public required ExcavatorRig rig { get => field; init; }
    public required BucketLoad load { get; init; }
    public MachineSounds sounds { get; init; } = new();
    public IReadOnlyList<Step> steps { get; init; } = [];
    /// Where it tips, in degrees from straight ahead.
    [Setting(-180, 180)] public float dumpSwing { get; set; } = 80;
    /// It holds still while a vehicle is this close to the bucket or to the counterweight's circle.
    [Setting(0, 20)] public float clearance { get; init; } = 3;
    [Setting(0, 10)] public float tailRadius { get; init; } = 4.25f;

    [Reading] public int index { get; private set; }
    [Reading] public float stepTime { get; private set; }
    [Reading] public float effort { get; private set; }
    [Reading] public string Doing => steps.Count > 0 ? steps[index].name : "";

    protected override ModelView? Body => Thing.Get<ModelView>();

    [Command(Label = "Show the reach")]
    public void ShowReach() => Thing.Add(new Guides(pen =>
    {
        var middle = Thing.WorldPosition;
        foreach (var (angle, reach) in (ReadOnlySpan<(float, float)>)[(0, 8), (dumpSwing, 8)])
            pen.Line(middle, Thing.ToWorld(Vector3.Transform(Vector3.UnitZ * reach, Turns.Of(0, angle))), guide);
        pen.Ball(middle + Vector3.UnitY * centreHeight, tailRadius + clearance, guide);
    }));

    protected override void OnStart()
    {
        // Without steps, Tick would index an empty list and take a remainder by zero.
        if (steps.Count == 0)
        {
            Enabled = false;
            return;
        }
        // Later rounds set out from the last step's pose, so the first one does too.
        var last = steps[^1];
        (rig.swingAngle, rig.boomAngle, rig.stickAngle, rig.bucketAngle) = (SwingOf(last), last.boom, last.stick, last.bucket);
        load.SetLoad(false);
        sounds.Begin();
        StartStep(0);
    }

    float SwingOf(Step step) => step.useDumpSwing ? dumpSwing : step.swing;

    void StartStep(int step)
    {
        (index, stepTime) = (step, 0);
        // This also clears the load's dust flag, so a step raises dust once at most.
        load.Begin();
        from = (rig.swingAngle, rig.boomAngle, rig.stickAngle, rig.bucketAngle);
    }

    protected override void Tick(float dt)
    {
        var step = steps[index];
        if (!blocked) stepTime += dt;
        // A step without a duration is over in one tick, even while blocked.
        float p = step.duration > 0 ? Math.Clamp(stepTime / step.duration, 0, 1) : 1, e = Ease.Smooth(p);
        var before = (rig.swingAngle, rig.boomAngle, rig.stickAngle, rig.bucketAngle);
        rig.swingAngle = from.swing + Turns.Way(from.swing, SwingOf(step)) * e;
        rig.boomAngle = float.Lerp(from.boom, step.boom, e);
        rig.stickAngle = float.Lerp(from.stick, step.stick, e);
        rig.bucketAngle = float.Lerp(from.bucket, step.bucket, e);
        // The load appears once e passes .5 and then grows: at e = .75 its size is .4 + .6 * .25 /
        // .5 = .7.
        if (step.action == StepAction.Dig) load.Dig(e, near);
        else if (step.action == StepAction.Scoop) load.Scoop(e, .5f);
        else if (step.action == StepAction.Dump) load.Dump(e, near, blocked);

        const float full = 35; // degrees a second
        // A swing counts for .6 of its degrees. If just the boom moves, by .35 degrees in .02 s,
        // that is 17.5 a second, so the effort heads for .5.
        float moved = .6f * Math.Abs(Turns.Way(before.swingAngle, rig.swingAngle)) + Math.Abs(rig.boomAngle - before.boomAngle)
            + Math.Abs(rig.stickAngle - before.stickAngle) + Math.Abs(rig.bucketAngle - before.bucketAngle);
        effort = Approach.Steadily(effort, Math.Clamp(moved / dt / full, 0, 1), 1.5f * dt);
        sounds.Play(effort);
        if (p >= 1) StartStep((index + 1) % steps.Count);
    }

    /// <summary>
    /// With the defaults the bucket keeps 3 + 1 = 4 m free and the counterweight 4.25 + 3 = 7.25 m.
    /// Until the rig has found its parts Bucket is null, and only the second test counts.
    /// </summary>
    protected override bool Blocked() =>
        rig.Bucket is { } bucket && IsAnyoneIn(Thing.ToWorld(bucket.World), clearance + slack)
        || IsAnyoneIn(Thing.WorldPosition + Vector3.UnitY * centreHeight, tailRadius + clearance);

    protected override void Sleep(bool on)
    {
        rig.Enabled = !on;
        sounds.Sleep(on);
        if (on) load.Emit(false);
    }
}
