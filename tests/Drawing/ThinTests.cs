/*
 * Pictures of things narrower than a pixel are taken and measured by their green light. Each test
 * puts something small at a known distance, turns that distance into pixels of the picture, and
 * sums or reads the pixels. Two tests shift the thing by parts of a pixel and compare the weakest
 * and the strongest result with the average, so that flicker shows up as spread.
 */
using Roadmirth.Models;
using SkiaSharp;

namespace Roadmirth.Tests;

/// What is thinner than the pixels of a weak computer.
[Collection("Window")]
public sealed class ThinTests : DrawingTest
{
    /// <summary>
    /// The same fence is raised step by step, and for twelve columns around the middle the change
    /// against the empty picture is collected. Both boxes are a thousandth in size, so that what is
    /// measured is the rail.
    /// </summary>
    [Fact]
    public void A_far_rail_is_as_strong_wherever_it_lies_between_pixels()
    {
        const float away = 50;
        var empty = Sums();
        var fence = new Prop("fence", [Box(Vector3.Zero, .001f, Vector3.Zero), Box(Vector3.Zero, .001f, Vector3.Zero)], [4, 900], Shadow: false, Thin: true) { Rails = [new(new(-9, 0, 0), new(9, .5f, 0), 0, Vector3.Zero, .1f)] };
        var strengths = new List<int>();
        for (float high = 0; high < .6f; high += .1f)
        {
            var scenery = new Scenery();
            scenery.Put(fence, new(0, high, away), 0);
            var land = Game.Add(new Thing("land", scenery));
            strengths.AddRange(Sums().Zip(empty, static (with, without) => Math.Abs(with - without)).Skip(74).Take(12));
            // The fence has to go before the next height, or the next sums would hold two rails.
            land.Destroy();
        }
        Assert.InRange(strengths.Min(), strengths.Average() * .6, strengths.Average());
        Assert.InRange(strengths.Max(), strengths.Average(), strengths.Average() * 1.4);

        int[] Sums()
        {
            using var picture = Picture();
            return [.. Enumerable.Range(0, 160).Select(x => Enumerable.Range(30, 30).Sum(y => picture.GetPixel(x, y).Green))];
        }
    }

    /// Words of strokes as wide as two pixels of the window. The world's own pixels are half as wide again as those.
    [Fact]
    public void Words_are_as_fine_as_the_window_and_hidden_by_what_stands_before_them()
    {
        const float away = 10;
        // Twice the tangent of half the angle of view, times the distance, is how high the picture
        // reaches there; a 90th of it is one row. With 60 degrees: 2 * .577 * 10 / 90 = .128.
        float pixel = 2 * MathF.Tan(eye.FieldOfView * MathF.PI / 360) * away / 90;
        using var strokes = new SKBitmap(new SKImageInfo(80, 20));
        // Columns 0 and 1 are white, 2 and 3 black, 4 and 5 white again.
        for (int x = 0; x < 80; x++) for (int y = 0; y < 20; y++) strokes.SetPixel(x, y, x / 2 % 2 == 0 ? SKColors.White : SKColors.Black);
        var (wide, high) = (new Vector3(40 * pixel, 0, 0), new Vector3(0, 10 * pixel, 0));
        var at = new Vector3(0, 0, away);
        // Its middle lies 40 pixels to the right and it reaches 20 to either side, so it begins at
        // column 100 and stands half before the plate. Column 112 must show it, while the stripes
        // are read left of it.
        var scenery = Of(Box(new(40 * pixel, 0, away), 20 * pixel, Vector3.UnitX));
        scenery.Plates.Add(new(at - wide + high, at + wide + high, at + wide - high, at - wide - high, new(SKImage.FromBitmap(strokes)), Shines: 1));
        Game.Add(scenery);

        using var picture = Picture();

        for (int x = 44; x < 92; x += 4)
        {
            Assert.InRange(picture.GetPixel(x, 45).Green, 180, 255);
            Assert.InRange(picture.GetPixel(x + 2, 45).Green, 0, 75);
        }
        Assert.Equal("red", Strongest(picture.GetPixel(112, 45)));
    }

    [Fact]
    public void Letters_on_a_board_that_moves_are_as_strong_wherever_it_stands_between_pixels()
    {
        const float away = 20;
        float pixel = 2 * MathF.Tan(eye.FieldOfView * MathF.PI / 360) * away / 90;
        var board = Game.Add(new Thing("board", new ModelView(Board("")) { CastsShadow = false }));
        float bare = Light(0);
        board.Get<ModelView>()!.Model = Board("TRUCK WASH");

        // Six places a quarter of a pixel apart, from 0 to 1.25 pixels. The light of the bare
        // board is taken off, which leaves that of the letters.
        float[] letters = [.. Enumerable.Range(0, 6).Select(part => Light(part * pixel / 4) - bare)];

        // The floor of 200 makes the test fail if no letters are drawn at all, which an even
        // spread alone would let pass.
        Assert.InRange(letters.Min(), Math.Max(200, letters.Average() * .8f), letters.Average());
        Assert.InRange(letters.Max(), letters.Average(), letters.Average() * 1.2f);

        float Light(float higher)
        {
            board.Position = new(higher * .7f, higher, away);
            using var picture = Picture();
            return Enumerable.Range(40, 80).Sum(x => Enumerable.Range(40, 10).Sum(y => picture.GetPixel(x, y).Green));
        }

        static Model Board(string words) => Casting.Cast("board", f =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0);
            f.Box(Vector3.Zero, new(9, 4, .1f));
            f.Fixed(Slot.Load, 0xFFFFFF);
            if (words != "") f.Notice(words, new(0, 0, -.05f), 180, .8f, lift: .03f);
        });
    }
}
