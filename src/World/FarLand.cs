using System.Runtime.InteropServices;
using System.Threading.Tasks;

namespace Roadmirth.World;

/// From far away a region is drawn in large pieces, and from farther away in larger ones: asking for each of its thousands of small
/// ones would take longer than drawing what is in them.
static class FarLand
{
    /// Metres. Pieces that are no larger than Largest are joined in squares, from as far away as Nearest. From where Blurs say,
    /// corners that lie so close together are less than a pixel apart. Up to Paved a road is more than a thread.
    readonly record struct Tier(float Square, float Largest, float Nearest, float Paved, params (float From, float Pixel)[] Blurs);
    static readonly Tier[] tiers = [new(240, 400, 600, float.MaxValue, (800, 1.2f), (1600, 2.4f)), new(480, 700, 1000, 1700, (1600, 2.4f), (3200, 4.8f))];
    /// Metres from where a piece has its last form to where it is joined: until then that has faded in.
    const float settled = 50;

    public static void Join(Pieces all, MeshFile? file)
    {
        foreach (var tier in tiers) Join(all, tier, file);
    }

    static void Join(Pieces all, Tier tier, MeshFile? file)
    {
        var groups = all.Chunks.Where(chunk => IsSmall(chunk, tier)).GroupBy(chunk => (chunk.Ground, At(chunk, tier), From(chunk, tier))).Where(group => group.Skip(1).Any()).ToArray();
        var joined = new Chunk[groups.Length];
        Parallel.For(0, groups.Length, Crew.OfRegion, i =>
        {
            var (ground, _, from) = groups[i].Key;
            var (vertices, indices) = Joined(groups[i].Select(chunk => chunk.Levels[^1]!));
            // what lies flat must stay where it is: else it sinks into the soil
            var farther = ground == Engine.Ground.Solid ? tier.Blurs : [];
            joined[i] = new(ground, [new Mesh(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(indices), file), .. farther.Select(one => Blur.Of(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(indices), one.Pixel, file))], [.. farther.Select(one => one.From), ground is Engine.Ground.Solid or Engine.Ground.Soil or Engine.Ground.Water ? float.MaxValue : tier.Paved], From: from);
            foreach (var chunk in groups[i]) chunk.Together = joined[i];
        });
        all.Chunks.AddRange(joined);
    }

    /// And seen from everywhere.
    static bool IsSmall(Chunk chunk, Tier tier) =>
        chunk.Tile == null && chunk.Together == null && chunk.Until[^1] == float.MaxValue && chunk.Levels[^1] != null && Vector3.Distance(chunk.Min, chunk.Max) < tier.Largest;

    static (int, int) At(Chunk chunk, Tier tier) => ((int)MathF.Floor((chunk.Min.X + chunk.Max.X) / 2 / tier.Square), (int)MathF.Floor((chunk.Min.Z + chunk.Max.Z) / 2 / tier.Square));

    /// From there on its coarsest level is shown, alone or with others.
    static float From(Chunk chunk, Tier tier) => Math.Max(tier.Nearest, Math.Max(chunk.From, chunk.Until.Length > 1 ? chunk.Until[^2] + settled : 0));

    static (List<Vertex> Vertices, List<uint> Indices) Joined(IEnumerable<Mesh> meshes)
    {
        var (vertices, indices, reader) = (new List<Vertex>(), new List<uint>(), new MeshReader());
        foreach (var mesh in meshes)
        {
            reader.Read(mesh);
            uint first = (uint)vertices.Count;
            foreach (uint index in reader.Indices) indices.Add(first + index);
            vertices.AddRange(reader.Vertices);
        }
        return (vertices, indices);
    }
}
