namespace Roadmirth.Tests;

public sealed class BodyTests : GameTest
{
    static readonly Tag road = new("Road"), soil = new("Terrain");

    /// Flat ground of 2 × 2 × 40 × 40 triangles of 5 m, a road (x from −5 to 5) in the middle.
    internal static Triangles Ground(Func<float, float, float>? height = null)
    {
        const int cells = 40;
        var corners = new List<Vector3>();
        var indices = new List<uint>();
        var surfaces = new List<Tag>();
        for (int z = 0; z <= cells; z++)
            for (int x = 0; x <= cells; x++)
            {
                float east = (x - cells / 2) * 5, north = (z - cells / 2) * 5;
                corners.Add(new(east, height?.Invoke(east, north) ?? 0, north));
                if (x == cells || z == cells) continue;
                uint at = (uint)(z * (cells + 1) + x), up = at + cells + 1;
                indices.AddRange([at, up, at + 1, at + 1, up, up + 1]);
                var tag = east is >= -5 and < 5 ? road : soil;
                surfaces.AddRange([tag, tag]);
            }
        return new(corners.ToArray(), indices.ToArray(), surfaces.ToArray());
    }

    Thing AddGround(Func<float, float, float>? height = null) => Game.Add(new Thing("Ground", Ground(height)));

    Body Crate(Vector3 at, float size = 1) =>
        Game.Add(new Thing("Crate", new Body(), new Box(size, size, size)) { Position = at }).Get<Body>()!;

    sealed class Zone : Component
    {
        public int Inside { get; private set; }
        protected override void OnEnter(Collider other) => Inside++;
        protected override void OnExit(Collider other) => Inside--;
    }

    [Fact]
    public void A_truck_that_fell_asleep_stays_counted_until_it_is_taken_away()
    {
        AddGround();
        var zone = Game.Add(new Thing("Zone", new Box(10, 5, 20) { IsTrigger = true })).Add(new Zone());
        var truck = Game.Add(new Thing("Truck", new Body(), new Box(2.5f, 1, 8), new Thing("Cab", new Box(2.5f, 2, 2)) { Position = new(0, 1.5f, 3) }) { Position = new(0, 10, 0) });

        Game.Run(seconds: 1);
        Assert.Equal(0, zone.Inside); // still falling
        Game.Run(seconds: 10);
        Assert.True(truck.Get<Body>()!.IsAsleep);
        Assert.Equal(.5f, truck.Position.Y, .02f);
        Assert.Equal(2, zone.Inside);

        truck.Position = new(50, 1, 0);
        Game.Run(seconds: .1);
        Assert.Equal(0, zone.Inside);
        truck.Position = new(0, 1, 0);
        Game.Run(seconds: .1);
        Assert.Equal(2, zone.Inside);
        truck.Destroy();
        Game.Run(seconds: .1);
        Assert.Equal(0, zone.Inside);
    }

    [Fact]
    public void A_box_slides_over_hundreds_of_seams_without_a_jump()
    {
        AddGround();
        var crate = Crate(new(-80, .5f, 1));
        crate.Thing.Get<Box>()!.Friction = .01f;
        crate.Velocity = new(20, 0, 7);
        float highest = 0;
        for (int i = 0; i < 250; i++)
        {
            Game.Frame(.02);
            highest = Math.Max(highest, crate.Position.Y);
        }
        Assert.True(crate.Position.X > 0);
        Assert.InRange(highest, .45f, .53f);
    }

    [Fact]
    public void Nothing_fast_gets_through_a_thin_wall()
    {
        AddGround();
        Game.Add(new Thing("Wall", new Box(.1f, 6, 20)) { Position = new(10, 3, 0) });
        Game.Add(new Thing("Fence", new Triangles([new(-10, 0, -9), new(-10, 0, 9), new(-10, 6, 9), new(-10, 6, -9)], [0, 2, 1, 0, 3, 2])));
        Body right = Crate(new(0, 3, 0)), left = Crate(new(0, 3, 3));
        right.Velocity = new(80, 0, 0);
        left.Velocity = new(-80, 0, 0);
        Game.Run(1);
        Assert.InRange(right.Position.X, -10, 10);
        Assert.InRange(left.Position.X, -10, 10);
    }

    [Fact]
    public void Whoever_sleeps_on_something_falls_when_that_goes()
    {
        AddGround();
        var table = Game.Add(new Thing("Table", new Box(4, 1, 4)) { Position = new(0, 1.5f, 0) });
        var crate = Crate(new(0, 2.5f, 0));
        Game.Run(3);
        Assert.True(crate.IsAsleep);
        table.Position += new Vector3(20, 0, 0);
        Game.Run(3);
        Assert.Equal(.5f, crate.Position.Y, .03f);
        table.Position = new(0, 1.5f, 30);
        crate.Thing.Position = new(0, 2.5f, 30);
        Game.Run(3);
        Assert.Equal(2.5f, crate.Position.Y, .03f);
        table.Destroy();
        Game.Run(3);
        Assert.Equal(.5f, crate.Position.Y, .03f);
    }

    [Fact]
    public void Ground_may_change_under_whoever_lies_on_it()
    {
        var ground = AddGround();
        ground.Scale = new(2, 1, 2); // a larger field
        var crate = Crate(new(150, .5f, 0));
        Game.Run(3);
        Assert.Equal(.5f, crate.Position.Y, .03f);
        ground.Get<Triangles>()!.Change([new(-90, -2, -90), new(-90, -2, 90), new(90, -2, 90)], [0, 1, 2]);
        crate.Thing.Position = new(-50, .5f, 50);
        Game.Run(3);
        Assert.Equal(-1.5f, crate.Position.Y, .03f);
    }

