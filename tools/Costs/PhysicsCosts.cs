namespace Roadmirth.Costs;

/// A region's ground, thousands of things on it, and traffic that rolls on springs.
static class PhysicsCosts
{
    const int cells = 387; // 300,000 triangles
    const float wide = 6;

    static float Height(float x, float z) => 3 * MathF.Sin(x / 90) + 2 * MathF.Sin(z / 70);

    public static void Print()
    {
        var (corners, indices) = Hills();
        Measure.PrintOnce("sorting 300,000 triangles (on any thread)", () => () => new Triangles(corners, indices), times: 3);

        using var game = new GameHost();
        var world = game.Add(new Thing("World", new Thing("Ground", new Triangles(corners, indices))));
        Measure.PrintOnce("adding 5,000 still boxes and 500 triggers", () => () =>
        {
            for (int i = 0; i < 5000; i++) world.Add(new Thing("Post", new Box(1, 6, 1)) { Position = Place(i, 9) });
            for (int i = 0; i < 500; i++) world.Add(new Thing("Zone", new Box(10, 5, 10) { IsTrigger = true }, new Zone()) { Position = Place(i * 10, 4) });
            game.Physics.Sync();
        }, times: 1);

        game.Run(1);
        Measure.Print("a step: nobody moves", 500, () => game.Frame(.02));
        Measure.Print("a ray to the ground", 100_000, () => game.Physics.Ray(new(3, 50, 7), -Vector3.UnitY, 100, out _));
        Measure.Print("a ball thrown 10 m over the ground", 20_000, () => game.Physics.Sweep(.3f, new(3, 8, 7), Vector3.UnitZ, 10, out _));

        var truck = Add(game, 8000, new(2.5f, 2, 7), wheels: 6, new(2, 4, 0));
        Add(game, 30000, new(2.5f, 3, 13), wheels: 6, new(2, 4, -16));
        game.Run(5);
        Measure.Print("a step: a truck and its trailer, 12 wheels", 500, () => game.Frame(.02));
        for (int i = 0; i < 50; i++) Add(game, 1500, new(1.8f, 1.2f, 4.4f), wheels: 4, new(i % 10 * 14 + 10, 4, i / 10 * 40 - 60));
        game.Run(5);
        Measure.Print("a step: the same and 50 cars with 4 wheels each", 500, () => game.Frame(.02));
        Measure.PrintCold("the same step", () => game.Frame(.02));
        Measure.Print("a frame between two steps", 500, () => game.Frame(1e-6));
        Console.WriteLine($"   upright: {game.Physics.World.RigidBodies.Count - 2} bodies, the truck at {truck.WorldPosition}");
        Measure.PrintOnce("moving the world", () => () => game.Physics.Shift(world, new(10, 0, 0)));
    }

    static Vector3 Place(int i, float above) => new(i % 100 * 20 - 1000 + 9, Height(i % 100 * 20, i / 100 * 20) + above, i / 100 * 20 - 1000 + 9);

    static Thing Add(GameHost game, float mass, Vector3 size, int wheels, Vector3 at) =>
        game.Add(new Thing("Car", new Body { Mass = mass, StaysAwake = true }, new Box(size.X, size.Y, size.Z) { Centre = new(0, size.Y / 2 + .6f, 0) }, new Rolling(size, wheels))
        { Position = at with { Y = Height(at.X, at.Z) + 1 } });

    static (Vector3[] Corners, uint[] Indices) Hills()
    {
        var corners = new Vector3[(cells + 1) * (cells + 1)];
        var indices = new List<uint>();
        for (int z = 0; z <= cells; z++)
            for (int x = 0; x <= cells; x++)
            {
                float east = (x - cells / 2) * wide, north = (z - cells / 2) * wide;
                uint at = (uint)(z * (cells + 1) + x), up = at + cells + 1;
                corners[at] = new(east, Height(east, north), north);
                if (x < cells && z < cells) indices.AddRange([at, up, at + 1, at + 1, up, up + 1]);
            }
        return (corners, [.. indices]);
    }

    sealed class Zone : Component
    {
        int stays;
        protected override void OnStay(Collider other) => stays++;
    }

    /// Springs on rays, as vehicles have them, without tyres: enough to measure.
    sealed class Rolling(Vector3 size, int wheels) : Component
    {
        readonly float[] pressed = new float[wheels];
        Func<Collider, bool>? others;
        Body body = null!;

        protected override void OnStart()
        {
            body = Thing.Get<Body>()!;
            others = collider => collider.Body != body;
        }

        Vector3 Wheel(int i) => new((i % 2 - .5f) * size.X, 1, size.Z * (i / 2 / (wheels / 2f - 1) - .5f));

        protected override void OnPhysics()
        {
            for (int i = 0; i < wheels; i++)
                pressed[i] = Game.Physics.Ray(Thing.ToWorld(Wheel(i)), -Vector3.UnitY, 1.2f, out var hit, counts: others) ? 1.2f - hit.Distance : 0;
        }

        protected override void OnSubStep()
        {
            float share = body.Mass / wheels, time = Game.Physics.SubStep;
            for (int i = 0; i < wheels; i++)
            {
                if (pressed[i] <= 0) continue;
                var at = Thing.ToWorld(Wheel(i));
                var speed = body.VelocityAt(at);
                body.Push(new Vector3(-speed.X, pressed[i] * 80 - speed.Y * 4, -speed.Z) * (share * time), at);
            }
        }
    }
}
