using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// Finds a place for both elbows. They hang down as long as nothing is in the way; close to the wheel they keep beside it. Of two
/// arms that would touch, the upper one lifts its elbow, and if that isn't enough a hand that is on its way makes a detour.
sealed class Elbows(Rim wheel)
{
    const float air = .012f, usual = 50, highest = 115, step = 11.5f; // metres, degrees
    /// Who sits far back keeps his elbows back, too.
    readonly float back = -Math.Max(0, wheel.Centre.Z - .35f) * 1.5f;
    bool isRightOver;
    float leftRaised, rightRaised;

    public Reach Left { get; private set; }
    public Reach Right { get; private set; }

    public void Reset() => leftRaised = rightRaised = 0;

    /// Over: how far this arm is the upper one, from 0 to 1.
    public readonly record struct Wish(Vector3 At, Quaternion Turn, float Over, bool IsFree);

    public void Place(Vector3 lean, Wish left, Wish right, float seconds)
    {
        if (left.Over != right.Over) isRightOver = right.Over > left.Over;
        else if (Depth(0, 0) <= 0) isRightOver = right.At.Y > left.At.Y; // whoever is on top stays there until they part
        float raise = Needed();
        leftRaised = Follow(leftRaised, Math.Max(BesideWheel(false), Math.Max(usual * left.Over, isRightOver ? 0 : raise)));
        rightRaised = Follow(rightRaised, Math.Max(BesideWheel(true), Math.Max(usual * right.Over, isRightOver ? raise : 0)));
        if (left.IsFree != right.IsFree) Detour();
        if (left.IsFree) left = left with { At = left.At + OffRim(left) };
        if (right.IsFree) right = right with { At = right.At + OffRim(right) };
        (Left, Right) = (new(left.At, left.Turn, Elbow(false, leftRaised)), new(right.At, right.Turn, Elbow(true, rightRaised)));

        float Follow(float now, float goal) => now + (goal - now) * Approach.Share(goal > now ? 30 : 8, seconds);

        // palm and fingers pass over the rim, never through it
        Vector3 OffRim(Wish hand)
        {
            const float held = .0225f, up = .004f; // from the rim's middle to a hand that holds it
            var aside = Vector3.Zero;
            for (float along = 0; along <= DriverRig.Knuckles.Z; along += DriverRig.Knuckles.Z / 4)
            {
                var off = wheel.To(hand.At + aside + Vector3.Transform(DriverRig.Knuckles with { Z = along }, hand.Turn));
                if (off.Length() is var far && far < held) aside += Turns.Unit(off + wheel.Axis * up) * (held - far);
            }
            return aside;
        }

        void Detour()
        {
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
            var shoulder = DriverRig.Shoulder(isRight) + lean;
            return shoulder + (at - shoulder) * Math.Min(1, bent * DriverRig.Length / Vector3.Distance(at, shoulder));
        }

        float BesideWheel(bool isRight)
        {
            const float thick = .076f, most = 70; // elbow, rim and a little air
            float before = 0;
            for (float raised = 0; raised <= most; raised += step)
            {
                float depth = thick - wheel.Off(Elbow(isRight, raised));
                if (depth <= 0) return raised == 0 ? 0 : raised - step * -depth / Math.Max(1e-5f, before - depth);
                before = depth;
            }
            return most;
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
            return ArmShape.Of(DriverRig.Shoulder(isRight) + lean, Elbow(isRight, raised), hand.At, hand.Turn);
        }

        Vector3 Elbow(bool isRight, float raised)
        {
            var shoulder = DriverRig.Shoulder(isRight) + lean;
            var at = isRight ? right.At : left.At;
            float out_ = isRight ? 1 : -1;
            var way = Turns.Unit(at - shoulder);
            Vector3 down = Turns.Unit(Flat(new(out_ * .45f, -1, back))), aside = Vector3.Cross(way, down) * out_;
            var (sin, cos) = MathF.SinCos(raised * MathF.PI / 180);
            return DriverRig.Elbow(shoulder, at, down * cos + aside * sin, out _);

            Vector3 Flat(Vector3 pole) => pole - way * Vector3.Dot(pole, way);
        }
    }
}
