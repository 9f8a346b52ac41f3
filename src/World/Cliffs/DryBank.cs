/*
 * Scatters plants over a triangulated bank: a triangle gets one at most, at a place drawn from
 * numbers made of its first corner and its index, and Meadow decides what grows there.
 */
namespace Roadmirth.World;

/// What grows and lies on a designer's bank of sand: the same as on the land around it.
static class DryBank
{
    const float cell = 1.7f;

    public static void Grow(Pieces pieces, GroundCover cover, Vector3[] corners, int[] triangles)
    {
        for (int k = 0; k < triangles.Length; k += 3)
        {
            Vector3 a = corners[triangles[k]], b = corners[triangles[k + 1]], c = corners[triangles[k + 2]], normal = Vector3.Cross(b - a, c - a);
            int number = (int)(a.X * 9) * 31 + (int)(a.Z * 9) + k;
            // The cross product is twice as long as the area is large, so this is the area in
            // cells of 1.7 by 1.7 m. A triangle of 1 m² gets .35, which serves as its chance of a
            // plant.
            float places = normal.Length() / (2 * cell * cell), u = Noise.Dice(number, 1, 49), v = Noise.Dice(number, 2, 49), chance = Noise.Dice(number, 3, 49);
            // Folds places beyond the long side back into the triangle: (.8, .6) becomes (.2, .4).
            if (u + v > 1) (u, v) = (1 - u, 1 - v);
            var at = a + (b - a) * u + (c - a) * v;
            if (Noise.Dice(number, 4, 49) < places) Grow(pieces, cover, at, chance);
        }
    }

    public static void Grow(Pieces pieces, GroundCover cover, Vector3 at, float chance)
    {
        if (Meadow.OnSand(at.X, at.Z, chance) is { } plant)
            pieces.Put(plant, at - Vector3.UnitY * .08f, chance * 3600, Meadow.Size(plant, chance * 31 % 1), Meadow.Dyed(cover, plant, at, Vector3.UnitY));
    }
}
