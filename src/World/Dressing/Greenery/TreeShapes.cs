namespace Roadmirth.World;

/// Trees built by code, ten metres tall; their wood says how tall they really are. Four levels of detail, the finest for strong computers; a stand of far
/// ones is a mesh of cones.
static class TreeShapes
{
    const float lush = 12, near = 60, away = 280;
    const int leaves = 1100;

    /// Clumps of leaves on a stem, and how far wind has bent it. On a slim one they are small, and leaves point upwards like its boughs.
    public readonly record struct Crown(uint Light, uint Dark, uint Stem, float StemWide, float StemTo, Clump[] Clumps, float Bent = 0, bool IsSlim = false)
    {
        float Foot => Clumps.Min(one => one.Y - one.High);
        /// One sees its branches below the leaves.
        public Vector3 Fork => new(.1f + Bent * .35f, Math.Min(StemTo * .62f, Foot * .78f), 0);
        public Vector3 End => new(.12f + Bent, StemTo, 0);
        /// What it is lit around.
        public Vector3 Heart => new(Bent == 0 ? 0 : Clumps.Average(one => one.X), float.Lerp(Foot, Clumps.Max(one => one.Y + one.High), IsSlim ? 0 : .3f), 0);
    }

    public static Prop Leafy(string name, int seed, Crown kind)
    {
        Vector3 light = Hex(kind.Light), dark = Hex(kind.Dark);
        Clump[] tufts = kind.IsSlim ? kind.Clumps : Parted(kind.Clumps, seed), body = kind.IsSlim ? Massed(kind, 4).Clumps : tufts; // of single bunches its tip would be a row of dots
        var afar = kind.IsSlim ? Massed(kind, 4, fills: .92f) : kind;
        bool isFlat = kind.Clumps.All(static one => one.High < .6f * one.Wide);
        return new(name, [Leaved(0), Leaved(1), Leaved(2), Far(12)], [lush, near, away, 1e9f], Shadow: true) { LushLevels = 1, ShadowLevel = 2, Thinning = 2, Slowly = 3, Shade = isFlat ? Far(10) : null };

        // four sides are enough for a crown's outline, but a flat one throws them on the ground as a box
        Mesh Far(int faces) => Grow(b => Standing(b, afar, Vector3.Zero, 1, 0, Vector3.One, Fabric.Crown, faces));

        Mesh Leaved(int thinned) => Grow(b =>
        {
            var stem = Hex(kind.Stem);
            bool isFar = thinned == 2;
            if (kind.Stem == Trees.White) stem = Birch(b, kind, stem, isFar);
            else Stem(b, new(0, -.4f, 0), kind.Fork, kind.StemWide, kind.StemWide * .7f, 6, stem, isFar);
            Stem(b, Vector3.Lerp(kind.Fork, kind.End, -.06f), kind.End, kind.StemWide * .7f, kind.StemWide * .3f, 6, stem, isFar); // from above one looked through a slit where both halves met
            b.Fabric = isFar ? Fabric.None : Fabric.Bark;
            if (!kind.IsSlim) Branches(b, stem); // of a slim one one never sees them
            b.Fabric = Fabric.None;
            b.Round = kind.Heart;
            Foliage.Body(b, body, light, dark, kind.IsSlim ? 16 : 8);
            Foliage.Leaves(b, tufts, light, dark, leaves, kind.IsSlim ? .50f : .90f, seed, thinned);
        });

        void Branches(MeshBuilder b, Vector3 stem)
        {
            foreach (var one in kind.Clumps)
                b.Tube(Vector3.Lerp(kind.Fork, kind.End, Math.Clamp((one.Y - kind.Fork.Y) / (kind.End.Y - kind.Fork.Y) - .4f, 0, .9f)), new(one.X * .85f, one.Y - one.High * .3f, one.Z * .85f), kind.StemWide * .48f, kind.StemWide * .2f, 3, stem, false);
        }
    }

