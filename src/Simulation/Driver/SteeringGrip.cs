/*
 * Works out, frame by frame, where each hand holds a turning steering wheel and when it lets go to
 * take a new grip. Places on the wheel, called clocks, are degrees as the driver sees them,
 * positive for the right hand and negative for the left. The constructor finds each hand's range
 * and resting place; Reset then puts the hands there and must come before the first Tick, because
 * the grips begin at 0. Tick lets each hand judge its need, starts at most one move and then
 * places both.
 */
using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// Keeps the driver's hands on the wheel as others see them. Each steers on its own side, where its arm reaches without
/// stretching, and goes back to where it began when it runs out of room.
public sealed class SteeringGrip
{
    /// Seconds, metres, degrees.
    public sealed record Settings
    {
        public bool handOverHand { get; init; } = true;
        public float regripTime { get; init; } = .3f;
        public float regripLift { get; init; } = .05f;
        public float settleTime { get; init; } = .6f;
        /// As a share of the arm's length.
        public float comfortableReach { get; init; } = .9f;
        /// How far from his usual grip he looks for a comfortable one.
        public float restSearch { get; init; } = 40;
    }

    public sealed class Hand(bool isRight, float authoredClock)
    {
        public bool IsRight => isRight;
        public float AuthoredClock => authoredClock;
        public Vector3 Position { get; internal set; }
        public Quaternion Rotation { get; internal set; }
        public bool Open { get; internal set; }
        public float Clock { get; internal set; }
        public bool Moving { get; internal set; }
        public float restClock { get; internal set; }
        /// <summary>
        /// low and high bound the range as clocks. grip is the place on the rim, clock minus wheel
        /// angle, so it stays the same while a closed hand turns with the wheel. urgency is the
        /// seconds until the range ends; float.MaxValue means no hurry.
        /// </summary>
        internal float low, high, grip, lastClock, moveFrom, moveTo, moveT, wantTo, urgency;
        internal bool overrun, wants;
    }

    /// <summary>
    /// settleSpeed serves twice: as the degrees per second below which the wheel counts as still,
    /// and as the degrees that a hand may be off its rest before it goes back.
    /// </summary>
    const float topBottomGap = 12, maxReach = .95f, minRange = 90, settleSpeed = 20, regripInto = .2f, hurryWhileOverrun = 3, step = 5;

    readonly Rim wheel;
    readonly Settings settings;
    readonly Vector3 leftShoulder, rightShoulder;
    readonly float armLength;
    float turned, stillFor;

    public SteeringGrip(Rim wheel, Settings settings, float authoredClock, Vector3 rightShoulder, float armLength)
    {
        (this.wheel, this.settings, this.rightShoulder, leftShoulder, this.armLength) = (wheel, settings, rightShoulder, rightShoulder with { X = -rightShoulder.X }, armLength);
        (Left, Right) = (new(false, -authoredClock), new(true, authoredClock));
        Fit(Left);
        Fit(Right);
    }

    public Hand Left { get; }
    public Hand Right { get; }

    Vector3 Shoulder(Hand hand) => hand.IsRight ? rightShoulder : leftShoulder;

    float Away(Hand hand, float clock) => Vector3.Distance(Shoulder(hand), DriverRig.Hold(hand.IsRight, clock, wheel).Wrist);

    /// Metres that he would have to lean for a comfortable arm.
    public float ShortOfComfort(Hand hand) => Away(hand, hand.restClock) - settings.comfortableReach * armLength;

    /// The part of the wheel that an arm reaches, and where its hand rests.
    void Fit(Hand hand)
    {
        float Reach(float clock) => armLength <= 0 ? 0 : Away(hand, clock) / armLength;
        var (first, last) = hand.IsRight ? (topBottomGap, 180 - topBottomGap) : (topBottomGap - 180, -topBottomGap);
        float best = Math.Clamp(hand.AuthoredClock, first, last);
        // If the authored clock is out of reach, the range grows from the least distant clock
        // found in steps of 5 degrees.
        if (Reach(best) > maxReach) for (float clock = first; clock <= last; clock += step) if (Reach(clock) < Reach(best)) best = clock;
        hand.low = hand.high = best;
        while (hand.low - step >= first && Reach(hand.low - step) <= maxReach) hand.low -= step;
        while (hand.high + step <= last && Reach(hand.high + step) <= maxReach) hand.high += step;
        // Even an arm that reaches little gets 90 degrees, kept on its own side. A right range of
        // 12 to 42 has its middle at 27, which is moved to 57 and gives 12 to 102.
        if (hand.high - hand.low < minRange)
        {
            float middle = Math.Clamp((hand.low + hand.high) / 2, first + minRange / 2, last - minRange / 2);
            (hand.low, hand.high) = (middle - minRange / 2, middle + minRange / 2);
        }
        hand.restClock = Math.Clamp(hand.AuthoredClock, hand.low, hand.high);
        float nearest = float.MaxValue, way = hand.IsRight ? 1 : -1;
        // Looks outwards on both sides, larger clocks first on the right and smaller first on the
        // left, so that the hands mirror each other. The first comfortable clock ends the search;
        // without one the least stretched wins.
        for (float off = 0; off <= settings.restSearch && nearest > settings.comfortableReach; off += step)
            foreach (float clock in (ReadOnlySpan<float>)[hand.AuthoredClock + way * off, hand.AuthoredClock - way * off])
            {
                if (clock < hand.low || clock > hand.high || nearest <= settings.comfortableReach || Reach(clock) >= nearest) continue;
                (nearest, hand.restClock) = (Reach(clock), clock);
            }
    }

