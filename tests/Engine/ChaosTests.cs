using System.Threading.Tasks;
namespace Roadmirth.Tests;

/// Components that hide, show, move, add and destroy each other from inside every callback. Each watches its own life.
public sealed class ChaosTests
{
    sealed class Toll { public int Created, Destroyed, Begun, CleanedUp; }

    sealed class Imp : Component
    {
        bool created, enabled, started, over;
        Toll Toll => Game.Of<Toll>();

        void Expect(bool holds, string what) { if (!holds) throw new InvalidOperationException($"broken: {what}"); }

        protected override void OnCreated() { Expect(!created && Thing.ActiveInScene, "created"); created = true; Toll.Created++; Act(); }
        protected override void OnEnabled() { Expect(created && !enabled && !over, "enabled"); enabled = true; Act(); }
        protected override void OnStart() { Expect(enabled && !started && !Gone, "start"); started = true; Act(); }
        protected override void OnUpdate() { Expect(started && enabled && !Gone && IsRunning, "update"); Act(); }
        protected override void OnLateUpdate() { Expect(started && enabled && !Gone, "late"); Act(); }
        protected override void OnPhysics() { Expect(started && enabled && !Gone, "physics"); Act(); }
        protected override void OnDisabled() { Expect(enabled, "disabled"); enabled = false; Act(); }
        protected override void OnDestroyed() { Expect(created && !enabled && !over && Gone, "destroyed"); over = true; Toll.Destroyed++; Act(); }

        async Routine Wander()
        {
            Toll.Begun++;
            try
            {
                while (true)
                {
                    await NextFrame;
                    Expect(!Gone && Thing.ActiveInScene, "routine");
                    Act();
                }
            }
            finally { Toll.CleanedUp++; }
        }

        void Act()
        {
            var dice = Game.Random;
            if (dice.Index(3) > 0) return;
            var all = Game.Scenes.Active.Roots.Concat(Thing.Parent?.Children ?? Thing.Children).ToArray();
            if (all.Length == 0) return;
            var target = dice.Pick(all);
            switch (dice.Index(12))
            {
                case 0: target.Active = false; break;
                case 1 or 2: target.Active = true; break;
                case 3: target.Destroy(); break;
                case 4: if (dice.Index(3) == 0) target.DestroyNow(); break;
                case 5: if (target.Get<Imp>() is { } imp) imp.Enabled = !imp.Enabled; break;
                case 6: Wander(); break;
                case 7: if (target != Thing && !IsBelow(Thing, target)) Thing.Add(target); break;
                case 8: Game.Add(target); break;
                case 9: if (all.Length < 40) target.Add(new Thing("imp", new Imp())); break;
                case 10: if (dice.Index(20) == 0) Game.Scenes.Load("Other", beside: dice.Index(2) == 0); break;
                case 11: if (dice.Index(10) == 0) Game.Scenes.Keep(target); break;
            }
        }

        static bool IsBelow(Thing thing, Thing other)
        {
            for (var at = thing; at != null; at = at.Parent) if (at == other) return true;
            return false;
        }
    }

    [Fact]
    public void Whatever_they_do_to_each_other_every_life_runs_in_order() => Parallel.For(1, 300, new() { MaxDegreeOfParallelism = 3 }, seed =>
    {
        var game = new GameHost((ulong)seed);
        game.Scenes.Register("Other", scene => scene.Add(new Thing("other", new Imp())));
        for (int frame = 0; frame < 300; frame++)
        {
            if (frame % 10 == 0) game.Add(new Thing("imp", new Imp(), new Thing("child", new Imp())));
            game.Frame(1 / 60d);
        }
        game.Dispose();
        Assert.Empty(game.Log.Errors);
        var toll = game.Of<Toll>();
        Assert.Equal(toll.Created, toll.Destroyed);
        Assert.Equal(toll.Begun, toll.CleanedUp);
        Assert.True(toll.Created > 30);
    });

    /// Knows who is in, and that nobody comes twice or leaves before he came.
    sealed class Guard : Component
    {
        public HashSet<string> Inside { get; } = [];
        protected override void OnEnter(Collider other) { if (!Inside.Add(other.Thing.Name)) throw new InvalidOperationException("came twice"); }
        protected override void OnStay(Collider other) { if (!Inside.Contains(other.Thing.Name)) throw new InvalidOperationException("stayed outside"); }
        protected override void OnExit(Collider other) { if (!Inside.Remove(other.Thing.Name)) throw new InvalidOperationException("left twice"); }
    }

