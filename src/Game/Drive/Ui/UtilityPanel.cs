using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// Every switch of the truck that has no pedal, with its key: to press it, or to learn the key.
public sealed class UtilityPanel : Layer
{
    static readonly Font words = new(14, 16, 600);

    static VehicleHandler? Handle => VehicleManager.Instance?.ActiveVehicle;

    public UtilityPanel()
    {
        var beacon = Switch("beacon", Controls.Beacon, static () => Handle?.Beacon?.IsOn == true);
        beacon.Poll(static () => Handle?.Beacon?.Fitted == true, static (row, fitted) => row.Visible = fitted);
        Add(new Column(new Grid(1, 2,
        [
            Switch("engine", Controls.Engine, static () => Handle?.IsEngineRunning() == true),
            Switch("trailer", Controls.Couple, static () => Handle?.vc?.Hitch?.IsAttached == true, "control.couple.short"),
            Switch("low-beam", Controls.Lights, static () => Handle?.vc?.Lights.LowBeam == true),
            Switch("high-beam", Controls.HighBeam, static () => Handle?.vc?.Lights.HighBeam == true),
            Switch("sun", Controls.ExtraLights, static () => Handle?.vc?.Lights.Extra == true),
            Switch("hazard", Controls.Hazards, static () => Handle?.vc?.Lights.Hazards == true),
            Switch("wiper", Controls.Wipers, static () => Handle?.vu?.WiperState > 0),
            Switch("horn", Controls.Horn, static () => false),
            Switch("down", Controls.WindowDown, static () => Handle?.vu?.windows.Opening > 0),
            Switch("up", Controls.WindowUp, static () => false),
            Switch("cruise", Controls.Cruise, static () => Handle?.vc?.Cruise?.IsActive == true),
            Switch("minus", Controls.CruiseSlower, static () => false, "cruise.slower"),
            Switch("plus", Controls.CruiseFaster, static () => false, "cruise.faster"),
            Switch("speed", Controls.EngineBrake, static () => Handle?.IsJakeBrakeActive() == true),
            Switch("warning", Controls.AntiLock, static () => Handle?.vc?.AntiLock.IsEnabled == true),
            Switch("display", Controls.Mirrors, static () => false),
            Switch("camera", Controls.Camera, static () => false),
            Switch("seat", Controls.Cab, static () => false, "control.cab.out"),
            beacon,
        ]), HelpSwitch()));
        this.Pad(6).Looks(Look.Hud);
    }

    static Node Switch(string icon, Control control, Func<bool> isOn, string? says = null)
    {
        var sign = new Sign(icon, 20);
        var row = new Row(8, sign, new Text(Words.Of(says ?? "control." + control.Name), words).Lines(2).Fits().Grow(), KeyHint.Cap(control, isBrief: true))
        {
            Clicked = () => Tap(GameHost.Current.Input[control]),
        };
        return row.Pad(10, 0, 6, 0).Height(27).Looks(Look.Row.Round(12)).Poll(isOn, (_, on) => sign.Ink = on ? Look.Good : Look.Cream2);
    }

    static Node HelpSwitch()
    {
        var now = new Text("", words).In(Look.Road).Whole();
        var row = new Row(8, new Sign("truck", 20), new Text(S.Help, words).Lines(2).Fits().Grow(), now, KeyHint.Cap(Controls.Help)) { Clicked = HelpChoice.Next };
        return row.Pad(10, 0, 6, 0).Height(27).Looks(Look.Row.Round(12)).Poll(static () => HelpChoice.Now, (_, step) => now.Words = HelpSteps.All[step].Name);
    }

    static void Tap(Lever lever)
    {
        lever.Touch(1);
        lever.Touch(0);
    }
}
