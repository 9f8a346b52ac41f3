namespace Roadmirth.Models;

public sealed partial class SoftArms
{
    /// Builds an arm that points straight ahead, its shoulder at zero: a sleeve with a rolled cuff, a hand, and on the left wrist a
    /// watch. Side: −1 for the left arm, 1 for the right one.
    sealed class Builder(int side, Vector3 skin)
    {
        /// What shows through the skin.
        static readonly Vector3 blood = new(1, .90f, .865f);
        static readonly Vector3 cuff = new(.90f, .92f, .92f), strap = Palette.Rgb(0x5A3A28), steel = Palette.Rgb(0xC4C8CE), face = Palette.Rgb(0x1E2A33), hands = Palette.Rgb(0xF2E8D0);

        readonly List<Ring> rings = [];
        readonly List<Vector3> places = [], normals = [];
        readonly List<(Vector3 Colour, float Share)> looks = [];
        readonly List<uint> triangles = [];

        public Arm Build()
        {
            Sleeve();
            Loft(cuff, 1, 12, 0, (.436f, .0440f, .0450f), (.439f, .0515f, .0520f), (.450f, .0525f, .0530f), (.461f, .0505f, .0510f), (.464f, .0520f, .0525f), (.476f, .0515f, .0520f), (.485f, .0495f, .0500f), (.487f, .0400f, .0400f));
            Loft(skin, 0, 12, 0, (.470f, .0420f, .0395f), (.510f, .0365f, .0335f), (.550f, .0310f, .0260f), (.580f, .0285f, .0215f), (.600f, .0290f, .0198f),
                (.622f, .0350f, .0185f), (.645f, .0405f, .0170f), (.668f, .0430f, .0150f), (.680f, .0415f, .0125f), (.688f, .034f, .0075f), (.689f, .033f, 0));
            float[] lengths = side < 0 ? [.058f, .072f, .077f, .070f] : [.070f, .077f, .072f, .058f];
            for (int i = 0; i < 4; i++) Finger((i - 1.5f) * .0208f, palm + lengths[i], .001f - MathF.Abs(i - 1.5f) * .0016f);
            Thumb();
            if (side < 0) Watch();
            return new()
            {
                Rings = [.. rings], Triangles = [.. triangles],
                Corners = [.. places.Select((at, i) => new Corner(at, Vector3.Normalize(normals[i]), looks[i].Colour, looks[i].Share))],
            };
        }

        int drawn; // where the last loft began

        /// It lies in folds, most of them at the elbow and before the cuff.
        void Sleeve()
        {
            const int sides = 12;
            (float Z, float R)[] girth = [(-.075f, .0265f), (-.055f, .053f), (-.01f, .0705f), (.06f, .0675f), (.15f, .060f), (.235f, .0555f), (.335f, .0545f), (.395f, .0510f), (.445f, .0470f)];
            float[] cuts = [-.075f, -.055f, -.01f, .06f, .11f, .15f, .19f, .22f, .24f, .257f, .272f, .287f, .302f, .317f, .332f, .347f, .362f, .377f, .392f, .407f, .422f, .437f, .445f];
            drawn = places.Count;
            foreach (float z in cuts)
            {
                Follow(sides, z);
                int next = Math.Max(1, Array.FindIndex(girth, cut => cut.Z >= z));
                var (a, b) = (girth[next - 1], girth[next]);
                float r = float.Lerp(a.R, b.R, (z - a.Z) / (b.Z - a.Z)), creased = .12f + MathF.Exp(-MathF.Pow((z - .315f) / .055f, 2)) + .7f * MathF.Exp(-MathF.Pow((z - .425f) / .025f, 2));
                for (int i = 0; i < sides; i++)
                {
                    float around = (i + .5f) * MathF.Tau / sides, fold = creased * MathF.Sin(z * 135 + 1.9f * MathF.Sin(around + side) + MathF.Cos(2 * around));
                    Add(new Vector3(MathF.Cos(around), MathF.Sin(around) * 1.02f, 0) * (r * (1 + .045f * fold)) + new Vector3(0, 0, z), Vector3.One * (.92f + .075f * fold), 1);
                }
            }
            Skin(sides, cuts.Length);
        }

        void Finger(float x, float end, float high)
        {
            const float r = .0104f;
            Loft(skin, 0, 7, x, (palm - .020f, r * .7f, r * .7f), (palm - .006f, r * 1.02f, r * 1.22f), (palm + .006f, r, r * 1.06f), (palm + .018f, r * .94f, r * .92f), (palm + .034f, r * .97f, r * .95f),
                (tips + .002f, r * 1.04f, r * 1.04f), (tips + .012f, r * .95f, r * .9f), (end - .008f, r * .95f, r * .88f), (end + .002f, r * .8f, r * .70f), (end + .007f, r * .4f, r * .35f), (end + .0085f, 0, 0));
            for (int i = drawn; i < places.Count; i++) places[i] += new Vector3(0, high, 0);
            Nail(Bone.Tips, new(x, high, end - .009f), r * .97f, .0066f, .011f);
        }

