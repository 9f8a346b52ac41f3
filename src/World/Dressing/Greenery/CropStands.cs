namespace Roadmirth.World;

/// Grain and maize stand so close that one sees a single body: a blanket over the ground that comes down at the field's rim,
/// where single plants stand before it. Beside the roads ears stick out of it.
sealed class CropStands(GroundShape ground, GroundCover cover, Clearings clearings)
{
    /// A piece of the body is as long as wide. Its strips are sown lengthways, two tones in turn.
    const float piece = 40, strip = 2.5f, near = 120, far = 340, earsReach = 44;
    /// Every so many strips a tractor drives through it.
    const int lane = 8;

    /// How high the body stands, how high its ears reach; its colours.
    sealed record Kind(string Name, float Body, float Ears, Vector3 Foot, Vector3 Tip, int Leaves = 0)
    {
        public const float Long = 5, Wide = 2.7f;
        /// How thick plants are that have but half their leaves.
        const float Afar = 2.7f;
        /// Light on the first and on every second strip of the body: leaves shade what lies between them.
        public (float Light, float Dark) Tones => Leaves > 0 ? (.80f, .66f) : (.97f, .87f);

        /// Maize stands out of its body so far that one would see where it ends move along with oneself: from afar there are ever fewer bunches.
        static readonly float[] ends = [110, 140, 180];

        Prop[]? bunches;
        Prop? fringe;
        /// Five metres of what sticks out.
        public Prop[] Bunches => bunches ??= Leaves > 0 ? Maize() : [new(Name, [Grow(40, 1, isRim: false), Grow(16, 1.8f, isRim: false)], [28, 56], Shadow: false)];

        Prop[] Maize()
        {
            Mesh[] levels = [Grow(15, 1, isRim: false), Grow(9, 1.8f, isRim: false), Grow(9, Afar, isRim: false)];
            return Array.ConvertAll(ends, end => new Prop(Name, levels, [28, 56, end], Shadow: false));
        }

        /// Five metres of the outermost plants: the farther out, the fewer and lower.
        public Prop Fringe => fringe ??= new(Name + " rim", [Grow(Leaves > 0 ? 13 : 56, 1, isRim: true), Grow(Leaves > 0 ? 10 : 24, 1.7f, isRim: true)], [28, 76], Shadow: false);
        /// By how much the body's foot stands out.
        public float Lean => Leaves > 0 ? .6f : .9f;

        /// Plants in four rows. Grain is a sheet of stalks that stand in the body; maize has leaves that hang over, and a pale plume.
        Mesh Grow(int count, float thick, bool isRim)
        {
            var mesh = new MeshBuilder { Share = 1, Bends = .32f, Fabric = Leaves > 0 ? Fabric.None : Fabric.Tuft };
            var dice = new Random(3);
            float from = isRim || Leaves == 0 ? 0 : Body * .8f;
            for (int i = 0; i < count; i++)
            {
                float row = (i % 4 + .5f + .3f * (dice.NextSingle() - .5f)) / 4, size = isRim ? (1.08f - .45f * row) * (.8f + .3f * dice.NextSingle()) : .92f + .16f * dice.NextSingle();
                var foot = new Vector3(isRim ? 1.7f * row * row - .1f : Wide * (row - .5f), Leaves == 0 ? -.7f * Ears : from, Long * ((i + dice.NextSingle()) / count - .5f));
                var (sin, cos) = MathF.SinCos(isRim ? MathF.PI * (.2f + .6f * dice.NextSingle()) : dice.NextSingle() * MathF.Tau); // whoever sees the rim stands outside
                var ear = Tip * (1 + .15f * dice.NextSingle());
                if (Leaves == 0)
                {
                    Vector3 high = new(.25f * sin, Ears * (size * 1.2f + .8f), .25f * cos), across = new Vector3(cos, 0, -sin) * (.50f * Ears * thick);
                    mesh.LitAs = Vector3.UnitY;
                    mesh.Leaf(new(sin, 0, cos), (foot, Foot), (foot + high - across, ear), (foot + high + across, ear));
                    continue;
                }
                var top = foot + new Vector3(.12f * cos, Ears * size - from, .12f * sin);
                var side = new Vector3(-sin, 0, cos) * (.025f * thick);
                mesh.Blade(top - side, top + side, foot, ear, Vector3.Lerp(Foot, ear, from / Ears));
                for (int k = 0; k < Leaves; k++)
                {
                    var (low, leaf) = (Vector3.Lerp(foot, top, (k + .3f) / (Leaves + 1)), Vector3.Lerp(Foot, Tip, .3f + .6f * dice.NextSingle()));
                    (sin, cos) = MathF.SinCos(isRim ? MathF.PI * (.8f * dice.NextSingle() - .4f) : dice.NextSingle() * MathF.Tau);
                    if (thick == Afar && k % 2 == 0) continue;
                    Vector3 way = new(cos, 0, sin), bend = low + way * .34f + Vector3.UnitY * .38f;
                    side = new Vector3(-sin, 0, cos) * (.14f * thick);
                    mesh.Blade(bend - side, bend + side, bend + way * .52f - Vector3.UnitY * .22f, leaf, leaf * .9f);
                    if (thick == 1) mesh.Blade(bend - side, bend + side, low, leaf, Foot); // from afar the part that hangs over is enough
                }
            }
            return mesh.ToMesh();
        }
    }

