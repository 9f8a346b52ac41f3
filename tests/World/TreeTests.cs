using Roadmirth.World;

namespace Roadmirth.Tests;

public class TreeTests
{
    public static TheoryData<string> Kinds => [.. Trees.Names];

    /// Or one would see each of them change as one drives past. Only single leaves stand out from close by.
    [Theory, MemberData(nameof(Kinds))]
    public void From_afar_a_tree_is_simpler_but_no_smaller(string kind)
    {
        foreach (var shape in Trees.Get(kind).Shapes)
            for (int i = 1; i < shape.Levels.Length; i++)
            {
                Mesh near = shape.Levels[i - 1], far = shape.Levels[i];
                Assert.True(far.Triangles < near.Triangles, $"{shape.Name}: level {i} costs {far.Triangles} triangles, the one before it {near.Triangles}");
                Assert.InRange(far.Max.Y / near.Max.Y, .88f, 1.1f);
                Assert.InRange(Wide(far) / Wide(near), .6f, 1.2f);
            }
    }

    /// The shadow would be seen to belong to another tree.
    [Theory, MemberData(nameof(Kinds))]
    public void What_throws_a_shadow_in_its_place_is_as_large_and_no_dearer(string kind)
    {
        foreach (var shape in Trees.Get(kind).Shapes.Where(static shape => shape.Shade != null))
        {
            Mesh far = shape.Levels[^1], shade = shape.Shade!;
            Assert.True(shade.Triangles <= far.Triangles, $"{shape.Name}: {shade.Triangles} triangles, {far.Triangles} to be seen");
            Assert.InRange(shade.Max.Y / far.Max.Y, .95f, 1.05f);
            Assert.InRange(Wide(shade) / Wide(far), .95f, 1.25f);
        }
    }

    static float Wide(Mesh mesh) => mesh.Max.X - mesh.Min.X + mesh.Max.Z - mesh.Min.Z;
}
