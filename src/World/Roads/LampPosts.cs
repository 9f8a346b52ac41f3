namespace Roadmirth.World;

/// What street lamps look like: high ones at crossings and yards, low ones with flowers in towns, lanterns on parapets and in beds.
static class LampPosts
{
    /// How high the flame of a low one is, and of a lantern above its foot.
    public const float Flame = 3.95f, LanternFlame = .45f;
    /// How high the middle of a globe is above its foot.
    public const float Globe = .2f;
    /// A lantern without one looks lost on the ground.
    public const float BedPost = .8f;

    public static readonly Prop High = MakePost(), Low = MakeTownLamp(), Lantern = MakeLantern("lantern", 0), Round = MakeGlobe(), BedLantern = MakeLantern("bed lantern", BedPost);

    static Prop MakePost()
    {
        var iron = Hex(0x4C5A55);
        var near = new MeshBuilder();
        near.Tube(new(0, -.3f, 0), new(0, 6.2f, 0), .085f, .06f, 6, iron);
        near.Tube(new(0, -.3f, 0), new(0, .9f, 0), .14f, .12f, 6, Hex(0x43504B));
        near.Tube(new(0, 6.15f, 0), new(0, 6.5f, 1.6f), .05f, .04f, 5, iron);
        near.Box(new(0, 6.48f, 1.9f), new(.34f, .13f, .75f), iron);
        near.Shine = .85f;
        near.Face(-Vector3.UnitY, Hex(0xFFDDA0), new(-.14f, 6.40f, 1.6f), new(.14f, 6.40f, 1.6f), new(.14f, 6.40f, 2.2f), new(-.14f, 6.40f, 2.2f));
        var far = new MeshBuilder { LitAs = MeshBuilder.AsSeen };
        far.Box(new(0, 3.1f, 0), new(.2f, 6.4f, .2f), iron); // for its shadow, as poles
        far.Box(new(0, 6.45f, 1), new(.2f, .14f, 2), iron);
        var afar = new MeshBuilder { LitAs = MeshBuilder.AsSeen }; // as thick as a weak computer's pixels there
        afar.Box(new(0, 3.1f, 0), new(.28f, 6.4f, .28f), iron);
        afar.Box(new(0, 6.53f, 1), new(.28f, .3f, 2), iron);
        return new("lamp", [near.ToMesh(), far.ToMesh(), afar.ToMesh()], [75, 120, 280], Shadow: true, Thin: true) { CastsUntil = 1, Beam = 6.38f };
    }

    /// An iron post with a lantern, and flowers in two baskets.
    static Prop MakeTownLamp()
    {
        Vector3 iron = Hex(0x33504A), leaves = Hex(0x56733C);
        Mesh Build(bool isNear, bool blooms = false)
        {
            var mesh = new MeshBuilder { Hair = isNear ? 0 : .11f }; // from afar a thinner post comes and goes
            int sides = isNear ? 6 : 3;
            mesh.Tube(new(0, -.3f, 0), new(0, 3.6f, 0), .08f, .055f, sides, iron, false);
            mesh.Tube(new(0, 4.25f, 0), new(0, 4.6f, 0), .36f, .03f, sides, iron);
            if (isNear)
            {
                mesh.Tube(new(0, -.3f, 0), new(0, .8f, 0), .16f, .11f, 8, iron);
                mesh.Tube(new(0, 3.55f, 0), new(0, 3.68f, 0), .12f, .2f, 6, iron);
                mesh.Tube(new(-.55f, 2.95f, 0), new(.55f, 2.95f, 0), .03f, .03f, 4, iron);
            }
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                if (isNear) mesh.Tube(new(side * .52f, 2.4f, 0), new(side * .52f, 2.62f, 0), .12f, .24f, 6, Hex(0x6D4A33));
                var basket = new Vector3(side * .52f, 2.68f, 0);
                uint flowers = side < 0 ? 0xE0524Au : 0xE87A9Au;
                if (blooms) Posies.Grow(mesh, basket, .34f, flowers, 0xF6E6D0);
                else if (isNear) Posies.GrowFar(mesh, basket, .34f, flowers, 0xF6E6D0);
                else mesh.Puff(basket, new(.34f, .25f, .34f), Hex(side < 0 ? 0xC8584Au : 0xCC7A8Au), leaves, 0, 1, faces: 8);
            }
            mesh.Shine = .85f;
            mesh.Tube(new(0, 3.66f, 0), new(0, 4.25f, 0), .15f, .26f, sides, Hex(0xFFDDA0), false);
            return mesh.ToMesh();
        }
        return new("town lamp", [Build(true, blooms: true), Build(true), Build(false)], [22, 70, 280], Shadow: true, Thin: true);
    }

    /// So small that it stands on any pillar.
    static Prop MakeGlobe()
    {
        Mesh Build(int sides, int faces)
        {
            var mesh = new MeshBuilder();
            mesh.Tube(Vector3.Zero, new(0, .08f, 0), .15f, .10f, sides, Hex(0x4C5A55));
            mesh.Shine = .95f; // milky by day
            mesh.Puff(new(0, Globe, 0), new(.16f), Hex(0xFFDDA0), Hex(0xFFDDA0), 0, 0, faces);
            return mesh.ToMesh();
        }
        return new("globe lamp", [Build(8, 20), Build(4, 8)], [30, 120], Shadow: false);
    }

    static Prop MakeLantern(string name, float post)
    {
        var iron = Hex(0x4C5A55);
        Mesh Build(int sides)
        {
            var mesh = new MeshBuilder();
            if (post > 0) mesh.Tube(new(0, -.1f, 0), new(0, post, 0), .07f, .055f, sides, iron, false);
            mesh.Tube(new(0, post, 0), new(0, post + .2f, 0), .12f, .06f, sides, iron, post > 0);
            mesh.Tube(new(0, post + .64f, 0), new(0, post + .84f, 0), .24f, .02f, sides, iron);
            mesh.Shine = .85f;
            mesh.Tube(new(0, post + .2f, 0), new(0, post + .64f, 0), .11f, .18f, sides, Hex(0xFFDDA0), false);
            return mesh.ToMesh();
        }
        return new(name, [Build(6), Build(3)], [60, 280], Shadow: post > 0, Thin: true);
    }
}
