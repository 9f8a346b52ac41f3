namespace Roadmirth.Models;

public sealed partial class SoftArms
{
    sealed partial class Builder
    {
        static readonly Vector3 blood = new(1, .86f, .84f);
        const int around = 20; // corners of a palm: each finger grows out of eight of them, two of which it shares with each neighbour

        /// Fair skin in full sun would burn out before a dark dashboard, and turn yellow.
        readonly Vector3 skin = skin * Vector3.Lerp(Vector3.One, new(.82f, .785f, .83f), skin.X);

        /// Redder where blood shows through, from 0 to 1, and where it lies in its own shade.
        Vector3 Bare(float red, float shaded) => skin * Vector3.Lerp(Vector3.One, blood, red) * Vector3.Lerp(Vector3.One, new(.70f, .52f, .48f), shaded);

        /// Forearm, palm and fingers are one skin.
        void Hand()
        {
            (float Z, float Wide, float High, float Low, float Flat, float Knuckles)[] cuts =
                [(-.090f, .0370f, .0335f, .0335f, 0, 0), (-.056f, .0325f, .0279f, .0279f, 0, 0), (-.034f, .0300f, .0245f, .0245f, 0, 0), (-.015f, .0285f, .0215f, .0215f, 0, 0),
                 (.010f, .0300f, .0188f, .0194f, .2f, 0), (.034f, .0365f, .0165f, .0200f, .6f, .0008f), (.058f, .0410f, .0150f, .0185f, .9f, .0022f), (.074f, .0422f, .0145f, .0160f, 1, .0038f),
                 (.086f, .0418f, .0152f, .0130f, 1, .0056f), (.104f, .0402f, .0100f, .0100f, 1, .0030f)];
            drawn = places.Count;
            foreach (var (z, wide, high, low, flat, knuckles) in cuts)
                for (int i = 0; i < around; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / around);
                    bool isTop = i < around / 2, isSide = i % 10 == 0;
                    int column = isTop ? 9 - i : i - 11, slot = i == 0 ? 3 : i == 10 ? 0 : Math.Min(3, column / 2);
                    bool isBetween = !isSide && column % 2 == 0;
                    var digit = Fingers.All[Finger(slot)];
                    float x = float.Lerp(cos, isSide ? cos : (column - 4) * .242f, flat), round = 2 + 1.4f * flat;
                    float y = isSide ? 0 : MathF.Pow(1 - MathF.Pow(MathF.Abs(x), round), 1 / round) * (isTop ? high : -low) + (isBetween ? -knuckles : knuckles * .5f) * (isTop ? 1 : -.5f);
                    float slant = flat * Math.Clamp((z - .04f) / .045f, 0, 1);
                    var at = new Vector3(x * wide, y + slant * digit.Root.Y, wrist + z + slant * (digit.Root.Z - .0855f));
                    if (z < .07f) Follow(1, at.Z);
                    else Hold(1, Bone.Hand, Of(slot, 0), Soft(at.Z - wrist, digit.Root.Z, .017f));
                    float red = isTop && !isBetween ? MathF.Exp(-MathF.Pow((z - .086f) / .012f, 2)) : 0;
                    float shaded = (isBetween ? 170 * knuckles * (isTop ? 1 : .6f) : 0) + (z < -.05f ? 1.1f : isTop ? 0 : .35f); // most of all below the cuff
                    Add(at, Bare(red, Math.Min(shaded, 1.2f)) * (isTop || isSide ? 1 : .93f), 0);
                }
            Skin(around, cuts.Length);
            int last = places.Count - around, webs = places.Count;
            for (int between = 1; between < 4; between++)
            {
                Hold(1, Of(between - 1, 0), Of(between, 0), .5f);
                Add((places[last + 9 - between * 2] + places[last + 11 + between * 2]) / 2 + new Vector3(0, 0, .001f), Bare(0, 1) * .75f, 0);
            }
            for (int slot = 0; slot < 4; slot++)
            {
                int left = slot * 2;
                Grow(slot, [slot == 3 ? last : webs + slot, last + 7 - left, last + 8 - left, last + 9 - left, slot == 0 ? last + 10 : webs + slot - 1, last + 11 + left, last + 12 + left, last + 13 + left]);
            }
            Thumb();
        }

        /// From the left, on either hand.
        int Finger(int slot) => side > 0 ? slot : 3 - slot;
        Bone Of(int slot, int joint) => Bone.Fingers + Finger(slot) * Fingers.Joints + joint;

