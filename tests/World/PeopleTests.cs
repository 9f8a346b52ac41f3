/*
 * Puts walkers and standing people into a small scene, or into a built region, lets time run frame
 * by frame and checks how they move, meet and behave. Begin makes the region, the pool, the
 * manager and a first route; Fill has the manager spawn walkers on a route and returns all in the
 * region. Tests that use either field or Fill have to call Begin first. Most then look at each
 * frame, since a wrong step may last no longer than one.
 */
using Roadmirth.Game.Props;
using Roadmirth.Models.Creatures;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Towns that live, on a plain without a town.
public sealed class PeopleTests : GameTest
{
    /// <summary>
    /// Straight on purpose: a loop's way back from the last point to the first stays on the same
    /// line, so one set of bounds serves both kinds of route.
    /// </summary>
    static readonly Vector3[] line = [new(0, 0, 0), new(0, 0, 6), new(0, 0, 12), new(0, 0, 18)];

    PedestrianManager manager = null!;
    Thing region = null!;

    /// <summary>
    /// One walker for each waypoint and no variance in speed, unless a test makes its own route.
    /// </summary>
    PedestrianRoute Begin(RouteType type = RouteType.PingPong, float idles = 0, int actors = 15, float active = 60)
    {
        region = Game.Add(new Thing("Region"));
        var pool = region.Add(new PedestrianPool
        {
            pedestrianTemplates = [() =>
            {
                var (body, animator) = Figures.Alive("slim");
                return new("Walker", body, animator, new PedestrianController());
            }],
        });
        manager = region.Add(new PedestrianManager { pool = pool, actorsPerFrame = actors, activeDistance = active });
        return region.Add(new PedestrianRoute { waypoints = line, routeType = type, spawnCount = line.Length, idleChance = idles, speedVariancePercent = 0 });
    }

    /// <summary>
    /// Asks for a full route several times over. The result holds walkers of earlier routes too, so
    /// a second call returns both groups.
    /// </summary>
    List<PedestrianController> Fill(PedestrianRoute route, int times = 3)
    {
        for (int i = 0; i < times; i++) manager.SpawnMore(route, route.spawnCount);
        return region.All<PedestrianController>();
    }

    /// Also round a bend.
    [Fact]
    public void Standing_feet_do_not_slip()
    {
        const float longest = .02f;
        Begin(actors: 1); // moved every few frames, like in a full town
        // Only this bent route is filled; the one from Begin stays empty and is there for its pool
        // and manager.
        var walker = Fill(region.Add(new PedestrianRoute { waypoints = [new(0, 0, 0), new(0, 0, 5), new(2, 0, 9), new(1, 0, 14)], routeType = RouteType.PingPong, spawnCount = 4, idleChance = .5f }), 1)[0];
        var body = walker.Thing.Get<BodyView>()!;
        (Vector3 At, bool Stands)[] before = new (Vector3, bool)[2];
        float[] slips = new float[2];
        float worst = 0;
        Game.Run(5);
        for (int i = 0; i < 200; i++)
        {
            body.Shown = 0;
            Game.Frame(1 / 60d);
            for (int foot = 0; foot < 2; foot++)
            {
                // A point at the sole, carried by the foot's bone: foot 0 takes bone 12 and the
                // negative side, foot 1 bone 20 and the positive one.
                var at = walker.Thing.ToWorld(Vector3.Transform(new((foot * 2 - 1) * .0907f, .0168f, .104f), body.Bones[12 + 8 * foot]));
                bool stands = at.Y < .022f;
                // Adds up the way on the ground for as long as the foot stays down, and starts
                // again at 0 once it lifts. Two further frames of .005 m each make .01, so a slow
                // creep is caught as well as a jump.
                slips[foot] = stands && before[foot].Stands ? slips[foot] + Vector3.Distance(at with { Y = 0 }, before[foot].At with { Y = 0 }) : 0;
                worst = Math.Max(worst, slips[foot]);
                before[foot] = (at, stands);
            }
        }
        Assert.InRange(worst, 0, longest);
    }

    [Theory]
    [InlineData(RouteType.PingPong)]
    [InlineData(RouteType.Loop)]
    public void Walkers_go_on_for_ever_and_stay_on_their_line(RouteType type)
    {
        var all = Fill(Begin(type, idles: .25f));
        var seen = new HashSet<int>();
        for (int i = 0; i < 60 * 60; i++)
        {
            Game.Frame(1 / 60d);
            seen.Add(all[0].waypointIndex);
            // The line runs from 0 to 18, which leaves 1.1 m beyond each end for turning.
            foreach (var one in all) Assert.True(Math.Abs(one.Thing.Position.X) < .8f && one.Thing.Position.Z is > -1.1f and < 19.1f, $"{one.Thing.Position}");
        }
        // Whoever got stuck halfway would stay within bounds, so the first walker must also have
        // headed for each of the points.
        Assert.Equal(line.Length, seen.Count);
    }