    /// From close by one sees its edges.
    public static void Stem(MeshBuilder b, Vector3 from, Vector3 to, float radiusFrom, float radiusTo, int sides, Vector3 colour, bool isFar)
    {
        if (isFar) { b.Trunk(from, to, radiusFrom, radiusTo, sides, colour); return; }
        b.Fabric = Fabric.Bark;
        b.Tube(from, to, radiusFrom, radiusTo, sides, colour, false);
        b.Fabric = Fabric.None;
    }

    /// Its white bark has dark marks, which one doesn't see from afar, and the higher, the deeper it lies in the crown's shade: it would end in the air. Gives the colour of its boughs.
    static Vector3 Birch(MeshBuilder b, Crown kind, Vector3 bark, bool isFar)
    {
        const int parts = 4;
        Vector3 foot = new(0, -.4f, 0), shade = new(.91f, .89f, .85f);
        for (int i = 0; i < parts; i++, bark *= shade)
        {
            Vector3 from = Vector3.Lerp(foot, kind.Fork, i / (float)parts), to = Vector3.Lerp(foot, kind.Fork, (i + 1f) / parts);
            float wide = kind.StemWide * (1 - .3f * i / parts);
            Stem(b, from, to, wide, wide - kind.StemWide * .3f / parts, 6, bark, isFar);
            if (i > 0 && !isFar) b.Box(from + Vector3.UnitZ * (.6f * wide * (i % 2 == 0 ? 1 : -1)), new(1.1f * wide, .09f, wide), Hex(0x4A443F));
        }
        return bark;
    }

    /// One that stands alone in the land: of a conifer the very boughs that it has from some way off.
    public static void Alone(MeshBuilder b, Trees.Kind kind, int shape, Vector3 at, float size, float heading, Vector3 tint)
    {
        if (kind.Boughs.Length > 0) b.Plant(kind.Boughs[shape % kind.Boughs.Length], at, size, heading, tint);
        else Standing(b, kind.Crowns[shape % kind.Crowns.Length], at, size, heading, tint);
    }

    /// A tree as it is from afar, wherever it stands: the same clumps without leaves, but as large and as light as if they had some.
    public static void Standing(MeshBuilder b, Crown kind, Vector3 at, float size, float heading, Vector3 tint, Fabric leaves = Fabric.None, int faces = 20)
    {
        const float wide = 1.42f, high = 1.20f, light = 1.17f, rim = .27f;
        var (sin, cos) = MathF.SinCos(heading * MathF.PI / 180);
        Vector3 There(Vector3 p) => at + size * new Vector3(p.X * cos + p.Z * sin, p.Y, p.Z * cos - p.X * sin);
        var stem = Hex(kind.Stem);
        if (kind.Clumps.Length > 2)
        {
            b.Trunk(at, There(kind.Fork), kind.StemWide * 1.2f * size, kind.StemWide * size, 3, stem);
            b.Trunk(There(kind.Fork), There(kind.End), kind.StemWide * size, kind.StemWide * .5f * size, 3, stem);
        }
        else b.Trunk(at, There(kind.End), kind.StemWide * 1.2f * size, kind.StemWide * .6f * size, 3, stem);
        b.Round = There(kind.Heart);
        Foliage.Body(b, [.. kind.Clumps.Select(one => Leaved(one))], Hex(kind.Light) * tint * light, Hex(kind.Dark) * tint * light, faces, leaves);
        b.Round = null;

        Clump Leaved(Clump one) => one.Moved(There(one.Middle), size) with { Wide = (one.Wide * wide + rim) * size, High = (one.High * high + rim) * size };
    }

    /// One of many, or so far away that its crown is two masses: as wide, as high and as dark as all of its clumps.
    public static void Afar(MeshBuilder b, Crown kind, Vector3 at, float size, float heading, Vector3 tint, Fabric leaves = Fabric.None, int faces = 20)
    {
        const float shade = .88f; // so much of it all of its clumps throw on each other
        Standing(b, Massed(kind, 2), at, size, heading, tint * shade, leaves, faces);
    }

