using System.Buffers;
using System.Collections.Concurrent;

namespace Roadmirth.Engine;

/// A sound from a file. It is read when it is first heard, once for all games; a long one is given back after it was
/// heard. A file that can't be read is silent and says why.
public sealed class SoundClip
{
    const int longest = Wave.Rate * 40; // samples that are kept for ever
    static readonly ConcurrentDictionary<string, SoundClip> known = new();

    readonly string file;
    readonly System.Threading.Lock door = new();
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
        try
        {
            using var reader = SoundFile.Open(file);
            return reader.Facts;
        }
        catch (Exception mistake) { return Fail(mistake); }
    }

    SoundFileFacts? Fail(Exception mistake)
    {
        Fault = $"The sound {Path.GetFileName(file)} can't be played: {mistake.Message}";
        return null;
    }

    // ---- Its samples ----

    internal void Need(Action<Action> background)
    {
        Samples wanted;
        lock (door)
        {
            if (users++ > 0 || samples != null || facts.Value is not { } known) return;
            samples = wanted = Samples.Rent(known);
        }
        background(() => Read(wanted));
    }

    internal void Leave()
    {
        lock (door)
        {
            if (--users > 0 || Length <= longest || samples is not { } done) return;
            samples = null;
            done.IsWanted = false;
            if (done.Ready == done.Length) done.Return(); // else its reader does
        }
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
        lock (door)
        {
            into.Ready = into.Length;
            if (!into.IsWanted) into.Return();
        }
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

    /// Two bytes for each: an hour of sounds would not fit otherwise.
    sealed class Samples(short[] left, short[]? right, int length)
    {
        public volatile int Ready;
        public volatile bool IsWanted = true;
        public short[] Left => left;
        public short[]? Right => right;
        public int Length => length;

        public static short Of(float sample) => (short)Math.Clamp(sample * short.MaxValue, short.MinValue, short.MaxValue);

        public static Samples Rent(SoundFileFacts facts)
        {
            short[] Room() => facts.Length > longest ? ArrayPool<short>.Shared.Rent(facts.Length) : new short[facts.Length];
            return new(Room(), facts.Channels > 1 ? Room() : null, facts.Length);
        }

        public void Return()
        {
            if (length <= longest) return;
            ArrayPool<short>.Shared.Return(left);
            if (right != null) ArrayPool<short>.Shared.Return(right);
        }

        public void Append(ReadOnlySpan<float> part, int channels)
        {
            int at = Ready, count = Math.Min(part.Length / channels, length - at);
            for (int i = 0; i < count; i++) left[at + i] = Of(part[i * channels]);
            if (right != null) for (int i = 0; i < count; i++) right[at + i] = Of(part[i * channels + 1]);
            Ready = at + count;
        }

        /// A coder blurs both ends of a loop. So a loop's file goes on with its beginning, and the two are blended.
        public void Join(SoundFile file, float[] part)
        {
            int overlap = file.Facts.Overlap, channels = file.Facts.Channels;
            for (int at = 0; at < overlap && file.Read(part) is > 0 and var count;)
                for (int i = 0; i < count / channels && at < overlap; i++, at++)
                {
                    float old = 1 - at / (float)overlap;
                    left[at] = (short)(left[at] + (Of(part[i * channels]) - left[at]) * old);
                    if (right != null) right[at] = (short)(right[at] + (Of(part[i * channels + 1]) - right[at]) * old);
                }
        }

        public void Copy(short[] samples, int from, int count, bool loops, float[] to)
        {
            for (int done = 0; done < count;)
            {
                int at = from + done, some;
                if (loops) at = (at % length + length) % length;
                if (at < 0 || at >= length)
                {
                    some = at < 0 ? Math.Min(count - done, -at) : count - done;
                    Array.Clear(to, done, some);
                }
                else
                {
                    some = Math.Min(count - done, length - at);
                    ToFloats(samples.AsSpan(at, some), to.AsSpan(done, some));
                }
                done += some;
            }
        }

        static void ToFloats(ReadOnlySpan<short> from, Span<float> to)
        {
            const float share = 1f / short.MaxValue;
            int i = 0;
            for (; i <= from.Length - Vector<short>.Count; i += Vector<short>.Count)
            {
                Vector.Widen(new Vector<short>(from[i..]), out var low, out var high);
                (Vector.ConvertToSingle(low) * share).CopyTo(to[i..]);
                (Vector.ConvertToSingle(high) * share).CopyTo(to[(i + Vector<float>.Count)..]);
            }
            for (; i < from.Length; i++) to[i] = from[i] * share;
        }
    }
}
