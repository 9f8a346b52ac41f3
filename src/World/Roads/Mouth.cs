namespace Roadmirth.World;

/// Where a side road or a yard lane opens into a road that runs through. Both kerbs are rounded by an arc that touches both roads.
///
///   t   distance from the crossing's middle along the side road
///   W   half the width of the road that runs through
///   w   half the width of the side road
///   r   corner radius
///   half width at t = w + r - sqrt(r² - (W + r - t)²)      for W ≤ t ≤ W + r
public sealed class Mouth
{
    public readonly Junction Junction;
    public readonly Road Main, Side;
    public readonly Curve MainCurve, SideCurve;
    public readonly double MainAt, MainHalf, SideAt, SideHalf, Radius;
    /// 1: the side road's distances grow away from the crossing, −1: they shrink.
    public readonly int Way;
    /// 1: it leaves to the right of the main road, −1: to the left.
    public readonly int SideOfMain;
    readonly Vector3 centre, ahead, right, mainAhead;

    Mouth(Layout region, Junction junction, RoadEnd end, int way)
    {
        Junction = junction;
        Main = region.RoadRecords[junction.Roads[0].Road];
        Side = region.RoadRecords[end.Road];
        (MainCurve, SideCurve) = (region.Roads[Main.Id], region.Roads[Side.Id]);
        (MainAt, SideAt, Radius, Way) = (junction.Roads[0].At, end.At, junction.CornerRadius, way);
        MainHalf = region.WidthAt(Main, MainAt) / 2;
        SideHalf = region.WidthAt(Side, SideAt + Way * (MainHalf + Radius)) / 2;
        var main = MainCurve.At(MainAt);
        centre = main.Position;
        mainAhead = main.Ahead;
        ahead = SideCurve.At(SideAt + Way).Ahead * Way;
        right = new(ahead.Z, 0, -ahead.X);
        SideOfMain = Vector3.Dot(ahead, main.Right) > 0 ? 1 : -1;
    }

    /// A road that ends at the junction has one mouth there, one that crosses has two.
    public static Mouth[] All(Layout region) => [.. region.Record.Junctions.SelectMany(junction => junction.Roads.Skip(1).SelectMany(end =>
    {
        double length = region.Roads[end.Road].Length;
        int[] ways = end.At < 1 ? [1] : end.At > length - 1 ? [-1] : [1, -1];
        return ways.Select(way => new Mouth(region, junction, end, way));
    }))];

    public bool IsGate => Junction.Kind == "gate";
    /// Distance along the side road at which its corners end.
    public double End => MainHalf + Radius;
    /// Half of the gap in the main road's edge.
    public double Opening => SideHalf + Radius;

    public double HalfWidth(double t)
    {
        double u = Math.Clamp(End - t, 0, Radius);
        return SideHalf + Radius - Math.Sqrt(Radius * Radius - u * u);
    }

    /// A point of the surface. It leaves the main road level with its edge and reaches the side road's own height where the corners end.
    public Vector3 Point(double t, double offset, double lift = 0)
    {
        var flat = centre + ahead * (float)t + right * (float)offset;
        double through = MainCurve.Height(MainAt + Vector3.Dot(right, mainAhead) * offset);
        double own = SideCurve.Height(SideAt + Way * t);
        return flat with { Y = (float)(through + (own - through) * Smooth(MainHalf, End, t) + lift) };
    }

    /// One rounded corner from the main road's edge to the side road's edge.
    internal IEnumerable<EdgePoint> Corner(int side)
    {
        int steps = (int)Math.Ceiling(Radius * 1.57 / 1.6);
        for (int i = 0; i <= steps; i++)
        {
            double a = i * Math.PI / 2 / steps;
            var p = Point(End - Radius * Math.Cos(a), side * (SideHalf + Radius - Radius * Math.Sin(a)));
            yield return new(p, Vector3.Normalize(ahead * (float)Math.Cos(a) + right * (float)(side * Math.Sin(a))));
        }
    }
}
