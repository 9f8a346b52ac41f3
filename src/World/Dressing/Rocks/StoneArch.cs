namespace Roadmirth.World;

/// A road runs through it. What weather left of a wall between two others: their beds run on through it, its ends are hidden in them.
sealed class StoneArch(Beds beds, Station at, double height)
{
    /// Metres: half of its opening at the road, and how far it reaches to both sides.
    const double half = 14, reach = 36;
    /// How high its opening is, as a share of its height, and how round.
    const double open = .64, round = 2.4;
    const double thick = 6, worn = 3.4, buried = -4;
    readonly double crown = height * open, lift = -at.Position.Y;

    public void Build(MeshBuilder mesh, bool isNear)
    {
        (mesh.Pose, mesh.Fabric) = (Matrix4x4.Identity, Fabric.Rock);
        double[] columns = isNear ? [0, .03, .08, .16, .28, .45, .7, 1] : [0, .08, .3, 1];
        var rows = Rows(isNear ? 2.4 : 6);
        var below = rows.Where(row => row.Y <= crown).ToArray();
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                mesh.Rows([.. rows.Select(row => columns.Select(share => Point(row, double.Lerp(Inner(row), reach, share) * side, face)).ToArray())], at.Ahead * face, Looks);
            mesh.Rows([.. below.Select(row => new[] { -1, -.4, .4, 1 }.Select(across => Point(row, Inner(row) * side, across)).ToArray())], -at.Right * side - Vector3.UnitY * .5f, Looks);
            mesh.Rows([.. columns.Select(share => new[] { -1, 1 }.Select(across => Point(rows[^1], reach * share * side, across)).ToArray())], Vector3.UnitY, static _ => Vector3.UnitY);
        }
    }

    /// How far a bed stands out there, and its colour.
    readonly record struct Row(double Y, double Out, int Bed, Vector3 Colour);

    /// Lines of the walls' beds from the ground to above its top, with others between them where it would have corners.
    Row[] Rows(double apart)
    {
        var lines = beds.All.SelectMany(Sandstone.Profile).Select(edge => new Row(edge.Y + lift, edge.Out, edge.Bed, edge.Colour)).ToArray();
        double[] rounded = [.. new[] { .80, .90, .96, .99, 1 }.Select(share => share * crown)];
        var rows = new List<Row>();
        for (int i = 0; i + 1 < lines.Length; i++)
        {
            var (a, b) = (lines[i], lines[i + 1]);
            if (b.Y < buried || a.Y > height * 1.3) continue;
            int steps = Math.Max(1, (int)((b.Y - a.Y) / apart));
            foreach (double y in Enumerable.Range(0, steps).Select(k => double.Lerp(a.Y, b.Y, k / (double)steps)).Concat(rounded.Where(y => y > a.Y && y < b.Y)).Order())
            {
                double share = (y - a.Y) / (b.Y - a.Y);
                rows.Add(new(y, double.Lerp(a.Out, b.Out, share), a.Bed, Mix(a.Colour, b.Colour, share)));
            }
        }
        return [.. rows];
    }

    /// Where its opening ends: soft beds have worn back.
    double Inner(Row row) => row.Y >= crown ? 0 : half * Math.Sqrt(1 - Math.Pow(Math.Max(row.Y, 0) / crown, round)) - .5 * Math.Min(row.Out, 0) * Smooth(crown, .8 * crown, row.Y);

    /// It sags in the middle, where least is left of it.
    double Top(double x) => height * (.80 + .32 * Math.Pow(Math.Abs(x + 4) / reach, 2)) + 2 * (Noise.At(x / 7, 3, 93) - .5);

    /// Across: from its back, -1, to its front.
    (Vector3, Vector3) Point(Row row, double x, double across)
    {
        double y = Math.Min(row.Y, Top(x)), relief = row.Out + 1.8 * (Noise.At(x / 9 + row.Bed, across > 0 ? 1 : 7, 94) - .5);
        return (at.Beside(x, y) + at.Ahead * (float)((Deep(x, y) + relief) * across), row.Colour * (.92f + .14f * Noise.At(x / 11, row.Y / 6, 95)));
    }

    /// How far its faces are from its middle: rounded towards its opening and its top, broad where it grows out of the walls.
    double Deep(double x, double y)
    {
        double opening = (Math.Sqrt(Math.Pow(x / half, 2) + Math.Pow(Math.Max(y, 0) / crown, round)) - 1) * half;
        return thick + 3 * Smooth(1.6 * half, reach, Math.Abs(x)) - Rounded(opening) - Rounded(Top(x) - y);

        static double Rounded(double from) => from is var inside && inside < worn ? worn * (1 - Math.Sqrt(1 - Math.Pow(1 - Math.Max(inside, 0) / worn, 2))) : 0;
    }

    /// As if nothing but its great form took light: low sun would cover it with stripes.
    Vector3 Looks(Vector3 place)
    {
        const double step = .5;
        var from = place - at.Position;
        double x = Vector3.Dot(from, at.Right), y = from.Y, z = Vector3.Dot(from, at.Ahead);
        double across = (Deep(x + step, y) - Deep(x - step, y)) / (2 * step), up = (Deep(x, y + step) - Deep(x, y - step)) / (2 * step);
        return Vector3.Normalize(at.Ahead * (float)Math.Clamp(z / 2, -1, 1) - at.Right * (float)across - Vector3.UnitY * (float)up);
    }
}
