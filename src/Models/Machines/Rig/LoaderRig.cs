namespace Roadmirth.Models;

/// Poses a wheel loader from two angles; the bell crank and all rams follow.
public sealed class LoaderRig
{
    /// Without these it can't move.
    public static readonly string[] Parts =
    [
        "LiftArm", "Bucket", "BellCrank", "Pin_BucketLink", "Wheel_FL", "Wheel_FR", "Wheel_RL", "Wheel_RR",
        .. new[] { "TiltLink", "TiltRamRod", "TiltRamBarrel", "LiftRamRod", "LiftRamBarrel" }.SelectMany(part => new[] { part + "_L", part + "_R" }),
    ];

    readonly Bone arm, bucket, crank, pin, link;
    readonly Vector3 axis;
    readonly float crankRadius, linkLength, sign;
    readonly Aimed[] aimed;

    public LoaderRig(Skeleton s)
    {
        (arm, bucket, crank, pin, link) = (s["LiftArm"], s["Bucket"], s["BellCrank"], s["Pin_BucketLink"], s["TiltLink_L"]);
        axis = Vector3.Normalize(s["Wheel_FR"].World - s["Wheel_FL"].World);
        crankRadius = Hinge.Level(link.World - crank.World, axis).Length();
        linkLength = Hinge.Level(pin.World - link.World, axis).Length();
        sign = Hinge.Turned(pin.World, arm.World, axis, 1).Y >= pin.World.Y ? 1 : -1;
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

    public void Pose(float lift, float curl)
    {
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
