namespace Roadmirth.Game.Environment;

public enum SFXType { None, ButtonClick, MoneySpent, MoneyAdd, CargoDrop, LevelUp, Alert, JobComplete, Error, UI_Popup, repairVehicleSfx, Yawn, LogoWhoosh, LogoPop, LogoImpact }

public sealed record SFXClipData(SFXType sfxType, SoundClip? clip);

/// Plays short sounds by their type, also while the world stands still. Each scene has one, with a source beside it.
[Single(Second.RemovesItself)]
public sealed class GameSfxManager : Component
{
    const float clickVolume = .6f;
    readonly Dictionary<SFXType, SoundClip?> clipDictionary = [];
    SoundSource? sfxSource { get => field.IfAlive; set; }

    public static GameSfxManager? Instance => GameHost.Single<GameSfxManager>();

    /// The first of a type counts.
    public IReadOnlyList<SFXClipData> sfxClips { get; init; } =
    [
        Row(SFXType.ButtonClick, "click"), Row(SFXType.MoneySpent, "money-spent"), Row(SFXType.MoneyAdd, "money-add"), Row(SFXType.CargoDrop, "cargo-drop"),
        Row(SFXType.LevelUp, "level-up"), Row(SFXType.Alert, "alert"), Row(SFXType.JobComplete, "success"), Row(SFXType.Error, "error"),
        Row(SFXType.UI_Popup, "popup"), Row(SFXType.repairVehicleSfx, "repair"), Row(SFXType.Yawn, "yawn"),
        Row(SFXType.LogoWhoosh, "logo-whoosh"), Row(SFXType.LogoPop, "logo-pop"), Row(SFXType.LogoImpact, "logo-impact"),
    ];

    static SFXClipData Row(SFXType type, string sound) => new(type, SoundClip.Get($"sounds/{sound}"));

    public float sfxVolume { get; private set; } = 1;

    protected override void OnCreated()
    {
        FindSource();
        if (GameSettingsService.Load() is { } settings) SetSfxVolume(settings.sfxVolume);
        foreach (var row in sfxClips) clipDictionary.TryAdd(row.sfxType, row.clip);
        Game.Stage.Acted.Listen(this, () => PlaySFX(SFXType.ButtonClick, clickVolume));
    }

    protected override void OnStart() { if (sfxSource is null) FindSource(); }

    void FindSource()
    {
        sfxSource = Thing.Get<SoundSource>();
        if (sfxSource is { } source) (source.IgnoresPause, source.IsSignal) = (true, true);
    }

    public void SetSfxVolume(float volume) => sfxVolume = Math.Clamp(volume, 0, 1);

    public void PlaySFX(SFXType sfxType, float volume = 1)
    {
        if (sfxType == SFXType.None || sfxSource is not { } source) return;
        if (clipDictionary.TryGetValue(sfxType, out var clip)) source.PlayOnce(clip, Math.Clamp(volume, 0, 1) * sfxVolume);
        else Game.Log.Warn($"SFX '{sfxType}' not found!");
    }

    /// One that belongs to nobody else, as the hello of a pet.
    public void Play(SoundClip? clip, float volume, float pitch = 1) => sfxSource?.PlayOnce(clip, volume * sfxVolume, pitch);
}
