namespace Roadmirth.Game.Environment;

/// The music follows what the player does. One piece fades into the next, in real time: a pause of the world never stops it.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class BackgroundMusicManager : Component
{
    SoundSource activeSource = null!, inactiveSource = null!;
    Routine fadeRoutine;
    BackgroundMusicPlaylist? currentPlaylist;
    int currentClipIndex = -1;

    public static BackgroundMusicManager? Instance => GameHost.Single<BackgroundMusicManager>();

    /// The first one of a context is the one that counts.
    public IReadOnlyList<BackgroundMusicPlaylist?> playlists { get; init; } =
    [
        new() { context = BackgroundMusicContext.Menu, clips = Pieces("garage", "workbench", "rainy-yard"), loopPlaylist = false, fadeInSeconds = 2 },
        new() { context = BackgroundMusicContext.Unlock, clips = Pieces("payday"), loopPlaylist = false },
        new() { context = BackgroundMusicContext.Gameplay, loopPlaylist = false, fadeInSeconds = 4 },
        new() { context = BackgroundMusicContext.WinScreen, clips = Pieces("payday") },
    ];

    static SoundClip[] Pieces(params string[] names) => [.. names.Select(name => SoundClip.Get($"music/{name}"))];

    /// On the road each has its own. What plays goes on to its end.
    public void EnterRegion(string region)
    {
        if (Content.Get<RegionMusic>(region) is { } own && playlists.FirstOrDefault(static list => list?.context == BackgroundMusicContext.Gameplay) is { } road)
            road.clips = Pieces(own.Pieces);
    }

    public float defaultFadeInSeconds { get; init; } = 1;
    public float defaultFadeOutSeconds { get; init; } = 1;
    public float gameplayReplayCooldownSeconds { get; init; } = 300;

    public BackgroundMusicContext currentContext { get; private set; }
    public float MusicVolume { get; private set; } = .5f;
    public bool paused { get; private set; }
    /// In real seconds since the start.
    public double nextAllowedGameplayMusicTime { get; private set; }
    public bool CanPlayGameplayMusic() => Clock.RealNow >= nextAllowedGameplayMusicTime;

    float Loud => Math.Clamp((currentPlaylist?.volumeMultiplier ?? 1) * MusicVolume, 0, 1);

    protected override void OnCreated()
    {
        (activeSource, inactiveSource) = (Source("BGM Source A"), Source("BGM Source B"));
        if (GameSettingsService.Load() is { } settings) MusicVolume = Math.Clamp(settings.musicVolume, 0, 1);
    }

    SoundSource Source(string name)
    {
        var source = new SoundSource { Loops = true, IgnoresPause = true, IgnoresListenerVolume = true, Volume = 0, Group = SoundGroup.Music, Priority = 0 };
        Thing.Add(new Thing(name, source));
        return source;
    }

    /// Once its piece has ended, a moment may ask again for the next one.
    public bool IsSilent => !activeSource.IsPlaying;

    public void PlayContext(BackgroundMusicContext context, bool restartIfSame)
    {
        if (context == BackgroundMusicContext.None) { Stop(-1); return; }
        if (context == BackgroundMusicContext.Gameplay && !CanPlayGameplayMusic()) return;
        if (!restartIfSame && context == currentContext && activeSource.IsPlaying && !paused) return;
        if (playlists.FirstOrDefault(list => list?.context == context) is not { } playlist) return;
        if (playlist.Pick(ref currentClipIndex, restartIfSame || context != currentContext, Game.Random) is not { } clip) return;

        (currentPlaylist, currentContext, paused) = (playlist, context, false);
        CrossfadeTo(clip, Usual(playlist.fadeInSeconds, defaultFadeInSeconds), Usual(playlist.fadeOutSeconds, defaultFadeOutSeconds), playlist.loopPlaylist);
        if (context == BackgroundMusicContext.Gameplay) nextAllowedGameplayMusicTime = Clock.RealNow + Math.Max(0, gameplayReplayCooldownSeconds);
    }

    static float Usual(float seconds, float usual) => seconds < 0 ? usual : seconds;

    public void SetMusicVolume(float volume)
    {
        MusicVolume = Math.Clamp(volume, 0, 1);
        if (activeSource.IsPlaying && !paused) activeSource.Volume = Loud;
    }

    public void Stop(float fadeOutSeconds)
    {
        (currentContext, currentPlaylist, currentClipIndex, paused) = (BackgroundMusicContext.None, null, -1, false);
        fadeRoutine.Stop();
        fadeRoutine = FadeAway(Usual(fadeOutSeconds, defaultFadeOutSeconds));
    }

    public void Pause(float fadeOutSeconds)
    {
        if (paused) return;
        paused = true;
        fadeRoutine.Stop();
        fadeRoutine = FadeToPause(Usual(fadeOutSeconds, defaultFadeOutSeconds));
    }

    public void Resume(float fadeInSeconds)
    {
        if (!paused || activeSource.Clip is null) return;
        paused = false;
        fadeRoutine.Stop();
        activeSource.Resume();
        fadeRoutine = Fade(Loud, Usual(fadeInSeconds, defaultFadeInSeconds));
    }

    // ---- Fades ----

    void CrossfadeTo(SoundClip clip, float fadeIn, float fadeOut, bool loops)
    {
        fadeRoutine.Stop();
        (inactiveSource.Clip, inactiveSource.Loops, inactiveSource.Volume) = (clip, loops, 0);
        inactiveSource.Play();
        (activeSource, inactiveSource) = (inactiveSource, activeSource);
        fadeRoutine = Crossfade(fadeIn, fadeOut, Loud);
    }

    async Routine Crossfade(float fadeIn, float fadeOut, float loud)
    {
        float before = inactiveSource.Volume, seconds = Math.Max(.0001f, Math.Max(fadeIn, fadeOut));
        for (float passed = 0; passed < seconds; passed += Clock.RealDelta)
        {
            inactiveSource.Volume = before * (1 - Part(passed, fadeOut));
            activeSource.Volume = loud * Part(passed, fadeIn);
            await NextFrame;
        }
        Clear(inactiveSource);
        activeSource.Volume = loud;
    }

    static float Part(float passed, float seconds) => seconds <= 0 ? 1 : Math.Clamp(passed / seconds, 0, 1);

    /// Of the piece that is heard now. One that was fading away goes on doing so.
    async Routine Fade(float to, float seconds)
    {
        float from = activeSource.Volume, before = inactiveSource.Volume;
        for (float passed = 0; passed < seconds; passed += Clock.RealDelta)
        {
            activeSource.Volume = Wave.Between(from, to, Part(passed, seconds));
            inactiveSource.Volume = before * (1 - Part(passed, seconds));
            await NextFrame;
        }
        activeSource.Volume = to;
        Clear(inactiveSource);
    }

    async Routine FadeAway(float seconds)
    {
        await Fade(0, seconds);
        Clear(activeSource);
    }

    async Routine FadeToPause(float seconds)
    {
        await Fade(0, seconds);
        activeSource.Pause();
    }

    static void Clear(SoundSource source)
    {
        source.Stop();
        (source.Clip, source.Volume) = (null, 0);
    }
}