        /// From its root onwards, on a finger so thick. It bows a little over it. Turned: how far round, from the back of the hand.
        void Nail(Bone bone, Vector3 root, float thick, float half, float length, float turned = 0)
        {
            var round = Matrix4x4.CreateRotationZ(turned) * Matrix4x4.CreateTranslation(root);
            Vector3 colour = Vector3.Lerp(skin, new(1, .80f, .72f), .4f), tip = Vector3.Lerp(skin, new(1, .90f, .82f), .45f);
            int first = places.Count;
            Hold(12, bone, bone, 0);
            for (int k = 0; k < 4; k++)
                for (int j = -1; j <= 1; j++)
                    Add(Vector3.Transform(new(j * half * (k is 0 or 3 ? .8f : 1), thick - .0027f * j * j - (k == 3 ? .0016f : 0), length * (k < 2 ? k * .4f : k == 2 ? .85f : 1)), round), k < 2 ? colour : k == 2 ? Vector3.Lerp(colour, tip, .35f) : tip, 0);
            for (int k = 0; k < 3; k++)
                for (int j = 0; j < 2; j++)
                {
                    int a = first + k * 3 + j;
                    Face(a, a + 3, a + 1);
                    Face(a + 1, a + 3, a + 4);
                }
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
                    Add(new(x + cos * wide, sin * high, z), share == 0 ? colour * Living(z, cos, sin, x != 0) : colour, share);
                }
            }
            Skin(sides, cuts.Length);
        }

        /// Skin isn't all one colour: blood shows in knuckles and tips, joints have creases, between the fingers and in the palm it is dark.
        static Vector3 Living(float z, float aside, float up, bool isFinger)
        {
            float end = isFinger ? Math.Clamp((z - tips) / .02f, 0, 1) : 0, knuckle = up > 0 ? MathF.Exp(-MathF.Pow((z - palm) / .014f, 2)) + (isFinger ? .8f * MathF.Exp(-MathF.Pow((z - tips - .002f) / .006f, 2)) : 0) : 0;
            float dark = (isFinger ? .30f * aside * aside : 0) + (up < -.3f ? .12f : 0);
            return Vector3.Lerp(Vector3.One, blood, Math.Min(1, end * .7f + knuckle)) * (1 - dark);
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
                : z < tips - .014f ? (Bone.Hand, Bone.Fingers, Soft(z, palm, .026f)) : (Bone.Fingers, Bone.Tips, Soft(z, tips, .016f));
            Hold(count, a, b, share);
        }

        void Hold(int count, Bone a, Bone b, float share) => rings.Add(new(places.Count, count, share >= 1 ? b : a, b, share >= 1 ? 0 : share));
        static float Soft(float z, float joint, float soft) => Ease.Smooth(Math.Clamp((z - joint) / soft * .5f + .5f, 0, 1));

        void Thumb()
        {
            const int sides = 9;
            var root = new Vector3(-side * .030f, -.010f, wrist + .026f);
            (float Z, float R, float Red)[] cuts = [(-.018f, .0110f, 0), (-.005f, .0152f, 0), (.010f, .0152f, 0), (.021f, .0130f, .2f), (.031f, .0131f, 1), (.040f, .0120f, .3f), (.051f, .0118f, .3f), (.060f, .0098f, .6f), (.0655f, .0058f, .7f), (.0675f, 0, .7f)];
            drawn = places.Count;
            foreach (var (z, r, red) in cuts)
            {
                Hold(sides, Bone.Hand, Bone.Thumb, Soft(z, 0, .012f));
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                    Add(root + new Vector3(cos * r, sin * r * .88f, z), skin * Vector3.Lerp(Vector3.One, blood, red) * (sin < -.3f ? .9f : 1), 0);
                }
            }
            Skin(sides, cuts.Length);
            Nail(Bone.Thumb, root + new Vector3(0, 0, .046f), .0124f, .0078f, .0150f, side * 1.25f);
        }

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
                drawn = places.Count;
                foreach (var (r, y) in cuts)
                {
                    Hold(sides, Bone.Turned, Bone.Hand, 0);
                    for (int i = 0; i < sides; i++)
                    {
                        var (sin, cos) = MathF.SinCos(-i * MathF.Tau / sides);
                        Add(On(cos * r, y, sin * r), colour, 0);
                    }
                }
                Skin(sides, cuts.Length);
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
