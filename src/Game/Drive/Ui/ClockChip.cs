using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// What time it is in the game. In a cab the navigator tells it, but not to who lies in bed.
public sealed class ClockChip : Layer
{
    static readonly Font digits = new(20, 24, 800, 0, true);

    /// The clock itself writes it.
    public Text Time { get; } = new Text("", digits).Whole();

    public ClockChip()
    {
        var (sun, moon) = (new Sign("sun"), new Sign("rest"));
        Add(new Row(10,
            new Layer(sun.In(Look.Cream2), moon.In(Look.Cream2)).Size(24, 24).Poll(static () => TimeManager.Instance?.IsNight == true && !GameHost.Current.Stage.Air.IsSunUp, (_, night) => (sun.Visible, moon.Visible) = (!night, night)),
            Time));
        this.Pad(14, 0, 18, 0).Height(48).Looks(Look.SmallHud).Unmirrored().Poll(static () => DriverScreen.IsInCab && GameUiManager.Instance is not { DriverScreen.IsInBed: true }, static (part, inside) => part.Visible = !inside);
    }
}
