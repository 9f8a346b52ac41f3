namespace Roadmirth.Models;

public sealed partial class SoftArms
{
    /// Builds an arm that points straight ahead, its shoulder at zero: a sleeve with a rolled cuff, a bare hand, and on the left
    /// wrist a watch. Side: −1 for the left arm, 1 for the right one.
    sealed partial class Builder(int side, Vector3 skin)
    {
        static readonly Vector3 strap = Palette.Rgb(0x5A3A28), steel = Palette.Rgb(0xC4C8CE), face = Palette.Rgb(0x1E2A33), hands = Palette.Rgb(0xF2E8D0);

        readonly List<Ring> rings = [];
        readonly List<Vector3> places = [], normals = [];
        readonly List<(Vector3 Colour, float Share)> looks = [];
        readonly List<uint> triangles = [];

        public Arm Build()
        {
            Sleeve();
            Cuff();
            Hand();
            if (side < 0) Watch();
            return new()
            {
                Rings = [.. rings], Triangles = [.. triangles],
                Corners = [.. places.Select((at, i) => Lit(at, Vector3.Normalize(normals[i]), looks[i]))],
            };

            // what faces the dashboard gets little of the windows' light
            static Corner Lit(Vector3 at, Vector3 normal, (Vector3 Colour, float Share) look) => new(at, normal, look.Colour, look.Share, .60f + .14f * normal.Y);
        }

        int drawn; // where the last loft began

        /// It lies in folds, most of them at the elbow and before the cuff.
        void Sleeve()
        {
            const int sides = 16;
            (float Z, float R)[] girth = [(-.045f, 0), (-.035f, .042f), (-.005f, .0675f), (.06f, .0675f), (.15f, .060f), (.235f, .0555f), (.335f, .0545f), (.395f, .0520f), (.445f, .0485f), (.497f, .0435f)];
            float[] cuts = [-.045f, -.035f, -.005f, .06f, .13f, .19f, .235f, .257f, .272f, .287f, .302f, .317f, .332f, .347f, .362f, .377f, .392f, .407f, .422f, .437f, .452f, .467f, .482f, .497f];
            drawn = places.Count;
            foreach (float z in cuts)
            {
                Follow(sides, z);
                int next = Math.Max(1, Array.FindIndex(girth, cut => cut.Z >= z));
                var (a, b) = (girth[next - 1], girth[next]);
                float r = float.Lerp(a.R, b.R, (z - a.Z) / (b.Z - a.Z));
                float creased = .16f + MathF.Exp(-MathF.Pow((z - .315f) / .055f, 2)) + 1.1f * MathF.Exp(-MathF.Pow((z - .462f) / .032f, 2));
                for (int i = 0; i < sides; i++)
                {
                    float around = (i + .5f) * MathF.Tau / sides, fold = creased * MathF.Sin(z * 135 + 1.9f * MathF.Sin(around + side) + MathF.Cos(2 * around));
                    Add(new Vector3(MathF.Cos(around), MathF.Sin(around) * 1.02f, 0) * (r * (1 + .055f * fold)) + new Vector3(0, 0, z), Vector3.One * (.86f + .17f * fold), 1);
                }
            }
            Skin(sides, cuts.Length);
        }

        /// Rolled up twice, with the paler side of the cloth outside.
        void Cuff()
        {
            const int sides = 16;
            const float dyed = .86f;
            (float Z, float Wide, float High, float Light)[] cuts =
                [(.485f, .0420f, .0420f, .45f), (.487f, .0500f, .0487f, .80f), (.490f, .0514f, .0501f, 1), (.505f, .0500f, .0485f, 1), (.5085f, .0478f, .0463f, .55f),
                 (.5110f, .0494f, .0479f, .90f), (.5140f, .0506f, .0491f, 1), (.5300f, .0490f, .0474f, 1), (.5345f, .0470f, .0454f, 1), (.5350f, .0325f, .0300f, .40f)];
            drawn = places.Count;
            foreach (var (z, wide, high, light) in cuts)
            {
                Follow(sides, z);
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / sides);
                    Add(new(cos * wide, sin * high, z), Vector3.One * light, dyed);
                }
            }
            Skin(sides, cuts.Length);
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
                : z < turnsTo ? (Bone.Fore, Bone.Turned, (z - turnsFrom) / (turnsTo - turnsFrom)) : (Bone.Turned, Bone.Hand, Soft(z, wrist, .018f));
            Hold(count, a, b, share);
        }

        void Hold(int count, Bone a, Bone b, float share) => rings.Add(new(places.Count, count, share >= 1 ? b : a, b, share >= 1 ? 0 : share));
        static float Soft(float z, float joint, float soft) => Ease.Smooth(Math.Clamp((z - joint) / soft * .5f + .5f, 0, 1));

        /// Turned a little to the thumb, where he reads it with his hands on the wheel.
        void Watch()
        {
            const int sides = 12;
            var turned = Matrix4x4.CreateRotationZ(-.62f);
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
            Disc(steel, (.0165f, .024f), (.0175f, .0315f), (.0145f, .0335f));
            Disc(face, (.0145f, .0332f), (.0001f, .0334f));
            Hand(.0021f, .0078f, 2.2f);
            Hand(.0015f, .0112f, .4f);

            Vector3 On(float x, float y, float z) => Vector3.Transform(new(x, y, 0), turned) + new Vector3(0, 0, wrist - .034f + z);

            void Disc(Vector3 colour, params ReadOnlySpan<(float R, float Y)> cuts)
            {
                const int edges = 20;
                drawn = places.Count;
                foreach (var (r, y) in cuts)
                {
                    Hold(edges, Bone.Turned, Bone.Hand, 0);
                    for (int i = 0; i < edges; i++)
                    {
                        var (sin, cos) = MathF.SinCos(-i * MathF.Tau / edges);
                        Add(On(cos * r, y, sin * r), colour, 0);
                    }
                }
                Skin(edges, cuts.Length);
            }

            void Hand(float wide, float length, float angle)
            {
                var (sin, cos) = MathF.SinCos(angle);
                int first = places.Count;
                Hold(3, Bone.Turned, Bone.Hand, 0);
                Add(On(-cos * wide, .0340f, sin * wide), hands, 0);
                Add(On(sin * length, .0340f, cos * length), hands, 0);
                Add(On(cos * wide, .0340f, -sin * wide), hands, 0);
                Face(first, first + 1, first + 2);
            }
        }
    }
}
