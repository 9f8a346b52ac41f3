namespace Roadmirth.Game.Vehicle;

/// A block that cables don't run through, in the space of whoever has it.
public readonly record struct CableKeepOutBox(Vector3 center, Vector3 size)
{
    const int axes = 3;

    /// Whatever lies in it goes out by the nearest side.
    public bool PushOut(ref Vector3 point, float margin)
    {
        Vector3 half = size * .5f + new Vector3(margin), local = point - center, depth = half - Vector3.Abs(local);
        if (depth.X <= 0 || depth.Y <= 0 || depth.Z <= 0) return false;
        int axis = depth.X < depth.Y && depth.X < depth.Z ? 0 : depth.Y < depth.Z ? 1 : 2;
        for (int i = 0; i < axes; i++) if (i == axis) point[i] = center[i] + (local[i] < 0 ? -half[i] : half[i]);
        return true;
    }
}

/// Where a truck's cables go on a trailer. They arrive along each socket's direction.
public sealed class TrailerCableSockets : Component
{
    public Socket? emergency { get; init; }
    public Socket? service { get; init; }
    public Socket? electrical { get; init; }
    public bool HasAny => (emergency ?? service ?? electrical) != null;
    public IReadOnlyList<CableKeepOutBox> keepOut { get; init; } = [];

    public Socket? Get(TrailerCables.CableKind kind) => kind switch
    {
        TrailerCables.CableKind.Service => service,
        TrailerCables.CableKind.Electrical => electrical,
        _ => emergency,
    };
}
