namespace Roadmirth.World;

/// Bridges carry the road on girders and piers. One-lane bridges are timber, with a deck of planks.
static partial class Bridges
{
    static readonly Vector3 stone = Hex(0xB3A999), stoneDark = Hex(0x8E8578), timber = Hex(0x8A6243), timberLight = Hex(0xA87B52), steel = Hex(0x9DA3A5),
        girder = Hex(0x7F8C8C), teal = Hex(0x3F8C88), redStone = Hex(0xC28C66);
    /// What a parapet is built of, and how its rails are painted: grey ones would be lost before red rock.
    static readonly (Vector3 Stone, Vector3 Rails) grey = (stone, steel), red = (redStone * 1.08f, teal);

    public static void Build(Pieces pieces, Layout region, GroundShape ground)
    {
        foreach (var road in region.Record.Roads)
            foreach (var section in road.Sections.Where(q => q.Kind == SectionKind.Bridge))
            {
                bool isTimber = road.Sections.Any(q => q.Kind == SectionKind.OneLane && q.From < section.To && q.To > section.From);
                Deck(pieces, region, road, section, isTimber);
                Piers(pieces, region.Roads[road.Id], section, s => region.WidthAt(road, s) / 2, ground, isTimber, at => IsHung(region, at) || IsOnRoad(region, road, at), hangs: at => IsHung(region, at));
                if (isTimber) Planks(pieces, region, road, section);
                else RailBoxes.Build(pieces, region, road, section);
            }
        foreach (var rail in region.Record.Rails.Splines)
            foreach (var section in rail.Sections.Where(q => q.Kind == SectionKind.Bridge))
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
        if (!isTimber) Cornice(pieces, region, road, from, to, step, coats.Stone);
        for (double start = from; start < to - .01; start += step * 20)
        {
            MeshBuilder near = pieces.Mesh(.05f), far = pieces.Mesh();
            var parapet = new Parapet(pieces, coats);
            for (double s = start; s < Math.Min(start + step * 20, to) - .01; s += step)
            {
                Station a = curve.At(s), b = curve.At(s + step);
                double ha = region.WidthAt(road, s) / 2, hb = region.WidthAt(road, s + step) / 2;
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    var rim = new Rim(a, b, side, ha, hb);
                    if (isTimber) Fence(near, far, rim);
                    else
                    {
                        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) rim.Strip(mesh, rim.Out, coats.Stone, .65, .16, .65, -.9);
                        parapet.Build(rim, isPillar: Math.Round((s - from) / step) % 2 == 0);
                    }
                    pieces.Block((rim.A(.4, -.4) + rim.B(.4, -.4)) / 2, new(.3f, 1.6f, (float)step + .05f), a.Heading);
                }
                foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
                    mesh.Face(-Vector3.UnitY, isTimber ? timber : stoneDark, a.Beside(-ha - .5, -.7), b.Beside(-hb - .5, -.7), b.Beside(hb + .5, -.7), a.Beside(ha + .5, -.7));
            }
            if (!isTimber) wear.Build(start, Math.Min(start + step * 20, to));
            pieces.Add(Engine.Ground.Solid, [near, far], [140, float.MaxValue], shadow: true);
            parapet.Place();
        }
    }

    /// A ledge on corbels below the deck's edge, for who passes under it. Weak computers do without.
    static void Cornice(Pieces pieces, Layout region, Road road, double from, double to, double step, Vector3 stone)
    {
        const float deep = .46f;
        var curve = region.Roads[road.Id];
        for (double start = from; start < to - .01; start += step * 20)
        {
            var mesh = pieces.Mesh(.03f);
            for (double s = start; s < Math.Min(start + step * 20, to) - .01; s += step / 2)
            {
                Station a = curve.At(s), b = curve.At(s + step / 2);
                double half = region.WidthAt(road, s) / 2;
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    var rim = new Rim(a, b, side, half, half);
                    rim.Strip(mesh, rim.Out, stone * 1.26f, .8, -.5, .8, -.9);
                    rim.Strip(mesh, Vector3.UnitY, stone * 1.3f, .64, -.5, .8, -.5);
                    rim.Strip(mesh, -Vector3.UnitY, stone * .7f, -.4, -.9, .8, -.9);
                    Vector3 P(double o, double y, float along) => rim.A(o, y) + a.Ahead * along;
                    mesh.Face(rim.Out, stone * 1.1f, P(.7, -.9, 0), P(.7, -.9, deep), P(.7, -1.2, deep), P(.7, -1.2, 0));
                    mesh.Face(rim.Out - Vector3.UnitY, stone * .9f, P(.7, -1.2, 0), P(.7, -1.2, deep), P(-.4, -1.75, deep), P(-.4, -1.75, 0));
                    foreach (float end in (ReadOnlySpan<float>)[0, deep]) mesh.Face(a.Ahead * (end > 0 ? 1 : -1), stone * .8f, P(.7, -.9, end), P(.7, -1.2, end), P(-.4, -1.75, end), P(-.4, -.9, end));
                }
            }
            if (pieces.Add(Engine.Ground.Solid, [mesh], [seen]) is { } chunk) chunk.LushLevels = 1;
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
