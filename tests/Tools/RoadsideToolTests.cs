/*
 * Runs the designers' tools one after the other and checks the points, meshes and messages they
 * leave. Tools that need ground hang below an OnLand with Meadow, whose slope and road edge yield
 * the expected numbers; the others build their own corners or tiles. Most tests call a tool
 * directly, while the last goes through DesignMode with key presses and saves into a folder in
 * memory.
 */
using Roadmirth.Game.Tools;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What else designers have at hand: plants, islands, belts, seams, and the mode itself.
public class RoadsideToolTests : GameTest
{
    /// Level ground, with a road along one side.
    sealed class Meadow : ILand
    {
        /// <summary>
        /// The ground rises 1 m in 10 along x, a slope of 5.7 degrees. Point and normal are set
        /// even when the ground lies deeper than length and the answer is false.
        /// </summary>
        public bool Find(Vector3 above, float length, string[] surfaces, Thing besides, out Vector3 point, out Vector3 normal)
        {
            (point, normal) = (above with { Y = above.X / 10 }, Vector3.Normalize(new(-.1f, 1, 0)));
            return above.Y - point.Y <= length;
        }
        /// <summary>
        /// The road takes up all of x below 0, whatever surface is asked for: with a radius of .5,
        /// a spot at x = .4 is near it and one at .6 is not.
        /// </summary>
        public bool IsNear(Vector3 at, float radius, string[] surfaces) => at.X < radius;
        public float? Hill(double x, double z) => null;
        public YardLevel? YardAt(double x, double z) => null;
        public bool IsMouth(double x, double z) => false;
        public Vector3? PaintAt(double x, double z) => null;
    }

