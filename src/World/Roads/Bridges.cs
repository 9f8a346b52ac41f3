namespace Roadmirth.World;

/// Bridges carry the road on girders and piers. One-lane bridges are timber, with a deck of planks.
static class Bridges
{
    static readonly Vector3 stone = Hex(0xB3A999), stoneDark = Hex(0x8E8578), timber = Hex(0x8A6243), timberLight = Hex(0xA87B52), steel = Hex(0x9DA3A5),
        girder = Hex(0x7F8C8C), teal = Hex(0x3F8C88), redStone = Hex(0xC28C66);
    /// What a parapet is built of, and how its rails are painted: grey ones would be lost before red rock.
    static readonly (Vector3 Stone, Vector3 Rails) grey = (stone, steel), red = (redStone * 1.08f, teal);

    public static void Build(Pieces pieces, Layout region, GroundShape ground)
    {
        foreach (var road in region.Record.Roads)
            foreach (var section in road.Sections.Where(q => q.Kind == "bridge"))
            {
                bool isTimber = road.Sections.Any(q => q.Kind == "oneLane" && q.From < section.To && q.To > section.From);
                Deck(pieces, region, road, section, isTimber);
                Piers(pieces, region.Roads[road.Id], section, s => region.WidthAt(road, s) / 2, ground, isTimber, at => IsHung(region, at) || IsOnRoad(region, road, at), hangs: at => IsHung(region, at));
                if (isTimber) Planks(pieces, region, road, section);
                else RailBoxes.Build(pieces, region, road, section);
            }
        foreach (var rail in region.Record.Rails.Splines)
            foreach (var section in rail.Sections.Where(q => q.Kind == "bridge"))
            {
                var curve = region.Rails[rail.Id];
                bool isRed = region.Record.Ground.IsDesert;
                if (isRed) Girder(pieces, curve, section, teal);
                else Truss(pieces, curve, section, girder);
                Piers(pieces, curve, section, _ => isRed ? 1.7 : 2.2, ground, false, colour: isRed ? redStone : stone);
            }
    }

    /// How high pillars of a parapet are above the road.
    public const double PillarTop = 1.3;

    /// So many metres of a deck lie on the land before it.
    public const float Overlap = 2;

    /// Where a deck begins, and the step from there: there is a pillar at every other one.
    public static (double First, double Step) Pillars(Section bridge)
    {
        double length = bridge.To - bridge.From + 2 * Overlap;
        return (bridge.From - Overlap, length / Math.Round(length / 3));
    }

