namespace Roadmirth.Engine;

/// A mesh of one object alone that changes while it is looked at: a cable, a cord, a tarp. It hangs on a model's body, is made
/// of one of its slots, and so as dirty, wet and polished as that. Whoever changes it tells its bounds: it is left out by them.
public sealed class LiveMesh(Slot slot, Mesh mesh)
{
    public Slot Slot => slot;
    public Mesh Mesh => mesh;
    public bool IsShown { get; set; } = true;
    public bool CastsShadow { get; init; }
    /// Some camera drew it. Written by whoever draws.
    public bool IsSeen { private get; set; }

    /// Whether one did since somebody last asked.
    public bool WasSeen()
    {
        bool was = IsSeen;
        IsSeen = false;
        return was;
    }
}

/// Whether somebody looks at a thing that moves for the sake of its looks. Mirrors show theirs only in every few pictures, so
/// what they see counts for a while.
public struct Sighting
{
    const int patience = 12;
    int left;

    /// Once a frame, with what the last pictures showed.
    public bool Goes(bool isSeen)
    {
        left = isSeen ? patience : Math.Max(0, left - 1);
        return left > 0;
    }
}
