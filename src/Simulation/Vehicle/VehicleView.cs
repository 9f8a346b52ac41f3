using System.Globalization;

namespace Roadmirth.Simulation;

/// Shows a vehicle as it is at this moment: wheels, steering wheel, lamps, a trailer's legs. The model's joints and slots
/// are found by their names, and what a model lacks is left out.
[Order(10)]
public sealed class VehicleView : Component
{
    const float legs = .27f, raises = 2, lowers = 1, turns = 2; // metres, seconds
    static readonly (Slot Slot, Lamps Lamps)[] lamps =
    [
        (Slot.Head, Lamps.LowBeam | Lamps.HighBeam), (Slot.Fog, Lamps.Extra), (Slot.Tail, Lamps.Tail), (Slot.Marker, Lamps.Tail), (Slot.SideMarker, Lamps.Tail),
        (Slot.Brake, Lamps.Brake), (Slot.Reverse, Lamps.Reverse), (Slot.Left, Lamps.Left), (Slot.Right, Lamps.Right),
    ];
    /// With the engine the headlamps begin to glow, so that others see it by day.
    const float byDay = .4f;
    readonly List<(int Joint, int Wheel)> wheels = [];
    readonly Group<WheelHub> hubs = new();
    float raised; // 0 to 1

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
        raised = Vehicle.Wheels.FeetDown ? 0 : 1;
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
        View.Pose("steering", Vehicle.Steering.Wheel * MathF.PI / 180);
        foreach (var (slot, group) in lamps) View[slot].Glow = Vehicle.Lights.IsLit(group) ? 1 : slot == Slot.Head && Vehicle.Powertrain is { Engine.IsRunning: true } ? byDay : 0;
        raised = Math.Clamp(raised + Clock.Delta * (Vehicle.Wheels.FeetDown ? -1 / lowers : 1 / raises), 0, 1);
        float down = legs * (1 + MathF.Cos(raised * MathF.PI)) / 2;
        View.Pose("leg left", down);
        View.Pose("leg right", down);
        View.Pose("crank", raised * turns * MathF.Tau);
    }
}
