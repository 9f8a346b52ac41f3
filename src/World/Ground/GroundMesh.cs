using System.Threading.Tasks;

namespace Roadmirth.World;

/// Cuts the ground into tiles with levels of detail: 3 m beside roads, 6 m near the eye, then 12, 24 and 48 m. Wheels feel
/// the finest, except where no truck gets to.
static class GroundMesh
{
    const int tile = 80, part = 20; // in steps of 3 m: 240 m, and 60 m for what is near
    const float fine = 66, near = 110, broad = 140, middle = 400, far = 950, besideRoad = 13;

    /// Without a cover it is only to be driven on.
    public static void Build(Pieces pieces, Layout region, GroundShape ground, GroundCover? cover)
    {
        var tunnels = TunnelMouth.All(region);
        int tiles = (ground.Count - 1) / tile;
        var coarse = new Mesh?[tiles * tiles][];
        var parts = new (Mesh?[] Levels, float[] Until, Mesh? Driven)[tiles * tiles][];
        int wide = tiles * (tile / part);
        var roads = new bool[wide * wide]; // which parts lie beside one
        Parallel.For(0, roads.Length, Crew.OfRegion, k => roads[k] = IsBesideRoad(k % wide * part, k / wide * part));
        Parallel.For(0, tiles * tiles, Crew.OfRegion, k =>
        {
            int i0 = k % tiles * tile, j0 = k / tiles * tile;
            coarse[k] = cover == null ? [] : [Piece(i0, j0, tile, 4, cover), Piece(i0, j0, tile, 8, cover), Piece(i0, j0, tile, 16, cover)];
            parts[k] = [.. Enumerable.Range(0, tile / part * (tile / part)).Select<int, (Mesh?[], float[], Mesh?)>(q =>
            {
                int i = i0 + q % (tile / part) * part, j = j0 + q / (tile / part) * part;
                bool isBesideRoad = HasRoad(i, j, 0), isOutside = !isBesideRoad && IsOutside(i, j);
                int[] steps = isBesideRoad ? HasTunnel(i, j) ? [1, 2] : [1, 2, 4] : isOutside ? [4] : [2, 4];
                if (cover == null) steps = steps[..1];
                return (Array.ConvertAll(steps, step => Piece(i, j, part, step, cover)), [.. steps[..^1].Select(static step => step == 1 ? fine : broad), float.MaxValue], isBesideRoad || isOutside || HasRoad(i, j, 2) ? null : Piece(i, j, part, 4));
            })];
        });
        for (int k = 0; k < tiles * tiles; k++)
        {
            var whole = cover == null ? null : pieces.Add(Engine.Ground.Soil, coarse[k], [middle, far, float.MaxValue], from: near);
            foreach (var (levels, until, driven) in parts[k])
            {
                pieces.Add(Engine.Ground.Soil, levels, until, tile: whole, driven: driven == null ? Surfaces.Terrain : null);
                if (driven != null) pieces.Driven.Add((driven, Surfaces.Terrain));
            }
        }

        bool IsBesideRoad(int i0, int j0)
        {
            for (int j = 0; j <= part; j += 4)
                for (int i = 0; i <= part; i += 4)
                {
                    var p = ground.PointAt(i0 + i, j0 + j);
                    if (ground.FromPavement(p.X, p.Z) < besideRoad) return true;
                }
            return false;
        }

        // a broad triangle would close its mouth
        bool HasTunnel(int i, int j)
        {
            Vector3 low = ground.PointAt(i, j), high = ground.PointAt(i + part, j + part);
            return tunnels.Exists(tunnel => Math.Abs(2 * tunnel.At.X - low.X - high.X) < 2 * (high.X - low.X) && Math.Abs(2 * tunnel.At.Z - low.Z - high.Z) < 2 * (high.Z - low.Z));
        }

        bool HasRoad(int i, int j, int within)
        {
            for (int b = Math.Max(0, j / part - within); b <= Math.Min(wide - 1, j / part + within); b++)
                for (int a = Math.Max(0, i / part - within); a <= Math.Min(wide - 1, i / part + within); a++)
                    if (roads[b * wide + a]) return true;
            return false;
        }

        bool IsOutside(int i, int j)
        {
            var p = ground.PointAt(i + part / 2, j + part / 2);
            return Math.Max(Math.Abs(p.X), Math.Abs(p.Z)) > region.Half;
        }

        Mesh? Piece(int i0, int j0, int size, int step, GroundCover? cover = null)
        {
            var mesh = pieces.Mesh();
            void Triangle((int I, int J) p, (int I, int J) q, (int I, int J) r)
            {
                Vector3 a = ground.PointAt(p.I, p.J, step), b = ground.PointAt(q.I, q.J, step), c = ground.PointAt(r.I, r.J, step), centre = (a + b + c) / 3;
                if (step <= 2) foreach (var tunnel in tunnels) if (tunnel.Hides(centre)) return;
                if (cover == null) { mesh.Ground(a, b, c, Vector3.One); return; }
                var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
                if (normal.Y < 0) normal = -normal;
                float facet = cover.IsBank(centre.X, centre.Z) ? 0 : cover.Bare(normal.Y); // meadows and rubble are round, rock has edges
                Vector3 Light((int I, int J) at) => facet == 1 ? normal : Vector3.Normalize(Vector3.Lerp(ground.NormalAt(at.I, at.J, step), normal, facet));
                mesh.Ground((a, Light(p)), (b, Light(q)), (c, Light(r)), cover.Colour(centre, normal));
            }
            for (int j = j0; j < j0 + size; j += step)
                for (int i = i0; i < i0 + size; i += step)
                {
                    var (a, b, c, d) = ((i, j), (i + step, j), (i, j + step), (i + step, j + step));
                    if (((i + j) / step & 1) == 0) { Triangle(a, d, b); Triangle(a, c, d); }
                    else { Triangle(a, c, b); Triangle(b, c, d); }
                }
            if (cover != null) Skirt(mesh, cover, i0, j0, size, step);
            return mesh.IsEmpty ? null : mesh.ToMesh();
        }

        /// Hangs down from the rim and hides the slits between levels of detail. Lit as the ground above it: on a slope in the shade it would shine.
        void Skirt(MeshBuilder mesh, GroundCover cover, int i0, int j0, int size, int step)
        {
            Side(i0, j0, 1, 0, -Vector3.UnitZ);
            Side(i0, j0 + size, 1, 0, Vector3.UnitZ);
            Side(i0, j0, 0, 1, -Vector3.UnitX);
            Side(i0 + size, j0, 0, 1, Vector3.UnitX);

            void Side(int i, int j, int di, int dj, Vector3 outward)
            {
                var down = new Vector3(0, -step * .55f, 0);
                for (int k = 0; k < size; k += step)
                {
                    Vector3 a = ground.PointAt(i + di * k, j + dj * k, step), b = ground.PointAt(i + di * (k + step), j + dj * (k + step), step);
                    var normal = Vector3.Normalize(ground.NormalAt(i + di * k, j + dj * k, step) + ground.NormalAt(i + di * (k + step), j + dj * (k + step), step));
                    mesh.LitAs = normal;
                    mesh.Face(outward, cover.Colour((a + b) / 2, normal), a, b, b + down, a + down);
                }
            }
        }
    }
}

