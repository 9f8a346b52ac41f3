using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Tests;

public class RockTests
{
    /// Seen from the other side a face is a hole in the cliff.
    [Theory]
    [InlineData(3, "flanks that look ahead")]
    [InlineData(-2, "flanks that look back at the hill")]
    public void Each_side_of_a_buttress_is_seen_from_where_it_looks(float narrower, string what)
    {
        Vector3[] feet = [new(-5, 0, 0), new(-5 + narrower, 0, -4), new(0, 0, -6), new(5 - narrower, 0, -4), new(5, 0, 0)];
        foreach (var plan in (Vector3[][])[feet, [.. feet.Reverse()]])
        {
            Vector3[] tops = [.. plan.Select(static at => at * .9f + Vector3.UnitY * 8)], rims = [.. plan.Select(static at => at * .8f + Vector3.UnitY * 9)];
            var mesh = new MeshBuilder();
            var sides = new RockSides(Vector3.UnitZ, plan, tops);
            sides.Build(mesh, [.. plan.Select(static _ => Vector3.One)], Vector3.One);
            sides.Edge(mesh, rims, Vector3.One);
            var built = mesh.ToMesh();
            Assert.Equal(16, built.Triangles);
            for (int i = 0; i < built.Indices.Length; i += 3)
            {
                var (a, b, c) = (built.Vertices[built.Indices[i]], built.Vertices[built.Indices[i + 1]], built.Vertices[built.Indices[i + 2]]);
                var seenFrom = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
                Assert.All([a, b, c], corner => Assert.True(Vector3.Dot(seenFrom, corner.Normal) > 0, what));
                Assert.True(Vector3.Dot(seenFrom, a.Position - new Vector3(0, 4, -2)) > 0, what);
            }
        }
    }

    /// Who draws needs to know where rock is: all else is drawn without what it takes.
    [Theory]
    [InlineData(Fabric.Rock, true, true)]
    [InlineData(Fabric.Boards, false, true)]
    [InlineData(Fabric.None, false, false)]
    [InlineData(Fabric.Bark, false, false)]
    [InlineData(Fabric.Crown, false, false)]
    public void Meshes_tell_what_is_in_them(Fabric fabric, bool isRock, bool isHewn)
    {
        Assert.Equal(isRock, With(new() { Fabric = fabric, LampLight = static _ => 0 }).HasRock);
        Assert.Equal(isHewn, With(new() { Fabric = fabric, Share = 1 }).IsHewn);

        static Mesh With(MeshBuilder mesh)
        {
            mesh.Face(Vector3.UnitY, Vector3.One, Vector3.Zero, Vector3.UnitX, Vector3.UnitZ);
            return mesh.ToMesh();
        }
    }
}
