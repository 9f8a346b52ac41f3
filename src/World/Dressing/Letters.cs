namespace Roadmirth.World;

/// Names on walls, as flat strokes.
static class Letters
{
    /// Middle of the line on the wall; towards: the reader. By day, what shines less would show the sky as windows do. Carved: broad and round.
    public static void Write(MeshBuilder mesh, string text, Vector3 middle, Vector3 towards, float high, Vector3 colour, float most = float.MaxValue, float shine = .92f, bool isCarved = false)
    {
        text = text.ToUpperInvariant();
        high *= Math.Min(1, most / Forge.Width(text, high));
        var right = Vector3.Normalize(Vector3.Cross(towards, Vector3.UnitY));
        mesh.Shine = shine;
        Span<Vector3> ring = stackalloc Vector3[4];
        foreach (var stroke in Forge.Strokes(text, high, isCarved ? .24f : .2f, isCarved))
        {
            for (int i = 0; i < ring.Length; i++) ring[i] = middle + right * stroke[i].X + Vector3.UnitY * stroke[i].Y;
            mesh.Face(towards, colour, ring);
        }
        mesh.Shine = 0;
    }
}
