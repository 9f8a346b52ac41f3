using Roadmirth.World;

namespace Roadmirth.TestDrive;

/// Where a careful driver keeps his truck on a region's main loop, every two metres: in the right lane, through the trucks'
/// gate of a toll, round the corners.
sealed class LoopLine
{
    public readonly record struct Spot(Vector3 At, float Heading, string Road, double S);

    const int step = 2, corner = 9; // metres; spots
    readonly Layout layout;
    readonly List<Spot> spots = [];

    public int Count => spots.Count;
    public Spot this[int index] => spots[Math.Clamp(index, 0, spots.Count - 1)];

    public LoopLine(Layout layout)
    {
        this.layout = layout;
        foreach (var leg in layout.Record.MainLoop.Legs)
        {
            var (road, curve, way) = (layout.RoadRecords[leg.Road], layout.Roads[leg.Road], Math.Sign(leg.To - leg.From));
            var next = new List<Spot>();
            for (double s = leg.From; way * (leg.To - s) > 0; s += way * step)
            {
                var at = curve.At(s);
                next.Add(new(at.Beside(Aside(road, s) * way), (float)(at.Heading + (way < 0 ? 180 : 0)), leg.Road, s));
            }
            Join(next);
        }
    }

    double Aside(Road road, double s)
    {
        if (layout.Has(road, "oneLane", s)) return 0;
        double lane = road.LaneWidth / 2, most = layout.WidthAt(road, s) / 2 - 1.9;
        foreach (var toll in road.Sections)
        {
            if (toll.Kind != "toll") continue;
            var gates = layout.Record.Controls.First(control => control.Kind == "toll" && control.Road == road.Id);
            var truck = gates.Lanes!.First(gate => gate.For == "truck");
            double gate = Math.Sqrt((truck.X - gates.X) * (truck.X - gates.X) + (truck.Z - gates.Z) * (truck.Z - gates.Z));
            double near = Math.Clamp(1 - Math.Max(toll.From - s, s - toll.To) / 60, 0, 1);
            lane = Math.Max(lane, Math.Min(most, lane + (gate - lane) * near * near * (3 - 2 * near)));
        }
        return lane;
    }

    /// A curve from one road into the next.
    void Join(List<Spot> next)
    {
        if (spots.Count > corner && next.Count > corner)
        {
            spots.RemoveRange(spots.Count - corner, corner);
            next.RemoveRange(0, corner);
            var (from, to) = (spots[^1], next[0]);
            float far = Vector3.Distance(from.At, to.At), reach = far * .45f;
            Vector3 a = from.At, b = a + Ahead(from) * reach, d = to.At, c = d - Ahead(to) * reach;
            int parts = (int)(far * 1.1f / step);
            for (int i = 1; i < parts; i++)
            {
                float t = i / (float)parts, u = 1 - t;
                var way = (b - a) * (3 * u * u) + (c - b) * (6 * u * t) + (d - c) * (3 * t * t);
                spots.Add(new(a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t),
                    MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, from.Road, from.S));
            }
        }
        spots.AddRange(next);
    }

    static Vector3 Ahead(Spot spot) => new(MathF.Sin(spot.Heading * MathF.PI / 180), 0, MathF.Cos(spot.Heading * MathF.PI / 180));

    /// The nearest spot, not far from the last one.
    public int Near(Vector3 at, int last)
    {
        int best = last;
        for (int i = last; i < last + 15; i++) if (Vector3.DistanceSquared(this[i].At, at) < Vector3.DistanceSquared(this[best].At, at)) best = i;
        return Math.Min(best, Count - 1);
    }

    /// How fast one may go here, to be slow enough in every bend to come.
    public float Speed(int from, float limit)
    {
        for (int i = from; i + 8 < Count && i < from + 150; i += 3)
        {
            float bend = MathF.Abs(MathF.IEEERemainder(this[i + 8].Heading - this[i].Heading, 360)) / (8 * step) * MathF.PI / 180;
            limit = Math.Min(limit, MathF.Sqrt(1.5f / Math.Max(bend, 1e-4f) + 2.4f * Math.Max(0, i - from - 4)));
        }
        return limit;
    }
}
