namespace Roadmirth.World;

/// In dry land roofs are flat: what one tells houses by is a painted front higher than its roof, or a gallery in whose shade one sits upstairs.
sealed partial class HouseMason
{
    const uint cream = 0xF1E6CE, rust = 0x8A3A2C, lime = 0xF4EFE4, letters = 0xFFF0CC;
    static readonly (uint Board, uint Border, uint Name)[] fronts = [(0x2F8C86, lime, letters), (0xB8452F, lime, letters), (0xE0A03C, lime, letters), (cream, rust, rust), (0x4F6F9A, lime, letters), (0xC76A7A, lime, letters)];
    static readonly Vector3 tin = Hex(0xA8543A), tinShade = Hex(0x6A3A2C);

    void Front()
    {
        const float upstairs = 6, room = 2.6f; // metres
        bool isPlain = trimDice.Next(2) == 0;
        if (Sells != null && eave > upstairs && yard > room && isPlain) Gallery();
        else if (Sells != null || !isPlain) FalseFront();
    }

    /// With the shop's name, or the year when the house was built.
    void FalseFront()
    {
        const float border = .14f, high = .9f;
        float half = hx + .1f, low = eave - .42f;
        var (board, edge, name) = fronts[(int)Math.Abs(pose.M41 * 3 + pose.M43 * 5) % fronts.Length]; // neighbours differ
        int kind = trimDice.Next(3);
        Layer(border, .10f, Hex(edge), isThick: true);
        Layer(0, .17f, Hex(board), isThick: false);
        names.Write(Sells ?? $"{1880 + trimDice.Next(40)}", new(0, low + (kind == 1 ? 1.15f : .95f), hz + .25f), Vector3.UnitZ, .72f, Hex(name), half * 1.05f, Sells != null ? .92f : 0);
        foreach (int e in (ReadOnlySpan<int>)[-1, 1]) near.Box(new(e * (half - .12f), low + high / 2 + .2f, hz + .2f), new(.3f, high + .5f, .3f), Hex(edge));

        void Layer(float rim, float out1, Vector3 colour, bool isThick)
        {
            Plate(colour, out1, isThick, Block(half + rim * .2f, low - rim, low + high + rim));
            if (kind == 0)
            {
                Plate(colour, out1, isThick, Block(half * .64f + rim, low + high, low + 1.6f + rim));
                Plate(colour, out1, isThick, Block(half * .30f + rim, low + 1.6f, low + 2.15f + rim));
            }
            else if (kind == 1)
            {
                const int corners = 9;
                var arch = new Vector2[corners];
                for (int i = 0; i < corners; i++) arch[i] = new((half * .62f + rim) * -MathF.Cos(i * MathF.PI / (corners - 1)), low + high + (1.25f + rim) * MathF.Sin(i * MathF.PI / (corners - 1)));
                Plate(colour, out1, isThick, arch);
            }
            else Plate(colour, out1, isThick, [new(-half * .86f - rim, low + high), new(half * .86f + rim, low + high), new(half * .7f + rim * .6f, low + 1.45f + rim), new(0, low + 2 + rim), new(-half * .7f - rim * .6f, low + 1.45f + rim)]);
        }

        static Vector2[] Block(float half, float low, float high) => [new(-half, low), new(half, low), new(half, high), new(-half, high)];
    }

    /// A board before the wall's upper end. Of a thick one one sees the edges, and its back above the roof.
    void Plate(Vector3 colour, float out1, bool isThick, ReadOnlySpan<Vector2> ring)
    {
        const float back = -.12f;
        Span<Vector3> face = stackalloc Vector3[ring.Length], behind = stackalloc Vector3[ring.Length];
        var middle = Vector2.Zero;
        for (int i = 0; i < ring.Length; i++) (face[i], behind[i], middle) = (new(ring[i], hz + out1), new(ring[i], hz + back), middle + ring[i] / ring.Length);
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) mesh.Face(Vector3.UnitZ, colour, face);
        if (!isThick) return;
        near.Face(-Vector3.UnitZ, colour * .7f, behind);
        for (int i = 0, k = ring.Length - 1; i < ring.Length; k = i++)
            if ((ring[i] + ring[k]) / 2 - middle is var away && away.Y > -.1f) near.Face(new(away, 0), colour * .9f, face[k], face[i], behind[i], behind[k]);
    }

    /// On posts before the shop, below a roof of tin; its shade makes the wall behind it dark.
    void Gallery()
    {
        const float deep = 1.9f, floor = 3.18f, high = 5.5f, rim = 5.1f;
        float half = hx - .05f, rail = hz + deep - .08f;
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
        {
            mesh.Box(new(0, floor - .08f, hz + deep / 2), new(half * 2, .16f, deep), beamLight, true);
            foreach (int up in (ReadOnlySpan<int>)[-1, 1])
                mesh.Face(new(0, up, up * .3f), up > 0 ? tin : tinShade, new(-half - .2f, high + .04f * up, hz), new(half + .2f, high + .04f * up, hz), new(half + .2f, rim + .04f * up, hz + deep + .25f), new(-half - .2f, rim + .04f * up, hz + deep + .25f));
        }
        near.Box(new(0, rim - .02f, hz + deep + .22f), new(half * 2 + .4f, .14f, .06f), white);
        for (float x = .6f - half; x < half; x += .6f) small.Face(new(0, 1, .3f), tin * .82f, new(x, high + .05f, hz), new(x + .1f, high + .05f, hz), new(x + .1f, rim + .05f, hz + deep + .25f), new(x, rim + .05f, hz + deep + .25f));
        int posts = Math.Max(2, (int)(half / 1.5f));
        for (int i = 0; i <= posts; i++)
        {
            float x = (half - .12f) * (2f * i / posts - 1);
            near.Box(new(x, (On(x, rail, -.2f).Y + rim) / 2, rail), new(.17f, rim - On(x, rail, -.2f).Y, .17f), white);
            foreach (int e in (ReadOnlySpan<int>)[-1, 1]) if (Math.Abs(x + e * .3f) < half) near.Face(Vector3.UnitZ, white, new(x, rim - .55f, rail + .05f), new(x, rim - .02f, rail + .05f), new(x + e * .5f, rim - .02f, rail + .05f));
        }
        foreach (float y in (ReadOnlySpan<float>)[.2f, .92f]) near.Box(new(0, floor + y, rail), new(half * 2, .09f, .07f), shutter, true);
        for (float x = .25f - half; x < half - .1f; x += .32f) small.Box(new(x, floor + .55f, rail), new(.07f, .7f, .05f), shutter);
        small.Fabric = Fabric.Spray;
        for (float x = .3f - half; x < half - .2f; x += .3f)
            if (MathF.Sin(x * 2.1f + pose.M41) > .1f) Sprig(Sides[0], x, floor + .82f - .3f * trimDice.NextSingle(), deep + .08f, .32f, Leaf(.6f, trimDice.NextSingle()));
        small.Fabric = Fabric.None;
    }
}
