/*
 * Keeps a road roller going through Forward, PauseB, Reverse and PauseA, round and round.
 * WorkMachine calls Tick and refreshes blocked; Drive then changes s, the metres from A, while
 * Leave ends a pause and chooses the next leg and lane. Place turns s into position, heading and
 * the bend of the front frame. Nothing else here moves the Thing, so code that sets leg or s
 * directly has to call Place afterwards, as OnStart and BeginElsewhere do.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Rolls from A to B and backs up again, one lane further each time, until the whole ground is firm. It moves the object that
/// it is on, within its site.
public sealed class RoadRollerShuttle(ModelView view) : WorkMachine
{
    public enum Leg { Forward, PauseB, Reverse, PauseA }

    const float warns = .02f, slips = 170, high = 1.5f, toughness = 4; // m/s, radians a second, m
    static readonly string[] rearWheels = ["Wheel_L", "Wheel_R"];
    readonly Skeleton skeleton = new(view.Model);
    readonly float drumR = Half(view.Model, "Drum", Roller.DrumRadius), wheelR = Half(view.Model, rearWheels[0], Roller.WheelRadius);
    float groundY, shakeT, wait;

    public Vector3 pointA { get; init; }
    public Vector3 pointB { get; init; }
    /// Metres to the right of the line from A to B; one for each run forward, out and back.
    public IReadOnlyList<float> lanes { get; init; } = [0];
    /// On this way from A it changes over to the next lane.
    [Setting(1, 60)] public float shiftLength { get; init; } = 22;
    [Setting(0, 5)] public float speed { get; init; } = 1.6f;
    public float acceleration { get; init; } = .35f;
    [Setting(0, 60)] public float pauseAtEnds { get; init; } = 3;
    public float groundLift { get; init; } = .04f;
    public float drumShake { get; init; } = .006f;
    /// Free metres that it wants ahead.
    [Setting(0, 20)] public float clearance { get; init; } = 4;
    public MachineSounds sounds { get; init; } = new();
    public RollingDust dust { get; init; } = new();

    [Reading] public Leg leg { get; private set; } = Leg.PauseA;
    [Reading] public int lane { get; private set; }
    /// <summary>
    /// Runs from 0 at A to legLength at B, on the way back too.
    /// </summary>
    [Reading] public float s { get; private set; }
    /// <summary>
    /// Not signed: the leg tells which way it goes.
    /// </summary>
    [Reading] public float v { get; private set; }
    /// <summary>
    /// laneFrom is the lane that a forward run starts on, lane the one it ends on; laneStep is 1 or
    /// -1.
    /// </summary>
    int laneFrom, laneStep = 1;
    float legLength;
    /// Degrees.
    public float drumAngle { get; private set; }
    public float wheelAngle { get; private set; }

    Thing Site => Thing.Parent!;
    Vector3 Way => Turns.Unit((pointB - pointA) with { Y = 0 });
    protected override ModelView? Body => view.IfAlive;

    /// <summary>
    /// Half a part's height serves as its radius. A part without height gets the usual radius,
    /// since Roll divides by it.
    /// </summary>
    static float Half(Model model, string part, float usual) => model.SizeOf(part) is var (low, high) && high.Y > low.Y ? (high.Y - low.Y) / 2 : usual;

    protected override void OnStart()
    {
        if (lanes.Count == 0 || pointA == pointB)
        {
            Enabled = false;
            return;
        }
        (legLength, wait, groundY) = (((pointB - pointA) with { Y = 0 }).Length(), pauseAtEnds, pointA.Y);
        if (IsAnyoneIn(Site.ToWorld(pointA), clearance)) (leg, s) = (Leg.PauseB, legLength); // somebody was left there
        Place(0, now: true);
        dust.Update(0, 0, false, now: true);
        sounds.Begin();
    }

    /// <summary>
    /// Goes to B wherever the rig is, and stands there for a full pause. The lane is kept, so it
    /// backs up along lanes[lane].
    /// </summary>
    protected override void BeginElsewhere(Vector3 rig)
    {
        (leg, s, v, wait) = (Leg.PauseB, legLength, 0, pauseAtEnds);
        Place(0, now: true);
    }

    /// Metres beside the line.
    float Offset(float at)
    {
        // Only a forward run changes over, so the way back covers the lane just reached. With
        // lanes 0 and 1.5 and a shiftLength of 22, q is 0 at A, .5 after 11 m and 1 from 22 m on.
        // The clamp also serves points behind A, which Place asks for.
        if (leg != Leg.Forward) return lanes[lane];
        float q = Math.Clamp(at / Math.Max(shiftLength, 1), 0, 1);
        return float.Lerp(lanes[laneFrom], lanes[lane], Ease.Smooth(q));
    }

    Vector3 OnLine(float at) => pointA + Way * at + Vector3.Cross(Vector3.UnitY, Way) * Offset(at);

    protected override void Tick(float dt)
    {
        if (leg is Leg.Forward or Leg.Reverse) Drive(dt);
        else
        {
            v = 0;
            // The pause runs down even while blocked; it is Drive that then keeps the speed at 0.
            if ((wait -= dt) <= 0) Leave();
        }
        Place(dt, now: false);
        sounds.Beep(leg == Leg.Reverse && v > warns);
        float share = Math.Clamp(v / Math.Max(speed, .1f), 0, 1);
        sounds.Play(1 - .45f * share, 1, .9f * share, .85f + .2f * share);
        dust.Update(dt, v, IsRaining);
    }

    void Drive(float dt)
    {
        bool isForward = leg == Leg.Forward;
        float left = Math.Max(isForward ? legLength - s : s, 0);
        // The root is the speed from which it can just stop in the metres left: 1 m at .35 gives
        // .84 m/s. The extra .03 keeps it creeping, or it would hardly get over the last
        // millimetres and the leg would not end.
        float wanted = blocked ? 0 : Math.Min(speed, MathF.Sqrt(left * 2 * acceleration) + .03f);
        // Blocked, it brakes four times as hard: from 1.6 m/s at 1.4 m/s² it stands after some 1.1
        // seconds.
        v = Approach.Steadily(v, wanted, acceleration * dt * (blocked ? toughness : 1));
        float ds = v * dt;
        s = isForward ? Math.Min(s + ds, legLength) : Math.Max(s - ds, 0);
        Roll(isForward ? ds : -ds);
        if (near)
        {
            shakeT += dt;
            // Takes the drum's rest place relative to the front frame and adds the shake, 6 mm up
            // and down about 27 times a second. This is skipped when the player is not near.
            skeleton["Drum"].At = skeleton["Drum"].RestAt - skeleton["FrontFrame"].RestAt + Vector3.UnitY * (drumShake * MathF.Sin(slips * shakeT));
        }
        if (isForward ? s < legLength - .001f : s > .001f) return;
        (leg, v, wait) = (isForward ? Leg.PauseB : Leg.PauseA, 0, pauseAtEnds);
    }

    void Leave()
    {
        if (leg == Leg.PauseB)
        {
            leg = Leg.Reverse;
            return;
        }
        (leg, laneFrom) = (Leg.Forward, lane);
        if (lanes.Count < 2) return;
        // Turns round at the outer lanes instead of jumping back to the first. Three lanes give 0,
        // 1, 2, 1, 0, 1, so the very first run already crosses to lane 1.
        if (lane + laneStep < 0 || lane + laneStep >= lanes.Count) laneStep = -laneStep;
        lane += laneStep;
    }

    void Roll(float ds)
    {
        drumAngle = Cycle.Wrap(drumAngle + ds / drumR / Deg, 360);
        wheelAngle = Cycle.Wrap(wheelAngle + ds / wheelR / Deg, 360);
        skeleton["Drum"].Turn = Turns.Of(drumAngle, 0);
        foreach (var wheel in rearWheels) skeleton[wheel].Turn = Turns.Of(wheelAngle, 0);
    }

    void Place(float dt, bool now)
    {
        // Three points on the line: the hinge, the wheels behind it and the drum ahead. The rear
        // half looks from wheels to hinge, the front frame from hinge to drum, so it bends by
        // itself where the line curves between lanes.
        Vector3 at = OnLine(s), rear = OnLine(s - Roller.WheelsBehind), front = OnLine(s + Roller.DrumAhead);
        var heading = Turns.Unit((at - rear) with { Y = 0 });
        var frontHeading = Turns.Unit((front - at) with { Y = 0 });
        float ground = RollingGround.Under(Site, at, groundY) + groundLift;
        // Eases over steps in the ground; a jump with now set takes the new height at once.
        groundY = now ? ground : groundY + Approach.Share(8, dt) * (ground - groundY);
        (Thing.Position, Thing.Rotation) = (at with { Y = groundY }, Turns.Looking(heading));
        skeleton["FrontFrame"].Turn = Turns.Of(0, Turns.Signed(heading, frontHeading, Vector3.UnitY));
        skeleton.Show(view);
    }

    protected override bool Blocked()
    {
        var middle = Thing.WorldPosition + Vector3.UnitY * high;
        // Half the length of the box, whose centre lies as far ahead: with 4 m of clearance it
        // reaches from the machine's middle to 10 m away. The second box covers the machine
        // itself.
        float reach = clearance * .5f + 3;
        return IsAnyoneIn(middle + Thing.Forward * (leg == Leg.Reverse ? -reach : reach), new Vector3(1.6f, high, reach) * 2, Thing.WorldRotation)
            || IsAnyoneIn(middle, new Vector3(1.65f, high, 3.3f) * 2, Thing.WorldRotation);
    }

    protected override void Sleep(bool on)
    {
        sounds.Sleep(on);
        // Without Ticks nothing else would set the emitters' rate to 0, and now gets past the
        // timer in dust.
        if (on) dust.Update(0, 0, false, now: true);
    }
}
