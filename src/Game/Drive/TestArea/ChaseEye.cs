using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Follows a truck from behind, or from above for manoeuvring. Dragging looks around.
sealed class ChaseEye(VehicleController vehicle) : Component
{
    const float alone = 19, withTrailer = 34;
    readonly Thing truck = vehicle.Thing;
    float yaw, looks, tilts, back = alone;
    bool isAbove;

    protected override void OnEnabled()
    {
        Game.Input[Shell.Controls.Camera].Pressed.Listen(this, () => isAbove = !isAbove);
        yaw = Heading;
        Look();
    }

    float Heading => MathF.Atan2(truck.Forward.X, truck.Forward.Z);

    protected override void OnLateUpdate()
    {
        foreach (var finger in Game.Input.Fingers)
            if (finger is { Id: 0, BeganOnScreen: false })
            {
                looks += finger.Moved.X * .005f;
                tilts = Math.Clamp(tilts + finger.Moved.Y * .003f, -.2f, .8f);
            }
        yaw += MathF.IEEERemainder(Heading - yaw, MathF.Tau) * (1 - MathF.Exp(-2.2f * Clock.Delta));
        back += ((vehicle.Hitch is { IsAttached: true } ? withTrailer : alone) - back) * Math.Min(1, 1.5f * Clock.Delta);
        Look();
    }

    void Look()
    {
        var (tilt, far) = isAbove ? (1.45f, 38f) : (.24f + tilts, back);
        Thing.Rotation = Turns.InRadians(tilt, yaw + looks);
        var middle = truck.WorldPosition + truck.Forward * (isAbove ? -6 : -1) + new Vector3(0, 2.2f, 0);
        Thing.Position = middle - Thing.Forward * far;
    }
}
