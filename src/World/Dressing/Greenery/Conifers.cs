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

    public static Prop Shape(string name, int seed, Fir kind) =>
        new(name, [Grow(seed, kind, Needles.Fringed), Grow(seed, kind, Needles.Plain), Coarse(seed, kind), Afar(seed, kind, isAlone: true)], [lush, near, away, 1e9f], Shadow: true) { LushLevels = 1, ShadowLevel = 2, Slowly = 2 };

    /// As one sees it from some way off.
    public static Mesh Coarse(int seed, Fir kind) => Grow(seed, kind, Needles.Coarse);

    /// In the outline of its boughs. In a wood one sees only high stems; in one farther away, no tiers.
    public static Mesh Afar(int seed, Fir kind, bool isAlone = false, bool isPlain = false) => TreeShapes.Grow(b =>
    {
        const float wide = .71f, high = 10, sags = .72f, starts = .85f, hidden = 2;
        float radius = wide * kind.Radius(0), foot = kind.Bare + starts * (top - kind.Bare) / kind.Tiers - sags * kind.Droop * kind.Radius(0);
        Vector3 up = Up(seed), colour = Vector3.Lerp(Hex(kind.Low), Hex(kind.High), .42f), dark = colour * .74f, light = colour * 1.08f;
        b.Fabric = Fabric.Bark;
        if (isAlone || foot > hidden) b.FarSpire(Vector3.Zero, up * Math.Min(2 * foot, top), .25f, bark, bark, 0);
        b.Fabric = Fabric.Crown; // of single leaves its tip would be a row of dots
        b.Round = -.25f * high * Vector3.UnitY; // as bright as boughs, which look up
        if (isPlain) b.FarSpire(up * foot, up * high, radius * 1.09f, dark, light, seed);
        else
            foreach (var (from, to, share) in (ReadOnlySpan<(float, float, float)>)[(0, .74f, 1.01f), (.40f, 1, .72f)])
                b.Spire(up * float.Lerp(foot, high, from), up * float.Lerp(foot, high, to), radius * share, 6, dark, light, seed + 1.25f * from);
        b.Round = null;
    });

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