    static void Deck(Pieces pieces, Layout region, Road road, Section section, bool isTimber)
    {
        var curve = region.Roads[road.Id];
        var (from, step) = Pillars(section);
        double to = section.To + Overlap;
        var wear = new DeckWear(pieces, region, road);
        var coats = region.Record.Ground.IsDesert ? red : grey;
        for (double start = from; start < to - .01; start += step * 20)
        {
            MeshBuilder near = pieces.Mesh(.05f), far = pieces.Mesh(), rails = pieces.Mesh(), farRails = pieces.Mesh();
            for (double s = start; s < Math.Min(start + step * 20, to) - .01; s += step)
            {
                Station a = curve.At(s), b = curve.At(s + step);
                double ha = region.WidthAt(road, s) / 2, hb = region.WidthAt(road, s + step) / 2;
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    var rim = new Rim(a, b, side, ha, hb);
                    if (isTimber) Fence(near, far, rim);
                    else Parapet(near, far, rails, farRails, rim, coats, isPillar: Math.Round((s - from) / step) % 2 == 0);
                    pieces.Block((rim.A(.4, -.4) + rim.B(.4, -.4)) / 2, new(.3f, 1.6f, (float)step + .05f), a.Heading);
                }
                foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
                    mesh.Face(-Vector3.UnitY, isTimber ? timber : stoneDark, a.Beside(-ha - .5, -.7), b.Beside(-hb - .5, -.7), b.Beside(hb + .5, -.7), a.Beside(ha + .5, -.7));
            }
            if (!isTimber) wear.Build(start, Math.Min(start + step * 20, to));
            pieces.Add(Engine.Ground.Solid, [near, far], [140, float.MaxValue], shadow: true);
            pieces.Add(Engine.Ground.Solid, [rails, farRails], [110, 900]); // their thin shadows would break and jump, and so would that of a kerb
        }
    }

    /// One edge of a deck between two stations.
    readonly struct Rim(Station a, Station b, int side, double ha, double hb)
    {
        public Vector3 Out => a.Right * side;
        public float Heading => (float)a.Heading;
        public Vector3 A(double o, double y) => a.Beside(side * (ha + o), y);
        public Vector3 B(double o, double y) => b.Beside(side * (hb + o), y);
        public void Strip(MeshBuilder mesh, Vector3 towards, Vector3 colour, double o1, double y1, double o2, double y2) =>
            mesh.Face(towards, colour, A(o1, y1), B(o1, y1), B(o2, y2), A(o2, y2));
    }

    static void Fence(MeshBuilder near, MeshBuilder far, Rim rim)
    {
        rim.Strip(near, Vector3.UnitY, timberLight, 0, .02, .5, .02);
        foreach (var (top, bottom) in (ReadOnlySpan<(double, double)>)[(.05, -.75), (.28, .02), (.72, .52), (1.18, 1.0)])
            foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                rim.Strip(near, rim.Out * face, top > .9 ? timberLight : timber, face > 0 ? .5 : .34, top, face > 0 ? .5 : .34, bottom);
        rim.Strip(near, Vector3.UnitY, timberLight, .34, 1.18, .5, 1.18);
        near.Box(rim.A(.42, .45), new(.2f, 1.75f, .2f), timber);
        rim.Strip(far, rim.Out, timber, .5, 1.1, .5, -.75);
        rim.Strip(far, -rim.Out, timber, .34, 1.1, .34, 0);
    }

    /// Rails between pillars of stone, with a thin post half-way.
    static void Parapet(MeshBuilder near, MeshBuilder far, MeshBuilder rails, MeshBuilder farRails, Rim rim, (Vector3 Stone, Vector3 Rails) coats, bool isPillar)
    {
        var (stone, steel) = coats;
        var kerb = stone * (isPillar ? 1.07f : .94f); // one sees that it is laid of blocks
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[rails, farRails])
        {
            rim.Strip(mesh, Vector3.UnitY, kerb, 0, .16, .65, .16);
            rim.Strip(mesh, -rim.Out, kerb, 0, -.02, 0, .16);
        }
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) rim.Strip(mesh, rim.Out, stone, .65, .16, .65, -.9);
        foreach (double y in (ReadOnlySpan<double>)[.62, 1.12]) rails.Tube(rim.A(.5, y), rim.B(.5, y), .06f, .06f, 4, steel, false);
        if (isPillar) rails.Tube(rim.A(.42, .1), rim.A(.42, PillarTop), .3f, .24f, 4, stone * 1.16f, true, .5f + rim.Heading / 90);
        else rails.Tube(rim.A(.5, .1), rim.A(.5, 1.15), .07f, .07f, 3, steel, false);
        foreach (double y in (ReadOnlySpan<double>)[.55, 1.04])
        {
            rim.Strip(farRails, rim.Out, steel, .5, y + .15, .5, y);
            rim.Strip(farRails, -rim.Out, steel, .5, y + .15, .5, y);
        }
    }

    /// Steel lattice beside the track: one sees through it.
    static void Truss(Pieces pieces, Curve curve, Section section, Vector3 coat)
    {
        const double half = 2.3, low = -1.1, high = 1.5, panel = 4;
        double from = section.From - 2, to = section.To + 2, step = (to - from) / Math.Round((to - from) / panel);
        int panels = (int)Math.Round((to - from) / step);
        for (int first = 0; first < panels; first += 15)
        {
            MeshBuilder near = pieces.Mesh(.03f), far = pieces.Mesh();
            for (int k = first; k < Math.Min(first + 15, panels); k++)
            {
                Station a = curve.At(from + k * step), b = curve.At(from + (k + 1) * step);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    var rim = new Rim(a, b, side, half, half);
                    var (foot, top) = k % 2 == 0 ? (rim.A(0, low + .4), rim.B(0, high - .2)) : (rim.A(0, high - .2), rim.B(0, low + .4));
                    foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
                    {
                        foreach (var (over, under) in (ReadOnlySpan<(double, double)>)[(high, high - .34), (low + .5, low)])
                            foreach (int face in (ReadOnlySpan<int>)[-1, 1]) rim.Strip(mesh, rim.Out * face, coat * (face > 0 ? 1 : .82f), face * .14, over, face * .14, under);
                        mesh.Tube(foot, top, .11f, .11f, mesh == near ? 4 : 3, coat * .96f, false);
                    }
                    rim.Strip(near, Vector3.UnitY, coat * 1.12f, -.14, high, .14, high);
                    near.Box(rim.A(0, (low + high) / 2), new(.2f, (float)(high - low), .2f), coat * .92f);
                }
                foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
                {
                    mesh.Face(-Vector3.UnitY, coat * .6f, a.Beside(-half, low + .1), b.Beside(-half, low + .1), b.Beside(half, low + .1), a.Beside(half, low + .1));
                    mesh.Face(Vector3.UnitY, stoneDark, a.Beside(-half, -.3), b.Beside(-half, -.3), b.Beside(half, -.3), a.Beside(half, -.3));
                }
            }
            pieces.Add(Engine.Ground.Solid, [near, far], [160, 1500], shadow: true);
        }
    }

    /// A slender one below the track: one sees the canyon over it.
    static void Girder(Pieces pieces, Curve curve, Section section, Vector3 coat)
    {
        const double half = 1.7, low = -.75, high = -.25, panel = 4;
        double from = section.From - 2, to = section.To + 2, step = (to - from) / Math.Round((to - from) / panel);
        var mesh = pieces.Mesh(.03f);
        for (double s = from; s < to - .01; s += step)
        {
            Station a = curve.At(s), b = curve.At(s + step);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var rim = new Rim(a, b, side, half, half);
                rim.Strip(mesh, rim.Out, coat * .6f, 0, high, 0, low);
                rim.Strip(mesh, rim.Out, coat * .9f, .12, high, .12, high - .12);
                rim.Strip(mesh, Vector3.UnitY, coat * 1.2f, -.1, high, .12, high);
                mesh.Box(rim.A(.04, (low + high) / 2), new(.12f, (float)(high - low), .12f), coat * .75f);
            }
            mesh.Face(-Vector3.UnitY, coat * .45f, a.Beside(-half, low), b.Beside(-half, low), b.Beside(half, low), a.Beside(half, low));
            mesh.Face(Vector3.UnitY, stoneDark, a.Beside(-half, -.3), b.Beside(-half, -.3), b.Beside(half, -.3), a.Beside(half, -.3));
        }
        pieces.Add(Engine.Ground.Solid, mesh, 1500, shadow: true);
    }

    static void Piers(Pieces pieces, Curve curve, Section section, Func<double, double> halfAt, GroundShape ground, bool isTimber, Func<Vector3, bool>? isInTheWay = null, Vector3? colour = null, Func<Vector3, bool>? hangs = null)
    {
        var (mesh, coat) = (pieces.Mesh(.05f), colour ?? stone);
        if (!isTimber) mesh.Fabric = Fabric.Masonry;
        double length = section.To - section.From;
        int spans = Math.Max(2, (int)Math.Round(length / (isTimber ? 13 : length > 200 ? 46 : 24)));
        double? last = null;
        for (int k = 0; k <= spans; k++)
        {
            var at = curve.At(section.From + length * Math.Clamp(k / (double)spans, .02, .98));
            if (isInTheWay?.Invoke(at.Position) == true) continue;
            double half = halfAt(at.S), foot = ground.Height(at.Position.X, at.Position.Z) - 1.5, top = at.Position.Y - .7;
            if (isTimber)
                foreach (double o in (ReadOnlySpan<double>)[-half, 0, half])
                    mesh.Tube(at.Beside(o * .9) with { Y = (float)foot } + at.Right * (float)(o * .28), at.Beside(o * .9, -.7), .24f, .2f, 6, timber);
            else
            {
                float thick = top - foot > 12 ? 1.1f : .6f;
                if (last is { } from && hangs?.Invoke(curve.At((from + at.S) / 2).Position) == false) Arch(mesh, curve, from + thick, at.S - thick, halfAt, coat, ground);
                last = at.S;
                Shaft(mesh, at, coat, half, thick, foot, top);
                if (top - foot > 6) Footing(mesh, at, coat * .92f, half, thick, ground);
                if (top - foot > 2) pieces.Block(new(at.Position.X, (float)foot, at.Position.Z), new((float)half * 2, (float)(top - foot) - .5f, thick * 2), at.Heading);
            }
        }
        pieces.Add(Engine.Ground.Solid, mesh, 1800, shadow: true);
    }

    /// Between two tall piers, high above whoever passes below.
    static void Arch(MeshBuilder mesh, Curve curve, double from, double to, Func<double, double> halfAt, Vector3 coat, GroundShape ground)
    {
        const int steps = 14;
        const double widest = 100, deck = .7, crown = 1.1, headroom = 7, least = 4, ring = 1.3, out1 = .12;
        double Top(double s) => curve.Height(s) - deck;
        var middle = curve.At((from + to) / 2).Position;
        double ceiling = Math.Min(Top(from), Top(to)) - crown, rise = Math.Min((to - from) * .42, ceiling - ground.Height(middle.X, middle.Z) - headroom);
        if (rise < least || to - from > widest) return;
        for (int i = 0; i < steps; i++)
        {
            // equal turns round the arch: short steps where it is steep
            var (a, b) = (On(i), On(i + 1));
            mesh.Face(-Vector3.UnitY + a.At.Ahead * (i < steps / 2 ? 1 : -1), coat * .72f, P(a, -1, a.Y), P(b, -1, b.Y), P(b, 1, b.Y), P(a, 1, a.Y));
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                mesh.Face(a.At.Right * side, coat * .94f, P(a, side, a.Y), P(b, side, b.Y), P(b, side, Top(b.At.S)), P(a, side, Top(a.At.S)));
                mesh.Fabric = Fabric.None;
                mesh.Face(a.At.Right * side, coat * (i % 2 == 0 ? 1.24f : .90f), P(a, side, a.Y, out1), P(b, side, b.Y, out1), P(b, side, Math.Min(b.Y + ring, Top(b.At.S)), out1), P(a, side, Math.Min(a.Y + ring, Top(a.At.S)), out1));
                mesh.Fabric = Fabric.Masonry;
            }
        }

        (Station At, double Y) On(int i)
        {
            var (sin, cos) = Math.SinCos(Math.PI * i / steps);
            return (curve.At((from + to) / 2 - cos * (to - from) / 2), ceiling - rise * (1 - sin));
        }
        Vector3 P((Station At, double Y) on, int side, double y, double beyond = 0) => on.At.Beside(side * (halfAt(on.At.S) * .9 + beyond)) with { Y = (float)y };
    }

    static void Shaft(MeshBuilder mesh, Station at, Vector3 coat, double half, double thick, double foot, double top)
    {
        Vector3 P(double x, double along, double y) => (at.Beside(x) + at.Ahead * (float)along) with { Y = (float)y };
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Face(at.Ahead * s, coat, P(-half, s * thick, foot), P(half, s * thick, foot), P(half * .9, s * thick, top), P(-half * .9, s * thick, top));
            mesh.Face(at.Right * s, coat * .8f, P(s * half, -thick, foot), P(s * half, thick, foot), P(s * half * .9, thick, top), P(s * half * .9, -thick, top));
        }
        mesh.Face(Vector3.UnitY, coat * 1.1f, P(-half * .9, -thick, top), P(half * .9, -thick, top), P(half * .9, thick, top), P(-half * .9, thick, top));
    }

    /// Two broad steps, which show above the ground or the water however coarse that is.
    static void Footing(MeshBuilder mesh, Station at, Vector3 coat, double half, double thick, GroundShape ground)
    {
        double x = at.Position.X, z = at.Position.Z, stands = ground.FromWater(x, z) < 0 ? Math.Max(ground.WaterLevel(x, z), ground.Height(x, z)) : ground.Height(x, z);
        Shaft(mesh, at, coat, half * 1.1 + 1.5, thick + 1.5, stands - 5, stands + .7);
        Shaft(mesh, at, coat, half * 1.1 + .7, thick + .7, stands, stands + 1.9);
    }

    /// Where the deck hangs from a pylon, nothing stands below it.
    static bool IsHung(Layout region, Vector3 at) => region.Record.Landmarks.Any(mark => mark.Id == "Pylon" && Vector2.Distance(new(at.X, at.Z), new((float)mark.X, (float)mark.Z)) < 130);

    /// No pier stands on a road below.
    static bool IsOnRoad(Layout region, Road bridge, Vector3 at) =>
        region.Record.Roads.Any(road => road != bridge && !road.IsYard && region.Roads[road.Id].Nearest(at.X, at.Z) is var near && near.Distance < road.Width / 2 + bridge.Width / 2 + 2 && at.Y - region.Roads[road.Id].Height(near.S) > 3);

    static void Planks(Pieces pieces, Layout region, Road road, Section section)
    {
        var (mesh, curve) = (pieces.Mesh(.10f), region.Roads[road.Id]);
        for (double s = section.From; s < section.To - .1; s += .42)
        {
            Station a = curve.At(s), b = curve.At(s + .38);
            double half = region.WidthAt(road, s) / 2 - .02;
            mesh.Face(Vector3.UnitY, timberLight * .95f, a.Beside(-half, .035), b.Beside(-half, .035), b.Beside(half, .035), a.Beside(half, .035));
        }
        pieces.Add(Engine.Ground.Repairs, mesh, 260);
    }
}
