namespace Roadmirth.World;

/// What a town is proud of, larger than life beside its main street: a cow's bell, an anchor, a cob of maize, a boot.
static class Emblems
{
    public const float Room = 1.6f;
    const float plinth = .8f;
    static readonly Vector3 stone = Hex(0xB3AA9C), wood = Hex(0x8C6242), iron = Hex(0x3F4A58), gold = Hex(0xE0A93C), red = Hex(0xB5402E), white = Hex(0xF1ECE0), leaf = Hex(0x6F8C42), maize = Hex(0xF0C23E), leather = Hex(0xA4623A);

    public static Prop Of(RegionRecord region) => (region.Id switch { "WorldRegion2" => anchor, "WorldRegion3" => cob, "WorldRegion4" => boot, _ => bell }).Value;

    static readonly Lazy<Prop>
        bell = Make("giant cowbell", b =>
        {
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                b.Box(new(s * 1.25f, 2.2f, 0), new(.24f, 3.0f, .24f), wood);
                b.Tube(new(s * 1.25f, 2.9f, 0), new(s * .7f, 3.6f, 0), .07f, .07f, 4, wood, false);
            }
            b.Box(new(0, 3.75f, 0), new(3.0f, .26f, .30f), wood, true);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 1, s), red, new(-1.7f, 3.85f, s * .7f), new(1.7f, 3.85f, s * .7f), new(1.7f, 4.4f, 0), new(-1.7f, 4.4f, 0));
            b.Box(new(0, 3.35f, 0), new(.5f, .6f, .14f), red, true);
            b.Tube(new(0, 2.85f, 0), new(0, 3.1f, 0), .62f, .3f, 10, gold);
            b.Tube(new(0, 1.6f, 0), new(0, 2.85f, 0), .86f, .62f, 10, gold, false);
            b.Tube(new(0, 1.5f, 0), new(0, 1.66f, 0), .96f, .88f, 10, gold * 1.1f);
            b.Blob(new(0, 1.42f, 0), new(.2f), iron, iron, 0, 1);
        }),
        anchor = Make("giant anchor", b =>
        {
            b.Tube(new(0, 1.0f, 0), new(0, 4.1f, 0), .17f, .13f, 7, iron);
            b.Tube(new(-1.0f, 3.6f, 0), new(1.0f, 3.6f, 0), .1f, .1f, 6, white);
            for (int i = 0; i < 8; i++) b.Tube(Ring(i, .32f, 4.4f), Ring(i + 1, .32f, 4.4f), .07f, .07f, 4, gold, false);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 low = new(0, 1.05f, 0), bend = new(s * .95f, 1.3f, 0), tip = new(s * 1.45f, 2.1f, 0);
                b.Tube(low, bend, .17f, .14f, 6, iron, false);
                b.Tube(bend, tip, .14f, .05f, 6, iron, false);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) b.Face(Vector3.UnitZ * side, red, tip + new Vector3(s * .12f, .3f, side * .06f), tip + new Vector3(-s * .52f, -.12f, side * .06f), tip + new Vector3(s * .18f, -.42f, side * .06f));
            }
            for (int i = 0; i < 5; i++) b.Tube(new(MathF.Sin(i * 1.3f) * .2f, 1.4f + i * .5f, .18f), new(MathF.Sin((i + 1) * 1.3f) * .2f, 1.9f + i * .5f, .18f), .06f, .06f, 4, Hex(0xD8B98A), false);

            static Vector3 Ring(int i, float wide, float high) => new(MathF.Cos(i * MathF.Tau / 8) * wide, high + MathF.Sin(i * MathF.Tau / 8) * wide, 0);
        }),
        cob = Make("giant cob", b =>
        {
            (float Y, float Wide)[] rows = [(.9f, .55f), (1.5f, .74f), (2.1f, .78f), (2.7f, .70f), (3.3f, .56f), (3.9f, .34f), (4.3f, .06f)];
            for (int i = 0; i + 1 < rows.Length; i++) b.Tube(new(0, rows[i].Y, 0), new(0, rows[i + 1].Y, 0), rows[i].Wide, rows[i + 1].Wide, 9, maize * (i % 2 == 0 ? 1 : .88f), false, i * .5f);
            for (int i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
                Vector3 way = new(cos, 0, sin), aside = new Vector3(-sin, 0, cos) * .46f, low = way * .5f + Vector3.UnitY * .8f, middle = way * 1.0f + Vector3.UnitY * 1.7f, tip = way * 1.5f + Vector3.UnitY * (2.3f + .4f * (i % 2));
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    b.Face(way * side, leaf * (side > 0 ? 1.1f : .8f), low - aside, low + aside, middle + aside, middle - aside);
                    b.Face(way * side, leaf * (side > 0 ? 1.2f : .9f), middle - aside, middle + aside, tip);
                }
            }
        }),
        boot = Make("giant boot", b =>
        {
            b.Tube(new(-.3f, 1.5f, 0), new(-.4f, 3.9f, 0), .55f, .74f, 10, leather);
            b.Tube(new(-.4f, 3.7f, 0), new(-.41f, 3.95f, 0), .77f, .79f, 10, gold);
            b.Blob(new(.15f, 1.42f, 0), new(1.0f, .52f, .52f), leather * 1.08f, leather * .8f, .04f, 3, true);
            b.Blob(new(.95f, 1.24f, 0), new(.62f, .34f, .42f), leather * 1.08f, leather * .8f, .04f, 4, true);
            b.Box(new(.35f, .98f, 0), new(2.3f, .14f, .8f), Hex(0x4A3226));
            b.Box(new(-.55f, .86f, 0), new(.5f, .36f, .7f), Hex(0x4A3226));
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) for (int k = 0; k < 2; k++) b.Face(Vector3.UnitZ * side, k == 0 ? white : red, Star(side, k, 0), Star(side, k, 1), Star(side, k, 2), Star(side, k, 3));

            static Vector3 Star(int side, int k, int corner) => new(-.36f + MathF.Cos(corner * MathF.PI / 2) * (.30f - .12f * k), 2.85f + MathF.Sin(corner * MathF.PI / 2) * (.42f - .16f * k), side * (.70f + .02f * k));
        });

    /// On a round plinth among flowers, which nobody sees from afar.
    static Lazy<Prop> Make(string name, Action<MeshBuilder> build)
    {
        const float near = 90, far = 260;
        return new(() => new(name, [Build(true), Build(false)], [near, far], Shadow: true));

        Mesh Build(bool isNear)
        {
            var mesh = new MeshBuilder { Unevenness = .04f };
            mesh.Tube(new(0, -.6f, 0), new(0, .45f, 0), Room, Room * .96f, 12, stone);
            mesh.Tube(new(0, .45f, 0), new(0, plinth, 0), 1.05f, .95f, 10, stone * 1.08f);
            for (int i = 0; isNear && i < 11; i++) mesh.Puff(new(MathF.Cos(i * MathF.Tau / 11) * 1.3f, .52f, MathF.Sin(i * MathF.Tau / 11) * 1.3f), new(.32f, .26f, .32f), Hex((i % 3) switch { 0 => 0xD8473Au, 1 => 0xF2D060u, _ => 0xF1ECE0u }), leaf * .7f, .1f, i);
            build(mesh);
            return mesh.ToMesh();
        }
    }
}
