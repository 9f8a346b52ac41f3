namespace Roadmirth.World;

/// A planted wedge between white lines, which parts the lanes beside it.
static class FlowerWedge
{
    const double line = .16, step = 1.1, room = .34;

    /// Broad end and tip; half: of the broad end. `at` gives a place by the way towards the tip and aside.
    public static void Build(Pieces pieces, Layout region, MeshBuilder mesh, Func<double, double, Vector3> at, double from, double to, double half)
    {
        var plant = region.Record.Ground.IsDesert ? Plants.Agave : Streets.Cushion;
        double Half(double t) => half * Math.Max(0, to - t) / (to - from);
        mesh.Face(Vector3.UnitY, Strokes.White, at(from - line, -half), at(from - line, half), at(from, half), at(from, -half));
        for (double t = from, next; t < to; t = next)
        {
            next = Math.Min(to, t + step);
            mesh.Face(Vector3.UnitY, Markings.Sett, at(t, -Half(t)), at(t, Half(t)), at(next, Half(next)), at(next, -Half(next)));
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                mesh.Face(Vector3.UnitY, Strokes.White, at(t, side * Half(t)), at(t, side * (Half(t) + line)), at(next, side * (Half(next) + line)), at(next, side * Half(next)));
            if (Half(next) > room) pieces.Put(plant, at((t + next) / 2, 0), t * 77, .5f); // so low that a trailer rolls over it
        }
    }
}
