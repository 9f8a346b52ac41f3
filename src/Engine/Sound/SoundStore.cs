namespace Roadmirth.Engine;

/// The memory of all sounds that were read from files. When its room is used up, those go that nobody hears, the longest
/// unheard first.
public static class SoundStore
{
    const long room = 32 << 20; // bytes

    internal static readonly System.Threading.Lock Door = new();
    static readonly LinkedList<SoundClip> unheard = [];

    /// What they take now.
    public static long Bytes { get; private set; }

    internal static void Heard(SoundClip clip) => unheard.Remove(clip);
    internal static void Unheard(SoundClip clip) => unheard.AddLast(clip);

    internal static Samples Rent(SoundFileFacts facts)
    {
        var samples = new Samples(new short[facts.Length], facts.Channels > 1 ? new short[facts.Length] : null, facts.Length);
        Bytes += samples.Size;
        while (Bytes > room && unheard.First is { Value: var clip })
        {
            unheard.RemoveFirst();
            Bytes -= clip.Forget();
        }
        return samples;
    }
}
