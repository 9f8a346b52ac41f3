
namespace Roadmirth.World;

/// A place on a curve: where it is and which way the curve runs there.
public readonly record struct Station(double S, Vector3 Position, double Heading)
{
    public Vector3 Ahead => new((float)Math.Sin(Heading * Math.PI / 180), 0, (float)Math.Cos(Heading * Math.PI / 180));
    public Vector3 Right => new((float)Math.Cos(Heading * Math.PI / 180), 0, -(float)Math.Sin(Heading * Math.PI / 180));
    public Vector3 Beside(double right, double up = 0) => Position + Right * (float)right + Vector3.UnitY * (float)up;
}

/// The centre line of a road or a railway: straight legs, arcs of an exact radius, parabolas over crests and dips.
public sealed class Curve
{
    readonly List<double> x = [], z = [], heading = [], along = [];
    readonly double[] stations, levels;
    readonly double halfCrest;

    public double Length { get; }
    public IReadOnlyList<double> Along => along;

    public Curve(Point[] points, double crestMetres, double step = 2)
    {
        int n = points.Length;
        halfCrest = crestMetres / 2;
        levels = points.Select(p => p.Y).ToArray();
        stations = new double[n];
        double[] headings = new double[n - 1], legs = new double[n - 1], tangent = new double[n], turn = new double[n];
        for (int i = 0; i < n - 1; i++)
        {
            double dx = points[i + 1].X - points[i].X, dz = points[i + 1].Z - points[i].Z;
            headings[i] = Math.Atan2(dx, dz) * 180 / Math.PI;
            legs[i] = Math.Sqrt(dx * dx + dz * dz);
        }
        for (int i = 1; i < n - 1; i++)
        {
            turn[i] = TurnBetween(headings[i - 1], headings[i]);
            tangent[i] = points[i].Radius * Math.Tan(Math.Abs(turn[i]) * Math.PI / 360);
        }
        double s = 0;
        for (int i = 0; i < n - 1; i++)
        {
            var (dx, dz) = Direction(headings[i]);
            double length = legs[i] - tangent[i] - tangent[i + 1];
            double x0 = points[i].X + dx * tangent[i], z0 = points[i].Z + dz * tangent[i];
            if (i == 0) Add(x0, z0, headings[0], 0);
            int count = Math.Max(1, (int)Math.Ceiling(Math.Max(length, 0) / step));
            for (int j = 1; j <= count; j++) Add(x0 + dx * length * j / count, z0 + dz * length * j / count, headings[i], s + length * j / count);
            s += length;
            if (i + 1 == n - 1) break;
            stations[i + 1] = s;
            if (tangent[i + 1] <= 0) continue;
            double sign = Math.Sign(turn[i + 1]), radius = points[i + 1].Radius, arc = Math.Abs(turn[i + 1]) * Math.PI / 180 * radius;
            double cx = x[^1] + sign * radius * dz, cz = z[^1] - sign * radius * dx;
            count = Math.Max(2, (int)Math.Ceiling(arc / step));
            for (int j = 1; j <= count; j++)
            {
                double h = headings[i] + turn[i + 1] * j / count;
                var (ex, ez) = Direction(h);
                Add(cx - sign * radius * ez, cz + sign * radius * ex, h, s + arc * j / count);
            }
            stations[i + 1] = s + arc / 2;
            s += arc;
        }
        stations[n - 1] = Length = s;
    }

    void Add(double px, double pz, double h, double s) { x.Add(px); z.Add(pz); heading.Add(h); along.Add(s); }

    public double Height(double s)
    {
        int k = Math.Clamp(Array.BinarySearch(stations, s) is var found && found >= 0 ? found : ~found - 1, 0, stations.Length - 2);
        double t = Math.Clamp((s - stations[k]) / Math.Max(stations[k + 1] - stations[k], 1e-9), 0, 1);
        double y = levels[k] + (levels[k + 1] - levels[k]) * t;
        for (int i = Math.Max(1, k); i <= Math.Min(k + 1, stations.Length - 2); i++)
        {
            double before = stations[i] - stations[i - 1], after = stations[i + 1] - stations[i];
            double half = Math.Min(halfCrest, 0.5 * Math.Min(before, after)), d = half - Math.Abs(s - stations[i]);
            if (half > 0.5 && d > 0) y += ((levels[i + 1] - levels[i]) / after - (levels[i] - levels[i - 1]) / before) * d * d / (4 * half);
        }
        return y;
    }

    public Station At(double s)
    {
        double inside = Math.Clamp(s, 0, Length);
        int i = along.BinarySearch(inside);
        i = Math.Clamp(i >= 0 ? i : ~i - 1, 0, along.Count - 2);
        double span = along[i + 1] - along[i], t = span > 1e-9 ? (inside - along[i]) / span : 0;
        double h = heading[i] + TurnBetween(heading[i], heading[i + 1]) * t;
        var (dx, dz) = Direction(h);
        double beyond = s - inside;                                     // past its ends a curve runs on straight
        return new(s, new((float)(x[i] + (x[i + 1] - x[i]) * t + dx * beyond), (float)Height(inside),
            (float)(z[i] + (z[i + 1] - z[i]) * t + dz * beyond)), h);
    }

    /// The place nearest to a point, and how far away it is.
    public (double S, double Distance) Nearest(double px, double pz)
    {
        double best = double.MaxValue, at = 0;
        for (int i = 0; i + 1 < x.Count; i++)
        {
            double dx = x[i + 1] - x[i], dz = z[i + 1] - z[i], square = dx * dx + dz * dz;
            if (square < 1e-12) continue;
            double t = Math.Clamp(((px - x[i]) * dx + (pz - z[i]) * dz) / square, 0, 1);
            double ex = px - x[i] - dx * t, ez = pz - z[i] - dz * t, d = ex * ex + ez * ez;
            if (d < best) (best, at) = (d, along[i] + (along[i + 1] - along[i]) * t);
        }
        return (at, Math.Sqrt(best));
    }

    public static (double X, double Z) Direction(double heading) => (Math.Sin(heading * Math.PI / 180), Math.Cos(heading * Math.PI / 180));
    public static double TurnBetween(double a, double b) => ((b - a + 180) % 360 + 360) % 360 - 180;
}
