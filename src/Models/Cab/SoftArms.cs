namespace Roadmirth.Models;

/// Both arms of the driver as he sees them, of one skin: elbows, wrists and knuckles bend without a seam. The shirt takes the
/// view's first paint.
public sealed partial class SoftArms
{
    /// The forearm has two: one goes with the elbow, the other turns with the hand.
    public enum Bone { Upper, Fore, Turned, Hand, Thumb, Fingers = Thumb + 2 }
    public const int Bones = (int)Bone.Fingers + Fingers.Count * Fingers.Joints;

    const float elbow = Driver.Upper, wrist = elbow + Driver.Lower;

    /// Corners that follow the same two bones.
    readonly record struct Ring(int First, int Count, Bone A, Bone B, float Share);
    readonly record struct Corner(Vector3 At, Vector3 Normal, Vector3 Colour, float Share, float Open);

    sealed class Arm
    {
        public required Ring[] Rings { get; init; }
        public required Corner[] Corners { get; init; }
        public required uint[] Triangles { get; init; }
    }

    readonly Arm[] arms;
    readonly Vertex[] vertices;
    readonly uint[] triangles;
    readonly Mesh mesh;
    readonly Matrix4x4[] shown = new Matrix4x4[Bones * 2];

    public SoftArms(uint skin)
    {
        arms = [new Builder(-1, Palette.Rgb(skin)).Build(), new Builder(1, Palette.Rgb(skin)).Build()];
        uint first = (uint)arms[0].Corners.Length;
        vertices = new Vertex[arms[0].Corners.Length + arms[1].Corners.Length];
        triangles = [.. arms[0].Triangles, .. arms[1].Triangles.Select(corner => corner + first)];
        mesh = new(vertices, triangles);
        var reach = new Vector3(1.2f);
        Model = new()
        {
            Name = "driver's arms", Joints = [new("body", Vector3.Zero, Vector3.UnitY)], Min = -reach, Max = reach, Levels = [new(60, [new(0, Slot.Paint, mesh)])],
            Finishes = new Dictionary<Slot, Finish> { [Slot.Paint] = new(Palette.Rgb(0x3F6C7A), .05f) },
        };
    }

    public Model Model { get; }

    /// Where the bones are, first those of the left arm, each from the arm's own drawing: straight ahead, its shoulder at zero.
    public void Show(ReadOnlySpan<Matrix4x4> bones)
    {
        if (bones.SequenceEqual(shown)) return;
        bones.CopyTo(shown);
        for (int side = 0; side < 2; side++)
        {
            var own = bones.Slice(side * Bones, Bones);
            var corners = arms[side].Corners;
            float twist = Twist(own[(int)Bone.Fore], own[(int)Bone.Turned]);
            foreach (ref readonly var ring in arms[side].Rings.AsSpan())
            {
                var place = ring.Share == 0 ? own[(int)ring.A] : ring.B == Bone.Turned ? Matrix4x4.CreateRotationZ(twist * ring.Share) * own[(int)ring.A]
                    : Matrix4x4.Lerp(own[(int)ring.A], own[(int)ring.B], ring.Share);
                for (int i = ring.First; i < ring.First + ring.Count; i++)
                {
                    ref readonly var corner = ref corners[i];
                    vertices[side * arms[0].Corners.Length + i] = new(Vector3.Transform(corner.At, place), Vector3.Normalize(Vector3.TransformNormal(corner.Normal, place)), corner.Open, corner.Colour, corner.Share);
                }
            }
        }
        mesh.Change(vertices, triangles, (-Model.Max, Model.Max));
    }

    /// How far a hand has turned its forearm, in radians. It can be half a turn, where a plain blend would pinch the arm to a thread.
    static float Twist(in Matrix4x4 fore, in Matrix4x4 turned)
    {
        var back = new Vector3(turned.M21, turned.M22, turned.M23);
        return MathF.Atan2(-Vector3.Dot(back, new(fore.M11, fore.M12, fore.M13)), Vector3.Dot(back, new(fore.M21, fore.M22, fore.M23)));
    }
}
