namespace Roadmirth.Models;

/// Paints flat surfaces of the workshop, lit as if they look one way.
sealed class WorkshopPainter
{
    public const float BrickWide = .36f / .52f, BrickHigh = .46f / 1.35f;

    static readonly Vector3[] bricks = [.. new uint[] { 0xB07A5E, 0xA57055, 0xBA8566, 0xAC755A, 0x9A664E, 0xB57F62, 0xC29072 }.Select(Palette.Rgb)];

    public readonly MeshBuilder Mesh;
    /// Where the next faces look.
    public Vector3 Towards { get; set; } = Vector3.UnitY;

    public WorkshopPainter(WorkshopLight light) => Mesh = new() { LampLight = at => light.At(at, Towards) };

    /// Cut into pieces of about a metre, so that light and shade have corners to live in.
    public void Wall(Vector3 corner, Vector3 along, Vector3 up, Vector3 towards, Vector3 colour, float piece = 1.2f)
    {
        Towards = towards;
        int wide = Math.Max(1, (int)MathF.Round(along.Length() / piece)), high = Math.Max(1, (int)MathF.Round(up.Length() / piece));
        for (int i = 0; i < wide; i++)
            for (int j = 0; j < high; j++)
            {
                Vector3 P(int x, int y) => corner + along * ((i + x) / (float)wide) + up * ((j + y) / (float)high);
                Mesh.Face(towards, colour, P(0, 0), P(1, 0), P(1, 1), P(0, 1));
            }
    }

    public void Box(Vector3 centre, Vector3 size, Vector3 colour)
    {
        var half = size / 2;
        foreach (var (axis, a, b) in new[] { (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ), (Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ), (Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY) })
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                Wall(centre + (axis * side - a - b) * half, a * size, b * size, axis * side, colour, 2.4f);
    }

    /// Bricks of several tones, in courses that are a whole number of them high. They lie where strong computers draw their joints.
    public void Bricks(Vector3 foot, Vector3 along, Vector3 towards, int courses)
    {
        Towards = towards;
        Mesh.Fabric = Fabric.Tiles;
        Vector3 way = Vector3.Normalize(along), reader = new(towards.Z, 0, -towards.X);
        float from = Vector3.Dot(foot, reader), to = Vector3.Dot(foot + along, reader);
        (from, to) = (MathF.Min(from, to), MathF.Max(from, to));
        var origin = foot - reader * Vector3.Dot(foot, reader);
        for (int course = 0; course < courses; course++)
        {
            float shift = course % 2 * .5f;
            for (int i = (int)MathF.Floor(from / BrickWide + shift); (i - shift) * BrickWide < to - .001f; i++)
            {
                float left = MathF.Max(from, (i - shift) * BrickWide), right = MathF.Min(to, (i + 1 - shift) * BrickWide);
                if (right - left < .001f) continue;
                Vector3 P(float x, int y) => origin + reader * x + new Vector3(0, (course + y) * BrickHigh, 0);
                Mesh.Face(towards, bricks[(int)((uint)(i * 7 + course * 13 + i * i * 3) % bricks.Length)], P(left, 0), P(right, 0), P(right, 1), P(left, 1));
            }
        }
        Mesh.Fabric = Fabric.None;
    }
}
