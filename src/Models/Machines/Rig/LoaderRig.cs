namespace Roadmirth.Models;

/// Poses a wheel loader from three angles; the bell crank and all rams follow.
public sealed class LoaderRig
{
    /// Without these it can't move.
    public static readonly string[] Parts =
    [
        "FrontFrame", "LiftArm", "Bucket", "BellCrank", "Pin_BucketLink", "Wheel_FL", "Wheel_FR", "Wheel_RL", "Wheel_RR",
        .. new[] { "TiltLink", "TiltRamRod", "TiltRamBarrel", "LiftRamRod", "LiftRamBarrel" }.SelectMany(part => new[] { part + "_L", part + "_R" }),
    ];

    readonly Bone front, arm, bucket, crank, pin, link;
    readonly Vector3 across;
    readonly float crankRadius, linkLength, sign;
    readonly Aimed[] aimed;

    public LoaderRig(Skeleton s)
    {
        (front, arm, bucket, crank, pin, link) = (s["FrontFrame"], s["LiftArm"], s["Bucket"], s["BellCrank"], s["Pin_BucketLink"], s["TiltLink_L"]);
        across = Vector3.Normalize(s["Wheel_FR"].World - s["Wheel_FL"].World);
        crankRadius = Hinge.Level(link.World - crank.World, across).Length();
        linkLength = Hinge.Level(pin.World - link.World, across).Length();
        sign = Hinge.Turned(pin.World, arm.World, across, 1).Y >= pin.World.Y ? 1 : -1;
        aimed =
        [
            .. new[] { "_L", "_R" }.SelectMany(side => new[]
            {
                new Aimed(s["TiltLink" + side], pin), new(s["TiltRamRod" + side], s["TiltRamBarrel" + side]),
                new(s["TiltRamBarrel" + side], s["TiltRamRod" + side]), new(s["LiftRamRod" + side], s["LiftRamBarrel" + side]),
                new(s["LiftRamBarrel" + side], s["LiftRamRod" + side]),
            }),
        ];
    }

    /// Room left before crank and links would come apart: below 0 they cannot meet.
    public float Gap { get; private set; }

    /// Bend: of the hinge in its middle, positive to the right.
    public void Pose(float lift, float curl, float bend = 0)
    {
        front.Turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, bend * Deg);
        var axis = front.Out(across);
        arm.Turn = bucket.Turn = crank.Turn = Quaternion.Identity;
        arm.About(axis, sign * lift);
        bucket.About(axis, sign * curl);
        var (c, near) = (crank.World, link.World);
        var (a, b, gap) = Hinge.Meet(c, crankRadius, pin.World, linkLength, axis);
        Gap = gap;
        var joint = (a - near).Length() < (b - near).Length() ? a : b; // the crank keeps to its side
        crank.About(axis, Hinge.Between(Hinge.Level(near - c, axis), Hinge.Level(joint - c, axis), axis));
        foreach (var part in aimed) part.Aim(axis);
    }
}
