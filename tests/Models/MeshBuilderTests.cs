using Roadmirth.Models;

namespace Roadmirth.Tests;

public class MeshBuilderTests
{
    [Fact]
    public void Only_backs_are_dropped()
    {
        var builder = new MeshBuilder();
        builder.Box(new(100, 0, 0), new(2), Vector3.One);
        builder.DropBacks(new(-10), new(10));
        var (corners, _) = builder.ToMesh().Load();
        Assert.Equal(4 * 4, corners.Length); // of five sides
        Assert.DoesNotContain(corners, static corner => corner.Normal.X > .5f);
    }

    /// A wall with many corners may consist of slivers: without one it would have a gap.
    [Fact]
    public void Slender_faces_leave_and_others_stay_whole()
    {
        MeshBuilder house = new(), small = new();
        house.Face(Vector3.UnitZ, Vector3.One, new(0, 0, 0), new(3, 0, 0), new(3, .05f, 0), new(3, 2, 0), new(0, 2, 0));
        house.Face(Vector3.UnitZ, Vector3.One, new(0, 0, 1), new(3, 0, 1), new(3, .1f, 1), new(0, .1f, 1));
        house.Trim(.15f, small);
        Assert.Equal((3, 2), (house.Triangles, small.Triangles));
        Assert.All(small.ToMesh().Load().Vertices, static corner => Assert.Equal(1, corner.Position.Z));
    }
}
