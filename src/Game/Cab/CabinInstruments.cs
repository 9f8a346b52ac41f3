/*
 * Carries the truck's state into the cab's model after each update: wheel and telltales directly,
 * needles through Point, which lets them lag, and last the gear window. The window is written only
 * when the gear has changed and the driver's hand isn't reaching. The CabinView must sit on the
 * same Thing.
 */
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Dial = Roadmirth.Models.Dial;
using Lamps = Roadmirth.Simulation.Lamps;

namespace Roadmirth.Game.Cab;

/// Moves what moves in the cab: the wheel, needles, telltales, the gear window.
[Order(20)]
public sealed class CabinInstruments : Component
{
    public required VehicleController vehicle { get; init; }

    /// Counts in the player's own unit.
    internal static Dial SpeedDial => UnitFormatter.UseMph ? Dial.Miles : Dial.All[0];

    CabinView cabin = null!;
    /// <summary>
    /// No gear has this number, so the first pass writes the window; enabling sets it again for the
    /// same reason.
    /// </summary>
    int gear = int.MinValue;

    protected override void OnCreated() => cabin = Thing.Get<CabinView>()!;
    protected override void OnEnabled() => gear = int.MinValue;

    protected override void OnLateUpdate()
    {
        cabin.Wheel = vehicle.Steering.Wheel;
        cabin.Light("telltale left", vehicle.Lights.IsLit(Lamps.Left));
        cabin.Light("telltale right", vehicle.Lights.IsLit(Lamps.Right));
        cabin.Light("telltale beam", vehicle.Lights.HighBeam);
        cabin.Light("telltale brake", vehicle.Brakes.Handbrake > .5f);
        Point();
        // a number that changed before his hand had moved the lever would come by itself
        if (vehicle.Powertrain is not { } drive || drive.Transmission.Gear == gear || vehicle.Thing.Get<DriverHands>() is { IsReaching: true }) return;
        gear = drive.Transmission.Gear;
        cabin.Gear = gear < 0 ? "R" : gear == 0 ? "N" : gear.ToString(System.Globalization.CultureInfo.InvariantCulture);
    }

    const float warm = 86, warmsUp = .02f, dampens = 6;
    float water = 55;

    /// Needles have weight.
    void Point()
    {
        if (vehicle.Powertrain is not { } drive) return;
        float rpm = drive.Engine.Rpm, seconds = Clock.Delta;
        cabin.Speed = SpeedDial;
        // Drifts slowly to 86 with the engine running and to 50 without; the needle then lags
        // behind this value in turn.
        water += ((drive.Engine.IsRunning ? warm : 50) - water) * Approach.Share(warmsUp, seconds);
        for (int i = 0; i < needles.Length; i++)
        {
            // Fuel is a share of the tank, and Max keeps a capacity of 0 from dividing. Dials not
            // named here show rpm / 400, which stops at 5 from 2000 rpm.
            float value = Dial.All[i].Name switch
            {
                "speed" => UnitFormatter.ConvertSpeedFromKmh(VehicleManager.Instance?.ActiveVehicle?.dashGUIController.Speed ?? 0),
                "rpm" => rpm,
                "fuel" => drive.Tank.Amount / Math.Max(1, drive.Tank.Capacity),
                "water" => water,
                "air" => 9.5f - 1.5f * vehicle.Brakes.Pressure,
                _ => Math.Min(5, rpm / 400),
            };
            needles[i] += (value - needles[i]) * Approach.Share(dampens, seconds);
            // Place 0 takes the dial in the player's unit, chosen above, to match the converted
            // speed.
            cabin.Show(i == 0 ? cabin.Speed : Dial.All[i], needles[i]);
        }
    }

    readonly float[] needles = new float[Dial.All.Length];
}
