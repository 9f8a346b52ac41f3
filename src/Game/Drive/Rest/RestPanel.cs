using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// How long he wants to sleep, and when that would be over.
public sealed class RestPanel : Asking
{
    static readonly Font hours = new(52, 56, 800, -.03f, true), label = new(14, 20, 700, .03f, true);

    readonly Text name;

    static PlayerStatusManager? Driver => PlayerStatusManager.Instance;

    public Text hoursText { get; }
    public Bar fatigueMeter { get; } = new(Look.Cream, 12);
    public Button Sleep { get; }
    public override bool IsOfPlace => GameUiManager.Instance is { DriverScreen.IsInBed: false };

    public RestPanel()
    {
        Answer = Sleep = new Button(R.Sleep, static () => Driver?.Rest(), "rest").Big().Go();
        Content = new Column(14,
            new Row(14, new Sign("rest", 28), name = new Text("", Font.Head).Fits().Grow()),
            new Row(12, hoursText = new Text("", hours).Whole(), new Spacer(), Step("minus", Controls.CruiseSlower, static () => Driver?.DecreaseRestHour()), Step("plus", Controls.CruiseFaster, static () => Driver?.IncreaseRestHour())),
            new Row(16, new Text(R.Awake, label).Faint().Whole(), fatigueMeter.Grow(), new Text("", label).Whole().Poll(static () => Wakes, static (text, at) => text.Words = R.Until.With(at))),
            new Text(R.Free, Font.Small).Dim(),
            Sleep).Pad(22).Looks(Look.Hud);
        hoursText.Poll(static () => Driver?.CurrentRestHours ?? 0, static (text, now) => text.Words = R.Hours.With(now));
        fatigueMeter.Poll(static () => (Rested: MathF.Round(1 - (Driver?.CurrentFatigue ?? 0) / 100, 2), IsTired: Driver?.IsTired == true), static (bar, now) => (bar.Value, bar.Ink) = (now.Rested, now.IsTired ? Look.Bad : Look.Cream));
    }

    /// To whole minutes: it is asked in every picture.
    static string Wakes => TimeManager.Instance is { } clock ? TimeManager.Shown(clock.CurrentTime.AddHours(Driver?.CurrentRestHours ?? 0)) : "";

    static Node Step(string icon, Control control, Action act) => new Row(6, new Button(act, icon).Small(), KeyHint.Cap(control));

    public void Name(Words place) => name.Words = place;
}

/// The words of tired drivers.
static class R
{
    public static readonly Words
        Sleep = Words.Of("rest.go"), Awake = Words.Of("rest.energy"), Until = Words.Of("rest.until"), Hours = Words.Of("rest.hours"), Free = Words.Of("rest.free"), Area = Words.Of("rest.offer"), Stop = Words.Of("rest.stop"),
        Tired = Words.Of("tired.title"), TiredFree = Words.Of("tired.free"), TiredArea = Words.Of("tired.area"), WakeUp = Words.Of("tired.go"), Slept = Words.Of("rest.awake");
}
