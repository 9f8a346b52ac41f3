namespace Roadmirth.World;

/// A region's record with its curves built, and the questions that every builder asks about its roads.
public sealed class Layout
{
    /// Scenery goes on beyond the region's rim by as much.
    public const double Margin = 360;
    const double runOut = 350, tubeEnd = 40;

    public readonly RegionRecord Record;
    public readonly Dictionary<string, Curve> Roads, Rails;
    public readonly Dictionary<string, Road> RoadRecords;
    public readonly Place[] Places;

    static readonly Lazy<Layout[]> whole = new(() => [.. RegionRecord.All.AsParallel().AsOrdered().Select(record => new Layout(record))]);
    /// Of all regions, for what spans them: routes, the map.
    public static IReadOnlyList<Layout> Whole => whole.Value;

    public Layout(RegionRecord record)
    {
        Record = record;
        Roads = record.Roads.ToDictionary(r => r.Id, r => new Curve(r.Points, r.CrestMetres));
        Rails = record.Rails.Splines.ToDictionary(r => r.Id, r => new Curve(r.Points, r.CrestMetres));
        RoadRecords = record.Roads.ToDictionary(r => r.Id);
        Places = [.. record.Sites, .. record.Stops];
    }

    /// Olives, vines and terracotta.
    public bool IsSouthern => Record.Ground.SingleTree == "olive";
    public bool IsByTheSea => Record.Terrain.Water.Any(static water => water.Kind == WaterKind.Sea);
    /// From the middle to the rim.
    public double Half => Record.SizeMetres / 2;
    /// From the middle to the end of the built ground.
    public double Reach => Half + Margin;

    /// The lane through a yard.
    public Road LaneOf(Place place) => Record.Roads.First(road => road.Place == place.Id);

    /// What stands there would be in the way of a yard's lane. Where it meets the road, long rigs swing wide.
    public bool IsOnYardLane(Place place, Vector3 p, double beside)
    {
        const double gate = 60, swing = 17; // metres
        var lane = Roads[LaneOf(place).Id];
        var (s, distance) = lane.Nearest(p.X, p.Z);
        return distance < (s < gate || s > lane.Length - gate ? swing : beside);
    }

    /// Whether a set piece needs the place, or comes nearer than that.
    public bool IsKeptClear(double x, double z, double margin = 0) =>
        Array.Exists(Record.SetPieces, piece => Math.Sqrt((piece.X - x) * (piece.X - x) + (piece.Z - z) * (piece.Z - z)) < piece.KeepClearRadius + margin);

    /// The road that passes nearest to a place, and where; of all or some of them.
    public (Road Road, Station At, double Distance) RoadBy(Vector3 place, Func<Road, bool>? counts = null)
    {
        var (nearest, at) = Record.Roads.Where(counts ?? (static _ => true)).Select(road => (road, Roads[road.Id].Nearest(place.X, place.Z))).MinBy(static near => near.Item2.Distance);
        return (nearest, Roads[nearest.Id].At(at.S), at.Distance);
    }

    /// Paved width at a distance; wider and narrower sections ease in and out over their taper.
    public double WidthAt(Road road, double s)
    {
        double width = road.Width;
        foreach (var q in road.Sections)
        {
            if (q.Width is not { } own) continue;
            double t = Math.Clamp(1 - Math.Max(Math.Max(q.From - s, s - q.To), 0) / Math.Max(q.Taper, 1e-6), 0, 1);
            if (t > 0) width = road.Width + (own - road.Width) * t;
        }
        return width;
    }

    /// Whether a road has a section of this kind at a distance. Beyond its ends it goes on as it ended.
    public bool Has(Road road, SectionKind kind, double s, double margin = 0) => Has(road.Sections, Roads[road.Id], kind, s, margin);

    public static bool Has(Section[] sections, Curve curve, SectionKind kind, double s, double margin = 0)
    {
        if (sections.Length == 0) return false;
        s = Math.Clamp(s, 0, curve.Length);
        foreach (var q in sections) if (q.Kind == kind && s >= q.From - margin && s <= q.To + margin) return true;
        return false;
    }

    /// The pavement beside a road at a distance along it, if there is one: it makes the place a town street.
    public Pavement? PavementAt(Road road, double s)
    {
        foreach (var town in Record.Towns)
            foreach (var p in town.Pavements) if (p.Road == road.Id && s >= p.From && s <= p.To) return p;
        return null;
    }

    /// Where a road or a railway is built from and to: past the rim it runs on as bare scenery, into a shut tunnel a little.
    public (double From, double To) Ends(Curve curve, Section[] sections)
    {
        double Beyond(double s)
        {
            var p = curve.At(s).Position;
            if (Math.Max(Math.Abs(p.X), Math.Abs(p.Z)) < Half - 1) return 0;
            return Has(sections, curve, SectionKind.Tunnel, s) ? tubeEnd : runOut;
        }
        return (-Beyond(0), curve.Length + Beyond(curve.Length));
    }

    /// Where a line lies on the ground, not on a bridge and not in a tunnel.
    public IEnumerable<Vector3> OpenAir(Curve curve, Section[] sections)
    {
        var (from, to) = Ends(curve, sections);
        for (double s = from; s < 0; s += 2) if (Open(s)) yield return curve.At(s).Position;
        foreach (double s in curve.Along) if (Open(s)) yield return curve.At(s).Position;
        for (double s = curve.Length + 2; s < to; s += 2) if (Open(s)) yield return curve.At(s).Position;
        bool Open(double s) => !Has(sections, curve, SectionKind.Bridge, s) && !Has(sections, curve, SectionKind.Tunnel, s);
    }

    /// Areas that touch the rim go on beyond it, as far as there is ground.
    public Point[] Beyond(Point[] area)
    {
        var ring = new List<Point>();
        for (int i = 0; i < area.Length; i++)
        {
            var (before, here, after) = (area[(i + area.Length - 1) % area.Length], area[i], area[(i + 1) % area.Length]);
            if (!OnRim(here)) { ring.Add(here); continue; }
            if (!OnRim(before)) ring.Add(here);
            ring.Add(here with { X = Out(here.X), Z = Out(here.Z) });
            if (!OnRim(after)) ring.Add(here);
        }
        return [.. ring];
        double Out(double value) => Math.Abs(value) > Half - .5 ? Math.Sign(value) * (Reach + 40) : value;
    }

    /// Lines that end at the rim run on straight and level.
    public Point[] BeyondLine(Point[] line)
    {
        var longer = line.ToList();
        if (OnRim(line[0])) longer.Insert(0, On(line[1], line[0]));
        if (OnRim(line[^1])) longer.Add(On(line[^2], line[^1]));
        return [.. longer];

        static Point On(Point from, Point to)
        {
            double dx = to.X - from.X, dz = to.Z - from.Z, far = (Margin + 40) * 1.3 / Math.Sqrt(dx * dx + dz * dz);
            return to with { X = to.X + dx * far, Z = to.Z + dz * far };
        }
    }

    bool OnRim(Point p) => Math.Max(Math.Abs(p.X), Math.Abs(p.Z)) > Half - .5;
}
