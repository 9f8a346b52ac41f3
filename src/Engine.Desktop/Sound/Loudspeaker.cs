using System.Diagnostics;
using System.Threading;
using SDL;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Hands the game's sound to the system's present loudspeaker, and follows when that changes. A thread of its own keeps
/// 50 ms ahead, so that a slow picture is never heard; more where that was too little. Without any loudspeaker the game plays on in silence until one is
/// plugged in.
public sealed unsafe class Loudspeaker : IDisposable
{
    const int ahead = 5, mostSpare = 10, whileLoading = 50, calm = 3000; // blocks
    static readonly TimeSpan looksEvery = TimeSpan.FromSeconds(2);
    readonly Sound sound;
    readonly Thread thread;
    readonly Patience patience = new();
    bool hasSystem;
    SDL_AudioStream* stream;
    long lastLook;
    volatile bool isOver;

    public Loudspeaker(Sound sound)
    {
        this.sound = sound;
        thread = new(Play) { IsBackground = true, Name = "sound", Priority = ThreadPriority.Highest };
        thread.Start();
    }

    /// How often the loudspeaker had nothing left to play.
    public int Gaps { get; private set; }
    /// A machine that had some gets more in advance, until it has been calm for a while.
    int spare = 3, sinceGap;

    int Ahead => sound.MayLag ? whileLoading : ahead + spare;

    void Count(bool isGap)
    {
        if (isGap) (Gaps, spare, sinceGap) = (Gaps + 1, Math.Min(mostSpare, spare + 3), 0);
        else if (++sinceGap % calm == 0 && spare > 0) spare--;
    }

    void Play()
    {
        var block = new float[Sound.Block * 2];
        int bytes = block.Length * sizeof(float);
        bool hasPlayed = false;
        while (!isOver)
        {
            if (stream == null && !Open()) { SDL_Delay(50); continue; }
            int queued = SDL_GetAudioStreamQueued(stream);
            if (queued >= Ahead * bytes) { SDL_Delay(3); continue; }
            Count(isGap: queued == 0 && hasPlayed);
            sound.Mix(block);
            fixed (float* samples = block)
                if (!SDL_PutAudioStreamData(stream, (nint)samples, bytes)) Close();
            hasPlayed = stream != null && (hasPlayed || queued > 0);
        }
        Close();
        if (hasSystem) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    bool Open()
    {
        if (Stopwatch.GetElapsedTime(lastLook) < looksEvery) return false;
        lastLook = Stopwatch.GetTimestamp();
        if (!patience.IsTimeToTry(Stopwatch.GetElapsedTime(0), Outlets())) return false;
        hasSystem = hasSystem || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (!hasSystem) return false;
        var wanted = new SDL_AudioSpec { channels = 2, freq = Wave.Rate, format = SDL_AUDIO_F32 };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, null, 0);
        if (stream != null) SDL_ResumeAudioStreamDevice(stream);
        return sound.HasDevice = stream != null;
    }

    /// What could be heard: sound cards, and servers that may know one elsewhere. Whoever names a driver means it.
    static string Outlets()
    {
        if (!OperatingSystem.IsLinux()) return "the system's";
        var named = new[] { "SDL_AUDIO_DRIVER", "PULSE_SERVER", "PIPEWIRE_REMOTE" }.Select(Environment.GetEnvironmentVariable);
        string servers = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/run";
        var present = new[] { "pulse/native", "pipewire-0" }.Select(name => Path.Combine(servers, name)).Where(File.Exists);
        var cards = Directory.Exists("/dev/snd") ? Directory.EnumerateFileSystemEntries("/dev/snd", "pcm*p").Order(StringComparer.Ordinal) : Enumerable.Empty<string>();
        return string.Join(' ', named.Concat(present).Concat(cards).Where(name => !string.IsNullOrEmpty(name)));
    }

    void Close()
    {
        sound.HasDevice = false;
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
    }

    public void Dispose()
    {
        isOver = true;
        thread.Join();
    }
}
