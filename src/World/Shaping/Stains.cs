/*
 * Lays stains and cracks over pavements, straight from a mesh's corners in world space and without
 * cutting them along slabs. Texture coordinates steer both: a drip finds its quad's sides by them,
 * a crack its left and right edge. Dice are thrown by place, so the same spot looks the same each
 * time, and Paved bends the results to the yard's slope.
 */
namespace Roadmirth.World;

/// What has dripped and broken. What has dripped has no edge; cracks are ragged.
static class Stains
{
    public static void Add(Pieces pieces, GeneratedMesh mesh, Material material, Vector3[] corners, int[] triangles, Paved paved)
    {
        var colour = Blend.Hex(material.Colour);
        if (material.Grain == Grain.Crack) Crack(pieces, mesh, colour, corners, triangles, paved);
        else foreach (int first in triangles.Distinct().Where(k => mesh.Uvs[k] == Vector2.Zero)) Drip(pieces, mesh, colour, first, corners, paved);
    }

    /// A large drop, and smaller ones around its rim.
    static void Drip(Pieces pieces, GeneratedMesh mesh, Vector3 colour, int first, Vector3[] corners, Paved paved)
    {
        const int drops = 4;
        // Looks from the quad's first corner onwards for exactly this coordinate, so (1, 0) and
        // (0, 1) must follow (0, 0) in the mesh; a missing one gives index -1, which throws.
        Vector3 At(Vector2 uv) => paved.Bend(corners[Array.IndexOf(mesh.Uvs, uv, first)]);
        Vector3 from = At(Vector2.Zero), across = At(Vector2.UnitX) - from, along = At(Vector2.UnitY) - from, middle = from + (across + along) / 2;
        for (int i = 0; i < drops; i++)
        {
            float Dice(int seed) => Noise.Dice((int)(middle.X * 50), (int)(middle.Z * 50), 31 + 4 * i + seed);
            float size = i == 0 ? 1 : .4f + .3f * Dice(0), away = i == 0 ? 0 : .14f + .14f * Dice(1);
            // With three small drops each keeps to its own third of the circle: i = 1 lies between
            // 120 and 240 degrees.
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + Dice(2)) / (drops - 1));
            pieces.Stains.Add(new(middle + away * (cos * across + sin * along), size / 2 * across, size / 2 * along, colour));
        }
    }

    /// Its two sides wander together, and meet at its ends.
    static void Crack(Pieces pieces, GeneratedMesh mesh, Vector3 colour, Vector3[] corners, int[] triangles, Paved paved)
    {
        const float seen = 80;
        var patch = pieces.Mesh();
        for (int i = 0; i < triangles.Length; i += 3) patch.Shade(Corner(triangles[i]), Corner(triangles[i + 1]), Corner(triangles[i + 2]));
        pieces.Add(mesh.Lies, patch, seen);

        (Vector3, Vector3) Corner(int k)
        {
            bool isLeft = mesh.Uvs[k].X < .5f;
            // A left corner's partner must be the next in the list. Both get the same middle,
            // hence the same wander, and across points from left to right for either.
            Vector3 here = corners[k], there = corners[isLeft ? k + 1 : k - 1], middle = (here + there) / 2, across = (isLeft ? there - here : here - there) / 2;
            // Counted in half widths of the strip: halfway along, the sides stand .6 left and
            // right of a line that wanders by up to 2.
            float v = mesh.Uvs[k].Y, wander = 4 * (Noise.Dice((int)(middle.X * 50), (int)(middle.Z * 50), 32) - .5f), wide = .6f * Blend.Smooth(0, .2, v) * Blend.Smooth(1, .8, v);
            return (paved.Bend(middle + across * (wander + (isLeft ? -wide : wide))), colour);
        }
    }
}
