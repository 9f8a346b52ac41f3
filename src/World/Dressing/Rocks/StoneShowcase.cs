/*
 * Lays out a scene on one sheet of sand: three stones at each of their levels of detail, three
 * needles behind them, and a camera.
 */
namespace Roadmirth.World;

static class StoneShowcase
{
    /// Stones of dry land, from close by in front and from afar behind, and the towers on its rims.
    [Showcase("red-stones")]
    static void Show(GameHost game)
    {
        const float apart = 5;
        var (scenery, sand, towers) = (new Scenery(), new MeshBuilder { Share = 1 }, new MeshBuilder { Share = 1 });
        sand.Face(Vector3.UnitY, Hex(0xD2A07A), new(-60, 0, -20), new(60, 0, -20), new(60, 0, 90), new(-60, 0, 90));
        Prop[] stones = [RedStones.Slab, RedStones.Boulder, RedStones.Balanced];
        // Each level becomes a prop of its own with a single mesh and the largest range, so
        // distance can't swap it: stone 2 at level 1 stands at (5, 0, 5).
        for (int i = 0; i < stones.Length; i++)
            for (int level = 0; level < stones[i].Levels.Length; level++)
                scenery.Put(new($"{stones[i].Name} {level}", [stones[i].Levels[level]], [float.MaxValue], Shadow: true), new((i - 1) * apart, 0, level * apart), 20 * i, tint: new(1.13f, .77f, .62f));
        for (int i = 0; i < 3; i++)
        {
            // Set before each needle, as all three go into one builder: they stand at x 12, 27 and
            // 42.
            towers.Pose = Matrix4x4.CreateTranslation(12 + 15 * i, 0, 64);
            CanyonMarks.Needle(towers, 24, 5 + 4 * i, isNear: i < 2);
        }
        scenery.Chunks.Add(new(Engine.Ground.Solid, [sand.ToMesh()], [float.MaxValue]));
        scenery.Chunks.Add(new(Engine.Ground.Solid, [towers.ToMesh()], [float.MaxValue], Shadow: true));
        game.Add(new Thing("Stones", scenery));
        game.Add(new Thing("Eye", new Camera { FieldOfView = 42 }) { Position = new(4, 7, -18), Angles = new(10, 8, 0) });
    }
}
