namespace Roadmirth.World;

/// A mesh that stands in columns along a path: each of so many rows, neighbours woven together.
sealed class CliffNet(Thing owner, bool isLeft, Ground lies)
{
    readonly Quaternion back = Quaternion.Conjugate(owner.WorldRotation);

    public Draft Draft { get; } = new();
    public Ground Lies => lies;
    /// Where columns begin that belong together, how many there are, and how tall.
    public List<(int First, int Columns, int Rows)> Strips { get; } = [];
    public List<Obstacle> Walls { get; } = [];

    /// World places; they are kept in the owner's space.
    public void Add(Vector3 at, Vector3 normal, Vector2 uv) => Draft.Add(owner.ToLocal(at), Turns.Unit(Vector3.Transform(normal, back)), uv);

    public void Weave(int first, int columns, int rows)
    {
        Strips.Add((first, columns, rows));
        for (int i = 0; i + 1 < columns; i++)
            for (int j = 0; j + 1 < rows; j++)
            {
                int a = first + i * rows + j, b = a + rows, c = a + 1, d = b + 1;
                Draft.Triangles.AddRange(isLeft ? [a, c, b, b, c, d] : [a, b, c, b, d, c]);
            }
    }
}
