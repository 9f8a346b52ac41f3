namespace Roadmirth.World;

/// Old trees that farmers of the plains left standing at the rims of their fields: among wheat one sees nothing else pass by.
sealed class RoadTrees(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
{
    const double apart = 150;
    /// Metres from the road's edge: behind ditch and wires.
    const double near = 15, far = 21;

    public void Build(Pieces pieces)
    {
        if (region.Record.Ground is not { SingleTree: "oak" }) return;
        foreach (var road in region.Record.Roads.Where(road => road.Kind is "fast" or "winding"))
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Along(pieces, road, side);
    }

    void Along(Pieces pieces, Road road, int side)
    {
        var (curve, dice) = (region.Roads[road.Id], new Random(road.Id.Length * 53 + side));
        for (double start = side * 30 + 60; start < curve.Length - 40; start += apart * (.6 + .9 * dice.NextDouble()))
        {
            string kind = dice.Next(4) == 0 ? "poplar" : "oak";
            for (int left = dice.Next(kind == "poplar" ? 4 : 2), k = 0; k <= left; k++)
            {
                var (along, away, size, turn) = (start + k * (kind == "poplar" ? 7 : 13), near + (far - near) * dice.NextDouble(), dice.NextSingle(), dice.Next(360));
                if (along > curve.Length - 40) break;
                var at = curve.At(along).Beside(side * (region.WidthAt(road, along) / 2 + away));
                if (ground.FromPavement(at.X, at.Z) < near - 3 || ground.FromWater(at.X, at.Z) < 3 || !clearings.IsFree(at.X, at.Z, 7) || ground.Normal(at.X, at.Z).Y < .9f || cover.WoodAt(at.X, at.Z) != null) continue;
                var foot = ground.On(at.X, at.Z, -.15);
                float tall = kind == "poplar" ? 17 + 5 * size : 12 + 5 * size;
                var shapes = Trees.Get(kind).Shapes;
                pieces.Put(shapes[dice.Next(shapes.Length)], foot, turn, tall / 10, new(.90f + .2f * size));
                pieces.Block(foot, new(.045f * tall, 4, .045f * tall), turn);
            }
        }
    }
}
