using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Wheel and pedals for whoever drives with his fingers. Nobody else ever sees them.
public sealed class TouchPads : Layer
{
    const float size = 104;

    public TouchPads()
    {
        Add(new Row(12, Pad("left", Controls.SteerLeft), Pad("right", Controls.SteerRight)).Pin(start: 24, bottom: 296).Unmirrored());
        Add(new Row(12, Pad("down", Controls.Brake), Pad("up", Controls.Accelerate)).Pin(end: 24, bottom: 296).Unmirrored());
        this.Poll(static () => PointerWatch.IsTouched, static (pads, touched) => pads.Visible = touched);
    }

    static Node Pad(string icon, Control control) => new Layer(new Sign(icon, 40).Pin())
    {
        Pressed = _ => GameHost.Current.Input[control].Touch(1), Released = () => GameHost.Current.Input[control].Touch(0),
    }.Size(size, size).Looks(Look.Ghost.Round(28));
}
