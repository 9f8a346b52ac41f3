namespace Roadmirth.World;

/// Lanes of earth that farmers and foresters drive: they leave a road and are lost in the land. Nothing grows on them. Sand keeps none.
sealed class FarmTracks
{
    const double apart = 230, step = 4, longest = 150, shortest = 36;
    /// Half of its width with the rims, and half the width that stays free of plants.
    const double half = 1.75, free = 1.3;
    const float near = 90, far = 420;

    readonly Layout region;
    readonly GroundShape ground;
    readonly GroundCover cover;
    readonly List<List<Pose>> all = [];

    /// Takes its places from the clearings, and keeps them clear.
    public FarmTracks(Layout region, Mouth[] mouths, GroundShape ground, GroundCover cover, Clearings clearings)
    {
        (this.region, this.ground, this.cover) = (region, ground, cover);
        if (region.Record.Ground.IsDesert) return;
        foreach (var road in region.Record.Roads.Where(road => road.IsCountryRoad))
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var dice = new Random(road.Id.Length * 91 + side);
                for (double s = 60 + 80 * (side + 1); s < region.Roads[road.Id].Length - 60; s += apart * (.7 + .6 * dice.NextDouble()))
                {
                    double turn = 26 * (dice.NextDouble() - .5), bend = 1.8 * (dice.NextDouble() - .5);
                    if (!IsOpen(road, mouths, s, side) || Lead(road, s, side, turn, bend, clearings) is not { } track) continue;
                    all.Add(track);
                    foreach (var at in track) clearings.Clear(at.At, free);
                }
            }
    }

    bool IsOpen(Road road, Mouth[] mouths, double s, int side) =>
        region.PavementAt(road, s) == null && !region.Has(road, SectionKind.Tunnel, s, 40) && !region.Has(road, SectionKind.Bridge, s, 20) && !region.Has(road, SectionKind.Toll, s, 70) && Streets.IsOpen(region, mouths, road, s, side, 24);

    /// From the road's edge outwards, until something is in the way.
    List<Pose>? Lead(Road road, double s, int side, double turn, double bend, Clearings clearings)
    {
        var (edge, way) = (region.Roads[road.Id].At(s), new List<Pose>());
        var at = edge.Beside(side * (region.WidthAt(road, s) / 2 + .3));
        double heading = edge.Heading + 90 * side + turn;
        for (double along = 0; along < longest; along += step)
        {
            float away = ground.FromPavement(at.X, at.Z);
            if (along > 12 && (away < Math.Min(along * .6, 12) || ground.Normal(at.X, at.Z).Y < .965f || !clearings.IsFree(at.X, at.Z, 4) || cover.FieldAt(at.X, at.Z) != null)
                || ground.FromWater(at.X, at.Z) < 6 || Math.Abs(ground.Height(at.X, at.Z) - edge.Position.Y) > 1.2 + along * .12 || Math.Max(Math.Abs(at.X), Math.Abs(at.Z)) > region.Half - 20) break;
            var pose = new Pose(at.X, at.Z, at.Y, heading);
            way.Add(pose);
            at = pose.Beside(0, step).At;
            heading += bend;
        }
        return way.Count * step < shortest ? null : way;
    }

    public void Build(Pieces pieces)
    {
        foreach (var track in all)
            pieces.Add(Engine.Ground.Repairs, [Lane(pieces, track, [-half, -1.15, -.85, -.45, 0, .45, .85, 1.15, half]), Lane(pieces, track, [-half, -.8, .8, half])], [near, far]);
    }

    MeshBuilder Lane(Pieces pieces, List<Pose> track, double[] columns)
    {
        var mesh = pieces.Mesh();
        var soil = Mix(Hex(region.Record.Ground.Shore), Hex(0x8E7A5E), .55f);
        mesh.Rows([.. track.Select((pose, i) => columns.Select(column =>
        {
            var at = pose.Beside(column + .25 * (Noise.Dice(i, (int)(column * 9), 7) - .5), 0).At;
            at = ground.Above(at.X, at.Z);
            float bare = Math.Abs(column) is > .4 and < 1.2 ? 1 : column == 0 ? .35f : 0;      // grass grows between the wheels
            bare *= .62f + .38f * Noise.Dice(i, (int)(column * 5), 8);
            return (at + Vector3.UnitY * .05f, Mix(cover.Colour(at, Vector3.UnitY), soil, bare * Smooth(track.Count, track.Count - 7, i)));
        }).ToArray())], null, at => ground.Normal(at.X, at.Z, 4));
        return mesh;
    }
}
