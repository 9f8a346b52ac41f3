/*
 * Moves a tractor along parallel lanes and uncovers the ploughed patches behind it. Tick steers by
 * the work state: in a lane or a loop Drive adds the way and places the tractor, and at a lane's
 * or the field's end a wait runs down until GoOn picks what follows. BeginLane and GoOn set
 * travelled and length for the stretch ahead, and Drive ends that stretch when the two meet.
 * StartFarming checks the set-up first, because the later steps read the tractor and both points
 * without asking again.
 */
namespace Roadmirth.Game.Props;

/// Ploughs a field lane by lane. Beyond its end the plough comes up, and the tractor drives a loop into the next lane. A whole
/// field is bare again when nobody sees it.
public sealed class FieldFarmingAnimator : WorkMachine
{
    enum Work { Resting, Lane, Loop, LaneEnd, FieldEnd }

    const float high = 1.5f, room = 4, lowered = -2, lifted = 17, lifts = 1.5f, pulls = .7f; // m, m, degrees, degrees, s
    static readonly string[] wheelNames = ["Wheel_FL", "Wheel_FR", "Wheel_RL", "Wheel_RR"];
    /// <summary>
    /// The shift from lane to lane, the place where the loop begins, and the lane's beginning with
    /// its level unit heading, all in the site's space.
    /// </summary>
    Vector3 offset, entry, from, ahead;
    Vector2 half = new(1.3f, .9f);
    float travelled, length, wait, groundY, speed, rolled, plough = lifted;
    HeadlandTurn turn = null!;
    Work work;

    /// Without one: the object itself.
    public Thing? tractor { get => field.IfAlive; set; }
    /// Where lane 0 begins and ends, at the site.
    public Vector3? startPoint { get; init; }
    public Vector3? endPoint { get; init; }
    [Setting(0, 200)] public int laneCount { get; init; } = 6;
    [Setting(0, 20)] public float laneSpacing { get; init; } = 2.5f;
    public Vector3 laneOffsetDirection { get; init; } = Vector3.UnitX;
    [Setting(0, 20)] public float moveSpeed { get; init; } = 3;
    /// Metres, on its way into the next lane.
    public float turnRadius { get; init; } = 5.5f;
    public float waitAtLaneEnd { get; init; } = .4f;
    public float waitAfterFieldComplete { get; init; } = 2;
    public bool loop { get; init; } = true;
    public bool startOnEnable { get; init; } = true;
    public bool resetPloughVisualsOnStart { get; init; } = true;
    [Setting(.01, 10)] public float ploughRevealSpeed { get; init; } = 1;
    /// Metres from the tractor's middle back to where the earth is turned.
    public float ploughBehind { get; init; } = 4.6f;
    public IReadOnlyList<PloughLaneVisual> ploughLanes { get; init; } = [];
    public MachineSounds sounds { get; init; } = new();
    public RollingDust dust { get; init; } = new();

    [Reading] public int lane { get; private set; }
    /// The share of the lane that is ploughed.
    [Reading] public float progress { get; private set; }
    [Reading] public bool IsTurning => work == Work.Loop;

    Thing Site => tractor!.Parent!;
    protected override ModelView? Body => tractor?.Get<ModelView>();
    /// <summary>
    /// Until OnCreated has filled in the tractor, or once it is gone, the object's own place
    /// serves.
    /// </summary>
    protected override Vector3 Middle => tractor?.WorldPosition ?? Thing.WorldPosition;

    protected override void OnCreated()
    {
        tractor ??= Thing;
        // The direction is brought to length 1, so laneSpacing alone sets the metres: (0, 0, 2)
        // with 2.5 gives (0, 0, 2.5). One that is nearly zero becomes X.
        offset = (laneOffsetDirection.LengthSquared() > .001f ? Vector3.Normalize(laneOffsetDirection) : Vector3.UnitX) * laneSpacing;
        turn = new(turnRadius);
        foreach (var one in ploughLanes) foreach (var patch in one.patches) patch.CacheScale();
    }

    /// <summary>
    /// Each time it is enabled, work begins again at lane 0.
    /// </summary>
    protected override void OnEnabled() { if (startOnEnable) StartFarming(); }
    protected override void OnDisabled() => StopFarming();