/// Where a tunnel comes out of the ground, which leaves a hole there.
readonly record struct TunnelMouth(Vector3 At, Vector3 Ahead, float Half)
{
    public bool Hides(Vector3 p)
    {
        var d = p - At;
        float along = Vector3.Dot(d, Ahead), side = MathF.Abs(d.X * Ahead.Z - d.Z * Ahead.X);
        return along is > -4 and < 14 && side < Half && d.Y is > .25f and < 8; // what lies lower lies under the road
    }

    public static List<TunnelMouth> All(Layout region)
    {
        var found = new List<TunnelMouth>();
        foreach (var road in region.Record.Roads) Look(region.Roads[road.Id], road.Sections, road.Width / 2 + 4) /* the wall beside the arch hides it */;
        foreach (var rail in region.Record.Rails.Splines) Look(region.Rails[rail.Id], rail.Sections, 3.2);
        return found;

        void Look(Curve curve, Section[] sections, double half)
        {
            foreach (var q in sections.Where(q => q.Kind == SectionKind.Tunnel))
                foreach (var (s, way) in (ReadOnlySpan<(double, int)>)[(q.From, 1), (q.To, -1)])
                    if (s > 1 && s < curve.Length - 1) found.Add(new(curve.At(s).Position, curve.At(s).Ahead * way, (float)half));
        }
    }
}
