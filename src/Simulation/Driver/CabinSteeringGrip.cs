using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// Keeps the driver's hands on the wheel as he sees them himself. They turn with the rim; one that runs out of room lets go and
/// reaches on, over the other arm or back under it, and leaves and arrives as fast as the rim moves. A hand's place is its
/// clock: degrees from the top, to the right.
public sealed partial class CabinSteeringGrip
{
    public enum SettleMode { Anywhere, NearStraight, Never }

    const float homesick = 18, bears = 45, patient = 4; // degrees from where a hand rests, on a straight road and in a long bend; seconds of it
    const float entryDuration = .25f, stillSpeed = 8, straightens = 20, apart = 50, rests = .12f, calm = 40, slight = 15, bent = 25; // seconds, degrees a second twice, degrees, seconds, degrees a second, degrees twice

    readonly Rim wheel;
    readonly Settings settings;
    float turned, velocity, stillTime, entryTime = entryDuration;
    Hand? lastHand, over;

    /// The wheel is seen from between his shoulders.
    public CabinSteeringGrip(Rim wheel, Settings settings)
    {
        (this.wheel, this.settings) = (wheel, settings);
        (Left, Right) = (new(false), new(true));
        foreach (var hand in (ReadOnlySpan<Hand>)[Left, Right]) SetAuthoredGrip(hand, settings.restClock * hand.Way);
    }

    public Hand Left { get; }
    public Hand Right { get; }
    /// One hand lies over the other.
    public bool Crossed => over != null;
    /// The one that does.
    public Hand? Over => over ?? (Left.CrossesOver ? Left : Right.CrossesOver ? Right : null);
    public bool Entering => entryTime < entryDuration;
    public float EntryBlend => Ease.Smoothest(Math.Clamp(entryTime / entryDuration, 0, 1));
    /// In a bend, too, he steers with both hands: the left one alone would go down with the rim, out of his sight.
    public bool SteeringNeedsBothHands => Need(Left) > 0 || Math.Abs(turned) > bent;
    public bool CanReleaseRightHand => !Entering && !Left.Moving && !Right.Moving && over == null && Math.Abs(velocity) < calm && Math.Abs(turned) < slight && !SteeringNeedsBothHands;
    /// Which way his body goes when an arm is too short.
    public Vector3 ShoulderDirection { get; private set; }

    /// Where a hand rests while the wheel is straight.
    public void SetAuthoredGrip(Hand hand, float clock)
    {
        hand.restClock = clock;
        ShoulderDirection = Turns.Unit(Vector3.UnitZ - Vector3.UnitY * settings.shoulderDrop);
        Renew(hand);
    }

    /// The view from the cab begins. Hands that were seen before come from where they were.
    public void Reset(float wheelAngle, (Vector3, Quaternion) leftWrist, (Vector3, Quaternion) rightWrist, bool blendIn)
    {
        (turned, velocity, stillTime, over, lastHand, entryTime) = (wheelAngle, 0, 0, null, null, blendIn ? 0 : entryDuration);
        Begin(Left, leftWrist);
        Begin(Right, rightWrist);

        void Begin(Hand hand, (Vector3, Quaternion) wrist)
        {
            hand.Reset(hand.restClock - turned);
            hand.entry = wrist;
            Pose(hand, hand.restClock);
        }
    }

    public void Tick(float seconds, bool handOverHand, float wheelAngle)
    {
        if (seconds <= 0) return;
        Renew(Left);
        Renew(Right);
        if (!settings.crossOverGrip) over = null;
        float delta = wheelAngle - turned;
        turned = wheelAngle;
        velocity += (delta / seconds - velocity) * Approach.Share(25, seconds);
        stillTime = Math.Abs(velocity) < straightens ? stillTime + seconds : 0;
        Left.cooldown = Math.Max(0, Left.cooldown - seconds);
        Right.cooldown = Math.Max(0, Right.cooldown - seconds);
        if (handOverHand && !Entering && !Left.Moving && !Right.Moving)
        {
            float left = Urgency(Left), right = Urgency(Right);
            var next = left == right ? lastHand == Left ? Right : Left : left > right ? Left : Right;
            if (Math.Max(left, right) > 0) Reach(next);
        }
        Advance(Left, Right, seconds);
        Advance(Right, Left, seconds);
        FollowElbow(Left, seconds);
        FollowElbow(Right, seconds);
        if (!Entering) return;
        entryTime = Math.Min(entryTime + seconds, entryDuration);
        Enter(Left);
        Enter(Right);
    }

