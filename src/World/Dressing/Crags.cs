using System.Threading.Tasks;

namespace Roadmirth.World;

/// Rock faces beside roads: columns with cracks between them and ledges across, before the smooth ground that carries them.
sealed class Crags(Layout region, GroundShape ground, GroundCover cover)
{
    const double step = 2.6, nearRoad = 80, part = 34; // metres
    const float reach = 190;
    /// Rows up a face, as shares of the rock's edge.
    static readonly double[] rows = [-.08, .01, .035, .07, .12, .18, .26, .37, .52, .74, 1.02];

    readonly List<TunnelMouth> tunnels = TunnelMouth.All(region);

    /// Full: 0 where a face ends and melts into the ground, 1 elsewhere.
    readonly record struct Post(Vector3 Foot, Vector3 In, double Along, float Full = 1);

    public void Build(Pieces pieces)
    {
        var faces = region.Record.Terrain.Features.Where(f => f.Edge != null).SelectMany(rock => Faces(rock).Select(face => (rock.Edge!.Value, face))).ToArray();
        var meshes = new MeshBuilder[faces.Length];
        Parallel.For(0, faces.Length, k => Carve(meshes[k] = pieces.Mesh(.05f), faces[k].face, faces[k].Value));
        foreach (var mesh in meshes) pieces.Add(Engine.Ground.Solid, mesh, reach, shadow: true);
    }

    /// Stretches of the outline that one sees from a road.
    IEnumerable<Post[]> Faces(Feature rock)
    {
        var ring = region.Beyond(rock.Area!);
        var area = new Area(ring);
        int n = ring.Length;
        var inward = new Vector3[n];
        for (int i = 0; i < n; i++)
        {
            Vector3 a = ring[i].At, b = ring[(i + 1) % n].At, side = Vector3.Normalize(new Vector3(b.Z - a.Z, 0, a.X - b.X)), middle = (a + b) / 2 + side * .5f;
            inward[i] = area.Contains(middle.X, middle.Z) ? side : -side;
        }
        var face = new List<Post>();
        double along = 0;
        for (int i = 0; i < n; i++)
        {
            Vector3 a = ring[i].At with { Y = 0 }, b = ring[(i + 1) % n].At with { Y = 0 };
            Vector3 from = Vector3.Normalize(inward[(i + n - 1) % n] + inward[i]), to = Vector3.Normalize(inward[i] + inward[(i + 1) % n]);
            int count = Math.Max(1, (int)(Vector3.Distance(a, b) / step));
            for (int k = 0; k < count; k++, along += step)
            {
                float t = k / (float)count;
                var p = Vector3.Lerp(a, b, t);
                bool isSeen = ground.FromRoad(p.X, p.Z) < nearRoad && Math.Max(Math.Abs(p.X), Math.Abs(p.Z)) < region.Half
                    && !tunnels.Exists(mouth => Vector3.Distance(mouth.At with { Y = 0 }, p) < mouth.Half + 11);
                if (isSeen) face.Add(new(p, Vector3.Normalize(Vector3.Lerp(from, to, t)), along));
                else if (face.Count > 0)
                {
                    foreach (var piece in Cut(face)) yield return piece;
                    face = [];
                }
            }
        }
        foreach (var piece in Cut(face)) yield return piece;
    }

    static IEnumerable<Post[]> Cut(List<Post> face)
    {
        const int each = (int)(part / step), ends = 5;
        if (face.Count < 4) yield break;
        for (int first = 0; first + 1 < face.Count; first += each)
            yield return [.. face.Skip(first).Take(each + 1).Select((post, i) => post with { Full = Math.Min(1, Math.Min(first + i, face.Count - 1 - first - i) / (float)ends) })];
    }

    void Carve(MeshBuilder mesh, Post[] face, double edge)
    {
        var points = new (Vector3 At, float Crack)[face.Length, rows.Length];
        for (int i = 0; i < face.Length; i++) for (int r = 0; r < rows.Length; r++) points[i, r] = Point(face[i], rows[r] * edge, r);
        for (int i = 0; i + 1 < face.Length; i++)
            for (int r = 0; r + 1 < rows.Length; r++)
            {
                var (a, b, c, d) = (points[i, r], points[i + 1, r], points[i + 1, r + 1], points[i, r + 1]);
                if ((i + r & 1) == 0) { Facet(a, b, c); Facet(a, c, d); }
                else { Facet(a, b, d); Facet(b, c, d); }

                void Facet((Vector3 At, float Crack) p, (Vector3 At, float Crack) q, (Vector3 At, float Crack) s)
                {
                    var normal = Vector3.Cross(q.At - p.At, s.At - p.At);
                    if (normal.LengthSquared() < 1e-6f) return;
                    normal = Vector3.Normalize(normal);
                    if (Vector3.Dot(normal, -face[i].In + Vector3.UnitY * .4f) < 0) normal = -normal;
                    float crack = (p.Crack + q.Crack + s.Crack) / 3;
                    var middle = (p.At + q.At + s.At) / 3;
                    var stone = cover.Colour(middle, normal) * (1.04f - .42f * crack);
                    if (r < 2) stone = Mix(stone, cover.Colour(middle, Vector3.UnitY), r == 0 ? .7 : .3); // grass climbs its foot
                    mesh.Face(normal, stone, p.At, q.At, s.At);
                }
            }
    }

    (Vector3, float) Point(Post post, double depth, int row)
    {
        var side = new Vector3(post.In.Z, 0, -post.In.X); // no two facets alike
        var p = post.Foot + post.In * (float)(depth * (.86 + .28 * Noise.Dice((int)(post.Along * 7), row, 31))) + side * (Noise.Dice((int)(post.Along * 7), row, 32) - .5f) * 1.3f;
        float y = ground.Height(p.X, p.Z);
        // cracks run down between columns; where two of them are near, one is deep
        float crack = Smooth(.80, .96, Noise.Ridges(post.Along / 9 + y / 60, y / 55, 2, 19)), block = Noise.At(post.Along / 4.1, y / 6.5, 23), ledge = y / 5.5f + Noise.At(post.Along / 22, 0, 29) * 2;
        float out1 = .35f + 1.15f * block + .45f * (ledge - MathF.Floor(ledge)) - 1.5f * crack;
        float full = row == 0 || row == rows.Length - 1 ? 0 : post.Full;
        return (new Vector3(p.X, y, p.Z) - post.In * float.Lerp(-.7f, out1, full) - Vector3.UnitY * (1 - full) * .7f, crack * full);
    }
}
