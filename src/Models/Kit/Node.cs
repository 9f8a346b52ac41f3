namespace Roadmirth.Models;

/// One corner of a triangle while a model is being built. Share: how much of its slot's colour it takes. Spot: where on the model's picture it lies.
public record struct Corner(Vector3 At, Vector3 Normal, Vector3 Tone, float Share, float Open = 1, Vector2 Spot = default);

/// One stiff piece while a model is being built. Moving ones turn around an axis through the pivot, or slide along it.
public sealed class Node(string name)
{
    public string Name => name;
    public Vector3 Pivot { get; init; }
    public Vector3 Axis { get; init; } = Vector3.UnitX;
    public float Least { get; init; }
    public float Most { get; init; }
    public bool Slides { get; init; }
    /// The part it hangs on. Pieces with a parent stay pieces however far away they are.
    public string? Parent { get; init; }
    /// Comes and goes, or slides out: its shade isn't baked into the rest.
    public bool Loose { get; init; }
    public bool StartsHidden { get; init; }
    /// The same piece on the other side.
    public Node? Twin { get; init; }
    /// A wheel: its meshes belong to all vehicles that have this kind.
    public string? Wheel { get; init; }

    public SortedDictionary<Slot, List<Corner>> Skins { get; } = [];
    /// Corners of shapes big enough to shade others.
    public List<Vector3> Large { get; } = [];

    public List<Corner> Skin(Slot slot)
    {
        if (!Skins.TryGetValue(slot, out var skin)) Skins[slot] = skin = [];
        return skin;
    }
}
