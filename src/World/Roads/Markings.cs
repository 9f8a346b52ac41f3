namespace Roadmirth.World;

/// Lines on the road.
sealed class Markings
{
    /// Edge lines are worn like this column of the road.
    const double rim = 4.5;
    /// Half the width of the island before a side road's stop line.
    const double wedge = .9;
    /// Small stones where nobody drives but long trailers.
    public static readonly Vector3 Sett = Hex(0x947262);
    /// So far off one sees their single stones, in metres.
    public const float SettsSeen = 70;
    /// Metres: the corners of a mouth that is paved or planted are rounder.
    const double grand = 17;
    /// A few courses are paler.
    public static Vector3 Course(int number) => Sett * (number % 3 == 0 ? 1.24f : 1.08f);
    /// From level to level by so little that nobody sees it change.
    static readonly float[] broader = [1, 1.4f, 2, 2.8f, 4];

    readonly Pieces pieces;
    readonly Layout region;
    readonly Mouth[] mouths;

    /// Where people cross a town street.
    readonly (Road Road, double At)[] walks;

    readonly GroundCover cover;
    readonly PostMarks posts;
    readonly StreetBeds beds;

    Markings(Pieces pieces, Layout region, Mouth[] mouths, GroundCover cover, StreetBeds beds) =>
        (this.pieces, this.region, this.mouths, this.cover, this.beds, walks, posts) = (pieces, region, mouths, cover, beds, [.. Crosswalks.All(region, mouths)], new(region, mouths, cover));

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths, List<EdgeRun> runs, GroundCover cover, StreetBeds beds)
    {
        var markings = new Markings(pieces, region, mouths, cover, beds);
        foreach (var road in region.Record.Roads.Where(r => !r.IsYard && !r.IsDirt))
            foreach (var stretch in RoadSurface.Open(region, road, mouths)) markings.Along(road, stretch[0], stretch[^1]);
        foreach (var mouth in mouths) markings.AtMouth(mouth, runs.Where(run => run.Corner == mouth));
        markings.AtCrossings();
        Crosswalks.Build(pieces, region, markings.walks);
        markings.posts.Build(pieces);
    }

    void Along(Road road, double from, double to)
    {
        const double length = 40, step = 4;
        var curve = region.Roads[road.Id];
        for (double start = from; start < to - 1; start += length)
            pieces.Add(Engine.Ground.Marks, [.. broader.Select(broad => Part(start, broad))], [80, 115, 165, 235, 330]);

        MeshBuilder Part(double start, float broad)
        {
            var mesh = pieces.Mesh();
            var strokes = new Strokes(mesh, curve, Strokes.Lift, broad);
            double end = Math.Min(start + length, to);
            for (double s = start; s < end - .01; s += step) Lines(road, strokes, curve, s, Math.Min(s + step, end), (int)Math.Round((s - from) / step));
            return mesh;
        }
    }

    /// Edge lines, and between the lanes dashes, or double lines in bends and before crossings.
    void Lines(Road road, Strokes strokes, Curve curve, double s, double next, int number)
    {
        double middle = (s + next) / 2, half = region.WidthAt(road, middle) / 2;
        if (half < 2.9) return; // planks carry no paint
        const double dash = .6, apart = 1.33; // past an opening
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var opening = Array.Find(mouths, m => m.Opens(road, middle, side));
            double Edge(double q) => side * (region.WidthAt(road, q) / 2 - .42 - beds.Reach(road, q, side));
            if (opening == null) strokes.Ribbon(s, next, Edge, .16, Strokes.White, side * rim);
            else if (strokes.IsFromAfar) strokes.Ribbon(s, next, Edge, .16, Strokes.Faint(RoadSurface.Asphalt, Strokes.White, dash / apart), side * rim);
            else for (double d = s; d < next; d += apart) strokes.Ribbon(d, d + dash, Edge, .16, Strokes.White, side * rim);
            if (half > 7 && !posts.HasBeds(road, middle)) strokes.Ribbon(s, next, side * 5.0, .15, Strokes.White); // a lane for trucks and one for cars
        }
        double near = FromCrossing(road, middle);
        if (near < 0 || half < 3.4) return;
        if (posts.IsPlanted(road, middle)) return;
        bool isWide = half > 7, bends = Bends(curve, middle);
        if (isWide || bends) { strokes.Ribbon(s, next, -.14, .13, Strokes.Yellow); strokes.Ribbon(s, next, .14, .13, Strokes.Yellow); }
        else if (near < 34) strokes.Ribbon(s, next, 0, .13, Strokes.Yellow);
        else if (number % 3 == 0) strokes.Ribbon(s, next, 0, .15, Strokes.Yellow);
    }

    /// Distance from the nearest opening of a public road, or from where people cross, with room for a zebra crossing.
    double FromCrossing(Road road, double s)
    {
        double nearest = 1e9;
        foreach (var walk in walks) if (walk.Road == road) nearest = Math.Min(nearest, Math.Abs(s - walk.At) - 5);
        foreach (var m in mouths)
        {
            if (m.IsGate) continue;
            double? away = m.MiddleOn(road) is { } at ? Math.Abs(s - at) - m.Opening : m.Side == road ? Math.Abs(s - m.SideAt) - m.End : null;
            if (away is { } metres) nearest = Math.Min(nearest, metres - (m.Junction.Signals != null ? 9 : 0));
        }
        return nearest;
    }

    /// So sharply that its line is solid.
    public static bool Bends(Curve curve, double s) => Math.Abs(Curve.TurnBetween(curve.At(s - 6).Heading, curve.At(s + 6).Heading)) > 12 / 95.0 * 57.3;

    void AtMouth(Mouth mouth, IEnumerable<EdgeRun> corners)
    {
        if (mouth.IsGate && mouth.Side.IsDirt) return;
        MeshBuilder mesh = pieces.Mesh(), plain = pieces.Mesh(), setts = pieces.Mesh(), fromAfar = pieces.Mesh();
        bool isWide = mouth.Junction.Signals == null && (region.IsSouthern || region.Record.Ground.IsDesert) && !mouth.Side.IsDirt && mouth.Radius > grand;
        bool isPaved = isWide && (mouth.Main.Kind == RoadKind.Fast || region.Record.Ground.IsDesert); // a village has no square at its edge
        var planted = mouth.IsGate ? pieces.Mesh() : mesh;
        bool isPlanted = isWide || mouth.IsGate && mouth.Radius > grand;
        foreach (var run in corners) Corner(mouth, setts, fromAfar, run.Points, isPlanted ? new(pieces, region, cover, planted, mouth.IsGate ? null : plain, isWide: mouth.IsGate) : null);
        if (mouth.IsGate && pieces.Add(Engine.Ground.Marks, [planted], [500]) is { } chunk) chunk.LushLevels = 1;
        if (!mouth.IsGate) Stop(mouth, mesh, plain);
        if (mouth.Junction.Signals == null)
        {
            if (!mouth.IsGate) Gutter(mouth, setts, fromAfar);
            if (isPaved) MouthPaving.Lay(pieces, mouth);
        }
        pieces.Add(Engine.Ground.Repairs, [setts, fromAfar], [SettsSeen, 420]);
        if (pieces.Add(Engine.Ground.Marks, [mesh, plain], [500, 500]) is { } beds) beds.LushLevels = 1;
    }

    /// A stop line, and zebra crossings where lights let people cross.
    void Stop(Mouth mouth, MeshBuilder mesh, MeshBuilder plain)
    {
        bool lights = mouth.Junction.Signals != null;
        double t = lights ? mouth.End + 6.5 : mouth.MainHalf + 3.2, half = mouth.HalfWidth(t), island = lights ? .25 : wedge;
        Vector3 At(double u, double o) => mouth.Point(u, o, Strokes.Lift);
        // traffic towards the crossing keeps right, which is the left when one looks out of it
        Strokes.Across(pieces, (lines, deep) =>
        {
            double end = t + .5 * deep;
            lines.Face(Vector3.UnitY, Strokes.Faint(RoadSurface.Asphalt, Strokes.White, 1 / deep), At(t, -half + .7), At(t, -island), At(end, -island), At(end, -half + .7));
            if (!lights) { if (deep == 1) Arrow(lines, (u, o) => At(t + 2.2 + u, o - (half + island) / 2)); return; }
            Strokes.Zebra(lines, (u, o) => At(mouth.End + u, o), mouth.SideHalf - .6, 1.2, 4.8, deep);
            if (mouth == Array.Find(mouths, m => m.Junction == mouth.Junction)) AcrossMain(lines, mouth, deep);
        });
        if (!lights) new LaneBed(pieces, region, cover, mesh, plain).Lay((u, o, up) => mouth.Point(u, o, up), t + .5, mouth.End, static _ => 0, u => wedge * (mouth.End - u) / (mouth.End - t)); // its tip meets the side road's own line
    }

    /// Two courses of setts carry the main road's edge on across the side road.
    static void Gutter(Mouth mouth, MeshBuilder setts, MeshBuilder fromAfar)
    {
        const double near = .1, far = 1.0, wide = 1.7, line = .5;
        double half = mouth.HalfWidth(far) - line;
        int count = (int)Math.Ceiling(2 * half / wide);
        for (int i = 0; i < count; i++)
        {
            Vector3 P(int number, double past) => mouth.Point(mouth.MainHalf + past, half * (2.0 * number / count - 1), Strokes.Lift * .8);
            Roadside.Flag(setts, Course(i), P(i, near), P(i + 1, near), P(i + 1, far), P(i, far));
            Roadside.Flags(fromAfar, Course(i), P(i, near), P(i + 1, near), P(i + 1, far), P(i, far));
        }
    }

    /// To both sides, for those who wait.
    static void Arrow(MeshBuilder mesh, Func<double, double, Vector3> at)
    {
        const double line = .16, stem = 2.6, bar = .75, head = .42, tip = .7;
        mesh.Face(Vector3.UnitY, Strokes.White, at(0, -line), at(0, line), at(stem, line), at(stem, -line));
        mesh.Face(Vector3.UnitY, Strokes.White, at(-line, -bar), at(-line, bar), at(line, bar), at(line, -bar));
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) mesh.Face(Vector3.UnitY, Strokes.White, at(-head, side * bar), at(head, side * bar), at(0, side * (bar + tip)));
    }

    /// Cars keep inside the line; long trailers cut the corner over the setts beyond it. Wide corners need none: flowers grow there. At gates,
    /// where nobody comes the other way, the beds are widest; weak computers show setts in their place.
    static void Corner(Mouth mouth, MeshBuilder setts, MeshBuilder fromAfar, EdgePoint[] points, LaneBed? bed)
    {
        const double line = .16, broad = 1.6, verge = .34, planted = 1.4; // metres; from afar the line is broad and faint; the last: how wide a bed begins
        var (widest, pointed) = bed != null && mouth.IsGate ? (mouth.Radius * .22, 4) : (Math.Min(mouth.Radius * .16, 2.2), 2);
        double step = mouth.Radius * Math.PI / 2 / mouth.CornerSteps;
        double Wide(double i) => verge + widest * Math.Pow(Math.Sin(Math.PI * i / mouth.CornerSteps), pointed);
        Vector3 In(double i, double metres, double up = Strokes.Lift)
        {
            int k = Math.Min((int)i, points.Length - 2);
            var at = Vector3.Lerp(points[k].Beyond(-metres), points[k + 1].Beyond(-metres), (float)(i - k));
            var (t, offset) = mouth.Place(at.X, at.Z);
            return at with { Y = mouth.Point(t, offset, up).Y };
        }
        int first = 0, last = 0;
        if (bed != null)
        {
            while (Wide(first) < planted) first++;
            last = Math.Min(points.Length - 1, mouth.CornerSteps - first); // a yard may cut it off
            bed.Lay((along, aside, up) => In(along / step, aside, up), first * step, last * step, along => Wide(along / step) / 2, along => Wide(along / step) / 2);
        }
        for (int i = 0; i + 1 < points.Length; i++)
        {
            bool isInBed = i >= first && i < last;
            if (!isInBed || !mouth.IsGate)
            {
                Line(setts, line, Strokes.White);
                Line(fromAfar, line * broad, Strokes.Faint(RoadSurface.Asphalt, Strokes.White, 1 / broad));
            }
            if (isInBed && !mouth.IsGate) continue;
            Roadside.Flag(setts, Course(1), In(i, Wide(i)), In(i + 1, Wide(i + 1)), In(i + 1, 0), In(i, 0));
            Roadside.Flags(fromAfar, Course(1), In(i, Wide(i)), In(i + 1, Wide(i + 1)), In(i + 1, 0), In(i, 0));

            void Line(MeshBuilder into, double thick, Vector3 colour)
            {
                double under = isInBed ? .12 : 0; // a bed is laid in other steps: specks of asphalt would show between both
                into.Face(Vector3.UnitY, colour, In(i, Wide(i) + thick), In(i + 1, Wide(i + 1) + thick), In(i + 1, Wide(i + 1) - under), In(i, Wide(i) - under));
            }
        }
    }

    static void AcrossMain(MeshBuilder mesh, Mouth mouth, float deep)
    {
        var strokes = new Strokes(mesh, mouth.MainCurve, Strokes.Lift, deep);
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
        {
            strokes.Stop(mouth.MainAt - way * (mouth.Opening + 6.5), way, mouth.Main.LaneWidth, .5);
            Strokes.Zebra(mesh, (t, o) => mouth.MainCurve.At(mouth.MainAt - way * (mouth.Opening + t)).Beside(o, Strokes.Lift), mouth.MainHalf - .6, 1.2, 4.8, deep);
        }
    }

    /// Before railways and one-lane stretches.
    void AtCrossings()
    {
        foreach (var crossing in region.Record.Rails.Crossings) Stops(crossing.Road, crossing.At, Crossing.Bars + .9, region.RoadRecords[crossing.Road].LaneWidth);
        foreach (var control in region.Record.Controls.Where(c => c.Kind == ControlKind.OneLane))
            Stops(control.Road, region.Roads[control.Road].Nearest(control.X, control.Z).S, control.Length / 2 + 16, 3.75);

        void Stops(string road, double middle, double before, double lane)
        {
            Strokes.Across(pieces, (mesh, deep) => { foreach (int way in (ReadOnlySpan<int>)[-1, 1]) new Strokes(mesh, region.Roads[road], Strokes.Lift, deep).Stop(middle - way * before, way, lane); });
        }
    }
}
