using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// What becomes of a truck that meets something, and of what it meets.
public sealed class CrashTests : TrackTest
{
    /// However softly it comes down, and only once.
    [Fact]
    public void A_fall_on_the_side_costs_something()
    {
        var rig = new Rig(track);
        track.Run(1);
        rig.Truck.Thing.WorldRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 1.5f);
        rig.Truck.Thing.WorldPosition = new(0, 1.4f, 0);
        track.Run(10);
        Assert.True(rig.Truck.Flip.IsFlipped);
        Assert.InRange(rig.Truck.Damage.Amount, .05f, .1f);
    }

    /// Miles an hour as the driver reads them, and what a wall then does: with a tractor as with forty tonnes behind it.
    [Theory]
    [InlineData(3, 0, .02f)]
    [InlineData(20, .04f, .1f)]
    [InlineData(35, .2f, .32f)]
    [InlineData(55, .9f, 1)]
    public void A_crash_costs_what_a_player_expects(float shown, float least, float most)
    {
        track.Game.Add(new Thing("Wall", new Box(40, 4, 2) { Centre = new(0, 2, 40) }));
        var alone = new Rig(track, at: new(-8, 0, 0));
        var loaded = new Rig(track, trailer: "box", tonnes: 40, at: new(8, 0, 0));
        foreach (var rig in (Rig[])[alone, loaded])
        {
            rig.Launch(shown * 1.609f / .75f);
            rig.Truck.Crashed.Listen(track.Game, _ => rig.Truck.Cruise!.IsActive = false);
        }
        track.Run(shown < 10 ? 25 : 8);
        Assert.InRange(alone.Truck.Damage.Amount, least, most);
        Assert.InRange(loaded.Truck.Damage.Amount, least, most);
        Assert.InRange(loaded.Trailer!.Damage.Amount, .3f * (least - .04f), most); // its load stops as hard
        float before = alone.Truck.Damage.Amount;
        alone.Truck.Input.Throttle = 1; // leaning on it costs nothing more
        track.Run(5);
        Assert.Equal(before, alone.Truck.Damage.Amount, .01f);
    }

    /// However deep a truck is put into something, it is only scratched by standing there.
    [Theory, InlineData(-3.4f), InlineData(-4.4f), InlineData(.6f)]
    public void Only_what_moves_does_harm(float from)
    {
        track.Game.Add(new Thing("Planks", new Box(2.5f, 3, 6.1f) { Centre = new(.8f, 1.5f, from - 2) }));
        var rig = new Rig(track, parked: true);
        track.Run(20);
        Assert.InRange(rig.Truck.Damage.Amount, 0, .005f); // scratches
    }

    /// Seen from above: how the house is turned, and how far beside its middle the truck meets the corner.
    [Theory]
    [InlineData(45, 1.1f)]
    [InlineData(45, -1.1f)]
    public void A_corner_that_is_grazed_lets_a_truck_slide_by(float turned, float aside)
    {
        var turn = Turns.Of(0, turned);
        var corner = new[] { new Vector3(-5, 0, -4), new(5, 0, -4), new(-5, 0, 4), new(5, 0, 4) }.Select(one => Vector3.Transform(one, turn)).MinBy(one => one.Z);
        track.Game.Add(new Thing("House", new Box(10, 6, 8) { Centre = new(0, 3, 0), Friction = .1f }) { Position = new Vector3(aside, 0, 20) - corner, Rotation = turn });
        var rig = new Rig(track, trailer: "box", tonnes: 25);
        rig.Truck.Input.Throttle = .5f;
        track.Run(12);
        Assert.True(rig.Position.Z > 20 && rig.Truck.Speed > 2, $"caught at {rig.Position:0.0}");
    }

    /// Metres between their middles. Nobody drives through a car, and it costs something, however heavy he is.
    [Theory, InlineData(0), InlineData(.9f), InlineData(-1.4f)]
    public void A_car_is_solid_also_head_on(float aside)
    {
        var rig = new Rig(track, "tern", "log-carrier", 30);
        rig.Launch(60);
        var car = track.AddCar(new(aside, 0, 90));
        car.Thing.WorldRotation = Turns.Of(0, 180);
        car.Velocity = new(0, 0, -14);
        for (int step = 0; step < 400; step++)
        {
            track.Step();
            var (min, max) = rig.Truck.Bounds;
            var at = rig.Truck.Thing.ToLocal(car.Body.Position);
            Assert.False(at.X > min.X && at.X < max.X && at.Z > min.Z && at.Z < max.Z && at.Y < max.Y, $"inside the truck: {at}");
        }
        Assert.True(car.IsHit);
        Assert.InRange(rig.Truck.Damage.Amount, .02f, .12f);
    }

    [Fact]
    public void A_traffic_car_follows_its_driver_until_it_is_hit()
    {
        var car = track.AddCar(new(0, 0, 60));
        car.Velocity = default;
        var rig = new Rig(track);
        track.Run(1);
        Assert.False(car.IsHit);
        rig.Launch(40);
        car.Hit.Listen(track.Game, () => (rig.Truck.Cruise!.IsActive, rig.Truck.Input.Brakes) = (false, 1));
        track.Run(12);
        Assert.True(car.IsHit);
        Assert.InRange(car.Body.Position.Z, 64, 110);
        Assert.InRange(car.Body.Position.Y, -.05f, .05f);
        Assert.Equal(0, car.Body.Velocity.Length(), .1f);
    }
}
