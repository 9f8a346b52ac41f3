/*
 * Makes the props for tall flowers and grasses, one clump of stalks each. A field gives Clump its
 * numbers and a Bloom, which draws the head of a single stalk; Clump wraps these in three levels
 * of detail, each built by its local Grow. Grow sets tufts and stalks, then calls the Bloom at
 * each stalk's top. The isFine flag goes all the way down: the nearest level uses the shapes in
 * Blossoms, the others a few blades in like colours.
 */
namespace Roadmirth.World;

/// Flowers and grasses that stand as high as a man's hip: clumps of them are seen from a cab. Their leaves take the colour of their ground.
static class TallFlowers
{
    /// <summary>
    /// Heads that run down the stalk, such as spires, have a high above 0; flat ones have 0 and
    /// ignore it. High must stay below .72 of tall, the shortest stalk, or the stalk would end
    /// under the ground: lupins have .68 and use .46.
    /// </summary>
    public static readonly Prop
        Lupins = Clump("lupins", 9, .95f, .46f, (b, top, high, dice, isFine) => Spire(b, top, high, .085f, Hex(dice.Next(4) == 0 ? 0xDE9CC6u : 0xA686D6u), Hex(0x8468B4), isFine)),
        Fireweed = Clump("fireweed", 9, 1.15f, .50f, (b, top, high, dice, isFine) => Spire(b, top, high, .075f, Hex(dice.Next(3) == 0 ? 0xDFA4C4u : 0xC878AAu), Hex(0x94588A), isFine)),
        Lavender = Clump("lavender", 13, .62f, .26f, (b, top, high, dice, isFine) => Spire(b, top, high, .050f, Hex(0x9C84E0), Hex(0x6C58B4), isFine)),
        Marguerites = Clump("marguerites", 20, .66f, 0, (b, top, _, dice, isFine) => Disc(b, top, .085f, Hex(0xFBF6E8), Hex(0xEDB52C), dice, isFine)),
        Cornflowers = Clump("cornflowers", 20, .66f, 0, (b, top, _, dice, isFine) => Disc(b, top, .085f, Hex(0x8098E4), Hex(0x5654A0), dice, isFine)),
        Coneflowers = Clump("coneflowers", 14, 1.05f, 0, (b, top, _, dice, isFine) => Disc(b, top, .135f, Hex(0xF7BC2C), Hex(0x5C3824), dice, isFine)),
        TallPoppies = Clump("tall poppies", 18, .68f, 0, (b, top, _, dice, isFine) => Cup(b, top, .115f, Hex(0xE8452A), dice, isFine)),
        Primroses = Clump("primroses", 26, .46f, 0, (b, top, _, dice, isFine) => Disc(b, top, .115f, Hex(dice.Next(3) == 0 ? 0xF4A8C0u : 0xFDEFF0u), Hex(0xF2C53C), dice, isFine)),
        Paintbrush = Clump("paintbrush", 13, .56f, .22f, (b, top, high, dice, isFine) => Spire(b, top, high, .075f, Hex(dice.Next(3) == 0 ? 0xF58A4Au : 0xE8563Au), Hex(0xA83A34), isFine)),
        Plumes = Clump("feather grass", 22, 1.10f, .50f, (b, top, high, dice, isFine) => Plume(b, top, high, Hex(0xCDB468), dice, isFine), 0xB09A56);

    /// <summary>
    /// Must stay below the fields: static initializers run in the order of the text, and above them
    /// this list would be filled with nulls.
    /// </summary>
    public static IReadOnlyList<Prop> All { get; } = [Lupins, Fireweed, Lavender, Marguerites, Cornflowers, Coneflowers, TallPoppies, Primroses, Paintbrush, Plumes];

    /// <summary>
    /// The dice are shared by the whole clump, so a bloom must draw equally often whether isFine or
    /// not. Otherwise later stalks would change height and colour between the first two levels.
    /// </summary>
    delegate void Bloom(MeshBuilder b, Vector3 top, float high, Random dice, bool isFine);