    /// Both hands go back to where they rest.
    public void Reset(float wheelAngle)
    {
        (turned, stillFor) = (wheelAngle, 0);
        foreach (var hand in (ReadOnlySpan<Hand>)[Left, Right]) (hand.Moving, hand.grip, hand.lastClock) = (false, hand.restClock - turned, hand.restClock);
    }

    public void Tick(float seconds, float wheelAngle)
    {
        stillFor = seconds <= 0 || Math.Abs(wheelAngle - turned) / seconds < settleSpeed ? stillFor + seconds : 0;
        turned = wheelAngle;
        if (settings.handOverHand)
        {
            Consider(Left, seconds);
            Consider(Right, seconds);
            // The hand with less time left goes first, the left one on a tie. Since none starts
            // while either moves, one hand stays on the wheel.
            var (first, second) = Right.urgency < Left.urgency ? (Right, Left) : (Left, Right);
            if (!Left.Moving && !Right.Moving && (first.wants ? first : second.wants ? second : null) is { } next)
                (next.moveFrom, next.moveTo, next.moveT, next.Moving) = (next.grip + turned, next.wantTo, 0, true);
        }
        Advance(Left, Right, seconds);
        Advance(Right, Left, seconds);
    }

    void Consider(Hand hand, float seconds)
    {
        (hand.wants, hand.urgency, hand.overrun) = (false, float.MaxValue, false);
        if (hand.Moving) return;
        float clock = hand.grip + turned, rate = seconds > 0 ? (clock - hand.lastClock) / seconds : 0, speed = Math.Abs(rate);
        hand.lastClock = clock;
        float off = clock - (hand.low + hand.high) / 2, half = (hand.high - hand.low) / 2, room = rate > 0 ? half - off : half + off;
        hand.overrun = Math.Abs(off) > half;
        // The move has to start early enough to end in time: at 200 degrees per second and .3 s
        // for a regrip, the hand wants to go once less than 72 degrees remain.
        if (!hand.overrun && !(speed > settleSpeed && room < speed * settings.regripTime * 1.2f))
        {
            if (stillFor > settings.settleTime && Math.Abs(hand.restClock - clock) > settleSpeed) (hand.wants, hand.wantTo) = (true, hand.restClock);
            return;
        }
        float margin = regripInto * (hand.high - hand.low);
        (hand.wants, hand.urgency) = (true, hand.overrun ? 0 : room / speed);
        // Goes to the end that the wheel turns away from, a fifth of the range inside it, so that
        // most of the range lies ahead. With 12 to 168 and growing clocks that is 43.2.
        hand.wantTo = (hand.overrun ? off > 0 : rate > 0) ? hand.low + margin : hand.high - margin;
    }

    void Advance(Hand hand, Hand other, float seconds)
    {
        hand.Clock = hand.grip + turned;
        if (hand.Moving)
        {
            // Three times as fast while the other hand is past its range, since that one can't let
            // go before this one lands.
            hand.moveT = Math.Min(1, hand.moveT + seconds / settings.regripTime * (other.overrun ? hurryWhileOverrun : 1));
            // moveFrom and moveTo are clocks, not places on the rim, so the wheel may turn on
            // beneath the open hand; grip is taken anew when it lands.
            hand.Clock = float.Lerp(hand.moveFrom, hand.moveTo, Ease.Smooth(hand.moveT));
        }
        (hand.Position, hand.Rotation) = DriverRig.Hold(hand.IsRight, hand.Clock, wheel);
        hand.Open = hand.Moving && hand.moveT < .85f;
        if (!hand.Moving) return;
        hand.Position += Turns.Unit(Shoulder(hand) - hand.Position) * (settings.regripLift * MathF.Sin(MathF.PI * hand.moveT));
        if (hand.moveT < 1) return;
        (hand.Moving, hand.grip, hand.lastClock) = (false, hand.Clock - turned, hand.Clock);
    }
}
