namespace Roadmirth.Engine;

/// The memory of all sounds that were read from files. When its room is used up, those go that nobody hears, the longest
/// unheard first.
public static class SoundStore
{
    const long room = 64 << 20; // bytes
    const int large = Wave.Rate * 40, step = 1 << 20; // samples

    internal static readonly System.Threading.Lock Door = new();
    static readonly LinkedList<SoundClip> unheard = [];

    /// What they take now.
    public static long Bytes { get; private set; }

    internal static void Heard(SoundClip clip) => unheard.Remove(clip);
    internal static void Unheard(SoundClip clip) => unheard.AddLast(clip);

    internal static Samples Rent(SoundFileFacts facts)
    {
        int length = facts.Length > large ? (facts.Length + step - 1) / step * step : facts.Length;
        var samples = (facts.Length > large ? Reuse(length, facts) : null)
            ?? new(new short[length], facts.Channels > 1 ? new short[length] : null, facts.Length);
        Bytes += samples.Size;
        while (Bytes > room && unheard.First is { Value: var clip }) Drop(clip);
        return samples;
    }

    /// A piece of music is large enough to be missed: the next one takes its place, and nobody has to collect it.
    static Samples? Reuse(int length, SoundFileFacts facts)
    {
        foreach (var clip in unheard)
            if (clip.Offers(length, facts.Channels > 1) && Drop(clip) is { } old) return old.For(facts.Length);
        return null;
    }

    static Samples? Drop(SoundClip clip)
    {
        unheard.Remove(clip);
        var samples = clip.Forget();
        Bytes -= samples?.Size ?? 0;
        return samples;
    }
}
