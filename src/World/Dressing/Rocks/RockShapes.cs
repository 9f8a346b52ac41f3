/*
 * Sweeps rough rings of corners along a line of centres, then joins neighbouring rings with
 * triangles whose colour chances come from the same seeded dice, so adding or reordering draws
 * changes the rock a seed gives.
 */
namespace Roadmirth.World;

/// Stone that weather has shaped: a rough tube along a line, in one piece.
static class RockShapes
{
    /// Rings: middle and radius. Colour by height and chance.
    public static void Loft(MeshBuilder mesh, IReadOnlyList<(Vector3 At, float Radius)> rings, int sides, float rough, int seed, Func<Vector3, float, Vector3> colour)
    {
        var (dice, before) = (new Random(seed), mesh.Fabric);
        mesh.Fabric = Fabric.Rock;
        var points = new Vector3[rings.Count][];
        for (int r = 0; r < rings.Count; r++)
        {
            // Taken between both neighbours, so a ring at a bend tilts halfway; at either end the
            // ring itself stands in for the missing one.
            var along = Vector3.Normalize(rings[Math.Min(r + 1, rings.Count - 1)].At - rings[Math.Max(r - 1, 0)].At);
            var u = Vector3.Normalize(Vector3.Cross(along, Math.Abs(along.Z) < .9f ? Vector3.UnitZ : Vector3.UnitX));
            var v = Vector3.Cross(along, u);
            points[r] = new Vector3[sides];
            for (int i = 0; i < sides; i++)
            {
                // Odd rings turn by half a step: with 6 sides they start at 30 degrees, not 0.
                float angle = (i + r % 2 * .5f) * MathF.Tau / sides, radius = rings[r].Radius * (1 + (dice.NextSingle() * 2 - 1) * rough);
                points[r][i] = rings[r].At + (u * MathF.Cos(angle) + v * MathF.Sin(angle)) * radius;
            }
        }
        for (int r = 0; r + 1 < rings.Count; r++)
            for (int i = 0; i < sides; i++)
            {
                int next = (i + 1) % sides;
                var (a, b, c, d) = (points[r][i], points[r][next], points[r + 1][i], points[r + 1][next]);
                // The diagonal follows that half step: above an even ring c lies between a and b,
                // above an odd one d does.
                if (r % 2 == 0) { Facet(r, a, b, c); Facet(r, b, d, c); }
                else { Facet(r, a, b, d); Facet(r, a, d, c); }
            }
        mesh.Face(rings[^1].At - rings[^2].At, colour(rings[^1].At, .5f), points[^1]);
        mesh.Fabric = before;

        void Facet(int r, Vector3 a, Vector3 b, Vector3 c)
        {
            var middle = (a + b + c) / 3;
            mesh.Face(middle - (rings[r].At + rings[r + 1].At) / 2, colour(middle, dice.NextSingle()), a, b, c);
        }
    }
}
