/*
 * Lays out the first shape of each tree kind side by side on a lawn, nine metres apart, with its
 * levels of detail in rows, and sets one camera before them.
 */
namespace Roadmirth.World;

static class TreeShowcase
{
    /// All that has leaves or needles: as it is from close by, from a little way off, and from afar.
    [Showcase("trees")]
    static void Show(GameHost game)
    {
        const float apart = 9;
        var (scenery, lawn, names) = (new Scenery(), new MeshBuilder { Share = 1 }, Trees.Names.ToArray());
        float half = names.Length * apart / 2;
        lawn.Face(Vector3.UnitY, Hex(0x7E9450), new(-half - 40, 0, -20), new(half + 40, 0, -20), new(half + 40, 0, 90), new(-half - 40, 0, 90));
        scenery.Chunks.Add(new(Engine.Ground.Solid, [lawn.ToMesh()], [float.MaxValue]));
        for (int i = 0; i < names.Length; i++)
        {
            var shape = Trees.Get(names[i]).Shapes[0];
            // Each level becomes a prop of its own with no end to its distance, so it shows
            // however far off it stands; level 2 lies at z 32.
            for (int level = 0; level < shape.Levels.Length; level++)
                scenery.Props[new($"{shape.Name} {level}", [shape.Levels[level]], [float.MaxValue], Shadow: true)] = [new(new(i * apart - half, 0, level * 16), 1, 0, Vector3.One)];
        }
        game.Add(new Thing("Trees", scenery));
        game.Add(new Thing("Eye", new Camera { FieldOfView = 42 }) { Position = new(0, 26, -92), Angles = new(13, 0, 0) });
    }
}
