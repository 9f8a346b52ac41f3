namespace Roadmirth.World;

/// Lines on a yard's floor. They lie there in patches, each as fine as its own distance wants: seen from the gate of a large yard, those at
/// its far end would break into dots.
sealed class ThinLines(Pieces pieces, YardLevel level, Vector3 floor, double lift)
{
    const float patch = 24;
    /// From afar they are so much broader, and fainter.
    const float broad = 3;
    readonly SortedDictionary<(int, int), (MeshBuilder Near, MeshBuilder Afar)> patches = [];

    /// Aside: from its middle to its rim.
    public void Add(Vector3 colour, Vector3 from, Vector3 to, Vector3 aside)
    {
        var middle = (from + to) / (2 * patch);
        var place = ((int)MathF.Floor(middle.X), (int)MathF.Floor(middle.Z));
        if (!patches.TryGetValue(place, out var lines)) patches[place] = lines = (pieces.Mesh(), pieces.Mesh());
        Draw(lines.Near, colour, aside);
        Draw(lines.Afar, Strokes.Faint(floor, colour, 1 / broad), aside * broad);

        void Draw(MeshBuilder mesh, Vector3 colour, Vector3 aside) => mesh.Face(Vector3.UnitY, colour, On(from - aside), On(to - aside), On(to + aside), On(from + aside));
        Vector3 On(Vector3 at) => level.On(at.X, at.Z, lift);
    }

    /// Fine ones up to the first distance, faint ones up to the other.
    public void Lay(Engine.Ground kind, float fine, float seen)
    {
        foreach (var (near, afar) in patches.Values) pieces.Add(kind, [near, afar], [fine, seen]);
    }
}
