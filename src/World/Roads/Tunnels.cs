namespace Roadmirth.World;

/// A lined tube with lamps and a stone portal. The ground leaves a hole where it comes out.
static class Tunnels
{
    static readonly Vector3 lining = Hex(0x4A341E), tiles = Hex(0x44211A), blueTiles = Hex(0x1B3A44), cream = Hex(0x8A7350), lamp = Hex(0xFFD9A0), glow = new(1, .70f, .36f), kerb = Hex(0xA9A49A),
        steel = Hex(0x6F7F86), red = Hex(0xC23B2C), white = Hex(0xE9E4D8);

    /// Metres of masonry over the arch, and from its foot to the middle of a pillar.
    const double wall = 4.6, pillar = 3.7;

    public static void Build(Pieces pieces, Layout region, GroundShape ground)
    {
        foreach (var road in region.Record.Roads)
            foreach (var q in road.Sections.Where(q => q.Kind == SectionKind.Tunnel)) Tube(pieces, region, ground, region.Roads[road.Id], road.Sections, q, road.Width / 2 + .9, 6.4, q.Name == "" ? road.Name : q.Name);
        foreach (var rail in region.Record.Rails.Splines)
            foreach (var q in rail.Sections.Where(q => q.Kind == SectionKind.Tunnel)) Tube(pieces, region, ground, region.Rails[rail.Id], rail.Sections, q, 2.9, 6.0);
        foreach (var border in region.Record.Borders.Where(border => border.Closed != null)) Gate(pieces, region, border);
    }

