using System.Globalization;

namespace Roadmirth.Simulation;

/// Shows a vehicle as it is at this moment: wheels, steering wheel, lamps, a trailer's legs. The model's joints and slots
/// are found by their names, and what a model lacks is left out.
[Order(10)]
public sealed class VehicleView : Component
{
    const float legs = .27f; // metres
    static readonly (Slot Slot, Lamps Lamps)[] lamps =
    [
        (Slot.Head, Lamps.LowBeam | Lamps.HighBeam), (Slot.Fog, Lamps.Extra), (Slot.Tail, Lamps.Tail), (Slot.Marker, Lamps.Tail),
        (Slot.Brake, Lamps.Brake), (Slot.Reverse, Lamps.Reverse), (Slot.Left, Lamps.Left), (Slot.Right, Lamps.Right),
    ];
    readonly List<(int Joint, int Wheel)> wheels = [];
    readonly Group<WheelHub> hubs = new();
    float down;

    public required VehicleController Vehicle { get; init; }
    public required ModelView View { get; init; }

    protected override void OnCreated()
    {
        foreach (var hub in Thing.All<WheelHub>()) hubs.Add(hub);
        // a model counts its axles from the front, as the vehicle does
        for (int i = 0; i < View.Model.Joints.Length; i++)
            if (View.Model.Joints[i].Name.Split(' ') is ["steer" or "wheel", var axle, var side]
                && int.TryParse(axle, CultureInfo.InvariantCulture, out int number))
                wheels.Add((i, (number - 1) * 2 + (side == "right" ? 1 : 0)));
        down = Vehicle.Wheels.FeetDown ? legs : 0;
    }

    protected override void OnLateUpdate()
    {
        int at = 0;
        foreach (var hub in hubs)
        {
            foreach (var (joint, wheel) in wheels)
                if (wheel == at) View.Poses[joint] = Matrix4x4.CreateFromQuaternion(hub.Thing.Rotation) * Matrix4x4.CreateTranslation(hub.Thing.Position);
            at++;
        }
        View.Pose("steering", Vehicle.Steering.Angle * MathF.PI / 180 * Steering.Ratio);
        foreach (var (slot, group) in lamps) View[slot].Glow = Vehicle.Lights.IsLit(group) ? 1 : 0;
        down += Math.Clamp((Vehicle.Wheels.FeetDown ? legs : 0) - down, -.2f * Clock.Delta, .4f * Clock.Delta);
        View.Pose("leg left", down);
        View.Pose("leg right", down);
    }
}
