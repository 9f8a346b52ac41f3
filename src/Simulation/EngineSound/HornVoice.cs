namespace Roadmirth.Simulation;

/// Two trumpets. Their membranes chop the air into pulses; the harder they are blown, the richer. It lasts as long as
/// somebody presses.
public sealed class HornVoice(EngineTone tone) : ILiveSound
{
    const float fills = 1 / (.035f * Wave.Rate), empties = 1 / (.05f * Wave.Rate), leastPressure = 1e-4f;
    float pressure, low, high;
    Hiss random = new(4);
    LowPass wavers = new(7), top = new(15000);
    HighPass flare = new(240), swings = new(20);
    Biquad first = Biquad.Band(680, 1.3f), second = Biquad.Band(1420, 1.5f), third = Biquad.Band(3600, 1.2f), air = Biquad.Band(2600, .5f);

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
        if (pressure < leastPressure) return 0;
        float white = random.Next(), tune = .90f + .10f * Math.Min(1, pressure * 1.04f) + wavers.Next(white) * .10f;
        low = (low + tone.LowHorn * tune / Wave.Rate) % 1;
        high = (high + tone.HighHorn * (tune + .0013f) / Wave.Rate) % 1;
        float blown = flare.Next(Membrane(low) + .85f * Membrane(high)) * pressure + air.Next(white) * .10f * pressure;
        return swings.Next(top.Next(.32f * blown + .55f * first.Next(blown) + 1.2f * second.Next(blown) + .5f * third.Next(blown))) * .32f;
    }

    float Membrane(float phase) =>
        MathF.Tanh((MathF.Sin(phase * MathF.Tau) + .25f * MathF.Sin(phase * 2 * MathF.Tau + .6f) - .82f) * (.8f + 34 * pressure));
}
