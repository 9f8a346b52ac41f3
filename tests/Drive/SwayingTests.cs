using Roadmirth.Game.Cab;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;

namespace Roadmirth.Tests;

/// What sways on a truck: which way, how far, and when it doesn't.
public sealed class SwayingTests : GameTest
{
    readonly Body body = new() { IsKinematic = true, HasGravity = false };
    readonly ModelView view = new(Fleet.Get("anvil"));
    readonly Thing truck;

    public SwayingTests() => truck = Game.Add(new Thing("Truck", body, new Box(2, 2, 6), view));

    /// As if somebody looked on, at any frame rate.
    void Drive(double seconds, Vector3 push = default, int rate = 60, Vector3 speed = default)
    {
        body.IsKinematic = false;
        if (speed != default) body.Velocity = speed;
        for (int i = 0; i < seconds * rate; i++)
        {
            body.Velocity += push / rate;
            view.IsSeen = true;
            foreach (var live in view.Live ?? []) live.IsSeen = true;
            Game.Frame(1d / rate);
        }
    }

    /// How far a part's end is ahead of its hinge, and to the right.
    Vector2 Lean(string joint, Vector3 end)
    {
        var way = Vector3.TransformNormal(end, view.Poses[view.Model.Joint(joint)]);
        return new(way.Z, way.X);
    }

    [Theory, InlineData(15), InlineData(60), InlineData(240)]
    public void What_hangs_or_stands_lags_behind_and_wind_bends_it_back(int rate)
    {
        var flaps = truck.Add(TruckMudflapSway.On(view));
        truck.Add(new TruckSpringWireSway { visualRoot = new("corner rod left", view) });
        Vector3 down = -Vector3.UnitY, up = Vector3.UnitY;
        Drive(1.5, new(0, 0, 3), rate);
        Assert.True(Lean("flap left", down).X < -.01f && Lean("corner rod left", up).X < -.01f, "pulling away");
        Drive(2, default, rate, new(0, 0, 25));
        Drive(3, default, rate);
        Assert.Equal(-MathF.Sin(flaps.forwardSpeedLeanAngle * Angles.Deg), Lean("flap left", down).X, .01f);
        Assert.Equal(0, Lean("corner rod left", up).X, .01f);
        Drive(1, new(0, 0, -7), rate);
        Assert.True(Lean("flap left", down).X > -.1f && Lean("corner rod left", up).X > .03f, "brakes");
        Drive(1, new(5, 0, 0), rate);
        Assert.True(Lean("flap left", down).Y < -.005f && Lean("corner rod left", up).Y < -.03f, "right bend");
    }

    [Fact]
    public void A_truck_that_is_put_elsewhere_throws_nothing()
    {
        truck.Add(new TruckSpringWireSway { visualRoot = new("corner rod left", view) });
        Drive(1, new(0, 0, 4));
        Assert.NotEqual(0, Lean("corner rod left", Vector3.UnitY).X);
        body.Velocity = new(0, 0, 40);
        Drive(.05);
        Assert.Equal(0, Lean("corner rod left", Vector3.UnitY).X, .002f);
    }

    [Fact]
    public void A_whip_bends_back_and_stands_again()
    {
        var rod = BendingRod.On("aerial rack", 5, view)!;
        var whip = truck.Add(new TruckWhipAntenna { Rod = rod });
        Drive(1, new(0, 0, 4));
        Assert.True(rod.Points[^1].Z < rod.Foot.At.Z - .01f);
        body.Velocity = default;
        Drive(3);
        Assert.InRange(whip.TipBend, 0, 2);
        truck.Position += new Vector3(300, 0, 0);
        Drive(.02);
        Assert.Equal(0, whip.TipBend, .1f);
    }

    [Fact]
    public void What_nobody_sees_stands_still()
    {
        truck.Add(new TruckSpringWireSway { visualRoot = new("corner rod left", view) });
        Game.Run(.5);
        body.IsKinematic = false;
        body.Velocity = new(0, 0, 2);
        Game.Run(.2);
        body.Velocity = new(0, 0, 4);
        Game.Run(.2);
        Assert.Equal(0, Lean("corner rod left", Vector3.UnitY).X);
    }

    [Fact]
    public void A_part_moves_from_wherever_it_is_and_tells_once_that_it_has_arrived()
    {
        var (heard, ramp) = (new List<string>(), new VehiclePartAnimator { openLocalRotation = new(80, 0, 0), openLocalPosition = new(0, 1, 0), rotationStep = new(0, 30, 0) });
        var part = Game.Add(new Thing("Ramp", ramp));
        ramp.OnAnimationStarted.Listen(Game, () => heard.Add("begins"));
        ramp.OnAnimationCompleted.Listen(Game, () => heard.Add("is there"));
        ramp.PlayOpen();
        Game.Run(.15);
        ramp.PlayOpen();
        Game.Run(.5);
        Assert.Equal(["begins", "begins", "is there"], heard);
        Assert.Equal((80f, 1f), (MathF.Round(part.Angles.X), part.Position.Y));
        ramp.ResetTransform();
        Game.Run(.1);
        ramp.Enabled = false;
        Game.Run(.5);
        Assert.True(part.Position.Y is > .1f and < .9f, "it stays where it was stopped");
        Assert.Equal(4, heard.Count);
        (ramp.Enabled, part.Angles) = (true, default);
        for (int i = 0; i < 3; i++) { ramp.AddRotationStep(); Game.Run(.5); }
        Assert.Equal(90, part.Angles.Y, .1f);
    }
}
