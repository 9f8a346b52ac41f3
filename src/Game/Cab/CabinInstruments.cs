using Roadmirth.Models;
using Roadmirth.Simulation;
using Lamps = Roadmirth.Simulation.Lamps;

namespace Roadmirth.Game.Cab;

/// Moves what moves in the cab: wheel and hands, needles, telltales, the gear window.
[Order(20)]
public sealed class CabinInstruments : Component
{
    public required VehicleController vehicle { get; init; }

    CabinView cabin = null!;
    int gear = int.MinValue;

    protected override void OnCreated() => cabin = Thing.Get<CabinView>()!;
    protected override void OnEnabled() => gear = int.MinValue;

    protected override void OnLateUpdate()
    {
        cabin.Wheel = vehicle.Steering.Angle * Steering.Ratio;
        cabin.HoldWheel();
        cabin.Light("left", vehicle.Lights.IsLit(Lamps.Left));
        cabin.Light("right", vehicle.Lights.IsLit(Lamps.Right));
        cabin.Light("beam", vehicle.Lights.HighBeam);
        cabin.Light("brake", vehicle.Brakes.Handbrake > .5f);
        if (vehicle.Powertrain is not { } drive || drive.Transmission.Gear == gear) return;
        gear = drive.Transmission.Gear;
        cabin.ShowGear(gear < 0 ? "R" : gear == 0 ? "N" : gear.ToString(System.Globalization.CultureInfo.InvariantCulture));
    }
}
