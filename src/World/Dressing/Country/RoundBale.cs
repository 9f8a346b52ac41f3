namespace Roadmirth.World;

/// A bale that lies on mown land, where nothing else hides its foot.
static class RoundBale
{
    const float radius = .7f, half = .62f, axis = .66f;
    static readonly Vector3 hay = Hex(0xC9AE63), end = Hex(0xDFC67F), shade = Hex(0x7C6936);

    public static void Build(MeshBuilder b, int sides) => b.Tube(new(-half, axis, 0), new(half, axis, 0), radius, radius, sides, hay, true, 0, end);

    /// Weak computers show no shadows of such low things from a few steps away, and it would float above its field. So it lies in a dark litter of hay.
    public static void BuildShaded(MeshBuilder b, int sides)
    {
        Build(b, sides);
        b.LitAs = Vector3.UnitY;
        b.Tube(new(0, -.15f, 0), new(0, .24f, 0), 1.15f, .6f, 6, shade, caps: false);
        b.LitAs = null;
    }
}
