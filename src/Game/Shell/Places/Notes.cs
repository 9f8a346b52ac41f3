using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Shell;

/// The clock, and beside it only what isn't as it should be.
public sealed class Notes : Layer
{
    static readonly Font value = new(15, 20, 700, 0, true);
    readonly Row line = new(18);

    public ClockChip Clock { get; } = new();

    public Notes()
    {
        Add(new Row(8, Clock, line.Pad(14, 0).Height(48).Looks(Look.SmallHud)));
        line.Poll(() => GameUiManager.Instance is not { DriverScreen.IsInBed: true } && line.Children.Any(static note => note.Visible), static (part, tells) => part.Visible = tells);
        this.Height(48).Untouchable();
    }

    /// Seen as long as there are words for the value: `Add("rest", () => driver.Rest, percent, isBad)`.
    public void Add<V>(string icon, Func<V> value, Func<V, Words> says, Func<V, bool>? isBad = null)
    {
        var (sign, text) = (new Sign(icon, 20), new Text("", Notes.value).Whole());
        line.Add(new Row(8, sign, text).Poll(value, (note, now) =>
        {
            (text.Words, note.Visible) = (says(now), !string.IsNullOrEmpty(says(now).Text));
            (sign.Ink, text.Ink) = isBad?.Invoke(now) == true ? (Look.Bad, Look.Bad) : (Look.Cream2, Look.Cream);
        }));
    }
}
