using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Poses an excavator, or a forestry machine with the same arm. Angles in degrees; 0 is how the model was drawn.
public sealed class ExcavatorRig(ModelView view) : MachineRig(view)
{
    DiggerRig? arm;

    /// The upper structure on its tracks: positive to the right.
    [Setting(-180, 180)] public float swingAngle { get; set; }
    [Setting(-35, 40)] public float boomAngle { get; set; }
    /// Positive pushes the stick out.
    [Setting(-45, 60)] public float stickAngle { get; set; }
    /// Positive curls the bucket further, negative opens it.
    [Setting(-55, 30)] public float bucketAngle { get; set; }

    /// Once the parts are found.
    public Bone? Bucket => arm == null ? null : Skeleton.Find("Bucket");

    protected override Vector4 Angles => new(swingAngle, boomAngle, stickAngle, bucketAngle);

    protected override bool Setup()
    {
        arm = Skeleton.Has(DiggerRig.Parts) ? new(Skeleton) : null;
        return arm != null;
    }

    protected override void Pose() => arm!.Pose(swingAngle, boomAngle, stickAngle, bucketAngle);
}
