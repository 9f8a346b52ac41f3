using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// In the cab the truck's own instruments tell everything but one thing: that it or its trailer has been hurt.
public sealed class CabNotes : Layer
{
    static readonly Font value = new(15, 20, 700, 0, true);

    /// Somebody looks from the driver's seat.
    public static bool IsSeen => VehicleManager.Instance?.ActiveVehicle?.ve?.IsPlayerInside == true;
    static VehicleController? Truck => VehicleManager.Instance?.ActiveVehicle?.vc;

    public CabNotes()
    {
        Add(new Row(8, Note("wrench", static () => Truck), Note("trailer", static () => Truck?.Hitch?.Trailer?.Vehicle)));
        this.Untouchable().Unmirrored();
    }

    static Node Note(string icon, Func<VehicleController?> vehicle)
    {
        int Whole() => (int)MathF.Round((1 - (vehicle()?.Damage.Amount ?? 0)) * 100);
        var (sign, text) = (new Sign(icon, 20), new Text("", value).Whole().Show(Whole, static whole => $"{whole.ToString(System.Globalization.CultureInfo.InvariantCulture)}%"));
        return new Row(8, sign, text).Packed(Align.Center).Pad(14, 0).Height(40).Looks(Look.SmallHud)
            .Poll(() => IsSeen ? Whole() : 100, (part, whole) => (part.Visible, sign.Ink, text.Ink) = (whole < 100, whole < 50 ? Look.Bad : Look.Cream2, whole < 50 ? Look.Bad : Look.Cream));
    }
}
