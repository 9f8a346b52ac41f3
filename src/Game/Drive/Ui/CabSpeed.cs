/*
 * Shows speed, unit, fuel and condition in one row that appears only while the player sits inside
 * the active truck. Each figure is given as a function that looks the truck up again, so a change
 * of truck needs no rebuilding.
 */
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// In the cab the truck's own instruments tell everything, but some figures are too small there to be read in passing. They
/// stand above the windscreen: the dashboard stays free.
public sealed class CabSpeed : Layer
{
    static readonly Font speed = new(30, 32, 800, 0, true), unit = new(13, 16, 800), value = new(15, 20, 700, 0, true);

    /// Somebody looks from the driver's seat.
    public static bool IsSeen => VehicleManager.Instance?.ActiveVehicle?.ve?.IsPlayerInside == true;
    static VehicleController? Truck => VehicleManager.Instance?.ActiveVehicle?.vc;

    public CabSpeed(Dashboard dashboard)
    {
        // Fuel is cut to whole litres, so 49.9 reads 49. Without a tank it reads 0 but isn't red,
        // because a comparison with null is false. Condition is what damage leaves: .25 reads 75%,
        // and it turns red above .5.
        Add(new Row(8,
            new Text("0", speed).Whole().Show(() => SpeedGauage.Speed(dashboard.Speed, SpeedGauage.IsInMiles), static now => Number(now)),
            new Text("KPH", unit).Faint().Whole().Show(static () => SpeedGauage.IsInMiles, static miles => SpeedGauage.Unit(miles)),
            Figure("fuel", static () => (int)(Truck?.Tank?.Amount ?? 0), static litres => $"{Number(litres)} L", static () => Truck?.Tank?.Amount < TruckPanel.LowFuel),
            Figure("wrench", static () => (int)MathF.Round((1 - (Truck?.Damage.Amount ?? 0)) * 100), static whole => $"{Number(whole)}%", static () => Truck?.Damage.Amount > .5f)).Packed(Align.Center));
        this.Pad(16, 0).AtLeast(118).Height(48).Looks(Look.SmallHud).Untouchable().Unmirrored()
            .Poll(static () => IsSeen, static (part, inside) => part.Visible = inside);
    }

    /// <summary>
    /// The warning is polled apart from the number, so its limit is tested on the exact amount and
    /// not on the rounded figure.
    /// </summary>
    static Node Figure(string icon, Func<int> number, Func<int, Words> say, Func<bool> isBad)
    {
        var (sign, text) = (new Sign(icon, 18), new Text("", value).Whole().Show(number, say));
        return new Row(6, sign, text).Pad(8, 0, 0, 0).Poll(isBad, (_, bad) => (sign.Ink, text.Ink) = bad ? (Look.Bad, Look.Bad) : (Look.Cream2, Look.Cream));
    }

    /// <summary>
    /// The invariant culture keeps the digits alike whatever the system's language.
    /// </summary>
    static string Number(int number) => number.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
