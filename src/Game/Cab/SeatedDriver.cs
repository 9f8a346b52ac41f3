using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The driver as others see him: hands on the wheel, eyes into the bend.
public sealed class SeatedDriver : Component
{
    const float maxSteerAngle = 40, maxNeckRotation = 25, rotationSpeed = 5, handsFollow = 50;

    public required VehicleController vehicle { get; init; }
    /// The cab, which knows where the wheel is.
    public required Model Wheel { get; init; }

    DriverRig rig = null!;
    ModelView view = null!;
    int head;
    float turned;

    protected override void OnCreated()
    {
        view = Thing.Get<ModelView>()!;
        (rig, head) = (new(view), view.Model.Joint("head"));
    }

    protected override void OnLateUpdate()
    {
        if (!view.IsSeen && Clock.Frame > 10) return;
        float wheel = Math.Clamp(vehicle.Steering.Angle * Steering.Ratio, -handsFollow, handsFollow);
        var centre = Cabin.Wheel - Cabin.Eye - Driver.FromEye;
        rig.Pose(Matrix4x4.Identity, DriverRig.OnWheel(false, -58 + wheel, centre, Cabin.WheelAxis, .22f), DriverRig.OnWheel(true, 58 + wheel, centre, Cabin.WheelAxis, .22f));
        float wanted = maxNeckRotation * Math.Clamp(vehicle.Steering.Angle / maxSteerAngle, -1, 1);
        turned += (wanted - turned) * Math.Clamp(Clock.Delta * rotationSpeed, 0, 1);
        view.Poses[head] = Matrix4x4.CreateRotationY(turned * MathF.PI / 180) * view.Poses[head];
    }
}
