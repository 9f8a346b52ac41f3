namespace Roadmirth.World;

/// Many small flowers on a cushion of leaves: in beds, tubs and hanging baskets.
static class Posies
{
    const int blooms = 13;
    static readonly Vector3 light = Hex(0x7E9A4C), dark = Hex(0x3F5C34);

    public static void Grow(MeshBuilder b, Vector3 middle, float wide, uint one, uint other)
    {
        b.Puff(middle, new(wide, wide * .62f, wide), light, dark, .08f, 2, faces: 20);
        for (int i = 0; i < blooms; i++)
        {
            var (at, size, colour) = Bloom(i, wide, one, other);
            b.Puff(middle + at, new(size, size * .6f, size), colour * 1.08f, colour * .7f, 0, i);
        }
    }

    /// From some way off each flower is three faces in its place. Plain cushions of their colour would turn into flowers before one's eyes.
    public static void GrowFar(MeshBuilder b, Vector3 middle, float wide, uint one, uint other)
    {
        b.Puff(middle, new(wide, wide * .62f, wide), light, dark, 0, 2, faces: 9);
        for (int i = 0; i < blooms; i++)
        {
            var (at, size, colour) = Bloom(i, wide, one, other);
            Vector3 looks = Vector3.Normalize(at), aside = Vector3.Normalize(new(looks.Z, 0, -looks.X)), up = Vector3.Cross(looks, aside), tip = middle + at + looks * size;
            b.LitAs = Vector3.Normalize(looks + Vector3.UnitY);
            for (int k = 0; k < 3; k++) b.Face(Way(k + .5f), colour, tip, Rim(k), Rim(k + 1));

            Vector3 Way(float k) => aside * MathF.Cos(k * MathF.Tau / 3) + up * MathF.Sin(k * MathF.Tau / 3);
            Vector3 Rim(int k) => middle + at + Way(k) * (size * 1.25f);
        }
        b.LitAs = null;
    }

    /// Around the cushion from its rim to its top.
    static (Vector3 At, float Size, Vector3 Colour) Bloom(int i, float wide, uint one, uint other)
    {
        float up = .12f + .86f * (i + .5f) / blooms, flat = MathF.Sqrt(1 - up * up);
        return (new Vector3(MathF.Cos(i * 2.4f) * flat, up * .66f, MathF.Sin(i * 2.4f) * flat) * wide, wide * (.2f + .04f * (i % 3)), Hex(i % 3 == 0 ? other : one));
    }
}
