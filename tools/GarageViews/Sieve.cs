using System.Numerics;
using System.Threading.Tasks;
using Roadmirth.Models;

namespace Roadmirth.GarageViews;

/// Finds out which triangles can be seen through the door at all: it looks through it from many places in the hall, and by
/// way of the floor, which mirrors.
sealed class Sieve(IEnumerable<Vector2> places)
{
    const float door = Workshop.Depth / 2, half = Workshop.DoorWidth / 2 + .3f, high = Workshop.DoorHeight + .2f, pixel = .012f;
    /// What lies as little behind something else shows from the next place.
    const float slack = .6f, share = .02f;
    const int wide = (int)(2 * half / pixel), tall = (int)(high / pixel);

    readonly Vector3[] eyes = [.. from at in places where at.Y < door - 1 from height in new[] { 1.8f, 4, 7.8f, -1.8f, -5 } select new Vector3(at.X, height, at.Y)];

    /// Three corners a triangle, in the hall's space. The last ones only hide others.
    public bool[] Seen(Vector3[] corners, int judged)
    {
        var seen = new bool[judged / 3];
        for (int i = 0; i < seen.Length; i++) seen[i] = Nearest(corners, i) < door + 1;
        Parallel.ForEach(eyes, () => new float[wide * tall], (eye, _, depths) =>
        {
            Array.Clear(depths);
            for (int i = 0; i < corners.Length / 3; i++)
                if (Nearest(corners, i) >= door + 1) Fill(eye, corners.AsSpan(i * 3, 3), (at, near) => { depths[at] = MathF.Max(depths[at], near); return false; });
            for (int i = 0; i < seen.Length; i++)
                if (!seen[i] && Fill(eye, corners.AsSpan(i * 3, 3), (at, near) => 1 / near < 1 / depths[at] * (1 + share) + slack)) seen[i] = true;
            return depths;
        }, _ => { });
        return seen;
    }

    static float Nearest(Vector3[] corners, int triangle) => MathF.Min(corners[triangle * 3].Z, MathF.Min(corners[triangle * 3 + 1].Z, corners[triangle * 3 + 2].Z));

    /// Gives each pixel of the doorway that a triangle covers, with 1 / distance, until somebody has seen enough.
    static bool Fill(Vector3 eye, ReadOnlySpan<Vector3> corners, Func<int, float, bool> isEnough)
    {
        Span<Vector3> p = stackalloc Vector3[3];
        for (int k = 0; k < 3; k++)
        {
            var way = corners[k] - eye;
            p[k] = new((eye.X + way.X * (door - eye.Z) / way.Z + half) / pixel, (eye.Y + way.Y * (door - eye.Z) / way.Z) / pixel, 1 / way.Z);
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