    /// Two steel leaves where a road ends for good, with a lamp that says so.
    static void Gate(Pieces pieces, Layout region, Border border)
    {
        var (curve, half) = (region.Roads[border.Road], region.RoadRecords[border.Road].Width / 2 + .9f);
        double s = curve.Nearest(border.X, border.Z).S;
        bool isEnd = s > curve.Length / 2;
        var at = curve.At(isEnd ? curve.Length + 2 : -2); // lanes end before it
        var mesh = new MeshBuilder { Unevenness = .03f, Share = .62f };
        mesh.Pose = Matrix4x4.CreateRotationY((float)((at.Heading + (isEnd ? 180 : 0)) * Math.PI / 180)) * Matrix4x4.CreateTranslation(at.Position);
        float leaf = (float)half;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Box(new(side * leaf / 2, 3.2f, 0), new(leaf - .06f, 6.8f, .14f), steel);
            for (int i = 0; i < 4; i++) mesh.Box(new(side * (leaf * (i + .5f) / 4), 3.2f, .12f), new(.14f, 6.6f, .12f), steel * .8f);
            for (int i = 0; i < 8; i++) mesh.Box(new(side * leaf * (i + .5f) / 8, 1.25f, .2f), new(leaf / 8, .55f, .06f), i % 2 == 0 ? red : white);
            mesh.Box(new(side * .28f, 1.95f, .24f), new(.07f, .5f, .1f), white);
        }
        mesh.Shine = 1;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) mesh.Box(new(side * leaf * .5f, 3.1f, .26f), new(.36f, .36f, .14f), Hex(0xFF3A22));
        pieces.Add(Engine.Ground.Solid, mesh, 400);
        pieces.Block(at.Position, new((float)half * 2, 6, .5f), at.Heading);
    }

    static void Tube(Pieces pieces, Layout region, GroundShape ground, Curve curve, Section[] sections, Section section, double half, double high, string name = "")
    {
        (double X, double Y)[] arch = [(-half, -2.5), (-half, high * .55), (-half * .82, high * .80), (-half * .42, high * .96), (0, high),
            (half * .42, high * .96), (half * .82, high * .80), (half, high * .55), (half, -2.5)];
        var (first, last) = region.Ends(curve, sections);
        double from = section.From < 1 ? first : section.From, to = section.To > curve.Length - 1 ? last : section.To;
        for (double start = from; start < to - .1; start += 60)
        {
            var mesh = new MeshBuilder { Unevenness = .03f, Share = .62f }; // of the lamps above
            int number = 0;
            for (double s = start; s < Math.Min(start + 60, to) - .1; s += 6) Ring(mesh, curve.At(s), curve.At(Math.Min(s + 6, to)), number++);
            pieces.Add(Engine.Ground.Solid, mesh, 900, shadow: true);
        }
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            for (double s = from; s < to; s += 6)
                pieces.Block(curve.At(s + 3).Beside(side * (half + .2), -.5), new(.5f, (float)high + .5f, 6.2f), curve.At(s + 3).Heading);
        for (double s = from; s < to; s += 6) // or one looks down through the mountain
            pieces.Block(curve.At(s + 3).Beside(0, high * .94), new((float)half * 1.7f, .8f, 6.2f), curve.At(s + 3).Heading);
        foreach (var (s, way) in (ReadOnlySpan<(double, int)>)[(section.From, -1), (section.To, 1)])
        {
            if (s < 1 || s > curve.Length - 1) continue;
            Portal(pieces, curve.At(s), way, arch, half, high, Mix(Hex(region.Record.Ground.PaleRock), Hex(0xCDB893), .7), name);
            PortalGarden.Plant(pieces, region, ground, curve.At(s), way, half + pillar, high + wall);
        }

        // brightest below the lamps
        Vector3 Lit(double y, bool isBelowLamp) => lining * ((.7f + .9f * Smooth(-1, high * .95, y)) * (isBelowLamp ? 1.2f : .72f));

        void Ring(MeshBuilder mesh, Station a, Station b, int number)
        {
            mesh.Shine = MeshBuilder.Always; // as the lamps light it
            for (int i = 0; i + 1 < arch.Length; i++)
            {
                var ((x, y), (nextX, nextY)) = (arch[i], arch[i + 1]);
                bool isLit = number % 2 == 0;
                mesh.Wall(a.Beside(0, 2) - a.Beside(x, y), (a.Beside(x, y), Lit(y, isLit)), (b.Beside(x, y), Lit(y, !isLit)), (b.Beside(nextX, nextY), Lit(nextY, !isLit)), (a.Beside(nextX, nextY), Lit(nextY, isLit)));
            }
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                mesh.Face(a.Right * -side, region.IsByTheSea ? blueTiles : tiles, a.Beside(side * (half - .05), .1), b.Beside(side * (half - .05), .1), b.Beside(side * (half - .05), 1.5), a.Beside(side * (half - .05), 1.5));
                if (region.IsByTheSea && number % 2 == 1) Gull(mesh, a.Beside(side * (half - .05), 2.5) + a.Ahead * 3, a.Ahead, a.Right * -side, Birds.Beats[number % Birds.Beats.Length]);
            }
            mesh.Shine = 0;
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                mesh.Face(Vector3.UnitY, kerb, a.Beside(side * half, .16), b.Beside(side * half, .16), b.Beside(side * (half - .95), .16), a.Beside(side * (half - .95), .16));
                mesh.Face(a.Right * -side, kerb * .9f, a.Beside(side * (half - .95), .16), b.Beside(side * (half - .95), .16), b.Beside(side * (half - .95), -.1), a.Beside(side * (half - .95), -.1));
            }
            mesh.Shine = MeshBuilder.Always;
            if (number % 2 == 0)
                foreach (double o in (ReadOnlySpan<double>)[-half * .45, half * .45])
                {
                    Vector3 reach = a.Ahead * 1.4f, inner = a.Beside(o - .22, high * .93), outer = a.Beside(o + .22, high * .93);
                    mesh.Face(-Vector3.UnitY, lamp, inner - reach, inner + reach, outer + reach, outer - reach);
                }
            mesh.Shine = 0;
        }
    }

    /// Painted on the wall, each at another beat of its wings.
    static void Gull(MeshBuilder mesh, Vector3 at, Vector3 ahead, Vector3 towards, float beat)
    {
        const float half = 1.25f, thick = .10f;
        foreach (int wing in (ReadOnlySpan<int>)[-1, 1])
        {
            Vector3 P(float along, float up) => at + ahead * (wing * half * along) + Vector3.UnitY * up;
            float elbow = .24f + .20f * beat, tip = .10f + .55f * beat;
            mesh.Face(towards, cream, P(0, -thick), P(.42f, elbow - thick), P(.45f, elbow + thick), P(0, thick));
            mesh.Face(towards, cream, P(.42f, elbow - thick), P(1, tip), P(.45f, elbow + thick));
        }
    }

    /// Of dressed stone: voussoirs round the arch and a keystone, a wall behind them with a name, a pillar on either side,
    /// a coping and a gable on top.
    static void Portal(Pieces pieces, Station at, int way, (double X, double Y)[] arch, double half, double high, Vector3 stone, string name)
    {
        var joint = stone * .74f;
        const double voussoir = .75, behind = 1.02; // around the arch; its stones end behind the lining, in whose own plane they would flicker
        var mesh = pieces.Mesh(.05f);
        var facing = at.Ahead * way;
        Vector3 P(double x, double y, double outward = 0) => at.Beside(x, y) + facing * (float)outward;
        (double X, double Y) Grow((double X, double Y) p) => (p.X * (1 + voussoir / half), p.Y + (p.Y > high * .5 ? voussoir * p.Y / high : 0));
        for (int i = 0; i + 1 < arch.Length; i++)
        {
            int stones = i is 0 or 7 ? 7 : 3; // every second one is longer and stands out
            for (int k = 0; k < stones; k++)
            {
                var (a, b) = (Between(arch[i], arch[i + 1], k / (double)stones), Between(arch[i], arch[i + 1], (k + 1) / (double)stones));
                var (c, d) = (Grow(a), Grow(b));
                bool isLong = (i * 3 + k) % 2 == 0;
                double front = isLong ? .72 : .55;
                if (isLong) (c, d) = (Between(a, c, 1.3), Between(b, d, 1.3));
                var colour = stone * (isLong ? 1.04f : .86f);
                mesh.Face(facing, colour, P(a.X, a.Y, front), P(b.X, b.Y, front), P(d.X, d.Y, front), P(c.X, c.Y, front));
                mesh.Face(at.Beside(0, 2) - at.Beside(a.X, a.Y), joint, P(a.X, a.Y, front), P(b.X, b.Y, front), P(b.X * behind, b.Y * behind, -.4), P(a.X * behind, a.Y * behind, -.4));
                mesh.Face(at.Right * (float)c.X + Vector3.UnitY * (float)c.Y, colour, P(c.X, c.Y, front), P(d.X, d.Y, front), P(d.X, d.Y), P(c.X, c.Y));
                if (!isLong) continue;
                mesh.Face(P(a.X, a.Y) - P(b.X, b.Y), joint, P(a.X, a.Y, front), P(c.X, c.Y, front), P(c.X, c.Y), P(a.X, a.Y));
                mesh.Face(P(b.X, b.Y) - P(a.X, a.Y), joint, P(b.X, b.Y, front), P(d.X, d.Y, front), P(d.X, d.Y), P(b.X, b.Y));
            }
        }
        mesh.Fabric = Fabric.Tiles; // upright they look like blocks
        Masonry();
        mesh.Pose = new(at.Right.X, 0, at.Right.Z, 0, 0, 1, 0, 0, at.Ahead.X, 0, at.Ahead.Z, 0, at.Position.X, at.Position.Y, at.Position.Z, 1);
        float beside = (float)(half + pillar), top = (float)(high + wall);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) // pillars, behind which the rock closes in
        {
            const float course = .68f, corner = .8f;
            mesh.Fabric = Fabric.Tiles;
            mesh.Box(new(side * beside, top / 2 - 1, way * .9f), new(2.6f, top + 2, 2.4f), stone * .86f);
            mesh.Fabric = Fabric.None;
            for (int row = 1; (row + 1) * course < top; row++) // long and short ones by turns hold its corners
                foreach (int edge in (ReadOnlySpan<int>)[-1, 1])
                {
                    float wide = corner * (row % 2 == 0 ? 1.25f : .7f), y = (row + .5f) * course;
                    mesh.Box(new(side * beside + edge * (1.38f - wide / 2), y, way * (.9f + 1.28f - corner / 2)), new(wide, course - .05f, corner), stone * (Weathered(y) * (.98f + .12f * Noise.Dice(row, side * 2 + edge, 98))));
                }
            mesh.Box(new(side * beside, .4f, way * 1.0f), new(3.4f, 1.6f, 3.2f), joint);
            mesh.Box(new(side * beside, top + .6f, way * .9f), new(3.4f, .7f, 3.2f), stone * 1.05f, true);
            mesh.Tube(new(side * beside, top + .9f, way * .9f), new(side * beside, top + 1.9f, way * .9f), 2.1f, .1f, 4, stone * .9f, false, .5f);
            mesh.Box(new(side * (beside - .1f), 4.1f, way * 2.5f), new(.34f, .6f, .34f), steel, true);
            mesh.Shine = .95f;
            mesh.Box(new(side * (beside - .1f), 4.05f, way * 2.5f), new(.38f, .36f, .38f), lamp, true);
            mesh.Shine = 0;
            pieces.Halos.Add(new(Vector3.Transform(new(side * (beside - .1f), 4.05f, way * 2.7f), mesh.Pose), 1.6f, 1.6f, glow, 1, true) { Lamp = LampGroup.Wall });
        }
        pieces.Halos.Add(new(P(0, high * .5, -7), (float)half * 3, (float)high * 2, glow, .13f, true) { Lamp = LampGroup.Wall });
        float crown = (float)high, sill = crown + 1.75f;
        mesh.Box(new(0, crown + .62f, way * .55f), new(1.05f, 1.9f, 1.1f), stone * 1.1f, true); // the keystone
        mesh.Box(new(0, sill, way * .3f), new(beside * 2, .3f, 1.2f), stone * 1.02f, true);
        mesh.Box(new(0, top + .1f, way * .4f), new(beside * 2, .6f, 1.7f), stone * 1.04f, true);
        if (name != "")
        {
            float wide = beside * .62f, plate = (sill + top) / 2;
            mesh.Box(new(0, plate, way * .35f), new(wide * 2, 1.7f, .8f), stone * 1.1f, true);
            Letters.Write(mesh, name, new(0, plate, way * .78f), Vector3.UnitZ * way, 1.0f, stone * .34f, wide * 1.8f, 0, isCarved: true);
            for (int step = 0; step < 3; step++) mesh.Box(new(0, top + .65f + step * .55f, way * .4f), new(wide * (1.7f - .5f * step), .6f, 1.4f), stone * (1.0f + .04f * step), true);
        }
        pieces.Add(Engine.Ground.Solid, mesh, 900, shadow: true);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) pieces.Block(at.Beside(side * (half + 4.6), -1), new(8.6f, 9, 1.4f), at.Heading);

        static (double X, double Y) Between((double X, double Y) a, (double X, double Y) b, double share) => (double.Lerp(a.X, b.X, share), double.Lerp(a.Y, b.Y, share));

        // courses of blocks from the arch outwards; beside the pillars they slope down into the rock
        void Masonry()
        {
            const double course = 1.25, block = 2.5, buried = 1.4;
            double above = high + wall;
            int courses = (int)((above + buried) / course);
            for (int row = 0; row <= courses; row++)
            {
                double low = row * course - buried, top = Math.Min(low + course, above), from = Math.Max(Inside(low), Inside(top)), to = Wing(top), foot = Wing(low);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    var (x, y) = (Inside(low), Inside(top));
                    for (double next = (row % 2 * .5 + Math.Ceiling(from / block)) * block + .5; x < to; next += block)
                    {
                        double end = Math.Min(next, to);
                        if (end - from < .6 && end < to) continue;
                        float tone = (.94f + .10f * Noise.Dice(row * 40 + (int)(next * 2), side, 97)) * Weathered(low);
                        mesh.Face(facing, Vector3.Lerp(joint, stone, .6f) * tone, P(side * x, low), P(side * (end < to ? end : foot), low), P(side * end, top), P(side * y, top));
                        (x, y) = (end, end);
                    }
                }
            }
        }

        // darker where it splashes, and where rain runs down from the coping
        float Weathered(double y) => (float)(.76 + .24 * Smooth(-1, 5, y) - .14 * Smooth(high + 1, high + wall, y));

        double Wing(double y) => half + 4.6 + 4 * Math.Pow(1 - Math.Max(y, 0) / (high + wall), .7);

        // half the width of the arch with its voussoirs there
        double Inside(double y)
        {
            for (int i = arch.Length / 2; i + 1 < arch.Length; i++)
            {
                var (a, b) = (Grow(arch[i]), Grow(arch[i + 1]));
                if (y <= a.Y && y >= b.Y) return a.Y - b.Y < .01 ? b.X : a.X + (b.X - a.X) * (a.Y - y) / (a.Y - b.Y);
            }
            return y > 0 ? 0 : Grow(arch[^1]).X;
        }
    }
}
