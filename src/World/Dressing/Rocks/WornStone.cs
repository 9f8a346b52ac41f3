namespace Roadmirth.World;

/// Stone that wind has worn: hard layers hang over soft ones. It is round as a whole, and crisp at each of its edges.
/// Colour: by place and chance.
sealed record WornStone(int Seed, Func<Vector3, float, Vector3> Colour)
{
    /// How softly light goes around it.
    const float worn = .55f;
    /// How dark it is below a layer that hangs over, and how bright where a layer lies open to the sky.
    const float under = .50f, open = 1.16f;
    /// How far layers have shifted, as a share of its radius.
    const float shifted = .14f;

    /// How deep it reaches into the ground, as a share of its radius.
    public float Buried { get; init; } = 1.2f;

    /// Where one band ends and the next begins, with the colours of both.
    readonly record struct Edge(Vector3 Middle, float Radius, float Turn, Vector3 Below, Vector3 Above);

    float Dice(int of) => Noise.Dice(Seed, of, 107);

    /// Radius: at a share of its height, before weather set in. Balanced: its last layer is a cap that is broader than its neck.
    /// Fine: one sees that layers hang over; from afar a single one is a plain block.
    public void Build(MeshBuilder mesh, Vector3 foot, float tall, Func<float, float> radius, int layers, int sides, bool isBalanced, bool isFine = true)
    {
        var edges = new List<Edge>();
        float all = Enumerable.Range(0, layers).Sum(Thick), up = 0, wide = radius(0);
        for (int k = 0; k < layers; k++)
        {
            bool isTop = k == layers - 1;
            float thick = Thick(k) / all, soft = thick * (.12f + .20f * Dice(k + 30)), stands = radius(up + thick / 2) * (isTop && isBalanced ? 1.45f : .90f + .24f * Dice(k + 50));
            float waist = stands * (isTop ? isFine || layers > 1 ? .66f : .84f : isBalanced && k == layers - 2 ? .55f : Dice(k + 70) < .3f ? .74f : .90f);
            Vector3 aside = new Vector3(Dice(k + 110) - .5f, 0, Dice(k + 130) - .5f) * (2 * shifted * stands), colour = Colour(At(up + thick / 2), Dice(k + 90)), dust = colour * open;
            if (k == 0) Ring(0, 1.08f * wide, colour * .9f, colour * .9f);
            else if (isFine) Ring(up + .3f * soft, stands * .96f, colour * under * 1.4f, colour * .9f);
            if (isFine || layers > 1) Ring(up + thick - soft, stands, colour * 1.04f, dust);
            Ring(up + thick, waist, isTop ? dust : colour * .85f, colour * under);
            up += thick;

            void Ring(float share, float wide, Vector3 below, Vector3 above) => edges.Add(new(At(share) + aside, wide, k + Dice(k + 150), below, above));
        }
        edges[0] = edges[0] with { Middle = foot - Vector3.UnitY * (Buried * wide) };
        var before = mesh.Fabric;
        mesh.Fabric = Fabric.Rock;
        var below = Around(edges[0]);
        for (int k = 1; k < edges.Count; k++)
        {
            var above = Around(edges[k]);
            mesh.Band(below, above, edges[k - 1].Above, edges[k].Below, worn);
            below = above;
        }
        mesh.Face(Vector3.UnitY, edges[^1].Below, below);
        mesh.Fabric = before;

        float Thick(int k) => .35f + 1.3f * Dice(k + 10);
        /// It leans a little, one way below and another above.
        Vector3 At(float share) => foot + new Vector3(MathF.Sin(Seed + 2 * share) * wide * .35f * share, share * tall, MathF.Cos(Seed + 2 * share) * wide * .35f * share);

        Vector3[] Around(Edge edge)
        {
            var ring = new Vector3[sides];
            for (int i = 0; i < sides; i++)
            {
                float angle = i * MathF.Tau / sides, uneven = .10f * MathF.Cos(2 * angle + Seed) + .07f * MathF.Cos(3 * angle + 2 * edge.Turn) + .14f * (Noise.Dice(Seed, i, 109) - .5f);
                var (sin, cos) = MathF.SinCos(angle);
                ring[i] = edge.Middle + new Vector3(cos, 0, sin) * (edge.Radius * (1 + uneven));
            }
            return ring;
        }
    }
}
