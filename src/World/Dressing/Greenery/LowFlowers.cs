namespace Roadmirth.World;

/// Flowers that bloom just above the grass. Strong computers show near ones with petals, stalks and leaves.
static class LowFlowers
{
    public delegate void Head(MeshBuilder b, Vector3 top, float wide, Random dice);

    enum Detail { Petals, Cups, Stalks, Specks }

    const int stalks = 13;

    /// Far: their colour from afar.
    public static Prop Patch(string name, uint colour, int seed, Head head, uint? far = null)
    {
        return Plants.Flowers(name, (15, b => Grow(b, Detail.Petals)), (20, b => Grow(b, Detail.Cups)), (40, b => Grow(b, Detail.Stalks)), (60, b => Grow(b, Detail.Specks))) with { LushLevels = 1 };

        void Grow(MeshBuilder b, Detail detail)
        {
            Plants.Tufts(b, 5, 1, .36f, 1.3f, 0x84985C, seed);
            var (dice, heads) = (new Random(seed), new Random(seed));
            for (int i = 0; i < stalks; i++)
            {
                var foot = Foot(i, seed, dice);
                float high = .27f + .25f * dice.NextSingle(), size = dice.NextSingle();
                var top = foot * 1.06f + Vector3.UnitY * high;
                if (detail == Detail.Petals)
                {
                    b.Share = 1;
                    Stalk(b, foot, top, i);
                    b.Share = 0;
                    head(b, top, .060f + .022f * size, heads);
                }
                else if (detail == Detail.Cups)
                {
                    b.Share = 0;
                    Plants.Stalk(b, foot, top, i * 2.4f, Hex(0x7E9A54));
                    Cup(b, top, .062f + .022f * size, Hex(colour));
                }
                else
                {
                    b.Share = 0;
                    if (detail == Detail.Stalks) Plants.Stalk(b, foot, top, i * 2.4f, Hex(0x7E9A54));
                    Speck(b, top, .064f + .022f * size, Hex(far ?? colour));
                }
            }
        }
    }

    /// In families of three or four, with some that stand alone.
    static Vector3 Foot(int number, int seed, Random dice)
    {
        int family = number / 4;
        float turn = family * 2.4f + seed, away = family == 3 ? 1.3f : .25f + .36f * family, loose = number % 4 == 3 ? 1.1f : .46f;
        return new(MathF.Cos(turn) * away + loose * (dice.NextSingle() - .5f), 0, MathF.Sin(turn) * away + loose * (dice.NextSingle() - .5f));
    }

    static void Stalk(MeshBuilder b, Vector3 foot, Vector3 top, int number)
    {
        Vector3 thin = new(.008f, 0, .008f), green = Hex(0x7E9A54), middle = Vector3.Lerp(foot, top, .3f), tip = Vector3.Lerp(foot, top, .7f);
        var (sin, cos) = MathF.SinCos(number * 2.4f);
        b.Blade(foot - thin, foot + thin, top, Plants.Root, green);
        b.Blade(middle + new Vector3(sin, 0, -cos) * .022f, middle - new Vector3(sin, 0, -cos) * .022f, tip + new Vector3(cos, 0, sin) * .13f, Plants.Root, green * 1.1f);
    }

    /// It leans to one side, so that it fills as much of the picture as what it is farther away: a single triangle, which in headlights must not glare out of the grass.
    static void Cup(MeshBuilder b, Vector3 at, float wide, Vector3 bloom)
    {
        var (heart, shade) = (at + Vector3.UnitY * wide * .1f, bloom * .55f); // else those before a walker's feet would be scraps of paper
        Vector3[] rim = [at + new Vector3(-wide, wide * .4f, 0), at + new Vector3(0, wide * -.3f, -wide), at + new Vector3(wide, wide * .4f, 0), at + new Vector3(0, wide * 1.1f, wide)];
        for (int k = 0; k < 4; k++) b.Blade(rim[k], rim[(k + 1) % 4], heart, k % 2 == 0 ? bloom : bloom * .88f, shade);
    }

    static void Speck(MeshBuilder b, Vector3 at, float wide, Vector3 bloom) =>
        b.Blade(at + new Vector3(-wide, wide, -wide), at + new Vector3(wide, wide, wide), at + new Vector3(wide, -wide, -wide), bloom, bloom);
}
