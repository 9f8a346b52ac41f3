using System.Numerics;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.GarageViews;

/// Takes from a region what somebody in a garage's hall can see through its door, each thing as finely as its distance asks for.
sealed class DoorView(GarageSite site)
{
    /// How far fine levels reach, and from where on no shadows fall.
    const float detail = 1.2f, shaded = 330;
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
        var merged = new Dictionary<(Ground, bool Shadow, bool IsNear), List<Mesh>>();
        foreach (var chunk in land.Chunks)
        {
            float distance = Distance(chunk);
            if (LevelOf(chunk, distance) is not { } mesh || Cut(mesh) is not { } seen) continue;
            var key = (chunk.Ground, chunk.Shadow, distance < shaded);
            if (!merged.TryGetValue(key, out var same)) merged[key] = same = [];
            same.Add(seen);
        }
        foreach (var ((ground, shadow, _), meshes) in merged) view.Chunks.Add(new(ground, [Joined(meshes)], [float.MaxValue], shadow));

        foreach (var (prop, placed) in land.Props.Concat(land.Groves.Where(grove => Distance(grove.Key) < grove.Key.From * detail).SelectMany(grove => grove.Value)))
            foreach (var one in placed) Put(view, prop, one);

        view.Mist.AddRange(land.Mist.Where(puff => IsSeen(puff.Position)));
        view.Smoke.AddRange(land.Smoke.Where(puff => IsSeen(puff.Position)));
        view.Halos.AddRange(land.Halos.Where(puff => IsSeen(puff.Position)));
        view.Wires.AddRange(land.Wires.Where(wire => IsSeen(wire.From) && IsSeen(wire.To)));
        return view;
    }

    readonly Dictionary<(Prop, int), Prop> single = [];

    void Put(Scenery view, Prop prop, Placed one)
    {
        float distance = Vector3.Distance(eye, one.Position);
        if (prop.Small && distance > smallReach || !IsSeen(one.Position)) return;
        int level = 0;
        while (level < prop.Levels.Length && distance >= prop.Until[level] * detail) level++;
        if (level == prop.Levels.Length) return;
        if (!single.TryGetValue((prop, level), out var only))
            single[(prop, level)] = only = new(prop.Name, [prop.Levels[level]], [prop.Small ? smallReach : float.MaxValue], prop.Shadow, prop.Small, prop.Thin);
        if (!view.Props.TryGetValue(only, out var all)) view.Props[only] = all = [];
        all.Add(one);
    }

    float Distance(Chunk chunk) => Vector3.Distance(Vector3.Clamp(eye, chunk.Min, chunk.Max), eye);

    Mesh? LevelOf(Chunk chunk, float distance)
    {
        if (chunk.Tile is { } tile && Distance(tile) >= tile.From * detail || distance < chunk.From * detail) return null;
        int level = 0;
        while (level < chunk.Levels.Length && distance >= chunk.Until[level] * detail) level++;
        return level == chunk.Levels.Length ? null : chunk.Levels[level];
    }

    /// The triangles of which something is seen.
    Mesh? Cut(Mesh mesh)
    {
        var seen = Array.ConvertAll(mesh.Vertices, corner => IsSeen(corner.Position));
        var places = new Dictionary<uint, uint>();
        var (vertices, indices) = (new List<Vertex>(), new List<uint>());
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            if (!seen[mesh.Indices[i]] && !seen[mesh.Indices[i + 1]] && !seen[mesh.Indices[i + 2]]) continue;
            for (int k = i; k < i + 3; k++)
            {
                if (!places.TryGetValue(mesh.Indices[k], out uint place))
                {
                    places[mesh.Indices[k]] = place = (uint)vertices.Count;
                    vertices.Add(mesh.Vertices[mesh.Indices[k]]);
                }
                indices.Add(place);
            }
        }
        return indices.Count == 0 ? null : new([.. vertices], [.. indices]);
    }

    static Mesh Joined(List<Mesh> meshes)
    {
        var (vertices, indices) = (new List<Vertex>(), new List<uint>());
        foreach (var mesh in meshes)
        {
            uint first = (uint)vertices.Count;
            vertices.AddRange(mesh.Vertices);
            indices.AddRange(mesh.Indices.Select(index => index + first));
        }
        return new([.. vertices], [.. indices]);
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
