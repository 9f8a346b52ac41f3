namespace Roadmirth.World;

/// Shapes around a loop that runs clockwise.
static class MeshUtils
{
    const float least = .001f;

    public static Draft CreatePolygon(List<Vector3> loop)
    {
        var draft = new Draft();
        foreach (var corner in loop) draft.Add(corner, Vector3.UnitY, new(corner.X, corner.Z));
        var turned = Enumerable.Reverse(loop).ToList(); // ears are cut off the other way round
        draft.Triangles.AddRange(PlaneMaths.TriangulatePolygonXZ(turned).Select(index => loop.Count - 1 - index));
        return draft;
    }

    /// To the outside of a corner. It isn't longer where the corner is sharp.
    public static Vector3 GetMiterNormal(Vector3 prev, Vector3 curr, Vector3 next) =>
        Turns.Unit(Vector3.Cross(Turns.Unit(curr - prev), Vector3.UnitY) + Vector3.Cross(Turns.Unit(next - curr), Vector3.UnitY));

    /// Two bands that fall outwards from the loop.
    public static Draft CreateBeveledCurb(List<Vector3> loop, float curbHeight, float curbWidth, float bevelHeight, float bevelWidth) =>
        Bands(loop, side => [Vector3.Zero, side * bevelWidth - Vector3.UnitY * bevelHeight, side * curbWidth - Vector3.UnitY * curbHeight], isClosed: false);

    /// A box half its width away from the loop, all around.
    public static Draft CreateCurbStrip(List<Vector3> loop, float width, float height) => Bands(loop, side =>
    {
        Vector3 inner = side * (width / 2), outer = side * (width * 1.5f), down = Vector3.UnitY * height;
        return [inner, outer, outer - down, inner - down];
    }, isClosed: true);

    /// Strips between lines that run beside the loop, their fronts outside.
    static Draft Bands(List<Vector3> loop, Func<Vector3, Vector3[]> profile, bool isClosed)
    {
        var draft = new Draft();
        int n = loop.Count;
        Vector3[][] rings = [.. loop.Select((corner, i) => profile(GetMiterNormal(loop[(i + n - 1) % n], corner, loop[(i + 1) % n])).Select(offset => corner + offset).ToArray())];
        float along = 0;
        for (int i = 0; i < n; i++)
        {
            Vector3[] here = rings[i], there = rings[(i + 1) % n];
            float next = along + Vector3.Distance(loop[i], loop[(i + 1) % n]);
            for (int k = 0; k < here.Length - (isClosed ? 0 : 1); k++)
            {
                int m = (k + 1) % here.Length;
                draft.AppendQuad(there[k], here[k], there[m], here[m], Draft.CalculateQuadNormal(there[k], here[k], there[m]), new(next, k), new(along, k), new(next, k + 1), new(along, k + 1));
            }
            along = next;
        }
        return draft;
    }

    /// Corners become true arcs that touch both edges. Where one arc ends in the next, or has no length, one corner is enough: several
    /// in one place have no outside.
    public static List<Vector3> GenerateFilletedLoop(IReadOnlyList<(Vector3 At, float Radius)> corners, int arcSubdivisions)
    {
        var loop = new List<Vector3>();
        int n = corners.Count;
        for (int i = 0; i < n && n > 2; i++)
        {
            var (corner, radius) = corners[i];
            Vector3 into = Turns.Unit(corner - corners[(i + n - 1) % n].At), away = Turns.Unit(corners[(i + 1) % n].At - corner);
            float angle = MathF.Acos(Math.Clamp(Vector3.Dot(-into, away), -1, 1));
            if (radius <= least || angle < MathF.PI / 180 || into == Vector3.Zero || away == Vector3.Zero) { Add(corner); continue; }
            float tangent = radius / MathF.Tan(angle / 2);
            var centre = corner + Turns.Unit(away - into) * (radius / MathF.Sin(angle / 2));
            Vector3 from = Turns.Unit(corner - into * tangent - centre), to = Turns.Unit(corner + away * tangent - centre);
            float sweep = Turns.Signed(from, to, Vector3.UnitY);
            for (int k = 0; k <= arcSubdivisions; k++) Add(centre + Vector3.Transform(from, Turns.About(Vector3.UnitY, sweep * k / arcSubdivisions)) * radius);
        }
        if (loop.Count > 1 && Vector3.Distance(loop[^1], loop[0]) < least) loop.RemoveAt(loop.Count - 1);
        return loop;

        void Add(Vector3 at) { if (loop.Count == 0 || Vector3.Distance(loop[^1], at) >= least) loop.Add(at); }
    }
}
