using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// Finds a place for both elbows. They hang down as long as nothing is in the way; close to the wheel they keep beside it. Of two
/// arms that would touch, the upper one lifts its elbow, and if that isn't enough a hand that is on its way makes a detour.
sealed class Elbows(Rim wheel)
{
    const float air = .018f, gives = .004f, usual = 70, highest = 126.5f, step = 11.5f; // metres, degrees
    const float beside = .076f; // elbow, rim and a little air
    const float makesRoom = .08f, sinksBack = .3f; // seconds
    /// Who sits far back keeps his elbows back, too.
    readonly float back = -Math.Max(0, wheel.Centre.Z - .35f) * 1.5f;
    Inertia leftWeight, rightWeight;
    bool isRightOver;
    float leftRaised, rightRaised, leftSpeed, rightSpeed;

    public Reach Left { get; private set; }
    public Reach Right { get; private set; }

    public void Reset() => (leftRaised, rightRaised, leftSpeed, rightSpeed, leftWeight, rightWeight) = (0, 0, 0, 0, default, default);

    /// From 0 to 1: how far this arm is the upper one, and how straight a free hand hangs on its wrist.
    public readonly record struct Wish(Vector3 At, Quaternion Turn, float Over, bool IsFree, float Straight);

    public void Place(Matrix4x4 body, Wish left, Wish right, float seconds)
    {
        if (left.Over != right.Over) isRightOver = right.Over > left.Over;
        else if (Depth(0, 0) <= 0) isRightOver = right.At.Y > left.At.Y; // whoever is on top stays there until they part
        float raise = Needed(), sunk = Math.Max(0, Depth(leftRaised, rightRaised) - air);
        leftRaised = Follow(false, leftRaised, ref leftSpeed, BesideWheel(false, Math.Max(usual * left.Over, isRightOver ? 0 : raise), isRightOver || raise == 0));
        rightRaised = Follow(true, rightRaised, ref rightSpeed, BesideWheel(true, Math.Max(usual * right.Over, isRightOver ? raise : 0), !isRightOver || raise == 0));
        Detour(air);
        (left, right) = (left with { At = leftWeight.Follow(left.At, !left.IsFree, seconds) }, right with { At = rightWeight.Follow(right.At, !right.IsFree, seconds) });
        Detour(-gives);
        if (left.IsFree) left = left with { At = left.At + OffRim(left) };
        if (right.IsFree) right = right with { At = right.At + OffRim(right) };
        (Left, Right) = (Reach(left, Elbow(false, leftRaised)), Reach(right, Elbow(true, rightRaised)));

        // no wrist bends further: a hand that holds nothing gives way
        Reach Reach(Wish hand, Vector3 elbow)
        {
            const float bends = 72, straight = 8; // degrees
            float most = float.Lerp(bends, straight, hand.Straight) * Angles.Deg;
            Vector3 arm = Turns.Unit(hand.At - elbow), ahead = Vector3.Transform(Vector3.UnitZ, hand.Turn);
            float tooFar = MathF.Acos(Math.Clamp(Vector3.Dot(arm, ahead), -1, 1)) - most;
            return new(hand.At, hand.IsFree && tooFar > 0 ? Quaternion.Concatenate(hand.Turn, Quaternion.CreateFromAxisAngle(Turns.Unit(Vector3.Cross(ahead, arm)), tooFar)) : hand.Turn, elbow);
        }

        // the deeper it would sink into something, the quicker
        float Follow(bool isRight, float now, ref float speed, float goal)
        {
            float inWheel = Math.Max(0, InWheel(isRight, now));
            return Approach.Softly(now, goal, ref speed, goal > now || inWheel > 0 ? makesRoom / (1 + 100 * sunk + 400 * inWheel) : sinksBack, seconds);
        }

        // wrist, palm and fingers pass over the rim, never through it
        Vector3 OffRim(Wish hand)
        {
            const float held = .024f, wrist = .037f, up = .004f; // from the rim's middle to a hand that holds it, and to a wrist
            Vector3 aside = default, ahead = Vector3.Transform(Vector3.UnitZ, hand.Turn);
            for (int pass = 0; pass < 6; pass++)
            {
                var (deepest, way) = (0f, Vector3.Zero);
                for (int i = 0; i <= 8; i++)
                {
                    var off = wheel.To(hand.At + aside + Vector3.Transform(DriverRig.Knuckles * (i / 8f), hand.Turn));
                    if ((i == 0 ? wrist : held) - off.Length() is var deep && deep > deepest) (deepest, way) = (deep, off + wheel.Axis * up);
                }
                if (deepest == 0) break;
                aside += Turns.Unit(way - ahead * Vector3.Dot(way, ahead)) * deepest;
            }
            return aside;
        }

        void Detour(float air)
        {
            if (left.IsFree == right.IsFree) return;
            for (int i = 0; i < 4; i++)
            {
                float deep = Shape(false, leftRaised).DepthIn(Shape(true, rightRaised), out var way) + air;
                if (deep <= 0) return;
                var aside = Turns.Unit(way) * (deep * 1.4f);
                if (left.IsFree) left = left with { At = Within(false, left.At + aside) };
                else right = right with { At = Within(true, right.At - aside) };
            }
        }

        Vector3 Within(bool isRight, Vector3 at)
        {
            const float bent = .985f;
            var shoulder = Shoulder(isRight);
            return shoulder + (at - shoulder) * Math.Min(1, bent * DriverRig.Length / Vector3.Distance(at, shoulder));
        }

        // on the side of the rim where it is, unless it lies on the other arm
        float BesideWheel(bool isRight, float wanted, bool mayDrop)
        {
            float higher = Clear(isRight, wanted, step), now = isRight ? rightRaised : leftRaised;
            if (higher == wanted || !mayDrop) return higher;
            float lower = Clear(isRight, wanted, -step);
            return now - lower < higher - now ? lower : higher;
        }

        float Clear(bool isRight, float from, float by)
        {
            const float most = 70;
            float before = 0;
            for (float off = 0; Math.Abs(off) <= most; off += by)
            {
                float depth = InWheel(isRight, from + off);
                if (depth <= 0) return off == 0 ? from : from + off - by * -depth / Math.Max(1e-5f, before - depth);
                before = depth;
            }
            return from + (by < 0 ? -2 : 1) * most;
        }

        // how deep an elbow would be in the rim, or the forearm in the hub
        float InWheel(bool isRight, float raised)
        {
            const float hub = .065f, arm = .056f, near = .2f;
            var elbow = Elbow(isRight, raised);
            return Math.Max(beside - wheel.Off(elbow), hub + arm - Vector3.Distance(Vector3.Lerp(elbow, isRight ? right.At : left.At, near), wheel.Hub));
        }

        float Needed()
        {
            float before = 0;
            for (float raised = 0; raised <= highest; raised += step)
            {
                float depth = isRightOver ? Depth(0, raised) : Depth(raised, 0);
                if (depth <= 0) return raised == 0 ? 0 : raised - step * -depth / Math.Max(1e-5f, before - depth);
                before = depth;
            }
            return highest;
        }

        float Depth(float leftRaised, float rightRaised) => Shape(false, leftRaised).DepthIn(Shape(true, rightRaised), out _) + air;

        ArmShape Shape(bool isRight, float raised)
        {
            var hand = isRight ? right : left;
            return ArmShape.Of(Shoulder(isRight), Elbow(isRight, raised), hand.At, hand.Turn);
        }

        Vector3 Shoulder(bool isRight) => Vector3.Transform(DriverRig.Shoulder(isRight), body);

        Vector3 Elbow(bool isRight, float raised)
        {
            var shoulder = Shoulder(isRight);
            var at = isRight ? right.At : left.At;
            float out_ = isRight ? 1 : -1;
            var way = Turns.Unit(at - shoulder);
            float before = Math.Max(0, -at.X * out_) * 4; // an arm that lies across keeps off his belly
            Vector3 down = Turns.Unit(Flat(new(out_ * .45f, -1, back + before))), aside = Vector3.Cross(way, down) * out_;
            var (sin, cos) = MathF.SinCos(raised * MathF.PI / 180);
            return DriverRig.Elbow(shoulder, at, down * cos + aside * sin, out _);

            Vector3 Flat(Vector3 pole) => pole - way * Vector3.Dot(pole, way);
        }
    }
}
