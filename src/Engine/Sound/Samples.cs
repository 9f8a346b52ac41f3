namespace Roadmirth.Engine;

/// A sound as it is kept, for one ear or two. Two bytes for each sample: an hour of sounds would not fit otherwise.
sealed class Samples(short[] left, short[]? right, int length)
{
    public volatile int Ready;
    public volatile bool IsWanted = true;
    public short[] Left => left;
    public short[]? Right => right;
    public int Length => length;

    /// Bytes.
    public long Size => (left.Length + (right?.Length ?? 0)) * (long)sizeof(short);

    public static short Of(float sample) => (short)Math.Clamp(sample * short.MaxValue, short.MinValue, short.MaxValue);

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
