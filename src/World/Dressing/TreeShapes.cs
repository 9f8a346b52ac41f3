namespace Roadmirth.World;

/// Trees built by code, ten metres tall; their wood says how tall they really are. Three levels of detail; a stand of far
/// ones is a mesh of cones.
static class TreeShapes
{
    const float near = 34, middle = 100;
    static readonly Vector3 bark = Hex(0x6A4A36);

    /// How a conifer grows: colours from inside to the tips, width, how its boughs hang, how many it has.
    public readonly record struct Fir(uint Inside, uint Low, uint High, float Wide, float Droop, int Tiers, int Boughs, float Bare, float Core);

    public static Prop Conifer(string name, int seed, Fir kind)
    {
        Vector3 inside = Hex(kind.Inside), low = Hex(kind.Low), high = Hex(kind.High);
        float Radius(float k) => (2.25f * MathF.Pow(1 - k, .85f) + .22f) * kind.Wide;
        var fine = Grow(b =>
        {
            var dice = new Random(seed);
            float Vary(float by) => 1 + (dice.NextSingle() * 2 - 1) * by;
            b.Tube(new(0, -.4f, 0), new(0, 7, 0), .19f, .07f, 5, bark, false);
            if (kind.Core > 0) b.Tube(new(0, kind.Bare + .5f, 0), new(0, 9.6f, 0), Radius(0) * kind.Core, .05f, 7, inside, false);
            for (int t = 0; t < kind.Tiers; t++)
            {
                float k = t / (float)kind.Tiers, y = kind.Bare + k * (9.4f - kind.Bare), reach = Radius(k) * Vary(.1f);
                for (int i = 0; i < kind.Boughs; i++)
                {
                    float angle = (i + t * .47f + (dice.NextSingle() - .5f) * .3f) * MathF.Tau / kind.Boughs;
                    var colour = Vector3.Lerp(low, high, .15f + .75f * k) * Vary(.07f);
                    Bough(b, angle, y + (dice.NextSingle() - .5f) * .35f, reach * Vary(.14f), reach * (.40f + .9f / kind.Boughs), kind.Droop * Vary(.3f), colour, inside);
                }
            }
            b.Tube(new(0, 9.1f, 0), new(0, 10, 0), .20f * kind.Wide, 0, 4, high, false);
        });
        var coarse = Grow(b =>
        {
            b.Tube(new(0, 0, 0), new(0, kind.Bare + 1, 0), .2f, .16f, 3, bark, false);
            for (int t = 0; t < 5; t++)
            {
                float k = t / 5f, y = kind.Bare + k * (9.1f - kind.Bare);
                Skirt(b, y, Math.Min(10, y + 3.1f - k * .8f), Radius(k) * 1.04f, kind.Droop, Vector3.Lerp(low, high, .12f + .8f * k), t * .35f);
            }
        });
        var far = Grow(b => b.Tube(new(0, kind.Bare * .8f, 0), new(0, 10, 0), Radius(.12f), 0, 5, Vector3.Lerp(low, high, .42f), false));
        return new(name, [fine, coarse, far], [near, middle, 1e9f], Shadow: true);
    }

    /// A ragged cone: every second point of its rim hangs farther out and lower.
    static void Skirt(MeshBuilder b, float low, float top, float radius, float droop, Vector3 colour, float turn)
    {
        const int points = 10;
        Span<Vector3> rim = stackalloc Vector3[points + 1];
        for (int i = 0; i <= points; i++)
        {
            var (sin, cos) = MathF.SinCos((i + turn) * MathF.Tau / points);
            float r = i % 2 == 0 ? radius : radius * .66f;
            rim[i] = new(cos * r, low - (i % 2 == 0 ? droop * radius : -.1f * radius), sin * r);
        }
        for (int i = 0; i < points; i++) b.Face(rim[i] + rim[i + 1] with { Y = 1 }, colour * (i % 2 == 0 ? 1.05f : .94f), rim[i], rim[i + 1], new(0, top, 0));
    }

