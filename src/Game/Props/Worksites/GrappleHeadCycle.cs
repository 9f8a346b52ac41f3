using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Two tongs that take a log, carry it and lay it down.
public sealed class GrappleHeadCycle(Skeleton skeleton) : MachineHeadCycle
{
    public enum State { Holding, Opening, Done, Closing, Carry }

    const float quickest = .05f; // seconds
    readonly List<Tong> tongs = [];
    Bone? frame;
    Vector3 logLocalPos;
    float timer, hideTimer;
    bool held;

    /// In the tongs from the grip until it is laid down. It stands in the machine's own space, so that it stays where it was left.
    public required Thing log { get => field; init; }
    /// How far each tong swings out, in degrees.
    [Setting(0, 60)] public float openAngle { get; init; } = 30;
    public float openTime { get; init; } = .8f;
    public float closeTime { get; init; } = .9f;
    /// Open, before it goes for the next one.
    public float releasePause { get; init; } = .4f;
    /// A log that was laid down is gone after these seconds.
    public float hideAfter { get; init; } = 2;

    [Reading] public State state { get; private set; }
    /// 0 closed, 1 open.
    [Reading] public float open01 { get; private set; }
    public override bool Ready => frame != null;
    public override bool WorkDone => state == State.Done;

    protected override void OnStart() { if (!IsDriven) Enabled = false; }

    public override bool Init(Bone? headFrame, bool drivenByMachine)
    {
        if (frame != null) return true;
        if (headFrame == null || !skeleton.Has("U9_Grapple_TongL", "U9_Grapple_TongR", "U9_Grapple_Log")) return false;
        frame = headFrame;
        logLocalPos = skeleton["U9_Grapple_Log"].RestAt - headFrame.RestAt;
        skeleton["U9_Grapple_Log"].IsHidden = true; // the one on its own object takes its place
        Bone left = skeleton["U9_Grapple_TongL"], right = skeleton["U9_Grapple_TongR"];
        var axis = Turns.Unit(Vector3.Cross(right.RestAt - left.RestAt, Vector3.UnitY));
        foreach (var (tong, side) in (ReadOnlySpan<(Bone, string)>)[(left, "L"), (right, "R")])
            tongs.Add(new(tong, skeleton.Find("U9_Grapple_Cyl" + side), skeleton.Find("U9_Grapple_Rod" + side), axis, (left.RestAt + right.RestAt) / 2));
        state = State.Opening;
        return true;
    }

    public override void Step(float dt)
    {
        if (dt <= 0 || frame == null) return;
        timer += dt;
        if (state == State.Closing)
        {
            open01 = Math.Max(0, open01 - dt / Math.Max(closeTime, quickest));
            if (open01 <= 0) state = State.Carry;
        }
        else if (state == State.Opening)
        {
            open01 = Math.Min(1, open01 + dt / Math.Max(openTime, quickest));
            if (open01 >= 1 && timer >= openTime + releasePause) state = State.Done;
        }
        if (held) PlaceLog();
        else if (log.Active && (hideTimer += dt) >= hideAfter) log.Active = false;
        float angle = openAngle * open01 * open01 * (3 - 2 * open01);
        foreach (var tong in tongs) tong.Pose(angle);
    }

    void PlaceLog() => (log.Position, log.Rotation) = (frame!.World + frame.Out(logLocalPos), frame.WorldTurn);

    public override void Grip()
    {
        if (state != State.Done) return;
        (log.Active, held, timer, state) = (true, true, 0, State.Closing);
        PlaceLog();
    }

    public override void StartWork()
    {
        if (state is not (State.Closing or State.Carry)) return;
        (held, state, timer, hideTimer) = (false, State.Opening, 0, 0);
    }

    /// One half of the grapple, with its ram if there is one.
    sealed class Tong
    {
        readonly Bone blade;
        readonly Bone? barrel, rod;
        readonly Vector3 axis, pivot, foot, pin;
        readonly float sign;

        public Tong(Bone blade, Bone? barrel, Bone? rod, Vector3 axis, Vector3 middle)
        {
            (this.blade, this.axis, pivot) = (blade, axis, blade.At);
            // a positive angle swings it away from the other one: what hangs below the hinge goes outwards
            var below = -Vector3.UnitY;
            var outwards = (blade.RestAt - middle) with { Y = 0 };
            sign = Vector3.Dot(outwards, Vector3.Transform(below, Turns.About(axis, 10)) - below) < 0 ? -1 : 1;
            if (barrel?.Parent != blade.Parent || rod?.Parent != blade.Parent || barrel == null || rod == null) return;
            (this.barrel, this.rod, foot, pin) = (barrel, rod, barrel.At, rod.At);
        }

        public void Pose(float angle)
        {
            var turn = axis == Vector3.Zero ? Quaternion.Identity : Turns.About(axis, sign * angle);
            blade.Turn = turn;
            if (barrel == null || rod == null) return;
            // the ram keeps its foot and follows the pin on the tong
            rod.At = pivot + Vector3.Transform(pin - pivot, turn);
            barrel.Turn = rod.Turn = Turns.Between(pin - foot, rod.At - foot);
        }
    }
}
