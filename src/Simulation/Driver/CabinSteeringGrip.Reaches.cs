/*
 * Moves a hand from one grip on the rim to the next. Tick picks a hand while both hold, and Reach
 * chooses its target clock, duration and kind of path and stores them through Begin. Advance then
 * runs for both hands every tick: a gripping hand turns with the rim or lets it slide, while a
 * moving one has its pace and target corrected before Fly and Place move it. Landing writes a new
 * anchor and settles which arm lies over the other, which the later limits and choices depend on.
 * FollowElbow comes last, so it shapes the poses of the next tick.
 */
using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// From one grip to the next.
public sealed partial class CabinSteeringGrip
{
    const float clear = .04f, loose = 10, crossed = 30; // metres, degrees
    const float fastest = 1.7f; // metres a second

    /// <summary>
    /// Both hands must be gripping here: RangeClock reads the anchor, which keeps the old grip
    /// while a hand moves.
    /// </summary>
    void Reach(Hand hand)
    {
        var other = Other(hand);
        var (low, high) = ReleaseLimits(hand);
        float clock = RangeClock(hand), held = RangeClock(other), speed = Math.Abs(velocity);
        bool isFast = speed > stillSpeed, settles = Settles;
        float way = isFast ? velocity >= 0 ? 1 : -1 : clock > high ? 1 : -1;
        // Only the hand that the rim carries down its own side crosses over; the other one is then
        // pushing across the top and can hold the wheel meanwhile.
        bool crosses = settings.crossOverGrip && isFast && !settles && over == null && way == hand.Way;
        hand.underReturn = settings.crossOverGrip && over != null && over != hand;

        float longest = Math.Max(crosses ? Math.Max(settings.regripTime, settings.crossTime) : settings.regripTime, rests);
        float shortest = Math.Max(rests, Math.Min(settings.minimumRegripTime, longest)), lasts = longest;
        if (isFast && !settles)
        {
            var (otherLow, otherHigh) = ReleaseLimits(other);
            // Lands after 80% of the time the holding hand has left: with 60 degrees of room at
            // 200 degrees a second that is .24 s.
            lasts = Math.Clamp(.8f * (way > 0 ? otherHigh - held : held - otherLow) / speed, shortest, longest);
        }
        var (ownLow, ownHigh) = OwnSide(hand);
        // Grips far back against the turn, to have the most room ahead. With the default settings
        // and a rest at 90, the right hand's own side is −10 to 135, so it aims for 0 in a right
        // turn and 105 in a left one.
        float to = settles ? hand.restClock : way > 0 ? ownLow + (hand.IsRight ? 10 : 30) : ownHigh - (hand.IsRight ? 30 : 10);
        if (crosses)
        {
            to = -way * settings.crossGrab;
            // The time until the holding hand reaches crossPush: from 20 to 120 degrees at 200 a
            // second, .5 s.
            lasts = Math.Clamp(way * (way * settings.crossPush - held) / Math.Max(speed, stillSpeed), shortest, Math.Max(shortest, settings.crossTime));
        }
        else
        {
            held += lasts * velocity; // where the other will be then
            if (!settles) to = Math.Clamp(to, low, high);
            // Arm over arm, the right hand lands at least 50 degrees clockwise of the left, so the
            // arms come uncrossed. Otherwise it tries 50 degrees behind the other hand, then 50
            // ahead, and keeps its target if neither fits.
            if (settings.crossOverGrip) to = Math.Clamp(hand.IsRight ? Math.Max(to, held + apart) : Math.Min(to, held - apart), low, high);
            else if (!settles && Math.Abs(to - held) < apart)
                to = held - way * apart is var near && near >= low + 5 && near <= high - 5 ? near : held + way * apart is var far && far >= low + 5 && far <= high - 5 ? far : to;
        }
        (hand.crossOver, hand.crossing, hand.crossAborted) = (crosses, crosses || settings.crossOverGrip && over == hand, false);
        if (hand.underReturn) hand.dipPoint = wheel.Centre - Vector3.UnitY * settings.returnDip + Turns.Unit(DriverRig.Shoulder(hand.IsRight) - wheel.Centre) * .1f;
        (hand.fromVelocity, hand.speed, lastHand) = (velocity, AlongRim(hand, clock), hand);
        // Begin copies hand.speed as the starting speed, so that has to be set first.
        Begin(hand, clock, to, lasts);
    }

