namespace Roadmirth.Models;

/// Where a hand should be, on the driver: its wrist, how it is turned (x along the knuckles, y out of its back, z to the
/// fingers), where the elbow is drawn to, and from 0 to 1 how far the hand is open, how far askew the rim lies in it, and whether it holds
/// a knob instead.
public readonly record struct Reach(Vector3 Wrist, Quaternion Turn, Vector3 Elbow, float Open = 0, float Askew = 1, float OnKnob = 0);

/// Takes a driver's arms to where his hands are wanted: shoulders, elbows, fingers follow.
public sealed class DriverRig(ModelView trunk, SoftArms arms)
{
    /// Where a wheel's rim or a knob lies in a hand, from the wrist.
    internal static readonly Vector3 RimInHand = new(0, -.030f, .074f), KnobInHand = new(0, -.034f, .074f);

    /// So many degrees at most.
    internal const float Askew = 38;

    readonly int spine = trunk.Model.Joint("spine");
    readonly Matrix4x4[] bones = new Matrix4x4[SoftArms.Bones * 2];

    /// How far the arms reach without growing.
    public const float Length = Driver.Upper + Driver.Lower;

    /// From the wrist, on the hand.
    public static readonly Vector3 Knuckles = new(0, -.01f, Driver.Palm);

    public static Vector3 Shoulder(bool isRight) => new(isRight ? Driver.ShoulderHalf : -Driver.ShoulderHalf, 0, 0);

    /// Body: how the trunk is moved and turned. Both hands reach from where it takes their shoulders.
    public void Pose(in Matrix4x4 body, in Reach left, in Reach right)
    {
        trunk.Poses[spine] = body with { Translation = body.Translation / 2 }; // shoulders reach further than a chest leans
        Stretch(false, left, body);
        Stretch(true, right, body);
        arms.Show(bones);
    }

    void Stretch(bool isRight, in Reach reach, in Matrix4x4 body)
    {
        const float wrist = Driver.Upper + Driver.Lower;
        var shoulder = Vector3.Transform(Shoulder(isRight), body);
        var elbow = Elbow(shoulder, reach.Wrist, reach.Elbow - shoulder, out float stretch);
        var hand = Matrix4x4.CreateFromQuaternion(reach.Turn) * Matrix4x4.CreateTranslation(reach.Wrist);
        // the upper arm turns with the elbow's hinge, and the forearm half of the way to the hand
        Vector3 hinge = Turns.Unit(Vector3.Cross(elbow - shoulder, reach.Wrist - elbow)), over = Turns.Unit(Vector3.Cross(reach.Wrist - shoulder, hinge));
        var back = Vector3.TransformNormal(Vector3.UnitY, hand);
        var own = bones.AsSpan(isRight ? SoftArms.Bones : 0, SoftArms.Bones);
        own[(int)SoftArms.Bone.Upper] = Limb(shoulder, elbow, over, stretch);
        own[(int)SoftArms.Bone.Fore] = From(Driver.Upper, Limb(elbow, reach.Wrist, over, stretch));
        own[(int)SoftArms.Bone.Turned] = From(Driver.Upper, Limb(elbow, reach.Wrist, back, stretch));
        own[(int)SoftArms.Bone.Hand] = From(wrist, hand);
        Fingers.Pose(own, isRight, reach);

        static Matrix4x4 From(float along, in Matrix4x4 bone) => Matrix4x4.CreateTranslation(0, 0, -along) * bone;
    }

    /// Too far away: the arm grows by up to an eighth, which nobody notices.
    public static Vector3 Elbow(Vector3 shoulder, Vector3 wrist, Vector3 pole, out float stretch)
    {
        var d = wrist - shoulder;
        float far = MathF.Max(.05f, d.Length());
        d /= far;
        stretch = Math.Clamp(far / (Length * .985f), 1, 1.14f);
        float a = Driver.Upper * stretch, b = Driver.Lower * stretch;
        return TwoBones.Joint(shoulder, d, MathF.Min(far, (a + b) * .999f), Vector3.Normalize(pole - d * Vector3.Dot(pole, d)), a, b);
    }

    static Matrix4x4 Limb(Vector3 from, Vector3 to, Vector3 up, float stretch)
    {
        var z = Vector3.Normalize(to - from);
        var x = Vector3.Normalize(Vector3.Cross(up, z));
        var y = Vector3.Cross(z, x);
        z *= stretch;
        return new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, from.X, from.Y, from.Z, 1);
    }

    /// A hand on the wheel's rim: its wrist, and how it is turned. Clock: degrees from the top, to the right. Over: from 1 with
    /// the arm over the other one to −1 with the arm under it.
    public static (Vector3 Wrist, Quaternion Turn) Hold(bool isRight, float clock, in Rim rim, float over = 0)
    {
        var (outward, along) = rim.Ways(clock);
        var held = rim.Centre + outward * rim.Radius;
        var arm = Vector3.Normalize(held - ElbowFor(isRight, clock));
        float outwards = float.Lerp(.56f, -.15f, Math.Abs(over)); // its back shows, and the fingers close behind the rim; where arms cross there is no room for that
        return Grip(held, along, arm - rim.Axis * (.55f + over * (over > 0 ? .9f : .5f)) + outward * outwards, arm, RimInHand);
    }

    /// How far askew it lies in his hand then, from 0 to 1.
    public static float LiesAskew(bool isRight, float clock, in Rim rim, in Quaternion turn)
    {
        var along = Vector3.Transform(rim.Ways(clock).Along, Quaternion.Conjugate(turn));
        return Math.Clamp(MathF.Atan2(isRight ? -along.Z : along.Z, along.X) / (Askew * Deg), 0, 1);
    }

    /// Roughly where the elbow is then: it comes along a little as the hand goes over to the other side.
    static Vector3 ElbowFor(bool isRight, float clock)
    {
        float way = isRight ? 1 : -1, across = Math.Clamp(-clock * way / 60, 0, 1);
        return Shoulder(isRight) + Vector3.Lerp(new(way * .16f, -.30f, .10f), new(way * .12f, -.16f, .20f), across);
    }

    /// On the gear lever's knob.
    public static (Vector3 Wrist, Quaternion Turn) HoldKnob(Vector3 knob)
    {
        var arm = Vector3.Normalize(knob - Shoulder(true) - new Vector3(.16f, -.30f, .05f));
        return Grip(knob, Vector3.Normalize(new(1, 0, -.35f)), arm + new Vector3(0, -.25f, .6f), arm, KnobInHand);
    }

    /// What is held runs across the palm: along it lies the hand's x. A wrist bends sideways only so far; then it lies askew.
    static (Vector3, Quaternion) Grip(Vector3 held, Vector3 x, Vector3 ahead, Vector3 arm, Vector3 inHand)
    {
        const float bends = 18; // degrees
        var z = Vector3.Normalize(ahead - x * Vector3.Dot(ahead, x));
        var y = Vector3.Cross(z, x);
        float aside = MathF.Atan2(Vector3.Dot(arm, x), Math.Max(.05f, Vector3.Dot(arm, z))) / Deg, by = Math.Clamp(aside - Math.Clamp(aside, -bends, bends), -Askew, Askew);
        var (sin, cos) = MathF.SinCos(by * Deg);
        (x, z) = (x * cos - z * sin, z * cos + x * sin);
        var turn = Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
        return (held - y * inHand.Y - z * inHand.Z, turn);
    }
}
