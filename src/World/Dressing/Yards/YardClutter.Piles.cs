namespace Roadmirth.World;

/// What there is to pile up, and which yard has what.
static partial class YardClutter
{
    static readonly Vector3 wood = Hex(0xD9BA84), dark = Hex(0x8C6242);
    static readonly uint[] coats = [0xC8503A, 0x4E7F8C, 0xE6E0D2, 0xD9A441, 0x6B8A5A, 0x4A4F5C];

    static readonly Prop
        planks = Make("planks", b =>
        {
            for (int level = 0; level < 3; level++)
            {
                b.Box(new(0, .14f + level * .82f, 0), new(1.9f, .10f, 3.6f), dark);
                b.Box(new(0, .54f + level * .82f, 0), new(1.9f, .66f, 4.0f), wood);
            }
        }),
        pallets = Heap("pallets", 5, (b, i) => b.Box(new(.04f * (i % 2), .08f + i * .17f, .05f * (i % 3)), new(1.2f, .12f, 1.0f), wood * (.85f + .05f * i)),
            static afar =>
            {
                afar.Box(new(.02f, .36f, .05f), new(1.22f, .68f, 1.08f), wood * .72f);
                afar.Box(new(0, .76f, .05f), new(1.2f, .12f, 1.0f), wood * 1.05f);
            }),
        barrels = Heap("barrels", 3, (b, i) =>
        {
            var (x, z, c) = ((ReadOnlySpan<(float, float, uint)>)[(0, 0, 0x3F7F7C), (.7f, .1f, 0xC9543A), (.35f, .62f, 0x4F6F86)])[i];
            b.Tube(new(x, 0, z), new(x, .9f, z), .3f, .3f, 9, Hex(c));
            b.Tube(new(x, .42f, z), new(x, .48f, z), .32f, .32f, 9, Hex(c) * .8f, false);
        }),
        bark = Make("bark", b => b.Blob(new(0, 0, 0), new(2.6f, 1.7f, 2.2f), Hex(0x9A7350), Hex(0x7A583F), .12f, 4, true)),
        crates = Heap("crates", 3, (b, i) =>
        {
            var (at, size, light) = ((ReadOnlySpan<(Vector3, Vector3, float)>)[(new(0, .55f, 0), new(1.1f), 1), (new(1.25f, .45f, .1f), new(.95f, .9f, .9f), .9f), (new(.3f, 1.45f, 0), new(.8f, .7f, .8f), .95f)])[i];
            b.Box(at, size, wood * light);
        }),
        skip = Make("skip", b =>
        {
            b.Face(new(0, 0, 1), Hex(0xD9902F), new(-1.7f, .1f, .9f), new(1.7f, .1f, .9f), new(2.2f, 1.4f, 1.0f), new(-2.2f, 1.4f, 1.0f));
            b.Face(new(0, 0, -1), Hex(0xD9902F), new(-1.7f, .1f, -.9f), new(1.7f, .1f, -.9f), new(2.2f, 1.4f, -1.0f), new(-2.2f, 1.4f, -1.0f));
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(s, 0, 0), Hex(0xC27F28), new(s * 1.7f, .1f, -.9f), new(s * 1.7f, .1f, .9f), new(s * 2.2f, 1.4f, 1.0f), new(s * 2.2f, 1.4f, -1.0f));
            b.Face(Vector3.UnitY, Hex(0x6A5A4A), new(-2.0f, 1.15f, -.95f), new(2.0f, 1.15f, -.95f), new(2.0f, 1.15f, .95f), new(-2.0f, 1.15f, .95f));
        }),
        tyres = Heap("tyres", 3, (b, pile) => { for (int i = pile; i < 9; i += 3) b.Tube(new(i % 3 * 1.02f, i / 3 * .3f, i % 2 * .12f), new(i % 3 * 1.02f, i / 3 * .3f + .28f, i % 2 * .12f), .5f, .5f, 10, Hex(0x34353A), true, 0, Hex(0x4A4B50)); }),
        bins = Heap("bins", 3, (b, i) =>
        {
            b.Box(new(i * .8f, .55f, 0), new(.62f, .95f, .7f), Hex(i == 1 ? 0x4F7A4Au : 0x4A5560u));
            b.Box(new(i * .8f, 1.06f, .02f), new(.68f, .08f, .78f), Hex(0x2F353A));
        }),
        pipes = Make("pipes", b => { for (int i = 0; i < 7; i++) b.Tube(new((i < 4 ? i - 1.5f : i - 5) * .62f, i < 4 ? .3f : .82f, -2.4f), new((i < 4 ? i - 1.5f : i - 5) * .62f, i < 4 ? .3f : .82f, 2.4f), .3f, .3f, 9, Hex(0xA5ABA8), true, 0, Hex(0x55585A)); }),
        nets = Make("nets", b =>
        {
            b.Blob(new(0, .1f, 0), new(1.5f, .6f, 1.2f), Hex(0x5F8A7A), Hex(0x3F5F58), .2f, 5, true);
            for (int i = 0; i < 6; i++) b.Blob(new(MathF.Cos(i) * 1.2f, .5f, MathF.Sin(i) * 1.0f), new(.16f), Hex(0xE58B35), Hex(0xC9702A), 0, i);
        });

    /// Larger stacks, as long as a container. Some are painted when they are put down.
    static readonly Prop
        lumber = Make("lumber", b =>
        {
            for (int level = 0; level < 4; level++)
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                {
                    b.Box(new(s * .62f, .5f + level * .86f, 0), new(1.16f, .74f, 5.8f), wood * (.92f + .05f * level));
                    foreach (float z in (ReadOnlySpan<float>)[-2, 0, 2]) b.Box(new(s * .62f, .08f + level * .86f, z), new(1.2f, .1f, .14f), dark);
                }
        }, 420),
        container = Make("container", b =>
        {
            b.Box(new(0, 1.34f, 0), new(2.44f, 2.56f, 6.06f), Vector3.One * .82f);
            for (float z = -2.7f; z < 2.8f; z += .6f) foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(s * 1.23f, 1.34f, z), new(.06f, 2.3f, .2f), Vector3.One * .7f);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(s * .6f, 1.34f, 3.05f), new(1.1f, 2.3f, .06f), Vector3.One * .74f);
        }, 420, isPainted: true),
        straw = Make("straw", b =>
        {
            for (int level = 0; level < 4; level++) for (int i = 0; i < 4; i++) b.Box(new(.06f * (level % 2), .5f + level * .98f, -2.25f + i * 1.5f + .04f * level), new(2.2f, .94f, 1.44f), Hex(0xD9BC6C) * (.9f + .05f * ((i + level) % 4)));
        }, 420),
        scrap = Make("scrap", b =>
        {
            uint[] coats = [0x9A4A3A, 0x4F6F86, 0xB58A3A, 0x5F7A5A, 0x8A8E90];
            for (int level = 0; level < 3; level++) for (int i = 0; i < 3; i++) b.Box(new(.12f * (i % 2), .45f + level * .86f, -2 + i * 2), new(1.9f - .1f * level, .8f, 1.86f), Hex(coats[(i + level * 2) % 5]) * .9f);
        }, 420),
        beams = Make("beams", b =>
        {
            for (int level = 0; level < 3; level++) for (int i = 0; i < 3 - level; i++) b.Box(new((i - (2 - level) / 2f) * .8f, .35f + level * .66f, 0), new(.62f, .6f, 6.0f), Hex(0xB3AA9C) * (.95f + .05f * i));
        }, 420);

    /// What a truck pushes over, and how heavy it is.
    static readonly Dictionary<Prop, float> light = new() { [pallets] = 120, [barrels] = 90, [crates] = 250, [tyres] = 200, [bins] = 90, [nets] = 120, [Plants.Bale] = 300 };

    static Prop Large(string type) => type switch
    {
        "Sawmill" or "Forest" => lumber, "Farm" => straw, "JunkYard" => scrap, "ConstructionSite" => beams, _ => container,
    };

    static Prop[] Choice(string type) => type switch
    {
        "Supermarket" or "Warehouse" => [pallets, crates, pallets, bins, crates], "Forest" => [bark, planks, barrels, tyres], "Sawmill" => [planks, planks, pallets, bark, planks],
        "Port" => [nets, crates, pallets, barrels, tyres], "Farm" => [Plants.Bale, Plants.Bale, pallets, tyres, barrels], "FuelDepot" or "Refinery" => [barrels, pipes, barrels, skip],
        "Factory" => [pallets, barrels, skip, pallets], "ConstructionSite" => [pipes, skip, pallets, Statues.Get("gravel heap")], "JunkYard" => [tyres, skip, barrels, tyres],
        _ => [bins, tyres, pallets, barrels],
    };

    /// Of so many parts. Afar: as one sees it where each of them is thinner than a pixel.
    static Prop Heap(string name, int parts, Action<MeshBuilder, int> build, Action<MeshBuilder>? afar = null) =>
        Statues.Heap(Make(name, b => { for (int i = 0; i < parts; i++) build(b, i); }, afar: afar), Enumerable.Range(0, parts).Select(i => Make(name, b => build(b, i))));

    static Prop Make(string name, Action<MeshBuilder> build, float until = 150, bool isPainted = false, Action<MeshBuilder>? afar = null)
    {
        const float blurred = 50;
        return afar == null ? new(name, [Mesh(build)], [until], Shadow: true) : new(name, [Mesh(build), Mesh(afar)], [blurred, until], Shadow: true);

        Mesh Mesh(Action<MeshBuilder> build)
        {
            var mesh = new MeshBuilder { Unevenness = .05f, Share = isPainted ? 1 : 0 };
            build(mesh);
            return mesh.ToMesh();
        }
    }
}
