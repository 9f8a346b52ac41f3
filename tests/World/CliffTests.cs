using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Rock along a road: where it stands, what it is dressed with, and that it stops a truck.
public class CliffTests : GameTest
{
    static RoadsideCliffGenerator Cliff(Action<RoadsideCliffGenerator>? set, params Vector3[] path)
    {
        var cliff = new RoadsideCliffGenerator { surfaceNoise = 0, topBlendHeightNoise = 0, cliffModuleTemplates = ["granite rock"], detailTemplates = ["stone"] };
        set?.Invoke(cliff);
        var thing = new Thing("Cliff", cliff);
        foreach (var at in path) thing.Add(new Thing("Point", new RoadsideCliffPoint()) { Position = at });
        cliff.GenerateCliff();
        return cliff;
    }

    static GeneratedMesh Built(RoadsideCliffGenerator cliff, string name) => cliff.Thing.Child(name)!.Get<GeneratedMesh>()!;

    [Theory]
    [InlineData(RoadsideCliffSide.Right, 1)]
    [InlineData(RoadsideCliffSide.Left, -1)]
    public void It_stands_on_its_side_and_looks_at_the_road(RoadsideCliffSide side, int sign)
    {
        var cliff = Cliff(cliff => (cliff.cliffSide, cliff.generateTopBlendSection) = (side, false), Vector3.Zero, new(0, 0, 5));
        var face = Built(cliff, RoadsideCliffGenerator.DefaultGeneratedCliffObjectName);
        Assert.Equal(4 * 6, face.Vertices.Length); // three steps of at most 2 m, five rows
        Assert.All(face.Vertices, corner => Assert.InRange(corner.X * sign, 1.4499f, 3.2001f));
        Assert.Equal(5, face.Bounds.Max.Y, .001f);
        var triangles = face.Parts[0].Triangles;
        for (int i = 0; i < triangles.Length; i += 3)
        {
            var corner = triangles[i..(i + 3)].Select(index => face.Vertices[index]).ToArray();
            Assert.True(Vector3.Cross(corner[1] - corner[0], corner[2] - corner[0]).X * sign < 0, "a face looks into the rock");
        }
    }

    [Fact]
    public void Points_say_how_the_rock_is_between_them()
    {
        var cliff = Cliff(null, Vector3.Zero, new(0, 0, .01f), new(0, 0, 10), new(0, 0, 20), new(0, 0, 30));
        var points = cliff.GetOrderedPointComponents();
        Assert.Equal(4, points.Count); // two that lie on each other are one
        (points[1].skipCliffToNextPoint, points[2].overrideCliffHeight, points[2].cliffHeight) = (true, true, 0);
        cliff.GenerateCliff();
        var face = Built(cliff, RoadsideCliffGenerator.DefaultGeneratedCliffObjectName);
        Assert.DoesNotContain(face.Vertices, corner => corner.Z is > 10.01f and < 19.99f);
        Assert.Equal(.1f, face.Vertices.Where(corner => Math.Abs(corner.Z - 20) < .01f).Max(corner => corner.Y), .001f);
        Assert.Contains(face.Uvs, uv => Math.Abs(uv.X - 20 / 4f) < .001f); // what covers it goes on beyond the gap
        cliff.copyPointsToSubRoadsideCliff = true;
        cliff.CreateSubCliff();
        var copies = cliff.Thing.Child("Sub Roadside Cliff")!.All<RoadsideCliffPoint>();
        Assert.Equal((5, true), (copies.Count, copies[2].SkipCliffToNextPoint));
    }

    [Fact]
    public void The_same_seed_dresses_it_the_same_way()
    {
        static string[] Dress(RoadsideCliffGenerator cliff, string name) => [.. cliff.Thing.Child(name)!.Children.ToArray().Select(thing => $"{thing.Name} {thing.Position} {thing.Rotation}")];
        Vector3[] path = [Vector3.Zero, new(0, 0, 12)];
        string[] one = Dress(Cliff(null, path), RoadsideCliffGenerator.DefaultGeneratedModulesObjectName), other = Dress(Cliff(null, path), RoadsideCliffGenerator.DefaultGeneratedModulesObjectName);
        Assert.Equal(one, other);
        Assert.Equal(4 * 2, one.Length);
        Assert.StartsWith("granite rock_00_00_01", one[1]);
        Assert.NotEqual(one, Dress(Cliff(cliff => cliff.randomSeed = 5, path), RoadsideCliffGenerator.DefaultGeneratedModulesObjectName));
        Assert.Equal(5, Dress(Cliff(null, path), RoadsideCliffGenerator.DefaultGeneratedDetailsObjectName).Length);
    }

