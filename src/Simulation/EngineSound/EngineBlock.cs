/*
 * Turns ignitions into the knocking of the engine block. EngineVoice calls Prepare once per 32
 * samples, Ignite when a cylinder fires, and Next for every sample. Ignite sets the strength,
 * decay and place of a blow, and Next feeds that fading burst of noise to the ringing bodies and
 * their sum through a chain of echoes.
 */
namespace Roadmirth.Simulation;

/// Each ignition strikes the block, a set of bodies that ring. Bay and road throw the blows back many times: without that
/// it would sound like a typewriter.
sealed class EngineBlock
{
    /// <summary>
    /// Entry by entry, hertz, seconds and levels describe one body, so the three must stay equally
    /// long.
    /// </summary>
    static readonly float[] hertz = [255, 410, 590, 760, 985, 1240, 1530, 1890, 2370, 3050, 3900, 5100];
    static readonly float[] seconds = [.045f, .035f, .026f, .021f, .017f, .014f, .012f, .010f, .008f, .0065f, .005f, .004f];
    static readonly float[] levels = [.5f, .6f, .8f, 1, 1.15f, 1.15f, 1.05f, 1, .95f, .9f, .8f, .6f];
    /// <summary>
    /// Delays in samples, below the 512 given to each Echo. They share no common factor, so their
    /// repeats seldom coincide.
    /// </summary>
    static readonly int[] distances = [101, 173, 269, 397];

    readonly float clatter;
    readonly Biquad[] bodies;
    readonly float[] hits;
    readonly float[][] places;
    readonly Echo[] bay = [.. distances.Select(_ => new Echo(512))];
    float[] struck;
    float strength, gain, falls;

    public EngineBlock(EngineTone tone, ref Hiss random)
    {
        clatter = tone.Clatter;
        bodies = new Biquad[hertz.Length];
        for (int i = 0; i < bodies.Length; i++) bodies[i] = Biquad.Ring(hertz[i] * (1 + .04f * random.Next()), seconds[i]);
        (hits, places) = (new float[tone.Cylinders], new float[tone.Cylinders][]);
        for (int i = 0; i < hits.Length; i++)
        {
            hits[i] = 1 + .25f * random.Next();
            // The spread copies levels, so the changes below leave the shared table alone.
            places[i] = [.. levels];
            for (int k = 0; k < levels.Length; k++) places[i][k] *= 1 + .6f * random.Next();
        }
        struck = places[0];
    }

    /// How much of the last blow is left.
    public float Struck { get; private set; }

    public void Prepare(in Running now) => strength = clatter * MathF.Pow(Math.Max(now.Pace, .1f), .6f);

    public void Ignite(int cylinder, in Running now, ref Hiss random)
    {
        float varies = Math.Max(.1f, 1 + (.24f - .12f * now.Load) * random.Scatter());
        gain = varies * (strength * hits[cylinder] * (.34f + .5f * now.Load) * now.Burning + .25f * now.Blows + .03f * now.Turning);
        falls = MathF.Exp(-1 / ((.0012f + .0026f * random.Share()) * Wave.Rate));
        struck = places[cylinder];
        Struck = 1;
    }

    public float Next(float white)
    {
        Struck *= falls;
        float blow = Struck * gain * (.35f + white * 1.1f), rings = 0;
        // The tiny constant keeps the filters from sinking into denormal numbers, which are slow
        // to compute.
        for (int i = 0; i < bodies.Length; i++) rings += bodies[i].Next(blow * struck[i] + 1e-18f);
        float thrown = rings;
        for (int i = 0; i < bay.Length; i++)
        {
            // An all-pass: it smears a blow in time without favouring a pitch. A single 1 comes
            // out as .6 at once, .64 one delay later, then -.384.
            float old = bay[i].Read(distances[i]), fresh = thrown - .6f * old;
            bay[i].Write(fresh);
            thrown = old + .6f * fresh;
        }
        return .62f * rings + .72f * thrown;
    }
}
