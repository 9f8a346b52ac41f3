/*
 * Lays pavements between given points and checks the meshes that come out: surface, curb,
 * shoulder, wall and stains. Square makes an area with its points as children, lets the test
 * change its settings and generates it; Built then fetches a mesh by the name of its child thing.
 * A setting changed later shows only after another GeneratePavement, or by itself once the area is
 * in a running game, as the last test checks.
 */
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What stands between a designer's points.
public class PavementTests : GameTest
{
    static PavementArea Square(float side, Action<PavementArea>? set = null, params Vector3[] corners)
    {
        // The side counts only when no corners are given; a test with its own corners can pass 0.
        if (corners.Length == 0) corners = [new(0, 0, 0), new(side, 0, 0), new(side, 0, side), new(0, 0, side)];
        var area = new PavementArea { pointOrdering = PavementPointOrdering.Hierarchy };
        // The settings come before the points and the first generation, so the mesh is built with
        // them at once.
        set?.Invoke(area);
        var thing = new Thing("Area", area);
        foreach (var corner in corners) thing.Add(new Thing("Point", new PavementPoint()) { Position = corner });
        area.GeneratePavement();
        return area;
    }

    /// <summary>
    /// Null when the area has no such child, which is how tests see that a part was left out or
    /// taken away.
    /// </summary>
    static GeneratedMesh? Built(PavementArea area, string name) => area.Thing.Child(name)?.Get<GeneratedMesh>();
    static PavementPoint Point(PavementArea area, int number) => area.GetPavementPoints()[number];

    [Theory]
    [InlineData(0, 5, 4)]
    [InlineData(1, 5, 24)]
    [InlineData(1, 40, 68)] // sixteen steps are the most
    public void Corners_are_rounded(float radius, int segments, int corners)
    {
        var area = Square(10, area => (area.cornerRadius, area.cornerSegments) = (radius, segments));
        var surface = Built(area, PavementArea.DefaultGeneratedObjectName)!;
        // Each rounded corner becomes one point more than its segments: 4 * (5 + 1) = 24, and with
        // 40 cut down to 16, 4 * (16 + 1) = 68. Without a radius the four corners stay as they
        // are.
        Assert.Equal(corners, surface.Vertices.Length);
        // An outline of n points without holes splits into n - 2 triangles.
        Assert.Equal(corners - 2, surface.Parts[0].Triangles.Length / 3);
        Assert.All(Enumerable.Range(0, surface.Parts[0].Triangles.Length / 3), k =>
        {
            var corner = surface.Parts[0].Triangles[(3 * k)..(3 * k + 3)].Select(index => surface.Vertices[index]).ToArray();
            Assert.True(Vector3.Cross(corner[1] - corner[0], corner[2] - corner[0]).Y > 0, "a triangle looks down");
        });
    }

    [Fact]
    public void A_notch_stays_open_and_sharp()
    {
        var area = Square(0, area => area.cornerRadius = .5f, new(0, 0, 0), new(10, 0, 0), new(10, 0, 4), new(4, 0, 4), new(4, 0, 10), new(0, 0, 10));
        var surface = Built(area, PavementArea.DefaultGeneratedObjectName)!;
        Assert.Contains(surface.Vertices, corner => Vector3.Distance(corner, new(4, .02f, 4)) < .001f);
        float size = 0;
        for (int i = 0; i < surface.Parts[0].Triangles.Length; i += 3)
        {
            var corner = surface.Parts[0].Triangles[i..(i + 3)].Select(index => surface.Vertices[index]).ToArray();
            size += Vector3.Cross(corner[1] - corner[0], corner[2] - corner[0]).Length() / 2;
        }
        // The L has 100 - 36 = 64 square metres, and its five outer corners lose about .05 each,
        // which leaves some 63.7. Triangles count positive whichever way they face, so one that
        // covered the notch would push the sum over 64.
        Assert.InRange(size, 63, 64);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gap_stays_between_its_points_whichever_way_they_run(bool isClockwise)
    {
        Vector3[] corners = [new(0, 0, 0), new(10, 0, 0), new(10, 0, 10), new(0, 0, 10)];
        if (isClockwise) Array.Reverse(corners);
        var area = Square(10, area => (area.generateCurb, area.generateWall) = (true, true), corners);
        // Looked up by its place, since after a reversal the first corner is another one.
        int from = Array.FindIndex(area.GetPavementPoints(), point => point.Thing.Position == corners[0]);
        Point(area, from).removeCurbToNextPoint = true;
        area.GeneratePavement();
        var (a, b) = (corners[0], corners[1]);
        var curb = Built(area, PavementArea.DefaultGeneratedCurbObjectName)!;
        var middle = (a + b) / 2;
        // The gap is 10 m long, so its ends are 5 m from the middle; .3 m are left for the curb's
        // ends there.
        Assert.DoesNotContain(curb.Vertices, corner => PlaneMaths.XZDistance(corner, middle) < 4.7f);
        // Only the curb is left out: the wall still runs along the same side.
        Assert.Contains(Built(area, PavementArea.DefaultGeneratedWallObjectName)!.Walls, wall => PlaneMaths.XZDistance(wall.Foot, middle) < 4);
        // it comes down to the ground there, and nothing stands at its end
        Assert.All(curb.Vertices.Where(corner => PlaneMaths.XZDistance(corner, a) < .3f || PlaneMaths.XZDistance(corner, b) < .3f), corner => Assert.Equal(.02f, corner.Y, .001f));
    }

    [Fact]
    public void Everything_stands_where_its_settings_say()
    {
        var area = Square(10, area => (area.generateCurb, area.generateShoulder, area.generateWall, area.generateWallFenceRails, area.generateWallPosts) = (true, true, true, true, true));
        Assert.Equal(4 * 12, Built(area, PavementArea.DefaultGeneratedCurbObjectName)!.Vertices.Length);
        var shoulder = Built(area, PavementArea.DefaultGeneratedShoulderObjectName)!;
        // The shoulder begins outside the curb, so both widths add up: from -1.01 to 11.01.
        Assert.Equal((-.26f - .75f, 10 + .26f + .75f), (shoulder.Bounds.Min.X, shoulder.Bounds.Max.X), new Near());
        Assert.Equal(.02f + 1.2f + .7f + .2f, Built(area, PavementArea.DefaultGeneratedWallObjectName)!.Bounds.Max.Y, .001f);
        area.generateCurb = area.generateWall = false;
        area.GeneratePavement();
        Assert.Null(area.Thing.Child(PavementArea.DefaultGeneratedCurbObjectName));
        Assert.Null(area.Thing.Child(PavementArea.DefaultGeneratedWallObjectName));
        // With curb and wall gone the .26 falls away, and the shoulder starts at the pavement's
        // own edge.
        Assert.Equal(-.75f, Built(area, PavementArea.DefaultGeneratedShoulderObjectName)!.Bounds.Min.X, .001f);
    }

    sealed class Near : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < .001f;
        /// <summary>
        /// Pairs that are only nearly equal must share a hash code, so there is one for all of
        /// them.
        /// </summary>
        public int GetHashCode((float, float) value) => 0;
    }