    [Fact]
    public void A_train_that_runs_on_rails_is_seen_by_the_crossing()
    {
        var crossing = Game.Add(new Thing("Crossing", new Box(10, 5, 10) { IsTrigger = true })).Add(new Zone());
        var train = Game.Add(new Thing("Train", new Body { IsKinematic = true }, new Box(3, 4, 20)) { Position = new(0, 2, -40) });
        var most = 0;
        for (int i = 0; i < 200; i++)
        {
            train.Position += new Vector3(0, 0, .4f);
            Game.Frame(.02);
            most = Math.Max(most, crossing.Inside);
        }
        Assert.Equal((1, 0), (most, crossing.Inside));
    }

    [Fact]
    public void Weight_and_its_middle_are_as_said_or_those_of_the_colliders()
    {
        var truck = Game.Add(new Thing("Truck", new Body { Mass = 8000, HasGravity = false }, new Box(2, 2, 2), new Thing("Bed", new Box(2, 2, 2)) { Position = new(0, 0, 4) })).Get<Body>()!;
        Game.Frame(.02);
        Assert.Equal(2, truck.CentreNow.Z, .001f);
        truck.Push(new(8000, 0, 0), truck.CentreNow);
        Assert.Equal(new Vector3(1, 0, 0), truck.Velocity);
        Assert.Equal(Vector3.Zero, truck.AngularVelocity);

        truck.Centre = new(0, 0, 0);
        truck.Inertia = new(8000, 8000, 8000);
        truck.Velocity = Vector3.Zero;
        Game.Physics.Sync();
        truck.Push(new(8000, 0, 0), new(0, 0, 1));
        Assert.Equal(1, truck.AngularVelocity.Y, .001f); // to the right: positive
        Assert.Equal(new Vector3(3, 0, 0), truck.VelocityAt(new(0, 0, 2)));
    }

    [Fact]
    public void Between_two_steps_an_object_is_shown_on_its_way()
    {
        var car = Crate(Vector3.Zero);
        car.HasGravity = false;
        car.Velocity = new(0, 0, 10);
        Game.Run(1);
        var seen = new List<float>();
        for (int i = 0; i < 10; i++)
        {
            float before = car.Thing.Position.Z;
            Game.Frame(1 / 144d);
            seen.Add(car.Thing.Position.Z - before);
        }
        Assert.All(seen, way => Assert.Equal(10 / 144f, way, .001f));
    }

    [Fact]
    public void A_platform_that_is_moved_by_hand_takes_along_what_stands_on_it()
    {
        var lift = Game.Add(new Thing("Lift", new Body { IsKinematic = true }, new Box(4, .5f, 4)));
        var crate = Crate(new(0, .75f, 0));
        for (int i = 0; i < 200; i++)
        {
            lift.Position += new Vector3(.01f, .01f, 0);
            Game.Frame(.02);
        }
        Assert.Equal(new(2, 2.75f, 0), crate.Position, (one, other) => Vector3.Distance(one, other) < .1f);
        Assert.Equal(.5f, lift.Get<Body>()!.Velocity.Y, .01f);
    }

    [Fact]
    public void The_whole_world_moves_and_nobody_in_it_notices()
    {
        var world = Game.Add(new Thing("World", new Thing("Ground", Ground()), new Thing("Wall", new Box(1, 4, 40)) { Position = new(8, 2, 0) }));
        var zone = world.Add(new Thing("Zone", new Box(10, 5, 20) { IsTrigger = true })).Add(new Zone());
        var crate = Crate(new(0, .5f, 0));
        world.Add(crate.Thing);
        Game.Run(3);
        Assert.True(crate.IsAsleep);
        Game.Physics.Shift(world, new(-1000, -20, 500));
        Assert.True(Game.Physics.Ray(new(-1000, 0, 500), -Vector3.UnitY, 50, out var hit));
        Assert.Equal((crate, 19f), (hit.Body, hit.Distance));
        Assert.True(Game.Physics.Ray(new(-1000, -18, 510), Vector3.UnitX, 50, out hit));
        Assert.Equal(7.5f, hit.Distance, .001f);
        Game.Run(1);
        Assert.True(crate.IsAsleep);
        Assert.Equal(1, zone.Inside);
        Assert.Equal(-19.5f, crate.Thing.WorldPosition.Y, .02f);
    }

    [Fact]
    public void A_body_may_be_asked_after_its_game_has_ended()
    {
        var crate = Crate(Vector3.Zero);
        Game.Run(.1);
        Game.Dispose();
        Assert.Equal(Vector3.Zero, crate.Velocity);
        crate.Velocity = Vector3.One;
        Assert.False(Game.Physics.Ray(new(0, 5, 0), -Vector3.UnitY, 10, out _));
    }

    [Fact]
    public void Parts_that_move_or_change_owners_take_their_shape_along()
    {
        var door = new Thing("Door", new Box(.2f, 2, 2)) { Position = new(2, 0, 0) };
        var truck = Game.Add(new Thing("Truck", new Body { HasGravity = false }, new Box(2, 2, 6), door));
        bool Meets(float x) => Game.Physics.Ray(new(x, 5, 0), -Vector3.UnitY, 10, out var hit) && hit.Thing == door;
        Assert.True(Meets(2));
        door.Position = new(4, 0, 0);
        Assert.True(Meets(4) && !Meets(2));
        Game.Run(.1);
        truck.Position = new(10, 0, 0);
        Assert.True(Meets(14) && !Meets(4));

        Game.Add(door); // stands alone now, where it was put
        truck.Position = new(20, 0, 0);
        Assert.True(Meets(4) && !Meets(24));
        Assert.Null(door.Get<Box>()!.Body);
        door.Add(new Body());
        Game.Run(.5);
        Assert.True(door.Position.Y < -.5f);
    }
}
