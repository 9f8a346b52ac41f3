/*
 * Checks what becomes of signs, trees, lamps, boards and parked cars when a truck reaches them.
 * Most things exist twice: as a picture in the scenery, and as a part of the region that can be
 * hit. The tests therefore put a prop into the scenery and hand the same prop and place to
 * RoadSigns. A fall has to show in both, since the picture's scale drops to 0 while debris from a
 * pool, or a toppling thing, takes over. Some tests drive a truck through; others call Collide
 * themselves to look at the debris alone.
 */
using Roadmirth.Game.Props;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What falls before the player's truck, or is shoved aside.
public sealed class RoadsideTests : RoadsideTest
{
    /// <summary>
    /// Tag, layer and whether the sign falls. Tag and layer change together, so the cases don't
    /// tell which of the two decides.
    /// </summary>
    public static TheoryData<Tag, int, bool> Drivers => new() { { VehicleFactory.Player, 6, true }, { VehicleFactory.Trailer, 3, true }, { new("Untagged"), 7, false } };

    [Theory]
    [MemberData(nameof(Drivers))]
    public void A_sign_falls_under_truck_and_trailer_alone(Tag tag, int layer, bool falls)
    {
        scenery.Put(post, new(0, 0, 5), 0);
        var region = Game.Add(new Thing("Region", scenery));
        RoadSigns.AddTo(region, [new(post, new(0, 0, 5), 0, 1)]);
        var pool = Game.Add(BrokenObjectPool.New());
        var truck = Drive(tag, new(layer), 12);
        Game.Run(8);
        Assert.Equal(falls, region.Down<RoadSigns>() == null);
        // A felled sign keeps its entry in the grid and is hidden by a scale of 0, which is why
        // the first entry can still be read after the fall.
        Assert.Equal(falls ? 0 : 1, scenery.Grid.All[0].Scale);
        // Unhindered he gets to -20 + 12 * 8 = 76 m, so passing 70 allows him to lose less than 6
        // m.
        Assert.True(truck.WorldPosition.Z > 70); // nothing of it stops a truck
        var debris = pool.Children.Where(piece => piece.Active).ToArray();
        Assert.Equal(falls ? 1 : 0, debris.Length);
        // The piece's own upward axis has to be within about 12 degrees of level, whichever way it
        // fell.
        if (falls) Assert.True(Math.Abs(Vector3.Transform(Vector3.UnitY, debris[0].Children.First().WorldRotation).Y) < .2f); // it lies
    }

    /// A wall of loose stones, a notice board: what is heavy costs a little speed and paint, and stops nobody.
    [Theory, InlineData(true, 1800), InlineData(false, 1800), InlineData(false, 40)]
    public void Who_drives_through_a_wall_a_board_or_a_fence_feels_it(bool isBoard, float mass)
    {
        var region = Game.Add(new Thing("Region", scenery));
        Game.Add(new Thing("Ground", new Box(200, 1, 200)) { Position = new(0, -.5f, 0), Tag = Surfaces.Road });
        Game.Add(BrokenObjectPool.New());
        var board = region.Add(new Thing("Board") { Position = new(0, 0, 12) });
        // The board topples as one thing and isn't broken up by RoadSigns. The other two cases
        // differ in mass alone: 1800 for the wall, 40 for the fence.
        if (isBoard) region.Add(Topples.Board(board));
        else RoadSigns.AddTo(region, [new(post, new(0, 0, 12), 0, 1, Mass: mass)]);
        var truck = Game.Add(VehicleFactory.BuildTruck(Content.Get<TruckData>("juniper")!, Layers.Player)).Get<VehicleController>()!;
        Game.Run(1);
        truck.Launch(15);
        Game.Run(1.5);
        // He hits it at about 15 m/s and must keep at least 10, so it slows him without stopping
        // him. The upper limit of 14.9 makes sure that he felt something.
        Assert.InRange(truck.Speed, 10, 14.9f);
        Assert.InRange(truck.Damage.Amount, .0045f, .05f); // enough to be told its price
        if (isBoard) Assert.True(Vector3.Transform(Vector3.UnitY, board.WorldRotation).Z > .9f);
    }

