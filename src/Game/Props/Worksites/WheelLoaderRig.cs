using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Poses a wheel loader, and rolls its wheels by the way that it drives. Angles in degrees; 0 is how the model was drawn.
public sealed class WheelLoaderRig(ModelView view) : MachineRig(view)
{
    const float leastRadius = .3f;
    static readonly string[] wheelNames = ["Wheel_FL", "Wheel_FR", "Wheel_RL", "Wheel_RR"];

    LoaderRig? arm;
    Vector3 lastPosition;
    float wheelRadius;

    /// 0: the bucket lies on the ground; 45: fully up.
    [Setting(-5, 50)] public float armAngle { get; set; }
    /// Positive curls it back for carrying, negative tips.
    [Setting(-100, 50)] public float bucketAngle { get; set; }
    /// Of the hinge by which it steers, positive to the right.
    [Setting(-40, 40)] public float bendAngle { get; set; }
    [Setting] public bool wheelsFollowMovement { get; set; } = true;
    /// Rolls them besides, in metres a second: for digging into a heap.
    [Setting(-5, 5)] public float wheelSpeed { get; set; }
    /// Degrees.
    [Reading] public float rolled { get; private set; }

    protected override Vector4 Angles => new(armAngle, bucketAngle, bendAngle, 0);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        lastPosition = Thing.Position; // against the site: the world moves at borders
    }

    protected override bool Setup()
    {
        arm = Skeleton.Has(LoaderRig.Parts) ? new(Skeleton) : null;
        var (low, high) = View.Model.SizeOf(wheelNames[0]);
        wheelRadius = Math.Max((high.Y - low.Y) / 2, leastRadius);
        return arm != null;
    }

    protected override void Pose() => arm!.Pose(armAngle, bucketAngle, bendAngle);

    protected override bool Roll()
    {
        float roll = wheelsFollowMovement ? Vector3.Dot(Thing.Position - lastPosition, Vector3.Transform(Vector3.UnitZ, Thing.Rotation)) : 0;
        roll += wheelSpeed * Clock.Delta;
        lastPosition = Thing.Position;
        if (Math.Abs(roll) <= 1e-5f) return false;
        rolled = Cycle.Wrap(rolled + roll / wheelRadius / Deg, 360);
        foreach (var name in wheelNames) Skeleton[name].Turn = Turns.Of(rolled, 0);
        return true;
    }
}
