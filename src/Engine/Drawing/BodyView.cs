namespace Roadmirth.Engine;

/// Which two bones carry a corner, the share of the second (of 255), and which of the body's colours it takes (0: its own).
public readonly record struct Hold(byte Bone, byte Other, byte Share, byte Colour);

/// A mesh that bends with bones. A face takes its light from its last corner, so the others may be shared.
public sealed record SoftMesh(Mesh Mesh, Hold[] Holds)
{
    /// Light runs from corner to corner instead.
    public bool IsSmooth { get; init; }

    /// Where each bone's flesh reaches lowest in the resting body.
    (byte Bone, Vector3 At)[] Soles => field ??= [.. Holds.Zip(Mesh.Vertices, static (hold, corner) => (hold.Bone, At: corner.Position)).GroupBy(static one => one.Bone).Select(static flesh => flesh.MinBy(static one => one.At.Y))];

    /// The ground that it covers as it stands, sits or lies now, seen from its object.
    public (Vector2 Min, Vector2 Max) Footprint(ReadOnlySpan<Matrix4x4> bones)
    {
        const float flesh = .08f;
        float low = Mesh.Max.Y * .3f;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var (bone, sole) in Soles)
        {
            var at = Vector3.Transform(sole, bones[bone]);
            if (at.Y < low) (min, max) = (Vector2.Min(min, new(at.X, at.Z)), Vector2.Max(max, new(at.X, at.Z)));
        }
        return min.X > max.X ? default : (min - new Vector2(flesh), max + new Vector2(flesh));
    }
}

/// Shows an animal or a person at its object's place.
public sealed class BodyView(SoftMesh[] levels, float[] reaches, int bones) : Component
{
    public const int ColourSlots = 8;

    public SoftMesh[] Levels => levels;
    /// Up to which distance each level is shown.
    public float[] Reaches => reaches;
    /// From the resting body to where each bone is now, seen from the object.
    public Matrix4x4[] Bones { get; } = [.. Enumerable.Repeat(Matrix4x4.Identity, bones)];
    public Vector3[] Colours { get; } = [.. Enumerable.Repeat(Vector3.One, ColourSlots)];
    /// From the lamps around that never move, 0 to 1: scenery has the same baked in.
    public float LampLight { get; set; }
    public bool CastsShadow { get; set; } = true;
    /// Away from the ground that it stands on, as its object's parent sees it.
    public Vector3 Ground { get; set; } = Vector3.UnitY;
    /// Something else holds it: the ground below keeps its light.
    public bool IsCarried { get; init; }
    /// In the driver's cab: drawn with it, and lit through its windows.
    public bool IsInside { get; set; }
    public uint Views { get; set; } = 1;
    /// Which level was drawn in the last frame, −1 for none: far bodies need no small motions. Written by whoever draws.
    public int Shown { get; set; } = -1;

    protected override void OnEnabled() => Game.Stage.Bodies.Add(this);
    protected override void OnDisabled() => Game.Stage.Bodies.Remove(this);
}
