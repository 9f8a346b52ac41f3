namespace Roadmirth.Game.Environment;

/// Plays a given sound once, and nothing more for a moment: for trying out horns.
[Single(Second.StaysBeside)]
public sealed class SoundManager : Component
{
    const double rest = .5;
    double lastClipPlayTime;

    public static SoundManager? Instance => GameHost.Single<SoundManager>();

    public required SoundSource audioSource { get; init; }

    public void PlayClip(SoundClip? clip)
    {
        if (clip is null || Clock.Now - lastClipPlayTime < rest) return;
        lastClipPlayTime = Clock.Now;
        audioSource.PlayOnce(clip);
    }
}