    [Command(Label = "Start Farming")]
    public void StartFarming()
    {
        // Stopping comes first, so a set-up that fails the check leaves the machine at rest.
        StopFarming();
        if (!CanRun()) return;
        if (resetPloughVisualsOnStart) ResetPloughVisuals();
        sounds.Begin();
        groundY = startPoint!.Value.Y;
        // This sets from and ahead, which the next line needs for the tractor's place.
        BeginLane(0);
        (tractor!.Position, tractor.Rotation) = (from, Turns.Looking(ahead));
    }

    /// The tractor stays where it is.
    [Command(Label = "Stop Farming")]
    public void StopFarming() => (work, speed) = (Work.Resting, 0);

    [Command(Label = "Reset Plough Visuals")]
    public void ResetPloughVisuals()
    {
        foreach (var one in ploughLanes) foreach (var patch in one.patches) patch.Hide();
    }

    /// As if it had been at work for a while.
    [Command(Label = "Half the field")]
    public void SkipHalf()
    {
        StartFarming();
        if (work == Work.Resting) return;
        // Of 6 lanes, 0 to 2 are shown as ploughed, and the Drive below puts the tractor at the
        // end of lane 2. A single lane skips this loop, and Drive takes it to its end.
        for (int done = 0; done < laneCount / 2; done++)
        {
            BeginLane(done);
            SetLaneProgress(1);
        }
        Drive(length);
    }

    protected override void BeginElsewhere(Vector3 rig) => SkipHalf();

    bool CanRun()
    {
        var missing = tractor == null ? "Tractor target is missing." : startPoint == null || endPoint == null ? "StartPoint or EndPoint is missing."
            : laneCount <= 0 ? "LaneCount must be greater than 0." : null;
        if (missing != null) Game.Log.Error($"[FieldFarmingAnimator] {missing}");
        return missing == null;
    }

    (Vector3 From, Vector3 To) Ends(int number)
    {
        var (start, end) = (startPoint!.Value + offset * number, endPoint!.Value + offset * number);
        // Odd lanes run backwards. With points at z = 0 and 50 and an offset of 2.5 along X, lane
        // 1 goes from (2.5, 50) to (2.5, 0) in X and Z.
        return number % 2 == 0 ? (start, end) : (end, start);
    }

    void BeginLane(int number)
    {
        (lane, travelled, progress, work) = (number, 0, 0, Work.Lane);
        // The tractor goes ploughBehind too far so that the plough reaches the edge: a lane of 50
        // m takes 54.6 m of driving.
        var (start, end) = Ends(number);
        (from, ahead, length) = (start, Turns.Unit((end - start) with { Y = 0 }), ((end - start) with { Y = 0 }).Length() + ploughBehind);
        SetLaneProgress(0);
    }

    protected override void Tick(float dt)
    {
        if (work == Work.Resting) return;
        bool drives = work is Work.Lane or Work.Loop;
        // It brakes harder for somebody in the way than it gathers speed. At a lane's end the
        // tractor stands at once, as Drive isn't called, while this number runs down: from 3 to
        // 2.4 in .4 s, just the pace of a loop.
        speed = Approach.Steadily(speed, drives && !blocked ? moveSpeed * (work == Work.Loop ? .8f : 1) : 0, dt * (blocked ? 4 : 1.5f));
        plough = Approach.Steadily(plough, work == Work.Lane ? lowered : lifted, dt * (lifted - lowered) / lifts);
        Body?.Pose("Plough", plough * Deg);
        // The wait runs on even while the way is blocked.
        if (drives) Drive(speed * dt);
        else if ((wait -= dt) <= 0) GoOn();
        // The lower bound keeps a moveSpeed of 0 from dividing by zero.
        float share = speed / Math.Max(moveSpeed, .1f);
        sounds.Play(1 - .3f * share, work == Work.Lane ? .95f + .15f * share : 1, work == Work.Lane ? pulls * share : 0, 1);
        dust.Update(dt, work == Work.Lane ? speed : 0, IsRaining);
    }

