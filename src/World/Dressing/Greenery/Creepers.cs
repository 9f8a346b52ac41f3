namespace Roadmirth.World;

/// What hangs down walls and rocks.
static class Creepers
{
    public static readonly Prop Bougainvillea = Make("bougainvillea", 0xE0508E);

    /// Before a wall that looks along z. Lean: how far it comes forward in each metre down.
    public static Prop Make(string name, uint? bloom, float lean = 0) => new(name, [Build(bloom, lean, .24f), Build(bloom, lean, .5f)], [50, 260], Shadow: false);

    /// Strands of unequal length.
    static Mesh Build(uint? bloom, float lean, float apart)
    {
        const float tall = 4, half = 1.35f, strand = .55f;
        Vector3 dark = Hex(0x3C5A30), light = Hex(0x7A9648);
        var mesh = new MeshBuilder { Share = 1 };
        int number = 0;
        for (float x = -half; x <= half; x += apart)
        {
            float low = tall * (1 - .6f * MathF.Abs(x / half)) * (.35f + .65f * Noise.Dice((int)MathF.Floor(x / strand), 3, 104));
            for (float y = 0; y < low; y += apart)
            {
                float chance = Noise.Dice(++number, 1, 104);
                var colour = bloom is { } pink && chance > .42f ? Hex(pink) * (.8f + .4f * (chance * 7 % 1)) : Vector3.Lerp(dark, light, chance * 2 % 1);
                mesh.Fabric = number % 2 == 0 ? Fabric.Spray : Fabric.Sprig;
                // a cushion: what stands out catches the light, what lies deeper is in its shade
                float swell = (1 - x * x / (half * half * 1.2f)) * (1 - .5f * y / tall), out1 = .1f + .5f * swell * (chance * 13 % 1);
                mesh.Bunch(new(x + apart * (chance - .5f), -y, out1 + lean * y), apart * (2.5f - .8f * y / tall), Vector3.Normalize(new(x * .7f, .45f, 1)), colour * (.8f + .7f * out1), colour * (.52f + .7f * out1));
            }
        }
        return mesh.ToMesh();
    }
}
