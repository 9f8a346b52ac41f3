namespace Roadmirth.Simulation;

/// Trumpets. Their membranes chop the air into pulses; the harder they are blown, the richer. It lasts as long as somebody
/// presses.
public sealed class HornVoice : ILiveSound
{
    const float empties = 1 / (.05f * Wave.Rate), leastPressure = 1e-4f;
    readonly HornTone tone;
    readonly float[] phases;
    readonly float fills, loudness;
    float pressure;
    int played;
    Hiss random = new(4);
    LowPass wavers = new(7), top = new(15000);
    HighPass flare = new(240), swings = new(20);
    Biquad first = Biquad.Band(680, 1.3f), second = Biquad.Band(1420, 1.5f), third = Biquad.Band(3600, 1.2f), air = Biquad.Band(2600, .5f);

    public HornVoice(HornTone tone)
    {
        (this.tone, phases, fills) = (tone, new float[tone.Hertz.Length], 1 / (tone.Slow * Wave.Rate));
        loudness = tone.NoteSeconds > 0 ? 1.4f : MathF.Sqrt(2f / tone.Hertz.Length);
        if (tone.Hertz[0] >= 200) return;
        // a wide bell: what is high stays in it
        loudness *= 1.5f;
        (flare, top, first, second, third) = (new(45), new(2600), Biquad.Band(210, 1.3f), Biquad.Band(440, 1.5f), Biquad.Band(1100, 1.2f));
    }

    /// The two that the truck was built with.
    public HornVoice(EngineTone truck) : this(new HornTone([truck.LowHorn, truck.HighHorn])) { }

    public bool IsBlown { get; set; }
    public bool IsSilent => !IsBlown && pressure < leastPressure;

    public void Fill(Span<float> left, Span<float> right)
    {
        for (int i = 0; i < left.Length; i++) left[i] = Next();
        left.CopyTo(right);
    }

    float Next()
    {
        pressure += ((IsBlown ? 1 : 0) - pressure) * (IsBlown ? fills : empties);
        if (pressure < leastPressure) { played = 0; return 0; }
        float white = random.Next(), tune = .90f + .10f * Math.Min(1, pressure * 1.04f) + wavers.Next(white) * .10f;
        float blown = flare.Next(Trumpets(tune)) * loudness * pressure + air.Next(white) * (.10f + .4f * tone.Whistle) * pressure;
        return swings.Next(top.Next(.32f * blown + .55f * first.Next(blown) + 1.2f * second.Next(blown) + .5f * third.Next(blown))) * .32f;
    }

    float Trumpets(float tune)
    {
        int note = tone.NoteSeconds > 0 ? (int)(played++ / (tone.NoteSeconds * Wave.Rate)) % phases.Length : -1;
        float sum = 0;
        for (int i = 0; i < phases.Length; i++)
        {
            phases[i] = (phases[i] + tone.Hertz[i] * (tune + i * .0013f) / Wave.Rate) % 1;
            if (note >= 0 && i != note) continue;
            sum += (i == 0 ? 1 : .85f) * (tone.Whistle > 0 ? float.Lerp(Membrane(phases[i]), Pipe(phases[i]), tone.Whistle) : Membrane(phases[i]));
        }
        return sum;
    }

    float Membrane(float phase) =>
        MathF.Tanh((MathF.Sin(phase * MathF.Tau) + .25f * MathF.Sin(phase * 2 * MathF.Tau + .6f) - .82f) * (.8f + 34 * pressure));

    /// Steam over an edge: nearly pure, with a breath of the octave.
    static float Pipe(float phase) => .9f * MathF.Sin(phase * MathF.Tau) + .16f * MathF.Sin(phase * 2 * MathF.Tau) + .07f * MathF.Sin(phase * 3 * MathF.Tau);
}
