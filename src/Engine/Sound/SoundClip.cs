using System.Collections.Concurrent;

namespace Roadmirth.Engine;

/// A sound from a file. It is read when it is first heard, once for all games, and stays for as long as there is room; a
/// long one is read anew each time, as it plays. A file that can't be read is silent and says why.
public sealed class SoundClip
{
    static readonly ConcurrentDictionary<string, SoundClip> known = new();

    const int longest = 40; // seconds that are kept
    readonly string file;
    readonly Lazy<SoundFileFacts?> facts;
    volatile Samples? samples;
    int users;

    SoundClip(string file)
    {
        this.file = file;
        facts = new(Measure);
    }

    /// Computed ahead instead of read; both ears alike without the second.
    public SoundClip(string name, float[] left, float[]? right = null)
    {
        (file, users) = (name, 1);
        facts = new(new SoundFileFacts(right is null ? 1 : 2, Wave.Rate, left.Length, 0));
        samples = new([.. left.Select(Samples.Of)], right is null ? null : [.. right.Select(Samples.Of)], left.Length) { Ready = left.Length };
    }

    /// From the game's own content: `SoundClip.Get("sounds/click")`.
    public static SoundClip Get(string name) => known.GetOrAdd(name, static name => new(Content.File(name + ".ogg")));

    /// Any ogg, mp3 or wav file.
    public static SoundClip Open(string path) => known.GetOrAdd(path, static path => new(path));

    public string Name => Path.GetFileNameWithoutExtension(file);
    public int Channels => facts.Value?.Channels ?? 1;
    /// Samples for each ear.
    public int Length => facts.Value?.Length ?? 0;
    public int Rate => facts.Value?.Rate ?? Wave.Rate;
    public float Seconds => Length / (float)Rate;
    /// Why it is silent.
    public string? Fault { get; private set; }

    SoundFileFacts? Measure()
    {
        try { return SoundFile.Measure(file); }
        catch (Exception mistake) { return Fail(mistake); }
    }

    SoundFileFacts? Fail(Exception mistake)
    {
        Fault = $"The sound {Path.GetFileName(file)} can't be played: {mistake.Message}";
        return null;
    }

    /// Nothing for a short one, whose samples are kept.
    internal StreamedSound? Stream(bool loops) => samples == null && Seconds > longest ? new(file, loops) : null;

    // ---- Its samples ----

    internal void Need(Action<Action> background)
    {
        Samples wanted;
        var known = samples == null ? facts.Value : null;
        lock (SoundStore.Door)
        {
            if (users++ == 0) SoundStore.Heard(this);
            if (samples != null || known == null) return;
            samples = wanted = SoundStore.Rent(known);
        }
        background(() => Read(wanted));
    }

    /// Reads it before it is heard, so that its first time costs the picture nothing.
    public void Prepare(Action<Action> background) => background(() =>
    {
        Need(static read => read());
        Leave();
    });

    internal void Leave()
    {
        lock (SoundStore.Door) if (--users == 0 && samples != null) SoundStore.Unheard(this);
    }

    /// How many bytes that frees.
    internal long Forget()
    {
        var done = samples;
        samples = null;
        done?.IsWanted = false;
        return done?.Size ?? 0;
    }

    void Read(Samples into)
    {
        try
        {
            using var reader = SoundFile.Open(file);
            var part = new float[9600];
            while (into.IsWanted && into.Ready < into.Length && reader.Read(part) is > 0 and var count) into.Append(part.AsSpan(0, count), reader.Facts.Channels);
            if (into.IsWanted) into.Join(reader, part);
        }
        catch (Exception mistake) { Fail(mistake); }
        into.Ready = into.Length;
    }

    /// Some of it as numbers from −1 to 1; what lies before the beginning or after the end is silence, or the other end of
    /// a loop. False while it isn't there yet.
    internal bool Copy(int from, int count, bool loops, float[] left, float[] right)
    {
        if (samples is not { } now || now.Ready < Math.Min(now.Length, from + count)) return false;
        now.Copy(now.Left, from, count, loops, left);
        if (now.Right is { } other) now.Copy(other, from, count, loops, right);
        return true;
    }
}
