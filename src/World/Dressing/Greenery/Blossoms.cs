namespace Roadmirth.World;

/// Heads of flowers that one can tell from each other from a few steps away.
static class Blossoms
{
    /// Up, and a little aside: the more it nods, the farther.
    public static Vector3 Looks(Random dice, float nods) => Vector3.Normalize(new((dice.NextSingle() - .5f) * nods, 1, (dice.NextSingle() - .5f) * nods));

    /// Narrow petals with air between them, around a round heart.
    public static void Daisy(MeshBuilder b, Vector3 top, Vector3 up, float wide, int petals, Vector3 colour, Vector3 heart)
    {
        const int sides = 5;
        var ring = new Ring(top, up);
        for (int i = 0; i < petals; i++)
            b.Blade(ring.At((i - .36f) / petals, wide * (i % 2 == 0 ? 1 : .92f), wide * .26f), ring.At((i + .36f) / petals, wide, wide * .34f), top, colour * (i % 2 == 0 ? 1 : .92f), colour * .70f);
        for (int i = 0; i < sides; i++)
            b.Blade(ring.At(i / (float)sides, wide * .34f, wide * .12f), ring.At((i + 1f) / sides, wide * .34f, wide * .12f), top + up * wide * .36f, heart * .78f, heart * 1.08f);
    }

    /// A bowl of a few broad petals that lie over each other, dark where they meet.
    public static void Bowl(MeshBuilder b, Vector3 top, Vector3 up, float wide, int petals, Vector3 colour, Vector3 heart)
    {
        const int sides = 4;
        Vector3 foot = top - up * wide * .62f;
        var ring = new Ring(foot, up);
        for (int i = 0; i < petals; i++)
        {
            bool isInner = i % 2 == 0;
            float own = isInner ? .88f : 1.06f, reach = wide * (isInner ? .88f : 1), rise = wide * (isInner ? .74f : .56f);
            Vector3 left = ring.At((i - .56f) / petals, reach * .92f, rise), middle = ring.At(i / (float)petals, reach * 1.08f, rise * 1.12f), right = ring.At((i + .56f) / petals, reach * .92f, rise * .9f);
            b.Blade(left, middle, foot, colour * own, colour * .52f);
            b.Blade(middle, right, foot, colour * (own * .90f), colour * .46f);
        }
        for (int i = 0; i < sides; i++)
            b.Blade(ring.At(i / (float)sides, wide * .32f, wide * .36f), ring.At((i + 1f) / sides, wide * .32f, wide * .36f), foot + up * wide * .52f, heart, heart * 1.5f);
    }

    /// Bells that hang from one side of a stalk's upper end.
    public static void Bells(MeshBuilder b, Vector3 top, float wide, Vector3 colour, Random dice)
    {
        const int bells = 4, sides = 3;
        float turn = dice.NextSingle();
        for (int k = 0; k < bells; k++)
        {
            float angle = (turn + k * .38f) * MathF.Tau, size = wide * (1 - .14f * k);
            Vector3 aside = new(MathF.Cos(angle), 0, MathF.Sin(angle)), from = top + aside * size * .7f - Vector3.UnitY * wide * (3.3f - 1.25f * k), mouth = from + aside * size * .7f - Vector3.UnitY * size * 1.2f;
            var ring = new Ring(mouth, Vector3.Normalize(from - mouth));
            for (int i = 0; i < sides; i++) b.Blade(ring.At(i / (float)sides, size * .72f, 0), ring.At((i + 1f) / sides, size * .72f, 0), from, colour * (i == 0 ? 1.16f : .92f), colour * .70f);
        }
    }

    /// Florets in rings around a stalk's upper end, open and light below, still buds at its tip.
    public static void Spire(MeshBuilder b, Vector3 top, float high, float wide, Vector3 colour, Vector3 young)
    {
        const int rings = 7, florets = 5;
        for (int level = 0; level < rings; level++)
        {
            float k = level / (float)rings, own = wide * (1.12f - .92f * k * k), step = high / rings;
            var ring = new Ring(top - Vector3.UnitY * (high * (1 - k)), Vector3.UnitY);
            var tone = Vector3.Lerp(colour, young, k * k);
            for (int i = 0; i < florets; i++)
            {
                float at = (i + .5f * (level % 2)) / florets, light = (i + level) % 3 == 0 ? 1.24f : 1;
                b.Blade(ring.At(at - .12f, own * .86f, step * .95f), ring.At(at + .12f, own * .86f, step * .95f), ring.At(at, own * .34f, -step * .42f), tone * light, tone * .56f);
                b.Blade(ring.At(at - .12f, own * .86f, step * .95f), ring.At(at + .12f, own * .86f, step * .95f), ring.At(at, own * .18f, step * 1.55f), tone * (light * .94f), tone * .66f);
            }
        }
    }

    /// Places around a point that looks somewhere: which share of the way around, how far from it, how high above it.
    readonly struct Ring(Vector3 middle, Vector3 up)
    {
        readonly Vector3 aside = Vector3.Normalize(Vector3.Cross(up, Vector3.UnitX));

        public Vector3 At(float share, float away, float above)
        {
            var (sin, cos) = MathF.SinCos(share * MathF.Tau);
            return middle + (aside * cos + Vector3.Cross(up, aside) * sin) * away + up * above;
        }
    }
}
