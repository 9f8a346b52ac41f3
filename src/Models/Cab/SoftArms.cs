namespace Roadmirth.Models;

/// Both arms of the driver as he sees them, of one skin: elbows, wrists and knuckles bend without a seam. The shirt takes the
/// view's first paint.
public sealed class SoftArms
{
    /// The forearm has two: one goes with the elbow, the other turns with the hand.
    public enum Bone { Upper, Fore, Turned, Hand, Fingers, Tips, Thumb }
    public const int Bones = 7;

    const float elbow = Driver.Upper, wrist = elbow + Driver.Lower, palm = wrist + Driver.Palm, tips = palm + Driver.Finger;
    static readonly Vector3 cuff = Palette.Rgb(0xE2ECEC), strap = Palette.Rgb(0x5A3A28), steel = Palette.Rgb(0xD8DCE0), face = Palette.Rgb(0x1E2A33);

    /// Corners that follow the same two bones.
    readonly record struct Ring(int First, int Count, Bone A, Bone B, float Share);
    readonly record struct Corner(Vector3 At, Vector3 Normal, Vector3 Colour, float Share);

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
                    vertices[side * arms[0].Corners.Length + i] = new(Vector3.Transform(corner.At, place), Vector3.Normalize(Vector3.TransformNormal(corner.Normal, place)), open, corner.Colour, corner.Share);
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

    const float open = .62f; // to the light from the windows

    // ---- How an arm is built ----

    /// Side: −1 for the left arm, 1 for the right one.
    sealed class Builder(int side, Vector3 skin)
    {
        readonly List<Ring> rings = [];
        readonly List<Vector3> places = [], normals = [];
        readonly List<(Vector3 Colour, float Share)> looks = [];
        readonly List<uint> triangles = [];

        public Arm Build()
        {
            Loft(Vector3.One, 1, 12, 0, (-.075f, .026f, .027f), (-.055f, .052f, .054f), (-.01f, .069f, .072f), (.06f, .066f, .069f), (.15f, .059f, .061f), (.235f, .054f, .057f),
                (.270f, .054f, .056f), (.295f, .0545f, .0555f), (.315f, .0548f, .055f), (.335f, .0535f, .054f), (.360f, .051f, .052f), (.395f, .048f, .049f));
            Loft(cuff, 1, 12, 0, (.374f, .046f, .047f), (.377f, .0545f, .0555f), (.400f, .0545f, .0555f), (.424f, .053f, .054f), (.427f, .043f, .044f));
            Loft(skin, 0, 12, 0, (.405f, .0455f, .0455f), (.455f, .043f, .041f), (.510f, .0365f, .0335f), (.550f, .0310f, .0260f), (.580f, .0285f, .0215f), (.600f, .0290f, .0198f),
                (.622f, .0350f, .0185f), (.645f, .0405f, .0170f), (.668f, .0430f, .0150f), (.680f, .0415f, .0125f), (.688f, .034f, .0075f), (.689f, .033f, 0));
            float[] lengths = side < 0 ? [.058f, .072f, .077f, .070f] : [.070f, .077f, .072f, .058f];
            for (int i = 0; i < 4; i++)
            {
                float r = .0104f, x = (i - 1.5f) * .0208f, end = palm + lengths[i], drop = MathF.Abs(i - 1.5f) * .0016f;
                Loft(skin * (i % 2 == 0 ? 1 : .96f), 0, 7, x, (palm - .014f, r * .8f, r * .75f), (palm - .002f, r, r * .95f), (palm + .012f, r * 1.05f, r), (palm + .028f, r, r * .95f),
                    (tips - .004f, r * 1.03f, r), (tips + .010f, r, r * .95f), (end - .008f, r * .96f, r * .9f), (end + .002f, r * .8f, r * .72f), (end + .007f, r * .4f, r * .35f), (end + .0085f, 0, 0));
                Drop(.001f - drop);
            }
            Thumb();
            if (side < 0) Watch();
            return new()
            {
                Rings = [.. rings], Triangles = [.. triangles],
                Corners = [.. places.Select((at, i) => new Corner(at, Vector3.Normalize(normals[i]), looks[i].Colour, looks[i].Share))],
            };
        }

        int drawn; // where the last loft began

        /// The last loft lies lower or higher.
        void Drop(float by)
        {
            for (int i = drawn; i < places.Count; i++) places[i] += new Vector3(0, by, 0);
        }

