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
}
