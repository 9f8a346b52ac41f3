using Roadmirth.World;

namespace Roadmirth.Tests;

/// What everybody builds on: the data hold together, and the ground carries a truck.
public class RegionTests
{
    static readonly Dictionary<string, Lazy<Region>> built = RegionRecord.All.ToDictionary(record => record.Id, record => new Lazy<Region>(() => new(record)));

    public static TheoryData<string> Regions => [.. RegionRecord.All.Select(record => record.Id)];

    [Fact]
    public void Every_mistake_is_found_at_once()
    {
        var good = RegionRecord.Get("WorldRegion1")!;
        var bad = good with
        {
            Roads = [.. good.Roads.Select(road => road.Id == "R1_MillRoad" ? road with { Surface = "Ice" } : road)],
            Controls = [.. good.Controls.Select(control => control with { Road = "Nowhere" })],
        };
        Assert.Equal(1 + good.Controls.Length, bad.Faults().Count());
        Assert.Contains(bad.Faults(), fault => fault.Contains("'R1_MillRoad'") && fault.Contains("Ice"));
        var moved = good with { Junctions = [good.Junctions[0] with { X = good.Junctions[0].X + 5 }, .. good.Junctions[1..]] };
        Assert.Contains("passes it", Assert.Single(moved.Faults().Take(1)));
    }

    [Theory, MemberData(nameof(Regions))]
    public void Every_road_can_be_driven_without_a_hole_or_a_step(string id)
    {
        var region = built[id].Value;
        var ground = new Probe(region.Solid);
        foreach (var road in region.Record.Roads)
        {
            var curve = region.Layout.Roads[road.Id];
            for (double s = 1; s < curve.Length - 1; s += 5)
                foreach (double side in (double[])[-.7, .7])
                {
                    var at = curve.At(s).Beside(side * region.Layout.WidthAt(road, s) / 2);
                    var (y, surface) = ground.Below(at + Vector3.UnitY * 1.5f);
                    Assert.True(Math.Abs(y - at.Y) < (road.IsYard ? .6 : .2), $"{road.Id} at {s:0} m: the ground lies {y - at.Y:0.00} m off");
                    Assert.True(surface is Surface.Road or Surface.DirtRoad, $"{road.Id} at {s:0} m lies under {surface}");
                }
        }
    }
}

/// Finds the highest triangle below a point.
sealed class Probe
{
    const float cell = 8;
    readonly SolidGround ground;
    readonly Dictionary<(int, int), List<int>> cells = [];

    public Probe(SolidGround ground)
    {
        this.ground = ground;
        for (int t = 0; t < ground.Surfaces.Length; t++)
        {
            var (a, b, c) = Corners(t);
            var (min, max) = (Vector3.Min(a, Vector3.Min(b, c)) / cell, Vector3.Max(a, Vector3.Max(b, c)) / cell);
            for (int j = (int)MathF.Floor(min.Z); j <= max.Z; j++)
                for (int i = (int)MathF.Floor(min.X); i <= max.X; i++)
                {
                    if (!cells.TryGetValue((i, j), out var here)) cells[(i, j)] = here = [];
                    here.Add(t);
                }
        }
    }

    (Vector3, Vector3, Vector3) Corners(int t) =>
        (ground.Corners[ground.Triangles[t * 3]], ground.Corners[ground.Triangles[t * 3 + 1]], ground.Corners[ground.Triangles[t * 3 + 2]]);

    public (float Y, Surface Surface) Below(Vector3 from)
    {
        (float Y, Surface Surface) best = (float.MinValue, default);
        foreach (int t in cells.GetValueOrDefault(((int)MathF.Floor(from.X / cell), (int)MathF.Floor(from.Z / cell))) ?? [])
        {
            var (a, b, c) = Corners(t);
            float area = (b.Z - c.Z) * (a.X - c.X) + (c.X - b.X) * (a.Z - c.Z);
            float u = ((b.Z - c.Z) * (from.X - c.X) + (c.X - b.X) * (from.Z - c.Z)) / area, v = ((c.Z - a.Z) * (from.X - c.X) + (a.X - c.X) * (from.Z - c.Z)) / area;
            if (u < -1e-3f || v < -1e-3f || u + v > 1.001f) continue;
            float y = u * a.Y + v * b.Y + (1 - u - v) * c.Y;
            if (y <= from.Y && y > best.Y) best = (y, ground.Surfaces[t]);
        }
        return best;
    }
}
