using SkiaSharp;

namespace Roadmirth.Tests;

/// Of wide meshes only what is seen is drawn.
[Collection("Window")]
public sealed class SquaresTests : DrawingTest
{
    /// The larger one has more corners than short indices reach.
    [Theory, InlineData(12), InlineData(56)]
    public void TheSamePictureTakesFewTriangles(int inRow)
    {
        var (corners, order) = (new List<Vertex>(), new List<uint>());
        int count = inRow * inRow;
        for (int i = 0; i < count; i++)
        {
            int k = i * 5 % count; // neighbours don't follow each other
            var (x, z) = (k % inRow / (float)(inRow - 1), k / inRow / (float)(inRow - 1));
            var box = Box(new(500 * x - 250, -6, 500 * z - 250), 2, new(x, z, k % 3 / 2f));
            order.AddRange(box.Indices.Select(index => (uint)corners.Count + index));
            corners.AddRange(box.Vertices);
        }
        var (all, whole) = Drawn(new([.. corners], [.. order]));
        var (seen, parted) = Drawn(new([.. corners], [.. order], file: null));
        Assert.Equal(count * 12, all);
        Assert.InRange(seen, 1, all / 2);
        Assert.Equal(whole, parted);
    }

    (int Triangles, SKColor[] Picture) Drawn(Mesh mesh)
    {
        var scenery = Game.Add(Of(mesh));
        using var picture = Picture();
        int triangles = Game.Stage.Costs.Triangles;
        scenery.Thing.Destroy();
        Game.Frame(1 / 60d);
        return (triangles, picture.Pixels);
    }
}
