namespace Roadmirth.Models;

/// Where a hand should be, on the driver: its wrist, how it is turned (x along the knuckles, y out of its back, z to the
/// fingers), where the elbow is drawn to, and how far the hand is open.
public readonly record struct Reach(Vector3 Wrist, Quaternion Turn, Vector3 Elbow, float Open = 0);

/// Takes a driver's arms to where his hands are wanted: shoulders, elbows, fingers follow.
public sealed class DriverRig
{
    /// What lies in a hand: a wheel's rim or a knob, as far below the wrist as this, with the wrist this far behind.
    const float RimBelow = .030f, KnobBelow = .034f, Behind = .074f;

    sealed class Arm(Model model, string side, int way)
    {
        public readonly int Way = way, Upper = model.Joint(side + "upper arm"), Lower = model.Joint(side + "forearm"), Hand = model.Joint(side + "hand"),
            Fingers = model.Joint(side + "fingers"), Tips = model.Joint(side + "tips"), Thumb = model.Joint(side + "thumb");
    }

    readonly ModelView view;
    readonly Arm[] arms;
    readonly int spine, head;

    public DriverRig(ModelView view)
    {
        this.view = view;
        arms = [new(view.Model, "left ", -1), new(view.Model, "right ", 1)];
        (spine, head) = (view.Model.Joint("spine"), view.Model.Joint("head"));
    }

    /// How far the arms reach without growing.
    public const float Length = Driver.Upper + Driver.Lower;

    public static Vector3 Shoulder(bool isRight) => new(isRight ? Driver.ShoulderHalf : -Driver.ShoulderHalf, 0, 0);

    /// Body: how the trunk is moved and turned. Both hands reach from where it takes their shoulders.
    public void Pose(in Matrix4x4 body, in Reach left, in Reach right)
    {
        view.Poses[spine] = body;
        if (view.IsShown(head)) view.Poses[head] = Matrix4x4.CreateTranslation(view.Model.Joints[head].Pivot) * body;
        Stretch(arms[0], left, body);
        Stretch(arms[1], right, body);
    }

    void Stretch(Arm arm, in Reach reach, in Matrix4x4 body)
    {
        var shoulder = Vector3.Transform(Shoulder(arm.Way > 0), body);
        var elbow = Elbow(shoulder, reach.Wrist, reach.Elbow - shoulder, out float stretch);
        var hand = Matrix4x4.CreateFromQuaternion(reach.Turn) * Matrix4x4.CreateTranslation(reach.Wrist);
        var back = Vector3.TransformNormal(Vector3.UnitY, hand);
        view.Poses[arm.Upper] = Limb(shoulder, elbow, new(0, 1, .3f), stretch);
        view.Poses[arm.Lower] = Limb(elbow, reach.Wrist, back + new Vector3(0, .6f, 0), stretch);
        view.Poses[arm.Hand] = hand;
        if (arm.Fingers < 0) return;
        float curl = 1 - .62f * reach.Open;
        view.Poses[arm.Fingers] = Matrix4x4.CreateRotationX(1.15f * curl + .1f) * Matrix4x4.CreateTranslation(0, 0, Driver.Palm) * hand;
        view.Poses[arm.Tips] = Matrix4x4.CreateRotationX(1.65f * curl + .1f) * Matrix4x4.CreateTranslation(0, 0, Driver.Finger) * view.Poses[arm.Fingers];
        view.Poses[arm.Thumb] = Matrix4x4.CreateRotationX(.55f * curl) * Matrix4x4.CreateRotationY(-arm.Way * (.95f - .25f * curl))
            * Matrix4x4.CreateTranslation(-arm.Way * .030f, -.010f, .026f) * hand;
    }

    /// Too far away: the arm grows by up to an eighth, which nobody notices.
    static Vector3 Elbow(Vector3 shoulder, Vector3 wrist, Vector3 pole, out float stretch)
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

    /// A hand on the wheel's rim. Clock: degrees from the top, clockwise; everything as the driver's model sees it.
    public static Reach OnWheel(bool isRight, float clock, Vector3 centre, Vector3 axis, float radius, float open = 0)
    {
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, -axis));
        var up = Vector3.Cross(-axis, right);
        var (sin, cos) = MathF.SinCos(clock * Deg);
        Vector3 outward = right * sin + up * cos, along = right * cos - up * sin, rim = centre + outward * radius;
        var elbow = Shoulder(isRight) + new Vector3(isRight ? .16f : -.16f, -.30f, .10f);
        return Grip(rim, along, Vector3.Normalize(rim - elbow) - axis * .55f - outward * .15f, RimBelow, elbow, open);
    }

    public static Reach OnKnob(Vector3 knob, float open = 0)
    {
        var elbow = Shoulder(true) + new Vector3(.16f, -.30f, .05f);
        return Grip(knob, Vector3.Normalize(new(1, 0, -.35f)), Vector3.Normalize(knob - elbow) + new Vector3(0, -.25f, .6f), KnobBelow, elbow, open);
    }

    /// What is held runs across the palm: along it lies the hand's x.
    static Reach Grip(Vector3 held, Vector3 x, Vector3 ahead, float below, Vector3 elbow, float open)
    {
        var z = Vector3.Normalize(ahead - x * Vector3.Dot(ahead, x));
        var y = Vector3.Cross(z, x);
        var turn = Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
        return new(held + y * below - z * Behind, turn, elbow, open);
    }
}
