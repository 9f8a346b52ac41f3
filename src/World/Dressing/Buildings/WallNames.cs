namespace Roadmirth.World;

/// What is written on buildings. Only strong computers draw round letters.
sealed class WallNames(Func<bool, MeshBuilder> mesh)
{
    /// So many times as far away as letters are high, a weak computer's pixels are as wide as their strokes: they would be garbled, each picture another way.
    const float legible = 105;
    readonly MeshBuilder plain = mesh(false), round = mesh(true), afar = mesh(false);
    float lowest = float.MaxValue;

    public Matrix4x4 Pose { set => plain.Pose = round.Pose = afar.Pose = value; }

    /// Board: the colour behind it, so that one sees from afar that something is written there.
    public void Write(string text, Vector3 middle, Vector3 towards, float high, Vector3 colour, float most = float.MaxValue, float shine = .92f, Vector3? board = null)
    {
        foreach (var each in (ReadOnlySpan<MeshBuilder>)[plain, round]) Letters.Write(each, text, middle, towards, high, colour, most, shine);
        if (board == null) return;
        Letters.Write(afar, text, middle, towards, high, colour, most, shine, board: board, isAfar: true);
        lowest = Math.Min(lowest, high * Math.Min(1, most / Forge.Width(text.ToUpperInvariant(), high)));
    }

    /// The buildings, from near to far, and their names. A yard's buildings are one piece, which begins long before the wall with the name.
    public void Add(Pieces pieces, MeshBuilder[] levels, float[] until)
    {
        pieces.Add(Engine.Ground.Solid, levels, until, shadow: true);
        if (!plain.IsEmpty && pieces.Add(Engine.Ground.Solid, [round, plain, afar], [until[0], Math.Min(until[0], legible * lowest), float.MaxValue]) is { } chunk) (chunk.LushLevels, chunk.Slowly) = (1, 5);
    }
}
