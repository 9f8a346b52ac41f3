/*
 * Sets two hilly grids side by side with a narrow opening between them, and a stitcher that is
 * given both by name. Tile fills a GeneratedMesh once; from then on its TileView compares the
 * mesh's Edition after each update and rebuilds the visible scenery when it has grown. Corners
 * must therefore change through Fill or Move, or the old picture stays.
 */
namespace Roadmirth.World;

/// Regions have no seams. Here is one to close: `./play --design seam`, then "Tiles", "Seam" and "Stitch".
static class SeamShowcase
{
    const int cells = 10;
    const float size = 8, gap = .3f;

    [Showcase("seam")]
    static void Show(GameHost game)
    {
        // West spans x from -8.15 to -.15 and East from .15 to 8.15, which leaves .3 open around
        // 0.
        game.Add(new Thing("Tiles", Tile("West", -size - gap / 2, 0x7E9450), Tile("East", gap / 2, 0xB9925E), new Thing("Seam", new MeshEdgeStitcher { meshA = "West", meshB = "East" })));
        game.Add(new Thing("Eye", new Camera { FieldOfView = 42 }) { Position = new(0, 6.5f, -15), Angles = new(21, 0, 0) });
    }

    /// Hilly, each in its own way: at the seam their heights differ, too.
    static Thing Tile(string name, float x, uint colour)
    {
        var draft = new Draft();
        for (int i = 0; i <= cells; i++)
            for (int j = 0; j <= cells; j++)
            {
                int k = draft.Add(new(size * i / cells, 1.2f * Noise.At(i / 4f, j / 4f, (int)(colour & 7)), size * j / cells), Vector3.UnitY, default);
                // Corners come in columns of cells + 1 = 11, so k + 1 is next along z and k + 11
                // next along x. In this order both triangles face up.
                if (i < cells && j < cells) draft.Triangles.AddRange([k, k + 1, k + cells + 1, k + 1, k + cells + 2, k + cells + 1]);
            }
        var mesh = new GeneratedMesh();
        mesh.Fill(draft, "");
        return new(name, mesh, new TileView(Hex(colour))) { Position = new(x, 0, -size / 2) };
    }

    /// Shows a mesh as it is now.
    sealed class TileView(Vector3 colour) : Component
    {
        Thing? Shown { get => field.IfAlive; set; }
        /// <summary>
        /// Fill has raised the mesh's own to 1 already, so 0 makes the first update draw.
        /// </summary>
        int edition;

        protected override void OnLateUpdate()
        {
            if (Thing.Get<GeneratedMesh>() is not { } mesh || mesh.Edition == edition) return;
            edition = mesh.Edition;
            Shown?.Destroy();
            var ground = new MeshBuilder { Unevenness = .05f };
            var triangles = mesh.Parts[0].Triangles;
            for (int i = 0; i < triangles.Length; i += 3) ground.Ground(mesh.Vertices[triangles[i]], mesh.Vertices[triangles[i + 1]], mesh.Vertices[triangles[i + 2]], colour);
            var scenery = new Scenery();
            scenery.Chunks.Add(new(Engine.Ground.Solid, [ground.ToMesh()], [float.MaxValue], Shadow: true));
            Shown = Thing.Add(new Thing("View", scenery));
        }
    }
}
