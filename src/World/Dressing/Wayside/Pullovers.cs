/*
 * Finds places for wheel tracks beside paved desert roads and draws them on the ground. The
 * constructor picks the ways and clears them, so it has to run before whatever else asks the same
 * clearings for room. Build then makes two levels of detail from the ways it kept.
 */
namespace Roadmirth.World;

/// Tracks in the sand beside desert roads, of those who stopped to look at the view and drove on. Nothing grows on them.
sealed class Pullovers
{
    /// <summary>
    /// verge is 1.41: the wheel's outer rim lies 1.11 from the middle, so a track's ends keep .3
    /// off the road's edge.
    /// </summary>
    const double apart = 70, step = 1.5, wheel = .85, half = .26, verge = wheel + half + .3, free = 1.2, village = 60;
    readonly GroundShape ground;
    readonly GroundCover cover;
    readonly List<Vector3[]> all = [];

    /// Takes its places from the clearings, and keeps them clear.
    public Pullovers(Layout region, Mouth[] mouths, GroundShape ground, GroundCover cover, Clearings clearings)
    {
        (this.ground, this.cover) = (ground, cover);
        // The list stays empty then, and Build adds nothing.
        if (!cover.IsDesert) return;
        Vector3[] houses = [.. region.Record.Towns.SelectMany(town => town.Houses).Select(ShopFronts.Middle)];
        foreach (var road in region.Record.Roads.Where(road => !road.IsYard && !road.IsDirt))
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var (curve, dice) = (region.Roads[road.Id], new Random(road.Id.Length * 53 + side));
                // Starts lie 42 to 112 m apart.
                for (double s = 40 + 35 * dice.NextDouble(); s < curve.Length - 80; s += apart * (.6 + dice.NextDouble()))
                {
                    double length = 30 + 26 * dice.NextDouble(), far = 2 + 3.6 * dice.NextDouble();
                    if (!Streets.IsOpen(region, mouths, road, s + length / 2, side, length / 2 + 4) || region.PavementAt(road, s) != null || region.Has(road, SectionKind.Bridge, s, 70) || region.Has(road, SectionKind.Tunnel, s, 70)) continue;
                    // The way swings out by far at its middle and back at both ends. A length of
                    // 40 gives 27 points, the last at 39; none passes length, where the sine would
                    // turn negative and the power NaN.
                    Vector3[] way = [.. Enumerable.Range(0, (int)(length / step) + 1).Select(i =>
                        curve.At(s + i * step).Beside(side * (region.WidthAt(road, s + i * step) / 2 + far * Math.Pow(Math.Sin(Math.PI * i * step / length), .8) + verge)))];
                    // The whole way is tested before any of it is cleared, or its first points
                    // would block the next.
                    if (!Array.TrueForAll(way, at => Math.Abs(ground.Surface(at.X, at.Z).Y - at.Y) < 1.1f && clearings.IsFree(at.X, at.Z, 2)) || Array.Exists(houses, house => Vector3.Distance(house, way[way.Length / 2]) < village)) continue;
                    all.Add(way);
                    foreach (var at in way) clearings.Clear(at, free);
                }
            }
    }

    public void Build(Pieces pieces)
    {
        const float near = 90, far = 240;
        foreach (var way in all) pieces.Add(Engine.Ground.Repairs, [Wheels(pieces, way, 1, [-1, -.6f, .6f, 1]), Wheels(pieces, way, 3, [-1, 0, 1])], [near, far]);
    }

    MeshBuilder Wheels(Pieces pieces, Vector3[] way, int each, float[] columns)
    {
        var mesh = pieces.Mesh();
        // The last row is kept so that the coarse track ends where the fine one does: of 27 points
        // it takes 0, 3 and so on to 24, then 26.
        int[] rows = [.. Enumerable.Range(0, way.Length).Where(i => i % each == 0 || i == way.Length - 1)];
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) mesh.Rows([.. rows.Select(i => Row(way, i, side, columns))], null, at => ground.Normal(at.X, at.Z, 4));
        return mesh;
    }

    /// Across the track of one wheel, which has the ground's own colour at its rims.
    (Vector3, Vector3)[] Row(Vector3[] way, int i, int side, float[] columns)
    {
        // At the ends a point stands in for its missing neighbour.
        var ahead = Vector3.Normalize((way[Math.Min(i + 1, way.Length - 1)] - way[Math.Max(i - 1, 0)]) with { Y = 0 });
        // Fades out towards both ends, so the track has no hard edge there.
        float pressed = .22f * Smooth(0, 3, Math.Min(i, way.Length - 1 - i)) * (.8f + .2f * Noise.Dice(i, side, 72));
        return [.. columns.Select(column =>
        {
            var p = way[i] + new Vector3(ahead.Z, 0, -ahead.X) * (float)(side * wheel + column * half);
            p = ground.Above(p.X, p.Z);
            return (p + Vector3.UnitY * .04f, cover.Colour(p, Vector3.UnitY) * (Math.Abs(column) < 1 ? 1 - pressed : 1));
        })];
    }
}
