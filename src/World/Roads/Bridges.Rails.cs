namespace Roadmirth.World;

/// What carries a railway.
static partial class Bridges
{
    /// Steel lattice beside the track: one sees through it. From afar it is one band, as its beams would break into dashes.
    static void Truss(Pieces pieces, Curve curve, Section section, Vector3 coat)
    {
        const double half = 2.3, low = -1.1, high = 1.5, panel = 4;
        double from = section.From - 2, to = section.To + 2, step = (to - from) / Math.Round((to - from) / panel);
        int panels = (int)Math.Round((to - from) / step);
        for (int first = 0; first < panels; first += 15)
        {
            MeshBuilder near = pieces.Mesh(.03f), far = pieces.Mesh(), band = pieces.Mesh();
            for (int k = first; k < Math.Min(first + 15, panels); k++)
            {
                Station a = curve.At(from + k * step), b = curve.At(from + (k + 1) * step);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    var rim = new Rim(a, b, side, half, half);
                    var (foot, top) = k % 2 == 0 ? (rim.A(0, low + .4), rim.B(0, high - .2)) : (rim.A(0, high - .2), rim.B(0, low + .4));
                    foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
                    {
                        foreach (var (over, under) in (ReadOnlySpan<(double, double)>)[(high, high - .34), (low + .5, low)])
                            foreach (int face in (ReadOnlySpan<int>)[-1, 1]) rim.Strip(mesh, rim.Out * face, coat * (face > 0 ? 1 : .82f), face * .14, over, face * .14, under);
                        mesh.Tube(foot, top, .11f, .11f, mesh == near ? 4 : 3, coat * .96f, false);
                    }
                    foreach (int face in (ReadOnlySpan<int>)[-1, 1]) rim.Strip(band, rim.Out * face, coat, 0, .5, 0, low);
                    rim.Strip(near, Vector3.UnitY, coat * 1.12f, -.14, high, .14, high);
                    near.Box(rim.A(0, (low + high) / 2), new(.2f, (float)(high - low), .2f), coat * .92f);
                }
                foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far, band])
                {
                    mesh.Face(-Vector3.UnitY, coat * .6f, a.Beside(-half, low + .1), b.Beside(-half, low + .1), b.Beside(half, low + .1), a.Beside(half, low + .1));
                    mesh.Face(Vector3.UnitY, stoneDark, a.Beside(-half, -.3), b.Beside(-half, -.3), b.Beside(half, -.3), a.Beside(half, -.3));
                }
            }
            pieces.Add(Engine.Ground.Solid, [near, far, band], [160, 300, 1500], shadow: true)?.Slowly = 5;
        }
    }

    /// A slender one below the track: one sees the canyon over it.
    static void Girder(Pieces pieces, Curve curve, Section section, Vector3 coat)
    {
        const double half = 1.7, low = -.75, high = -.25, panel = 4;
        double from = section.From - 2, to = section.To + 2, step = (to - from) / Math.Round((to - from) / panel);
        var mesh = pieces.Mesh(.03f);
        for (double s = from; s < to - .01; s += step)
        {
            Station a = curve.At(s), b = curve.At(s + step);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var rim = new Rim(a, b, side, half, half);
                rim.Strip(mesh, rim.Out, coat * .6f, 0, high, 0, low);
                rim.Strip(mesh, rim.Out, coat * .9f, .12, high, .12, high - .12);
                rim.Strip(mesh, Vector3.UnitY, coat * 1.2f, -.1, high, .12, high);
                mesh.Box(rim.A(.04, (low + high) / 2), new(.12f, (float)(high - low), .12f), coat * .75f);
            }
            mesh.Face(-Vector3.UnitY, coat * .45f, a.Beside(-half, low), b.Beside(-half, low), b.Beside(half, low), a.Beside(half, low));
            mesh.Face(Vector3.UnitY, stoneDark, a.Beside(-half, -.3), b.Beside(-half, -.3), b.Beside(half, -.3), a.Beside(half, -.3));
        }
        pieces.Add(Engine.Ground.Solid, mesh, 1500, shadow: true);
    }
}
