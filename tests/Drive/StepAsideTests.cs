/*
 * Places animals, people and a seat near a truck's way, drives the truck past and checks who
 * moves, how near it comes and where everybody ends up. Near misses last a moment, so those tests
 * step the game in short slices and keep the smallest or largest value seen. A longer run then
 * gives everybody time to walk home before places are compared.
 */
using Roadmirth.Game.Props;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// People and animals make way for the player's truck, and come back.
public sealed class StepAsideTests : RoadsideTest
{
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
            // Sideways distance counts only while the truck is within 4 m lengthwise. Without
            // that, the .4 m at the start, with the truck still far off, would look like a hit.
            if (Math.Abs(at.Z) < 4) closest = Math.Min(closest, Math.Abs(at.X));
        }
        // The upper limit also fails if the truck never came alongside, since closest would still
        // be 100.
        Assert.InRange(closest, kind == "hen" ? 1.6f : 2.4f, 4);
        Game.Run(10);
        Assert.Equal(0, Vector3.Distance(new(.4f, 0, 10), animal.Position), .01f);
        // Turned by 90 degrees it looks along X, so a value near 1 means the old direction is
        // back.
        Assert.True(animal.Forward.X > .99f);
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
        // The first must get beyond 1.65 although the other began at 1.9, and the two may not come
        // within .35 m of one another.
        Assert.True(closest > .35f && farthest > 1.65f, $"{closest} {farthest}");
        Assert.Equal(.6f, one.Position.X, .01f);
    }

    /// Outside of a bend truck and trailer look at the pavement, but don't go there: who ran from them would run into their lane.
    [Theory, InlineData(true, false, true), InlineData(false, true, true), InlineData(false, false, false)]
    public void Nobody_on_a_pavement_runs_from_who_only_drives_round_a_bend(bool isBend, bool isTowed, bool stays)
    {
        const float radius = 25;
        var person = Game.Add(new Thing("Region")).Add(RegionPeople.NewPerson(null, new(new(-.6f, 0, -2), 0, new("slim", 0, "Talking"))));
        // The bend is a parabola close to a circle of 25 m radius: after 10 m the way is 100 / 50
        // = 2 m off the straight line.
        Drive(VehicleFactory.Player, Layers.Player, 8, isBend ? static metres => -metres * metres / (2 * radius) : null, isTowed);
        Game.Run(.5);
        // Compared exactly, since a single step aside would already change X.
        Assert.Equal(stays, person.Position.X == -.6f);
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
        // Whether or not he had to get up, he ends on his own spot; only what he does there
        // differs.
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
        // Enough frames for 70 m at either speed: 1400 at 3 m/s, 168 at 25 m/s.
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
        // The homes lie more than 3 m apart, so nobody can count for two of them.
        foreach (var home in people) Assert.Contains(region.Children, one => Vector3.Distance(one.WorldPosition, home.At) < .1f); // and all come back
    }
}
