namespace Roadmirth.World;

/// What runs along the edge of the pavement: gravel and grass in the country, kerb and flagstones in town.
static class Roadside
{
    public static readonly Vector3 Gravel = Hex(0xA6967A);
    public static readonly Vector3 Stone = Hex(0xC3BDB1);

    /// How wide a town's pavement is: people stand at its back, and others pass.
    const float paved = 3.6f;
    /// How far a row of dark stones reaches beside the kerb.
    const double gutter = .55;
    /// How bright a kerb is whose side and top are one.
    const float band = .86f;
    /// Of a bed's kerb: how wide and how high it is.
    const double stone = .2, low = .09;

    /// So many points of an edge are drawn at once. Pavements have many times as many triangles.
    const int piece = 60, pavement = 24;

    /// How far a verge lies below the pavement beside it.
    public static float Drop(float away) => away < 1.15f ? .07f * away : .08f + (away - 1.15f) * .25f;

    /// One of a pavement's flags, which the shader cuts into slabs.
    public static void Flag(MeshBuilder mesh, Vector3 colour, Vector3 a, Vector3 b, Vector3 c, Vector3 d) =>
        mesh.Road(colour * (1 - .07f * Noise.Dice((int)(a.X * 3), (int)(a.Z * 3))), RoadWear.Flags, [(a, new(-1, 0)), (b, new(1, 0)), (c, new(1, 1)), (d, new(-1, 1))]);

    /// Many of them from afar, where nobody sees the gaps.
    public static void Flags(MeshBuilder mesh, Vector3 colour, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        var on = new Vector2(-.5f, -.67f); // within a single slab
        mesh.Road(colour * .9f, RoadWear.Flags, [(a, on), (b, on), (c, on), (d, on)]);
    }

    /// Two kerbstones. What looks at the road or at grass is darker than their top.
    public static void Kerb(MeshBuilder mesh, Vector3 a, Vector3 b, Vector3 c, Vector3 d, bool isSide = false) => Kerb(mesh, isSide ? .66f : 1, a, b, c, d);

    static void Kerb(MeshBuilder mesh, float tone, Vector3 a, Vector3 b, Vector3 c, Vector3 d) =>
        mesh.Road(Stone * tone, RoadWear.Flags, [(a, new(-1, .05f)), (b, new(1, .05f)), (c, new(1, .28f)), (d, new(-1, .28f))]);

