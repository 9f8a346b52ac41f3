namespace Roadmirth.World;

/// The sides of a piece of rock that stands out of a hill. Weather has worn its edges: light goes softly over them.
readonly ref struct RockSides
{
    const float soft = .35f;
    readonly Vector3[] looks;
    readonly ReadOnlySpan<Vector3> feet, tops;

    public RockSides(Vector3 inward, ReadOnlySpan<Vector3> feet, ReadOnlySpan<Vector3> tops)
    {
        this.feet = feet;
        this.tops = tops;
        looks = new Vector3[feet.Length - 1];
        float turn = Vector3.Dot(Vector3.Cross(feet[^1] - feet[0], Vector3.UnitY), inward) > 0 ? -1 : 1;
        for (int i = 0; i < looks.Length; i++)
        {
            var way = Vector3.Cross(feet[i + 1] - feet[i], tops[i] + tops[i + 1] - feet[i] - feet[i + 1]);
            looks[i] = way.LengthSquared() < 1e-6f ? -inward : Vector3.Normalize(way * turn);
        }
    }

    /// Tones: of each corner; foot: how much of them its foot has.
    public void Build(MeshBuilder mesh, ReadOnlySpan<Vector3> tones, Vector3 foot)
    {
        for (int i = 0; i < looks.Length; i++)
            mesh.Wall(looks[i], (feet[i], tones[i] * foot), (feet[i + 1], tones[i + 1] * foot), (tops[i + 1], tones[i + 1]), (tops[i], tones[i]), Lit(i));
    }

    /// The edge above them, which bends back to a rim.
    public void Edge(MeshBuilder mesh, ReadOnlySpan<Vector3> rims, Vector3 colour)
    {
        for (int i = 0; i < looks.Length; i++)
        {
            var (a, b) = Lit(i);
            mesh.Wall(looks[i] + Vector3.UnitY, (tops[i], colour), (tops[i + 1], colour), (rims[i + 1], colour), (rims[i], colour), (Vector3.Normalize(a + Vector3.UnitY), Vector3.Normalize(b + Vector3.UnitY)));
        }
    }

    (Vector3, Vector3) Lit(int i) => (Vector3.Normalize(looks[i] + soft * looks[Math.Max(i - 1, 0)]), Vector3.Normalize(looks[i] + soft * looks[Math.Min(i + 1, looks.Length - 1)]));
}
