using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

/// How the night passes, over closed eyes.
public sealed class NightClock : Layer
{
    public NightClock() => Add(new Row(10, new Sign("rest").In(Look.Cream2), new Text("", new(20, 24, 800, 0, true)).Whole()
        .Poll(static () => TimeManager.Instance?.timeText?.Words ?? new(""), static (text, now) => text.Words = now)).Height(48));
}
