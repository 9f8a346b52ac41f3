namespace Roadmirth.World;

/// What is written on buildings, twice: only strong computers draw round letters.
sealed class WallNames(Func<bool, MeshBuilder> mesh)
{
    readonly MeshBuilder plain = mesh(false), round = mesh(true);

    public Matrix4x4 Pose { set => plain.Pose = round.Pose = value; }

    public void Write(string text, Vector3 middle, Vector3 towards, float high, Vector3 colour, float most = float.MaxValue, float shine = .92f)
    {
        foreach (var each in (ReadOnlySpan<MeshBuilder>)[plain, round]) Letters.Write(each, text, middle, towards, high, colour, most, shine);
    }

    /// The buildings with their names, from near to far.
    public void Add(Pieces pieces, MeshBuilder[] levels, float[] until)
    {
        if (plain.IsEmpty)
        {
            pieces.Add(Engine.Ground.Solid, levels, until, shadow: true);
            return;
        }
        round.Copy(levels[0]);
        levels[0].Copy(plain);
        pieces.Add(Engine.Ground.Solid, [round, .. levels], [until[0], .. until], shadow: true)!.LushLevels = 1;
    }
}
