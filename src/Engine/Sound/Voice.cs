namespace Roadmirth.Engine;

/// One thing that sounds now. The game's thread says how; the mixer's thread glides there within a block of 10 ms, so that
/// nothing ever clicks.
sealed class Voice(SoundSource? source, SoundClip? clip, ILiveSound? live, float volume, float pitch, bool loops)
{
    public const float FastestPitch = 4;
    const float inaudible = 1e-4f;

    public SoundSource? Source => source.IfAlive;
    public SoundClip? Clip => clip;
    public bool Loops => loops;
    public float Volume => volume;
    public float Pitch => pitch;
    public double Seconds => at / (clip?.Rate ?? Wave.Rate);

    // ---- What the game's thread wants ----

    /// Its clip has been asked for.
    public bool IsSupplied;
    /// In place of the samples of a long clip, which is heard at its own pitch.
    public volatile StreamedSound? Stream;
    public volatile bool IsPaused, IsHeld;
    volatile bool isEnding;
    public float Left, Right, Speed = 1, Clear = 1;
    /// For its pitch on the way past: how far it was, and what that came to.
    public float Distance = -1, Shift = 1;

    /// Fades out within a block.
    public void End() => isEnding = true;

    // ---- What the mixer's thread knows ----

    public volatile bool IsOver;
    double at; // samples of the clip
    float left, right, clear = 1, lowLeft, lowRight;
    bool hasBegun;

    bool StandsStill => IsPaused || IsHeld;
    public bool IsAudible => !IsOver && !StandsStill && Left + Right > inaudible;

    /// Time goes by unheard.
    public void Skip(double samples)
    {
        if (isEnding) IsOver = true;
        if (IsOver || StandsStill || clip is null) return;
        at += samples * Speed;
        if (at < clip.Length) return;
        if (loops && clip.Length > 0) at %= clip.Length;
        else IsOver = true;
    }

    public void Mix(MixBlock mix)
    {
        if (IsOver) return;
        bool fades = isEnding || StandsStill;
        float goalLeft = fades ? 0 : Left, goalRight = fades ? 0 : Right;
        // what plays once begins in silence by itself, and its first blow must not be softened
        if (!hasBegun) (left, right, clear, hasBegun) = (clip is null || loops ? 0 : goalLeft, clip is null || loops ? 0 : goalRight, Clear, true);
        bool isSilent = left + right + goalLeft + goalRight < inaudible;
        if (isSilent && (Stream is null || fades)) Skip(MixBlock.Size);
        else if (Read(mix)) Add(mix, goalLeft, goalRight);
        else return; // still being decoded
        (left, right) = (goalLeft, goalRight);
        if (isEnding) IsOver = true;
    }

    bool Read(MixBlock mix)
    {
        if (clip is null)
        {
            live!.Fill(mix.VoiceLeft, mix.VoiceRight);
            if (live.IsOver) IsOver = true;
            return true;
        }
        if (Stream is { } stream)
        {
            if (!stream.CanFill(MixBlock.Size)) return false;
            stream.Fill(mix.VoiceLeft, mix.VoiceRight);
            at = stream.Seconds * clip.Rate % clip.Length;
            if (stream.IsOver) IsOver = true;
            return true;
        }
        float speed = Math.Clamp(Speed, .01f, FastestPitch);
        int first = (int)at, count = (int)(at - first + (MixBlock.Size - 1) * speed) + 4;
        if (!clip.Copy(first - 1, count, loops, mix.RawLeft, mix.RawRight)) return false;
        float begin = (float)(at - first);
        Resample(mix.RawLeft, mix.VoiceLeft, begin, speed);
        if (clip.Channels == 1) mix.VoiceLeft.CopyTo(mix.VoiceRight, 0);
        else Resample(mix.RawRight, mix.VoiceRight, begin, speed);
        at += MixBlock.Size * (double)speed;
        if (at < clip.Length) return true;
        if (loops) at %= clip.Length;
        else IsOver = true;
        return true;
    }

    /// Any speed, along a curve through four samples. The first of them lies before the place where it begins.
    static void Resample(float[] from, float[] to, float at, float speed)
    {
        if (speed == 1 && at == 0) { from.AsSpan(1, to.Length).CopyTo(to); return; }
        for (int i = 0; i < to.Length; i++)
        {
            float place = at + i * speed;
            int k = (int)place;
            float t = place - k, a = from[k], b = from[k + 1], c = from[k + 2], d = from[k + 3];
            float m = .5f * (c - a), n = .5f * (d - b), fall = b - c;
            to[i] = ((2 * fall + m + n) * t - 3 * fall - 2 * m - n) * t * t + m * t + b;
        }
    }

    void Add(MixBlock mix, float goalLeft, float goalRight)
    {
        clear += (Clear - clear) * .2f;
        if (clear < .98f)
        {
            Muffle(mix.VoiceLeft, ref lowLeft, clear);
            Muffle(mix.VoiceRight, ref lowRight, clear);
        }
        Add(mix.VoiceLeft, mix.Left, left, goalLeft);
        Add(mix.VoiceRight, mix.Right, right, goalRight);
    }

    static void Muffle(float[] samples, ref float low, float share)
    {
        float now = low;
        for (int i = 0; i < samples.Length; i++) samples[i] = now += share * (samples[i] - now);
        low = now + 1e-18f; // numbers near zero are slow
    }

    static void Add(float[] from, float[] to, float gain, float goal)
    {
        float step = (goal - gain) / to.Length;
        var gains = new Vector<float>(gain) + new Vector<float>(step) * Vector<float>.Indices;
        var steps = new Vector<float>(step * Vector<float>.Count);
        for (int i = 0; i < to.Length; i += Vector<float>.Count, gains += steps)
            (new Vector<float>(to, i) + new Vector<float>(from, i) * gains).CopyTo(to, i);
    }
}

/// 10 ms of sound, and what the voices need on their way to it. One for each mixer, used again and again.
sealed class MixBlock
{
    public const int Size = 480;
    public readonly float[] VoiceLeft = new float[Size], VoiceRight = new float[Size];
    public readonly float[] RawLeft = new float[(int)(Size * Voice.FastestPitch) + 8], RawRight = new float[(int)(Size * Voice.FastestPitch) + 8];

    public float[] Left { get; private set; } = new float[Size];
    public float[] Right { get; private set; } = new float[Size];
    public float[] LastLeft { get; private set; } = new float[Size];
    public float[] LastRight { get; private set; } = new float[Size];

    /// The next block begins in silence; the last one stays for a while.
    public void Turn()
    {
        (Left, Right, LastLeft, LastRight) = (LastLeft, LastRight, Left, Right);
        Array.Clear(Left);
        Array.Clear(Right);
    }
}
