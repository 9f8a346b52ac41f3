/*
 * Add takes one generated mesh at a time: it moves the corners into the world, sends stains,
 * cracks and rock to their own builders, and cuts the other triangles along the grid of their
 * texture coordinates. Cut does this once per level of detail and sorts the pieces into square
 * tiles, which go to Pieces when all parts are done. Paved lowers or lifts whatever stands on a
 * sloping yard, walls included.
 */
namespace Roadmirth.World;

/// Turns what generators built into scenery: cut along slabs and stones, which lamps then light one by one, in tiles with levels
/// of detail.
sealed class Surfacing(Pieces pieces, ILand land, GroundCover? cover)
{
    const float tile = 64;
    /// How many slabs are drawn as one along each side, and up to how far away: metres.
    static readonly (float Wide, float Until)[] levels = [(1, 90), (3, 170), (12, float.MaxValue)];

    public void Add(GeneratedMesh mesh)
    {
        var place = mesh.Thing.World;
        var paved = new Paved(land, mesh.Thing.Up<Generator>());
        Vector3[] corners = [.. mesh.Vertices.Select(corner => Vector3.Transform(corner, place))];
        // Shared by all parts of the mesh, so surfaces that meet in a tile end up in the same
        // builders, one for each level.
        var tiles = new Dictionary<(int, int), MeshBuilder[]>();
        foreach (var (name, triangles) in mesh.Parts)
        {
            var material = Material.Get(name);
            if (material.Grain is Grain.Stain or Grain.Crack) { Stains.Add(pieces, mesh, material, corners, triangles, paved); continue; }
            if (material.Grain == Grain.Rock) new RockFace(pieces, mesh, material, corners, cover).Hew();
            // Rock with nets is finished by now; without them its triangles are cut like any other
            // surface.
            if (material.Grain == Grain.Rock && mesh.Nets.Length > 0) continue;
            if (material.Grain == Grain.Soil && cover is { IsDesert: true }) DryBank.Grow(pieces, cover, corners, triangles);
            // One stone in texture coordinates: brick, 4 across and 8 up, gives .25 by .125.
            var size = new Vector2(1 / material.Across, 1 / material.Up);
            for (int i = 0; i < triangles.Length; i += 3)
            {
                ReadOnlySpan<UvCorner> triangle = [Corner(triangles[i]), Corner(triangles[i + 1]), Corner(triangles[i + 2])];
                // The same triangle goes into every level, with blocks 1, 3 and 12 stones wide.
                // Only the finest keeps the bond.
                for (int level = 0; level < levels.Length; level++) Cut(triangle, material, size * levels[level].Wide, material.IsBonded && level == 0, level);
            }
        }
        bool casts = mesh.CastsShadow && mesh.Lies == Engine.Ground.Solid; // paving would fall on itself: its levels don't lie alike
        foreach (var meshes in tiles.Values)
            pieces.Add(mesh.Lies, meshes, [.. levels.Select(static level => level.Until)], shadow: casts, driven: mesh.HasCollider ? Surfaces.Road : null);
        var ahead = mesh.Thing.Forward;
        // Walls have headings in the object's space, so the object's own is added: one that looks
        // along +x adds 90 degrees.
        foreach (var (foot, size, heading) in mesh.Walls) pieces.Block(paved.Bend(Vector3.Transform(foot, place)), size, heading + MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI);

        UvCorner Corner(int index) => new(corners[index], mesh.Uvs[index]);

        void Cut(ReadOnlySpan<UvCorner> triangle, Material material, Vector2 size, bool isBonded, int level)
        {
            var towards = Turns.Unit(Vector3.Cross(triangle[1].At - triangle[0].At, triangle[2].At - triangle[0].At));
            // A triangle without area faces nowhere and is left out.
            if (towards == Vector3.Zero) return;
            UvCut.Each(triangle, size, isBonded, (piece, column, row) =>
            {
                Span<Vector3> ring = stackalloc Vector3[piece.Length];
                var middle = Vector3.Zero;
                for (int i = 0; i < piece.Length; i++) middle += (ring[i] = paved.Bend(piece[i].At)) / piece.Length;
                // Judged by its middle, a piece goes or stays as a whole.
                if (mesh.Lies == Engine.Ground.Road && land.IsMouth(middle.X, middle.Z)) return;
                // Floor, not the cast alone, keeps tiles equally large around 0: x = -10 belongs
                // to tile -1, not 0. A piece isn't split at the border but goes where its middle
                // lies.
                var key = ((int)MathF.Floor(middle.X / tile), (int)MathF.Floor(middle.Z / tile));
                if (!tiles.TryGetValue(key, out var meshes)) tiles[key] = meshes = [.. levels.Select(_ => pieces.Mesh(.02f))];
                var into = meshes[level];
                // Set anew for each piece, since the builder may have just taken soil and now gets
                // something else. An upright bank facing +x is lit as if it faced (.45, .89, 0).
                into.LitAs = material.Grain == Grain.Soil ? Vector3.Normalize(towards + 2 * Vector3.UnitY) : null; // as soft as the meadow around it
                if (material.Grain == Grain.Worn) Slab(into, material.Tone(column, row), ring, piece, size, column, row);
                else into.Face(towards, material.Grain == Grain.Soil && cover != null ? cover.Colour(middle, towards) : material.Tone(column, row), ring);
            });
        }
    }