    /// High: so far down its stalk each one blooms.
    static Prop Clump(string name, int stalks, float tall, float high, Bloom bloom, uint green = 0x6C8A48)
    {
        return Plants.Flowers(name, (8, b => Grow(b, true)), (18, b => Grow(b, false)), (46, b => Grow(b, false, 2))) with { IsLush = true };

        void Grow(MeshBuilder b, bool isFine, int every = 1)
        {
            // A fixed seed for each level gives the first two the same stalks. It counts the
            // name's letters, so a longer or shorter name changes the clump's look.
            var dice = new Random(stalks + name.Length);
            // The division is of whole numbers: 5 tufts, or 2 where every is 2.
            Plants.Tufts(b, isFine ? 7 : 5 / every, isFine ? 2 : 1, tall * .52f, .95f, 0x6E8E4A, 3);
            b.Share = 0;
            Vector3 stalk = Hex(green), thin = new(.010f, 0, .010f);
            for (int i = 0; i < stalks; i += every)
            {
                // Turns of 2.4 radians, near the golden angle, and the square root spread the feet
                // evenly over a disc: of nine stalks the first is .20 from the middle, the last
                // .92.
                float turn = i * 2.4f, away = .95f * MathF.Sqrt((i + .4f) / stalks);
                // Stalks lean outwards by 12 percent and reach .72 to 1.06 of tall.
                Vector3 foot = new(MathF.Cos(turn) * away, 0, MathF.Sin(turn) * away), top = foot * 1.12f + Vector3.UnitY * tall * (.72f + .34f * dice.NextSingle());
                if (isFine) b.Blade(foot - thin, foot + thin, top, Plants.Root, stalk);
                else Plants.Stalk(b, foot, top - Vector3.UnitY * high, turn, stalk, .03f);
                bloom(b, top, high, dice, isFine);
            }
        }
    }

    static void Spire(MeshBuilder b, Vector3 top, float high, float wide, Vector3 colour, Vector3 young, bool isFine)
    {
        // From farther off two upright blades at right angles stand for the spire, so that it has
        // breadth from each side.
        if (isFine) Blossoms.Spire(b, top, high, wide, colour, young);
        else foreach (var aside in (ReadOnlySpan<Vector3>)[new(wide, 0, wide * .3f), new(-wide * .3f, 0, wide)])
            b.Blade(top - Vector3.UnitY * high - aside, top - Vector3.UnitY * high + aside, top, colour, Vector3.Lerp(colour, young, .5f));
    }

    static void Disc(MeshBuilder b, Vector3 top, float wide, Vector3 petals, Vector3 heart, Random dice, bool isFine)
    {
        // Drawn before the choice, so that both forms look the same way and use up the same dice.
        var up = Blossoms.Looks(dice, 1.3f);
        if (isFine) Blossoms.Daisy(b, top, up, wide * 1.06f, 10, petals, heart);
        else Ring(b, top, up, wide, 3, petals, petals * .84f);
    }

    static void Cup(MeshBuilder b, Vector3 top, float wide, Vector3 petals, Random dice, bool isFine)
    {
        var up = Blossoms.Looks(dice, 1);
        // The ring's middle is lowered by as much as its rim rises, so the rim lies level with top
        // and the darker heart sits .6 of wide below it.
        if (isFine) Blossoms.Bowl(b, top, up, wide, 4, petals, Hex(0x2E2028));
        else Ring(b, top - up * wide * .6f, up, wide, 3, petals, petals * .55f, wide * .6f);
    }

    static void Ring(MeshBuilder b, Vector3 middle, Vector3 up, float wide, int sides, Vector3 rim, Vector3 heart, float rise = 0)
    {
        // Two directions across up, for the rim to run along. Up must have length 1 and not lie
        // along X, where the cross product would be zero and have no direction.
        Vector3 u = Vector3.Normalize(Vector3.Cross(up, Vector3.UnitX)), v = Vector3.Cross(up, u);
        for (int i = 0; i < sides; i++) b.Blade(At(i), At(i + 1), middle, rim * (i % 2 == 0 ? 1 : .90f), heart);

        Vector3 At(int i) => middle + (u * MathF.Cos(i * MathF.Tau / sides) + v * MathF.Sin(i * MathF.Tau / sides)) * wide + up * rise;
    }

    /// Seed heads bow to one side.
    static void Plume(MeshBuilder b, Vector3 top, float high, Vector3 colour, Random dice, bool isFine)
    {
        float turn = dice.NextSingle() * MathF.Tau, wide = isFine ? .028f : .045f;
        // Aside is at right angles to bow, so the blades show their breadth to the side they bow
        // to. Middle is the widest place, .45 of the way down the head.
        Vector3 bow = new(MathF.Cos(turn) * .20f, 0, MathF.Sin(turn) * .20f), aside = new(-MathF.Sin(turn) * wide, 0, MathF.Cos(turn) * wide), middle = top - Vector3.UnitY * high * .45f;
        b.Blade(middle - aside, middle + aside, top - Vector3.UnitY * high, colour, colour * .72f);
        // Shares its lower edge with the blade before; move one alone and the head comes apart.
        // Only the tip bows, by .20, so the stalk still meets the head's foot.
        b.Blade(middle - aside, middle + aside, top + bow, colour * .96f, colour * 1.06f);
    }
}
