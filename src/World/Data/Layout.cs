namespace Roadmirth.World;

/// A region's record with its curves built, and the questions that every builder asks about its roads.
public sealed class Layout
{
    public readonly RegionRecord Record;
    public readonly Dictionary<string, Curve> Roads, Rails;
    public readonly Dictionary<string, Road> RoadRecords;
    public readonly Place[] Places;

    public Layout(RegionRecord record)
    {
        Record = record;
        Roads = record.Roads.ToDictionary(r => r.Id, r => new Curve(r.Points, r.CrestMetres));
        Rails = record.Rails.Splines.ToDictionary(r => r.Id, r => new Curve(r.Points, r.CrestMetres));
        RoadRecords = record.Roads.ToDictionary(r => r.Id);
        Places = [.. record.Sites, .. record.Stops];
    }

    /// Paved width at a distance; wider and narrower sections ease in and out over their taper.
    public double WidthAt(Road road, double s)
    {
        double width = road.Width;
        foreach (var q in road.Sections.Where(q => q.Width != null))
        {
            double t = Math.Clamp(1 - Math.Max(Math.Max(q.From - s, s - q.To), 0) / Math.Max(q.Taper, 1e-6), 0, 1);
            if (t > 0) width = road.Width + (q.Width!.Value - road.Width) * t;
        }
        return width;
    }

    public static bool Has(Road road, string kind, double s, double margin = 0) =>
        road.Sections.Any(q => q.Kind == kind && s >= q.From - margin && s <= q.To + margin);

    /// The pavement beside a road at a distance along it, if there is one: it makes the place a town street.
    public Pavement? PavementAt(Road road, double s) =>
        Record.Towns.SelectMany(t => t.Pavements).FirstOrDefault(p => p.Road == road.Id && s >= p.From && s <= p.To);
}
