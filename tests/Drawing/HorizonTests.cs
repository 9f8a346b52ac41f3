namespace Roadmirth.Tests;

/// What lies behind hills costs nothing, and nothing else is missing.
[Collection("Window")]
public sealed class HorizonTests : DrawingTest
{
    /// A ridge 20 m high runs across 100 m ahead, with a gap in it.
    [Theory]
    [InlineData(0, 0, 300, false)]
    [InlineData(0, 0, 60, true)]
    [InlineData(0, 80, 300, true)]
    [InlineData(-90, 0, 300, true)]
    public void OnlyWhatAHillHidesAltogetherIsLeftOut(float x, float y, float z, bool isDrawn) => Assert.Equal(isDrawn, IsDrawnBehindRidge(Box(new(x, y, z), 1, Vector3.One)));

    /// Its far end is higher than the ridge, but one looks over that only if it is much higher.
    [Theory, InlineData(90, false), InlineData(250, true)]
    public void LandThatRisesBehindAHillIsHiddenAsLongAsTheHillLooksHigher(float height, bool isDrawn)
    {
        const int steps = 30;
        const float from = 200, length = 600, half = 20;
        Vertex At(int side, int step) => new(new(side * half, height * step / steps, from + length * step / steps), Vector3.UnitY, 0, Vector3.One, 0);
        Vertex[] corners = [.. Enumerable.Range(0, steps + 1).SelectMany(step => new[] { At(-1, step), At(1, step) })];
        uint[] order = [.. Enumerable.Range(0, steps).SelectMany(static step => new[] { 0, 2, 1, 1, 2, 3 }.Select(corner => (uint)(2 * step + corner)))];
        Assert.Equal(isDrawn, IsDrawnBehindRidge(new(corners, order, file: null)));
    }

    bool IsDrawnBehindRidge(Mesh mesh)
    {
        const int count = 101;
        const float step = 12, gap = -20;
        var heights = new float[count * count];
        for (int row = 0; row < count; row++)
            for (int column = 0; column < count; column++)
                heights[row * count + column] = MathF.Abs((row - count / 2) * step - 100) < step && (column - count / 2) * step > gap ? 20 : -2;
        var scenery = new Scenery { Hills = new(heights, count, step) };
        scenery.Chunks.Add(new(Ground.Solid, [mesh], [9000]));
        Game.Add(scenery);
        Picture().Dispose();
        return Game.Stage.Costs.Triangles > 0;
    }
}
