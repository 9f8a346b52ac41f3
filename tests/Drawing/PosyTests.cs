/*
 * Draws the same tub of flowers twice through a narrow view, once grown in the near form and once
 * in the far one, and compares how many pixels of each colour they give.
 */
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
        var (near, far) = (Seen(Posies.Grow), Seen(Posies.GrowFar));
        // Enough pixels of each colour must be there first, or the ratios below would divide by
        // next to nothing.
        Assert.True(near.Red > 100 && near.Yellow > 30 && near.Green > 100, $"{near}");
        Assert.InRange(far.Red / near.Red, 1 - like, 1 + like);
        Assert.InRange(far.Yellow / near.Yellow, 1 - like, 1 + like);
        Assert.InRange(far.Green / near.Green, 1 - like, 1 + like);

        (float Red, float Yellow, float Green) Seen(Action<Roadmirth.Models.MeshBuilder, Vector3, float, uint, uint> grow)
        {
            const int clear = 25; // of 255
            var flowers = new Roadmirth.Models.MeshBuilder { Unevenness = .05f };
            grow(flowers, new(0, .64f, 0), .42f, 0xD8473A, 0xF2D060);
            var scenery = new Scenery();
            scenery.Put(new Prop("tub", [flowers.ToMesh()], [1e9f], false), Vector3.Zero, 0);
            var thing = Game.Add(new Thing("Tub", scenery));
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            // Gone before the next call, or the second count would hold both tubs.
            thing.Destroy();
            // Grey and blue pixels drop out. (200, 180, 60) stays, as 180 is above 60 + 25.
            SKColor[] seen = [.. picture.Pixels.Where(static pixel => Math.Min(pixel.Red, pixel.Green) > pixel.Blue + clear || pixel.Red > pixel.Green + 2 * clear)];
            // Red leads green by more than 50, green leads red, and what remains is yellow: (200,
            // 180, 60) is neither of the first two.
            float red = seen.Count(static pixel => pixel.Red > pixel.Green + 2 * clear), green = seen.Count(static pixel => pixel.Green > pixel.Red);
            return (red, seen.Length - red - green, green);
        }
    }
}
