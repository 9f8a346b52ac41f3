namespace Roadmirth.World;

/// Market stalls with striped roofs.
static class Stalls
{
    static readonly (uint Roof, uint Goods)[] looks = [(0xD8473A, 0xF2C230), (0x3F8F8C, 0xE8642A), (0xE9B83C, 0xC8503A), (0x4E7F8C, 0xB7D06A)];

    public static readonly Prop[] All = [.. looks.Select((look, i) => Build($"stall {i}", look.Roof, look.Goods))];

    static Prop Build(string name, uint roof, uint goods)
    {
        const int stripes = 6;
        var (b, wood, white) = (new MeshBuilder { Unevenness = .03f }, Hex(0xA87C50), Hex(0xF4EEE0));
        b.Box(new(0, .5f, .35f), new(2.8f, 1, .7f), wood);
        b.Box(new(0, 1.02f, .35f), new(2.9f, .06f, .8f), wood * 1.15f);
        for (int i = 0; i < 5; i++) b.Blob(new(-1.1f + i * .55f, 1.14f, .35f), new(.2f, .12f, .2f), Hex(i % 2 == 0 ? goods : 0xF1ECE0u), Hex(goods) * .8f, .2f, i);
        foreach (int x in (ReadOnlySpan<int>)[-1, 1])
            foreach (int z in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(x * 1.42f, 0, z * .75f), new(x * 1.42f, z > 0 ? 2.33f : 2.62f, z * .75f), .045f, .045f, 4, white, false);
        for (int i = 0; i < stripes; i++)
        {
            float left = -1.65f + i * 3.3f / stripes, right = left + 3.3f / stripes;
            var colour = i % 2 == 0 ? Hex(roof) : white;
            b.Face(Vector3.UnitY, colour, new(left, 2.25f, 1.15f), new(left, 2.7f, -.95f), new(right, 2.7f, -.95f), new(right, 2.25f, 1.15f));
            b.Face(-Vector3.UnitY, colour * .7f, new(left, 2.24f, 1.15f), new(right, 2.24f, 1.15f), new(right, 2.69f, -.95f), new(left, 2.69f, -.95f));
            b.Face(Vector3.UnitZ, colour, new(left, 2.25f, 1.15f), new(right, 2.25f, 1.15f), new((left + right) / 2, 2.05f, 1.17f));
        }
        return new(name, [b.ToMesh()], [140], Shadow: true);
    }
}
