namespace Roadmirth.World;

/// Names on walls, as flat strokes.
static class Letters
{
    /// Strokes' width, as a share of their letters' height: painted ones and carved ones.
    const float bold = .2f, carved = .24f;

    /// How high letters may be for a line that is no longer than the most.
    public static float Fit(string text, float high, float most) => high * Math.Min(1, most / Forge.Width(text.ToUpperInvariant(), high));

    /// Middle of the line on the wall; towards: the reader. By day, what shines less would show the sky as windows do. Carved: broad and round.
    /// Board: its colour, for letters that would be thinner than a far pixel. Afar: all of them are.
    public static void Write(MeshBuilder mesh, string text, Vector3 middle, Vector3 towards, float high, Vector3 colour, float most = float.MaxValue, float shine = .92f, bool isCarved = false, Vector3? board = null, bool isAfar = false)
    {
        text = text.ToUpperInvariant();
        high = Fit(text, high, most);
        var right = Vector3.Normalize(Vector3.Cross(towards, Vector3.UnitY));
        mesh.Shine = shine;
        Span<Vector3> ring = stackalloc Vector3[4];
        float wide = Math.Max(isCarved ? carved : bold, board == null ? mesh.Hair / high : 0);
        bool isBlurred = board != null && (isAfar || high * wide < mesh.Hair);
        if (isBlurred) colour = Forge.Blurred(colour, board!.Value);
        foreach (var stroke in isBlurred ? Forge.Words(text, high) : Forge.Strokes(text, high, wide, isCarved || mesh.IsLush))
        {
            for (int i = 0; i < ring.Length; i++) ring[i] = middle + right * stroke[i].X + Vector3.UnitY * stroke[i].Y;
            mesh.Face(towards, colour, ring);
        }
        mesh.Shine = 0;
    }
}
