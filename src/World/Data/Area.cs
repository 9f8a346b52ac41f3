namespace Roadmirth.World;

/// A closed outline on the ground.
public sealed class Area
{
    public readonly Point[] Ring;
    public readonly double MinX, MinZ, MaxX, MaxZ;

    public Area(Point[] ring)
    {
        Ring = ring;
        (MinX, MinZ, MaxX, MaxZ) = (ring.Min(p => p.X), ring.Min(p => p.Z), ring.Max(p => p.X), ring.Max(p => p.Z));
    }

    public bool Contains(double x, double z)
    {
        if (x < MinX || x > MaxX || z < MinZ || z > MaxZ) return false;
        bool inside = false;
        for (int i = 0, j = Ring.Length - 1; i < Ring.Length; j = i++)
            if (Ring[i].Z > z != Ring[j].Z > z && x < (Ring[j].X - Ring[i].X) * (z - Ring[i].Z) / (Ring[j].Z - Ring[i].Z) + Ring[i].X)
                inside = !inside;
        return inside;
    }

    /// Distance from the outline, wherever the point is.
    public double FromOutline(double x, double z, Func<Point, Point, bool>? skip = null)
    {
        double best = 1e18;
        for (int i = 0, j = Ring.Length - 1; i < Ring.Length; j = i++)
        {
            if (skip?.Invoke(Ring[j], Ring[i]) == true) continue;
            double dx = Ring[i].X - Ring[j].X, dz = Ring[i].Z - Ring[j].Z;
            double t = Math.Clamp(((x - Ring[j].X) * dx + (z - Ring[j].Z) * dz) / (dx * dx + dz * dz), 0, 1);
            double ex = x - Ring[j].X - dx * t, ez = z - Ring[j].Z - dz * t;
            best = Math.Min(best, ex * ex + ez * ez);
        }
        return Math.Sqrt(best);
    }

    public bool Within(double x, double z, double margin) =>
        x > MinX - margin && x < MaxX + margin && z > MinZ - margin && z < MaxZ + margin && (Contains(x, z) || FromOutline(x, z) < margin);
}
