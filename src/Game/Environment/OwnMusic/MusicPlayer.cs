namespace Roadmirth.Game.Environment;

/// Plays the songs of one folder of the player's, one after the other. The game's own music waits meanwhile.
[Single(Second.RemovesItsObject)]
public sealed partial class MusicPlayer : Component
{
    public const string FolderName = MusicFolders.FolderName, FolderPref = "music_folder";
    const float holdsEvery = .5f, holdFade = .3f, shortest = 1.5f; // seconds

    readonly SoundSource source = new() { IgnoresPause = true, Group = SoundGroup.Music, Priority = 0 };
    List<string> songs = [];
    StreamedSound? clip;
    double startedAt, nextBgmCheck;
    int failedInARow;

    public static MusicPlayer? Instance => GameHost.Single<MusicPlayer>();
    public static IReadOnlyList<string> Extensions => MusicFolders.Extensions;

    /// Most songs are mastered some 6 decibels louder than the game's.
    public float volumeMultiplier { get; init; } = .5f;
    public bool scanOnStart { get; init; }

    public IReadOnlyList<string> Songs => songs;
    public int Index { get; private set; } = -1;
    /// A song plays, or will as soon as it is there.
    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }
    public bool IsLoading { get; private set; }
    public string CurrentName => Index >= 0 && Index < songs.Count ? System.IO.Path.GetFileNameWithoutExtension(songs[Index]) : "";
    /// Of the last look for songs.
    public string? FolderPath { get; private set; }
    /// What is wrong, in English; empty when all is well.
    public string Status { get; private set; } = "";
    public Signal Changed { get; } = new();
    /// It has come to an end by itself, and Status says why.
    public Signal Failed { get; } = new();

    protected override void OnCreated() => Thing.Add(source);
    protected override void OnStart() { if (scanOnStart) Refresh(); }

    protected override void OnDestroyed()
    {
        Unload();
        if (IsPlaying) BackgroundMusicManager.Instance?.Resume(-1);
    }

    // ---- What the player presses ----

    public void Play() { if (songs.Count > 0) PlayIndex(Math.Max(0, Index)); }

    public void PlayIndex(int index)
    {
        failedInARow = 0;
        Begin(index);
    }

    public void Next() { if (songs.Count > 0) PlayIndex((Index + 1) % songs.Count); }
    public void Previous() { if (songs.Count > 0) PlayIndex((songs.Count + Math.Max(0, Index) - 1) % songs.Count); }

    public void Toggle()
    {
        if (IsPlaying) Pause();
        else if (IsPaused) Resume();
        else Play();
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        if (IsLoading || clip == null) { Stop(); return; }
        source.Pause();
        (IsPlaying, IsPaused) = (false, true);
        BackgroundMusicManager.Instance?.Resume(-1);
        Changed.Send();
    }

    public void Resume()
    {
        if (!IsPaused || clip == null) { Play(); return; }
        (IsPlaying, IsPaused) = (true, false);
        source.Volume = Loud;
        source.Resume();
        BackgroundMusicManager.Instance?.Pause(-1);
        Changed.Send();
    }

    public void Stop()
    {
        IsPlaying = false;
        Unload();
        BackgroundMusicManager.Instance?.Resume(-1);
        Changed.Send();
    }

    // ---- One song ----

    float Loud => Math.Clamp((BackgroundMusicManager.Instance?.MusicVolume ?? GameSettingsService.Load().musicVolume) * volumeMultiplier, 0, 1);

    void Begin(int index)
    {
        if (index < 0 || index >= songs.Count) return;
        Unload();
        (Index, IsPlaying, IsLoading, Status) = (index, true, true, "");
        clip = new(songs[index]);
        Game.Assets.Background(clip.Feed);
        BackgroundMusicManager.Instance?.Pause(-1);
        Changed.Send();
    }

    void Unload()
    {
        source.Stop();
        source.Live = null;
        clip?.Dispose();
        clip = null;
        IsPaused = IsLoading = false;
    }

    protected override void OnUpdate()
    {
        if (clip is { IsHungry: true } and { IsReady: true }) Game.Assets.Background(clip.Feed);
        if (!IsPlaying) return;
        Hold();
        if (IsLoading) StartWhenReady();
        else if (clip is { IsOver: true }) GoOn(clip);
    }

    /// Whatever else begins music, and whoever turns it up or down: it is noticed within half a second.
    void Hold()
    {
        if (Clock.RealNow < nextBgmCheck) return;
        nextBgmCheck = Clock.RealNow + holdsEvery;
        BackgroundMusicManager.Instance?.Pause(holdFade);
        source.Volume = Loud;
    }

    void StartWhenReady()
    {
        if (clip is not { IsReady: true } song) return;
        IsLoading = false;
        if (song.Fault is { } fault) { Skip($"can't play {System.IO.Path.GetFileName(songs[Index])}: {fault}"); return; }
        (source.Live, source.Volume, startedAt) = (song, Loud, Clock.RealNow);
        source.Play();
        Changed.Send();
    }

    void GoOn(StreamedSound song)
    {
        if (song.Fault == null && song.Seconds < shortest && Clock.RealNow - startedAt < shortest) { Skip("it ended at once"); return; }
        failedInARow = 0;
        if (songs.Count > 0) Begin((Index + 1) % songs.Count);
        else Stop(); // the folder was emptied meanwhile
    }

    /// A broken song is no reason to stop; nothing but broken ones are.
    void Skip(string reason)
    {
        if (++failedInARow < songs.Count) { Begin((Index + 1) % songs.Count); return; }
        Stop();
        if (!Directory.Exists(FolderPath)) Refresh(); // which says so
        else Status = songs.Count == 1 ? reason : $"Can't play the songs in {ShortPath(FolderPath ?? "")} ({reason})";
        Changed.Send();
        Failed.Send();
    }
}
