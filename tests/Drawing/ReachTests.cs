namespace Roadmirth.Tests;

/// How far away one sees what stands around.
[Collection("Window")]
public sealed class ReachTests : DrawingTest
{
    /// Farther away it was there, too, and gone as one came near.
    [Theory]
    [InlineData(240, true)]
    [InlineData(280, false)]
    public void AStoneIsSeenFromItsOwnDistanceOn(float away, bool isSeen)
    {
        eye.ThingsUntil = 500;
        var scenery = new Scenery();
        scenery.Put(new("stone", [Box(Vector3.Zero, 1, Vector3.One)], [420], Shadow: false), new(0, 0, away), 0);
        Game.Add(scenery);
        Picture().Dispose();
        Assert.Equal(isSeen, Game.Stage.Costs.Triangles > 0);
    }

    /// Weak computers show few trees longer as they are: one turned from a ball to leaves right beside the road.
    [Theory]
    [InlineData(PicturePreset.Low, 100, "green")]
    [InlineData(PicturePreset.Low, 170, "red")]
    [InlineData(PicturePreset.High, 140, "green")]
    [InlineData(PicturePreset.High, 220, "red")]
    public void FewTreesStandForThemselves(PicturePreset preset, float away, string seen)
    {
        Game.Stage.Settings = preset == PicturePreset.Low ? PictureSettings.Low : PictureSettings.High;
        var scenery = new Scenery();
        var wood = new Chunk(Ground.Solid, [Box(new(0, 0, away), 8, Vector3.UnitX)], [9000], From: 115) { PlainFrom = 260 };
        scenery.Chunks.Add(wood);
        scenery.Put(new("tree", [Box(Vector3.Zero, 8, Vector3.UnitY)], [9000], Shadow: false), new(0, 0, away), 0, tile: wood);
        Game.Add(scenery);
        using var picture = Picture();
        Assert.Equal(seen, Strongest(picture.GetPixel(80, 45)));
    }

    /// Small trucks looked crude there: from farther away they are drawn coarsely.
    [Theory]
    [InlineData(true, 24)]
    [InlineData(false, 12)]
    public void APictureOfHisTruckShowsAllOfIt(bool isStill, int triangles)
    {
        var box = Box(Vector3.Zero, 1, Vector3.One);
        Model model = new() { Name = "truck", Joints = [new("body", default, Vector3.UnitY)], Levels = [new(9, [new(0, Slot.Trim, box), new(0, Slot.Dark, box)]), new(900, [new(0, Slot.Trim, box)])], Min = new(-1), Max = new(1) };
        eye.Watches.Add(Game.Add(new Thing("Truck", new ModelView(model) { CastsShadow = false }) { Position = new(0, 0, 14) }));
        (eye.Watched, eye.IsStill) = (new(0, 0, 14), isStill);
        Picture().Dispose();
        Assert.Equal(triangles, Game.Stage.Costs.Triangles);
    }
}
