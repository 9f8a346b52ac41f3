using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// A forestry machine: its arm goes to and fro between the place where its head works and the place where the loads lie.
[Order(100)] // after the arm was posed
public sealed class ProcessorMachineCycle : WorkMachine
{
    public enum State { Processing, Moving, Gripping }

    /// Degrees.
    public readonly record struct ArmPose(float swing, float boom, float stick)
    {
        /// Its head hangs there.
        public static ArmPose To(Vector3 pin)
        {
            var (boom, stick) = Arm.To(new Vector2(pin.X, pin.Z).Length(), pin.Y);
            return new(MathF.Atan2(pin.X, pin.Z) / Deg, boom, stick);
        }
    }

    const float quickest = .01f, headRoom = 1.5f, centreHeight = 1.5f; // seconds, metres
    static readonly Color guide = new(0xFFC04A);
    float legTime, tickDt;
    bool ready;
    Bone? head;

    public required ExcavatorRig rig { get => field; init; }
    public required MachineHeadCycle cycle { get => field; init; }
    public MachineSounds sounds { get; init; } = new();
    public HeadSway sway { get; init; } = new();
    public ArmPose process { get; set; }
    public ArmPose pick { get; set; }
    /// Degrees by which the boom is higher while it swings.
    public float lift { get; init; } = 18;
    /// How the head is turned against the machine, in degrees.
    public float processHeadRotation { get; set; }
    public float pickHeadRotation { get; set; }
    /// Seconds.
    public float liftTime { get; init; } = 1.3f;
    public float swingTime { get; init; } = 3.4f;
    public float lowerTime { get; init; } = 1.4f;
    public float gripTime { get; init; } = 1;
    /// It holds still while a vehicle is this close to the head or to the counterweight's circle.
    [Setting(0, 20)] public float clearance { get; init; } = 3;
    [Setting(0, 10)] public float tailRadius { get; init; } = 4.25f;

    [Reading] public State state { get; private set; }
    [Reading] public int leg { get; private set; }
    /// 0: the head is turned for its work, 1: for taking a load.
    [Reading] public float blend { get; private set; }

    protected override ModelView? Body => Thing.Get<ModelView>();
    protected override Vector3 Middle => head == null ? Thing.WorldPosition : Thing.ToWorld(head.World);

    public bool Drives(MachineHeadCycle head) => Enabled && rig is { Gone: false } && cycle == head;

    /// High up the head turns: below it would sweep away what lies there.
    (ArmPose From, ArmPose To, float Time, float Blend, float BlendTo) Way => leg switch
    {
        0 => (process, High(process), liftTime, 0, 0),
        1 => (High(process), High(pick), swingTime, 0, 1),
        2 => (High(pick), pick, lowerTime, 1, 1),
        3 => (pick, High(pick), liftTime, 1, 1),
        4 => (High(pick), High(process), swingTime, 1, 0),
        _ => (High(process), process, lowerTime, 0, 0),
    };

    ArmPose High(ArmPose pose) => pose with { boom = pose.boom + lift };

    [Command(Label = "Show the spots")]
    public void ShowSpots() => Thing.Add(new Guides(pen =>
    {
        foreach (var (pose, name) in (ReadOnlySpan<(ArmPose, string)>)[(process, "process"), (pick, "pick")])
            pen.Text(Thing.ToWorld(Vector3.Transform(new(0, 1, 7), Turns.Of(0, pose.swing))), name, guide);
        pen.Ball(Thing.WorldPosition + Vector3.UnitY * centreHeight, tailRadius + clearance, guide);
    }));

    protected override void OnStart()
    {
        SetArm(process);
        rig.Settle();
        head = Hang(rig, processHeadRotation);
        if (head == null || !cycle.Init(head, true))
        {
            Enabled = false;
            return;
        }
        Aim(isTaking: false);
        SetArm(process);
        rig.Settle();
        sway.Begin(rig.Bucket!.World);
        sounds.Begin();
        ready = true;
    }

    /// The head at the end of the arm, turned against the machine by so many degrees.
    public static Bone? Hang(ExcavatorRig rig, float turned)
    {
        if (rig.Bucket is not { } bucket || rig.Skeleton.Find("Head") is not { } head) return null;
        (head.At, head.Turn) = (bucket.World, Turns.Of(0, turned));
        return head;
    }

    /// To the next load, or to where that belongs. A log may lie either way round: the head turns with the arm, and no farther than it must.
    void Aim(bool isTaking)
    {
        if (cycle.Next(isTaking) is not var (pin, turn)) return;
        var (pose, from, turned) = (ArmPose.To(pin), isTaking ? process : pick, isTaking ? processHeadRotation : pickHeadRotation);
        turn += 180 * MathF.Round((turned + Turns.Way(from.swing, pose.swing) / 2 - turn) / 180);
        if (isTaking) (pick, pickHeadRotation) = (pose, turn);
        else (process, processHeadRotation) = (pose, turn);
    }

    void SetArm(ArmPose pose) => (rig.swingAngle, rig.boomAngle, rig.stickAngle) = (pose.swing, pose.boom, pose.stick);

    protected override void Tick(float dt)
    {
        if (blocked) return;
        tickDt = dt;
        if (state == State.Processing && cycle.WorkDone)
        {
            (state, leg, legTime) = (State.Moving, 0, 0);
            Aim(isTaking: true);
        }
        else if (state == State.Gripping)
        {
            if ((legTime += dt) >= gripTime)
            {
                (state, leg, legTime) = (State.Moving, 3, 0);
                Aim(isTaking: false);
            }
        }
        else if (state == State.Moving) Move(dt);
        sounds.Play(state == State.Moving ? 1 : .35f);
    }

    void Move(float dt)
    {
        legTime += dt;
        var (from, to, time, blendFrom, blendTo) = Way;
        float t = Math.Clamp(legTime / Math.Max(time, quickest), 0, 1), e = Ease.Smooth(t);
        SetArm(new(from.swing + Turns.Way(from.swing, to.swing) * e, float.Lerp(from.boom, to.boom, e), float.Lerp(from.stick, to.stick, e)));
        blend = float.Lerp(blendFrom, blendTo, e);
        if (t < 1) return;
        legTime = 0;
        if (leg == 2)
        {
            state = State.Gripping;
            cycle.Grip();
        }
        else if (leg == 5)
        {
            state = State.Processing;
            cycle.StartWork();
        }
        else leg++;
    }

    protected override bool Blocked() =>
        head != null && IsAnyoneIn(Thing.ToWorld(head.World), clearance + headRoom)
        || IsAnyoneIn(Thing.WorldPosition + Vector3.UnitY * centreHeight, tailRadius + clearance);

    protected override void OnLateUpdate()
    {
        if (!ready || tickDt <= 0) return;
        float dt = tickDt;
        tickDt = 0;
        var pin = rig.Bucket!.World;
        var turned = Turns.Of(0, float.Lerp(processHeadRotation, pickHeadRotation, blend));
        (head!.At, head.Turn) = (pin, sway.Follow(pin, dt) * turned);
        cycle.Step(dt);
        rig.Skeleton.Show(Body!);
    }

    protected override void Sleep(bool on)
    {
        rig.Enabled = !on;
        sounds.Sleep(on);
    }
}
