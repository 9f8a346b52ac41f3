using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Two tongs that take log after log off a stack and lay them onto another one. When all are there they rest; once nobody looks,
/// the next load waits.
public sealed class GrappleHeadCycle(Skeleton skeleton) : MachineHeadCycle
{
    public enum State { Holding, Opening, Done, Closing, Carry }

    const float quickest = .05f, drop = .22f, thick = .22f, chain = .8f; // seconds, metres, metres a second
    static readonly Quaternion halfTurn = Turns.Of(0, 180);
    readonly List<Tong> tongs = [];
    StemPiece[] logs = [];
    (Vector3 At, Quaternion Turn)[] taken = [], laid = [];
    Bone? frame;
    Vector3 logLocalPos;
    float timer;
    bool isTurnedRound;

    public required Func<Thing> newLog { get; init; }
    public required LogStack from { get; init; }
    public required LogStack to { get; init; }
    public SoundSource? dropSound { get => field.IfAlive; init; }
    /// How far each tong swings out, in degrees.
    [Setting(0, 60)] public float openAngle { get; init; } = 30;
    public float openTime { get; init; } = .8f;
    public float closeTime { get; init; } = .9f;
    /// Open, before it goes for the next one.
    public float releasePause { get; init; } = .4f;
    /// Seconds until a feed has drawn a log into the house of the saws.
    public float hideAfter { get; init; } = 9.4f;

    [Reading] public State state { get; private set; }
    /// 0 closed, 1 open.
    [Reading] public float open01 { get; private set; }
    /// The log that it handles, by its number from the first one.
    [Reading] public int next { get; private set; }
    public override bool Ready => frame != null;
    public override bool WorkDone => state == State.Done && next < logs.Length;

    protected override void OnStart() { if (!IsDriven) Enabled = false; }

    public override bool Init(Bone? headFrame, bool drivenByMachine)
    {
        if (frame != null) return true;
        if (headFrame == null || !skeleton.Has("U9_Grapple_TongL", "U9_Grapple_TongR", "U9_Grapple_Log")) return false;
        frame = headFrame;
        logLocalPos = skeleton["U9_Grapple_Log"].RestAt - headFrame.RestAt;
        skeleton["U9_Grapple_Log"].IsHidden = true; // those on objects of their own take its place
        Bone left = skeleton["U9_Grapple_TongL"], right = skeleton["U9_Grapple_TongR"];
        var axis = Turns.Unit(Vector3.Cross(right.RestAt - left.RestAt, Vector3.UnitY));
        foreach (var (tong, side) in (ReadOnlySpan<(Bone, string)>)[(left, "L"), (right, "R")])
            tongs.Add(new(tong, skeleton.Find("U9_Grapple_Cyl" + side), skeleton.Find("U9_Grapple_Rod" + side), axis, (left.RestAt + right.RestAt) / 2));
        int many = to.IsFeed ? from.Count : Math.Min(from.Count, to.Count);
        // the uppermost go first
        taken = [.. Enumerable.Range(0, many).Select(i => Place(from, from.Count - 1 - i))];
        laid = [.. Enumerable.Range(0, many).Select(i => Place(to, to.IsFeed ? 0 : i))];
        logs = [.. Enumerable.Range(0, many).Select(i => new StemPiece(newLog(), i))];
        Begin();
        state = State.Opening;
        return true;
    }

    /// In the machine's own space.
    (Vector3, Quaternion) Place(LogStack stack, int log)
    {
        var (site, turn) = (Thing.Parent!, Turns.Of(0, stack.At.Z));
        var middle = Worksites.At(stack.At);
        middle.Y = RollingGround.Under(site, middle, Thing.Position.Y);
        return (Thing.ToLocal(site.ToWorld(middle + Vector3.Transform(stack.Place(log), turn))), Quaternion.Conjugate(Thing.Rotation) * turn);
    }

    void Begin()
    {
        next = 0;
        foreach (var log in logs)
        {
            log.Show();
            log.Lay(taken[log.Index]);
        }
    }

    public override (Vector3 Pin, float Turn)? Next(bool isTaking)
    {
        if (next >= logs.Length) return null;
        var (at, turn) = isTaking ? taken[next] : laid[next];
        return (at - logLocalPos + Vector3.UnitY * (isTaking ? 0 : drop), Turns.Angles(turn).Y);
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
        else if (state == State.Done && next == logs.Length && Thing.Get<ModelView>() is not { IsSeen: true }) Begin();
        if (state is State.Closing or State.Carry) Hold();
        foreach (var log in logs)
        {
            bool isFed = to.IsFeed && log.Index < next;
            if (log.Fall(dt, thick, isFed ? hideAfter : null, isFed ? Vector3.Transform(Vector3.UnitZ * chain, laid[log.Index].Turn) : default)) dropSound?.Play();
        }
        float angle = openAngle * Ease.Smooth(open01);
        foreach (var tong in tongs) tong.Pose(angle);
    }

    /// The tongs draw it up to them as they close.
    void Hold()
    {
        var (at, turn) = taken[next];
        logs[next].Put(Vector3.Lerp(frame!.World + frame.Out(logLocalPos), at, open01), Quaternion.Slerp(isTurnedRound ? frame.WorldTurn * halfTurn : frame.WorldTurn, turn, open01));
    }

    /// Either end of a log may be ahead.
    static bool IsOtherWayRound(Quaternion one, Quaternion other) => Math.Abs(Quaternion.Dot(one, other)) < .7f;

    public override void Grip()
    {
        if (state != State.Done) return;
        (timer, state, isTurnedRound) = (0, State.Closing, IsOtherWayRound(frame!.WorldTurn, taken[next].Turn));
        logs[next].Hold();
    }

    public override void StartWork()
    {
        if (state is not (State.Closing or State.Carry)) return;
        var (at, turn) = laid[next];
        logs[next].Release((at, IsOtherWayRound(logs[next].Thing!.Rotation, turn) ? turn * halfTurn : turn));
        (state, timer) = (State.Opening, 0);
        next++;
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
