namespace Roadmirth.World;

/// A point on the edge of the pavement and the way out of it. Inward: how far a bed would reach into the road there. IsPlanted: one runs from here to the next point.
readonly record struct EdgePoint(Vector3 Position, Vector3 Out, double Inward = 0, bool IsPlanted = false)
{
    public Vector3 Beyond(double metres, double up = 0) => Position + Out * (float)metres + Vector3.UnitY * (float)up;
}

enum EdgeKind { Verge, Pavement, Bridge }

/// A stretch of pavement edge that looks the same all along. Corners of mouths have no distances of their own.
sealed record EdgeRun(EdgeKind Kind, EdgePoint[] Points, Road Road, int Side, double From, double To, Mouth? Corner = null);

/// All edges of all roads: what runs beside a road is swept along them.
static class Edges
{
    public static List<EdgeRun> All(Layout region, Mouth[] mouths, StreetBeds beds)
    {
        var runs = new List<EdgeRun>();
        foreach (var road in region.Record.Roads.Where(r => !r.IsYard))
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Along(runs, region, road, side, mouths, beds);
        var yards = region.Places.Select(place => new Area(place.Yard)).ToArray();
        foreach (var mouth in mouths)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var points = mouth.Corner(side).TakeWhile(p => !yards.Any(yard => yard.Contains(p.Position.X, p.Position.Z))).ToArray();
                var kind = region.PavementAt(mouth.Main, mouth.MainAt) != null ? EdgeKind.Pavement : EdgeKind.Verge;
                if (points.Length > 1) runs.Add(new(kind, points, mouth.Side, side, 0, 0, mouth));
            }
        return runs;
    }

    static void Along(List<EdgeRun> runs, Layout region, Road road, int side, Mouth[] mouths, StreetBeds beds)
    {
        var curve = region.Roads[road.Id];
        var points = new List<EdgePoint>();
        EdgeKind? kind = null;
        double start = 0, last = 0;
        foreach (double s in Stations(region, road, mouths).Union(beds.Ends(road, side)).Order())
        {
            last = s;
            var now = KindAt(region, road, s, side, mouths);
            var at = curve.At(s);
            var point = new EdgePoint(at.Beside(side * region.WidthAt(road, s) / 2), at.Right * side, beds.Reach(road, s, side), beds.At(road, s, side));
            if (now != kind)
            {
                if (now != null && points.Count > 0) points.Add(point); // neighbours share the point between them
                Close(s);
                (kind, start) = (now, s);
            }
            if (now != null) points.Add(point);
        }
        Close(last);

        void Close(double s)
        {
            if (points.Count > 1) runs.Add(new(kind!.Value, [.. points], road, side, start, s));
            points = [];
        }
    }

    static EdgeKind? KindAt(Layout region, Road road, double s, int side, Mouth[] mouths)
    {
        foreach (var m in mouths)
        {
            if (m.Opens(road, s, side, -.01)) return null;
            if (m.Side == road && Math.Abs(s - m.SideAt) < m.End - .01) return null;
        }
        if (region.Has(road, SectionKind.Tunnel, s)) return null;
        if (region.Has(road, SectionKind.Bridge, s)) return EdgeKind.Bridge;
        return region.PavementAt(road, s) != null ? EdgeKind.Pavement : EdgeKind.Verge;
    }

    /// Even steps, and exactly every distance at which something begins or ends.
    public static double[] Stations(Layout region, Road road, Mouth[] mouths, double step = 4)
    {
        var (from, to) = region.Ends(region.Roads[road.Id], road.Sections);
        var marks = new SortedSet<double> { from, to };
        for (double s = Math.Ceiling((from + .5) / step) * step; s < to - .5; s += step) marks.Add(s);
        foreach (var m in mouths)
        {
            if (m.MiddleOn(road) is { } at) Mark(at - m.Opening, at + m.Opening);
            if (m.Side == road) Mark(m.SideAt + m.Way * m.End, m.SideAt);
        }
        foreach (var q in road.Sections) Mark(q.From, q.To, q.From - q.Taper, q.To + q.Taper);
        foreach (var town in region.Record.Towns) foreach (var p in town.Pavements) if (p.Road == road.Id) Mark(p.From, p.To);
        return [.. marks];

        void Mark(params ReadOnlySpan<double> all) { foreach (double s in all) if (s > from && s < to) marks.Add(s); }
    }
}
