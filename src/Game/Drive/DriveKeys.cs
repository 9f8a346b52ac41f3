using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// The keys of a drive that aren't pedals or wheel.
public sealed class DriveKeys : Component
{
    public required VehicleHandler truck { get; init; }
    public required Hints hints { get => field.IfAlive!; init; }

    protected override void OnCreated()
    {
        On(Controls.Accelerate, () => { if (!FirstMinutes.HasDriven) truck.CheckThrottleBlockedByHandbrake(); });
        On(Controls.Camera, () => { if (hints is { IsOfferingCab: true }) truck.ve?.ShowCabinCamera(); else truck.CycleDrivingCamera(); });
        On(Controls.Mirrors, hints.SwitchMirrors);
        On(Controls.Wipers, truck.ToggleWiper);
        On(Controls.WindowDown, truck.OnWindowDown);
        On(Controls.WindowUp, truck.OnWindowUp);
        On(Controls.EngineBrake, () => truck.ToggleJakeBrake());
        On(Controls.AntiLock, truck.ToggleABS);
        On(Controls.Help, HelpChoice.ShowOrNext);
        On(Controls.Beacon, () => { if (truck.Beacon is { } beacon) beacon.switchedOn ^= true; });
        Game.Input[Controls.Cab].Pressed.Listen(this, () => { if (GameUiManager.Instance?.DriverScreen.Accept() != true) truck.SpawnFppPlayer(); });
    }

    /// In the cab only.
    void On(Control control, Action act) => Game.Input[control].Pressed.Listen(this, () => { if (truck is { vc: not null, IsOnFoot: false }) act(); });

    protected override void OnUpdate()
    {
        if (!truck.IsHandbrakeApplied()) GameUiManager.Instance?.CloseAlert(VehicleHandler.releaseHandbrakeAlertKey);
    }
}