        /// Out of the palm, from eight of its corners.
        void Grow(int slot, ReadOnlySpan<int> from)
        {
            const int sides = 8;
            var digit = Fingers.All[Finger(slot)];
            float r = digit.Thick, first = digit.First, second = first + digit.Second, end = second + digit.Third;
            drawn = places.Count;
            (float Z, float Wide, float High, float Red)[] cuts = [(.019f, 1.00f, 1.02f, 0), (first - .009f, .96f, .96f, 0), (first, 1.04f, 1.10f, .8f), (first + .009f, .95f, .93f, .1f), (second - .006f, .92f, .90f, 0), (second, .95f, .93f, .5f),
                (second + .007f, .91f, .87f, .4f), (end - .007f, .85f, .78f, .7f), (end - .002f, .58f, .50f, .8f), (end, 0, 0, .8f)];
            foreach (var (z, wide, high, red) in cuts)
            {
                if (z < (first + second) / 2) Hold(sides, Of(slot, 0), Of(slot, 1), Soft(z, first, .010f));
                else Hold(sides, Of(slot, 1), Of(slot, 2), Soft(z, second, .007f));
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                    Add(On(digit.Root) + new Vector3(cos * r * wide, sin * r * high, z), Bare(red, .95f * cos * cos) * (sin < -.3f ? .86f : 1), 0);
                }
            }
            for (int i = 0; i < sides; i++)
            {
                int next = (i + 1) % sides;
                Face(from[i], from[next], drawn + i);
                Face(from[next], drawn + next, drawn + i);
            }
            Skin(sides, cuts.Length);
            Nail(Of(slot, 2), Matrix4x4.CreateTranslation(On(digit.Root) + new Vector3(0, 0, end - .0155f)), r * .97f, .0064f, .0115f);
        }

        /// A place on the hand, on the arm's drawing.
        Vector3 On(Vector3 place) => new(place.X * side, place.Y, place.Z + wrist);

        /// Its ball lies in the palm.
        void Thumb()
        {
            const int sides = 9;
            const float first = Fingers.ThumbFirst, end = first + Fingers.ThumbSecond;
            var turn = Fingers.ThumbDrawn;
            if (side < 0) turn = new(turn.X, -turn.Y, -turn.Z, turn.W);
            Vector3 across = Vector3.Transform(Vector3.UnitX, turn), up = Vector3.Transform(Vector3.UnitY, turn), along = Vector3.Transform(Vector3.UnitZ, turn), root = On(Fingers.ThumbRoot);
            drawn = places.Count;
            foreach (var (at, r) in new[] { (new Vector3(-.008f, -.007f, .000f), .0100f), (new(-.017f, -.0095f, .013f), .0155f), (new(-.027f, -.0125f, .029f), .0168f) }) Cut(On(at), r, 0, -1);
            foreach (var (z, r, red) in new[] { (0f, .0146f, .2f), (.010f, .0126f, 0), (.022f, .0117f, 0), (first, .0126f, .8f), (first + .010f, .0121f, .3f), (end - .009f, .0108f, .5f), (end - .003f, .0072f, .7f), (end, 0, .7f) }) Cut(root + along * z, r, red, z);
            Skin(sides, 11);
            var nail = root + along * (end - .0185f);
            Nail(Bone.Thumb + 1, new(across.X, across.Y, across.Z, 0, up.X, up.Y, up.Z, 0, along.X, along.Y, along.Z, 0, nail.X, nail.Y, nail.Z, 1), .0117f, .0076f, .0145f);

            void Cut(Vector3 middle, float r, float red, float z)
            {
                if (z < first / 2) Hold(sides, Bone.Hand, Bone.Thumb, z < 0 ? 0 : Soft(z, 0, .011f));
                else Hold(sides, Bone.Thumb, Bone.Thumb + 1, Soft(z, first, .009f));
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                    Add(middle + across * (cos * r) + up * (sin * r * .86f), Bare(red, .5f * Math.Max(0, -sin)), 0);
                }
            }
        }

        /// From its root onwards, bowed a little over a finger that is so thick.
        void Nail(Bone bone, in Matrix4x4 place, float thick, float half, float length)
        {
            Vector3 colour = Vector3.Lerp(skin, new(1, .80f, .76f), .4f), tip = Vector3.Lerp(skin, new(1, .92f, .87f), .5f);
            int first = places.Count;
            Hold(12, bone, bone, 0);
            for (int k = 0; k < 4; k++)
                for (int j = -1; j <= 1; j++)
                    Add(Vector3.Transform(new(j * half * (k is 0 or 3 ? .8f : 1), thick - .0027f * j * j - .22f * Along(k) - (k == 3 ? .0010f : 0), Along(k)), place), k < 3 ? colour : tip, 0);
            for (int k = 0; k < 3; k++)
                for (int j = 0; j < 2; j++)
                {
                    int a = first + k * 3 + j;
                    Face(a, a + 3, a + 1);
                    Face(a + 1, a + 3, a + 4);
                }

            float Along(int k) => length * (k < 2 ? k * .4f : k == 2 ? .85f : 1);
        }
    }
}
