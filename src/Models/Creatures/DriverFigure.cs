/*
 * Seats a person at a wheel and lays his hands on it. Build makes the meshes once for a shape,
 * with the fingers already closed; a figure is then made with the same shape, so that its bones
 * match those the meshes are tied to. The constructor sets the legs for good. Each call of Pose
 * solves the whole skeleton for leaning and looking, then Take replaces the bones of both arms so
 * that the wrists reach the places asked for.
 */
namespace Roadmirth.Models.Creatures;

/// Somebody at a steering wheel, as others see him through the glass. Places are told from between his shoulders, as in the cab.
public sealed class DriverFigure
{
    /// <summary>
    /// One entry for each level that Build makes; change both together.
    /// </summary>
    static readonly float[] until = [40, 110, 260];
    readonly BodyRig rig;
    readonly Solver solver;
    readonly float[] pose;
    readonly Arm[] arms;
    readonly int chest;
    readonly int[] headYaw, lean;

    sealed record Arm(float Side, int Upper, int Fore, int Hand, Vector3 Shoulder, Vector3 Elbow, Vector3 Wrist);

    internal static SoftMesh[] Build(Person.Shape shape) => [.. Enumerable.Range(0, 3).Select(level =>
    {
        var rig = Person.MakeRig(shape);
        return Fur.Cast([.. Person.Build(shape, rig, level).Corners.Select(corner => corner with { At = corner.At + Closed(corner, rig, shape.Height) })]);
    })];

    /// Fingers that hang down on the pavement close around the wheel's rim here.
    static Vector3 Closed(in Corner corner, BodyRig rig, float height)
    {
        const float knuckles = .44f, inwards = .034f, down = .012f; // of his height, metres
        // Only corners whose first bone is a hand move, and only up to knuckle height: at 1.80 m
        // that is .792 m. A right finger below it shifts by (-.034, -.012, 0), a left one by
        // (.034, -.012, 0).
        float side = corner.Skin.A == rig["handR"] ? 1 : corner.Skin.A == rig["handL"] ? -1 : 0;
        return side == 0 || corner.At.Y > knuckles * height ? default : new(-side * inwards, -down, 0);
    }

    internal DriverFigure(Person.Shape shape, SoftMesh[] levels, Vector3[] colours)
    {
        rig = Person.MakeRig(shape);
        (solver, pose, chest) = (new(rig), new float[rig.ChannelCount], rig["chest"]);
        Body = new(levels, until, rig.Bones.Count);
        colours.CopyTo(Body.Colours, 0);
        arms = [.. new[] { (Name: "L", Way: -1f), (Name: "R", Way: 1f) }.Select(side => new Arm(side.Way, rig["arm" + side.Name], rig["fore" + side.Name], rig["hand" + side.Name],
            rig.Bones[rig["arm" + side.Name]].Rest, rig.Bones[rig["fore" + side.Name]].Rest, rig.Bones[rig["hand" + side.Name]].Rest))];
        Origin = arms[1].Shoulder with { X = 0 };
        Spine = rig.Bones[rig["spine"]].Rest - Origin;
        (headYaw, lean) = (rig.Channels["look.yaw"], rig.Channels["spine.pitch"]);
        // Written once: Pose changes only the channels for looking and leaning, so he stays
        // seated.
        foreach (var (channel, value) in new[] { ("legs.x", .03f), ("legs.y", .50f), ("legs.z", .46f), ("legs.heel", -28f), ("legs.knee", 8f) })
            foreach (int at in rig.Channels[channel]) pose[at] = value;
    }

    public BodyView Body { get; }
    /// Between his shoulders, from where the body stands.
    public Vector3 Origin { get; }
    /// The joint about which he leans.
    public Vector3 Spine { get; }
    public Vector3 Shoulder => arms[1].Shoulder - Origin;
    public float ArmLength => Vector3.Distance(arms[1].Shoulder, arms[1].Elbow) + Vector3.Distance(arms[1].Elbow, arms[1].Wrist);

    /// Degrees: how far he leans towards the wheel, and looks to the right.
    public void Pose(float leaning, float looking, in Reach left, in Reach right)
    {
        foreach (int at in headYaw) pose[at] = looking;
        foreach (int at in lean) pose[at] = leaning;
        // Has to come before the arms: Take reads the chest from this result and writes over the
        // arm bones that it leaves.
        solver.Solve(pose, Body.Bones);
        Take(arms[0], left);
        Take(arms[1], right);
    }

    void Take(Arm arm, in Reach reach)
    {
        var bones = Body.Bones;
        // The shoulder moves with the leaning chest, but the wrist's goal does not: the hands stay
        // on the wheel while he leans.
        Vector3 shoulder = Vector3.Transform(arm.Shoulder, bones[chest]), wrist = reach.Wrist + Origin, way = wrist - shoulder;
        // Never quite the full length: a straight arm would leave no plane for the elbow and no
        // hinge below. With .30 and .25 the limit is .54945, and a goal at .60 is missed by the
        // rest.
        float upper = Vector3.Distance(arm.Shoulder, arm.Elbow), fore = Vector3.Distance(arm.Elbow, arm.Wrist), far = Math.Min(way.Length(), (upper + fore) * .999f);
        way = Turns.Unit(way);
        var pole = reach.Elbow + Origin - shoulder;
        // The part of the pole along the arm is taken away, so what remains only says to which
        // side the elbow goes.
        var elbow = TwoBones.Joint(shoulder, way, far, Turns.Unit(pole - way * Vector3.Dot(pole, way)), upper, fore);
        wrist = shoulder + way * far;
        var hinge = Turns.Unit(Vector3.Cross(way, elbow - shoulder));
        bones[arm.Upper] = Limb(arm.Shoulder, arm.Elbow, shoulder, elbow, hinge);
        bones[arm.Fore] = Limb(arm.Elbow, arm.Wrist, elbow, wrist, hinge);
        // at rest the fingers hang down, and the back of the hand looks outwards
        var rest = Axes(new(0, 0, -arm.Side), new(arm.Side, 0, 0), new(0, -1, 0));
        // Read from left to right: wrist to zero, rest turn undone, new turn, then to the wrist
        // that was reached, which may be short of the goal.
        bones[arm.Hand] = Matrix4x4.CreateTranslation(-arm.Wrist) * Matrix4x4.Transpose(rest) * Matrix4x4.CreateFromQuaternion(reach.Turn) * Matrix4x4.CreateTranslation(wrist);
    }

    static Matrix4x4 Limb(Vector3 restFrom, Vector3 restTo, Vector3 from, Vector3 to, Vector3 hinge)
    {
        var (rest, now) = (Solver.Axes(restTo - restFrom, Vector3.UnitX), Solver.Axes(to - from, hinge));
        // The transpose undoes the rest turn only because its axes are perpendicular and of length
        // 1.
        return Matrix4x4.CreateTranslation(-restFrom) * Matrix4x4.Transpose(rest) * now * Matrix4x4.CreateTranslation(from);
    }

    /// <summary>
    /// The axes are rows, as Vector3.Transform multiplies a row by the matrix: (1, 0, 0) becomes x.
    /// </summary>
    static Matrix4x4 Axes(Vector3 x, Vector3 y, Vector3 z) => new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1);
}
