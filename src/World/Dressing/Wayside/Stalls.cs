/*
 * Makes market stall props and sets them up with light and keeper. Build gives each prop a Fine
 * mesh for near and a Plain one for farther off; both stand on the same Roof, so the shape holds
 * when they change over. Goods decide the counter: a colour fills crates, null lays out fish. Open
 * is what places a stall in the world.
 */
namespace Roadmirth.World;

/// Market stalls with striped roofs. Bulbs burn below their rims.
static class Stalls
{
    static readonly (uint Roof, uint Goods)[] looks = [(0xD8473A, 0xF2C230), (0x3F8F8C, 0xE8642A), (0xE9B83C, 0xC8503A), (0x4E7F8C, 0xB7D06A)];
    static readonly Vector3 wood = Hex(0xA87C50), white = Hex(0xF4EEE0);

    /// <summary>
    /// Static fields are set in the order they are written, so looks, wood and white must stay
    /// above this and Fish; moved below, looks would still be null and the colours black.
    /// </summary>
    public static readonly Prop[] All = [.. looks.Select((look, i) => Build($"stall {i}", look.Roof, look.Goods))];
    /// The night's catch on ice.
    public static readonly Prop Fish = Build("fish stall", 0x2F6E9A, null);

    /// With its keeper behind it.
    public static void Open(Pieces pieces, Prop stall, Vector3 at, double heading)
    {
        const float mass = 160, behind = 1.1f;
        // The front of the stall, +z in its mesh, turned to the heading. The glow goes before it
        // and the keeper behind, facing the same way across the counter.
        var way = Vector3.Transform(Vector3.UnitZ, Actor.Facing(heading));
        pieces.PutLoose(stall, at, heading, mass: mass);
        pieces.Halos.Add(new(at + way * .6f + Vector3.UnitY * 2.1f, 1.3f, 1.3f, new(1, .74f, .42f), .9f, true) { Lamp = LampGroup.Wall });
        Folk.Put(pieces, "Idling", at - way * behind, heading);
    }

    /// <summary>
    /// Without goods the far mesh still needs a colour for its counter, a pale one like the ice.
    /// </summary>
    static Prop Build(string name, uint roof, uint? goods) => new(name, [Fine(Hex(roof), goods), Plain(Hex(roof), goods ?? 0xD8E6EC)], [48, 140], Shadow: true) { LushLevels = 1 };

    static Mesh Plain(Vector3 roof, uint goods)
    {
        const int stripes = 6;
        var b = new MeshBuilder { Unevenness = .03f };
        b.Box(new(0, .5f, .35f), new(2.8f, 1, .7f), wood);
        b.Box(new(0, 1.02f, .35f), new(2.9f, .06f, .8f), wood * 1.15f);
        // Five flat slanted patches stand for the crates, goods and white in turn, each .53 wide
        // with .02 between them.
        for (int i = 0; i < 5; i++) b.Face(Vector3.UnitY + Vector3.UnitZ * .5f, i % 2 == 0 ? Hex(goods) : white, new(-1.37f + i * .55f, 1.07f, .7f), new(-.84f + i * .55f, 1.07f, .7f), new(-.84f + i * .55f, 1.25f, 0), new(-1.37f + i * .55f, 1.25f, 0));
        Roof(b, roof, stripes);
        for (int i = 0; i < stripes; i++)
        {
            float left = -1.65f + i * 3.3f / stripes, right = left + 3.3f / stripes;
            b.Face(Vector3.UnitZ, i % 2 == 0 ? roof : white, new(left, 2.25f, 1.15f), new(right, 2.25f, 1.15f), new((left + right) / 2, 2.05f, 1.17f));
        }
        return b.ToMesh();
    }

    /// <summary>
    /// Stripes divide the same 3.3 m whatever their number, so both levels are equally wide. The
    /// number must match the one used for the rim, or its colours would not continue the roof's.
    /// </summary>
    static void Roof(MeshBuilder b, Vector3 roof, int stripes)
    {
        // The roof falls towards the front, so the front posts are shorter: at z = .75 it is 2.34
        // high over a post of 2.33.
        foreach (int x in (ReadOnlySpan<int>)[-1, 1])
            foreach (int z in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(x * 1.42f, 0, z * .75f), new(x * 1.42f, z > 0 ? 2.33f : 2.62f, z * .75f), .045f, .045f, 4, white, false);
        for (int i = 0; i < stripes; i++)
        {
            float left = -1.65f + i * 3.3f / stripes, right = left + 3.3f / stripes;
            var colour = i % 2 == 0 ? roof : white;
            b.Face(Vector3.UnitY, colour, new(left, 2.25f, 1.15f), new(left, 2.7f, -.95f), new(right, 2.7f, -.95f), new(right, 2.25f, 1.15f));
            // The underside is a face of its own, darker and .01 lower, so that the two do not
            // fight for the same depth.
            b.Face(-Vector3.UnitY, colour * .7f, new(left, 2.24f, 1.15f), new(right, 2.24f, 1.15f), new(right, 2.69f, -.95f), new(left, 2.69f, -.95f));
        }
    }

