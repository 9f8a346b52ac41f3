using Roadmirth.Models;

namespace Roadmirth.Tests.Models;

public class BlurTests
{
    [Fact]
    public void From_afar_a_house_keeps_its_walls_without_what_hangs_on_them_or_lies_in_them()
    {
        MeshBuilder house = new(), bare = new();
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[house, bare]) mesh.Box(new(.5f, .5f, .5f), new(8, 6, 8), Vector3.One);
        house.Box(new(.5f, .5f, .5f), new(8.1f, 6.1f, 8.1f), Vector3.One);      // plaster
        house.Box(new(.5f, .5f, 4.6f), new(.3f, .3f, .3f), Vector3.One);        // a lamp
        var (all, order) = house.ToMesh().Load();
        var walls = bare.ToMesh();

        var seen = Blur.Of(all, order, 1, null)!;

        Assert.Equal((walls.Triangles, walls.Min, walls.Max), (seen.Triangles, seen.Min, seen.Max));
        var (corners, indices) = seen.Load();
        foreach (var face in indices.Chunk(3))
        {
            Vector3 a = corners[face[0]].Position, b = corners[face[1]].Position, c = corners[face[2]].Position;
            Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), corners[face[0]].Normal) > 0);
        }
    }
}