    /// <summary>
    /// The settings are made before the planter joins the game, so it never runs there with the
    /// defaults in their place.
    /// </summary>
    VegetationPlanter Planter(Action<VegetationPlanter> set)
    {
        var planter = new VegetationPlanter { templates = ["bush", "fern"] };
        set(planter);
        Game.Add(new Thing("Land", new OnLand(new Meadow()), new Thing("Planter", planter)));
        return planter;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Plants_keep_their_distance_and_come_back_the_same(bool inPatches)
    {
        var planter = Planter(planter => (planter.usePatchGeneration, planter.maxSpawnCount, planter.avoidLayerMask) = (inPatches, 30, ["Road"]));
        // Planting must not draw from the game's own random numbers, or it would change whatever
        // else depends on them.
        ulong before = Game.Random.State;
        planter.Generate();
        Vector3[] first = [.. planter.spawnedPositions];
        Assert.Equal(before, Game.Random.State);
        // Patches may end up with fewer plants than the limit; without them all 30 must find room.
        Assert.InRange(first.Length, inPatches ? 8 : 30, 30);
        // The .5 comes from the road at x = 0, the 15 from the edge of the planted square.
        Assert.All(first, at => Assert.True(at.X >= .5f && Math.Abs(at.X) <= 15 && Math.Abs(at.Z) <= 15, $"a plant at {at}"));
        for (int i = 0; i < first.Length; i++) for (int j = 0; j < i; j++) Assert.True(Vector3.Distance(first[i], first[j]) >= 1.5f);
        planter.Generate();
        Assert.Equal(first, planter.spawnedPositions);
        // Counts the plants after the second run: it must replace the first ones, not add to them.
        Assert.Equal(first.Length, planter.Thing.Child("Generated Vegetation")!.Children.Count);
        // The meadow's 5.7 degrees are now too steep everywhere.
        planter.maxSlopeAngle = 3;
        planter.Generate();
        Assert.Empty(planter.spawnedPositions);
    }

    [Fact]
    public void Merged_plants_hide_only_until_they_are_cleared()
    {
        var planter = Planter(planter => planter.maxSpawnCount = 20);
        planter.Generate();
        planter.combineSourceParent = "Generated Vegetation";
        // The stamp stands for what is seen: it has to change with the merging and return to this
        // value after the clearing.
        int seen = PlacedViews.Stamp(planter.Thing);
        planter.CombineVegetationInChunks();
        Assert.All(planter.Thing.All<SingleThing>(), plant => Assert.True(plant.IsMerged));
        Assert.NotEmpty(planter.Thing.Child("Combined Vegetation")!.Children);
        Assert.NotEqual(seen, PlacedViews.Stamp(planter.Thing)); // the mode shows it anew
        // Clearing has to bring the plants back even though the planter no longer names the parent
        // they were merged from.
        planter.combineSourceParent = "";
        planter.ClearCombinedVegetation();
        Assert.All(planter.Thing.All<SingleThing>(), plant => Assert.False(plant.IsMerged));
        Assert.Equal(seen, PlacedViews.Stamp(planter.Thing));
    }

    [Fact]
    public void Grass_lies_on_the_slope()
    {
        var patch = new TerrainGrassPatch();
        Game.Add(new Thing("Land", new OnLand(new Meadow()), new Thing("Patch", patch, new Thing("turf") { Position = new(2, 0, 0) }, new Thing("turf") { Position = new(-2, 0, 1) }) { Position = new(20, 9, 0) }));
        Assert.Equal("It fits", patch.FitToGround());
        // At x = 20 the ground is 2 m high and the patch lies .01 above it; the angle is the arc
        // tangent of .1.
        Assert.Equal((2.01f, 5.7f), (patch.Thing.WorldPosition.Y, patch.lastSlopeAngle), new Close());
        // Now 5.7 degrees exceed the limit, so the fit must be reported as bad.
        patch.maxSlopeAngle = 2;
        Assert.StartsWith("It gapes", patch.FitToGround());
        Assert.False(patch.lastFitIsAcceptable);
        Assert.Equal(Vector3.One, patch.Thing.Scale); // however often he tries
    }

    /// <summary>
    /// Compares a height within .02 and an angle within .05.
    /// </summary>
    sealed class Close : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) => Math.Abs(a.Item1 - b.Item1) < .02f && Math.Abs(a.Item2 - b.Item2) < .05f;
        /// <summary>
        /// Pairs that are close but not identical count as equal, so they must share a hash.
        /// </summary>
        public int GetHashCode((float, float) value) => 0;
    }

    [Theory]
    [InlineData(true, 33)]
    [InlineData(false, 27)]
    public void Belts_run_over_both_edges(bool tight, int points)
    {
        // Up 1 m, across 2.4 m and down again, all in the plane z = 0.
        var path = new StrapPath { PassesThroughEdges = tight }.GenerateManualStrapPoints(new(-1.2f, 0, 0), new(-1.2f, 1, 0), new(1.2f, 1, 0), new(1.2f, 0, 0));
        Assert.Equal(points, path.Count);
        Assert.Equal((new Vector3(-1.2f, 0, 0), new Vector3(1.2f, 0, 0)), (path[0], path[^1]));
        // The side of a belt in that plane points along z; either direction will do.
        Assert.Equal(Vector3.UnitZ, Vector3.Abs(StrapPath.SideOf(path)));
    }

    /// As a region does it, where nobody presses anything.
    [Fact]
    public void Every_load_has_belts_of_its_own()
    {
        static Thing Load(float at)
        {
            // The belts find their anchors by name, and both loads use the same names. Their own
            // Thing is turned by half a circle, so the mesh must be right in the world and not
            // just in itself. The right anchor is named twice, yet one belt is expected.
            var load = new Thing("Load", new Thing("Belts", new CargoStrapGenerator { cargoRenderer = "planks", leftAnchors = ["L"], cargoEdgeLeft = ["EL"], cargoEdgeRight = ["ER"], rightAnchors = ["R", "R"] })
                { Angles = new(0, 180, 0) }) { Position = new(at, 0, 0) };
            foreach (var (name, x, y) in (ReadOnlySpan<(string, float, float)>)[("planks", 0, 0), ("L", -1.2f, 0), ("EL", -1.2f, 1), ("ER", 1.2f, 1), ("R", 1.2f, 0)]) load.Add(new Thing(name) { Position = new(x, y, 0) });
            return load;
        }
        Thing[] loads = [Load(0), Load(50)];
        var land = new Thing("Land", new OnLand(new Meadow()), loads[0], loads[1]);
        // Generated twice, so that a belt left over from the first run would show up as a second
        // mesh.
        for (int again = 0; again < 2; again++) foreach (var belts in land.All<CargoStrapGenerator>()) belts.Generate();
        foreach (var load in loads)
        {
            var strap = Assert.Single(load.All<GeneratedMesh>());
            // A belt tied to the other load's anchors would reach 50 m too far.
            Assert.All(strap.Vertices, corner => Assert.InRange(strap.Thing.ToWorld(corner).X - load.Position.X, -1.21f, 1.21f));
            Assert.Equal(1.03f, strap.Vertices.Max(corner => strap.Thing.ToWorld(corner).Y), .02f);
        }
        // Without one of its edges the load can have no belt, and the one it had must go as well.
        loads[1].Child("EL")!.DestroyNow();
        loads[1].Down<CargoStrapGenerator>()!.Generate();
        Assert.Empty(loads[1].All<GeneratedMesh>());
    }

    /// Arcs that end in each other, as in a round island, and one on a straight edge: the top must be whole all the same.
    [Theory]
    [InlineData(0, 4, false)]
    [InlineData(2, 36, false)]
    [InlineData(5, 32, false)]
    [InlineData(2, 37, true)]
    public void Islands_show_their_fronts_outside(float radius, int corners, bool hasPointOnEdge)
    {
        var island = new PavementGenerator();
        var thing = new Thing("Island", island);
        foreach (var at in (Vector3[])[new(-5, 0, -5), .. hasPointOnEdge ? [new Vector3(-5, 0, 0)] : Array.Empty<Vector3>(), new(-5, 0, 5), new(5, 0, 5), new(5, 0, -5)]) thing.Add(new Thing("Corner", new PavementPoints { cornerRadius = radius }) { Position = at });
        Game.Add(thing);
        island.GeneratePavement();
        var top = thing.Child("PavementTop")!.Get<GeneratedMesh>()!;
        // A simple outline of n points is filled by n - 2 triangles; fewer would leave a hole.
        Assert.Equal((corners, corners - 2), (top.Vertices.Length, top.Parts[0].Triangles.Length / 3));
        foreach (var (name, bands) in (ReadOnlySpan<(string, int)>)[("IslandCurb", 2), ("RoadEdgeCurb", 4)])
        {
            var curb = thing.Child(name)!.Get<GeneratedMesh>()!;
            // The kerb closes into a ring, so it has as many stretches as corners, each with two
            // triangles per band: 36 * 2 * 2 = 144 for the island.
            Assert.Equal(corners * bands * 2, curb.Parts[0].Triangles.Length / 3);
            // The island lies around the origin, so a normal that looks outwards agrees in
            // direction with the corner's own place, height left aside.
            if (name == "IslandCurb") Assert.All(curb.Vertices.Zip(curb.Normals), corner => Assert.True(Vector3.Dot(corner.First with { Y = 0 }, corner.Second) > 0, "a kerb looks inwards"));
        }
    }

    [Fact]
    public void Seams_close_half_way()
    {
        GeneratedMesh Tile(string name, float at, int rows)
        {
            var draft = new Draft();
            // Goes column by column, so with 4 rows the corners 0 to 3 form the left edge and 4 to
            // 7 the right one.
            for (int i = 0; i < 2; i++) for (int j = 0; j < rows; j++) draft.Add(new(i * 4, j * .002f, j), Vector3.UnitY, default);
            var mesh = new GeneratedMesh();
            mesh.Fill(draft, "");
            Game.Add(new Thing(name, mesh) { Position = new(at, 0, 0) });
            return mesh;
        }
        // The right edge of A is at 4 and the left one of B at 4.01, so they must meet at 4.005. C
        // has 5 rows and cannot be matched corner by corner.
        GeneratedMesh a = Tile("A", 0, 4), b = Tile("B", 4.01f, 4), other = Tile("C", 8, 5);
        var stitcher = new MeshEdgeStitcher();
        Game.Add(new Thing("Stitcher", stitcher));
        stitcher.Stitch(a, b, MeshEdgeStitcher.Edge.Right, MeshEdgeStitcher.Edge.Left);
        for (int i = 0; i < 4; i++) Assert.Equal(4.005f, a.Thing.ToWorld(a.Vertices[4 + i]).X, .0001f);
        Assert.Equal(a.Thing.ToWorld(a.Vertices[5]).X, b.Thing.ToWorld(b.Vertices[1]).X, .0001f);
        int edition = other.Edition;
        stitcher.Stitch(b, other, MeshEdgeStitcher.Edge.Right, MeshEdgeStitcher.Edge.Left);
        // A refused seam must leave the mesh untouched, which its unchanged edition shows.
        Assert.Equal(edition, other.Edition);
        Assert.Contains("Edge vertex count mismatch. Cannot stitch cleanly.", Game.Log.Warnings);
    }

    [Fact]
    public void The_seam_to_try_it_on_closes()
    {
        Showcases.All["seam"](Game);
        Game.Run(.1);
        var stitcher = Game.Find<MeshEdgeStitcher>()!;
        stitcher.StitchSeams();
        Game.Run(.1);
        var all = stitcher.Thing.Parent!;
        // World heights along one edge of a tile, or nothing if it has no mesh.
        float[] Seam(string tile, MeshEdgeStitcher.Edge edge) => all.Child(tile)!.Get<GeneratedMesh>() is { } mesh ? [.. stitcher.GetEdgeVertices(mesh.Vertices, edge).Select(index => mesh.Thing.ToWorld(mesh.Vertices[index]).Y)] : [];
        // Without this count two empty edges would pass as equal below.
        Assert.Equal(11, Seam("West", MeshEdgeStitcher.Edge.Right).Length);
        Assert.Equal(Seam("West", MeshEdgeStitcher.Edge.Right), Seam("East", MeshEdgeStitcher.Edge.Left));
    }

    [Fact]
    public void What_he_does_in_the_mode_can_be_taken_back_and_saved()
    {
        var folder = new MemoryFolder();
        var bench = new Workbench("WorldRegion3", folder);
        Game.Add(new Thing("Roadsides", bench));
        var mode = Game.Add(new DesignMode(bench, null));
        Game.Run(.1);
        var area = mode.Add(nameof(PavementArea), new(5, 0, 5))!;
        foreach (var corner in (Vector3[])[new(0, 0, 0), new(10, 0, 0), new(10, 0, 10), new(0, 0, 10)]) mode.AddPoint(corner);
        Game.Run(.1);
        // The mesh follows the points without any further call; sharp corners give one vertex
        // each.
        Assert.Equal(4, area.Child(PavementArea.DefaultGeneratedObjectName)!.Get<GeneratedMesh>()!.Vertices.Length);
        // Takes back only the last of the four points.
        Press(Scan.LeftCtrl, Scan.Z);
        Assert.Equal(3, bench.Find("PavementArea")!.All<PavementPoint>().Count);
        Press(Scan.LeftCtrl, Scan.S);
        Assert.Equal("Saved", mode.Message);
        Assert.Contains("PavementPoint", System.Text.Encoding.UTF8.GetString(folder.Read("WorldRegion3.json")!));
        Assert.True(Game.Display.MayClose!());
        // Deleting after the save leaves a change that is not saved, so closing is no longer
        // allowed at once.
        Press(Scan.Delete);
        Assert.Null(bench.Find("PavementArea"));
        Assert.False(Game.Display.MayClose!()); // he is asked first

        // The keys go down in the order given and stay down together for a moment of game time, so
        // Ctrl is already held when the letter arrives. The release gets its own moment, so that
        // the next press counts as a new one.
        void Press(params Scan[] keys)
        {
            foreach (var key in keys) Game.Input.Press(key);
            Game.Run(.1);
            foreach (var key in keys) Game.Input.Release(key);
            Game.Run(.1);
        }
    }
}
