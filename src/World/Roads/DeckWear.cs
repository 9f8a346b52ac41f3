namespace Roadmirth.World;

/// What lorries see of a bridge while they cross it: joints where it may grow in the sun, oil that these shake off, drains.
sealed class DeckWear(Pieces pieces, Layout region, Road road)
{
    static readonly Vector3 steel = Hex(0x6E6A66), mortar = Hex(0x7F7B76), gap = Hex(0x2E2A28);
    /// Middle of the right-hand lane.
    const double lane = 1.87;
    /// So many metres behind a joint.
    const double oily = 16;
    readonly Curve curve = region.Roads[road.Id];

    /// Between two joints.
    public void Build(double from, double to)
    {
        var (mesh, joint, farJoint) = (pieces.Mesh(), pieces.Mesh(), pieces.Mesh());
        Bands(joint, from, -5, 5, -.62, [(-.24, mortar), (-.07, steel), (.07, gap), (.24, steel), (.62, mortar)]);
        Bands(farJoint, from, -5, 5, -.62, [(-.24, mortar), (.24, Vector3.Lerp(steel, gap, .29f)), (.62, mortar)]); // thinner than a pixel its irons would flicker
        pieces.Add(Engine.Ground.Repairs, [joint, farJoint], [22, 150]);
        foreach (int way in (ReadOnlySpan<int>)[-1, 1]) Oil(mesh, Math.Round(from), way);
        for (double s = from + 10; s < to - 2; s += 20) Drains(mesh, s);
        pieces.Add(Engine.Ground.Repairs, mesh, 150);
    }

    /// Iron grates at both kerbs.
    void Drains(MeshBuilder mesh, double s)
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            Bands(mesh, s, side * 4.82 - .15, side * 4.82 + .15, -.42, [(-.36, steel), (-.06, gap), (.06, steel), (.36, gap), (.42, steel)]);
    }

    /// Side by side: if one lay on another, they would flicker.
    void Bands(MeshBuilder mesh, double s, double left, double right, double from, ReadOnlySpan<(double To, Vector3 Colour)> bands)
    {
        var a = curve.At(s + from);
        foreach (var (to, colour) in bands)
        {
            var b = curve.At(s + to);
            mesh.Face(Vector3.UnitY, colour, On(a, left, .016), On(a, right, .016), On(b, right, .016), On(b, left, .016));
            a = b;
        }
    }

    Vector3 On(Station at, double column, double high) => at.Beside(RoadWear.Offset(column, region.WidthAt(road, at.S) / 2), high);

    void Oil(MeshBuilder mesh, double joint, int way) =>
        Stain(mesh, joint, joint + way * oily, [(way * lane - .7, 1), (way * lane - .2, .80f), (way * lane + .2, .80f), (way * lane + .7, 1)], t => Smooth(0, .12, t) * Smooth(1, .3, t));

    /// Darkens the deck, whose seams go on under it. Corners remember whole metres exactly.
    void Stain(MeshBuilder mesh, double from, double to, (double Column, float Dark)[] across, Func<double, float> strength)
    {
        var rows = new List<(Vector3, Vector3, Vector2)[]>();
        for (double s = from; Math.Abs(s - from) <= Math.Abs(to - from); s += Math.Sign(to - from))
        {
            var at = curve.At(s);
            float here = strength((s - from) / (to - from));
            rows.Add([.. across.Select(c => (On(at, c.Column, .012), RoadSurface.Shade(road, s) * (1 - (1 - c.Dark) * here), RoadWear.Place(c.Column, s, Math.Min(from, to))))]);
        }
        mesh.Road(rows, RoadWear.Asphalt);
    }
}
