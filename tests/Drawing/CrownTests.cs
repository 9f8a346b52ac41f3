using Roadmirth.World;

namespace Roadmirth.Tests;

/// One drives past trees all day: their crowns keep their outline.
[Collection("Window")]
public sealed class CrownTests : DrawingTest
{
    /// Reach: how much farther than its shape says a level is seen with this preset, in so small a picture.
    [Theory]
    [InlineData("oak", PicturePreset.Low, 1, .65f)]
    [InlineData("poplar", PicturePreset.Low, 1, .65f)]
    [InlineData("oak", PicturePreset.High, 0, 1.5f)]
    public void CrownsLookTheSameRightBeforeAndAfterTheyChangeTheirDetail(string kind, PicturePreset preset, int level, float reach)
    {
        const float aside = .002f;
        const int clear = 24, few = 20; // of 255; pixels
        Game.Stage.Settings = preset == PicturePreset.Low ? PictureSettings.Low : PictureSettings.High;
        Game.Stage.Air.Wind = default;
        var tree = Trees.Get(kind).Shapes[0];
        var scenery = new Scenery();
        scenery.Put(tree, Vector3.Zero, 0);
        Game.Add(scenery);
        eye.Thing.Angles = new(-10, 0, 0);
        using var easel = new Easel(Game);
        Assert.InRange(Shades(aside).Zip(Shades(-aside)).Count(static one => Math.Abs(one.First - one.Second) > clear), 0, few);

        int[] Shades(float farther)
        {
            const int settles = 40; // pictures
            eye.Thing.Position = new(0, 0, -tree.Until[level] * reach - farther);
            for (int i = 0; i < settles; i++)
            {
                Game.Frame(1 / 60d);
                easel.Draw();
            }
            using var picture = easel.Read();
            return [.. picture.Pixels.Select(static pixel => (int)pixel.Green)];
        }
    }
}
