namespace Roadmirth.World;

/// What drivers read off the road itself: words, arrows, and in towns the iron covers between their wheels. Only strong computers draw it.
sealed class LanePaint(Pieces pieces, Layout region, Mouth[] mouths)
{
    /// Middle of the right-hand lane.
    const double lane = 1.87;
    /// Half of an arrow's shaft.
    const double line = .09;
    const float seen = 140;
    static readonly Vector3 iron = Hex(0x46413F), rim = Hex(0x6E6862);

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths)
    {
        var paint = new LanePaint(pieces, region, mouths);
        foreach (var road in region.Record.Roads.Where(r => !r.IsYard && !r.IsDirt))
            foreach (int way in (ReadOnlySpan<int>)[-1, 1]) paint.BeforeBends(road, way);
        foreach (var mouth in mouths.Where(m => !m.Side.IsDirt))
            if (mouth.IsGate) paint.AtGate(mouth);
        foreach (var crossing in mouths.Where(m => !m.IsGate).GroupBy(m => m.Junction))
            foreach (int way in (ReadOnlySpan<int>)[-1, 1]) paint.BeforeCrossing([.. crossing], way);
        foreach (var street in region.Record.Towns.SelectMany(static town => town.Pavements)) paint.Covers(street);
    }

    /// Where a lorry has to brake, and not again in the next bend.
    void BeforeBends(Road road, int way)
    {
        const double step = 5, near = 60, sharp = 60, within = 45, ahead = 34, apart = 260; // metres, and degrees
        var curve = region.Roads[road.Id];
        double last = double.MinValue;
        for (double s = near; s < curve.Length - near; s += step)
        {
            double from = way > 0 ? s : curve.Length - s, at = from - way * ahead;
            if (s - last < apart || Math.Abs(Curve.TurnBetween(curve.At(from).Heading, curve.At(from + way * within).Heading)) < sharp || !IsFree(road, at)) continue;
            last = s;
            Add(mesh => Write(mesh, "SLOW", OnLane(road, at, way)));
        }
    }

    bool IsFree(Road road, double s) => region.PavementAt(road, s) == null && region.WidthAt(road, s) is > 6.8 and < 14 && !region.Has(road, SectionKind.Bridge, s, 8) && !region.Has(road, SectionKind.Tunnel, s, 8)
        && Streets.IsOpen(region, mouths, road, s, -1, 6) && Streets.IsOpen(region, mouths, road, s, 1, 6);

    /// Ahead, or off to the side. Where roads lead off to both, an arrow with three heads would be a riddle.
    void BeforeCrossing(Mouth[] sides, int way)
    {
        const double before = 16;
        if (sides.Any(side => side.SideOfMain != sides[0].SideOfMain)) return;
        var (main, curve) = (sides[0].Main, sides[0].MainCurve);
        double s = sides[0].MainAt - way * (sides.Max(side => side.Opening) + before);
        if (s < 5 || s > curve.Length - 5 || !IsFree(main, s)) return;
        Add(mesh =>
        {
            var on = OnLane(main, s, way);
            Ahead(mesh, on);
            Off(mesh, sides[0].SideOfMain * way, on);
        });
    }

    /// For those who drive in.
    void AtGate(Mouth mouth)
    {
        if (mouth.Way < 0) return;
        double t = mouth.MainHalf + mouth.Radius * .62;
        Add(mesh =>
        {
            Write(mesh, "TRUCKS", (aside, ahead) => On(t + ahead, aside));
            Head(mesh, 3.2, .5, 1.5, (aside, ahead) => On(t + ahead, aside));
        });

        (Vector3, Vector2) On(double way, double aside) => (mouth.Point(way, aside, Strokes.Lift), RoadWear.Place(aside, mouth.SideAt + way, mouth.SideAt));
    }

    /// Iron lids in the middle of a lane.
    void Covers(Pavement street)
    {
        const double apart = 34;
        const float far = 70;
        var (road, curve) = (region.RoadRecords[street.Road], region.Roads[street.Road]);
        var mesh = pieces.Mesh();
        int way = 1;
        for (double s = street.From + 12; s < street.To - 8; s += apart, way = -way)
        {
            var at = curve.At(s + 9 * Noise.Dice((int)s, 7)).Beside(way * lane, .02);
            Vector3 Rim(int i, double wide) => at + new Vector3((float)(wide * Math.Sin(i * Math.PI / 6)), 0, (float)(wide * Math.Cos(i * Math.PI / 6)));
            mesh.Face(Vector3.UnitY, iron, [.. Enumerable.Range(0, 12).Select(i => Rim(i, .31))]);
            for (int i = 0; i < 12; i++) mesh.Face(Vector3.UnitY, rim, Rim(i, .31), Rim(i + 1, .31), Rim(i + 1, .40), Rim(i, .40));
        }
        if (!mesh.IsEmpty && pieces.Add(Engine.Ground.Repairs, [mesh], [far]) is { } chunk) chunk.LushLevels = 1;
    }

    void Add(Action<MeshBuilder> draw)
    {
        var mesh = pieces.Mesh();
        draw(mesh);
        if (pieces.Add(Engine.Ground.Marks, [mesh], [seen]) is { } chunk) chunk.LushLevels = 1;
    }

    /// By metres aside and ahead of a place in the right-hand lane, as its driver sees it.
    Func<double, double, (Vector3, Vector2)> OnLane(Road road, double s, int way)
    {
        var curve = region.Roads[road.Id];
        return (aside, ahead) => (curve.At(s + way * ahead).Beside(way * (lane + aside), Strokes.Lift), RoadWear.Place(way * (lane + aside), s + way * ahead, s - 10));
    }

    /// Letters are long, because drivers see them that way.
    static void Write(MeshBuilder mesh, string text, Func<double, double, (Vector3, Vector2)> on)
    {
        const float high = .68f, most = 2.6f, stretched = 3.4f;
        float size = Math.Min(1, most / Forge.Width(text, high));
        foreach (var stroke in Forge.Strokes(text, high, .2f))
            mesh.Road(Strokes.White, RoadWear.Lines, [.. stroke.Select(p => on(p.X * size, p.Y * stretched))]);
    }

    static void Ahead(MeshBuilder mesh, Func<double, double, (Vector3, Vector2)> on)
    {
        Paint(mesh, on, (-line, -2.2), (line, -2.2), (line, 1.1), (-line, 1.1));
        Head(mesh, 1.1, .32, 1.5, on);
    }

    /// A branch of the arrow ahead.
    static void Off(MeshBuilder mesh, int side, Func<double, double, (Vector3, Vector2)> on)
    {
        const double arm = .52, tip = 1.02, middle = -.15, half = .75;
        Paint(mesh, on, (side * line, -1.5), (side * arm, middle - .25), (side * arm, middle + .25), (side * line, -.9));
        Paint(mesh, on, (side * arm, middle - half), (side * tip, middle), (side * arm, middle + half));
    }

    static void Head(MeshBuilder mesh, double from, double half, double length, Func<double, double, (Vector3, Vector2)> on) =>
        Paint(mesh, on, (-half, from), (half, from), (0, from + length));

    static void Paint(MeshBuilder mesh, Func<double, double, (Vector3, Vector2)> on, params ReadOnlySpan<(double Aside, double Ahead)> ring)
    {
        var corners = new (Vector3, Vector2)[ring.Length];
        for (int i = 0; i < ring.Length; i++) corners[i] = on(ring[i].Aside, ring[i].Ahead);
        mesh.Road(Strokes.White, RoadWear.Lines, corners);
    }
}