    static readonly Dictionary<string, Kind> all = new[]
    {
        new Kind("wheat", .86f, 1.0f, Hex(0xA8813E), Hex(0xDEB566)), new Kind("barley", .74f, .88f, Hex(0xB59C58), Hex(0xDFC980)),
        new Kind("rape", 1.05f, 1.25f, Hex(0x7F9A45), Hex(0xEBD54E)), new Kind("maize", 1.6f, 2.6f, Hex(0x4C6E38), Hex(0x7C9C50), 4),
    }.ToDictionary(kind => kind.Name);

    public void Build(Pieces pieces, Field field)
    {
        if (!all.TryGetValue(field.Crop, out var kind)) return;
        var area = new Area(field.Area);
        Vector2 along = Crops.Along(field), across = new(along.Y, -along.X), middle = new((float)(area.MinX + area.MaxX) / 2, (float)(area.MinZ + area.MaxZ) / 2);
        int reach = (int)(Math.Max(area.MaxX - area.MinX, area.MaxZ - area.MinZ) * .75 / piece) + 1;
        var harvest = cover.HarvestOf(field);
        float edge = 0;
        for (int j = -reach; j < reach; j++)
            for (int i = -reach; i < reach; i++)
            {
                var corner = middle + (across * i + along * j) * piece;
                var centre = corner + (across + along) * (piece / 2);
                if (!area.Within(centre.X, centre.Y, piece)) continue;
                pieces.Add(Engine.Ground.Solid, [Blanket(corner, strip), Blanket(corner, strip * 2)], [near, far]);
            }
        Ears();

        bool IsField(Vector2 p) => harvest?.Took(p.X, p.Y) != true && area.Contains(p.X, p.Y) && ground.FromPavement(p.X, p.Y) >= 5 && clearings.IsFree(p.X, p.Y, 2);

        MeshBuilder Blanket(Vector2 corner, float wide)
        {
            var mesh = pieces.Mesh();
            for (float a = 0; a < piece; a += wide * 4)
                for (int i = 0; i < piece / wide; i++) Cell(mesh, corner + across * (i * wide) + along * a, wide, wide * 4, wide == strip && i % lane == 0 ? kind.Tones.Dark * .80f : i % 2 == 0 ? kind.Tones.Light : kind.Tones.Dark);
            return mesh;
        }

        /// As much of a square as lies in the field.
        void Cell(MeshBuilder mesh, Vector2 from, float wide, float size, float tone)
        {
            Span<Vector2> corners = [from, from + across * wide, from + across * wide + along * size, from + along * size];
            Span<bool> isIn = [IsField(corners[0]), IsField(corners[1]), IsField(corners[2]), IsField(corners[3])];
            Span<Vector2> ring = stackalloc Vector2[8];
            Span<Vector2> outwards = stackalloc Vector2[8]; // at the rim
            int count = 0;
            for (int k = 0; k < 4; k++)
            {
                int next = (k + 1) % 4;
                if (isIn[k]) ring[count++] = corners[k];
                if (isIn[k] == isIn[next]) continue;
                var (inside, outside) = isIn[k] ? (corners[k], corners[next]) : (corners[next], corners[k]);
                outwards[count] = Vector2.Normalize(outside - inside);
                ring[count++] = Rim(inside, outside);
            }
            if (count < 3) return;
            Span<Vector3> top = stackalloc Vector3[count];
            var centre = Vector2.Zero;
            for (int k = 0; k < count; k++) (top[k], centre) = (ground.On(ring[k].X, ring[k].Y, kind.Body * (.90 + .16 * Noise.At(ring[k].X / 6, ring[k].Y / 6, 13))), centre + ring[k] / count);
            (mesh.LitAs, mesh.Fabric) = (Vector3.UnitY, Fabric.Crop);
            mesh.Face(Vector3.UnitY, Ripe(centre) * (tone - .09f + .18f * Noise.At(centre.X / 15, centre.Y / 15, 12)), top);
            mesh.Fabric = Fabric.None;
            for (int k = 0; k < count; k++)
            {
                int next = (k + 1) % count;
                if (outwards[k] == default || outwards[next] == default) continue;
                Vector3 a = top[k], b = top[next], lowA = Foot(ring[k], outwards[k]), lowB = Foot(ring[next], outwards[next]), outward = (a + b) / 2 - new Vector3(centre.X, a.Y, centre.Y);
                Vector3 middleA = Vector3.Lerp(a, lowA, .4f), middleB = Vector3.Lerp(b, lowB, .4f), stalks = Vector3.Lerp(kind.Foot, kind.Tip, .3f) * .92f;
                mesh.Wall(outward, stalks, Ripe(centre) * tone, middleA, middleB, b, a);
                mesh.Wall(outward, cover.Colour(lowA, Vector3.UnitY) * .86f, stalks, lowA, lowB, middleB, middleA); // dark where they stand in the grass
                if (wide == strip) Fringe(a, b);
            }
        }

        /// In hollows it stays green for longer.
        Vector3 Ripe(Vector2 p) => Mix(kind.Tip, Vector3.Lerp(kind.Foot, kind.Tip, .35f), .8 * Smooth(.50, .66, Noise.Layers(p.X / 52, p.Y / 52, 2, 15)));

        Vector3 Foot(Vector2 rim, Vector2 outwards)
        {
            var p = rim + outwards * (kind.Lean * (.6f + .8f * Noise.Dice((int)(rim.X * 2), (int)(rim.Y * 2), 14)));
            return ground.On(p.X, p.Y, -.1);
        }

        void Fringe(Vector3 a, Vector3 b)
        {
            if (ground.FromRoad(a.X, a.Z) > earsReach) return;
            const float step = Kind.Long * .8f;
            float length = Vector3.Distance(a, b);
            for (edge += length; edge > step; edge -= step)
            {
                var p = Vector3.Lerp(b, a, Math.Min(1, (edge - step) / length));
                pieces.Put(kind.Fringe, ground.On(p.X, p.Z), Math.Atan2(b.X - a.X, b.Z - a.Z) * 180 / Math.PI, 1, Ripe(new(p.X, p.Z)) / kind.Tip);
            }
        }

        Vector2 Rim(Vector2 inside, Vector2 outside)
        {
            for (int k = 0; k < 5; k++)
            {
                var p = (inside + outside) / 2;
                if (IsField(p)) inside = p;
                else outside = p;
            }
            return inside;
        }

        void Ears()
        {
            double heading = Math.Atan2(along.X, along.Y) * 180 / Math.PI;
            float wide = reach * piece;
            for (float o = -wide; o < wide; o += Kind.Wide)
                for (float a = -wide; a < wide; a += Kind.Long)
                {
                    Vector2 p = middle + across * o + along * a, end = along * (Kind.Long / 2);
                    if (!area.Contains(p.X, p.Y) || ground.FromRoad(p.X, p.Y) > earsReach || !IsField(p + end) || !IsField(p - end)) continue;
                    float chance = Noise.Dice((int)(p.X * 3), (int)(p.Y * 3), 8);
                    pieces.Put(kind.Bunches[(int)(chance * (kind.Bunches.Length - .01f))], ground.On(p.X, p.Y), heading, 1, new(.97f + .06f * chance));
                }
        }
    }
}