    [Fact]
    public void Entries_without_weight_or_template_are_never_chosen()
    {
        RoadsideCliffTemplateEntry[] entries = [new() { template = "stone", weight = 0 }, new() { weight = 9 }, new() { template = "fern" }];
        for (int seed = 0; seed < 50; seed++)
        {
            Assert.True(RoadsideCliffTemplateEntry.TryPickWeighted(entries, new(seed), out var entry));
            Assert.Equal("fern", entry!.Template);
        }
        Assert.False(RoadsideCliffTemplateEntry.TryPickWeighted(entries[..2], new(1), out _));
        Assert.InRange(new SeededDice(3).PickRange(new(5, -5)), -5, 5);
    }

    [Fact]
    public void A_profile_is_taken_over_only_on_request()
    {
        var root = new Thing("All", new Thing("Look", new RoadsideCliffProfile { cliffHeight = 8, minModuleHeight = .9f, maxModuleHeight = .2f }));
        var cliff = Cliff(cliff => cliff.profile = "Look", Vector3.Zero, new(0, 0, 5));
        root.Add(cliff.Thing);
        cliff.GenerateCliff();
        Assert.Equal(5, cliff.cliffHeight);
        cliff.ApplyProfileSettings();
        Assert.Equal((8, .2f, .9f), (cliff.cliffHeight, cliff.minModuleHeight, cliff.maxModuleHeight));
    }

    /// It stands in the region all the same.
    [Fact]
    public void A_cleared_cliff_comes_back_unless_its_designer_wants_to_say_when()
    {
        var cliff = Cliff(null, Vector3.Zero, new(0, 0, 5));
        Game.Add(cliff.Thing);
        foreach (bool comesBack in (ReadOnlySpan<bool>)[true, false])
        {
            cliff.autoGenerate = comesBack;
            Game.Run(.1);
            cliff.ClearGeneratedCliff();
            Game.Run(.1);
            Assert.Equal(comesBack, cliff.Thing.Child(RoadsideCliffGenerator.DefaultGeneratedCliffObjectName) != null);
        }
    }

    /// Behind a high face the ground is low: a camera that came over the boxes would look at the rock's back.
    [Fact]
    public void It_stops_a_camera_up_to_its_edge()
    {
        const float high = 11;
        var face = Built(Cliff(cliff => cliff.cliffHeight = high, Vector3.Zero, new(0, 0, 12)), RoadsideCliffGenerator.DefaultGeneratedCliffObjectName);
        Game.Add(Solid.Walls([.. face.Walls]));
        Game.Physics.Sync();
        Assert.True(Game.Physics.Ray(new(0, high - .5f, 6), Vector3.UnitX, 20, out _, Layers.Ground));
    }

    [Fact]
    public void A_truck_that_hits_the_rock_is_stopped_and_comes_free()
    {
        using var track = new Track(cells: 0);
        var region = new Region(RegionRecord.Get("WorldRegion1")!, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        var road = region.Layout.Roads["R1_RidgeRoad"].At(1110);
        var rig = new Rig(track, at: road.Position + new Vector3(0, .2f, 0), turn: Turns.Of(0, (float)road.Heading - 90));
        rig.Launch(50);
        track.Run(4);
        var stands = rig.Position;
        Assert.True(Math.Abs(rig.Kmh) < 3 && Vector3.Distance(stands, road.Position) < 10, $"{rig.Kmh:0} km/h at {stands}");
        rig.Truck.Powertrain!.Transmission.Direction = -1;
        rig.Truck.Input.Throttle = .5f;
        track.Run(6);
        Assert.True(Vector3.Distance(rig.Position, stands) > 2, "it is stuck");
    }
}
