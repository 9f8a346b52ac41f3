namespace Roadmirth.MakeSounds;

/// A room: eight echoes that feed each other, each duller on every round.
sealed class Room
{
    static readonly float[] milliseconds = [31.7f, 37.3f, 41.9f, 47.1f, 53.3f, 59.9f, 67.7f, 73.1f], spreads = [229, 407, 173, 331];
    readonly Echo[] lines, spread = [.. spreads.Select(_ => new Echo(512))];
    readonly float[] length, stays, coming = new float[8];
    readonly LowPass[] dulls;
    HighPass cut = new(140);
    double phase, turn = .7 / Wave.Rate;

    /// How long it rings, what its walls leave of the treble, and how large it is.
    public Room(float seconds, float treble, float size = 1)
    {
        length = [.. milliseconds.Select(time => time * size * Wave.Rate / 1000)];
        stays = [.. length.Select(samples => MathF.Pow(10, -3 * samples / Wave.Rate / seconds))];
        lines = [.. length.Select(samples => new Echo((int)samples + 64))];
        dulls = [.. length.Select(_ => new LowPass(treble))];
    }

    /// The echoes drift slowly; in a loop they must come round in time.
    public Room For(double loopSeconds)
    {
        turn = Math.Max(1, Math.Round(.7 * loopSeconds)) / loopSeconds / Wave.Rate;
        return this;
    }

    public void Next(float inLeft, float inRight, out float left, out float right)
    {
        float sound = cut.Next((inLeft + inRight) * .5f), side = (inLeft - inRight) * .35f;
        for (int i = 0; i < spread.Length; i++)
        {
            float old = spread[i].Read(spreads[i]), fresh = sound - .62f * old;
            spread[i].Write(fresh);
            sound = old + .62f * fresh;
        }
        phase = (phase + turn) % 1;
        float sum = 0, drift = MathF.Sin((float)phase * MathF.Tau) * 6;
        for (int i = 0; i < 8; i++)
        {
            coming[i] = dulls[i].Next(lines[i].Read(length[i] + (i % 2 == 0 ? drift : -drift))) * stays[i];
            sum += coming[i];
        }
        left = coming[0] + coming[2] - coming[4] + coming[6];
        right = coming[1] - coming[3] + coming[5] + coming[7];
        sum *= .25f; // the energy stays, and all lines mix
        for (int i = 0; i < 8; i++) lines[i].Write(sound * .35f + (i % 2 == 0 ? side : -side) + coming[i] - sum + 1e-18f);
    }

    public Clip Apply(Clip dry, float wet, double tail = 0)
    {
        if (dry.Loops) For(dry.Seconds);
        var heard = new Clip(dry.Seconds + tail, 2) { Loops = dry.Loops };
        for (int pass = dry.Loops ? 0 : 1; pass < 2; pass++)
            for (int i = 0; i < heard.Length; i++)
            {
                float left = i < dry.Length ? dry.Ears[0][i] : 0, right = i < dry.Length ? dry.Ears[^1][i] : 0;
                Next(left, right, out var echoLeft, out var echoRight);
                heard.Ears[0][i] = left + echoLeft * wet;
                heard.Ears[1][i] = right + echoRight * wet;
            }
        return heard;
    }
}
