using System.Threading.Tasks;

namespace Roadmirth.World;

/// From far away a region is drawn in large pieces: asking for each of its thousands of small ones would take longer than
/// drawing what is in them.
static class FarLand
{
    /// Metres: how large, and from how far away at the nearest. What is larger by itself stays alone.
    const float cell = 480, nearest = 600, largest = 400;

    public static void Join(Pieces all, MeshFile? file)
    {
        var groups = all.Chunks.Where(IsSmall).GroupBy(chunk => (chunk.Ground, At(chunk), From(chunk))).Where(group => group.Skip(1).Any()).ToArray();
        var joined = new Chunk[groups.Length];
        Parallel.For(0, groups.Length, Crew.Same, i =>
        {
            joined[i] = new(groups[i].Key.Ground, [Joined(groups[i].Select(chunk => chunk.Levels[^1]!), file)], [float.MaxValue], From: groups[i].Key.Item3);
            foreach (var chunk in groups[i]) chunk.Together = joined[i];
        });
        all.Chunks.AddRange(joined);
    }

    /// And seen from everywhere.
    static bool IsSmall(Chunk chunk) =>
        chunk.Tile == null && chunk.Until[^1] == float.MaxValue && chunk.Levels[^1] != null && Vector3.Distance(chunk.Min, chunk.Max) < largest;

    static (int, int) At(Chunk chunk) => ((int)MathF.Floor((chunk.Min.X + chunk.Max.X) / 2 / cell), (int)MathF.Floor((chunk.Min.Z + chunk.Max.Z) / 2 / cell));

    /// From there on its coarsest level is shown, alone or with others.
    static float From(Chunk chunk) => Math.Max(nearest, Math.Max(chunk.From, chunk.Until.Length > 1 ? chunk.Until[^2] : 0));

    static Mesh Joined(IEnumerable<Mesh> meshes, MeshFile? file)
    {
        var (vertices, indices, reader) = (new List<Vertex>(), new List<uint>(), new MeshReader());
        foreach (var mesh in meshes)
        {
            reader.Read(mesh);
            uint first = (uint)vertices.Count;
            foreach (uint index in reader.Indices) indices.Add(first + index);
            vertices.AddRange(reader.Vertices);
        }
        return new(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(vertices), System.Runtime.InteropServices.CollectionsMarshal.AsSpan(indices), file);
    }
}
