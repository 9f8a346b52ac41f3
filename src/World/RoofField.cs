namespace Roadmirth.World;

/// Asked for each corner of a road, so that it stays dry below a roof.
sealed class RoofField
{
    const float cell = 32;
    readonly Dictionary<(int, int), List<Shelter>> cells = [];

    public RoofField(IEnumerable<Roof> roofs)
    {
        foreach (var roof in roofs)
        {
            if (Shelters.Of(roof, Matrix4x4.Identity) is not { } shelter) continue;
            float reach = roof.Half.Length();
            var (low, high) = (Cell(roof.Middle - new Vector3(reach)), Cell(roof.Middle + new Vector3(reach)));
            for (int x = low.X; x <= high.X; x++)
                for (int z = low.Z; z <= high.Z; z++)
                {
                    if (!cells.TryGetValue((x, z), out var here)) cells[(x, z)] = here = [];
                    here.Add(shelter);
                }
        }
    }

    static (int X, int Z) Cell(Vector3 at) => ((int)MathF.Floor(at.X / cell), (int)MathF.Floor(at.Z / cell));

    public bool Covers(Vector3 at) => cells.TryGetValue(Cell(at), out var here) && Shelters.Cover(here, at);
}