    void Drive(float way)
    {
        travelled = Math.Min(travelled + way, length);
        if (work == Work.Lane)
        {
            Place(from + ahead * travelled, ahead);
            // Counts the plough's way, not the tractor's: 29.6 m into a drive of 54.6 gives 25 /
            // 50 = .5, and the first 4.6 m give 0. A reveal speed of 2 would show the whole lane
            // by then.
            SetLaneProgress(Math.Clamp((travelled - ploughBehind) / Math.Max(length - ploughBehind, .01f) * ploughRevealSpeed, 0, 1));
        }
        else
        {
            // The loop is built in a frame of its own, so its points are turned to the lane's
            // heading and set down at entry.
            var (at, turned) = turn.At(travelled);
            var heading = Turns.Looking(ahead);
            Place(entry + Vector3.Transform(at, heading), Vector3.Transform(ahead, Turns.Of(0, turned)));
        }
        RotateWheels(way);
        if (travelled < length) return;
        if (work == Work.Lane) (work, wait) = (Work.LaneEnd, waitAtLaneEnd);
        else BeginLane(lane + 1);
    }

    void GoOn()
    {
        if (work == Work.LaneEnd && lane + 1 < laneCount)
        {
            // a loop beyond the field, and back to its edge
            entry = from + ahead * length;
            // The sign tells the side of the next lane. Heading along Z with an offset of 2.5
            // along X gives 2.5; on the way back the same offset gives -2.5, so the loops
            // alternate.
            turn.Build(Vector3.Dot(offset, Vector3.Cross(Vector3.UnitY, ahead)));
            (travelled, length, work) = (0, turn.Length + ploughBehind, Work.Loop);
        }
        else if (work == Work.LaneEnd) (work, wait) = loop ? (Work.FieldEnd, waitAfterFieldComplete) : (Work.Resting, 0);
        else if (!IsWatched)
        {
            // Only the field's end leads here. The wait stays at or below zero, so each tick asks
            // again until nobody sees the tractor or a patch, and the jump to lane 0 goes
            // unnoticed.
            if (resetPloughVisualsOnStart) ResetPloughVisuals();
            BeginLane(0);
        }
    }

    bool IsWatched
    {
        get
        {
            if (Body is { IsSeen: true }) return true;
            foreach (var one in ploughLanes) foreach (var patch in one.patches) if (patch.visual?.Get<ModelView>() is { IsSeen: true }) return true;
            return false;
        }
    }

    void Place(Vector3 at, Vector3 heading)
    {
        // The height found here goes into the next call, so groundY has to follow the tractor.
        var (height, slope) = RollingGround.Slope(Site, at, heading, half, groundY);
        groundY = height;
        (tractor!.Position, tractor.Rotation) = (at with { Y = height }, slope);
    }

    /// Front and rear wheels differ: each rolls by its own radius.
    void RotateWheels(float distance)
    {
        // The height of a wheel's pivot serves as its radius: at .5 m, one metre turns it by 2
        // radians. Missing joints and pivots at or below .001 are passed over, which also avoids a
        // division by zero.
        if (Body is not { } view) return;
        rolled += distance;
        foreach (var name in wheelNames)
            if (view.Model.Joint(name) is >= 0 and var joint && view.Model.Joints[joint].Pivot.Y is > .001f and var radius)
                view.Poses[joint] = Matrix4x4.CreateRotationX(Cycle.Wrap(rolled / radius, MathF.Tau)) * Matrix4x4.CreateTranslation(view.Model.Joints[joint].Pivot);
    }

    void SetLaneProgress(float share)
    {
        progress = share;
        foreach (var one in ploughLanes) if (one.laneIndex == lane) foreach (var patch in one.patches) patch.Show(share);
    }

    protected override bool Blocked()
    {
        if (tractor is not { } rig) return false;
        var middle = rig.WorldPosition + Vector3.UnitY * high;
        // The first box has its middle 4 / 2 + 3 = 5 m ahead and the same half length, so it
        // covers 0 to 10 m ahead. The second goes from 2.5 m ahead to 5.5 m behind.
        return IsAnyoneIn(middle + rig.Forward * (room / 2 + 3), new Vector3(1.6f, high, room / 2 + 3) * 2, rig.WorldRotation)
            || IsAnyoneIn(middle - rig.Forward * 1.5f, new Vector3(1.6f, high, 4) * 2, rig.WorldRotation);
    }

    protected override void Sleep(bool on)
    {
        sounds.Sleep(on);
        if (on) dust.Update(0, 0, false, now: true);
    }
}
