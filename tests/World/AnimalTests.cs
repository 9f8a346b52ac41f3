using Roadmirth.Game.Props;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Pastures, and scenery that differs from visit to visit.
public sealed class AnimalTests : GameTest
{
    [Fact]
    public void Every_pasture_has_somebody_and_nobody_shares_a_spot()
    {
        Spot[] spots = [new(new(0, 0, 0), Vector3.UnitY), new(new(5, 0, 0), Vector3.UnitY), new(new(0, 0, 5), Vector3.UnitY)];
        var counts = new int[4];
        for (int i = 0; i < 60; i++)
        {
            var field = Game.Add(new Thing("Field"));
            var manager = field.Add(new AnimalManager
            {
                spawnParent = field, animalTemplates = [new(AnimalType.Sheep, () => AnimalManager.New("sheep", AnimalType.Sheep, []))],
                animalSpawnPoints = [new(AnimalType.Goat, spots), new(AnimalType.Sheep, []), new(AnimalType.Sheep, spots)],
            });
            Game.Frame(.02);
            counts[manager.allAnimals.Count]++;
            Assert.Equal(manager.allAnimals.Count, field.Children.Select(one => one.Position).Distinct().Count());
            field.Destroy();
        }
        Assert.True(counts[0] == 0 && counts[1..].All(count => count > 5), string.Join(' ', counts));
    }

    [Theory]
    [InlineData("cow", 0), InlineData("cow", 75), InlineData("horse", 200), InlineData("sheep", 130), InlineData("goat", 310), InlineData("hen", 40)]
    public void On_a_slope_an_animal_stands_upright_on_all_its_feet(string kind, float heading)
    {
        var up = Vector3.Normalize(new(.2f, 1, -.15f));
        var animal = AnimalManager.New(kind);
        (animal.Rotation, animal.Get<BodyView>()!.Ground) = (new Spot(default, up).Stand(heading), up);
        Game.Add(animal);
        animal.Get<Animator>()!.Play("Idle");
        Game.Frame(.02);
        Assert.InRange(Vector3.Transform(Vector3.UnitY, animal.Rotation).Y, .9999f, 1.0001f);
        var (body, bones) = (animal.Get<BodyView>()!.Levels[0], animal.Get<BodyView>()!.Bones);
        foreach (var (corner, hold) in body.Mesh.Load().Vertices.Zip(body.Holds).Where(one => one.First.Position.Y < .02f))
        {
            var sole = Vector3.Transform(Vector3.Transform(corner.Position, bones[hold.Bone]), animal.Rotation);
            Assert.InRange(Vector3.Dot(sole, up), -.05f, .05f);
        }
    }

    [Fact]
    public void An_animal_that_was_hidden_goes_on()
    {
        var cow = Game.Add(AnimalManager.New("cow", AnimalType.Cow, []));
        cow.Get<AnimalController>()!.Initialize(.5f, 1);
        Game.Run(2);
        cow.Active = false;
        Game.Run(2);
        cow.Active = true;
        var seen = new HashSet<string>();
        for (int i = 0; i < 60 * 20; i++) { Game.Frame(1 / 60d); seen.Add(cow.Get<Animator>()!.Current.State); }
        Assert.Equal(4, seen.Count);
    }

    [Theory]
    [InlineData(2, 9, 2, 5)]
    [InlineData(7, 9, 5, 5)]
    [InlineData(3, 1, 3, 3)]
    public void As_many_are_shown_as_two_numbers_say(int least, int most, int from, int to)
    {
        var all = new Group<Thing>();
        for (int i = 0; i < 5; i++) all.Add(Game.Add(new Thing("Stall")));
        var some = Game.Add(new RandomObjectsEnabler { objects = all, minimumObjectsToEnable = least, maximumObjectsToEnable = most });
        var seen = new HashSet<int>();
        for (int i = 0; i < 80; i++) { some.EnableRandomObjects(); seen.Add(all.Count(one => one.Active)); }
        Assert.Equal(Enumerable.Range(from, to - from + 1), seen.Order());
    }

    [Fact]
    public void Few_are_parked_more_often_than_many()
    {
        var parking = Game.Add(new RandomGarageParking());
        var counts = new int[5];
        for (int i = 0; i < 4000; i++) counts[parking.GetBiasedCount()]++;
        Assert.True(counts[0] == 0 && counts[1] > counts[2] && counts[2] > 2 * counts[3] && counts[4] > 300, string.Join(' ', counts));
    }

    [Theory]
    [InlineData(50, 7, 1)]
    [InlineData(99.9f, 2, 1)]
    [InlineData(100.5f, 0, 1)]
    [InlineData(50, 7, 2)] // a region that begins twice doesn't double it
    public void Flat_figures_move_slower_from_afar(float distance, int pictures, int begins)
    {
        var (eye, pane) = (Game.Add(new Thing("Eye")), new Pane(1, 1));
        eye.Position = new(0, 0, distance);
        var figure = Game.Add(new Thing("Figure", pane));
        var data = new SpriteAnimData { renderer = pane, transform = figure, baseFrameRate = 12, frames = [.. Enumerable.Repeat(new Sprite(new(1, 1), default), 1000)] };
        var manager = Game.Add(new SpriteAnimationManager { animators = new() { figure.Add(new SpriteAnimator { data = data }) } });
        for (int i = 0; i < begins; i++) manager.Initialize(eye);
        for (int i = 0; i < 1000; i++) Game.Frame(.01);
        Assert.InRange(data.currentFrame, pictures * 9, pictures * 10);
    }
}
