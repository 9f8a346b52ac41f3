/*
 * Puts small props in a line before the eye, or in a grid around it, and checks which one wins
 * where they overlap. Three tests read the middle pixel, which both props cover, so its colour
 * tells which was drawn last. The last test draws nothing: it asks the grid for its cells and
 * checks their order.
 */
namespace Roadmirth.Tests;

/// Grass and flowers leave no depth: what is drawn last covers the rest.
[Collection("Window")]
public sealed class GrassTests : DrawingTest
{
    /// Nor when a lamp passes.
    [Theory]
    [InlineData(6, 20, false)]
    [InlineData(20, 6, false)]
    [InlineData(20, 6, true)]
    public void GrassNeverCoversBlossomsWhicheverIsNearer(float grass, float blossoms, bool isLit)
    {
        var scenery = new Scenery();
        // Bloom is what sets blossoms apart from grass here, besides name and colour.
        scenery.Put(new("blossoms", [Box(Vector3.Zero, 2, Vector3.UnitX)], [60], Shadow: false, Small: true) { Bloom = Vector3.UnitX }, new(0, 0, blossoms), 0);
        scenery.Put(new("grass", [Box(Vector3.Zero, 2, Vector3.UnitY)], [60], Shadow: false, Small: true), new(0, 0, grass), 0);
        Game.Add(scenery);
        if (isLit) LampAt(grass);
        using var picture = Picture();
        Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
    }

    /// Far grass in a lamp's light came over what grows nearer, and went when that had passed.
    [Fact]
    public void LitGrassDoesNotCoverWhatGrowsNearer()
    {
        Game.Stage.Settings = PictureSettings.High;
        var tuft = new Roadmirth.Models.MeshBuilder { Share = 1 };
        tuft.Box(Vector3.Zero, new(4), Vector3.One);
        var grass = new Prop("grass", [tuft.ToMesh()], [60], Shadow: false, Small: true);
        var scenery = new Scenery();
        // One white mesh serves both tufts, so only the tint tells them apart: red at 6, green at
        // 20.
        scenery.Put(grass, new(0, 0, 6), 0, tint: Vector3.UnitX);
        scenery.Put(grass, new(0, 0, 20), 0, tint: Vector3.UnitY);
        Game.Add(scenery);
        LampAt(20);
        using var picture = Picture();
        Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
    }

    /// On the way it was drawn over all others, and each picture showed another bed of flowers.
    [Fact]
    public void AFlowerStaysHiddenWhileItTakesItsFinerShape()
    {
        Game.Stage.Settings = PictureSettings.High;
        var scenery = new Scenery();
        scenery.Put(new("tall", [Box(Vector3.Zero, 2, Vector3.UnitX)], [60], Shadow: false, Small: true) { Bloom = Vector3.UnitX }, new(0, 0, 26), 0);
        // Green stands nearer than red and still has to stay hidden, so distance alone doesn't
        // decide here.
        scenery.Put(new("low", [Box(Vector3.Zero, 1, Vector3.UnitY), Box(Vector3.Zero, .9f, Vector3.UnitY)], [6, 60], Shadow: false, Small: true) { Bloom = Vector3.UnitY }, new(0, 0, 20), 0);
        Game.Add(scenery);
        using var easel = new Easel(Game);
        // 22 pictures take the eye from z = -3 to 7.5, and the low flower from 23 away to 12.5.
        // Each is read, as a slip may last for only one.
        for (float z = -3; z < 8; z += .5f)
        {
            eye.Thing.Position = new(0, 0, z);
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
        }
    }

    void LampAt(float ahead)
    {
        Game.Stage.Air.Dark = .1f;
        // Reach 4 is less than the 14 between both plants, so the lamp lights just the one it
        // stands at.
        Game.Add(new Thing("Lamp", new Beam { Angle = 180, Reach = 4 }) { Position = new(0, 0, ahead) });
    }

    /// In another order tufts would change places as the player drives from cell to cell.
    [Theory]
    [InlineData(1, 1)]
    [InlineData(12, 30)]
    [InlineData(-14, 5)]
    public void GrassIsDrawnBeforeWhateverGrowsNearer(float x, float z)
    {
        const float cell = PropGrid.SmallCellSize;
        var grass = new Prop("grass", [Box(Vector3.Zero, .3f, Vector3.UnitY)], [60], Shadow: false, Small: true);
        var scenery = new Scenery();
        // Offsets from -4.5 to 4.5 cells put each tuft in the middle of its own cell, in columns
        // and rows -5 to 4.
        for (int i = 0; i < 100; i++) scenery.Put(grass, new((i % 10 - 4.5f) * cell, 0, (i / 10 - 4.5f) * cell), 0);
        var found = new List<PropCell>();
        scenery.Grid.Near(new(x, 0, z), 40, found);
        // Floor, because a cast alone rounds towards zero: -0.5 has to become cell -1, not 0.
        var places = found.ConvertAll(static one => ((int)MathF.Floor(one.Min.X / cell), (int)MathF.Floor(one.Min.Z / cell)));
        var (column, row) = ((int)MathF.Floor(x / cell), (int)MathF.Floor(z / cell));
        foreach (var (i, j) in places)
        {
            int here = places.IndexOf((i, j));
            // The next cell towards the eye may not come earlier in the list. With the eye in cell
            // (0, 0), (3, 2) is held against (2, 2) and (3, 1). In the eye's own column or row
            // Sign is 0 and a cell meets itself. A neighbour that wasn't found gives -1, which
            // fails.
            Assert.True(places.IndexOf((i - Math.Sign(i - column), j)) >= here && places.IndexOf((i, j - Math.Sign(j - row))) >= here);
        }
    }
}
