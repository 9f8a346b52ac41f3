namespace Roadmirth.World;

/// What is written on buildings. Weak computers show pictures of it.
sealed class WallNames(Func<bool, MeshBuilder> mesh)
{
    readonly MeshBuilder round = mesh(true), afar = mesh(false);
    readonly List<Plate> words = [];
    float lowest = float.MaxValue;

    public Matrix4x4 Pose { get; set => field = round.Pose = afar.Pose = value; } = Matrix4x4.Identity;

    /// Board: the colour behind it, so that one sees from afar that something is written there.
    public void Write(string text, Vector3 middle, Vector3 towards, float high, Vector3 colour, float most = float.MaxValue, float shine = .92f, Vector3? board = null)
    {
        Letters.Write(round, text, middle, towards, high, colour, most, shine);
        high = Letters.Fit(text, high, most);
        words.Add(Writing.Name(text, Vector3.Transform(middle, Pose), Vector3.TransformNormal(towards, Pose), high, colour) with { Shines = shine > 0 ? 1 : 0, Until = Writing.Legible * high });
        if (board == null) return;
        Letters.Write(afar, text, middle, towards, high, colour, shine: shine, board: board, isAfar: true);
        lowest = Math.Min(lowest, high);
    }

    /// The buildings, from near to far, and their names. A yard's buildings are one piece, which begins long before the wall with the name.
    public void Add(Pieces pieces, MeshBuilder[] levels, float[] until)
    {
        pieces.Add(Engine.Ground.Solid, levels, until, shadow: true);
        float read = Writing.Legible * lowest;
        var bands = afar.IsEmpty ? null : afar.ToMesh();
        if (!round.IsEmpty && pieces.Add(Engine.Ground.Solid, [round.ToMesh(), bands, null, bands], [until[0], float.MaxValue, read, float.MaxValue]) is { } chunk) (chunk.LushLevels, chunk.Slowly) = (2, 5);
        pieces.Plates.AddRange(words.Select(one => one with { Until = Math.Min(one.Until, read) }));
    }
}
