using Roadmirth.Game.Cab;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// What a driver's neck does to his view.
public sealed class NeckTests : CabTest
{
    /// At a junction.
    [Theory, InlineData(Scan.D1, -70), InlineData(Scan.D3, 70)]
    public void A_key_shows_him_the_road_beside_and_lets_him_look_ahead_again(Scan key, float far)
    {
        SitInside();
        Press(key, .6);
        Assert.True(Eyes.LookYaw / far > 1, $"{Eyes.LookYaw}");
        Game.Run(.5);
        Assert.Equal(0, Eyes.LookYaw, 2f);
    }

    /// Degrees that the horizon sways by, on an even road at 80 km/h.
    [Fact]
    public void On_an_even_road_the_horizon_is_calm()
    {
        SitInside();
        BeginAt(80 / 3.6f);
        Game.Input.Press(Scan.W);
        Game.Run(3);
        var (least, most) = (new Vector2(99), new Vector2(-99));
        for (int i = 0; i < 600; i++)
        {
            Game.Frame(1 / 60d);
            var angles = Turns.Angles(Eyes.Camera.Thing.WorldRotation);
            (least, most) = (Vector2.Min(least, new(angles.X, angles.Z)), Vector2.Max(most, new(angles.X, angles.Z)));
        }
        Assert.True(Math.Max(most.X - least.X, most.Y - least.Y) < .5f, $"{most - least} at {Truck.Speed * 3.6f:0} km/h");
    }

    [Theory, InlineData(20), InlineData(60), InlineData(144)]
    public void He_nods_when_he_brakes_hard_and_is_calm_again(int framesPerSecond)
    {
        SitInside();
        BeginAt(20);
        Game.Run(1, framesPerSecond);
        var neck = Truck.Thing.Down<CabinCameraImpactMotion>()!.Thing;
        float Nod() => Math.Abs(Turns.Angles(neck.Rotation).X);
        Game.Input.Press(Scan.S);
        float most = 0;
        for (int i = 0; i < framesPerSecond * .8; i++)
        {
            Game.Frame(1d / framesPerSecond);
            most = Math.Max(most, Nod());
        }
        Assert.InRange(most, .6f, 1.5f);
        Game.Run(.4, framesPerSecond);
        Assert.InRange(Nod(), 0, .15f);
    }

    /// And only softly: degrees, and those of one picture.
    [Theory, InlineData(Scan.A, 1), InlineData(Scan.D, -1)]
    public void In_a_bend_his_view_leans_outwards(Scan key, int side)
    {
        SitInside();
        Game.Find<Roadmirth.Game.Drive.Driver>()!.Help = DrivingHelp.None;
        BeginAt(14);
        Game.Run(1, 60);
        float Lean() => -Turns.Angles(Truck.Thing.Down<BendSway>()!.Thing.Rotation).Z;
        Game.Input.Press(key);
        float before = Lean(), jerk = 0;
        for (int i = 0; i < 90; i++)
        {
            Game.Frame(1 / 60d);
            jerk = Math.Max(jerk, Math.Abs(Lean() - before));
            before = Lean();
        }
        Assert.InRange(before * side, .4f, 1.5f);
        Assert.InRange(jerk, 0, .06f);
    }

    /// In no picture does the whole cab jump before his eyes.
    [Fact]
    public void His_head_moves_softly_as_gears_change()
    {
        SitInside();
        BeginAt(5);
        Game.Input.Press(Scan.W);
        Game.Run(1, 30);
        Vector3 Place() => Truck.Thing.ToLocal(Eyes.Camera.Thing.WorldPosition);
        var (before, most, first) = (Place(), 0f, Truck.Powertrain!.Transmission.Gear);
        for (int i = 0; i < 300; i++)
        {
            Game.Frame(1 / 30d);
            most = Math.Max(most, Math.Abs(Place().Z - before.Z));
            before = Place();
        }
        Assert.True(Truck.Powertrain.Transmission.Gear > first + 2);
        Assert.InRange(most, .0005f, .004f);
    }
}
