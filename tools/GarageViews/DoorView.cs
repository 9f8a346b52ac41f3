using Roadmirth.Models;

namespace Roadmirth.GarageViews;

/// Takes from a region what somebody in a garage's hall can see through its door. Things that stand around keep their levels of
/// detail; all else gets two, one for weak computers.
sealed class DoorView(GarageSite site)
{
    /// How far fine levels reach, for each of the two.
    const float fine = 1.2f, coarse = .55f;
    /// Where shadows end, preset by preset: only what lies nearer has to ask for them.
    static readonly float[] bands = [75, 170, 320];
    /// Grass and flowers end here; what stands a little beside the view is kept.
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
        foreach (var (prop, placed) in land.Props.Concat(land.Groves.Where(grove => Distance(grove.Key) < grove.Key.From * fine).SelectMany(grove => grove.Value)))
        {
            var seen = placed.Where(one => IsSeen(one.Position) && Vector3.Distance(eye, one.Position) < (prop.Small ? smallReach : prop.Until[^1] * fine)).ToList();
            if (seen.Count > 0 && !view.Props.TryAdd(prop, seen)) view.Props[prop].AddRange(seen);
        }
        var groups = land.Chunks.Where(IsShown).GroupBy(chunk => (chunk.Ground, chunk.Shadow, Band: bands.Count(band => Distance(chunk) > band))).ToArray();
        var (many, few) = (Sifted(groups, fine, view), Sifted(groups, coarse, view));
        for (int i = 0; i < groups.Length; i++)
        {
            float nearest = Math.Max(1, groups[i].Min(Distance));
            if (many[i].Triangles > 0) view.Chunks.Add(new(groups[i].Key.Ground, [many[i], few[i]], [nearest / (fine + coarse) * 2, float.MaxValue], groups[i].Key.Shadow));
        }
        view.Mist.AddRange(land.Mist.Where(puff => IsSeen(puff.Position)));
        view.Smoke.AddRange(land.Smoke.Where(puff => IsSeen(puff.Position)));
        view.Halos.AddRange(land.Halos.Where(puff => IsSeen(puff.Position)));
        view.Wires.AddRange(land.Wires.Where(wire => IsSeen(wire.From) && IsSeen(wire.To)));
        return view;
    }

    float Distance(Chunk chunk) => Vector3.Distance(Vector3.Clamp(eye, chunk.Min, chunk.Max), eye);

    bool IsShown(Chunk chunk) => !(chunk.Tile is { } tile && Distance(tile) >= tile.From * fine) && Distance(chunk) >= chunk.From * fine && Distance(chunk) < chunk.Until[^1] * fine;

    /// Each group as one mesh, without the triangles that others always hide.
    Mesh[] Sifted(IEnumerable<IEnumerable<Chunk>> groups, float detail, Scenery view)
    {
        var before = groups.Select(group => group.Select(chunk => LevelOf(chunk, detail)).OfType<Mesh>().SelectMany(Before).ToArray()).ToArray();
        var corners = before.SelectMany(triangles => triangles.SelectMany(one => Enumerable.Range(0, 3).Select(k => site.InHall(one.Mesh.Vertices[one.Mesh.Indices[one.First + k]].Position)))).ToArray();
        var seen = Doorway().Seen([.. corners, .. Trees(view)], corners.Length);
        int at = 0;
        return [.. before.Select(triangles => Joined(triangles.Where(_ => seen[at++])))];
    }

    /// Its triangles that lie before the door.
    IEnumerable<(Mesh Mesh, int First)> Before(Mesh mesh)
    {
        var isSeen = Array.ConvertAll(mesh.Vertices, corner => IsSeen(corner.Position));
        for (int i = 0; i < mesh.Indices.Length; i += 3)
            if (isSeen[mesh.Indices[i]] || isSeen[mesh.Indices[i + 1]] || isSeen[mesh.Indices[i + 2]]) yield return (mesh, i);
    }

    public static Mesh Joined(IEnumerable<(Mesh Mesh, int First)> triangles)
    {
        var (vertices, indices, places) = (new List<Vertex>(), new List<uint>(), new Dictionary<(Mesh, uint), uint>());
        foreach (var (mesh, first) in triangles)
            foreach (uint corner in mesh.Indices.AsSpan(first, 3))
            {
                if (!places.TryGetValue((mesh, corner), out uint place))
                {
                    places[(mesh, corner)] = place = (uint)vertices.Count;
                    vertices.Add(mesh.Vertices[corner]);
                }
                indices.Add(place);
            }
        return new([.. vertices], [.. indices]);
    }

    Mesh? LevelOf(Chunk chunk, float detail)
    {
        int level = 0;
        while (level < chunk.Levels.Length - 1 && Distance(chunk) >= chunk.Until[level] * detail) level++;
        return chunk.Levels[level];
    }

    /// Sees what lies beyond the door, also by way of the floor, which mirrors.
    static Sieve Doorway()
    {
        const float pixel = .012f, wide = Workshop.DoorWidth / 2 + .3f, high = Workshop.DoorHeight + .2f;
        View Through(Vector3 eye)
        {
            float away = door - eye.Z;
            var view = new Matrix4x4(away / pixel, 0, 0, 0, 0, away / pixel, 0, 0, (eye.X + wide) / pixel, eye.Y / pixel, 1, 1, 0, 0, 0, 0);
            return new(Matrix4x4.CreateTranslation(-eye) * view, away + 1);
        }
        return new(from at in eyes where at.Y < door - 1 from height in new[] { 1.8f, 4, 7.8f, -1.8f, -5 } select Through(new(at.X, height, at.Y)), (int)(2 * wide / pixel), (int)(high / pixel));
    }

    /// What they surely hide: their middles.
    IEnumerable<Vector3> Trees(Scenery view) =>
        from props in view.Props
        where !props.Key.Small && !props.Key.Thin
        from one in props.Value
        let mesh = props.Key.Levels[^1]
        from index in mesh.Indices
        select site.InHall(one.Position + mesh.Vertices[index].Position * new Vector3(.6f, .8f, .6f) * one.Scale);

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
