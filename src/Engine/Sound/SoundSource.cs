namespace Roadmirth.Engine;

/// Lets its object be heard: one sound that can be started, paused and stopped, and any number of short ones over it.
/// A hidden object is silent.
public sealed class SoundSource : Component, ISoundSource
{
    Voice? voice;

    public SoundClip? Clip { get; set; }
    /// In place of a clip.
    public ILiveSound? Live { get; set; }
    public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;
    public float Pitch { get; set => field = Math.Clamp(value, .05f, Voice.FastestPitch); } = 1;
    public bool Loops { get; set; }
    /// As soon as its object is shown.
    public bool PlaysAtOnce { get; init; }
    public string Group { get; set; } = SoundGroup.Effects;
    /// Of too many sounds those with the highest number are left out.
    public int Priority { get; set; } = 128;
    public bool IgnoresPause { get; set; }
    public bool IgnoresListenerVolume { get; set; }
    /// 0 clear, 1 as through a wall.
    public float Muffled { get; set => field = Math.Clamp(value, 0, 1); }
    /// A signal: the music steps back for it.
    public bool IsSignal { get; set; }

    // ---- Where it is heard ----

    /// 0: as loud wherever the player is; 1: from its place in the world.
    public float Spatial { get; set => field = Math.Clamp(value, 0, 1); }
    /// Metres. Full volume up to the first, half of it at twice that, and so on; nothing from the second.
    public float Near { get; set => field = Math.Max(.1f, value); } = 5;
    public float Far { get; set => field = Math.Max(.2f, value); } = 200;
    /// In place of that: the share that is heard over metres.
    public Func<float, float>? Falloff { get; set; }
    /// How much its pitch follows its speed towards the player.
    public float Doppler { get; set; }

    // ---- Playing ----

    public bool IsPlaying => voice is { IsOver: false, IsPaused: false };
    /// From the beginning, in seconds.
    public double Position => voice is { IsOver: false } now ? now.Seconds : 0;

    /// From the beginning.
    public void Play()
    {
        voice?.End();
        voice = null;
        if (IsRunning && (Clip ?? (object?)Live) != null) voice = Game.Sound.Begin(this, Clip, Live, 1, 1, Loops);
    }

    /// Keeps its place for Resume.
    public void Pause() { if (voice is { } now) now.IsPaused = true; }
    public void Resume() { if (voice is { } now) now.IsPaused = false; }

    public void Stop()
    {
        voice?.End();
        voice = null;
    }

    /// Over whatever else it plays; never cuts anything off.
    public void PlayOnce(SoundClip? clip, float volume = 1, float pitch = 1)
    {
        if (clip != null && IsRunning) Game.Sound.Begin(this, clip, null, Math.Clamp(volume, 0, 1), pitch, false);
    }

    protected override void OnEnabled() { if (PlaysAtOnce) Play(); }

    protected override void OnDisabled()
    {
        voice = null;
        Game.Sound.Silence(this);
    }
}
