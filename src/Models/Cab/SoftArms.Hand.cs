namespace Roadmirth.Models;

public sealed partial class SoftArms
{
    sealed partial class Builder
    {
        static readonly Vector3 leather = Palette.Rgb(0xC29360), thread = Palette.Rgb(0x6E4A30);
        const int around = 20; // corners of a palm: each finger grows out of eight of them, two of which it shares with each neighbour

        /// Forearm, palm and fingers are one skin, in a driver's glove: bare fingertips looked like strangers on the wheel.
        void Hand()
        {
            (float Z, float Wide, float High, float Low, float Flat, float Knuckles)[] cuts =
                [(-.090f, .0370f, .0335f, .0335f, 0, 0), (-.045f, .0310f, .0260f, .0260f, 0, 0), (-.015f, .0285f, .0215f, .0215f, 0, 0), (-.006f, .0288f, .0205f, .0208f, .05f, 0),
                 (-.0058f, .0312f, .0229f, .0232f, .05f, 0), (.010f, .0312f, .0198f, .0202f, .2f, 0),
                 (.034f, .0365f, .0165f, .0200f, .6f, 0), (.058f, .0410f, .0150f, .0185f, .9f, .0012f), (.074f, .0422f, .0145f, .0160f, 1, .0032f), (.086f, .0418f, .0152f, .0130f, 1, .0056f), (.104f, .0402f, .0100f, .0100f, 1, .0030f)];
            const float glove = -.0059f; // where it begins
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
                    float y = isSide ? 0 : MathF.Pow(1 - MathF.Pow(MathF.Abs(x), round), 1 / round) * (isTop ? high : -low) + (isBetween ? -knuckles : knuckles * .3f) * (isTop ? 1 : -.5f);
                    float slant = flat * Math.Clamp((z - .04f) / .045f, 0, 1);
                    var at = new Vector3(x * wide, y + slant * digit.Root.Y, wrist + z + slant * (digit.Root.Z - .0855f));
                    if (z < .07f) Follow(1, at.Z);
                    else Hold(1, Bone.Hand, Of(slot, 0), Soft(at.Z - wrist, digit.Root.Z, .017f));
                    float dark = isBetween ? 95 * knuckles * (isTop ? 1 : .6f) : 0;
                    Add(at, (z < glove ? skin : leather) * (1 - dark) * (isTop || isSide ? 1 : .93f), 0);
                }
            Skin(around, cuts.Length);
            int last = places.Count - around, back = drawn + 5 * around, webs = places.Count;
            for (int between = 1; between < 4; between++)
            {
                Hold(1, Of(between - 1, 0), Of(between, 0), .5f);
                Add((places[last + 9 - between * 2] + places[last + 11 + between * 2]) / 2 + new Vector3(0, 0, .001f), leather * .45f, 0);
            }
            for (int slot = 0; slot < 4; slot++)
            {
                int left = slot * 2;
                Grow(slot, [slot == 3 ? last : webs + slot, last + 7 - left, last + 8 - left, last + 9 - left, slot == 0 ? last + 10 : webs + slot - 1, last + 11 + left, last + 12 + left, last + 13 + left]);
            }
            Stitch(back);
            Thumb();
        }

        /// Three seams on the back of the glove, between the knuckles. From: the first of its corners.
        void Stitch(int from)
        {
            const float half = .0008f, above = .0009f;
            foreach (int column in (ReadOnlySpan<int>)[3, 5, 7])
                for (int cut = 0; cut < 3; cut++)
                    foreach (float t in (ReadOnlySpan<float>)[.25f, .75f])
                    {
                        Vector3 a = places[from + cut * around + column], b = places[from + (cut + 1) * around + column];
                        int first = places.Count;
                        Hold(4, Bone.Hand, Bone.Hand, 0);
                        foreach (var (along, x) in new[] { (t, -half), (t + .3f, -half), (t, half), (t + .3f, half) }) Add(Vector3.Lerp(a, b, along) + new Vector3(x, above, 0), thread, 0);
                        Face(first, first + 1, first + 2);
                        Face(first + 2, first + 1, first + 3);
                    }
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
            (float Z, float Wide, float High)[] cuts = [(.019f, 1.05f, 1.07f), (first - .009f, 1.00f, 1.00f), (first, 1.06f, 1.12f), (first + .009f, .99f, .97f), (second - .006f, .96f, .94f), (second, .99f, .97f),
                (second + .007f, .95f, .91f), (end - .007f, .89f, .82f), (end - .002f, .62f, .55f), (end, 0, 0)];
            foreach (var (z, wide, high) in cuts)
            {
                if (z < (first + second) / 2) Hold(sides, Of(slot, 0), Of(slot, 1), Soft(z, first, .010f));
                else Hold(sides, Of(slot, 1), Of(slot, 2), Soft(z, second, .007f));
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                    Add(On(digit.Root) + new Vector3(cos * r * wide, sin * r * high, z), leather * (1 - .38f * cos * cos) * (sin < -.3f ? .94f : 1), 0);
                }
            }
            for (int i = 0; i < sides; i++)
            {
                int next = (i + 1) % sides;
                Face(from[i], from[next], drawn + i);
                Face(from[next], drawn + next, drawn + i);
            }
            Skin(sides, cuts.Length);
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
            foreach (var (at, r) in new[] { (new Vector3(-.008f, -.007f, .000f), .0100f), (new(-.017f, -.0095f, .013f), .0155f), (new(-.027f, -.0125f, .029f), .0168f) }) Cut(On(at), r, -1);
            foreach (var (z, r) in new[] { (0f, .0150f), (.010f, .0136f), (.022f, .0124f), (first, .0132f), (first + .010f, .0126f), (end - .009f, .0114f), (end - .003f, .0078f), (end, 0) }) Cut(root + along * z, r, z);
            Skin(sides, 11);

            void Cut(Vector3 middle, float r, float z)
            {
                if (z < first / 2) Hold(sides, Bone.Hand, Bone.Thumb, z < 0 ? 0 : Soft(z, 0, .011f));
                else Hold(sides, Bone.Thumb, Bone.Thumb + 1, Soft(z, first, .009f));
                for (int i = 0; i < sides; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                    Add(middle + across * (cos * r) + up * (sin * r * .86f), leather * (sin < -.3f ? .92f : 1), 0);
                }
            }
        }
    }
}