    /// From wherever the hand is now.
    static void Begin(Hand hand, float from, float to, float lasts)
    {
        (hand.goal, hand.from, hand.to, hand.duration, hand.progress, hand.pace, hand.Moving) = (to, from, to, lasts, 0, 1, true);
        (hand.start, hand.startSpeed, hand.startTurn) = (hand.Position, hand.speed, hand.Rotation);
    }

    void Advance(Hand hand, Hand other, float seconds)
    {
        if (!hand.Moving)
        {
            // no arm bends further: the rim slides through the hand until the other one has taken over; and it runs back by itself after a bend
            var (low, high) = ReleaseLimits(hand);
            float clock = RangeClock(hand), off = clock - hand.restClock;
            bool isLoose = over == null && turned * velocity < 0 && off * velocity > 0 && Math.Abs(off) > loose && Math.Abs(velocity) > 1;
            hand.Slides = isLoose || clock > high && clock > hand.Clock || clock < low && clock < hand.Clock;
            // Moves the anchor so that the hand stays at its last clock: with a limit of 135, a
            // hand at 133 that the rim would take to 137 remains at 133.
            if (hand.Slides) hand.anchor = hand.Clock - turned;
            Pose(hand, RangeClock(hand));
            hand.Open = false;
            return;
        }
        if (settings.crossOverGrip) KeepAhead(hand, other);
        KeepApart(hand, other, seconds);
        Fly(hand, other, seconds);
        hand.Slides = false;
        // Fingers close for the lead time, but for no more than 60% of the reach: .132 s of one
        // that lasts .22 s.
        hand.Open = hand.duration * (1 - hand.progress) / hand.pace > Math.Min(Math.Max(settings.fingerCloseLeadTime, 0), .6f * hand.duration / hand.pace);
        if (hand.progress < 1) return;
        hand.anchor = hand.to - turned;
        hand.Moving = hand.Open = false;
        hand.cooldown = rests;
        // Needs the new anchor, and crossOver before Land clears it. Clocks in their natural order
        // mean uncrossed arms; if they are crossed and nobody was on top yet, a hand that didn't
        // cross over has landed underneath.
        over = !settings.crossOverGrip || RangeClock(Left) <= RangeClock(Right) ? null : hand.crossOver ? hand : over ?? other;
        hand.Land();
    }

    /// Leaves as fast as the rim was, and arrives as fast as it is. Between them it passes over the other arm, below it, or beside the rim.
    void Fly(Hand hand, Hand other, float seconds)
    {
        float was = hand.progress, most = fastest * seconds;
        var before = hand.Position;
        hand.progress = Math.Min(1, was + hand.pace * seconds / hand.duration);
        Place(hand, other);
        if (Vector3.Distance(before, hand.Position) is var far && far > most) // whoever is in a hurry lets the rim slide rather than snatch at it
        {
            // Keeps only the share of the step that fits the speed limit. Place computes
            // everything from progress, so it can simply run again.
            hand.progress = float.Lerp(was, hand.progress, most / far);
            Place(hand, other);
        }
        hand.speed = (hand.Position - before) / seconds;
    }

    void Place(Hand hand, Hand other)
    {
        float p = hand.progress, share = Ease.Smoothest(p), rest = 1 - share, lifted = MathF.Sin(MathF.PI * p);
        // Both curves are 0 at either end and so leave the end points alone; leaves has slope 1 at
        // the start, arrives at the finish. Times duration, they turn metres a second into a path.
        float p3 = p * p * p, leaves = p - 6 * p3 + 8 * p3 * p - 3 * p3 * p * p, arrives = -4 * p3 + 7 * p3 * p - 3 * p3 * p * p;
        Vector3 shoulder = DriverRig.Shoulder(hand.IsRight), home = Turns.Unit(shoulder - hand.start);
        (hand.Lands, var landsTurned) = DriverRig.Hold(hand.IsRight, hand.to, wheel, hand.elbowCross);
        var via = hand.underReturn ? hand.dipPoint
            : hand.crossing ? other.Position + Turns.Unit(Turns.Unit(shoulder - other.Position) * .5f + Vector3.UnitY) * settings.crossLift
            : DriverRig.Hold(hand.IsRight, (hand.from + hand.to) / 2, wheel).Wrist;
        Vector3 start = hand.start + hand.startSpeed * (hand.duration * leaves), end = hand.Lands + AlongRim(hand, hand.to) * (hand.duration * arrives);
        hand.Clock = float.Lerp(hand.from, hand.to, share);
        hand.Rotation = Quaternion.Slerp(hand.startTurn, landsTurned, share);
        // A quadratic curve pulled towards via, which has half the weight when share is .5; lift
        // and clearance vanish at both ends.
        hand.Position = start * (rest * rest) + via * (2 * share * rest) + end * (share * share) + home * (settings.lift * lifted * lifted) + Vector3.Transform(Vector3.UnitY, hand.Rotation) * (clear * lifted);
    }

