using System.Threading;

namespace Roadmirth.Engine;

/// A file that is read while it plays, however long it is: music, the player's own as well. It holds a few seconds of it. Whoever
/// plays it lets another thread feed it whenever it is hungry. While nobody hears it, it waits.
public sealed class StreamedSound(string file, bool loops = false) : ILiveSound, IDisposable
{
    const int held = 1 << 18, begins = Wave.Rate / 4; // samples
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
    /// Enough is there for so many samples, or nothing more will come.
    internal bool CanFill(int count) => hasEnded || Held >= count;
    long Held => Volatile.Read(ref written) - Volatile.Read(ref played);

    /// Reads on, as far as there is room. On any thread.
    public void Feed()
    {
        if (!door.TryEnter()) return; // somebody is at it
        try
        {
            if (hasEnded || isClosed) return;
            try
            {
                while (!isClosed && !hasEnded)
                {
                    reader ??= SoundFile.Open(file, isWhole: false);
                    if (held - Held <= part.Length / reader.Facts.Channels * Wave.Rate / reader.Facts.Rate + 2) break;
                    int count = reader.Read(part);
                    if (count > 0) Append(count, reader.Facts);
                    else if (loops && written > 0) Close();
                    else hasEnded = true;
                }
            }
            catch (Exception mistake) // a decoder may stumble over anything
            {
                Fault = mistake.Message;
                hasEnded = true;
            }
            if (hasEnded || isClosed) Close();
        }
        finally { door.Exit(); }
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
