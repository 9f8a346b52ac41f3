using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// In the cab the truck's own instruments tell everything but one figure, which is too small there to be read in passing.
public sealed class CabSpeed : Layer
{
    static readonly Font speed = new(30, 32, 800, 0, true), unit = new(13, 16, 800);

    public CabSpeed(Dashboard dashboard)
    {
        Add(new Row(8,
            new Text("0", speed).Whole().Show(() => SpeedGauage.Speed(dashboard.Speed, SpeedGauage.IsInMiles), static now => now.ToString(System.Globalization.CultureInfo.InvariantCulture)),
            new Text("KPH", unit).Faint().Whole().Show(static () => SpeedGauage.IsInMiles, static miles => SpeedGauage.Unit(miles))).Packed(Align.Center));
        this.Pad(16, 0).AtLeast(118).Height(48).Looks(Look.SmallHud).Untouchable().Unmirrored()
            .Poll(static () => VehicleManager.Instance?.ActiveVehicle?.ve?.IsPlayerInside == true, static (part, inside) => part.Visible = inside);
    }
}
