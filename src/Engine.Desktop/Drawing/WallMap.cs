using System.Runtime.InteropServices;

namespace Roadmirth.Engine.Desktop;

/// What houses hide from one view: a coarse picture of how near their walls are. In a town half of all triangles lie behind them.
sealed class WallMap
{
    const int Width = 256, Height = 128;
    /// Metres: farther away houses hide little, and nothing nearer than the second is looked at.
    const float Reach = 250, Near = .3f;
    /// One over the distance; 0 where no wall stands.
    readonly float[] walls = new float[Width * Height];
    /// Where a wall begins and ends in each row.
    readonly float[] from = new float[Height], to = new float[Height];
    bool isEmpty = true;

    public void Clear()
    {
        if (!isEmpty) Array.Clear(walls);
        isEmpty = true;
    }

    /// Eye and view are those of the land where they stand.
    public void Add(List<Bulk> houses, Vector3 eye, in Matrix4x4 view)
    {
        var frustum = new Frustum(view);
        foreach (ref readonly var house in CollectionsMarshal.AsSpan(houses))
        {
            var half = house.Half;
            var around = new Vector3(half.X + half.Z, half.Y, half.X + half.Z);
            if (Vector3.DistanceSquared(house.Middle, eye) > Reach * Reach || !frustum.Sees(house.Middle - around, house.Middle + around)) continue;
            var (sin, cos) = MathF.SinCos(house.Heading * MathF.PI / 180);
            Vector3 x = new Vector3(cos, 0, -sin) * half.X, y = new(0, half.Y, 0), z = new Vector3(sin, 0, cos) * half.Z;
            Add(house.Middle, x, y, z, eye, view);
            Add(house.Middle, z, y, x, eye, view);
            Add(house.Middle, y, x, z, eye, view);
        }
    }

    /// Of two sides that look away from each other one sees at most one.
    void Add(Vector3 middle, Vector3 outward, Vector3 a, Vector3 b, Vector3 eye, in Matrix4x4 view)
    {
        float side = Vector3.Dot(eye - middle, outward);
        if (MathF.Abs(side) <= outward.LengthSquared()) return;
        middle += outward * MathF.Sign(side);
        Span<Vector4> corners = [Seen(middle - a - b, view), Seen(middle + a - b, view), Seen(middle + a + b, view), Seen(middle - a + b, view)];
        Span<Vector3> shown = stackalloc Vector3[5];
        int count = 0;
        for (int i = 0; i < corners.Length; i++)
        {
            var (here, next) = (corners[i], corners[(i + 1) % corners.Length]);
            if (here.W >= Near) shown[count++] = OnMap(here);
            if (here.W >= Near != next.W >= Near) shown[count++] = OnMap(Vector4.Lerp(here, next, (Near - here.W) / (next.W - here.W)));
        }
        if (count > 2) Fill(shown[..count]);
    }

    static Vector4 Seen(Vector3 at, in Matrix4x4 view) => Vector4.Transform(new Vector4(at, 1), view);

    /// With one over its distance, which is even along a wall.
    static Vector3 OnMap(Vector4 seen) => new((seen.X / seen.W + 1) * (Width / 2f), (seen.Y / seen.W + 1) * (Height / 2f), 1 / seen.W);

    void Fill(ReadOnlySpan<Vector3> corners)
    {
        float low = Height, high = 0;
        foreach (var corner in corners) (low, high) = (Math.Min(low, corner.Y), Math.Max(high, corner.Y));
        int first = Math.Max(0, (int)MathF.Ceiling(low - .5f)), end = Math.Min(Height, (int)MathF.Floor(high - .5f) + 1);
        if (first >= end) return;
        from.AsSpan(first, end - first).Fill(Width);
        to.AsSpan(first, end - first).Clear();
        var slope = Vector3.Zero; // across the largest triangle, since the others may be slivers
        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 a = corners[i], b = corners[(i + 1) % corners.Length];
            if (i > 0 && Vector3.Cross(a - corners[0], b - corners[0]) is var across && MathF.Abs(across.Z) > MathF.Abs(slope.Z)) slope = across;
            if (a.Y > b.Y) (a, b) = (b, a);
            for (int row = Math.Max(first, (int)MathF.Ceiling(a.Y - .5f)); row < end && row + .5f <= b.Y; row++)
            {
                float x = a.X + (b.X - a.X) * (row + .5f - a.Y) / Math.Max(b.Y - a.Y, 1e-6f);
                (from[row], to[row]) = (Math.Min(from[row], x), Math.Max(to[row], x));
            }
        }
        if (slope.Z == 0) return;
        isEmpty = false;
        float right = -slope.X / slope.Z, up = -slope.Y / slope.Z;
        for (int row = first; row < end; row++)
        {
            int left = Math.Max(0, (int)MathF.Ceiling(from[row] - .5f)), last = Math.Min(Width, (int)MathF.Floor(to[row] - .5f) + 1);
            float near = corners[0].Z + (row + .5f - corners[0].Y) * up + (left + .5f - corners[0].X) * right;
            for (int i = row * Width + left; i < row * Width + last; i++, near += right) if (near > walls[i]) walls[i] = near;
        }
    }

    /// Whether a box lies behind walls altogether. View: as its space is seen.
    public bool Hides(Vector3 min, Vector3 max, in Matrix4x4 view)
    {
        if (isEmpty) return false;
        Vector3 least = new(float.MaxValue), most = new(float.MinValue), size = max - min;
        Vector4 first = Seen(min, view), x = view.X * size.X, y = view.Y * size.Y, z = view.Z * size.Z;
        for (int i = 0; i < 8; i++)
        {
            var corner = first;
            if ((i & 1) != 0) corner += x;
            if ((i & 2) != 0) corner += y;
            if ((i & 4) != 0) corner += z;
            if (corner.W < Near) return false;
            var at = OnMap(corner);
            (least, most) = (Vector3.Min(least, at), Vector3.Max(most, at));
        }
        // one pixel more on each side: the map is coarse
        int left = (int)Math.Clamp(least.X - 1, 0, Width - 1), right = (int)Math.Clamp(most.X + 1, 0, Width - 1);
        int low = (int)Math.Clamp(least.Y - 1, 0, Height - 1), high = (int)Math.Clamp(most.Y + 1, 0, Height - 1);
        for (int row = low; row <= high; row++)
            foreach (float wall in walls.AsSpan(row * Width + left, right - left + 1)) if (wall < most.Z) return false;
        return true;
    }
}