    /// Crates that lean towards whoever buys, below a scalloped rim.
    static Mesh Fine(Vector3 roof, uint? goods)
    {
        const int stripes = 9;
        const float wide = 3.3f / stripes;
        var b = new MeshBuilder { Unevenness = .03f };
        Roof(b, roof, stripes);
        for (int i = 0; i < stripes; i++)
        {
            float left = -1.65f + i * wide;
            // The rim is seen from both sides, so it is drawn twice, darker towards the keeper.
            foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                b.Face(Vector3.UnitZ * face, (i % 2 == 0 ? roof : white) * (face > 0 ? 1 : .7f), new(left, 2.25f, 1.16f), new(left + wide, 2.25f, 1.16f), new(left + wide, 2.08f, 1.17f), new(left + wide / 2, 1.99f, 1.17f), new(left, 2.08f, 1.17f));
        }
        b.Fabric = Fabric.Boards;
        b.Box(new(0, .44f, .3f), new(2.8f, .88f, .66f), wood);
        // Fabric holds for what follows, so it is reset before the cloth.
        b.Fabric = Fabric.None;
        // The counter's front is at .63; the cloth at .65 and its white hem at .66 each stand
        // clear of what they cover.
        b.Face(Vector3.UnitZ, roof * .9f, new(-1.42f, .34f, .65f), new(1.42f, .34f, .65f), new(1.42f, .92f, .65f), new(-1.42f, .92f, .65f)); // a cloth
        b.Face(Vector3.UnitZ, white, new(-1.42f, .34f, .66f), new(1.42f, .34f, .66f), new(1.42f, .42f, .66f), new(-1.42f, .42f, .66f));
        if (goods is { } colour) Crates(b, colour);
        else Catch(b);
        b.Shine = .95f;
        // Six bulbs from -1.35 to 1.35, each second one .05 lower, as if on a slack string.
        for (int i = 0; i < 6; i++) b.Box(new(-1.35f + .54f * i, 2.02f - .05f * (i % 2), .98f), new(.09f, .12f, .09f), Landmarks.Lit, true);
        b.Shine = 0;
        return b.ToMesh();
    }

    /// On the counter, which rises from the front to the back.
    static Vector3 On(float x, float deep, float up) => new(x, .94f + .42f * deep + up, .74f - .8f * deep);

    /// <summary>
    /// Places come from On, where deep 0 is the counter's front, .94 high at z = .74, and deep 1
    /// its back, 1.36 high at z = -.06. What is laid out with it follows the slope.
    /// </summary>
    static void Crates(MeshBuilder b, uint goods)
    {
        // The stall's own goods come first and last, so they frame the row.
        uint[] kinds = [goods, 0xC8402F, 0x8FA04A, 0xE58B35, goods];
        for (int i = 0; i < kinds.Length; i++)
        {
            float x = -1.12f + .56f * i;
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(Vector3.UnitY, wood * 1.2f, On(x + s * .26f, 0, .14f), On(x + s * .26f, 1, .14f), On(x + s * .22f, 1, .14f), On(x + s * .22f, 0, .14f));
            b.Face(new(0, .4f, 1), wood * 1.1f, On(x - .26f, 0, -.04f), On(x + .26f, 0, -.04f), On(x + .26f, 0, .14f), On(x - .26f, 0, .14f));
            // A dark floor below the fruit, so that the gaps between them look deep.
            b.Face(Vector3.UnitY + Vector3.UnitZ * .5f, Hex(kinds[i]) * .55f, On(x - .24f, 0, .06f), On(x + .24f, 0, .06f), On(x + .24f, 1, .06f), On(x - .24f, 1, .06f));
            // Twelve fruits, three across and four deep: k = 7 lies in the middle column at a
            // depth of .12 + .25 * 2 = .62.
            for (int k = 0; k < 12; k++)
                b.Puff(On(x + (k % 3 - 1) * .145f, .12f + .25f * (k / 3), .12f), new(.088f), Hex(kinds[i]) * (.92f + .16f * Noise.Dice(i, k, 31)), Hex(kinds[i]) * .6f, 0, k, faces: 8);
        }
    }

    static void Catch(MeshBuilder b)
    {
        uint[] kinds = [0xB9C9D2, 0xE58A78, 0x8FA6B4, 0xE9B7A0];
        b.Face(Vector3.UnitY + Vector3.UnitZ * .5f, Hex(0xDCEBF0), On(-1.4f, 0, .08f), On(1.4f, 0, .08f), On(1.4f, 1, .08f), On(-1.4f, 1, .08f));
        b.Face(new(0, .2f, 1), white, On(-1.4f, 0, -.04f), On(1.4f, 0, -.04f), On(1.4f, 0, .12f), On(-1.4f, 0, .12f));
        for (int i = 0; i < 20; i++)
        {
            // Two rows of ten, the second farther back.
            float x = -1.24f + .275f * (i % 10), deep = i < 10 ? .28f : .74f, half = .15f + .04f * Noise.Dice(i, 2, 31);
            // Whole-number division makes groups of three or four alike: 0 to 3 take the first
            // kind, 4 to 6 the second, 7 to 9 the third, 10 to 13 the fourth, and from 14 it
            // starts over.
            var coat = Hex(kinds[i * 3 / 10 % kinds.Length]);
            b.Puff(On(x, deep, .13f), new(.07f, .06f, half), coat * 1.1f, coat * .7f, 0, i, faces: 8);
            // The tail, a triangle that begins inside the body and widens towards the back.
            b.Face(Vector3.UnitY, coat * .9f, On(x, deep, .14f) - Vector3.UnitZ * half * .8f, On(x - .07f, deep, .17f) - Vector3.UnitZ * half * 1.5f, On(x + .07f, deep, .17f) - Vector3.UnitZ * half * 1.5f);
        }
        for (int i = 0; i < 3; i++) b.Puff(On(-.9f + .9f * i, .02f, .16f), new(.10f, .07f, .07f), Hex(0xF2D24A), Hex(0xB99A30), 0, i, faces: 8); // lemons
    }
}
