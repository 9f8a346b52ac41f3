using System.Threading;

namespace Roadmirth.Engine;

/// A file that is read while it plays, however long it is: the player's own music. It holds a few seconds of it. Whoever
/// plays it lets another thread feed it whenever it is hungry. While nobody hears it, it waits.
public sealed class StreamedSound(string file) : ILiveSound, IDisposable
{
    const int held = 1 << 19, begins = Wave.Rate / 4; // samples
    readonly short[] left = new short[held], right = new short[held];
    readonly Lock door = new();
    readonly float[] part = new float[9600];
    SoundFile? reader;
    Ear first, second;
    float share; // of the way from one of the file's samples to the next
    long written, played;
    volatile bool hasEnded, isClosed;

    /// Why it can't be played.
    public string? Fault { get; private set; }
    /// It can begin, or never will.
    public bool IsReady => hasEnded || Volatile.Read(ref written) >= begins;
    public bool IsHungry => !hasEnded && Held < held / 2;
    public bool IsOver => hasEnded && Held == 0;
    public double Seconds => Volatile.Read(ref played) / (double)Wave.Rate;
    long Held => Volatile.Read(ref written) - Volatile.Read(ref played);

    /// Reads on, as far as there is room. On any thread.
    public void Feed()
    {
        lock (door)
        {
            if (hasEnded || isClosed) return;
            try
            {
                reader ??= SoundFile.Open(file, isWhole: false);
                int most = part.Length / reader.Facts.Channels * Wave.Rate / reader.Facts.Rate + 2;
                while (!isClosed && held - Held > most)
                {
                    int count = reader.Read(part);
                    if (count > 0) Append(count, reader.Facts);
                    else { hasEnded = true; break; }
                }
            }
            catch (Exception mistake) // a decoder may stumble over anything
            {
                Fault = mistake.Message;
                hasEnded = true;
            }
            if (hasEnded || isClosed) Close();
        }
    }

    void Append(int count, SoundFileFacts facts)
    {
        float step = facts.Rate / (float)Wave.Rate;
        long to = written;
        for (int i = 0, last = facts.Channels > 1 ? 1 : 0; i + last < count; i += facts.Channels)
        {
            first.Take(part[i]);
            second.Take(part[i + last]);
            for (; share < 1; share += step, to++)
                (left[to % held], right[to % held]) = (Samples.Of(first.At(share)), Samples.Of(second.At(share)));
            share -= 1;
        }
        Volatile.Write(ref written, to);
    }

    /// For the mixer. Where too little was read in time, it is silent for a moment and goes on from there.
    public void Fill(Span<float> left, Span<float> right)
    {
        const float one = 1f / short.MaxValue;
        long from = played;
        int count = (int)Math.Min(left.Length, Held);
        for (int i = 0; i < count; i++)
        {
            int at = (int)((from + i) % held);
            (left[i], right[i]) = (this.left[at] * one, this.right[at] * one);
        }
        left[count..].Clear();
        right[count..].Clear();
        Volatile.Write(ref played, from + count);
    }

    void Close()
    {
        reader?.Dispose();
        reader = null;
    }

    /// Its reader may be in the middle of it: then that closes the file.
    public void Dispose()
    {
        isClosed = true;
        if (!door.TryEnter()) return;
        try { Close(); }
        finally { door.Exit(); }
    }

    /// The last four samples, and the curve between the middle two.
    struct Ear
    {
        float a, b, c, d;

        public void Take(float sample) => (a, b, c, d) = (b, c, d, sample);

        public readonly float At(float t)
        {
            float m = .5f * (c - a), n = .5f * (d - b), fall = b - c;
            return ((2 * fall + m + n) * t - 3 * fall - 2 * m - n) * t * t + m * t + b;
        }
    }
}
