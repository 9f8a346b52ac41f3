using System.Numerics;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.GarageViews;

/// Takes from a region what somebody in a garage's hall can see through its door. Things that stand around keep their levels of
/// detail; all else gets two, one for weak computers.
sealed class DoorView(GarageSite site)
{
    /// How far fine levels reach, for each of the two.
    const float fine = 1.2f, coarse = .55f;
    /// Where shadows end, preset by preset: only what lies nearer has to ask for them.
    static readonly float[] bands = [75, 170, 320];
    /// Grass and flowers end here; things beside the view cast their shadows into it.
    const float smallReach = 60, beside = 6;
    const float door = Workshop.Depth / 2, half = Workshop.DoorWidth / 2;

    /// From where the camera can look at the truck, and from the truck's own seats.
    static readonly Vector2[] eyes =
    [
        .. from away in new[] { 5f, 8.5f, 12.3f } from turn in Enumerable.Range(0, 48) select new Vector2(MathF.Sin(turn * MathF.Tau / 48), MathF.Cos(turn * MathF.Tau / 48)) * away,
        new(-2, -3), new(2, -3), new(0, 0), new(-2, 3), new(2, 3),
    ];

    readonly Vector3 eye = Vector3.Transform(new Vector3(0, 2, 0) + site.Middle, Quaternion.Conjugate(site.Turn));

    public Scenery Of(Scenery land)
    {
        var view = new Scenery { Map = land.Map, MapWide = land.MapWide };
        foreach (var same in land.Chunks.Where(IsShown).GroupBy(chunk => (chunk.Ground, chunk.Shadow, Band: bands.Count(band => Distance(chunk) > band))))
        {
            Mesh[] levels = [Joined(same, fine), Joined(same, coarse)];
            float nearest = Math.Max(1, same.Min(Distance));
            if (levels[0].Triangles > 0) view.Chunks.Add(new(same.Key.Ground, levels, [nearest / (fine + coarse) * 2, float.MaxValue], same.Key.Shadow));
        }
        foreach (var (prop, placed) in land.Props.Concat(land.Groves.Where(grove => Distance(grove.Key) < grove.Key.From * fine).SelectMany(grove => grove.Value)))
        {
            var seen = placed.Where(one => IsSeen(one.Position) && Vector3.Distance(eye, one.Position) < (prop.Small ? smallReach : prop.Until[^1] * fine)).ToList();
            if (seen.Count > 0 && !view.Props.TryAdd(prop, seen)) view.Props[prop].AddRange(seen);
        }
        view.Mist.AddRange(land.Mist.Where(puff => IsSeen(puff.Position)));
        view.Smoke.AddRange(land.Smoke.Where(puff => IsSeen(puff.Position)));
        view.Halos.AddRange(land.Halos.Where(puff => IsSeen(puff.Position)));
        view.Wires.AddRange(land.Wires.Where(wire => IsSeen(wire.From) && IsSeen(wire.To)));
        return view;
    }

    float Distance(Chunk chunk) => Vector3.Distance(Vector3.Clamp(eye, chunk.Min, chunk.Max), eye);

    bool IsShown(Chunk chunk) => !(chunk.Tile is { } tile && Distance(tile) >= tile.From * fine) && Distance(chunk) >= chunk.From * fine && Distance(chunk) < chunk.Until[^1] * fine;

    /// Their triangles of which something is seen, as one mesh.
    Mesh Joined(IEnumerable<Chunk> chunks, float detail)
    {
        var (vertices, indices) = (new List<Vertex>(), new List<uint>());
        foreach (var chunk in chunks)
        {
            int level = 0;
            while (level < chunk.Levels.Length - 1 && Distance(chunk) >= chunk.Until[level] * detail) level++;
            if (chunk.Levels[level] is { } mesh) Cut(mesh, chunk.Shadow, vertices, indices);
        }
        return new([.. vertices], [.. indices]);
    }

    void Cut(Mesh mesh, bool isRound, List<Vertex> vertices, List<uint> indices)
    {
        var seen = Array.ConvertAll(mesh.Vertices, corner => IsSeen(corner.Position));
        var places = new Dictionary<uint, uint>();
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            var corners = mesh.Indices.AsSpan(i, 3);
            if (!seen[corners[0]] && !seen[corners[1]] && !seen[corners[2]]) continue;
            if (!isRound && !Faces(mesh.Vertices[corners[0]].Position, mesh.Vertices[corners[1]].Position, mesh.Vertices[corners[2]].Position)) continue;
            foreach (uint corner in corners)
            {
                if (!places.TryGetValue(corner, out uint place))
                {
                    places[corner] = place = (uint)vertices.Count;
                    vertices.Add(mesh.Vertices[corner]);
                }
                indices.Add(place);
            }
        }
    }

    /// Turned to some place in the hall, or to its mirror image below the floor.
    bool Faces(Vector3 a, Vector3 b, Vector3 c)
    {
        (a, b, c) = (site.InHall(a), site.InHall(b), site.InHall(c));
        var normal = Vector3.Cross(b - a, c - a);
        foreach (float x in (ReadOnlySpan<float>)[-door, door])
            foreach (float y in (ReadOnlySpan<float>)[-Workshop.Height, Workshop.Height])
                foreach (float z in (ReadOnlySpan<float>)[-door, door])
                    if (Vector3.Dot(normal, new Vector3(x, y, z) - a) > 0) return true;
        return false;
    }

    /// In front of the door, and from some eye in a line with it.
    bool IsSeen(Vector3 at)
    {
        var p = site.InHall(at);
        if (p.Z < door - 1) return false;
        foreach (var from in eyes)
        {
            if (from.Y >= door) continue;
            var way = new Vector2(p.X, p.Z) - from;
            float x = from.X + way.X * (door - from.Y) / way.Y;
            if (MathF.Abs(x) < half + 1 + beside * Math.Min(1, p.Z / 200) && LooksThere(from, way)) return true;
        }
        return false;
    }

    /// The camera looks at the truck; whoever sits in it looks around.
    static bool LooksThere(Vector2 from, Vector2 way) =>
        from.Length() < 4 || Vector2.Dot(Vector2.Normalize(way), Vector2.Normalize(-from)) > .68f;
}
