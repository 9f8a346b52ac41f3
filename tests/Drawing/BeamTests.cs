namespace Roadmirth.Tests;

/// What is about as thin as a weak computer's pixel.
[Collection("Window")]
public sealed class BeamTests : DrawingTest
{
    /// The arms of power poles were there in one picture and gone, or twice as thick, in the next.
    [Fact]
    public void AFarBeamIsAsThickInEveryPicture()
    {
        const float high = 5, thick = .4f;
        var scenery = new Scenery();
        scenery.Put(new("pole", [Box(new(0, high + thick / 2, 0), thick / 2, Vector3.Zero)], [900], Shadow: false, Thin: true) { Beam = high }, new(0, 0, 24), 0);
        Game.Add(scenery);
        using var easel = new Easel(Game);
        int[] dark = [.. Enumerable.Range(0, 12).Select(i =>
        {
            eye.Thing.Position = new(0, high + i * .07f, 0);
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            return Enumerable.Range(0, 90).Sum(row => Math.Abs(picture.GetPixel(80, row).Green - picture.GetPixel(30, row).Green));
        })];
        Assert.True(dark.Min() > .75 * dark.Max(), string.Join(" ", dark));
    }
}
