namespace Roadmirth.Engine.Desktop;

/// One view of the world in one frame, the player's, a shadow map's or a mirror's, and everything that it shows.
sealed class Sight
{
    /// Relative to the frame's origin, as all places here.
    public Vector3 Eye { get; set; }
    public Matrix4x4 View { get; set { field = value; Frustum = new(value); } }
    public Frustum Frustum { get; private set; }
    /// Shares a bit with the things that it shows.
    public uint Sees { get; set; } = 1;
    public bool IsShadow { get; set; }
    /// Makes everything count as that much farther away, for its levels of detail.
    public float Farther { get; set; } = 1;
    /// Things end here, and nothing smaller than this share of its distance is shown.
    public float Until { get; set; } = 1200;

    public List<ChunkCall> Chunks { get; } = [];
    /// One list for each scenery, in the stage's order.
    public List<PropCalls> Props { get; } = [];
    public Buckets<Part> Parts { get; } = new();

    public void Clear()
    {
        Chunks.Clear();
        Parts.Clear();
        foreach (var props in Props)
        {
            props.Standing.Clear();
            props.Small.Clear();
        }
    }
}

/// A piece of scenery to be drawn. Missing: see Placed.
readonly record struct ChunkCall(int Scenery, Ground Ground, Mesh Mesh, bool IsLamped, float Missing, float Distance);

/// What stands around in one scenery, grass and flowers apart.
sealed class PropCalls
{
    public Buckets<Placed> Standing { get; } = new();
    public Buckets<Placed> Small { get; } = new();
}