    /// Each slab has cracks of its own.
    static void Slab(MeshBuilder into, Vector3 colour, ReadOnlySpan<Vector3> ring, ReadOnlySpan<UvCorner> piece, Vector2 size, int column, int row)
    {
        const float wide = 4;
        // Picks the stretch of worn road that this slab shows. Starting between -5 and 1, a slab 4
        // wide ends at 5 at most.
        double across = -5 + (10 - wide) * Noise.Dice(column, row, 8), along = Math.Floor(110 * Noise.Dice(column, row, 9));
        Span<(Vector3, Vector2)> corners = stackalloc (Vector3, Vector2)[ring.Length];
        for (int i = 0; i < ring.Length; i++)
        {
            // Measured from the slab's own corner: at size 1, u = 2.25 in column 2 is .25 into it,
            // which makes 1 on the road.
            var on = (piece[i].Uv - new Vector2(column, row) * size) * wide;
            corners[i] = (ring[i], RoadWear.Place(across + on.X, along + on.Y, along));
        }
        into.Road(colour, RoadWear.Concrete, corners);
    }
}

/// The pavement below something: yards slope to their gates, and everything on them with them.
readonly struct Paved(ILand land, Generator? owner)
{
    /// <summary>
    /// Looked up once, where the owner stands, so the whole mesh follows one yard even if it
    /// reaches beyond. Null leaves heights alone.
    /// </summary>
    readonly YardLevel? yard = owner is { LiesOnYards: true } ? land.YardAt(owner.Thing.WorldPosition.X, owner.Thing.WorldPosition.Z) : null;

    /// <summary>
    /// Only the difference from the yard's level counts: where a yard of level 10 has sunk to 9.7,
    /// everything comes down by .3 and keeps its height above the pavement.
    /// </summary>
    public Vector3 Bend(Vector3 at) => yard == null ? at : at with { Y = at.Y + yard.At(at.X, at.Z) - yard.Level };

    /// Of what is painted there, else of the slab.
    public Vector3 Colour(Vector3 at)
    {
        if (land.PaintAt(at.X, at.Z) is { } paint) return paint;
        if (owner is not PavementArea area) return Material.Get("").Tone(0, 0);
        // Slabs are counted from the area's own origin: at 4 metres per tile, 9 metres along is
        // slab 2, and just before the origin is slab -1.
        var on = area.Thing.ToLocal(at) / area.textureMetersPerTile;
        return Material.Get(area.pavementMaterial).Tone((int)MathF.Floor(on.X), (int)MathF.Floor(on.Z));
    }
}
