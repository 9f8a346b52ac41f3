using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// From one grip to the next.
public sealed partial class CabinSteeringGrip
{
    const float clear = .06f, gives = 15, lowest = 158; // metres, degrees

    void Reach(Hand hand)
    {
        var other = Other(hand);
        var (low, high) = ReleaseLimits(hand);
        float clock = RangeClock(hand), held = RangeClock(other), speed = Math.Abs(velocity);
        bool isFast = speed > stillSpeed, settles = Settles;
        float way = isFast ? velocity >= 0 ? 1 : -1 : clock > high ? 1 : -1;
        bool crosses = settings.crossOverGrip && isFast && !settles && over == null && way == hand.Way;
        hand.underReturn = settings.crossOverGrip && over != null && over != hand;

        float longest = Math.Max(crosses ? Math.Max(settings.regripTime, settings.crossTime) : settings.regripTime, rests);
        float shortest = Math.Max(rests, Math.Min(settings.minimumRegripTime, longest)), lasts = longest;
        if (isFast && !settles)
        {
            var (otherLow, otherHigh) = ReleaseLimits(other);
            lasts = Math.Clamp(.8f * (way > 0 ? otherHigh - held : held - otherLow) / speed, shortest, longest);
        }
        var (ownLow, ownHigh) = OwnSide(hand);
        float to = settles ? hand.restClock : way > 0 ? ownLow + (hand.IsRight ? 10 : 30) : ownHigh - (hand.IsRight ? 30 : 10);
        if (crosses)
        {
            to = -way * settings.crossGrab;
            lasts = Math.Clamp(way * (way * settings.crossPush - held) / Math.Max(speed, stillSpeed), shortest, Math.Max(shortest, settings.crossTime));
        }
        else
        {
            held += lasts * velocity; // where the other will be then
            if (!settles) to = Math.Clamp(to, low, high);
            if (settings.crossOverGrip) to = Math.Clamp(hand.IsRight ? Math.Max(to, held + apart) : Math.Min(to, held - apart), low, high);
            else if (!settles && Math.Abs(to - held) < apart)
                to = held - way * apart is var near && near >= low + 5 && near <= high - 5 ? near : held + way * apart is var far && far >= low + 5 && far <= high - 5 ? far : to;
        }
        (hand.crossOver, hand.crossing, hand.crossAborted) = (crosses, crosses || settings.crossOverGrip && over == hand, false);
        if (hand.underReturn) hand.dipPoint = wheel.Centre - Vector3.UnitY * settings.returnDip + Turns.Unit(DriverRig.Shoulder(hand.IsRight) - wheel.Centre) * .1f;
        (hand.goal, hand.from, hand.to, hand.duration, hand.progress, hand.pace, hand.Moving) = (to, clock, to, lasts, 0, 1, true);
        (hand.fromVelocity, lastHand) = (Math.Clamp(velocity, -180, 180), hand);
    }

