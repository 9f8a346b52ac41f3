namespace Roadmirth.World;

/// Trees built by code, ten metres tall; their wood says how tall they really are. Three levels of detail; a stand of far
/// ones is a mesh of cones.
static class TreeShapes
{
    const float near = 34, middle = 100;
    static readonly Vector3 bark = Hex(0x6A4A36);

    /// How a conifer grows: colours from inside to the tips, width, how its boughs hang, how many it has, where they begin.
    public readonly record struct Fir(uint Inside, uint Low, uint High, float Wide, float Droop, int Tiers, int Boughs, float Bare);

    public static Prop Conifer(string name, int seed, Fir kind)
    {
        Vector3 inside = Hex(kind.Inside), low = Hex(kind.Low), high = Hex(kind.High);
        float Radius(float k) => (2.25f * MathF.Pow(1 - k, .85f) + .22f) * kind.Wide;
        var fine = Grow(b =>
        {
            b.Tube(new(0, -.4f, 0), new(0, 7, 0), .19f, .07f, 5, bark, false);
            Skirts(b, kind.Tiers, kind.Boughs, true);
        });
        var coarse = Grow(b =>
        {
            b.Tube(new(0, 0, 0), new(0, kind.Bare + 1, 0), .2f, .16f, 3, bark, false);
            Skirts(b, 5, 5, false);
        });
        var far = Grow(b => b.Spire(new(0, kind.Bare * .8f, 0), new(0, 10, 0), Radius(.12f), 5, Vector3.Lerp(low, high, .42f) * .74f, Vector3.Lerp(low, high, .42f) * 1.2f));
        return new(name, [fine, coarse, far], [near, middle, 1e9f], Shadow: true);

        /// One over the other, each turned against the last.
        void Skirts(MeshBuilder b, int tiers, int boughs, bool isFine)
        {
            var dice = new Random(seed);
            for (int t = 0; t < tiers; t++)
            {
                float k = t / (float)tiers, step = (9.1f - kind.Bare) / tiers, y = kind.Bare + k * (9.1f - kind.Bare), wide = Radius(k) * (isFine ? .94f + .16f * dice.NextSingle() : 1.04f);
                var colour = Vector3.Lerp(low, high, .12f + .8f * k) * (isFine ? .95f + .1f * dice.NextSingle() : 1);
                Skirt(b, y, Math.Min(10, y + step * 1.5f + (isFine ? .9f : .4f)), wide, kind.Droop, colour, isFine ? inside : null, t * .35f + (isFine ? dice.NextSingle() : 0), boughs * 2, isFine ? dice : null);
            }
        }
    }

    /// A ragged cone: every second point of its rim hangs farther out and lower. Below it is dark.
    static void Skirt(MeshBuilder b, float low, float top, float radius, float droop, Vector3 colour, Vector3? below, float turn, int points, Random? dice)
    {
        Span<Vector3> rim = stackalloc Vector3[points + 1];
        for (int i = 0; i < points; i++)
        {
            var (sin, cos) = MathF.SinCos((i + turn) * MathF.Tau / points);
            float vary = dice == null ? 1 : .84f + .32f * dice.NextSingle(), r = (i % 2 == 0 ? radius : radius * .66f) * vary;
            rim[i] = new(cos * r, low - (i % 2 == 0 ? droop * radius * vary : -.1f * radius), sin * r);
        }
        rim[points] = rim[0];
        for (int i = 0; i < points; i++)
        {
            b.Face(rim[i] + rim[i + 1] with { Y = 1 }, colour * (i % 2 == 0 ? 1.05f : .94f), rim[i], rim[i + 1], new(0, top, 0));
            if (below is { } dark) b.Face(-Vector3.UnitY, dark, rim[i], rim[i + 1], new(0, low + .35f, 0));
        }
    }

    /// Balls of leaves on a stem: where they sit, how large they are, how far wind has bent the stem.
    public readonly record struct Crown(uint Light, uint Dark, uint Stem, float StemWide, float StemTo, (float X, float Y, float Z, float Wide, float High)[] Balls, float Bent = 0);