    /// Under its crown there is room for a truck; only the trunk is in his way.
    [Theory, InlineData(0, true), InlineData(1.6f, false)]
    public void A_young_tree_is_felled_by_its_trunk(float aside, bool falls)
    {
        // The crown is 4 m wide and the truck reaches 1.25 m to each side. With the tree 1.6 m
        // aside, the crown begins at -.4 and hangs over the truck, while the trunk stays just
        // beyond its flank.
        var tree = new Breakable(new("tree", [MeshOf(new(4, 6, 4))], [100], Shadow: true), new(aside, 0, 5), 0, 1, Trunk: .3f);
        scenery.Put(tree.Prop, tree.At, 0);
        var region = Game.Add(new Thing("Region", scenery));
        RoadSigns.AddTo(region, [tree]);
        var truck = Drive(VehicleFactory.Player, new(6), 8);
        Game.Run(6);
        Assert.Equal(falls ? 0 : 1, scenery.Grid.All[0].Scale);
        // Exactly the free run, -20 + 8 * 6 = 28: neither the crown he brushes nor the trunk he
        // fells may cost him more than a metre.
        Assert.Equal(28, truck.WorldPosition.Z, 1f);
        var up = Vector3.Transform(Vector3.UnitY, region.Down<Topples>()!.Thing.WorldRotation);
        Assert.Equal(falls, up.Z > .9f); // away from him
    }

    /// No player stands between a lamp and a van until somebody tows him.
    [Fact]
    public void A_lamp_post_falls_and_goes_out()
    {
        var lamp = new Breakable(new("lamp", [MeshOf(new(.3f, 6, 2))], [100], Shadow: true), new(.9f, 0, 5), 0, 1, Trunk: .26f, Mass: 120);
        scenery.Put(lamp.Prop, lamp.At, 0);
        // One light belongs to the lamp and hangs 1.9 m beyond its post, the other is 20 m aside.
        // Just the first may go out, so a light must be matched to its post by nearness.
        foreach (float x in (ReadOnlySpan<float>)[.9f, 20]) scenery.Halos.Add(new(new(x, 6, 6.9f), 1, 1, Vector3.One, 1, Shines: true));
        var region = Game.Add(new Thing("Region", scenery));
        RoadSigns.AddTo(region, [lamp]);
        var truck = Drive(VehicleFactory.Player, Layers.Player, 3);
        // At 3 m/s his front, 4 m ahead of his middle, needs 7 s from z = -16 to the post at 5.
        // The other 7 s are for the fall.
        Game.Run(14);
        Assert.Equal(0, scenery.Grid.All[0].Scale);
        Assert.Equal([20], scenery.Halos.Select(static halo => halo.Position.X));
        Assert.True(truck.WorldPosition.Z > 0); // it didn't stop him
        Assert.True(Vector3.Transform(Vector3.UnitY, region.Down<Topples>()!.Thing.WorldRotation).Z > .9f);
    }

    [Fact]
    public void A_sign_bursts_and_its_pieces_serve_the_next_one_whole()
    {
        var sign = Statues.Sign("stop", Roadmirth.Models.Signs.Stop);
        var places = Enumerable.Range(0, 3).Select(i => new Vector3(i * 20, 0, 5)).ToArray();
        foreach (var at in places) scenery.Put(sign, at, 0);
        var region = Game.Add(new Thing("Region", scenery));
        Game.Add(new Thing("Ground", new Box(200, 1, 200)) { Position = new(0, -.5f, 0) });
        RoadSigns.AddTo(region, [.. places.Select(at => new Breakable(sign, at, 0, 1))]);
        var (pool, debris) = (new BrokenObjectPool(), new Thing("Debris"));
        // Two sets of five pieces for three signs, so the third can burst only if a set is used
        // again.
        for (int i = 0; i < 2; i++)
        {
            var one = new DisableRigidbody(pieces: 5) { PoolKey = BrokenObjectPool.Sign };
            pool.objects.Add(one);
            debris.Add(new Thing("Sign", one) { Active = false });
        }
        debris.Add(pool);
        Game.Add(debris);
        var signs = region.All<RoadSigns>();
        foreach (var one in signs.Take(2)) one.Collide();
        var pieces = debris.Children.First().Children.ToArray();
        // Taken before time runs, while the pieces still stand in the shape of the sign. The
        // reused set must show the same heights again.
        float[] heights = [.. pieces.Select(piece => piece.WorldPosition.Y)];
        Assert.Equal(5, pieces.Length);
        Assert.True(heights.Max() > 2);
        Game.Run(11);
        Assert.True(pieces.Max(piece => piece.WorldPosition.Y) < .4f, "something still stands");
        Game.Run(2); // now it lies for good, and may be taken
        // Both sets are spent on the first two signs, so this one gets the first set back, put
        // together anew and moved to the third place at x = 2 * 20 = 40.
        signs[2].Collide();
        Assert.Equal(heights, pieces.Select(piece => piece.WorldPosition.Y));
        Assert.All(pieces, piece => Assert.Equal(40, piece.WorldPosition.X, 1f));
    }

