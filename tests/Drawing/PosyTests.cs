using Roadmirth.World;
using SkiaSharp;

namespace Roadmirth.Tests;

/// Many small flowers together: from afar they were one coloured lump, which turned into flowers as one came near.
[Collection("Window")]
public sealed class PosyTests : DrawingTest
{
    [Fact]
    public void FlowersInATubKeepTheirColoursFromAfar()
    {
        const float like = .35f;
        (Game.Stage.Settings, Game.Stage.Air.Wind) = (PictureSettings.Low with { ShadowDistance = 0 }, default);
        (eye.Thing.Position, eye.Thing.Angles, eye.FieldOfView) = (new(0, 2.2f, -17), new(5, 0, 0), 4);
        using var easel = new Easel(Game);
        var levels = Streets.Planter.Levels;
        var (near, far) = (Seen(levels[0]), Seen(levels[1]));
        Assert.True(near.Red > 100 && near.Yellow > 30 && near.Green > 100, $"{near}");
        Assert.InRange(far.Red / near.Red, 1 - like, 1 + like);
        Assert.InRange(far.Yellow / near.Yellow, 1 - like, 1 + like);
        Assert.InRange(far.Green / near.Green, 1 - like, 1 + like);

        (float Red, float Yellow, float Green) Seen(Mesh level)
        {
            const int clear = 25; // of 255
            var scenery = new Scenery();
            scenery.Put(new Prop("tub", [level], [1e9f], false), Vector3.Zero, 0);
            var thing = Game.Add(new Thing("Tub", scenery));
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            thing.Destroy();
            SKColor[] flowers = [.. picture.Pixels.Where(static pixel => Math.Min(pixel.Red, pixel.Green) > pixel.Blue + clear || pixel.Red > pixel.Green + 2 * clear)];
            float red = flowers.Count(static pixel => pixel.Red > pixel.Green + 2 * clear), green = flowers.Count(static pixel => pixel.Green > pixel.Red);
            return (red, flowers.Length - red - green, green);
        }
    }
}