    /// Each way, past those who pause, and past those who come from the side.
    [Fact]
    public void Nobody_walks_through_anybody()
    {
        const float closest = .3f;
        Begin();
        var route = region.Add(new PedestrianRoute { waypoints = [.. Enumerable.Range(0, 9).Select(i => new Vector3(i % 3 * .6f, 0, i * 5))], routeType = RouteType.PingPong, street = 1, spawnCount = 9, idleChance = .25f });
        // Crosses the other route near its middle, at about z 20, so walkers meet at an angle too.
        var across = region.Add(new PedestrianRoute { waypoints = [new(-12, 0, 21), new(-4, 0, 20), new(12, 0, 19)], routeType = RouteType.PingPong, spawnCount = 3, idleChance = .25f });
        Fill(route, 1);
        // Holds the walkers of both routes, so that the pairs below include those who cross.
        var all = Fill(across, 1);
        var seen = all.ToDictionary(static one => one, static _ => new HashSet<int>());
        for (int i = 0; i < 60 * 120; i++)
        {
            Game.Frame(1 / 60d);
            foreach (var one in all)
            {
                seen[one].Add(one.waypointIndex);
                foreach (var other in all) Assert.True(one == other || Vector3.Distance(one.Thing.Position, other.Thing.Position) > closest, $"{i / 60f:0.0} s: {one.Thing.Position}, {other.Thing.Position}");
            }
        }
        // On nine points at least seven have to be reached, on the crossing route's three at least
        // one.
        foreach (var (one, points) in seen) Assert.InRange(points.Count, one.route!.waypoints.Length - 2, one.route.waypoints.Length); // and nobody is held up
    }

    [Fact]
    public void Who_meets_a_parked_truck_does_not_wait_for_ever()
    {
        var route = Begin();
        // Turned by 90 degrees, its 8 m lie across the line from x -4 to 4, and it blocks z 7.75
        // to 10.25.
        Game.Add(new Thing("Truck", new Box(2.5f, 3, 8)) { Position = new(0, 1.5f, 9), Angles = new(0, 90, 0), Layer = Layers.Player });
        var all = Fill(route, 1);
        float turned = 0;
        for (int i = 0; i < 60 * 40; i++)
        {
            Game.Frame(1 / 60d);
            foreach (var one in all)
            {
                // A little inside the truck's sides, so that somebody may touch it but not pass
                // through.
                Assert.False(Math.Abs(one.Thing.Position.Z - 9) < 1.2f && Math.Abs(one.Thing.Position.X) < 4, "through the truck");
                if (one.pingPongReverse) turned++;
            }
        }
        Assert.True(turned > 0);
    }

    [Fact]
    public void A_place_fills_for_who_comes_and_empties_behind_him()
    {
        var route = Begin();
        var people = new Group<Thing>();
        for (int i = 0; i < 12; i += 2)
        {
            // People come in pairs who talk to each other, and they begin hidden, as the area is
            // to show them.
            var two = Enumerable.Range(i, 2).Select(k => RegionPeople.NewPerson(null, new(new(20 + k, 0, 0), 0, new("slim", k, "Talking")))).ToArray();
            foreach (var one in two) { one.Active = false; region.Add(one); people.Add(one); }
            two[0].Get<NPCBehaviorController>()!.companion = two[1];
            two[1].Get<NPCBehaviorController>()!.companion = two[0];
        }
        // The trigger reaches 50 m each way, so the truck is outside at z -200 and inside at -10.
        region.Add(new Thing("Area", new Box(100, 20, 100) { IsTrigger = true }, new PedestrianArea { manager = manager, routes = new() { route }, npcs = people }) { Layer = Layers.Npc });
        var truck = Game.Add(new Thing("Truck", new Body { HasGravity = false, StaysAwake = true }, new Box(2, 2, 8)) { Position = new(0, 2, -200), Tag = VehicleFactory.Player, Layer = Layers.Player });
        Game.Run(.2);
        Assert.Equal(0, manager.Walking);
        // Several visits, so that a place which has emptied once must also fill and empty properly
        // again.
        for (int visit = 0; visit < 8; visit++)
        {
            truck.WorldPosition = new(0, 2, -10);
            Game.Run(.2);
            var here = people.Where(one => one.ActiveInScene).ToList();
            // Whoever is shown needs his companion among those shown, not merely set.
            foreach (var one in here) Assert.Contains(one.Get<NPCBehaviorController>()!.companion!, here); // nobody talks to himself
            truck.WorldPosition = new(0, 2, -200);
            Game.Run(.2);
            Assert.Equal(0, manager.Walking);
            Assert.DoesNotContain(people, one => one.ActiveInScene);
        }
    }

