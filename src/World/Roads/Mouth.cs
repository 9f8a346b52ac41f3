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
    /// The main road may go on under another name.
    readonly (Road Road, double At, int Way)? onwards;
    readonly Layout region;
    readonly Vector3 ahead, right;
    readonly int turn;
    /// A gate's.
    YardLevel? yard;

    Mouth(Layout region, Junction junction, RoadEnd end, int way, (Road, double, int)? onwards)
    {
        (this.region, this.onwards, Junction, Way) = (region, onwards, junction, way);
        Main = region.RoadRecords[junction.Roads[0].Road];
        Side = region.RoadRecords[end.Road];
        (MainCurve, SideCurve) = (region.Roads[Main.Id], region.Roads[Side.Id]);
        (MainAt, SideAt, Radius) = (junction.Roads[0].At, end.At, junction.CornerRadius);
        MainHalf = region.WidthAt(Main, MainAt) / 2;
        SideHalf = region.WidthAt(Side, SideAt + Way * (MainHalf + Radius)) / 2;
        var main = MainCurve.At(MainAt);
        ahead = SideCurve.At(SideAt + Way).Ahead * Way;
        right = new(ahead.Z, 0, -ahead.X);
        SideOfMain = Vector3.Dot(ahead, main.Right) > 0 ? 1 : -1;
        turn = Vector3.Dot(right, main.Ahead) > 0 ? 1 : -1;
    }

    public static Mouth[] All(Layout region)
    {
        Mouth[] all = [.. region.Record.Junctions.SelectMany(junction => Of(region, junction))];
        foreach (var place in region.Places)
            if (Array.FindAll(all, mouth => mouth.IsGate && mouth.Side.Place == place.Id) is { Length: > 0 } gates)
                foreach (var (gate, yard) in gates.Select(gate => (gate, new YardLevel(place, gates)))) gate.yard = yard;
        return all;
    }

    /// A road that ends at the junction has one mouth there, one that crosses has two; one that carries on the main road has none.
    static IEnumerable<Mouth> Of(Layout region, Junction junction)
    {
        var first = region.Roads[junction.Roads[0].Road];
        var main = first.At(junction.Roads[0].At).Ahead;
        bool ends = junction.Roads[0].At < 1 || junction.Roads[0].At > first.Length - 1;
        (Road, double, int)? onwards = null;
        var sides = new List<(RoadEnd End, int Way)>();
        foreach (var end in junction.Roads.Skip(1))
        {
            var curve = region.Roads[end.Road];
            int[] ways = end.At < 1 ? [1] : end.At > curve.Length - 1 ? [-1] : [1, -1];
            float along = Vector3.Dot(curve.At(end.At + ways[0]).Ahead, main);
            if (ends && Math.Abs(along) > .9f) onwards = (region.RoadRecords[end.Road], end.At, Math.Sign(along));
            else sides.AddRange(ways.Select(way => (end, way)));
        }
        return sides.Select(side => new Mouth(region, junction, side.End, side.Way, onwards));
    }

    public bool IsGate => Junction.Kind == JunctionKind.Gate;
    /// Distance along the side road at which its corners end.
    public double End => MainHalf + Radius;
    /// Half of the gap in the main road's edge.
    public double Opening => SideHalf + Radius;

    /// Whether a side (1: right) of a road at a distance lies within the opening, with a margin.
    public bool Opens(Road road, double s, int side, double margin = 0) =>
        MiddleOn(road) is { } middle && side == SideOfMain * (road == Main ? 1 : onwards!.Value.Way) && Math.Abs(s - middle) < Opening + margin;

    /// Where the crossing's middle lies on the road that runs through; nothing for other roads.
    public double? MiddleOn(Road road) => road == Main ? MainAt : onwards is { } next && next.Road == road ? next.At : null;

    public double HalfWidth(double t)
    {
        double u = Math.Clamp(End - t, 0, Radius);
        return SideHalf + Radius - Math.Sqrt(Radius * Radius - u * u);
    }

    /// Whether a place is paved for those who turn here.
    public bool Holds(double x, double z)
    {
        const double rim = .2;
        var (t, offset) = Place(x, z);
        return t > -MainHalf && t < End && Math.Abs(offset) < HalfWidth(t) + rim;
    }

    /// A point of the surface. It leaves the main road at its edge, climbs evenly, and becomes the side road where the corners end. In a yard it lies as that does.
    public Vector3 Point(double t, double offset, double lift = 0)
    {
        const double before = 5; // metres from the main road's edge: no yard begins there
        var side = SideCurve.At(SideAt + Way * t).Beside(offset * Way);
        var at = Vector3.Lerp(Edge(t, offset), side, Smooth(MainHalf, End, t)) with { Y = Height(t, offset) };
        if (yard != null) at.Y = float.Lerp(at.Y, yard.At(at.X, at.Z), Smooth(MainHalf, MainHalf + before, t));
        return at + Vector3.UnitY * (float)lift;
    }

    Vector3 Edge(double t, double offset)
    {
        double along = MainAt + offset * turn;
        return MainCurve.At(along).Beside(SideOfMain * region.WidthAt(Main, along) / 2) + ahead * (float)(t - MainHalf);
    }

    /// How high it lies there if both roads are straight.
    internal float Height(double t, double offset)
    {
        float edge = Edge(t, offset).Y;
        double own = SideCurve.Height(SideAt + Way * Math.Max(t, End));
        return (float)(edge + (own - edge) * Math.Clamp((t - MainHalf) / Radius, 0, 1));
    }

    /// Distance out of the crossing and to the right, as if both roads were straight.
    internal (double T, double Offset) Place(double x, double z)
    {
        var p = new Vector3((float)x, 0, (float)z) - MainCurve.At(MainAt).Position;
        return (Vector3.Dot(p, ahead), Vector3.Dot(p, right));
    }

    internal int CornerSteps => (int)Math.Ceiling(Radius * 1.57 / 1.6);

    /// One rounded corner from the main road's edge to the side road's edge.
    internal IEnumerable<EdgePoint> Corner(int side)
    {
        for (int i = 0; i <= CornerSteps; i++)
        {
            double a = i * Math.PI / 2 / CornerSteps;
            var p = Point(End - Radius * Math.Cos(a), side * (SideHalf + Radius - Radius * Math.Sin(a)));
            yield return new(p, Vector3.Normalize(ahead * (float)Math.Cos(a) + right * (float)(side * Math.Sin(a))));
        }
    }
}
