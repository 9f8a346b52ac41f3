namespace Roadmirth.Game.Vehicle;

public enum VehicleSoundType { None, Wiper, Window, Door, AirBrake, TrailerAttach, AirCompressorPurge }

/// The truck's single sounds by name: one that may go on, and any number of short ones over it.
public sealed class VehicleSound : Component
{
    public sealed record SoundClip(VehicleSoundType type, Engine.SoundClip? clip, bool loop = false, float basePitch = 1, float baseVolume = 1,
        float randomPitchVariance = .05f);

    readonly Dictionary<VehicleSoundType, SoundClip> clipMap = [];
    SoundClip? currentClip;
    Tween fadeTween;

    /// Heard as loud wherever the player looks from.
    public required SoundSource audioSource { get; init; }
    public SoundSource? audioSource3D { get => field.IfAlive; init; }

    /// The last one of a type counts.
    public IReadOnlyList<SoundClip> soundClips { get; init; } =
    [
        Row(VehicleSoundType.Wiper, "wiper", .5f), Row(VehicleSoundType.Window, "window", .5f, loop: true), Row(VehicleSoundType.Door, "door-shut", .8f),
        Row(VehicleSoundType.AirBrake, "air-brake", .7f), Row(VehicleSoundType.TrailerAttach, "coupling", .9f), Row(VehicleSoundType.AirCompressorPurge, "purge", .7f),
    ];

    static SoundClip Row(VehicleSoundType type, string sound, float volume, bool loop = false) =>
        new(type, Engine.SoundClip.Get($"sounds/{sound}"), loop, baseVolume: volume);

    public static VehicleSound AddTo(Thing truck)
    {
        var (flat, near) = (new SoundSource { Group = SoundGroup.Vehicle }, new SoundSource { Group = SoundGroup.Vehicle, Spatial = 1 });
        var sound = new VehicleSound { audioSource = flat, audioSource3D = near };
        truck.Add(new Thing("Vehicle sounds", flat, near, sound));
        return sound;
    }

    protected override void OnCreated()
    {
        foreach (var row in soundClips) if (row.clip != null) clipMap[row.type] = row;
    }

    // ---- One that goes on ----

    public void Play(VehicleSoundType type, bool restartIfPlaying)
    {
        if (!clipMap.TryGetValue(type, out var row) || row == currentClip && audioSource.IsPlaying && !restartIfPlaying) return;
        fadeTween.Stop(); // an old fade would silence it
        currentClip = row;
        (audioSource.Loops, audioSource.Clip, audioSource.Volume, audioSource.Pitch) = (row.loop, row.clip, row.baseVolume, Varied(row));
        audioSource.Play();
    }

    public void FadeIn(VehicleSoundType type, float duration)
    {
        Play(type, true);
        if (!IsPlaying(type)) return;
        float full = currentClip!.baseVolume;
        audioSource.Volume = 0;
        fadeTween = Animate(duration, share => audioSource.Volume = full * share);
    }

    public void Stop(float fadeOutDuration)
    {
        if (!audioSource.IsPlaying) return;
        if (fadeOutDuration <= 0) { audioSource.Stop(); return; }
        fadeTween.Stop();
        float before = audioSource.Volume;
        fadeTween = Animate(fadeOutDuration, share => audioSource.Volume = before * (1 - share)).Then(audioSource.Stop);
    }

    public void SetPitch(float pitch) => audioSource.Pitch = pitch;
    public void SetVolume(float volume) => audioSource.Volume = volume;
    public bool IsPlaying(VehicleSoundType type) => currentClip?.type == type && audioSource.IsPlaying;

    // ---- Short ones ----

    public void PlayOneShot(VehicleSoundType type, bool is3DSpace)
    {
        if (clipMap.TryGetValue(type, out var row)) PlayOneShotWithPitch(type, Varied(row), is3DSpace);
    }

    public void PlayOneShotWithPitch(VehicleSoundType type, float pitch, bool is3DSpace)
    {
        if (!clipMap.TryGetValue(type, out var row)) return;
        var source = is3DSpace ? audioSource3D ?? audioSource : audioSource;
        source.PlayOnce(row.clip, row.baseVolume, pitch); // its own: others over it keep theirs
    }

    public void PlayAirBrake() => PlayOneShot(VehicleSoundType.AirBrake, false);
    public void PlayAirCompressorPurge(bool is3DSpace) => PlayOneShot(VehicleSoundType.AirCompressorPurge, is3DSpace);

    float Varied(SoundClip row) => row.basePitch + Game.Random.Between(-row.randomPitchVariance, row.randomPitchVariance);
}