    /// The right hand is elsewhere: where it will grip again stays in reach, however far the wheel turns meanwhile.
    public void KeepRightHandFree(float seconds)
    {
        float wanted = Math.Clamp(Math.Max(Right.restClock, RangeClock(Left) + apart), Right.low, Right.high);
        Right.anchor = Approach.Steadily(RangeClock(Right), wanted, 700 * seconds) - turned;
    }

    void Enter(Hand hand)
    {
        float share = EntryBlend;
        (hand.Position, hand.Rotation) = (Vector3.Lerp(hand.entry.At, hand.Position, share), Quaternion.Slerp(hand.entry.Turn, hand.Rotation, share));
    }

    // ---- How far a hand may go ----

    void Renew(Hand hand)
    {
        float across = settings.crossingAngle, down = settings.lowerGripAngle;
        if (settings.crossOverGrip) (across, down) = (Math.Max(across, settings.crossOverReach), Math.Max(down, settings.crossHoldDown));
        (hand.low, hand.high) = hand.IsRight ? (-across, down) : (-down, across);
    }

    /// Where it steers comfortably, on its own side.
    (float Low, float High) OwnSide(Hand hand)
    {
        var (down, up) = hand.IsRight ? (settings.crossingAngle, settings.lowerGripAngle) : (settings.lowerGripAngle, settings.crossingAngle);
        float margin = Math.Clamp(settings.regripSafetyMargin, 0, 60);
        return (Math.Min(margin, Math.Max(0, down + hand.restClock - 5)) - down, up - Math.Min(margin, Math.Max(0, up - hand.restClock - 5)));
    }

    /// Far across the top only a hand goes that has the other arm over it.
    (float Low, float High) ReleaseLimits(Hand hand)
    {
        if (!settings.crossOverGrip) return OwnSide(hand);
        if (Over == Other(hand)) return (hand.low, hand.high);
        return hand.IsRight ? (-settings.crossingAngle, hand.high) : (hand.low, settings.crossingAngle);
    }

    float RangeClock(Hand hand) => hand.anchor + turned;

    bool Settles => stillTime > settings.settleTime && settings.settleMode switch
    {
        SettleMode.Anywhere => true,
        SettleMode.NearStraight => Math.Abs(turned) <= settings.straightRange,
        _ => false,
    };

    /// How much the wheel needs a hand to take a new grip.
    float Need(Hand hand)
    {
        float soon = over == null ? 5 : Math.Min(Math.Abs(velocity) * settings.regripTime * .55f, 60); // crossed arms need more time
        var (low, high) = ReleaseLimits(hand);
        float clock = RangeClock(hand);
        if (clock < low || clock > high) return 1000 + Math.Max(low - clock, clock - high);
        float room = velocity > 0 ? high - clock : clock - low;
        return Math.Abs(velocity) > stillSpeed && room < soon ? 100 + soon - room : 0;
    }

    /// How much a hand wants to let go.
    float Urgency(Hand hand)
    {
        float need = Need(hand);
        // one hand pulls down to its knee and lets the rim slide, while the other pushes on over the top
        bool isSpared = over == null && velocity * hand.Way > 0 && Need(Other(hand)) == 0;
        if (!isSpared && (need >= 1000 || need > 0 && hand.cooldown == 0)) return need;
        if (hand.cooldown > 0 || !Settles) return 0;
        float off = Math.Abs(hand.restClock - RangeClock(hand));
        if (over != null) return over == hand ? 0 : 50 + .1f * off;
        float bearable = Math.Abs(turned) < settings.straightRange ? homesick : stillTime > patient ? bears : float.MaxValue;
        return off > bearable ? .1f * off : 0;
    }

    Hand Other(Hand hand) => hand == Left ? Right : Left;

    void Pose(Hand hand, float clock)
    {
        hand.Clock = clock;
        (hand.Position, hand.Rotation) = DriverRig.Hold(hand.IsRight, clock, wheel, hand.elbowCross);
    }
}
