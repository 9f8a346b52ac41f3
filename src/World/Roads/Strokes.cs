namespace Roadmirth.World;

/// Paint laid along a road's curve. For a view from afar it is broad and faint, before lines get thinner than a pixel and break into dots.
readonly struct Strokes(MeshBuilder mesh, Curve curve, double lift, float broad = 1)
{
    public static readonly Vector3 White = Hex(0xEFEBE0), Yellow = Hex(0xF0B73A);
    public const double Lift = .03;

    public bool IsFromAfar => broad > 1;

    /// What one sees of paint that covers a share of a floor.
    public static Vector3 Faint(Vector3 floor, Vector3 colour, double share) => Vector3.SquareRoot(Mix(floor * floor, colour * colour, share));

    /// Paint across a road gets thinner than a pixel much sooner, above all for who sits in a cab: it grows deeper and fainter, until nobody sees it.
    /// It does so in many small steps, each of them quick: in a few large ones a stop line was seen to dissolve.
    public static void Across(Pieces pieces, Action<MeshBuilder, float> paint) =>
        pieces.Add(Engine.Ground.Marks, [.. ((float[])[1, 1.4f, 2, 2.8f, 4, deepest]).Select(deep => { var mesh = pieces.Mesh(); paint(mesh, deep); return mesh; })], [50, 59, 70, 84, 100, 160])?.Slowly = 1;

    const float deepest = 6;

    /// From one distance to another, beside the centre line by an offset that may change. Column: where it is as worn as the road.
    public void Ribbon(double from, double to, Func<double, double> offset, double width, Vector3 colour, double column)
    {
        (width, colour) = (width * broad, Faint(RoadSurface.Asphalt, colour, 1 / broad));
        int steps = Math.Max(1, (int)Math.Ceiling((to - from) / 4.01));
        for (int i = 0; i < steps; i++)
            Paint(from + (to - from) * i / steps, from + (to - from) * (i + 1) / steps, s => offset(s) - width / 2, s => offset(s) + width / 2, colour, column - width / 2, column + width / 2);
    }

    public void Ribbon(double from, double to, double offset, double width, Vector3 colour) => Ribbon(from, to, _ => offset, width, colour, offset);

    /// A stop line across the right-hand lane; way is the direction of travel.
    public void Stop(double s, int way, double lane, double thick = .45) =>
        Paint(s, s - way * thick * broad, _ => way * .25, _ => way * (lane - .1), Faint(RoadSurface.Asphalt, White, 1 / broad), way * .25, way * (lane - .1));

    void Paint(double s, double t, Func<double, double> left, Func<double, double> right, Vector3 colour, double leftColumn, double rightColumn)
    {
        var (path, up) = (curve, lift);
        (Vector3, Vector3, Vector2)[] Row(double q) =>
            [(path.At(q).Beside(left(q), up), colour, RoadWear.Place(leftColumn, q, s)), (path.At(q).Beside(right(q), up), colour, RoadWear.Place(rightColumn, q, s))];
        mesh.Road([Row(s), Row(t)], RoadWear.Lines);
    }

    /// Bars for people to cross on, in the end but a band twice as deep; the function gives a point by way along the road and offset.
    public static void Zebra(MeshBuilder mesh, Func<double, double, Vector3> at, double half, double from, double to, float deep)
    {
        const double bar = .52, apart = 1;
        if (deep == deepest)
        {
            (from, to) = (from - (to - from) / 2, to + (to - from) / 2);
            Bar(-half, half, Faint(RoadSurface.Asphalt, White, bar / apart / 2));
        }
        else for (double o = -half + .2; o < half - .4; o += apart) Bar(o, o + bar, White);

        void Bar(double left, double right, Vector3 colour)
        {
            (Vector3, Vector3, Vector2) Corner(double t, double p) => (at(t, p), colour, RoadWear.Place(p, t, from));
            mesh.Road([[Corner(from, left), Corner(from, right)], [Corner(to, left), Corner(to, right)]], RoadWear.Lines);
        }
    }
}