    public static void Build(Pieces pieces, HouseStyle style, List<EdgeRun> runs, GroundShape ground, GroundCover cover)
    {
        var flags = Hex(style.Flags);
        float second = style.Trim == Trim.Stone ? .84f : 1; // by the sea they lie like a chequerboard
        foreach (var run in runs.Where(r => r.Kind != EdgeKind.Bridge))
        {
            bool isTown = run.Kind == EdgeKind.Pavement;
            int length = isTown ? pavement : piece;
            var all = isTown && run.Corner is { IsGate: true } ? Lowered(run.Points) : run.Points;
            for (int first = 0; first + 1 < all.Length; first += length)
            {
                var points = all[first..Math.Min(first + length + 1, all.Length)];
                if (!isTown) Add(Engine.Ground.Road, Surfaces.Terrain, Gravelled);
                else if (pieces.Add(Engine.Ground.Road, [Sweep(points, 1, Town), Sweep(points, 1, Plain), Sweep(points, 3, Plain)], [120, 120, 620], driven: Surfaces.Road) is { } street) street.LushLevels = 1;
                Add(Engine.Ground.Soil, Surfaces.Terrain, (mesh, kept, _) => Grassed(mesh, kept, isTown));
                if (!isTown) pieces.Add(Engine.Ground.Soil, Sweep(points, 1, Overgrown), 80);
                if (!isTown && pieces.Add(Engine.Ground.Repairs, [Sweep(points, 1, Crumbled)], [110]) is { } chunk) chunk.LushLevels = 1;

                void Add(Engine.Ground ground, Tag surface, Action<MeshBuilder, EdgePoint[], bool> sweep) =>
                    pieces.Add(ground, [Sweep(points, 1, sweep), Sweep(points, 3, sweep)], [120, 620], driven: surface);
            }
        }

        /// At a yard's gate it comes down to the ground: trucks swing out over its end.
        static EdgePoint[] Lowered(EdgePoint[] points)
        {
            const int ramp = 3; // points
            const float high = .4f; // metres: some yards lie lower
            return [.. points.Select((point, i) => point with { Position = point.Position - Vector3.UnitY * (high * Math.Max(0, 1 - (points.Length - 1 - i) / (float)ramp)) })];
        }

        MeshBuilder Sweep(EdgePoint[] points, int every, Action<MeshBuilder, EdgePoint[], bool> sweep)
        {
            var mesh = pieces.Mesh();
            sweep(mesh, [.. points.Where((p, i) => i % every == 0 || i == points.Length - 1 || p.IsPlanted != points[i - 1].IsPlanted)], every == 1);
            return mesh;
        }

        /// Gravel, then earth that rain has washed out, then grass, which hangs over both: the shader frays it.
        void Gravelled(MeshBuilder mesh, EdgePoint[] kept, bool fine) => mesh.Road([.. kept.Select(p =>
        {
            float rim = Rim(p), end = rim + .25f;
            var grass = Grass(p, 3);
            var stones = Mix(Gravel, grass, cover.Hidden(p.Position.X, p.Position.Z)); // from a pit near by
            return ((Vector3, Vector3, Vector2)[])
            [
                (p.Beyond(0), stones * .97f, default), (p.Beyond(.5, -.03), stones * (.86f + .14f * Noise.Dice((int)(p.Position.X * 3), 1)), new(.4f, 0)),
                (p.Beyond(rim, -Drop(rim)), Mix(stones * .78f, grass, .4f), new(.8f, 0)), (p.Beyond(end, -Drop(end)), grass, new(1, 0)),
            ];
        })], RoadWear.Verge);

        /// Its stones lie on the asphalt's rim, too, up to the line: the shader strews them.
        void Crumbled(MeshBuilder mesh, EdgePoint[] kept, bool fine) => mesh.Road([.. kept.Select(p =>
        {
            var stones = Mix(Gravel, Grass(p, 3), cover.Hidden(p.Position.X, p.Position.Z)) * .97f;
            return ((Vector3, Vector3, Vector2)[])[(p.Beyond(-.4, .01), stones, new(.9f, 0)), (p.Beyond(.02, .004), stones, new(.05f, 0))];
        })], RoadWear.Verge);

        /// Near by grass shows through the gravel.
        void Overgrown(MeshBuilder mesh, EdgePoint[] kept, bool fine) => Rows(mesh, kept, p =>
        {
            float to = Rim(p) + .2f;
            var grass = Grass(p, 3);
            return [(p.Beyond(.05, -.015), grass), (p.Beyond(to, -Drop(to)), grass)];
        });

        /// Painted like the land that it runs out into.
        void Grassed(MeshBuilder mesh, EdgePoint[] kept, bool isTown) => Rows(mesh, kept, p =>
        {
            float from = isTown ? paved : Rim(p) + .2f;
            return [(p.Beyond(from, isTown ? .10 : -Drop(from)), Grass(p, 3)), (p.Beyond(isTown ? 8.2 : 6.2, isTown ? -1.25 : -1.35), Grass(p, 5))];
        });

        void Rows(MeshBuilder mesh, EdgePoint[] kept, Func<EdgePoint, (Vector3, Vector3)[]> row) => mesh.Rows([.. kept.Select(row)], null, p => ground.Normal(p.X, p.Z, 4));

        void Town(MeshBuilder mesh, EdgePoint[] kept, bool fine) => Pave(mesh, kept, fine, hasGutter: true);

        /// On weak computers the kerb is one band: seen from aside, dark and pale ones thinner than a pixel would break into dashes.
        void Plain(MeshBuilder mesh, EdgePoint[] kept, bool fine) => Pave(mesh, kept, fine, hasGutter: false);

        void Pave(MeshBuilder mesh, EdgePoint[] kept, bool fine, bool hasGutter)
        {
            for (int i = 0; i + 1 < kept.Length; i++)
            {
                var (p, q) = (kept[i], kept[i + 1]);
                if (p.IsPlanted)
                {
                    Bed(mesh, p, q, fine);
                    if (fine && (i == 0 || !kept[i - 1].IsPlanted)) End(mesh, p, q);
                    if (fine && !q.IsPlanted) End(mesh, q, p);
                }
                else
                {
                    Kerb(mesh, hasGutter ? .66f : band, p.Beyond(0, -.05), q.Beyond(0, -.05), q.Beyond(.03, .14), p.Beyond(.03, .14));
                    Kerb(mesh, hasGutter ? 1 : band, p.Beyond(.03, .14), q.Beyond(.03, .14), q.Beyond(.22, .15), p.Beyond(.22, .15));
                    if (hasGutter) Kerb(mesh, p.Beyond(.22, .15), q.Beyond(.22, .15), q.Beyond(gutter, .15), p.Beyond(gutter, .15), isSide: true);
                }
                Slabs(mesh, p, q, fine, p.IsPlanted ? StreetBeds.Deep : hasGutter ? gutter : .22);
            }
            Band(mesh, kept, paved - .1, .17, paved, .10, flags * .7f);
        }

        /// From there to the pavement's back.
        void Slabs(MeshBuilder mesh, EdgePoint p, EdgePoint q, bool fine, double from)
        {
            const double back = paved - .1;
            if (!fine) Band(mesh, [p, q], from, .15, back, .17, flags);
            else for (int k = 0; k < 4; k++) Flag(mesh, k is 0 or 3 ? flags : flags * second, At(k / 2, k % 2), At(k / 2 + 1, k % 2), At(k / 2 + 1, k % 2 + 1), At(k / 2, k % 2 + 1));

            Vector3 At(int along, int across)
            {
                double away = from + across * (back - from) / 2;
                return Vector3.Lerp(p.Beyond(away, .15 + .01 * across), q.Beyond(away, .15 + .01 * across), along / 2f);
            }
        }

        /// Between a low kerb and the slabs. Wheels may roll over it.
        void Bed(MeshBuilder mesh, EdgePoint p, EdgePoint q, bool fine)
        {
            const double border = .14;
            double back = fine ? StreetBeds.Deep - border : StreetBeds.Deep;
            if (fine) Kerb(mesh, p.Beyond(-p.Inward, -.05), q.Beyond(-q.Inward, -.05), q.Beyond(.03 - q.Inward, low), p.Beyond(.03 - p.Inward, low), isSide: true);
            Kerb(mesh, p.Beyond(.03 - p.Inward, low), q.Beyond(.03 - q.Inward, low), q.Beyond(stone - q.Inward, low), p.Beyond(stone - p.Inward, low));
            if (fine) Kerb(mesh, p.Beyond(back, .16), q.Beyond(back, .16), q.Beyond(StreetBeds.Deep, .16), p.Beyond(StreetBeds.Deep, .16));
            mesh.Road([Turf(p), Turf(q)], RoadWear.Verge);

            (Vector3, Vector3, Vector2)[] Turf(EdgePoint at) => [(at.Beyond(stone - at.Inward, low), Grass(at, 0), default), (at.Beyond(back, .13), Grass(at, 0), default)];
        }

        /// A kerb across a bed's end.
        static void End(MeshBuilder mesh, EdgePoint end, EdgePoint next)
        {
            var along = Vector3.Normalize(next.Position - end.Position) * (float)stone;
            Vector3 road = end.Beyond(-end.Inward, low + .01), walk = end.Beyond(StreetBeds.Deep, .17);
            Kerb(mesh, road, walk, walk + along, road + along);
            if (end.Inward > 0) Kerb(mesh, road, end.Beyond(0, low + .04), end.Beyond(0, -.05), end.Beyond(-end.Inward, -.05), isSide: true);
        }

        static void Band(MeshBuilder mesh, EdgePoint[] points, double from, double fromUp, double to, double toUp, Vector3 colour) =>
            mesh.Rows([.. points.Select(p => ((Vector3, Vector3)[])[(p.Beyond(from, fromUp), colour), (p.Beyond(to, toUp), colour)])]);

        static float Rim(EdgePoint p) => .62f + 1.1f * Smooth(.30, .72, Noise.At(p.Position.X / 7, p.Position.Z / 7, 55));

        Vector3 Grass(EdgePoint p, double away)
        {
            var q = p.Beyond(away);
            return cover.Colour(ground.On(q.X, q.Z), Vector3.UnitY);
        }
    }
}