    /// How fast the rim moves a hand there, in metres a second.
    Vector3 AlongRim(Hand hand, float clock) =>
        (DriverRig.Hold(hand.IsRight, clock + 1, wheel, hand.elbowCross).Wrist - DriverRig.Hold(hand.IsRight, clock, wheel, hand.elbowCross).Wrist) * velocity;

    /// The wheel doesn't wait: a reach hurries before the other hand runs out of room, and one that
    /// would land beside it, because the wheel has stopped or turned back, ends at home.
    void KeepAhead(Hand hand, Hand other)
    {
        if (other.Moving || hand.progress >= 1) return;
        float speed = Math.Abs(velocity), held = RangeClock(other), way = hand.fromVelocity >= 0 ? 1 : -1, most = Math.Max(1, hand.duration / settings.minimumRegripTime);
        if (hand.crossOver)
        {
            // Gives up when the holding hand won't be 30 degrees past the top at landing: at 20,
            // with the wheel running back at 100 a second and .3 s to go, it would be at −10.
            if (!hand.crossAborted && way * (held + velocity * (1 - hand.progress) * hand.duration / hand.pace) < crossed)
            {
                (hand.crossAborted, hand.crossing) = (true, hand.Way * (hand.Clock - other.Clock) < 0);
                Begin(hand, hand.Clock, hand.restClock, settings.regripTime);
            }
            if (hand.crossAborted) return;
        }
        if (speed <= stillSpeed) return;
        var (low, high) = ReleaseLimits(other);
        // The pace that fits what is left into 80% of the other hand's time: .3 s against .24 s
        // gives 1.25.
        float left = (1 - hand.progress) * hand.duration, need = left / Math.Max(.8f * Math.Max(0, velocity > 0 ? high - held : held - low) / speed, .05f);
        if (hand.crossOver && velocity * hand.fromVelocity > 0)
        {
            float push = way * (way * settings.crossPush - held);
            // Unlike the branch below, this may also slow the hand down again, so that it lands as
            // the other reaches crossPush.
            hand.pace = Math.Clamp(Math.Max(need, push > 0 ? left * speed / push : most), 1, most);
        }
        else if (need >= hand.pace) hand.pace = Math.Min(need, most);
    }

    /// The other hand rarely is where it was expected: the goal gives way.
    void KeepApart(Hand hand, Hand other, float seconds)
    {
        const float soon = .3f;
        if (other.Moving || hand.progress >= 1) return;
        float held = RangeClock(other) + Math.Min(soon, (1 - hand.progress) * hand.duration / hand.pace) * velocity, way = hand.crossOver && !hand.crossAborted ? -hand.Way : hand.Way;
        // Measured from goal, not from the shifted target, so the hand returns to its goal once
        // the other is out of the way.
        float free = way > 0 ? Math.Max(hand.goal, held + apart) : Math.Min(hand.goal, held - apart);
        hand.to = Approach.Steadily(hand.to, free, 240 * seconds);
    }

    void FollowElbow(Hand hand, float seconds)
    {
        // Over already counts a hand still crossing, so its elbow starts to rise before it lands;
        // the lower arm goes half as far the other way.
        float wanted = Over == hand ? 1 : Over != null ? -.5f : 0;
        hand.elbowCross += (wanted - hand.elbowCross) * Approach.Share(10, seconds);
    }
}
