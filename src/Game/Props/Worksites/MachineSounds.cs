namespace Roadmirth.Game.Props;

/// An engine that goes on, and over it what it does: hydraulics, wheels, a drum. Its beeper warns while it backs up.
public sealed class MachineSounds
{
    public SoundSource? idleSound { get => field.IfAlive; init; }
    public SoundSource? workSound { get => field.IfAlive; init; }
    public SoundSource? reverseBeep { get => field.IfAlive; init; }
    public float volume { get; init; } = .8f;

    public void Begin()
    {
        Begin(idleSound, volume);
        Begin(workSound, 0);
    }

    static void Begin(SoundSource? sound, float volume)
    {
        if (sound == null) return;
        (sound.Loops, sound.Volume) = (true, volume);
        if (!sound.IsPlaying) sound.Play();
    }

    /// Shares of the volume, and pitches.
    public void Play(float idle, float idlePitch, float work, float workPitch)
    {
        if (idleSound is { } engine) (engine.Volume, engine.Pitch) = (idle * volume, idlePitch);
        if (workSound is { } load) (load.Volume, load.Pitch) = (work * volume, workPitch);
    }

    /// By how hard it works, from 0 to 1.
    public void Play(float effort) => Play(1 - .6f * effort, .9f + .15f * effort, effort, .85f + .3f * effort);

    public void Beep(bool on)
    {
        if (reverseBeep is not { } beeper || beeper.IsPlaying == on) return;
        beeper.Loops = true;
        if (on) beeper.Play(); else beeper.Stop();
    }

    public void Sleep(bool on)
    {
        foreach (var sound in (ReadOnlySpan<SoundSource?>)[idleSound, workSound])
            if (on) sound?.Pause(); else sound?.Resume();
        if (on) Beep(false);
    }
}
