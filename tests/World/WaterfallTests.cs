using Roadmirth.World;

namespace Roadmirth.Tests;

public class WaterfallTests
{
    /// Otherwise it would hang in the air, stand still, or run uphill.
    [Theory, InlineData("WorldRegion1"), InlineData("WorldRegion2"), InlineData("WorldRegion4")]
    public void Water_falls_from_the_rim_of_its_rock_to_the_foot(string id)
    {
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        var mark = region.Record.Landmarks.Single(static one => one.Id == "Waterfall");
        var pieces = new Pieces(new(region.Layout.Reach), new([]));
        Waterfalls.Build(pieces, region.Layout, region.Ground, mark);
        var sheets = pieces.Chunks.Where(static chunk => chunk.Ground == Ground.Fall).Select(static chunk => chunk.Levels[0]!).ToArray();
        Assert.NotEmpty(sheets);
        foreach (var sheet in sheets)
        {
            var corners = sheet.Vertices.ToArray();
            Assert.InRange(corners.Min(static corner => corner.Position.Y), mark.Y - 4, mark.Y + 3);
            Assert.InRange(corners.Max(static corner => corner.Position.Y) - mark.Y, mark.Height * .7, mark.Height * 1.5);
            int wide = Waterfalls.Columns + 1;
            for (int i = wide; i < corners.Length; i++)
            {
                Assert.True(corners[i].Position.Y < corners[i - wide].Position.Y + .6f);
                Assert.True(corners[i].Colour.Z >= corners[i - wide].Colour.Z);
            }
            Assert.True(corners[^1].Colour.Z is > .1f and < 1);
        }
    }
}
