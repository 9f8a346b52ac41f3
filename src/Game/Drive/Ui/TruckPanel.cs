using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// What the truck tells its driver: speed, gear, fuel, how whole truck and trailer are, and its lamps.
public sealed class TruckPanel : Layer
{
    static readonly Font gear = new(16, 20, 800), value = new(15, 20, 700, 0, true);

    static VehicleHandler? Handle => VehicleManager.Instance?.ActiveVehicle;
    static VehicleController? Truck => Handle?.vc;
    static Lights? Lights => Truck?.Lights;

    public LampSign Handbrake { get; }
    public Text Speed { get; }
    /// What the truck has left of everything: fuel, health …
    public Column Gauges { get; }
    /// Beside the gear.
    public Row Readings { get; }

    public TruckPanel()
    {
        Speed = new Text("0", Font.Figure).Whole().Show(static () => SpeedGauage.Speed(Handle?.dashGUIController.Speed ?? 0, SpeedGauage.IsInMiles), static speed => Number(speed));
        Speed.Poll(static () => RoadNavigator.Instance is { IsTooFast: true }, static (text, brakes) => text.Ink = brakes ? Look.Road : Look.Cream);
        Handbrake = new LampSign("handbrake", static () => Truck?.Brakes.Handbrake > .5f, static () => Tap(Controls.ParkingBrake), isWarning: true)
            .Poll(static () => Handle?.HandbrakeAsked ?? 0, static (lamp, times) => { if (times > 0) lamp.Blink(); });
        Add(new Column(14,
            new Row(
                new Column(4, Speed, Readings = new Row(8,
                    new Text("", gear).Faint().Whole().Show(static () => SpeedGauage.Unit(SpeedGauage.IsInMiles), static unit => unit),
                    new Layer(new Text("N", gear).Whole().Show(static () => Gear, static now => now).Pin()).Size(42, 28).Looks(Look.Gear)))
                    .Width(146),
                Gauges = new Column(8,
                    Gauge("fuel", static () => Truck?.Tank is { Capacity: > 0 } tank ? tank.Amount / tank.Capacity : 0, static () => Truck?.Tank?.Amount <= FuelManager.LowFuel,
                        static () => (int)(Truck?.Tank?.Amount ?? -1), static litres => litres < 0 ? "–" : $"{Number(litres)} L"),
                    Gauge("wrench", static () => 1 - (Truck?.Damage.Amount ?? 1), static () => Truck?.Damage.Amount > .5f || VehicleDamageManager.Instance is { IsFresh: true }, static () => Whole(Truck), Percent),
                    Gauge("trailer", static () => Trailer is { } trailer ? 1 - trailer.Damage.Amount : 0, static () => Trailer?.Damage.Amount > .5f || VehicleDamageManager.Instance is { IsLoadFresh: true },
                        static () => Whole(Trailer), Percent)).Packed(Align.Center).Grow()),
            new Row(
                new LampSign("turn-left", static () => Lights?.IsLit(Lamps.Left) == true, static () => Press(static state => state with { LeftBlinker = true })),
                new LampSign("low-beam", static () => Lights?.LowBeam == true, static () => Press(static state => state with { LowBeam = true })),
                new LampSign("high-beam", static () => Lights?.HighBeam == true, static () => Press(static state => state with { HighBeam = true })),
                Handbrake,
                new LampSign("cruise", static () => Truck?.Cruise?.IsActive == true),
                new LampSign("road", static () => Truck?.Steering.IsLed == true),
                new LampSign("engine", static () => Handle?.IsEngineRunning() == true, static () => Press(static state => state with { Engine = true })),
                new LampSign("hazard", static () => Lights?.Hazards == true, static () => Press(static state => state with { Hazards = true }), isWarning: true),
                new LampSign("turn-right", static () => Lights?.IsLit(Lamps.Right) == true, static () => Press(static state => state with { RightBlinker = true }))).Packed(Align.Spread)));
        this.Pad(22, 18, 22, 14).Size(376, 178).Looks(Look.Hud).Unmirrored();
        // the cab has instruments of its own
        this.Poll(static () => Handle?.ve?.IsPlayerInside == true, static (panel, inside) => panel.Visible = !inside);
        // and a bay may lie under them
        this.Poll(static () => Truck is { Powertrain.Transmission.Gear: < 0, Hitch.IsAttached: true } && RoadNavigator.Instance is { IsInYard: true }, static (panel, isParking) =>
        {
            const float passes = .3f; // seconds
            float from = panel.Alpha, to = isParking ? 0 : 1;
            panel.Still().Animate(passes, t => panel.Alpha = float.Lerp(from, to, t));
        });
    }

    static string Gear => Truck is not { Powertrain: { } drive } truck ? "N"
        : SpeedGauage.Gear(drive.Transmission.Gear, !drive.Engine.IsRunning || truck.Brakes.Handbrake > .5f, truck.Speed < .3f);

    static VehicleController? Trailer => Truck?.Hitch?.Trailer?.Vehicle;
    static int Whole(VehicleController? vehicle) => vehicle == null ? -1 : (int)MathF.Round((1 - vehicle.Damage.Amount) * 100);
    static string Number(int number) => number.ToString(System.Globalization.CultureInfo.InvariantCulture);
    public static Words Percent(int percent) => percent < 0 ? "–" : $"{Number(percent)}%";

    /// The driver's own hand says in every step whether it is pulled: what is written beside him is gone at once.
    static void Tap(Control control)
    {
        var lever = GameHost.Current.Input[control];
        lever.Touch(1);
        lever.Touch(0);
    }

    static void Press(Func<InputState, InputState> change)
    {
        if (Truck is { Input.ReadsPlayer: true } truck) truck.Input.State = change(truck.Input.State);
    }

    public static Node Gauge(string icon, Func<float> share, Func<bool> isBad, Func<int> number, Func<int, Words> say)
    {
        var (sign, bar, text) = (new Sign(icon, 20), new Bar(), new Text("", value).Aligned(Align.End).Whole().Show(number, say));
        return new Row(12, sign, bar.Grow().Poll(() => MathF.Round(share() * 100) / 100, static (part, now) => part.Value = now), text.Width(52))
            .Poll(isBad, (_, bad) => (sign.Ink, bar.Ink, text.Ink) = bad ? (Look.Bad, Look.Bad, Look.Bad) : (Look.Cream2, Look.Cream, Look.Cream));
    }
}
