namespace Roadmirth.World;

/// Firs, larches and pines, ten metres tall: boughs in tiers around a stem. No two of them lean alike, nor hang alike.
static class Conifers
{
    const float lush = 14, near = 34, away = 280; // strong computers see each three times as far
    const float top = 9.5f;
    /// Share of the boughs that are missing: there one sees the stem, or the sky.
    const float gaps = .08f;
    static readonly Vector3 bark = Hex(0x6A4A36);

    /// Colours from inside to the tips, width, how its boughs hang, how many tiers of how many it has, where they begin.
    public readonly record struct Fir(uint Inside, uint Low, uint High, float Wide, float Droop, int Tiers, int Boughs, float Bare)
    {
        public float Radius(float k) => (2.35f * MathF.Pow(1 - k, .85f) + .20f) * Wide;
    }

    enum Needles { Fringed, Plain, Coarse }

    public static Prop Shape(string name, int seed, Fir kind)
    {
        var up = Up(seed);
        var far = TreeShapes.Grow(b =>
        {
            b.Trunk(Vector3.Zero, up * (kind.Bare + 1), .2f, .18f, 3, bark);
            TreeShapes.Tiers(b, up * (kind.Bare * .8f), up * 10, kind.Radius(.12f), 5, Vector3.Lerp(Hex(kind.Low), Hex(kind.High), .42f), 0);
        });
        return new(name, [Grow(seed, kind, Needles.Fringed), Grow(seed, kind, Needles.Plain), Coarse(seed, kind), far], [lush, near, away, 1e9f], Shadow: true) { LushLevels = 1, ShadowLevel = 2 };
    }

    /// As one sees it from some way off.
    public static Mesh Coarse(int seed, Fir kind) => Grow(seed, kind, Needles.Coarse);

    static Vector3 Up(int seed)
    {
        var (sin, cos) = MathF.SinCos(seed * 2.4f);
        return new(.03f * sin, 1, .03f * cos);
    }

    static Mesh Grow(int seed, Fir kind, Needles needles) => TreeShapes.Grow(b =>
    {
        var up = Up(seed);
        if (needles == Needles.Coarse) b.Trunk(Vector3.Zero, up * 9.2f, .2f, .03f, 3, bark);
        else
        {
            b.Fabric = Fabric.Bark;
            b.Tube(up * -.4f, up * 9.4f, .19f, .03f, 5, bark, false);
            b.Fabric = Fabric.None;
        }
        Boughs(b, seed, kind, up, needles);
    });

    /// One over the other, each turned against the last.
    static void Boughs(MeshBuilder b, int seed, Fir kind, Vector3 up, Needles needles)
    {
        Vector3 inside = Hex(kind.Inside), low = Hex(kind.Low), high = Hex(kind.High);
        bool isCoarse = needles == Needles.Coarse;
        var dice = new Random(seed);
        float rise = (top - kind.Bare) / kind.Tiers;
        for (int t = 0; t < kind.Tiers; t++)
        {
            float k = t / (float)kind.Tiers, y = kind.Bare + k * (top - kind.Bare), wide = kind.Radius(k) * (.84f + .32f * dice.NextSingle()), lowest = dice.NextSingle() * 6;
            int many = Math.Max(4, kind.Boughs - (int)(k * 3));
            b.Round = up * (y - wide * 1.6f);
            for (int i = 0; i < many; i++)
            {
                float vary = dice.NextSingle();
                if (vary < gaps) continue;
                float reach = wide * (.66f + .56f * vary), half = reach * MathF.Tan(MathF.PI / many), angle = (i + t * .45f + .35f * vary) * MathF.Tau / many;
                var (sin, cos) = MathF.SinCos(angle);
                var colour = Vector3.Lerp(low, high, Math.Min(1, .10f + .7f * k + .25f * vary));
                float sits = y + rise * .7f * (dice.NextSingle() - .5f) - .12f * reach * MathF.Cos(angle - lowest);
                Vector3 from = up * Math.Min(9.2f, sits + rise * (isCoarse ? 2.8f : 1.1f)), to = up * (sits - kind.Droop * reach + rise * .5f * (vary - .5f)) + new Vector3(cos, 0, sin) * reach;
                if (isCoarse) Foliage.FarBough(b, from, to, half * 1.15f, Vector3.Lerp(inside, colour, .18f), colour);
                else Foliage.Bough(b, from, to, half * .92f, inside, colour, inside);
                if (needles == Needles.Fringed) Foliage.Fringe(b, from, to, half, Vector3.Lerp(inside, colour, .15f), colour);
            }
        }
        Foliage.Leader(b, up * 8.8f, up * 10.2f, .30f * kind.Wide + .08f, low, high);
        b.Round = null;
    }
}
