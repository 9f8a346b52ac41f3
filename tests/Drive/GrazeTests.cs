using Roadmirth.Game.Vehicle;
using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// Forty tonnes that touch what stands beside the road.
public sealed class GrazeTests : TrackTest
{
    const float half = 1.3f; // of the truck's width

    readonly Rig rig;
    readonly Recording recording;

    public GrazeTests()
    {
        recording = new(track.Game);
        rig = new(track, trailer: "box", tonnes: 40);
        foreach (var vehicle in rig.All) vehicle.Thing.Add(new VehicleDamage());
        rig.Truck.Thing.Add(new Thing("Eye", new Camera()) { Position = new(0, 3, -6) });
    }

    /// As slippery as those of the regions.
    void Wall(Vector3 middle, Vector3 size) => track.Game.Add(new Thing("Wall", new Box(size.X, size.Y, size.Z) { Friction = .1f }) { Position = middle });

    float Loud(double seconds)
    {
        track.Run(seconds);
        return recording.Loudness(seconds).Left;
    }

    /// By how much the corner reaches into his way.
    [Theory, InlineData(.15f), InlineData(.4f), InlineData(.8f)]
    public void Clipping_a_corner_jerks_the_rig_aside_but_never_over(float deep)
    {
        Wall(new(half - deep + 4, 3, 30), new(8, 6, 12));
        rig.Launch(50);
        rig.Truck.Cruise!.IsActive = false;
        float turned = 0;
        for (int i = 0; i < 400; i++)
        {
            track.Step();
            turned = Math.Max(turned, Math.Abs(rig.Truck.Thing.Angles.Y > 180 ? rig.Truck.Thing.Angles.Y - 360 : rig.Truck.Thing.Angles.Y));
            Assert.All(rig.All, vehicle => Assert.True(Vector3.Transform(Vector3.UnitY, vehicle.Body.Rotation).Y > .8f, $"{vehicle.Thing.Name} tips over"));
        }
        Assert.InRange(turned, .5f, 60);
    }

    [Fact]
    public void Along_a_guard_rail_it_scrapes_until_it_is_clear()
    {
        const float from = 20, to = 100, part = 4;
        for (float z = from; z < to; z += part) Wall(new(half + .35f, .55f, z + part / 2), new(.16f, 1.1f, part + .05f));
        rig.Launch(40);
        Assert.Equal(0, Loud(.5), .0001f);
        float scrapes = 0;
        while (rig.Position.Z < to - 20)
        {
            rig.Truck.Input.Steering = rig.Position.Z < from ? 0 : rig.Position.Z < to - 35 ? .12f : -.3f;
            scrapes = Math.Max(scrapes, Loud(.2));
            Assert.True(rig.Kmh > 5, "it goes on");
        }
        Assert.True(scrapes > .005f, $"{scrapes}");
        Assert.InRange(rig.All.Max(static vehicle => vehicle.Damage.Amount), .004f, .04f); // it isn't free, and breaks nothing
        rig.Truck.Input.Steering = 0;
        while (rig.Position.Z < to + 30) track.Run(.2);
        Assert.Equal(0, Loud(.5), .0005f);
        Assert.All(rig.All, vehicle => Assert.True(Vector3.Transform(Vector3.UnitY, vehicle.Body.Rotation).Y > .98f));
    }
}
