namespace Roadmirth.Models;

/// A sheet that hides a parked truck: drawn tight over whatever stands out, in folds towards the floor. One sees that it is a
/// truck, and not which.
public static class DustSheet
{
    const int around = 120;
    const float loose = .07f, hem = .24f, slope = .12f;

    /// Over the truck of that name, in its place.
    public static Model Over(string truck) => Casting.Once("sheet over " + truck, f => Drape(f, Corners(Fleet.Get(truck))));

    /// Both sides alike: what stands out on one of them holds the sheet on neither.
    static Vector3[] Corners(Model model) => [.. model.Levels[1].Pieces.Where(piece => !model.Joints[piece.Joint].Name.StartsWith(Aerials.Prefix, StringComparison.Ordinal)).SelectMany(piece => piece.Mesh.Load().Vertices.Select(corner => corner.Position + model.Joints[piece.Joint].Pivot))
        .SelectMany(at => new[] { at, at with { X = -at.X } })];

    static void Drape(Forge f, Vector3[] corners)
    {
        f.Keep = true;
        f.Smooth = 80;
        f.Fixed(Slot.Load, 0xE6DFD0);
        float top = corners.Max(corner => corner.Y), middle = (corners.Min(corner => corner.Z) + corners.Max(corner => corner.Z)) / 2;
        int rows = f.Level == 0 ? 32 : 12;
        var heights = Enumerable.Range(0, rows + 1).Select(i => float.Lerp(top, hem, i / (float)rows)).ToArray();
        var held = Soften([.. heights.Select(Hold)]);
        var rings = held.Select((reach, i) => Enumerable.Range(0, around).Select(k => Corner(reach, i, k)).ToArray()).ToList();
        f.Loft(rings, caps: false);
        var ridge = new Vector3(0, top + loose, rings[0].Average(at => at.Z));
        for (int k = 0; k < around; k++) f.Tri(rings[0][k], rings[0][(k + 1) % around], ridge, Vector3.UnitY);
        f.Done();

        // how far out it is held in each direction by what stands at this height or above; what is higher holds it like a tent
        float[] Hold(float y) => [.. Enumerable.Range(0, around).Select(k =>
        {
            var (sin, cos) = MathF.SinCos(k * MathF.Tau / around);
            return corners.Where(corner => corner.Y >= MathF.Min(y, top - .1f)).Max(corner => corner.X * sin + (corner.Z - middle) * cos + MathF.Max(0, corner.Y - y) * slope) + loose;
        })];

        // where the way out from the middle meets the first of the lines that hold it; folds grow towards the floor
        Vector3 Corner(float[] reach, int i, int k)
        {
            float angle = k * MathF.Tau / around, way = float.MaxValue, ahead = (reach[0] - reach[around / 2]) / 2, down = i / (float)rows;
            for (int j = 0; j < around; j++)
                if (MathF.Cos(angle - j * MathF.Tau / around) is > .05f and var share) way = MathF.Min(way, (reach[j] - ahead * MathF.Cos(j * MathF.Tau / around)) / share);
            var (sin, cos) = MathF.SinCos(angle);
            float fold = MathF.Sin(angle * 19 + MathF.Sin(angle * 5) * 2) * .65f + MathF.Sin(angle * 11 + 1) * .35f;
            way += fold * .1f * down * down;
            return new(sin * way, heights[i] + (i == rows ? fold * .04f : 0), middle + ahead + cos * way);
        }
    }

    /// Cloth has no steps.
    static float[][] Soften(float[][] held) => [.. held.Select((_, i) =>
        Enumerable.Range(0, around).Select(k => Enumerable.Range(-2, 5).Average(step => held[Math.Clamp(i + step, 0, held.Length - 1)][k])).ToArray())];

    /// A card on a string, with what the truck costs.
    public static Model Tag(string price) => Casting.Once("price tag " + price, f =>
    {
        float wide = Forge.Width(price, .3f) + .5f;
        f.Keep = true;
        f.Smooth = 1;
        f.Fixed(Slot.Load, 0xF4E7CC);
        f.Box(Vector3.Zero, new(wide, .6f, .03f), .01f);
        f.Fixed(Slot.Load, 0xC8402F);
        f.Box(new(0, -.265f, 0), new(wide, .07f, .034f));
        f.Fixed(Slot.Load, 0x6A5A48);
        f.Pair(() => f.Rod(new(wide * .34f, .28f, 0), new(.03f, .62f, -.02f), .012f, 5));
        f.Fixed(Slot.Load, 0x2B2622);
        f.Text(price, new(0, .03f, .016f), 0, .3f, .19f);
    });
}
