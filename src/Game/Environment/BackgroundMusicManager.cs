namespace Roadmirth.Game.Environment;

public enum BackgroundMusicContext { None, Menu, Unlock, Gameplay, WinScreen }

/// Knows which music belongs to the moment. Silent until there is some.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class BackgroundMusicManager : Component
{
    public static BackgroundMusicManager? Instance => GameHost.Single<BackgroundMusicManager>();
    public BackgroundMusicContext Context { get; private set; }
    public float MusicVolume { get; private set; } = .25f;

    public void PlayContext(BackgroundMusicContext context, bool restartIfSame) => Context = context;
    public void Stop(float fadeOutSeconds) => Context = BackgroundMusicContext.None;
    public void SetMusicVolume(float volume) => MusicVolume = Math.Clamp(volume, 0, 1);
}