    [Fact]
    public void Stains_fall_the_same_way_every_time_and_never_beside_the_pavement_alone()
    {
        void Set(PavementArea area) => (area.generateSurfaceDetails, area.stainMaterials, area.crackMaterials, area.minStains, area.maxStains) = (true, ["", "oil"], ["crack"], 3, 3);
        GeneratedMesh one = Built(Square(10, Set), PavementArea.DefaultGeneratedDetailsObjectName)!, other = Built(Square(10, Set), PavementArea.DefaultGeneratedDetailsObjectName)!;
        // Two areas built apart from each other, so equal corners mean that chance plays no part
        // from one build to the next.
        Assert.Equal(one.Vertices, other.Vertices);
        // Sorted, because the order of the parts doesn't matter here.
        Assert.Equal(["crack", "oil"], one.Parts.Select(part => part.Material).Order());
        // That is .008 above the surface, which lies at .02.
        Assert.All(one.Vertices, corner => Assert.Equal(.028f, corner.Y, .0001f));
    }

    [Fact]
    public void Each_stain_has_its_own_size()
    {
        const int stains = 5;
        const float least = 1, most = 2; // metres
        var area = Square(10, area => (area.generateSurfaceDetails, area.stainMaterials, area.minStains, area.maxStains, area.minStainSize, area.maxStainSize) = (true, ["oil"], stains, stains, least, most));
        var pieces = new Pieces(new(600), new([]));
        PlacedWorks.Show(pieces, area.Thing, new BuiltLand(Layout.Whole[0], []), null);
        // Across is held against half a stain's size. At least five drops have to reach half the
        // least size and at least one has to stay below it, so six are needed in all.
        Assert.InRange(pieces.Stains.Count(static drop => drop.Across.Length() >= least / 2), stains, pieces.Stains.Count - 1);
        Assert.All(pieces.Stains, static drop => Assert.InRange(drop.Across.Length(), .1f, most / 2));
    }

    [Fact]
    public void It_follows_its_points_while_somebody_designs()
    {
        var area = Square(10);
        Game.Add(area.Thing);
        Game.Run(.1);
        var surface = Built(area, PavementArea.DefaultGeneratedObjectName)!;
        // The same mesh object is kept over the whole test, so a higher edition means that it was
        // rebuilt in place.
        int before = surface.Edition;
        Game.Run(.1);
        Assert.Equal(before, surface.Edition);
        // A single millimetre has to be enough to be noticed.
        Point(area, 2).Thing.Position += new Vector3(.001f, 0, 0);
        Game.Run(.1);
        Assert.True(surface.Edition > before);
        // without a third point there is nothing to pave, and it doesn't try again in every frame
        Point(area, 0).Thing.Destroy();
        Point(area, 1).Thing.Destroy();
        Game.Run(.1);
        Assert.Null(area.Thing.Child(PavementArea.DefaultGeneratedObjectName));
        Assert.Equal(area.GetPavementPoints().Select(static point => point.Thing.WorldPosition), area.BuildRoundedWorldOutline(area.GetOrderedPointComponents())); // the line that he sees
    }
}
