namespace Roadmirth.World;

/// Paint and tar laid along a road's curve.
readonly struct Strokes(MeshBuilder mesh, Curve curve, double lift)
{
    public static readonly Vector3 White = Hex(0xEFEBE0), Yellow = Hex(0xF0B73A);
    public const double Lift = .03;

    /// From one distance to another, beside the centre line by an offset that may change.
    public void Ribbon(double from, double to, Func<double, double> offset, double width, Vector3 colour)
    {
        int steps = Math.Max(1, (int)Math.Ceiling((to - from) / 4.01));
        for (int i = 0; i < steps; i++)
        {
            double s = from + (to - from) * i / steps, t = from + (to - from) * (i + 1) / steps;
            Station p = curve.At(s), q = curve.At(t);
            mesh.Face(Vector3.UnitY, colour, p.Beside(offset(s) - width / 2, lift), q.Beside(offset(t) - width / 2, lift),
                q.Beside(offset(t) + width / 2, lift), p.Beside(offset(s) + width / 2, lift));
        }
    }

    public void Ribbon(double from, double to, double offset, double width, Vector3 colour) => Ribbon(from, to, _ => offset, width, colour);

    /// A stop line across the right-hand lane; way is the direction of travel.
    public void Stop(double s, int way, double lane, double thick = .45)
    {
        Station a = curve.At(s), b = curve.At(s - way * thick);
        mesh.Face(Vector3.UnitY, White, a.Beside(way * .25, lift), a.Beside(way * (lane - .1), lift), b.Beside(way * (lane - .1), lift), b.Beside(way * .25, lift));
    }

    /// Bars for people to cross on; the function gives a point by way along the road and offset.
    public static void Zebra(MeshBuilder mesh, Func<double, double, Vector3> at, double half, double from, double to)
    {
        for (double o = -half + .2; o < half - .4; o += 1.0)
            mesh.Face(Vector3.UnitY, White, at(from, o), at(to, o), at(to, o + .52), at(from, o + .52));
    }
}
