/*
 * Checks meshes that are divided into parts, so that parts out of view or turned away can be left
 * out. One test draws the same corners undivided and divided, and wants equal pixels from fewer
 * triangles. The other draws nothing: it walks an eye around random houses and tests the parts'
 * Facing against the triangles themselves.
 */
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
            // 5 shares no factor with 144 or 3136, so each place is taken once: 0, 5, 10 and so
            // on, until i = 29 gives 1. A row length divisible by 5 would repeat places and leave
            // others empty.
            int k = i * 5 % count; // neighbours don't follow each other
            var (x, z) = (k % inRow / (float)(inRow - 1), k / inRow / (float)(inRow - 1));
            var box = Box(new(500 * x - 250, -6, 500 * z - 250), 2, new(x, z, k % 3 / 2f));
            // The indices go first, while corners.Count is still the number of this box's first
            // corner.
            order.AddRange(box.Indices.Select(index => (uint)corners.Count + index));
            corners.AddRange(box.Vertices);
        }
        var (all, whole) = Drawn(new([.. corners], [.. order]));
        var (seen, parted) = Drawn(new([.. corners], [.. order], file: null));
        Assert.Equal(count * 12, all);
        Assert.InRange(seen, 1, all / 2);
        Assert.Equal(whole, parted);
    }

    /// And about half of what houses are made of needn't be drawn for him.
    [Fact]
    public void WhoeverWalksAroundHousesMissesNoWallThatLooksAtHim()
    {
        var dice = new Random(5);
        var (corners, order) = (new List<Vertex>(), new List<uint>());
        for (int i = 0; i < 20; i++)
        {
            var house = Box(Vector3.Zero, 4 + 4 * dice.NextSingle(), Vector3.One);
            var place = Matrix4x4.CreateRotationY(dice.Next(8) * .8f) * Matrix4x4.CreateTranslation(60 * dice.NextSingle() - 30, 0, 60 * dice.NextSingle() - 30);
            order.AddRange(house.Indices.Select(index => (uint)corners.Count + index));
            corners.AddRange(house.Vertices.Select(corner => corner.At(Vector3.Transform(corner.Position, place))));
        }
        var mesh = new Mesh([.. corners], [.. order], file: null);
        int hidden = 0;
        // The eye walks a spiral, i metres from the middle, and so starts among the houses and
        // ends far outside them.
        for (int i = 0; i < 400; i++)
        {
            var (sin, cos) = MathF.SinCos(i * .7f);
            var eye = new Vector3(sin * i, 3, cos * i);
            int next = 0;
            foreach (var part in mesh.Squares!.All)
            {
                int first = next;
                // Parts store only their end, so this must move on before a part is skipped. With
                // ends 30 and 66 the second runs from 30 to 65, which is 12 triangles.
                next = part.End;
                if (!part.Facing.TurnsFrom(eye - (part.Min + part.Max) / 2)) continue;
                if (i > 200) hidden += (next - first) / 3;
                for (int k = first; k < next; k += 3)
                {
                    Vector3 a = At(k), front = Vector3.Cross(At(k + 1) - a, At(k + 2) - a);
                    // A part may be left out only if each of its triangles has its back to the
                    // eye; a single one facing it would be a hole in a wall.
                    Assert.True(Vector3.Dot(front, eye - a) < 0);
                }
            }
        }
        // Only i from 201 to 399 was counted, hence 199 places.
        Assert.InRange(hidden / 199 / (float)mesh.Triangles, .4f, .7f);

        Vector3 At(int index) => mesh.Vertices[mesh.Indices[index]].Position;
    }

    (int Triangles, SKColor[] Picture) Drawn(Mesh mesh)
    {
        var scenery = Game.Add(Of(mesh));
        using var picture = Picture();
        int triangles = Game.Stage.Costs.Triangles;
        scenery.Thing.Destroy();
        // Lets a frame pass without this scenery before the next mesh is added.
        Game.Frame(1 / 60d);
        return (triangles, picture.Pixels);
    }
}
