using System.Numerics;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;

namespace Roadmirth.Tests;

/// What a region shows only on some visits, and only nearby.
public sealed class AreaTests : GameTest
{
    Thing Player(float z) => Game.Add(new Thing("Truck") { Tag = new("Player"), Position = new(0, 0, z) });

    static List<WeightedObject> Props(Thing world, params float[] weights) =>
        [.. weights.Select((weight, i) => new WeightedObject(world.Add(new Thing($"Prop {i}")), weight))];

    [Fact]
    public void Props_are_drawn_by_weight_and_shown_nearby()
    {
        var world = Game.Add(new Thing("World"));
        var activator = new WeightedDistanceActivator { objects = Props(world, 1, 0, 1, 0, 1) };
        world.Add(activator);
        var player = Player(0);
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
        int[] drawn = [.. Enumerable.Range(0, 4000).Select(_ => Weighted.Count(1, 3, lean, Game.Random))];
        double middle = drawn.Average();
        Assert.All(drawn, count => Assert.InRange(count, 1, 3));
        Assert.InRange(middle, lean * 2 + .85 + (lean < .5f ? .1 : lean > .5f ? -.3 : 0), lean * 2 + 1.15 + (lean < .5f ? .2 : 0));
    }

    [Theory, InlineData("WorldRegion1"), InlineData("WorldRegion2"), InlineData("WorldRegion3"), InlineData("WorldRegion4")]
    public void Every_visit_has_scenes_of_its_own(string region)
    {
        string[] visits = [.. Enumerable.Range(0, 6).Select(visit => string.Join(", ", RegionScenes.Due(region, visit).Order()))];
        Assert.Equal(visits.Length, visits.Distinct().Count());
        for (int i = 1; i < visits.Length; i += 2) Assert.Empty(visits[i].Split(", ").Intersect(visits[i - 1].Split(", ")));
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
        foreach (int z in (int[])[300, 320]) spawner.spawnPoints.Add(world.Add(new Thing("Place") { Position = new(0, 0, z), Angles = new(10, 40, 0) }));
        var people = Game.Add(new PedestrianManager { pool = Game.Add(new PedestrianPool()) });
        var handler = new WorldAreaHandler { worldEventSpawners = [spawner] };
        world.Add(spawner);
        world.Add(handler);
        Game.Run(3);
        Assert.Empty(spawner.SelectedEvents);

        var truck = Player(0);
        truck.Add(new Thing("Eye", new Camera()));
        Game.Run(1.5);
        Assert.Equal(2, spawner.SelectedEvents.Count); // as many as there are places
        Assert.All(spawner.SelectedEvents, scene =>
        {
            Assert.True(scene.eventRoot!.Active);
            Assert.False(scene.IsNearPlayer);
            Assert.Equal(1, Vector3.Transform(Vector3.UnitY, scene.eventRoot.WorldRotation).Y, .001f);
        });
        Assert.Equal("Eye", people.mainCamera?.Name);

        truck.Position = new(0, 0, 250);
        Game.Run(.5);
        Assert.All(spawner.SelectedEvents, scene => Assert.True(scene.IsNearPlayer && scene.particleSystems.All(smoke => smoke.IsPlaying)));
        handler.Shutdown();
        Assert.All(spawner.SelectedEvents, scene => Assert.False(scene.IsNearPlayer || scene.particleSystems.Any(smoke => smoke.IsPlaying)));
        Assert.Null(people.mainCamera);
    }
}
