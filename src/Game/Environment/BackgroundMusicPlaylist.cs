namespace Roadmirth.Game.Environment;

public enum BackgroundMusicContext { None, Menu, Unlock, Gameplay, WinScreen }

/// What is played at one kind of moment, and how.
public sealed class BackgroundMusicPlaylist
{
    public BackgroundMusicContext context { get; init; }
    public IReadOnlyList<SoundClip?> clips { get; set; } = [];
    public bool shuffle { get; init; } = true;
    /// The same piece again and again; else it is played once.
    public bool loopPlaylist { get; init; } = true;
    /// Below 0: as the manager usually does.
    public float fadeInSeconds { get; init; } = 1;
    public float fadeOutSeconds { get; init; } = 1;
    public float volumeMultiplier { get; init; } = 1;

    /// The next piece after `current`, and its number; null when there is none.
    public SoundClip? Pick(ref int current, bool fromStart, Chance chance)
    {
        int count = clips.Count;
        for (int attempt = 0; shuffle && attempt < 2 * count; attempt++)
        {
            int drawn = chance.Index(count);
            if (clips[drawn] is not { } clip || count > 1 && drawn == current) continue;
            current = drawn;
            return clip;
        }
        int start = fromStart ? 0 : Math.Max(0, current + 1);
        for (int i = 0; i < count; i++)
        {
            if (clips[(start + i) % count] is not { } clip) continue;
            current = (start + i) % count;
            return clip;
        }
        return null;
    }
}
