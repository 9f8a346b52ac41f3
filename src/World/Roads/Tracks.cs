namespace Roadmirth.World;

/// Ballast, sleepers and rails along the region's railways, and the boards on which roads cross them.
static class Tracks
{
    /// Single sleepers would flicker from afar: level by level they become one with the ballast, which is as dark as both then.
    static readonly float[] until = [30, 65, float.MaxValue];
    const float together = .55f;
    static readonly Vector3 ballast = Hex(0x9A9086), ballastDark = Hex(0x827970), sleeper = Hex(0x5E4A3C), steel = Hex(0xB9AFA6), board = Hex(0x55504E);

    public static void Build(Pieces pieces, Layout region)
    {
        foreach (var rail in region.Record.Rails.Splines)
        {
            var curve = region.Rails[rail.Id];
            var (from, to) = region.Ends(curve, rail.Sections);
            for (double start = from; start < to - 1; start += 30)
            {
                double end = Math.Min(start + 30, to);
                pieces.Add(Engine.Ground.Solid, [.. until.Select((_, level) => Part(start, end, level / (until.Length - 1f)))], until);
            }

            MeshBuilder Part(double start, double end, float blurred)
            {
                var (mesh, middle) = (pieces.Mesh(), Mix(ballast, sleeper, together * blurred));
                Lay(mesh, curve, rail, start, end, blurred < 1 ? 6 : 15, middle);
                for (double s = start; s < end && blurred < 1; s += .75)
                {
                    Station a = curve.At(s - .13), b = curve.At(s + .13);
                    mesh.Face(Vector3.UnitY, Mix(sleeper * (.92f + .16f * Noise.Dice((int)(s * 4), 3)), middle, blurred), a.Beside(-1.25, -.13), b.Beside(-1.25, -.13), b.Beside(1.25, -.13), a.Beside(1.25, -.13));
                }
                return mesh;
            }
        }
        foreach (var crossing in region.Record.Rails.Crossings) Boards(pieces, region, crossing);
    }

    static void Lay(MeshBuilder mesh, Curve curve, Rail rail, double start, double end, double step, Vector3 middle)
    {
        var bed = new List<(Vector3, Vector3)[]>();
        for (double s = start; ; s = Math.Min(s + step, end))
        {
            var at = curve.At(s);
            double foot = Layout.Has(rail.Sections, curve, SectionKind.Bridge, s) ? -.25 : -1.4;
            bed.Add([(at.Beside(foot < -1 ? -3.4 : -1.9, foot), ballastDark), (at.Beside(-1.7, -.18), ballast), (at.Beside(-1.2, -.18), middle), (at.Beside(1.2, -.18), middle), (at.Beside(1.7, -.18), ballast), (at.Beside(foot < -1 ? 3.4 : 1.9, foot), ballastDark)]);
            if (s >= end) break;
        }
        mesh.Rows(bed);
        foreach (double o in (ReadOnlySpan<double>)[-.75, .75])
            for (double s = start; s < end - .01; s += step)
            {
                Station a = curve.At(s), b = curve.At(Math.Min(s + step, end));
                mesh.Face(Vector3.UnitY, steel, a.Beside(o - .05, .02), b.Beside(o - .05, .02), b.Beside(o + .05, .02), a.Beside(o + .05, .02));
                if (step > 10) continue;
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                    mesh.Face(a.Right * side, sleeper * 1.2f, a.Beside(o + side * .05, .02), b.Beside(o + side * .05, .02), b.Beside(o + side * .05, -.16), a.Beside(o + side * .05, -.16));
            }
    }

    /// Rubber between and beside the rails.
    static void Boards(Pieces pieces, Layout region, Crossing crossing)
    {
        var (mesh, rail) = (pieces.Mesh(.05f), region.Rails[crossing.Rail]);
        double half = region.WidthAt(region.RoadRecords[crossing.Road], crossing.At) / 2 + .8;
        foreach (var (a, b) in (ReadOnlySpan<(double, double)>)[(-2.3, -.82), (-.68, .68), (.82, 2.3)])
            for (double d = -half; d < half - .1; d += 1.2)
            {
                Station p = rail.At(crossing.RailAt + d), q = rail.At(crossing.RailAt + d + 1.14);
                mesh.Face(Vector3.UnitY, board, p.Beside(a, .035), q.Beside(a, .035), q.Beside(b, .035), p.Beside(b, .035));
            }
        pieces.Add(Engine.Ground.Repairs, mesh, 400);
    }
}
