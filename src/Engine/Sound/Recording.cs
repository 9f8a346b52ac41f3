namespace Roadmirth.Engine;

/// A loudspeaker that nobody hears: it takes the mix as the game's time passes and keeps it, to be measured.
public sealed class Recording
{
    readonly Sound sound;
    readonly float[] block = new float[Sound.Block * 2];
    double owed;

    public Recording(GameHost game)
    {
        sound = game.Sound;
        sound.Recording = this;
    }

    public List<float> Left { get; } = [];
    public List<float> Right { get; } = [];

    internal void Advance(double seconds)
    {
        for (owed += seconds * Wave.Rate; owed >= Sound.Block; owed -= Sound.Block)
        {
            sound.Mix(block);
            for (int i = 0; i < block.Length; i += 2)
            {
                Left.Add(block[i]);
                Right.Add(block[i + 1]);
            }
        }
    }

    public void Save(string file) => WaveWriter.Write(file, [.. Left], [.. Right]);

    /// How loud it was on average during the last seconds.
    public (float Left, float Right) Loudness(double seconds) => (Loudness(Left, seconds), Loudness(Right, seconds));

    static float Loudness(List<float> samples, double seconds)
    {
        double sum = 0;
        int from = Math.Max(0, samples.Count - (int)(seconds * Wave.Rate));
        for (int i = from; i < samples.Count; i++) sum += samples[i] * samples[i];
        return (float)Math.Sqrt(sum / Math.Max(1, samples.Count - from));
    }
}
