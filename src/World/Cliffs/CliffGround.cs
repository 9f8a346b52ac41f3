using static Roadmirth.World.PlaneMaths;

namespace Roadmirth.World;

/// The ground before and behind a cliff. It has one height every three metres: it stays low until well behind the face, so that no
/// slope comes through the rock, and comes up under the strip that leads from the rock's edge into the hill.
sealed class CliffGround : IGroundwork
{
    /// From one height of the ground to the next, across.
    public const float Cell = (float)GroundShape.Step * 1.42f;
    /// How far behind the foot the strip must reach to hide that.
    public const float Least = 2 * Cell + 1;
    const float under = .4f, square = 16;
    readonly List<(CliffSample A, CliffSample B)> stretches = [];
    /// Which of them are near a square of the ground: it asks for many thousand places.
    readonly Dictionary<(int, int), List<int>> near = [];
    readonly RoadsideCliffGenerator cliff;
    readonly float reach;

    public CliffGround(RoadsideCliffGenerator cliff, CliffPath path)
    {
        this.cliff = cliff;
        for (int k = 0; k < path.Segments; k++)
        {
            if (!path.CanGenerateSegment(k)) continue;
            var samples = path.Samples(k, 4);
            for (int i = 0; i + 1 < samples.Length; i++) stretches.Add((samples[i], samples[i + 1]));
        }
        reach = stretches.Count == 0 ? 0 : stretches.Max(one => cliff.roadClearance + one.A.ScreeWidth + one.A.Depth) + Behind + cliff.terrainTopBlendWidth + Cell;
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var (a, b) in stretches) (min, max) = (Vector3.Min(min, Vector3.Min(a.PathPosition, b.PathPosition)), Vector3.Max(max, Vector3.Max(a.PathPosition, b.PathPosition)));
        Bounds = (min.X - reach, min.Z - reach, max.X + reach, max.Z + reach);
        for (int k = 0; k < stretches.Count; k++)
        {
            var (a, b) = (stretches[k].A.PathPosition, stretches[k].B.PathPosition);
            for (int j = Square(Math.Min(a.Z, b.Z) - reach); j <= Square(Math.Max(a.Z, b.Z) + reach); j++)
                for (int i = Square(Math.Min(a.X, b.X) - reach); i <= Square(Math.Max(a.X, b.X) + reach); i++)
                {
                    if (!near.TryGetValue((i, j), out var here)) near[(i, j)] = here = [];
                    here.Add(k);
                }
        }
    }

    static int Square(double at) => (int)Math.Floor(at / square);

    /// How far the strip behind the edge reaches.
    float Behind => Math.Max(cliff.topBlendWidth, Least);

    public (double MinX, double MinZ, double MaxX, double MaxZ) Bounds { get; }
    public (Area, float)? Paved => null;

    public float Height(double x, double z, float hill)
    {
        if (!Find(x, z, out var at, out float aside)) return hill;
        float foot = cliff.roadClearance + at.ScreeWidth, low = at.PathPosition.Y + cliff.terrainBaseHeightOffset;
        if (aside < foot + Cell) return low;
        float edge = foot + at.Depth, end = edge + Behind, away = Math.Clamp((aside - edge) / Behind, 0, 1);
        float top = at.CliffTop.Y + cliff.terrainTopHeightOffset, strip = float.Lerp(top, hill, away * away * (3 - 2 * away));
        return aside >= end ? hill : strip - under * Blend.Smooth(end, end - Cell, aside);
    }

    public double Away(double x, double z) => !Find(x, z, out var at, out float aside) ? reach : Math.Max(0, aside - (cliff.roadClearance + at.ScreeWidth + at.Depth + Cell));

    public float IntoCut(double x, double z) => Find(x, z, out var at, out float aside) ? aside - cliff.roadClearance - at.ScreeWidth : 0;

    /// The cliff's nearest place, and how far to its side of the path this is.
    bool Find(double x, double z, out CliffSample sample, out float aside)
    {
        var p = new Vector3((float)x, 0, (float)z);
        (sample, aside) = (default, 0);
        float nearest = reach * reach;
        if (!near.TryGetValue((Square(x), Square(z)), out var here)) return false;
        foreach (int k in here)
        {
            var (a, b) = stretches[k];
            float t = ShareOfSegment(p, a.PathPosition, b.PathPosition);
            var on = Vector3.Lerp(a.PathPosition, b.PathPosition, t);
            float squared = ToXZ(p - on).LengthSquared();
            if (squared >= nearest) continue;
            float along = XZDot(p - on, Vector3.Lerp(a.Side, b.Side, t));
            if (along < MathF.Sqrt(squared) * .7f) continue; // on the road's side, or beyond an end
            (nearest, aside) = (squared, MathF.Sqrt(squared));
            sample = (t < .5f ? a : b) with
            {
                PathPosition = on, CliffTop = Vector3.Lerp(a.CliffTop, b.CliffTop, t), Height = float.Lerp(a.Height, b.Height, t), Depth = float.Lerp(a.Depth, b.Depth, t), ScreeWidth = float.Lerp(a.ScreeWidth, b.ScreeWidth, t),
            };
        }
        return nearest < reach * reach;
    }
}
