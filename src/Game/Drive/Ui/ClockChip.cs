using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// What time it is in the game, beside a picture of its sky. In a cab the navigator tells it, but not to who lies in bed.
public sealed class ClockChip : Layer
{
    static readonly Font digits = new(20, 24, 800, 0, true);

    /// The clock itself writes it.
    public Text Time { get; } = new Text("", digits).Whole();

    public ClockChip()
    {
        Add(new Row(10, new Sign("sun").In(Look.Cream2).Poll(static () => Sky(GameHost.Current.Stage.Air), static (sign, icon) => sign.Icon = Icon.Named(icon)), Time));
        this.Pad(14, 0, 18, 0).Height(48).Looks(Look.SmallHud).Unmirrored().Poll(static () => DriverScreen.IsInCab && GameUiManager.Instance is not { DriverScreen.IsInBed: true }, static (part, inside) => part.Visible = !inside);
    }

    static string Sky(Atmosphere air)
    {
        const float rains = .05f, closed = .7f, thick = .006f; // shares; of the light a metre takes
        return air.Rain > rains ? "rain" : TimeManager.Instance?.IsNight == true && !air.IsSunUp ? "rest" : air.Soft > closed || air.Haze > thick ? "cloud" : "sun";
    }
}
