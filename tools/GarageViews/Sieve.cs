using System.Threading.Tasks;

namespace Roadmirth.GarageViews;

/// One look: brings a place to pixels times its distance ahead, and that distance. What is nearer than so many metres, and not behind, is seen in any case.
readonly record struct View(Matrix4x4 Place, float Near, float Behind = float.NegativeInfinity);

/// Finds out which triangles can be seen at all: it looks from many places.
sealed class Sieve(IEnumerable<View> views, int wide, int tall)
{
    /// What lies as little behind something else shows from the next place.
    const float slack = .6f, share = .02f;

    /// Three corners a triangle. The last ones only hide others; the judged ones from "clear" on hide nothing.
    public bool[] Seen(Vector3[] corners, int judged, int clear = int.MaxValue)
    {
        var seen = new bool[judged / 3];
        Parallel.ForEach(views, () => new float[wide * tall], (view, _, depths) =>
        {
            Array.Clear(depths);
            for (int i = 0; i < corners.Length / 3; i++) if (i * 3 < clear || i * 3 >= judged) Fill(view, corners.AsSpan(i * 3, 3), (at, near) => { depths[at] = MathF.Max(depths[at], near); return false; });
            for (int i = 0; i < seen.Length; i++)
                if (!seen[i] && (IsNear(view, corners.AsSpan(i * 3, 3)) || Fill(view, corners.AsSpan(i * 3, 3), (at, near) => 1 / near < 1 / depths[at] * (1 + share) + slack))) seen[i] = true;
            return depths;
        }, _ => { });
        return seen;
    }

    static bool IsNear(in View view, ReadOnlySpan<Vector3> corners)
    {
        foreach (var corner in corners) if (Vector4.Transform(corner, view.Place).W is var away && away < view.Near && away > view.Behind) return true;
        return false;
    }

    /// Gives each pixel that a triangle covers, with 1 / distance, until somebody has seen enough.
    bool Fill(in View view, ReadOnlySpan<Vector3> corners, Func<int, float, bool> isEnough)
    {
        Span<Vector3> p = stackalloc Vector3[3];
        for (int k = 0; k < 3; k++)
        {
            var at = Vector4.Transform(corners[k], view.Place);
            if (at.W < view.Near) return false;
            p[k] = new(at.X / at.W, at.Y / at.W, 1 / at.W);
        }
        var (min, max) = (Vector3.Min(p[0], Vector3.Min(p[1], p[2])), Vector3.Max(p[0], Vector3.Max(p[1], p[2])));
        if (max.X < 0 || max.Y < 0 || min.X >= wide || min.Y >= tall) return false;
        float area = Cross(p[0], p[1], p[2].X, p[2].Y);
        if (area == 0) return false;
        for (int y = Math.Max(0, (int)min.Y); y <= Math.Min(tall - 1, (int)max.Y); y++)
            for (int x = Math.Max(0, (int)min.X); x <= Math.Min(wide - 1, (int)max.X); x++)
            {
                float a = Cross(p[1], p[2], x + .5f, y + .5f) / area, b = Cross(p[2], p[0], x + .5f, y + .5f) / area, c = 1 - a - b;
                if (a >= 0 && b >= 0 && c >= 0 && isEnough(y * wide + x, a * p[0].Z + b * p[1].Z + c * p[2].Z)) return true;
            }
        return false;
    }

    static float Cross(Vector3 a, Vector3 b, float x, float y) => (b.X - a.X) * (y - a.Y) - (b.Y - a.Y) * (x - a.X);
}
