/*
 * What a region shows by chance or by turns is checked here: props that are drawn by weight, the
 * number of scenes, which scenes a visit gets, and how their things are laid out. Some tests run
 * objects in a game and move the player to and fro to see things wake and sleep. Others go through
 * the content itself without running the game, and compare each pair of things in a scene as
 * turned rectangles on the ground.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What a region shows only on some visits, and only nearby.
public sealed class AreaTests : GameTest
{
    Thing Player(float z) => Game.Add(new Thing("Truck") { Tag = new("Player"), Position = new(0, 0, z) });

    /// <summary>
    /// Each weight gets a prop of its own under the world, in the same order.
    /// </summary>
    static List<WeightedObject> Props(Thing world, params float[] weights) =>
        [.. weights.Select((weight, i) => new WeightedObject(world.Add(new Thing($"Prop {i}")), weight))];

    [Fact]
    public void Props_are_drawn_by_weight_and_shown_nearby()
    {
        var world = Game.Add(new Thing("World"));
        var activator = new WeightedDistanceActivator { objects = Props(world, 1, 0, 1, 0, 1) };
        world.Add(activator);
        var player = Player(0);
        // The draw is random, so it is repeated; a prop of weight 0 must not turn up in any of the
        // fifty.
        for (int i = 0; i < 50; i++)
        {
            activator.Initialize(player);
            Assert.InRange(activator.objects.Count(one => one.obj!.Active), 1, 2);
            Assert.All(activator.objects.Where(one => one.enableWeight == 0), one => Assert.False(one.obj!.Active));
        }
        int Shown(float away)
        {
            player.Position = new(0, 0, away);
            Game.Run(.4);
            return activator.objects.Count(one => one.obj!.Active);
        }
        // The order matters, as the answer depends on what was shown before. At 140 the props are
        // still there, at 151 they go, at 130 they stay away, and at 119 they are back. Between
        // the two limits nothing changes, so a truck on the edge doesn't make them flicker.
        Assert.True(Shown(140) > 0);
        Assert.Equal(0, Shown(151));
        Assert.Equal(0, Shown(130));
        Assert.True(Shown(119) > 0);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(.5f)]
    [InlineData(1f)]
    public void The_number_of_scenes_leans_as_told(float lean)
    {
        // Four thousand draws bring the average close enough to its true value for the narrow
        // bounds below.
        int[] drawn = [.. Enumerable.Range(0, 4000).Select(_ => Weighted.Count(1, 3, lean, Game.Random))];
        double middle = drawn.Average();
        Assert.All(drawn, count => Assert.InRange(count, 1, 3));
        // The bounds are .95 to 1.35 for a lean of 0, 1.85 to 2.15 for .5, and 2.55 to 3.15 for 1.
        // No draw lies beyond 1 or 3, so at the ends the average can stray just inwards, and the
        // bounds give way on that side.
        Assert.InRange(middle, lean * 2 + .85 + (lean < .5f ? .1 : lean > .5f ? -.3 : 0), lean * 2 + 1.15 + (lean < .5f ? .2 : 0));
    }

    [Theory, InlineData("WorldRegion1"), InlineData("WorldRegion2"), InlineData("WorldRegion3"), InlineData("WorldRegion4")]
    public void Five_visits_running_have_no_scene_in_common(string region)
    {
        (string Name, int Spot)[][] visits = [.. Enumerable.Range(0, 12).Select(visit => RegionScenes.Due(region, visit).ToArray())];
        int[] first = [.. visits.Select(visit => visit[0].Spot).Distinct()];
        Assert.Equal(2, first.Length); // the main scene changes its place, too
        // Five visits of three scenes make 15 names if none comes twice. The window moves on by
        // one visit at a time, from visits 0 to 4 up to visits 7 to 11.
        for (int i = 0; i + 5 <= visits.Length; i++) Assert.Equal(15, visits[i..(i + 5)].SelectMany(visit => visit).DistinctBy(scene => scene.Name).Count());
        // Two scenes of one visit on the same spot would stand in each other.
        Assert.All(visits, visit => Assert.Equal(3, visit.DistinctBy(scene => scene.Spot).Count()));
        Assert.All(visits, visit => Assert.InRange(visit.Min(scene => scene.Spot), 0, RegionRecord.Get(region)!.SceneSpots.Length - 1));
        Assert.All(visits, visit => Assert.InRange(visit.Max(scene => scene.Spot), 0, RegionRecord.Get(region)!.SceneSpots.Length - 1));
    }

    /// <summary>
    /// Arrays are compared by identity here, so a list of items that comes back as the same array
    /// is checked once.
    /// </summary>
    static readonly SceneItem[][] leftAround = [.. Enumerable.Range(0, 20).SelectMany(RegionScenes.LeftAround).Select(static prop => prop.Items).Distinct()];

    /// A car that stands in a meadow by itself looks as if it had left the road, and couldn't get back.
    [Fact]
    public void Who_has_parked_in_a_meadow_is_there() =>
        Assert.All(leftAround.Where(static items => Simulation.VehicleKind.All.ContainsKey(items[0].What)), static items => Assert.Contains(items, static item => Figures.People.Contains(item.What)));

    /// Seen from above, as boxes that are turned: what people stand under doesn't count, nor what lies on something else.
    [Fact]
    public void Nothing_in_a_scene_stands_in_something_else()
    {
        const float touch = .05f;
        string[] roofs = ["pavilion", "balloon", "crane", "camera crane", "finish arch", "blimp"], small = ["bale", "melons", "log", "lamp"];
        var faults = new List<string>();
        foreach (var (name, items) in Content.All<StagedScene>().Select(static scene => (scene.Key, scene.Value.Items)).Concat(leftAround.Select(static items => (items[0].What, items))))
        {
            // What is lifted off the ground is left out, and so is whatever has neither a model
            // nor the outline of a person.
            var things = items.Where(item => item.Up == 0 && (Fleet.Knows(item.What) || Works.Knows(item.What) || Figures.People.Contains(item.What))).ToArray();
            // Each thing is compared with those before it, so every pair is looked at once and
            // nothing with itself.
            for (int i = 0; i < things.Length; i++)
                foreach (var other in things.Take(i))
                    if (!IsUnder(things[i], other) && !IsUnder(other, things[i]) && Overlap(things[i], other) > touch) faults.Add($"{name}: {things[i].What} in {other.What}");
        }
        // All faults are gathered first, so that one run names each pair that has to be moved.
        Assert.True(faults.Count == 0, string.Join(", ", faults));

        // Just people and the small things may be under a roof; a car in a pavilion is still a
        // fault.
        bool IsUnder(SceneItem item, SceneItem roof) => roofs.Contains(roof.What) && (small.Contains(item.What) || Figures.People.Contains(item.What));
    }

    /// By how much two things would have to be moved apart.
    static float Overlap(SceneItem one, SceneItem other)
    {
        Vector2[] a = Outline(one), b = Outline(other);
        // Two rectangles are apart if a line fits between them along one of their sides, so the
        // smallest overlap across any side decides. Four corners give three edges here; the
        // missing fourth runs parallel to one of them and would add nothing.
        return a.Zip(a.Skip(1)).Concat(b.Zip(b.Skip(1))).Min(edge =>
        {
            var across = Vector2.Normalize(new(edge.Second.Y - edge.First.Y, edge.First.X - edge.Second.X));
            // The shared stretch of both shadows on that line. From 0 to 2 and from 1.5 to 4 gives
            // 2 - 1.5 = .5; from 0 to 2 and from 3 to 4 gives 2 - 3 = -1, a gap.
            return Math.Min(a.Max(corner => Vector2.Dot(corner, across)), b.Max(corner => Vector2.Dot(corner, across))) - Math.Max(a.Min(corner => Vector2.Dot(corner, across)), b.Min(corner => Vector2.Dot(corner, across)));
        });
    }

    static Vector2[] Outline(SceneItem item)
    {
        const float person = .22f, thin = .02f;
        var model = Figures.People.Contains(item.What) ? null : Fleet.Knows(item.What) ? Fleet.Get(item.What) : Works.Get(item.What);
        // The margin gives even a flat model a width, as an edge without length has no direction.
        // Two things of scale 1 that just touch overlap by .04 through it, which is still below
        // the .05 that is let pass.
        var (from, to) = model == null ? (new Vector3(-person), new Vector3(person)) : (model.Min - new Vector3(thin), model.Max + new Vector3(thin));
        // Scale and turn come before the shift, since both go around the thing's own origin.
        return [.. new Vector3[] { new(from.X, 0, from.Z), new(to.X, 0, from.Z), new(to.X, 0, to.Z), new(from.X, 0, to.Z) }
            .Select(corner => Vector3.Transform(corner * item.Scale, Turns.Of(0, item.Turn)) + new Vector3(item.X, 0, item.Z)).Select(corner => new Vector2(corner.X, corner.Z))];
    }

    [Fact]
    public void Scenes_wake_for_a_truck_that_comes_late_and_sleep_when_their_region_goes()
    {
        var world = Game.Add(new Thing("World"));
        WorldEventEntry Scene(int number)
        {
            var smoke = new Thing("Smoke", new Particles { Rate = 5, IsPlaying = false });
            return new(world.Add(new Thing($"Scene {number}", smoke) { Active = false }));
        }
        var spawner = new WorldEventSpawner { events = [.. Enumerable.Range(0, 4).Select(Scene)], minActiveEvents = 4, maxActiveEvents = 4 };
        // The places are tilted by 10 degrees on purpose: a scene must stand upright there all the
        // same, which is checked below.
        foreach (int z in (int[])[300, 320]) spawner.spawnPoints.Add(world.Add(new Thing("Place") { Position = new(0, 0, z), Angles = new(10, 40, 0) }));
        var people = Game.Add(new PedestrianManager { pool = Game.Add(new PedestrianPool()) });
        var handler = new WorldAreaHandler { worldEventSpawners = [spawner] };
        world.Add(spawner);
        world.Add(handler);
        // Three seconds pass without a truck, and nothing may be chosen yet. The truck comes after
        // that, so the handler has to go on looking for it.
        Game.Run(3);
        Assert.Empty(spawner.SelectedEvents);

        var truck = Player(0);
        truck.Add(new Thing("Eye", new Camera()));
        Game.Run(1.5);
        Assert.Equal(2, spawner.SelectedEvents.Count); // as many as there are places
        Assert.All(spawner.SelectedEvents, scene =>
        {
            Assert.True(scene.eventRoot!.Active);
            // The truck is at 0 and the places at 300 and 320: chosen and active, but too far away
            // to be near.
            Assert.False(scene.IsNearPlayer);
            Assert.Equal(1, Vector3.Transform(Vector3.UnitY, scene.eventRoot.WorldRotation).Y, .001f);
        });
        Assert.Equal("Eye", people.mainCamera?.Name);

        // From here the places are 50 and 70 metres away.
        truck.Position = new(0, 0, 250);
        Game.Run(.5);
        Assert.All(spawner.SelectedEvents, scene => Assert.True(scene.IsNearPlayer && scene.particleSystems.All(smoke => smoke.IsPlaying)));
        // Shutting down has to undo what nearness began: the smoke stops, and the people let go of
        // the camera.
        handler.Shutdown();
        Assert.All(spawner.SelectedEvents, scene => Assert.False(scene.IsNearPlayer || scene.particleSystems.Any(smoke => smoke.IsPlaying)));
        Assert.Null(people.mainCamera);
    }
}
