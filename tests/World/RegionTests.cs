using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What everybody builds on: the data hold together, and the ground carries a truck.
public class RegionTests : GameTest
{
    /// The tool drives all ways; here it is every so many.
    const int few = 25;

    public static TheoryData<string> Regions => [.. RegionRecord.All.Select(record => record.Id)];

    [Fact]
    public void Every_mistake_is_found_at_once()
    {
        var good = RegionRecord.Get("WorldRegion1")!;
        var bad = good with
        {
            Roads = [.. good.Roads.Select(road => road.Id == "R1_MillRoad" ? road with { Surface = "Ice" } : road)],
            Controls = [.. good.Controls.Select(control => control with { Road = "Nowhere" })],
            Rails = good.Rails with { Splines = [good.Rails.Splines[0] with { Points = good.Rails.Splines[0].Points[..1] }, .. good.Rails.Splines[1..]] },
        };
        Assert.Equal(2 + good.Controls.Length, bad.Faults().Count());
        Assert.Contains(bad.Faults(), fault => fault.Contains("'R1_MillRoad'") && fault.Contains("Ice"));
        var moved = good with { Junctions = [good.Junctions[0] with { X = good.Junctions[0].X + 5 }, .. good.Junctions[1..]] };
        Assert.Contains("passes it", Assert.Single(moved.Faults().Take(1)));
    }

    [Theory, MemberData(nameof(Regions))]
    public void Every_road_can_be_driven(string id)
    {
        using var track = new Track(cells: 0);
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        foreach (var road in region.Record.Roads)
        {
            var curve = region.Layout.Roads[road.Id];
            for (double s = 1; s < curve.Length - 1; s += 5)
                foreach (double side in (double[])[-.7, .7])
                {
                    var at = curve.At(s).Beside(side * region.Layout.WidthAt(road, s) / 2);
                    Assert.True(track.Game.Physics.Ray(at + Vector3.UnitY * 1.5f, -Vector3.UnitY, 5, out var hit), $"{road.Id} at {s:0} m: a hole");
                    Assert.True(Math.Abs(hit.Point.Y - at.Y) < (road.IsYard ? .6 : .2), $"{road.Id} at {s:0} m: the ground lies {hit.Point.Y - at.Y:0.00} m off");
                    Assert.True(hit.Tag == Surfaces.Road || hit.Tag == Surfaces.DirtRoad, $"{road.Id} at {s:0} m lies under {hit.Tag}");
                }
        }
        foreach (var lane in LaneGraphBuilder.Build(region.Layout, withYards: true).Links)
            for (int i = 0; i + 2 < lane.Points.Length; i += 2)
                foreach (float up in (float[])[1, 4])
                {
                    Vector3 from = new(lane.Points[i].X, lane.Heights[i] + up, lane.Points[i].Y), to = new(lane.Points[i + 2].X, lane.Heights[i + 2] + up, lane.Points[i + 2].Y);
                    Assert.False(track.Game.Physics.Ray(from, to - from, Vector3.Distance(from, to), out var hit), $"something stands on {lane.Road} at {hit.Point}");
                }

        Assert.Empty(Starts.Blocked(track, region));
        int count = 0;
        Assert.Empty(Survey.Drive(track, region, "box", way => way.Line.Length < 400 && count++ % few == 0));
        Assert.Empty(Hairpins.Drive(track, region));
        Assert.Empty(Banks.Drive(track, region, "log-carrier", apart: 700));
        Assert.Empty(YardWork.Drive(track, region, "box", spot => spot.Id == region.Record.Sites[0].TrailerSpots![^1].Id));
    }
}
