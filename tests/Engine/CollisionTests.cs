namespace Roadmirth.Tests;

public sealed class CollisionTests : GameTest
{
    sealed class Bumper : Component
    {
        public List<string> Heard { get; } = [];
        public float Impulse { get; private set; }
        public float Speed { get; private set; }
        public Vector3 Normal { get; private set; }
        public Vector3 Velocity { get; private set; }

        protected override void OnCollision(Collision hit)
        {
            Heard.Add($"{hit.Own.Thing.Name} meets {hit.Tag.Name} {hit.Other.Thing.Name}");
            (Velocity, Normal, Speed) = (hit.Velocity, hit.Points[0].Normal, hit.Velocity.Length());
            Impulse += hit.Impulse;
        }

        protected override void OnContact(Collision hit) => Impulse += hit.Impulse;
        protected override void OnParted(Collision hit) => Heard.Add($"leaves {hit.Other.Thing.Name}");
    }

    [Fact]
    public void Each_side_hears_once_how_hard_and_from_where()
    {
        Bumper truck = new(), car = new();
        Game.Add(new Thing("Truck", new Body { Mass = 8000, HasGravity = false }, truck,
            new Thing("Nose", new Box(2, 2, 1)) { Position = new(0, 0, 3.5f), Tag = new("Player") }, new Thing("Frame", new Box(2, 1, 6))));
        Game.Add(new Thing("Car", new Body { Mass = 1000, HasGravity = false }, new Box(2, 2, 4), car) { Position = new(0, 0, 8), Tag = new("Traffic") });
        truck.Thing.Get<Body>()!.Velocity = new(0, 0, 10);
        Game.Run(1);
        car.Thing.Position += new Vector3(50, 0, 0);
        Game.Run(.1);
        Assert.Equal(["Nose meets Traffic Car", "leaves Car"], truck.Heard);
        Assert.Equal(["Car meets Player Nose", "leaves Nose"], car.Heard);
        Assert.Equal(new Vector3(0, 0, -10), truck.Velocity); // the other comes towards it
        Assert.Equal(new Vector3(0, 0, 10), car.Velocity);
        Assert.True(truck.Normal.Z < -.99f && car.Normal.Z > .99f); // towards whoever is told
        float given = 8000 * (10 - truck.Thing.Get<Body>()!.Velocity.Z);
        Assert.Equal(given, truck.Impulse, given * .01f);
        Assert.Equal(given, 1000 * car.Thing.Get<Body>()!.Velocity.Z, given * .01f);
    }

    [Fact]
    public void A_landing_on_many_triangles_is_one_collision_and_sleep_ends_nothing()
    {
        var crate = Game.Add(new Thing("Crate", new Body(), new Box(9, 1, 9), new Bumper()) { Position = new(0, 3, 0) });
        var ground = Game.Add(new Thing("Ground", BodyTests.Ground()));
        Game.Run(5);
        var bumper = crate.Get<Bumper>()!;
        Assert.True(crate.Get<Body>()!.IsAsleep);
        Assert.Equal(["Crate meets Road Ground"], bumper.Heard);
        ground.Destroy();
        Game.Run(.1);
        Assert.Equal("leaves Ground", bumper.Heard[^1]);
    }

    [Fact]
    public void A_crash_throws_nobody_back()
    {
        Game.Add(new Thing("Wall", new Box(20, 6, 1)) { Position = new(0, 0, 20) });
        var truck = Game.Add(new Thing("Truck", new Body { Mass = 40000, HasGravity = false }, new Box(2, 2, 8))).Get<Body>()!;
        truck.Velocity = new(0, 0, 25);
        Game.Run(2);
        Assert.InRange(truck.Velocity.Z, -2, .01f);
    }

    [Theory]
    [InlineData("layers")]
    [InlineData("collider")]
    [InlineData("pair")]
    [InlineData("bodies")]
    [InlineData("off")]
    public void Strangers_pass_through_each_other_until_told_otherwise(string how)
    {
        Body Add(float x) => Game.Add(new Thing("Car", new Body { HasGravity = false }, new Box(1, 1, 1)) { Position = new(x, 0, 0), Layer = new(x == 0 ? 3 : 5) }).Get<Body>()!;
        Body one = Add(0), other = Add(5);
        void Ignore(bool ignore)
        {
            Collider a = one.Thing.Get<Box>()!, b = other.Thing.Get<Box>()!;
            uint mask = ignore ? new PhysicsLayer(5).Mask : 0;
            if (how == "layers") Game.Layers.Ignore(new(3), new(5), ignore);
            if (how == "collider") a.Ignores = mask;
            if (how == "pair") Game.Physics.Ignore(a, b, ignore);
            if (how == "bodies") Game.Physics.Ignore(one, other, ignore);
            if (how == "off") other.Collides = !ignore;
        }
        Ignore(true);
        one.Velocity = new(10, 0, 0);
        Game.Run(1);
        Assert.Equal(new Vector3(10, 0, 0), one.Velocity);
        Ignore(false);
        one.Velocity = new(-10, 0, 0);
        Game.Run(1);
        Assert.True(other.Velocity.X < -1);
    }

    /// The larger one has more corners than fit into 16 bits.
    [Theory]
    [InlineData(20)]
    [InlineData(260)]
    public void Ground_of_any_size_lies_where_it_was_put(int wide)
    {
        float Height(int x, int z) => MathF.Sin(x * .7f) + MathF.Cos(z * .3f);
        int row = wide + 1;
        Vector3[] corners = [.. Enumerable.Range(0, row * row).Select(at => new Vector3(at % row, Height(at % row, at / row), at / row))];
        uint[] triangles = [.. Enumerable.Range(0, row * wide).Where(at => at % row < wide).SelectMany(at => new[] { at, at + row, at + 1, at + 1, at + row, at + row + 1 }).Select(static at => (uint)at)];
        Game.Add(new Thing("Ground", new Triangles(corners, triangles)));
        Game.Run(.1f);
        for (int i = 0; i < wide; i += 3)
        {
            int z = wide - 1 - i / 2;
            Assert.True(Game.Physics.Ray(new(i + .5f, 9, z + .5f), -Vector3.UnitY, 20, out var hit));
            Assert.Equal((Height(i + 1, z) + Height(i, z + 1)) / 2, hit.Point.Y, .001f);
        }
    }
}