    [Fact]
    public void Whatever_happens_to_the_trucks_a_trigger_knows_who_is_in() => Parallel.For(1, 100, new() { MaxDegreeOfParallelism = 3 }, seed =>
    {
        using var game = new GameHost((ulong)seed);
        game.Layers.Ignore(new(3), new(3));
        var dice = game.Random;
        var guard = game.Add(new Thing("Zone", new Box(10, 10, 10) { IsTrigger = true })).Add(new Guard());
        var trucks = new List<Thing>();
        for (int step = 0; step < 500; step++)
        {
            if (trucks.Count < 6) trucks.Add(game.Add(new Thing($"Truck {step}", new Body { HasGravity = false, IsSmooth = false }, new Box(2, 2, 2)) { Layer = new(3) }));
            var truck = dice.Pick(trucks);
            switch (dice.Index(6))
            {
                case 0: truck.Position = new(dice.Between(-12, 12), 0, 0); break;
                case 1: truck.Active = !truck.Active; break;
                case 2: truck.Get<Box>()!.Enabled ^= true; break;
                case 3: truck.Get<Body>()!.Velocity = new(dice.Between(-9, 9), 0, 0); break;
                case 4 when dice.Index(5) == 0: truck.Destroy(); trucks.Remove(truck); break;
            }
            game.Frame(game.Clock.PhysicsDelta);
            var there = trucks.Where(one => one.Down<Box>() is { IsRunning: true } && Math.Abs(one.Position.X) < 6);
            Assert.Equal(there.Select(one => one.Name).ToHashSet(), guard.Inside);
        }
        Assert.Empty(game.Log.Errors);
    });

    /// Moves, hides, turns over and rearranges others while the solver works, and from inside its callbacks.
    sealed class Vandal : Component
    {
        protected override void OnPhysics() => Act();
        protected override void OnSubStep() { isStepping = true; Act(); isStepping = false; }
        protected override void OnCollision(Collision hit) => Act();
        protected override void OnEnter(Collider other) => Act();

        bool isStepping;

        void Act()
        {
            var dice = Game.Random;
            if (dice.Index(8) > 0) return;
            var all = Game.Scenes.Active.Roots.Concat(Thing.Children).ToArray();
            var target = dice.Pick(all);
            var place = new Vector3(dice.Between(-9, 9), dice.Between(-9, 9), dice.Between(-9, 9));
            switch (dice.Index(14))
            {
                case 0: target.Position = place; break;
                case 1: target.Active = !target.Active; break;
                case 2: target.Destroy(); break;
                case 3: if (!target.Holds(Thing)) Thing.Add(target, keepWorldPlace: dice.Index(2) == 0); break;
                case 4: Game.Add(target); break;
                case 5: if (target.Get<Body>() is { } body) body.IsKinematic = !body.IsKinematic; break;
                case 6: target.Get<Body>()?.Destroy(); break;
                case 7: if (target.Get<Body>() is null) target.Add(Body()); break;
                case 8: if (target.Get<Collider>() is { } collider) collider.Enabled = !collider.Enabled; break;
                case 9: if (target.Get<Box>() is { } box) box.Size = Vector3.One * dice.Between(.5f, 2); break;
                case 10: if (target.Get<Body>() is { } pushed) pushed.Velocity = place; break;
                case 11: if (target.Get<Body>() is { IsRunning: true, Thing.ActiveInScene: true }) Game.Physics.Ray(place, -place, 20, out _); break;
                case 12: if (!isStepping) Game.Physics.Shift(target, place); break;
                case 13: target.DestroyAfter(.1); break;
            }
        }
    }

    static Body Body() => new() { HasGravity = false, IsSmooth = false };

    [Fact]
    public void Whatever_is_done_to_them_the_solver_knows_where_everything_is() => Parallel.For(1, 80, new() { MaxDegreeOfParallelism = 3 }, seed =>
    {
        using var game = new GameHost((ulong)seed);
        var colliders = new List<Collider>();
        for (int step = 0; step < 200; step++)
        {
            if (step % 4 == 0)
            {
                var thing = new Thing($"Box {step}", new Box(1, 1, 1) { IsTrigger = step % 12 == 0 }, new Vandal(), new Thing("Part", new Sphere(.5f)) { Position = new(1, 0, 0) });
                if (step % 8 == 0) thing.Add(Body());
                game.Add(thing).Position = new(step % 10, step % 7, step % 9);
            }
            game.Frame(game.Clock.PhysicsDelta);
            colliders.Clear();
            game.All(colliders);
            foreach (var one in colliders)
            {
                if (!one.IsRunning) continue;
                var (min, max) = one.Bounds;
                Assert.True(Vector3.Distance((min + max) / 2, one.Thing.WorldPosition) < .01f, $"{seed}/{step}: {one.Path} is at {one.Thing.WorldPosition}, not {(min + max) / 2}");
            }
        }
        Assert.Empty(game.Log.Errors);
    });
}