    /// With so many masses in place of all its clumps, one above the other.
    static Crown Massed(in Crown kind, int masses, float fills = 1.04f)
    {
        Clump[] rising = [.. kind.Clumps.OrderBy(static one => one.Y)];
        return kind with { Clumps = [.. Enumerable.Range(0, masses).Select(i => Around(rising[(rising.Length * i / masses)..(rising.Length * (i + 1) / masses)]))] };

        Clump Around(Clump[] all)
        {
            Vector3 min = all.Aggregate(all[0].Middle, static (min, one) => Vector3.Min(min, one.Middle - one.Radii)), max = all.Aggregate(all[0].Middle, static (max, one) => Vector3.Max(max, one.Middle + one.Radii));
            var (middle, radii) = ((min + max) / 2, (max - min) / 2 * fills);
            return new(middle.X, middle.Y, middle.Z, (radii.X + radii.Z) / 2, radii.Y);
        }
    }

    /// From close by each mass of a broad crown is a few smaller ones, with the sky between them.
    static Clump[] Parted(Clump[] clumps, int seed)
    {
        const int parts = 3;
        var dice = new Random(seed);
        return [.. clumps.SelectMany(one =>
        {
            if (one is { X: 0, Z: 0 }) return [one]; // what holds them together
            float turn = dice.NextSingle() * 6;
            return Enumerable.Range(0, parts).Select(k =>
            {
                var (sin, cos) = MathF.SinCos(turn + k * MathF.Tau / parts);
                float size = .56f + .12f * dice.NextSingle();
                return new Clump(one.X + cos * one.Wide * .5f, one.Y + one.High * (k == 0 ? .38f : -.16f * k), one.Z + sin * one.Wide * .5f, one.Wide * size, one.High * size);
            });
        })];
    }

    /// One full body, out of which four masses around the stem stand, low and high in turn, and one on top.
    public static Clump[] Grown(int seed, float low, float top, float wide)
    {
        const int around = 4;
        var (dice, high) = (new Random(seed), top - low);
        var clumps = new Clump[around + 2];
        clumps[^1] = (0, float.Lerp(low, top, .52f), 0, wide * .78f, high * .42f);
        for (int i = 0; i <= around; i++)
        {
            bool isTop = i == around;
            float vary = dice.NextSingle(), k = isTop ? 1 : .04f + .36f * (i % 2) + .12f * vary;
            float own = wide * (isTop ? .60f : .58f) * (.92f + .16f * vary), tall = high * .25f * (1.06f - .12f * vary);
            float away = isTop ? wide * .1f : wide - own * .9f;
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / around + seed + .5f * vary);
            clumps[i] = (cos * away, float.Lerp(low + tall, top - tall, k), sin * away, own, tall);
        }
        return clumps;
    }

    /// A flame: bunches of leaves wind up the stem, full below the middle and slender above. Leans: so many metres at its top.
    public static Clump[] Slim(int seed, float low, float top, float wide, float leans = 0)
    {
        const int bunches = 8;
        var (dice, high) = (new Random(seed), top - low);
        var clumps = new Clump[bunches];
        for (int i = 0; i < bunches; i++)
        {
            float k = i / (bunches - 1f), vary = dice.NextSingle(), full = wide * (.34f + .66f * MathF.Sin(MathF.PI * MathF.Pow(.08f + .92f * k, .7f)));
            float own = full * (.82f + .08f * vary), tall = high * float.Lerp(.20f, .18f, k);
            var (sin, cos) = MathF.SinCos(i * 2.4f + seed);
            float away = (full - own) * (1.6f - 1.5f * k); // its tip stands upright
            clumps[i] = (cos * away + leans * k * k, float.Lerp(low + tall, top - tall, k), sin * away, own, tall);
        }
        return clumps;
    }

    /// A crown of one soft ball. Turn also tells one from another.
    public static void Round(MeshBuilder b, Vector3 at, float low, float top, float wide, Vector3 dark, Vector3 light, float turn, bool coarse = false) =>
        b.Puff(at + Vector3.UnitY * ((low + top) / 2), new Vector3(wide, (top - low) * .53f, wide) * (coarse ? 1.12f : 1.04f), light, dark, coarse ? .1f : .16f, (int)turn, coarse ? 9 : 20);

    public static Mesh Grow(Action<MeshBuilder> make)
    {
        var mesh = new MeshBuilder { Share = 1, Unevenness = .05f, Bends = .06f };
        make(mesh);
        return mesh.ToMesh();
    }
}
