using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Drive;

/// What time it is in the game.
public sealed class ClockChip : Layer
{
    static readonly Font time = new(20, 24, 800, 0, true);

    public ClockChip()
    {
        var (sun, moon) = (new Sign("sun"), new Sign("rest"));
        Add(new Row(10,
            new Layer(sun.In(Look.Cream2), moon.In(Look.Cream2)).Size(24, 24).Poll(static () => TimeManager.Instance?.IsNight == true, (_, night) => (sun.Visible, moon.Visible) = (!night, night)),
            new Text("", time).Whole().Show(static () => (int)(TimeManager.Instance?.currentGameMinutes ?? 0) % 1440, static minutes => $"{minutes / 60:00}:{minutes % 60:00}")));
        this.Pad(14, 0, 18, 0).Height(48).Looks(Look.SmallHud).Untouchable().Unmirrored();
    }
}
