namespace Roadmirth.World;

/// Trees built by code, ten metres tall; their wood says how tall they really are. Three levels of detail; a stand of far
/// ones is a mesh of cones.
static class TreeShapes
{
    const float near = 34, middle = 100, away = 280;
    static readonly Vector3 bark = Hex(0x6A4A36);

    /// How a conifer grows: colours from inside to the tips, width, how its boughs hang, how many tiers of how many it has, where they begin.
    public readonly record struct Fir(uint Inside, uint Low, uint High, float Wide, float Droop, int Tiers, int Boughs, float Bare);

    public static Prop Conifer(string name, int seed, Fir kind)
    {
        Vector3 inside = Hex(kind.Inside), low = Hex(kind.Low), high = Hex(kind.High);
        float Radius(float k) => (2.35f * MathF.Pow(1 - k, .85f) + .20f) * kind.Wide;
        var fine = Grow(b =>
        {
            b.Fabric = Fabric.Bark;
            b.Tube(new(0, -.4f, 0), new(0, 9.4f, 0), .19f, .03f, 5, bark, false);
            b.Fabric = Fabric.None;
            Boughs(b, kind.Tiers, kind.Boughs, true);
        });
        var coarse = Grow(b =>
        {
            b.Tube(new(0, 0, 0), new(0, kind.Bare + 1.4f, 0), .2f, .16f, 3, bark, false);
            Boughs(b, 8, 8, false);
        });
        var far = Grow(b => Tiers(b, new(0, kind.Bare < 2 ? 0 : kind.Bare * .8f, 0), new(0, 10, 0), Radius(.12f), 5, Vector3.Lerp(low, high, .42f), 0));
        return new(name, [fine, coarse, far], [near, Forest.Near * 1.1f, 1e9f], Shadow: true); // the last is for those outside of woods: within, it would be too light

        /// One over the other, each turned against the last, no two boughs alike.
        void Boughs(MeshBuilder b, int tiers, int boughs, bool isFine)
        {
            var dice = new Random(seed);
            for (int t = 0; t < tiers; t++)
            {
                float k = t / (float)tiers, y = kind.Bare + k * (9.5f - kind.Bare), wide = Radius(k), rise = (9.5f - kind.Bare) / tiers;
                int many = Math.Max(4, boughs - (int)(k * 3));
                b.Round = new(0, y - wide * 1.6f, 0);
                for (int i = 0; i < many; i++)
                {
                    float vary = dice.NextSingle(), reach = wide * (isFine ? .66f + .56f * vary : 1.05f);
                    var (sin, cos) = MathF.SinCos((i + t * .45f + .35f * vary) * MathF.Tau / many);
                    var colour = Vector3.Lerp(low, high, Math.Min(1, .10f + .7f * k + .25f * vary)) ;
                    Vector3 from = new(0, Math.Min(9.2f, y + rise * (isFine ? 1.1f : 2.0f)), 0), to = new(cos * reach, y - kind.Droop * reach + rise * .5f * (vary - .5f), sin * reach);
                    if (isFine) Foliage.Bough(b, from, to, reach * MathF.Tan(MathF.PI / many) * .92f, inside, colour, inside);
                    else Foliage.FarBough(b, from, to, reach * MathF.Tan(MathF.PI / many) * 1.15f, Vector3.Lerp(inside, colour, .40f), colour);
                }
            }
            b.Round = null;
            b.Spire(new(0, isFine ? 9.0f : 8.3f, 0), new(0, 10.1f, 0), (isFine ? .16f : .42f) * kind.Wide + .08f, 3, high, high * 1.1f);
        }
    }

    /// Clumps of leaves on a stem, and how far wind has bent it.
    public readonly record struct Crown(uint Light, uint Dark, uint Stem, float StemWide, float StemTo, Clump[] Clumps, float Bent = 0);

