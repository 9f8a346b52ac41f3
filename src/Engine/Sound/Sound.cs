namespace Roadmirth.Engine;

/// What one game lets be heard. Sources begin voices here; whoever has a loudspeaker takes the mix, 10 ms at a time and on
/// any thread. Without one, everything plays on at the right pace, in silence.
public sealed class Sound(GameHost game)
{
    /// Samples for each ear in a block.
    public const int Block = MixBlock.Size;
    /// More than that nobody can tell apart.
    const int mostVoices = 64;
    /// How far the music steps back, and the seconds of a signal that are worth it.
    const float stepsBack = .5f, leastSignal = .6f;

    readonly Dictionary<string, SoundGroup> groups = new() { [SoundGroup.Music] = new(SoundGroup.Music) { Yields = true } };
    readonly List<Voice> voices = [];
    readonly System.Threading.Lock door = new();
    readonly MixBlock mix = new();
    float[] ranks = [];
    Voice[] ranked = [];
    float yielding = 1;
    /// How loud everything may be now, and what the last block would have borne.
    float limit = 1, bore = 1;

    /// Someone takes the mix. Nobody else may let time pass then.
    public bool HasDevice { get; set; }
    /// Nobody waits for an answer that he hears: loading takes all threads, and the mix may be made well in advance.
    public bool MayLag { get; private set; }
    internal Recording? Recording { get; set; }
    public int Voices => voices.Count;

    public SoundGroup Group(string name)
    {
        if (!groups.TryGetValue(name, out var group)) groups.Add(name, group = new(name));
        return group;
    }

    internal Voice Begin(SoundSource source, SoundClip? clip, ILiveSound? live, float volume, float pitch, bool loops)
    {
        var voice = new Voice(source, clip, live, volume, pitch, loops);
        Supply(voice);
        Aim(voice, source, game.Stage.Eye?.Thing);
        lock (door) voices.Add(voice);
        return voice;
    }

    /// Nobody reads a file that nobody hears.
    void Supply(Voice voice)
    {
        if (voice.Stream is { IsHungry: true } stream) game.Assets.Background(stream.Feed);
        if (voice.IsSupplied || voice.Clip is null || !HasDevice && Recording is null) return;
        voice.IsSupplied = true;
        voice.Stream = voice.Clip.Stream(voice.Loops);
        if (voice.Stream is { } begun) game.Assets.Background(begun.Feed);
        else voice.Clip.Need(game.Assets.Background);
    }

    internal void Silence(SoundSource source)
    {
        foreach (var voice in voices) if (voice.Source is not { } living || living == source) voice.End();
    }

    // ---- Once a frame: how loud, how high and from where ----

    internal void Advance()
    {
        float seconds = game.Clock.RealDelta;
        MayLag = game.Stage.IsLoading;
        var eye = game.Stage.Eye?.Thing;
        bool isSignalled = false;
        int audible = 0;
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            var voice = voices[i];
            if (voice.Clip?.Fault is { } fault) { game.Log.Error(fault); voice.IsOver = true; }
            if (voice.IsOver) { Remove(i); continue; }
            if (voice.Source is not { } source) { voice.End(); continue; }
            Supply(voice);
            isSignalled |= source.IsSignal && voice.Clip is { Seconds: > leastSignal };
            Aim(voice, source, eye, seconds);
            if (voice.IsAudible) audible++;
        }
        yielding += ((isSignalled ? stepsBack : 1) - yielding) * Math.Min(1, seconds * (isSignalled ? 12 : 2));
        if (audible > mostVoices) LeaveOut(audible);
        if (Recording != null) Recording.Advance(seconds);
        else if (!HasDevice) foreach (var voice in voices) voice.Skip(seconds * Wave.Rate);
    }

    void Remove(int index)
    {
        var voice = voices[index];
        lock (door) voices.RemoveAt(index);
        if (voice.Stream is { } stream) stream.Dispose();
        else if (voice.IsSupplied) voice.Clip!.Leave();
    }

    void Aim(Voice voice, SoundSource source, Thing? eye, float seconds = 0)
    {
        var (ears, group) = (game.Of<Listener>(), Group(source.Group));
        voice.IsHeld = ears.IsPaused && !source.IgnoresPause;
        float loud = source.Volume * voice.Volume * group.Level * (group.Yields ? yielding : 1) * (source.IgnoresListenerVolume ? 1 : ears.Volume);
        var heard = Hearing.From(source, voice, eye, seconds);
        voice.Left = loud * heard.Left;
        voice.Right = loud * heard.Right;
        voice.Clear = heard.Clear * (1 - .94f * Math.Max(group.Muffled, source.Muffled));
        voice.Speed = source.Pitch * voice.Pitch * voice.Shift * (voice.Clip?.Rate ?? Wave.Rate) / Wave.Rate;
    }

    /// The least important ones play on unheard.
    void LeaveOut(int audible)
    {
        if (ranks.Length < audible) (ranks, ranked) = (new float[audible * 2], new Voice[audible * 2]);
        int count = 0;
        foreach (var voice in voices)
            if (voice.IsAudible && count < ranks.Length)
                (ranks[count], ranked[count++]) = ((voice.Source?.Priority ?? 256) - Math.Min(.99f, voice.Left + voice.Right), voice);
        Array.Sort(ranks, ranked, 0, count);
        for (int i = mostVoices; i < count; i++) ranked[i].Left = ranked[i].Right = 0;
        Array.Clear(ranked, 0, count);
    }

    // ---- The mix ----

    /// The next 10 ms: left, right, left, right …
    public void Mix(Span<float> stereo)
    {
        mix.Turn();
        lock (door) foreach (var voice in voices) voice.Mix(mix);
        Limit(stereo);
    }

    /// Where the peaks would be cut off, everything is turned down for a moment instead. A sudden step would click, so this
    /// begins a block ahead: what is heard is the block before the one that was just mixed.
    void Limit(Span<float> stereo)
    {
        const float most = .9f, recovers = .05f;
        float peak = most, before = limit;
        for (int i = 0; i < Block; i++) peak = Math.Max(peak, Math.Max(Math.Abs(mix.Left[i]), Math.Abs(mix.Right[i])));
        float bears = most / peak;
        limit = Math.Min(Math.Min(bears, bore), before + (1 - before) * recovers);
        bore = bears;
        float step = (limit - before) / Block;
        for (int i = 0; i < Block; i++, before += step)
        {
            stereo[2 * i] = Math.Clamp(mix.LastLeft[i] * before, -1, 1);
            stereo[2 * i + 1] = Math.Clamp(mix.LastRight[i] * before, -1, 1);
        }
    }
}