    /// A drooping bough with a ridge along its middle, dark below.
    static void Bough(MeshBuilder b, float angle, float y, float reach, float wide, float droop, Vector3 colour, Vector3 below)
    {
        var (sin, cos) = MathF.SinCos(angle);
        Vector3 P(float along, float side, float up) => new(cos * along - sin * side, y + up, sin * along + cos * side);
        Vector3 root = P(.05f, 0, .55f), ridge = P(reach * .55f, 0, .25f - droop * .3f * reach), tip = P(reach, 0, -droop * reach);
        Vector3 left = P(reach * .52f, wide * .5f, -.12f - droop * .55f * reach), right = P(reach * .52f, -wide * .5f, -.12f - droop * .55f * reach);
        b.Face(Vector3.UnitY, colour, root, left, ridge);
        b.Face(Vector3.UnitY, colour * 1.08f, left, tip, ridge);
        b.Face(Vector3.UnitY, colour * .96f, tip, right, ridge);
        b.Face(Vector3.UnitY, colour * 1.03f, right, root, ridge);
        b.Face(-Vector3.UnitY, below * .8f, root, left, tip, right);
    }

    /// Balls of leaves on a stem: where they sit, how large they are.
    public readonly record struct Crown(uint Light, uint Dark, uint Stem, float StemWide, float StemTo, (float X, float Y, float Z, float Wide, float High)[] Balls);

    public static Prop Leafy(string name, int seed, Crown kind)
    {
        Vector3 light = Hex(kind.Light), dark = Hex(kind.Dark), stem = Hex(kind.Stem);
        float top = kind.Balls.Max(ball => ball.Y + ball.High), foot = kind.Balls.Min(ball => ball.Y - ball.High), wide = kind.Balls.Max(ball => MathF.Abs(ball.X) + ball.Wide);
        var fine = Grow(b =>
        {
            b.Tube(new(0, -.4f, 0), new(.12f, kind.StemTo, 0), kind.StemWide, kind.StemWide * .5f, 6, stem, false);
            int k = 0;
            foreach (var (x, y, z, r, h) in kind.Balls)
            {
                b.Tube(new(.1f, kind.StemTo * .62f, 0), new(x * .8f, y - h * .4f, z * .8f), kind.StemWide * .45f, kind.StemWide * .2f, 4, stem, false);
                b.Blob(new(x, y, z), new(r, h, r), light, dark, .15f, seed * 17 + ++k, r > 1.1f);
            }
            if (kind.Stem == 0xE9E4D8) // birches have dark marks
                for (int i = 0; i < 5; i++) b.Box(new(.03f * i, .7f + i * .75f, .1f * (i % 2 == 0 ? 1 : -1)), new(.2f, .09f, .12f), Hex(0x4A443F));
        });
        var coarse = Grow(b =>
        {
            b.Tube(new(0, 0, 0), new(.1f, kind.StemTo, 0), kind.StemWide, kind.StemWide * .6f, 3, stem, false);
            foreach (var (x, y, z, r, h) in kind.Balls.OrderByDescending(ball => ball.Wide).Take(3)) b.Blob(new(x, y, z), new(r * 1.12f, h * 1.1f, r * 1.12f), light, dark, .12f, seed);
        });
        var far = Grow(b =>
        {
            if (foot > 2) b.Tube(new(0, 0, 0), new(0, foot + .5f, 0), kind.StemWide * 1.2f, kind.StemWide, 3, stem, false);
            Round(b, Vector3.Zero, foot, top, wide * .92f, 6, Vector3.Lerp(dark, light, .28f), Vector3.Lerp(dark, light, .75f), 0);
        });
        return new(name, [fine, coarse, far], [near, middle + 10, 1e9f], Shadow: true);
    }

    /// A crown in three rings, dark below and light above. Turn also tells one from another.
    public static void Round(MeshBuilder b, Vector3 at, float low, float top, float wide, int sides, Vector3 dark, Vector3 light, float turn)
    {
        float high = top - low, own = turn * .618f % 1, other = turn * .377f % 1; // no two outlines alike
        float belly = .26f + .22f * own, shoulder = .68f + .16f * other, slim = .56f + .32f * own;
        Vector3 P(float share) => at + Vector3.UnitY * (low + high * share);
        b.Tube(P(0), P(belly), wide * (.34f + .3f * other), wide, sides, dark, false, turn);
        b.Tube(P(belly), P(shoulder), wide, wide * slim, sides, Vector3.Lerp(dark, light, .6f), false, turn);
        b.Tube(P(shoulder), P(1), wide * slim, wide * .1f, sides, light, false, turn);
    }

    static Mesh Grow(Action<MeshBuilder> make)
    {
        var mesh = new MeshBuilder { Share = 1, Unevenness = .05f };
        make(mesh);
        return mesh.ToMesh();
    }
}