    public static Prop Leafy(string name, int seed, Crown kind)
    {
        Vector3 light = Hex(kind.Light), dark = Hex(kind.Dark), stem = Hex(kind.Stem);
        float top = kind.Balls.Max(ball => ball.Y + ball.High), foot = kind.Balls.Min(ball => ball.Y - ball.High), middle = kind.Bent == 0 ? 0 : kind.Balls.Average(ball => ball.X), wide = kind.Balls.Max(ball => MathF.Abs(ball.X - middle) + ball.Wide);
        Vector3 aside = new(middle, 0, 0), heart = new(middle, foot + .35f * (top - foot), 0), fork = new(.1f + kind.Bent * .35f, kind.StemTo * .62f, 0), end = new(.12f + kind.Bent, kind.StemTo, 0);
        var fine = Grow(b =>
        {
            Stem(b, new(0, -.4f, 0), kind.StemWide, kind.StemWide * .5f, 6);
            int k = 0;
            b.Round = heart;
            foreach (var (x, y, z, r, h) in kind.Balls)
            {
                b.Tube(fork, new(x * .8f, y - h * .4f, z * .8f), kind.StemWide * .45f, kind.StemWide * .2f, 4, stem, false);
                Ball(b, (x, y, z, r, h), 1, seed * 17 + ++k, r > 1.1f);
            }
            b.Round = null;
            if (kind.Stem == 0xE9E4D8) // birches have dark marks
                for (int i = 0; i < 5; i++) b.Box(new(.03f * i, .7f + i * .75f, .1f * (i % 2 == 0 ? 1 : -1)), new(.2f, .09f, .12f), Hex(0x4A443F));
        });
        var coarse = Grow(b =>
        {
            Stem(b, Vector3.Zero, kind.StemWide, kind.StemWide * .6f, 3);
            int k = 0;
            b.Round = heart;
            foreach (var ball in kind.Balls.OrderByDescending(ball => ball.Wide).Take(5)) Ball(b, ball, 1.1f, seed + ++k, false);
        });
        var far = Grow(b =>
        {
            float low = foot > 5 ? foot : foot * .6f; // a thin stem is lost from afar, and the crown would float
            if (low > 1) b.Tube(new(0, 0, 0), aside with { Y = low + .5f }, kind.StemWide * 1.6f, kind.StemWide * 1.3f, 3, stem, false);
            Round(b, aside, low, top, wide * .92f, 6, Vector3.Lerp(dark, light, .28f), Vector3.Lerp(dark, light, .75f), 0);
        });
        var away = Grow(b =>
        {
            float low = foot > 5 ? foot : foot * .7f;
            if (low > 1) b.Tube(new(0, 0, 0), aside with { Y = low + .8f }, kind.StemWide * 1.3f, kind.StemWide, 3, stem, false);
            else if (low > .3f) b.Tube(new(0, 0, 0), aside with { Y = low + .2f * (top - low) }, kind.StemWide, kind.StemWide * .5f, 3, stem, false); // a poplar's crown ends in a point
            Crowns(b, aside, low, top, wide * .96f, dark, Vector3.Lerp(dark, light, .85f), seed);
        });
        return new(name, [fine, coarse, away, far], [near, middle + 10, 280, 1e9f], Shadow: true);

        void Stem(MeshBuilder b, Vector3 from, float wide, float slim, int sides)
        {
            if (kind.Bent == 0) { b.Tube(from, end, wide, slim, sides, stem, false); return; }
            b.Tube(from, fork, wide, (wide + slim) / 2, sides, stem, false);
            b.Tube(fork, end, (wide + slim) / 2, slim, sides, stem, false);
        }

        /// A crown is one body: its lower boughs stand in the shade of the others.
        void Ball(MeshBuilder b, (float X, float Y, float Z, float Wide, float High) ball, float grown, int number, bool isFine)
        {
            float share = (ball.Y - foot) / (top - foot);
            b.Blob(new(ball.X, ball.Y, ball.Z), new Vector3(ball.Wide, ball.High, ball.Wide) * grown, Vector3.Lerp(dark, light, Math.Min(1, .45f + .75f * share)), dark * (.78f + .3f * share), .2f, number, isFine);
        }
    }

    /// A crown in three rings, dark below and light above. Turn also tells one from another.
    public static void Round(MeshBuilder b, Vector3 at, float low, float top, float wide, int sides, Vector3 dark, Vector3 light, float turn)
    {
        float high = top - low, own = turn * .618f % 1, other = turn * .377f % 1; // no two outlines alike
        float belly = .26f + .22f * own, shoulder = .68f + .16f * other, slim = .56f + .32f * own;
        float foot = low < .15f * top ? .74f + .2f * other : .46f + .3f * other; // what has no stem sits on the ground
        Vector3 P(float share) => at + Vector3.UnitY * (low + high * share);
        b.Tube(P(0), P(belly), wide * foot, wide, sides, dark, false, turn);
        b.Tube(P(belly), P(shoulder), wide, wide * slim, sides, Vector3.Lerp(dark, light, .6f), false, turn);
        b.Tube(P(shoulder), P(1), wide * slim, wide * .1f, sides, light, false, turn);
    }

    /// A crown of three balls, for a tree that stands alone before the sky.
    public static void Crowns(MeshBuilder b, Vector3 at, float low, float top, float wide, Vector3 dark, Vector3 light, float turn)
    {
        float high = top - low;
        b.Round = at + Vector3.UnitY * (low + high * .3f);
        var (sin, cos) = MathF.SinCos(turn);
        var aside = new Vector3(sin, 0, cos) * wide;
        b.Blob(at + new Vector3(0, low + high * .60f, 0), new(wide * .78f, high * .42f, wide * .78f), light, dark, .14f, (int)turn);
        b.Blob(at + aside * .46f + new Vector3(0, low + high * .36f, 0), new(wide * .56f, high * .30f, wide * .56f), light, dark, .14f, (int)turn + 1);
        b.Blob(at - aside * .50f + new Vector3(0, low + high * .42f, 0), new(wide * .52f, high * .28f, wide * .52f), light, dark, .14f, (int)turn + 2);
        b.Round = null;
    }

    static Mesh Grow(Action<MeshBuilder> make)
    {
        var mesh = new MeshBuilder { Share = 1, Unevenness = .05f, Bends = .06f };
        make(mesh);
        return mesh.ToMesh();
    }
}