        void Loft(Vector3 colour, float share, int sides, float x, params ReadOnlySpan<(float Z, float Wide, float High)> cuts)
        {
            drawn = places.Count;
            foreach (var (z, wide, high) in cuts)
            {
                Follow(sides, z);
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / sides);
                    Add(new(x + cos * wide, sin * high, z), share == 0 && colour != cuff ? colour * Living(z, cos, sin, x != 0) : colour, share);
                }
            }
            Skin(sides, cuts.Length);
        }

        /// Skin isn't all one colour: blood shows in knuckles and tips, between the fingers and in the palm it is dark.
        static Vector3 Living(float z, float aside, float up, bool isFinger)
        {
            float end = isFinger ? Math.Clamp((z - tips) / .02f, 0, 1) : 0, knuckle = up > 0 ? MathF.Exp(-MathF.Pow((z - palm) / .014f, 2)) : 0;
            float dark = (isFinger ? .26f * aside * aside : 0) + (up < -.3f ? .10f : 0);
            return Vector3.Lerp(Vector3.One, new(1.02f, .86f, .80f), Math.Min(1, end + knuckle * .8f)) * (1 - dark);
        }

        void Add(Vector3 at, Vector3 colour, float share)
        {
            places.Add(at);
            normals.Add(default);
            looks.Add((colour, share));
        }

        void Skin(int sides, int cuts)
        {
            for (int cut = 0; cut + 1 < cuts; cut++)
                for (int i = 0; i < sides; i++)
                {
                    int a = drawn + cut * sides + i, b = drawn + cut * sides + (i + 1) % sides, c = a + sides, d = b + sides;
                    Face(a, b, c);
                    Face(b, d, c);
                }
        }

        void Face(int a, int b, int c)
        {
            triangles.AddRange([(uint)a, (uint)b, (uint)c]);
            var normal = Vector3.Cross(places[b] - places[a], places[c] - places[a]);
            foreach (int corner in (ReadOnlySpan<int>)[a, b, c]) normals[corner] += normal;
        }

        /// Which bones hold a ring at this distance from the shoulder.
        void Follow(int count, float z)
        {
            const float soft = .034f, turnsFrom = elbow + soft, turnsTo = wrist - .035f;
            var (a, b, share) = z < turnsFrom ? (Bone.Upper, Bone.Fore, Soft(z, elbow, soft))
                : z < turnsTo ? (Bone.Fore, Bone.Turned, (z - turnsFrom) / (turnsTo - turnsFrom))
                : z < palm - .02f ? (Bone.Turned, Bone.Hand, Soft(z, wrist, .018f))
                : z < tips - .014f ? (Bone.Hand, Bone.Fingers, Soft(z, palm, .012f)) : (Bone.Fingers, Bone.Tips, Soft(z, tips, .010f));
            Hold(count, a, b, share);
        }

        void Hold(int count, Bone a, Bone b, float share) => rings.Add(new(places.Count, count, share >= 1 ? b : a, b, share >= 1 ? 0 : share));
        static float Soft(float z, float joint, float soft) => Ease.Smooth(Math.Clamp((z - joint) / soft * .5f + .5f, 0, 1));

        void Thumb()
        {
            const int sides = 7;
            var root = new Vector3(-side * .030f, -.010f, wrist + .026f);
            (float, float)[] cuts = [(-.016f, .0105f), (-.004f, .0150f), (.010f, .0158f), (.030f, .0128f), (.050f, .0116f), (.060f, .0085f), (.064f, .0040f), (.0655f, 0)];
            drawn = places.Count;
            foreach (var (z, r) in cuts)
            {
                Hold(sides, Bone.Hand, Bone.Thumb, Soft(z, 0, .012f));
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                    Add(root + new Vector3(cos * r, sin * r * .92f, z), skin, 0);
                }
            }
            Skin(sides, cuts.Length);
        }

        void Watch()
        {
            const int sides = 12;
            drawn = places.Count;
            foreach (var (z, wide, high) in new[] { (-.047f, .029f, .025f), (-.045f, .0345f, .0295f), (-.023f, .0335f, .0275f), (-.021f, .028f, .023f) })
            {
                Hold(sides, Bone.Turned, Bone.Hand, 0);
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / sides);
                    Add(new(cos * wide, sin * high, wrist + z), strap, 0);
                }
            }
            Skin(sides, 4);
            Disc(steel, (.017f, .024f), (.017f, .032f), (.0145f, .034f));
            Disc(face, (.0145f, .0338f), (.0001f, .0341f));

            void Disc(Vector3 colour, params ReadOnlySpan<(float R, float Y)> cuts)
            {
                drawn = places.Count;
                foreach (var (r, y) in cuts)
                {
                    Hold(sides, Bone.Turned, Bone.Hand, 0);
                    for (int i = 0; i < sides; i++)
                    {
                        var (sin, cos) = MathF.SinCos(-i * MathF.Tau / sides);
                        Add(new(cos * r, y, wrist - .034f + sin * r), colour, 0);
                    }
                }
                Skin(sides, cuts.Length);
            }
        }
    }
}
