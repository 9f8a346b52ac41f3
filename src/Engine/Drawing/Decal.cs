namespace Roadmirth.Engine;

/// A soft patch that lies on the ground around its object: a pool of light below a far lamp, a stain, the shadow of
/// something small. Size in metres along the object's x and z axes.
public sealed class Decal(float width, float length) : Component
{
    public float Width => width;
    public float Length => length;
    /// As seen, not linear.
    public Vector3 Colour { get; set; }
    /// 0 to 1; lights may be stronger.
    public float Strength { get; set; } = .5f;
    /// Adds light to what lies below instead of covering it.
    public bool IsLight { get; set; }
    /// Fades out towards this distance.
    public float Reach { get; set; } = 180;
    public uint Views { get; set; } = 1;

    protected override void OnEnabled() => Game.Stage.Decals.Add(this);
    protected override void OnDisabled() => Game.Stage.Decals.Remove(this);
}