    /// Who came before the rain sees them stop; who comes in the rain finds nobody at it.
    [Fact]
    public void Nobody_waters_flowers_in_the_rain()
    {
        Begin();
        var gardener = region.Add(RegionPeople.NewPerson(null, new(new(0, 0, 20), 0, new("slim", 1, "Watering"))));
        // Without the random choice, the only gardener can't be left out by chance.
        var area = region.Add(new Thing("Area", new Box(100, 20, 100) { IsTrigger = true }, new PedestrianArea { manager = manager, npcs = new() { gardener }, randomizeActiveNPCs = false, npcVisibleDistance = 280 }) { Layer = Layers.Npc });
        var eye = Game.Add(new Thing("Eye", new Camera()) { Position = new(0, 2, 0) });
        area.Get<PedestrianArea>()!.lodCamera = eye;
        var truck = Game.Add(new Thing("Truck", new Body { HasGravity = false, StaysAwake = true }, new Box(2, 2, 8)) { Position = new(0, 2, -10), Tag = VehicleFactory.Player, Layer = Layers.Player });
        Game.Run(3);
        Assert.Equal("Water", gardener.Get<Animator>()!.Current.State);
        Game.Stage.Air.Rain = 1;
        Game.Run(15);
        // The eye still looks at him, so he may stop his work but not vanish.
        Assert.Equal((true, "WaterRest"), (gardener.Active, gardener.Get<Animator>()!.Current.State));
        // Now he is behind the eye and can go unseen.
        eye.WorldRotation = Turns.Of(0, 180);
        Game.Run(1);
        Assert.False(gardener.Active);
        // The eye stays turned away, so he also comes back unseen.
        Game.Stage.Air.Rain = 0;
        Game.Run(1);
        Assert.True(gardener.Active);
    }

    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void Nobody_walks_through_a_wall(string id)
    {
        const float girth = .25f, chest = .9f;
        var built = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        Game.Add(built.NewThing());
        // One frame runs with the region in the scene before the sweeps ask the physics about it.
        Game.Frame(.02);
        var met = new List<string>();
        foreach (var path in built.Footpaths)
            for (int i = 1; i < path.Points.Length; i++)
            {
                // Each leg is walked twice, .38 m to the right and to the left of its line, since
                // people don't keep to the middle of a path.
                Vector3 from = path.Points[i - 1] + Vector3.UnitY * chest, way = path.Points[i] - path.Points[i - 1], right = Turns.Unit(Vector3.Cross(Vector3.UnitY, way)) * .38f;
                foreach (var start in (Vector3[])[from + right, from - right])
                    if (Game.Physics.Sweep(girth, start, way, way.Length(), out var hit)) met.Add($"{hit.Thing.Name} {hit.Tag} at {hit.Point:0.0}");
            }
        // More than two footpaths are asked for, because a region without any would meet no wall
        // either.
        Assert.True(met.Count == 0 && built.Footpaths.Count > 2, $"{built.Footpaths.Count}\n{string.Join("\n", met)}");
    }

    [Fact]
    public void Nobody_sees_his_double()
    {
        // Whole numbers divide here: person 5 gets 5 / 2 * 3 = 6 along the street and 12 across
        // it, opposite person 4.
        var people = Enumerable.Range(0, 60).Select(static i => new Person(new(i / 2 * 3, 0, i % 2 * 12), 0, new("", 0, "Talking"))).ToList(); // both sides of a street
        // Changes the people in the list that it is given, which is why the checks below read that
        // same list.
        Looks.Spread(people, RegionRecord.Get("WorldRegion2")!);
        // Two of a kind may be near each other in different tops, and from 40 m on they may look
        // alike.
        foreach (var one in people)
            foreach (var other in people)
                if (one != other && Vector3.Distance(one.At, other.At) < 40) Assert.False(one.Who.Kind == other.Who.Kind && Figures.HaveSameTop(one.Who.Dress, other.Who.Dress), $"{one.Who} at {one.At}, {other.At}");
    }

    /// <summary>
    /// The active distance itself still belongs to mode 1, and just beyond it mode 2 begins. An
    /// active distance of 0 sets no limit: even at 500 m the mode is 0.
    /// </summary>
    [Theory]
    [InlineData(25, 60, 0)]
    [InlineData(60, 60, 1)]
    [InlineData(60.01f, 60, 2)]
    [InlineData(500, 0, 0)]
    public void Distance_decides_how_much_is_done(float distance, float active, int mode)
    {
        Begin(active: active);
        // The manager takes the square of the distance, so the test squares it first.
        Assert.Equal((PedestrianSimulationMode)mode, manager.GetSimulationMode(distance * distance));
    }

    [Fact]
    public void Every_behavior_goes_through_its_motions()
    {
        foreach (var name in Content.All<Behavior>().Keys) Game.Add(RegionPeople.NewPerson(null, new(default, 0, new("stout", 1, name))));
        // All roots are taken for people, so nothing else may be added to this scene's top level.
        var all = Game.Scenes.Active.Roots.Select(one => (Mind: one.Get<NPCBehaviorController>()!, Animator: one.Get<Animator>()!, Seen: new HashSet<string>())).ToList();
        for (int i = 0; i < 60 * 25; i++)
        {
            Game.Frame(1 / 60d);
            foreach (var (_, animator, seen) in all) seen.Add(animator.Current.State);
        }
        // Both animations of a behavior must have been shown within the 25 seconds; further states
        // in between are allowed, and a behavior without a second one needs only its first.
        foreach (var (mind, _, seen) in all) Assert.Superset(new HashSet<string>(new[] { mind.activeConfig!.animationName, mind.activeConfig.secondaryAnimation }.Where(state => state != "")), seen);
    }
}
