using Roadmirth.Game.Props;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What gives way to the player's truck: signs fall, people step aside.
public sealed class RoadsideTests : GameTest
{
    static readonly Prop post = new("post", [MeshOf(new(.2f, 2, .2f))], [100], Shadow: true);
    readonly Scenery scenery = new();

    static Mesh MeshOf(Vector3 size)
    {
        var mesh = new Roadmirth.Models.MeshBuilder();
        mesh.Box(new(0, size.Y / 2, 0), size, Vector3.One);
        return mesh.ToMesh();
    }

    Thing Drive(Tag tag, PhysicsLayer layer, float speed)
    {
        Game.Add(new Thing("Ground", new Box(200, 1, 200)) { Position = new(0, -.5f, 0) });
        var body = new Body { Mass = 15_000, HasGravity = false, Velocity = new(0, 0, speed) };
        return Game.Add(new Thing("Truck", body, new Box(2.5f, 3, 8) { Centre = new(0, 1.7f, 0) }, new Feared(body, new(-1.25f, 0, -4), new(1.25f, 3, 4))) { Position = new(0, 0, -20), Tag = tag, Layer = layer });
    }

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
        Assert.Equal(falls ? 0 : 1, scenery.Grid.All[0].Scale);
        Assert.True(truck.WorldPosition.Z > 70); // nothing of it stops a truck
        var debris = pool.Children.Where(piece => piece.Active).ToArray();
        Assert.Equal(falls ? 1 : 0, debris.Length);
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
        if (isBoard) region.Add(Topples.Board(board));
        else RoadSigns.AddTo(region, [new(post, new(0, 0, 12), 0, 1, Mass: mass)]);
        var truck = Game.Add(VehicleFactory.BuildTruck(Content.Get<TruckData>("juniper")!, Layers.Player)).Get<VehicleController>()!;
        Game.Run(1);
        truck.Launch(15);
        Game.Run(1.5);
        Assert.InRange(truck.Speed, 10, 14.9f);
        Assert.InRange(truck.Damage.Amount, .0045f, .05f); // enough to be told its price
        if (isBoard) Assert.True(Vector3.Transform(Vector3.UnitY, board.WorldRotation).Z > .9f);
    }

    /// Under its crown there is room for a truck; only the trunk is in his way.
    [Theory, InlineData(0, true), InlineData(1.6f, false)]
    public void A_young_tree_is_felled_by_its_trunk(float aside, bool falls)
    {
        var tree = new Breakable(new("tree", [MeshOf(new(4, 6, 4))], [100], Shadow: true), new(aside, 0, 5), 0, 1, Trunk: .3f);
        scenery.Put(tree.Prop, tree.At, 0);
        var region = Game.Add(new Thing("Region", scenery));
        RoadSigns.AddTo(region, [tree]);
        var truck = Drive(VehicleFactory.Player, new(6), 8);
        Game.Run(6);
        Assert.Equal(falls ? 0 : 1, scenery.Grid.All[0].Scale);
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
        foreach (float x in (ReadOnlySpan<float>)[.9f, 20]) scenery.Halos.Add(new(new(x, 6, 6.9f), 1, 1, Vector3.One, 1, Shines: true));
        var region = Game.Add(new Thing("Region", scenery));
        RoadSigns.AddTo(region, [lamp]);
        var truck = Drive(VehicleFactory.Player, Layers.Player, 3);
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
        float[] heights = [.. pieces.Select(piece => piece.WorldPosition.Y)];
        Assert.Equal(5, pieces.Length);
        Assert.True(heights.Max() > 2);
        Game.Run(11);
        Assert.True(pieces.Max(piece => piece.WorldPosition.Y) < .4f, "something still stands");
        Game.Run(2); // now it lies for good, and may be taken
        signs[2].Collide();
        Assert.Equal(heights, pieces.Select(piece => piece.WorldPosition.Y));
        Assert.All(pieces, piece => Assert.Equal(40, piece.WorldPosition.X, 1f));
    }

    /// On its spot again, it looks where it looked.
    [Theory, InlineData("cow"), InlineData("horse"), InlineData("hen")]
    public void An_animal_runs_out_of_a_trucks_way_and_comes_back(string kind)
    {
        var animal = AnimalManager.New(kind);
        (animal.Position, animal.Angles) = (new(.4f, 0, 10), new(0, 90, 0));
        Game.Add(new Thing("Region", animal));
        var truck = Drive(VehicleFactory.Player, new(6), 12);
        float closest = 100;
        for (double t = 0; t < 4; t += .1)
        {
            Game.Run(.1);
            var at = truck.ToLocal(animal.WorldPosition);
            if (Math.Abs(at.Z) < 4) closest = Math.Min(closest, Math.Abs(at.X));
        }
        Assert.InRange(closest, kind == "hen" ? 1.6f : 2.4f, 4);
        Game.Run(10);
        Assert.Equal(0, Vector3.Distance(new(.4f, 0, 10), animal.Position), .01f);
        Assert.True(animal.Forward.X > .99f);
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
        var car = Game.Add(new Thing("Car", new InScenery(scenery, places) { Shades = new(1, 2), Yields = true }) { Position = new(6, 0, 0) });
        Assert.Equal((new(5, 1, 0), 5, 1), (car.Position, scenery.Grid.All.Single(static one => one.Scale > 0).Position.X, scenery.Patches.Count));
        Arrivals.MakeRoom(Game, new(5, 0, 60), Quaternion.Identity); // a rig comes back elsewhere
        Assert.True(car.Active);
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
            truck.Velocity = new(0, 0, 3);
            Game.Run(.1);
        }
        Assert.InRange(car.Position.Z, 6.5f, 8.1f);
        Assert.Equal(car.Position, scenery.Grid.All.Single(static one => one.Scale > 0).Position);
    }

    [Fact]
    public void Who_gets_out_of_a_trucks_way_goes_round_who_stands_there()
    {
        var region = Game.Add(new Thing("Region"));
        Thing Add(Vector3 at) => region.Add(RegionPeople.NewPerson(null, new(at, 0, new("slim", 0, "Talking"))));
        var (one, other) = (Add(new(.6f, 0, 10)), Add(new(1.9f, 0, 10.1f)));
        Drive(VehicleFactory.Player, Layers.Player, 12);
        float closest = 100, farthest = 0;
        for (int i = 0; i < 60 * 12; i++)
        {
            Game.Frame(1 / 60d);
            closest = Math.Min(closest, Vector3.Distance(one.Position, other.Position));
            farthest = Math.Max(farthest, one.Position.X);
        }
        Assert.True(closest > .35f && farthest > 1.65f, $"{closest} {farthest}");
        Assert.Equal(.6f, one.Position.X, .01f);
    }

    /// He may have to run, or sit beside the truck's way. Another bench is still there.
    [Theory, InlineData(0, .9f, true), InlineData(1.1f, 2, true), InlineData(0, 3, false)]
    public void Whose_seat_is_knocked_over_gets_up_for_good(float seat, float at, bool standsUp)
    {
        scenery.Put(post, new(seat, 0, 0), 0);
        var region = Game.Add(new Thing("Region", scenery));
        Game.Add(BrokenObjectPool.New());
        RoadSigns.AddTo(region, [new(post, new(seat, 0, 0), 0, 1)]);
        var guest = region.Add(RegionPeople.NewPerson(null, new(new(at, 0, 0), 0, new("slim", 0, "Sitting"))));
        Drive(VehicleFactory.Player, Layers.Player, 12);
        Game.Run(20);
        Assert.Equal(at, guest.Position.X, .01f);
        Assert.Equal(standsUp, guest.Get<Animator>()!.Current.State == "Idle");
    }

    [Theory]
    [InlineData(3)]
    [InlineData(25)]
    public void Nobody_is_ever_driven_through(float speed)
    {
        Person[] people = [.. Enumerable.Range(0, 7).Select(i => new Person(new(i * .5f - 1.5f, 0, i * 3), 0, new("slim", i, i % 2 == 0 ? "Talking" : "Sitting")))];
        var region = Game.Add(new Thing("Region"));
        foreach (var one in people) region.Add(RegionPeople.NewPerson(null, one));
        var truck = Drive(VehicleFactory.Player, Layers.Player, speed);
        for (int i = 0; i < 60 * 70 / speed; i++)
        {
            Game.Frame(1 / 60d);
            foreach (var one in region.Children)
            {
                var at = truck.ToLocal(one.WorldPosition);
                Assert.False(Math.Abs(at.X) < 1.25f && Math.Abs(at.Z) < 4, $"{at}");
            }
        }
        Game.Run(10);
        Assert.Equal(people.Length, region.Children.Count);
        foreach (var home in people) Assert.Contains(region.Children, one => Vector3.Distance(one.WorldPosition, home.At) < .1f); // and all come back
    }
}