    public static Prop Leafy(string name, int seed, Crown kind)
    {
        Vector3 light = Hex(kind.Light), dark = Hex(kind.Dark), stem = Hex(kind.Stem);
        float top = kind.Clumps.Max(one => one.Y + one.High), foot = kind.Clumps.Min(one => one.Y - one.High), lean = kind.Bent == 0 ? 0 : kind.Clumps.Average(one => one.X), wide = kind.Clumps.Max(one => new Vector2(one.X - lean, one.Z).Length() + one.Wide);
        Vector3 aside = new(lean, 0, 0), heart = new(lean, foot + .3f * (top - foot), 0), fork = new(.1f + kind.Bent * .35f, kind.StemTo * .62f, 0), end = new(.12f + kind.Bent, kind.StemTo, 0);
        var fine = Grow(b =>
        {
            b.Fabric = Fabric.Bark;
            b.Tube(new(0, -.4f, 0), fork, kind.StemWide, kind.StemWide * .7f, 6, stem, false);
            b.Tube(fork, end, kind.StemWide * .7f, kind.StemWide * .3f, 4, stem, false);
            foreach (var one in kind.Clumps)
                b.Tube(Vector3.Lerp(fork, end, Math.Clamp((one.Y - fork.Y) / (end.Y - fork.Y) - .4f, 0, .9f)), new(one.X * .85f, one.Y - one.High * .3f, one.Z * .85f), kind.StemWide * .38f, kind.StemWide * .15f, 3, stem, false);
            b.Fabric = Fabric.None;
            if (kind.Stem == Trees.White) // birches have dark marks
                for (int i = 0; i < 5; i++) b.Box(new(.03f * i, .7f + i * .75f, .1f * (i % 2 == 0 ? 1 : -1)), new(.2f, .09f, .12f), Hex(0x4A443F));
            b.Round = heart;
            Foliage.Leaves(b, kind.Clumps, light, dark, 260, 1.0f, seed);
        });
        var coarse = Grow(b =>
        {
            b.Tube(Vector3.Zero, aside with { Y = foot + .3f * (top - foot) }, kind.StemWide * 1.2f, kind.StemWide * .8f, 3, stem, false);
            // a closed crown has a body below its leaves, the same that it is from far away
            bool isClosed = kind.Clumps.Length > 6;
            if (isClosed) Body(b, .80f, .94f);
            b.Round = heart;
            Foliage.Leaves(b, [.. kind.Clumps.Select(static one => one with { Wide = one.Wide * 1.12f, High = one.High * 1.12f })], light * 1.06f, dark * 1.1f, isClosed ? 64 : 44, 1.45f, seed, !isClosed);
        });
        var far = Grow(b =>
        {
            if (foot > 1) b.Tube(new(0, 0, 0), aside with { Y = foot + .5f }, kind.StemWide * 1.6f, kind.StemWide * 1.3f, 3, stem, false);
            Body(b, .96f, 1);
        });
        return new(name, [fine, coarse, far], [near, away, 1e9f], Shadow: true);

        void Body(MeshBuilder b, float share, float bright)
        {
            Vector3 below = Vector3.Lerp(dark, light, .10f) * bright, above = Vector3.Lerp(dark, light, .66f) * bright;
            float inset = (1 - share) * .2f * (top - foot);
            if (wide < .2f * top) Round(b, aside, foot + inset, top - inset * .3f, wide * share, below, above, seed);
            else Crowns(b, aside, foot + inset, top - inset, wide * share, below, above, seed);
        }
    }

    /// Clumps at the ends of branches, wound around the stem from below to the top. Belly: where between the two a crown is widest.
    public static Clump[] Grown(int seed, int count, float low, float top, float wide, float size, float flat, float belly)
    {
        var dice = new Random(seed);
        var clumps = new Clump[count];
        for (int i = 0; i < count; i++)
        {
            float k = i / (count - 1f), own = size * (1.05f - .3f * k) * (.85f + .3f * dice.NextSingle()), high = own * flat;
            float reach = k < belly ? float.Lerp(.72f, 1, k / belly) : MathF.Sqrt(Math.Max(0, 1 - MathF.Pow((k - belly) / (1 - belly), 2)));
            var (sin, cos) = MathF.SinCos(i * 2.4f + dice.NextSingle() * .7f + seed);
            float out_ = Math.Max(0, wide * reach - own * .9f);
            clumps[i] = (cos * out_, float.Lerp(low + high, top - high, k), sin * out_, own, high);
        }
        return clumps;
    }

    /// A conifer that stands alone before a meadow: as light as it is from nearby.
    public static void Tiers(MeshBuilder b, Vector3 foot, Vector3 top, float wide, int sides, Vector3 colour, float turn)
    {
        foreach (var (from, to, share) in (ReadOnlySpan<(float, float, float)>)[(0, .46f, 1), (.20f, .66f, .80f), (.42f, .85f, .58f), (.64f, 1, .36f)])
        {
            var at = Vector3.Lerp(foot, top, from);
            b.Round = at - Vector3.UnitY * (wide * share * 1.6f);
            b.Spire(at, Vector3.Lerp(foot, top, to), wide * share, sides, colour * (.80f + .2f * from), colour * (1.10f + .16f * to), turn + from * 3);
        }
        b.Round = null;
    }

    /// A crown of one soft ball. Turn also tells one from another.
    public static void Round(MeshBuilder b, Vector3 at, float low, float top, float wide, Vector3 dark, Vector3 light, float turn, bool coarse = false) =>
        b.Puff(at + Vector3.UnitY * ((low + top) / 2), new Vector3(wide, (top - low) * .53f, wide) * (coarse ? 1.12f : 1.04f), light, dark, coarse ? .1f : .16f, (int)turn, coarse);

    /// A crown of three, for a tree that stands alone before the sky.
    public static void Crowns(MeshBuilder b, Vector3 at, float low, float top, float wide, Vector3 dark, Vector3 light, float turn)
    {
        float high = top - low;
        b.Round = at + Vector3.UnitY * (low + high * .3f);
        var (sin, cos) = MathF.SinCos(turn);
        var aside = new Vector3(sin, 0, cos) * wide;
        b.Puff(at + new Vector3(0, low + high * .60f, 0), new(wide * .80f, high * .44f, wide * .80f), light, dark, .16f, (int)turn);
        b.Puff(at + aside * .46f + new Vector3(0, low + high * .36f, 0), new(wide * .58f, high * .32f, wide * .58f), light, dark, .16f, (int)turn + 1);
        b.Puff(at - aside * .50f + new Vector3(0, low + high * .42f, 0), new(wide * .54f, high * .30f, wide * .54f), light, dark, .16f, (int)turn + 2);
        b.Round = null;
    }

    static Mesh Grow(Action<MeshBuilder> make)
    {
        var mesh = new MeshBuilder { Share = 1, Unevenness = .05f, Bends = .06f };
        make(mesh);
        return mesh.ToMesh();
    }
}
