namespace Roadmirth.Engine;

/// Typed: what a developer asked for.
public enum LogKind { Info, Warning, Error, Typed }

/// What was said, and how often in a row.
public readonly record struct LogLine(LogKind Kind, string Text, int Times);

/// The last lines of a log. They keep their numbers while older ones are forgotten.
public sealed class LogLines(int most = 5000)
{
    readonly LogLine[] lines = new LogLine[most];
    /// Some speak from the background.
    readonly System.Threading.Lock gate = new();

    /// Number of the oldest one that is still known, and of the next one to come.
    public long First => Math.Max(0, Next - most);
    public long Next { get; private set; }
    /// Grows with every change.
    public int Edition { get; private set; }

    public LogLine this[long number] { get { lock (gate) return lines[number % most]; } }

    public void Add(LogKind kind, string text)
    {
        lock (gate)
        {
            Edition++;
            if (Next > 0 && lines[(Next - 1) % most] is var last && last.Kind == kind && last.Text == text) lines[(Next - 1) % most] = last with { Times = last.Times + 1 };
            else lines[Next++ % most] = new(kind, text, 1);
        }
    }
}