    [Fact]
    public void A_post_is_heard_less_than_a_wall()
    {
        float none = CrashSound.Volume(10), post = CrashSound.Volume(250), wall = CrashSound.Volume(80_000);
        Assert.True(none == 0 && post is > .15f and < .5f && wall is > .8f and <= 1, $"{none} {post} {wall}");
    }

    [Fact]
    public void Without_debris_a_sign_still_goes()
    {
        scenery.Put(post, default, 0);
        var region = Game.Add(new Thing("Region", scenery));
        // This pool holds no objects. The sign must vanish all the same, and the lack of debris is
        // reported as an error instead of being thrown.
        Game.Add(new Thing("Debris", new BrokenObjectPool()));
        RoadSigns.AddTo(region, [new(post, default, 0, 1)]);
        region.Down<RoadSigns>()!.Collide();
        Game.Frame(.02);
        Assert.Null(region.Down<RoadSigns>());
        Assert.Equal(0, scenery.Grid.All[0].Scale);
        Assert.Contains("Pool empty or missing for key: Roadside", TakeError());
    }

    [Fact]
    public void A_parked_car_is_drawn_where_it_was_brought_and_nowhere_when_it_has_left()
    {
        foreach (float x in (ReadOnlySpan<float>)[0, 5, 9]) scenery.Put(post, new(x, 1, 0), 0);
        Game.Add(new Thing("Region", scenery));
        var places = scenery.Grid.Take(prop => prop == post)[post].ToArray();
        foreach (var place in places) place.Hide();
        Assert.All(scenery.Grid.Cells, static cell => Assert.Equal(0, cell.Runs[0].Count));
        // Three hidden places are on offer at x = 0, 5 and 9. A car brought to x = 6 takes the
        // nearest, at 5, along with its height of 1; that one picture reappears and a shade is
        // laid under it.
        var car = Game.Add(new Thing("Car", new InScenery(scenery, places) { Shades = new(1, 2), Yields = true }) { Position = new(6, 0, 0) });
        Assert.Equal((new(5, 1, 0), 5, 1), (car.Position, scenery.Grid.All.Single(static one => one.Scale > 0).Position.X, scenery.Patches.Count));
        Arrivals.MakeRoom(Game, new(5, 0, 60), Quaternion.Identity); // a rig comes back elsewhere
        Assert.True(car.Active);
        // The first rig arrived 60 m off and left the car alone. This one is 6 m away, so the car
        // yields, and its picture and shade have to go with it.
        Arrivals.MakeRoom(Game, new(5, 0, 6), Quaternion.Identity);
        Assert.False(car.Active);
        Assert.Equal((0, 0), (scenery.Grid.Cells.Sum(static cell => cell.Runs[0].Count), scenery.Patches.Count));
    }

    [Fact]
    public void A_parked_car_is_shoved_aside_by_who_leans_on_it()
    {
        scenery.Put(post, new(0, 0, 5), 0);
        Game.Add(new Thing("Region", scenery));
        var places = scenery.Grid.Take(prop => prop == post)[post];
        var car = Game.Add(new Thing("Car", new InScenery(scenery, places) { Yields = true }, new Box(1.7f, 1.5f, 4.4f) { Centre = new(0, .75f, 0) }) { Position = new(0, 0, 5), Tag = Tags.Wall });
        var truck = Drive(VehicleFactory.Player, Layers.Player, 0).Get<Body>()!;
        for (int i = 0; i < 100; i++)
        {
            // Contact uses up the truck's speed, so it is set again every tenth of a second, for
            // 10 s in all, like a driver who keeps pushing.
            truck.Velocity = new(0, 0, 3);
            Game.Run(.1);
        }
        // It stood at 5, so it was shoved between 1.5 and 3.1 m: it gives way, but doesn't slide
        // off. Its picture must have moved with it.
        Assert.InRange(car.Position.Z, 6.5f, 8.1f);
        Assert.Equal(car.Position, scenery.Grid.All.Single(static one => one.Scale > 0).Position);
    }
}
