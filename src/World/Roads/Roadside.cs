namespace Roadmirth.World;

/// What runs along the edge of the pavement: gravel and grass in the country, kerb and flagstones in town.
static class Roadside
{
    public static readonly Vector3 Gravel = Hex(0xA6967A);
    static readonly Vector3 kerb = Hex(0xC3BDB1), flags = Hex(0xB0A79A), flagsDark = Hex(0xA1988C);

    /// How far a verge lies below the pavement beside it.
    public static float Drop(float away) => away < 1.15f ? .07f * away : .08f + (away - 1.15f) * .25f;

    public static void Build(Pieces pieces, List<EdgeRun> runs, GroundShape ground, GroundCover cover)
    {
        foreach (var run in runs.Where(r => r.Kind != EdgeKind.Bridge))
            for (int first = 0; first + 1 < run.Points.Length; first += 30)
            {
                var points = run.Points[first..Math.Min(first + 31, run.Points.Length)];
                pieces.Add(Engine.Ground.Road, [Sweep(points, 1, run.Kind), Sweep(points, 3, run.Kind)], [120, 620],
                    driven: run.Kind == EdgeKind.Pavement ? Surfaces.Road : Surfaces.Terrain);
            }

        MeshBuilder Sweep(EdgePoint[] points, int every, EdgeKind kind)
        {
            var mesh = pieces.Mesh();
            var kept = points.Where((_, i) => i % every == 0 || i == points.Length - 1).ToArray();
            if (kind == EdgeKind.Pavement) Town(mesh, kept, every == 1);
            else Country(mesh, kept);
            return mesh;
        }

        void Country(MeshBuilder mesh, EdgePoint[] kept)
        {
            Band(mesh, kept, 0, 0, .55, -.03, (p, k) => Stones(p) * (.90f + .14f * Noise.Dice((int)(p.Position.X * 3), k)));
            Band(mesh, kept, .55, -.03, 1.15, -.08, (p, k) => k == 0 ? Stones(p) * .96f : Grass(p, 3), true);
            Band(mesh, kept, 1.15, -.08, 6.2, -1.35, (p, k) => Grass(p, k == 0 ? 3 : 5), true);
        }

        void Town(MeshBuilder mesh, EdgePoint[] kept, bool fine)
        {
            for (int i = 0; i + 1 < kept.Length; i++) // the kerb's face looks at the road
            {
                var (p, q) = (kept[i], kept[i + 1]);
                mesh.Face(-p.Out, kerb, p.Beyond(0, -.05), q.Beyond(0, -.05), q.Beyond(.03, .14), p.Beyond(.03, .14));
            }
            Band(mesh, kept, .03, .14, .22, .15, (_, _) => kerb);
            if (!fine) Band(mesh, kept, .22, .15, 2.4, .17, (_, _) => flags);
            else for (int i = 0; i + 1 < kept.Length; i++)
            {
                var (p, q) = (kept[i], kept[i + 1]);
                mesh.Face(Vector3.UnitY, Mix(flags, flagsDark, Noise.Dice((int)p.Position.X, (int)p.Position.Z)), p.Beyond(.22, .15), q.Beyond(.22, .15), q.Beyond(2.4, .17), p.Beyond(2.4, .17));
            }
            Band(mesh, kept, 2.4, .17, 2.5, .10, (_, _) => kerb);
            Band(mesh, kept, 2.5, .10, 8.2, -1.25, (p, _) => Grass(p, 5), true);
        }

        void Band(MeshBuilder mesh, EdgePoint[] points, double from, double fromUp, double to, double toUp, Func<EdgePoint, int, Vector3> colour, bool grass = false) =>
            mesh.Rows([.. points.Select(p => ((Vector3, Vector3)[])[(p.Beyond(from, fromUp), colour(p, 0)), (p.Beyond(to, toUp), colour(p, 1))])], null,
                grass ? p => ground.Normal(p.X, p.Z, 4) : null);

        Vector3 Stones(EdgePoint p) => Mix(Gravel, Grass(p, 3), .72f - .42f * GroundCover.Mown(p.Position.X, p.Position.Z)); // from a pit near by, and grown over where nobody mows

        Vector3 Grass(EdgePoint p, double away)
        {
            var q = p.Beyond(away);
            return cover.Colour(ground.On(q.X, q.Z), Vector3.UnitY);
        }
    }
}
