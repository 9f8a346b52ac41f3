using System.Threading;
using SDL;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Hands the game's sound to the system's present loudspeaker, and follows when that changes. A thread of its own keeps
/// 50 ms ahead, so that a slow picture is never heard. Without any loudspeaker the game is silent until one is plugged in.
public sealed unsafe class Loudspeaker : IDisposable
{
    const int ahead = 5;        // blocks
    const uint looksAgain = 2000; // ms
    readonly Sound sound;
    readonly Thread thread;
    readonly bool hasSystem;
    SDL_AudioStream* stream;
    volatile bool isOver;

    public Loudspeaker(Sound sound)
    {
        this.sound = sound;
        if (!HasCard) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"); // the system's own library would complain at length
        if (!(hasSystem = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))) SDL_ClearError();
        thread = new(hasSystem ? Play : () => { }) { IsBackground = true, Name = "sound", Priority = ThreadPriority.Highest };
        thread.Start();
    }

    /// A sound card, or a sound server that may know one elsewhere. Whoever names a driver gets it.
    static bool HasCard
    {
        get
        {
            if (!OperatingSystem.IsLinux() || Is("SDL_AUDIO_DRIVER") || Is("PULSE_SERVER") || Is("PIPEWIRE_REMOTE")) return true;
            var servers = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "";
            return File.Exists(Path.Combine(servers, "pulse/native")) || File.Exists(Path.Combine(servers, "pipewire-0"))
                || Directory.Exists("/dev/snd") && Directory.EnumerateFileSystemEntries("/dev/snd", "pcm*p").Any();

            static bool Is(string variable) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));
        }
    }

    /// How often the loudspeaker had nothing left to play.
    public int Gaps { get; private set; }

    void Play()
    {
        var block = new float[Sound.Block * 2];
        int bytes = block.Length * sizeof(float);
        bool hasPlayed = false;
        while (!isOver)
        {
            if (stream == null && !Open()) { Wait(looksAgain); continue; }
            int queued = SDL_GetAudioStreamQueued(stream);
            if (queued >= ahead * bytes) { SDL_Delay(3); continue; }
            if (queued == 0 && hasPlayed) Gaps++;
            sound.Mix(block);
            fixed (float* samples = block)
                if (!SDL_PutAudioStreamData(stream, (nint)samples, bytes)) Close();
            hasPlayed = stream != null && (hasPlayed || queued > 0);
        }
        Close();
    }

    void Wait(uint milliseconds)
    {
        for (uint passed = 0; passed < milliseconds && !isOver; passed += 50) SDL_Delay(50);
    }

    bool Open()
    {
        var wanted = new SDL_AudioSpec { channels = 2, freq = Wave.Rate, format = SDL_AUDIO_F32 };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, null, 0);
        if (stream != null) SDL_ResumeAudioStreamDevice(stream);
        return sound.HasDevice = stream != null;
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
        if (hasSystem) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
