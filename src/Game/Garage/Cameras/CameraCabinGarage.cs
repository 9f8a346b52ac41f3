namespace Roadmirth.Game.Garage;

/// Looks around in the cab of the truck on the stand. Its object's parent stands at the driver's eye.
[Order(100)]
public sealed class CameraCabinGarage : Component
{
    /// With the usual sensitivity of 0.15, 100 pixels are 12 degrees.
    const float pixel = .8f;

    public float sensibilityX { get; init; } = .15f;
    public float sensibilityY { get; init; } = .12f;
    public float leftHorizontalAngle { get; init; } = 60;
    public float rightHorizontalAngle { get; init; } = 60;
    public float verticalAngle { get; init; } = 25;
    public float minVerticalAngle { get; init; } = -30;
    public bool invertXInput { get; init; }
    public bool invertYInput { get; init; }
    public bool snapRotation { get; init; } = true;
    public float snapSmoothSpeed { get; init; } = 25;
    public float normalSmoothSpeed { get; init; } = 8;
    public bool useDefaultRotationOnEnable { get; init; }
    public Vector3 defaultLocalRotation { get; init; }

    float targetYaw, targetPitch;

    protected override void OnEnabled()
    {
        if (useDefaultRotationOnEnable) Thing.Rotation = Turns.Of(defaultLocalRotation.X, defaultLocalRotation.Y);
        var angles = Turns.Angles(Thing.Rotation);
        (targetPitch, targetYaw) = (angles.X, angles.Y);
    }

    public void ResetView() => Turn(0, 0);

    /// As far as the neck goes; at once while nobody looks.
    public void Turn(float yaw, float pitch)
    {
        (targetYaw, targetPitch) = (Math.Clamp(yaw, -leftHorizontalAngle, rightHorizontalAngle), Math.Clamp(pitch, minVerticalAngle, verticalAngle));
        if (!Thing.ActiveInScene) Thing.Rotation = Turns.Of(targetPitch, targetYaw);
    }

    protected override void OnLateUpdate()
    {
        var drag = (GarageLook.Drag(Game, pullsWorld: false) ?? default) * pixel * new Vector2(invertXInput ? -1 : 1, invertYInput ? -1 : 1);
        targetYaw = Math.Clamp(targetYaw + drag.X * sensibilityX, -leftHorizontalAngle, rightHorizontalAngle);
        targetPitch = Math.Clamp(targetPitch + drag.Y * sensibilityY, minVerticalAngle, verticalAngle);
        Thing.Rotation = Quaternion.Slerp(Thing.Rotation, Turns.Of(targetPitch, targetYaw), Approach.Share(snapRotation ? snapSmoothSpeed : normalSmoothSpeed, Clock.RealDelta));
    }
}