    void Advance(Hand hand, Hand other, float seconds)
    {
        if (!hand.Moving)
        {
            // no arm bends further: the rim slides through the hand until the other one has taken over
            var (low, high) = ReleaseLimits(hand);
            float clock = RangeClock(hand);
            if (clock > high + gives && clock > hand.Clock || clock < low - gives && clock < hand.Clock) hand.anchor = hand.Clock - turned;
            Pose(hand, RangeClock(hand));
            hand.Open = false;
            return;
        }
        if (settings.crossOverGrip) KeepAhead(hand, other, seconds);
        KeepApart(hand, other, seconds);
        hand.progress = Math.Min(1, hand.progress + hand.pace * seconds / hand.duration);
        float t = hand.progress, p = t + 3.84f * Math.Clamp(settings.regripTimingPolish, 0, 1) * MathF.Pow(t * (1 - t), 3);
        // leaves as fast as the rim was, and arrives as fast as it is
        float p3 = p * p * p, leaves = p - 6 * p3 + 8 * p3 * p - 3 * p3 * p * p, arrives = -4 * p3 + 7 * p3 * p - 3 * p3 * p * p;
        float leaving = hand.duration * hand.fromVelocity * leaves, arriving = hand.duration * Math.Clamp(velocity, -180, 180) * arrives;
        if (hand.underReturn)
        {
            float share = Ease.Smoothest(p);
            var (fromAt, fromTurn) = DriverRig.Hold(hand.IsRight, hand.from + leaving, wheel, hand.elbowCross);
            var (toAt, toTurn) = DriverRig.Hold(hand.IsRight, hand.to + arriving, wheel, hand.elbowCross);
            hand.Position = fromAt * ((1 - share) * (1 - share)) + hand.dipPoint * (2 * share * (1 - share)) + toAt * (share * share);
            hand.Rotation = Quaternion.Slerp(fromTurn, toTurn, share);
            hand.Clock = float.Lerp(hand.from + leaving, hand.to + arriving, share);
        }
        else
        {
            float clock = hand.from + Ease.Smoothest(hand.crossOver ? MathF.Pow(p, 1.2f) : p) * (hand.to - hand.from) + leaving + arriving;
            Pose(hand, hand.IsRight ? Math.Min(clock, lowest) : Math.Max(clock, -lowest)); // further down there is his own chest
        }
        float lifted = MathF.Sin(MathF.PI * p);
        var home = Turns.Unit(DriverRig.Shoulder(hand.IsRight) - hand.Position);
        // straight off the rim first, and straight onto it
        hand.Position += home * (settings.lift * lifted * lifted) + Vector3.Transform(Vector3.UnitY, hand.Rotation) * (clear * Ease.Smooth(Math.Min(1, 4 * Math.Min(p, 1 - p))));
        if (hand.crossing)
        {
            float past = (other.Clock - hand.Clock) / 35;
            hand.Position += Turns.Unit(home + Vector3.UnitY) * (settings.crossLift * MathF.Sqrt(Math.Max(0, lifted)) * MathF.Exp(-past * past));
        }
        hand.Open = hand.duration * (1 - hand.progress) / hand.pace > Math.Min(Math.Max(settings.fingerCloseLeadTime, 0), .6f * hand.duration / hand.pace);
        if (hand.progress < 1) return;
        hand.anchor = hand.to - turned;
        hand.Moving = hand.Open = false;
        hand.cooldown = rests;
        over = !settings.crossOverGrip || RangeClock(Left) <= RangeClock(Right) ? null : hand.crossOver ? hand : over ?? other;
        hand.Land();
    }

    /// The wheel doesn't wait: a reach hurries before the other hand runs out of room, and one that isn't needed any more ends at home.
    void KeepAhead(Hand hand, Hand other, float seconds)
    {
        if (other.Moving || hand.progress >= 1) return;
        float speed = Math.Abs(velocity), held = RangeClock(other), way = hand.fromVelocity >= 0 ? 1 : -1, most = Math.Max(1, hand.duration / settings.minimumRegripTime);
        if (hand.crossOver)
        {
            bool isOff = stopTime > .06f || speed > stillSpeed && hand.fromVelocity * velocity < 0;
            hand.crossAborted |= isOff && way * (way * settings.crossPush - held) > .25f * settings.crossPush;
            if (hand.crossAborted)
            {
                hand.goal = hand.restClock;
                return;
            }
        }
        if (speed <= stillSpeed) return;
        var (low, high) = ReleaseLimits(other);
        float left = (1 - hand.progress) * hand.duration, need = left / Math.Max(.8f * Math.Max(0, velocity > 0 ? high - held : held - low) / speed, .05f);
        if (hand.crossOver && velocity * hand.fromVelocity > 0)
        {
            float push = way * (way * settings.crossPush - held);
            hand.pace = Math.Clamp(Math.Max(need, push > 0 ? left * speed / push : most), .1f, most);
        }
        else if (need >= hand.pace) hand.pace = Math.Min(need, most);
    }

    /// The other hand rarely is where it was expected: the goal gives way.
    void KeepApart(Hand hand, Hand other, float seconds)
    {
        const float soon = .3f;
        if (other.Moving || hand.progress >= 1) return;
        float held = RangeClock(other) + Math.Min(soon, (1 - hand.progress) * hand.duration / hand.pace) * velocity, way = hand.crossOver && !hand.crossAborted ? -hand.Way : hand.Way;
        float free = way > 0 ? Math.Max(hand.goal, held + apart) : Math.Min(hand.goal, held - apart);
        hand.to = Approach.Steadily(hand.to, free, 400 * seconds);
        if (hand.crossAborted) hand.pace = hand.to == free ? 1 : 0; // on its way home it doesn't land before it is there
    }

    void FollowElbow(Hand hand, float seconds)
    {
        float wanted = Over == hand ? 1 : Over != null ? -.5f : 0;
        hand.elbowCross += (wanted - hand.elbowCross) * Approach.Share(10, seconds);
    }
}
