/*
 * Hangs swaying parts on a truck, pushes its body about and reads how far the parts lean. Take
 * builds the truck and sets the fields truck, body and view together, so parts have to be added
 * after the last Take of a test. Drive changes the velocity frame by frame and marks the models as
 * seen, because unseen parts don't move. Lean then reads a joint's pose. The last test is about a
 * part that is opened, reset and turned by steps, and needs no truck.
 */
using Roadmirth.Game.Cab;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// What sways on a truck: which way, how far, and when it doesn't.
public sealed class SwayingTests : GameTest
{
    Thing truck = null!;
    Body body = null!;
    ModelView view = null!;

    public SwayingTests() => Take("anvil");

    /// A truck in the air that only goes where it is pushed.
    VehicleController Take(string name)
    {
        // Null only when the constructor calls; later the old truck has to go before the next
        // takes its place in the fields.
        truck?.DestroyNow();
        truck = VehicleFactory.BuildTruck(Content.Get<TruckData>(name)!);
        truck.Add(view = new ModelView(Fleet.Get(name)));
        (body, truck.Get<VehicleController>()!.Enabled) = (truck.Get<Body>()!, false);
        (body.HasGravity, body.StaysAwake) = (false, true);
        // Added last, so that no frame runs with the controller on or with gravity.
        Game.Add(truck);
        return truck.Get<VehicleController>()!;
    }

    /// As if somebody looked on, at any frame rate.
    void Drive(double seconds, Vector3 push = default, int rate = 60, Vector3 speed = default)
    {
        // Zero means "leave the velocity as it is", so this parameter can't stop the truck; a test
        // that wants that sets body.Velocity itself.
        if (speed != default) body.Velocity = speed;
        for (int i = 0; i < seconds * rate; i++)
        {
            // The push is an acceleration. Split over the frames, 3 for 1.5 s adds 4.5 m/s at any
            // of the rates.
            body.Velocity += push / rate;
            foreach (var shown in Game.Stage.Models)
            {
                shown.IsSeen = true;
                foreach (var live in shown.Live ?? []) live.IsSeen = true;
            }
            Game.Frame(1d / rate);
        }
    }

    /// How far a part's end is ahead of its hinge, and to the right.
    Vector2 Lean(string joint, Vector3 end)
    {
        // TransformNormal leaves out where the joint is and keeps how it is turned, so an end of
        // length 1 gives the sine of the lean.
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
        // Sets 25 m/s once, and the next call keeps it without a push. These 5 s let the jolt die
        // away, so that only the wind still bends the flap.
        Drive(2, default, rate, new(0, 0, 25));
        Drive(3, default, rate);
        Assert.Equal(-MathF.Sin(flaps.forwardSpeedLeanAngle * Angles.Deg), Lean("flap left", down).X, .01f);
        Assert.Equal(0, Lean("corner rod left", up).X, .01f);
        Drive(1, new(0, 0, -7), rate);
        // The wind still presses the flap back while he brakes, so it need not get ahead of its
        // hinge; the rod, upright before, has to.
        Assert.True(Lean("flap left", down).X > -.1f && Lean("corner rod left", up).X > .03f, "brakes");
        Drive(1, new(5, 0, 0), rate);
        // Pushed to the right, the ends stay behind on the left, which is negative.
        Assert.True(Lean("flap left", down).Y < -.005f && Lean("corner rod left", up).Y < -.03f, "right bend");
    }

    [Fact]
    public void In_the_cab_all_swings_forward_when_he_brakes_and_outward_in_a_bend_and_calms_down()
    {
        var vehicle = Take("juniper");
        var cab = new CabinView("juniper");
        var interior = truck.Add(new Thing("Cab", cab));
        CabDetails.AddTo(interior, cab, vehicle);
        var (cord, head, tassels) = (interior.Get<CoiledCord>()!, interior.Get<DashboardBobblehead>()!, interior.Get<CurtainTassels>()!);
        var charm = interior.Get<HangingInteriorDecorPendulum>()!;
        Drive(2);
        // The cord sags even at rest, so its later places are compared with this one; the other
        // three are measured from zero.
        var still = Lowest();
        Drive(.5, new(0, 0, -5));
        // Forward has a different sign from part to part: positive for the cord and the head,
        // negative for the charm and the tassels.
        Assert.True(Lowest().Z - still.Z > .03f && charm.Swing.X < -2 && head.Lean.Y > 5 && tassels.LeanDegrees.Y < -10, $"brakes: {Lowest() - still} {charm.Swing} {head.Lean} {tassels.LeanDegrees}");
        // Lets the swing from braking die down before the bend, or the two would mix.
        Drive(5);
        Drive(.5, new(4, 0, 0));
        Assert.True(Lowest().X - still.X < -.02f && charm.Swing.Y < -1.5f && head.Lean.X < -4 && tassels.LeanDegrees.X < -8, $"right bend: {Lowest() - still} {charm.Swing} {head.Lean} {tassels.LeanDegrees}");
        Drive(8);
        Assert.True(Vector3.Distance(still, Lowest()) < .005f && charm.Swing.Length() < 1.5f && head.Lean.Length() < .5f && tassels.LeanDegrees.Length() < .5f, "calm again");

        Vector3 Lowest()
        {
            var lowest = cord.Points[0];
            foreach (var point in cord.Points) if (point.Y < lowest.Y) lowest = point;
            return lowest;
        }
    }

    [Theory, InlineData(3), InlineData(5), InlineData(60)]
    public void In_a_truck_that_stands_a_charm_hangs_calmly_at_any_frame_rate(int rate)
    {
        var charm = truck.Add(new HangingInteriorDecorPendulum { visualRoot = new("corner rod left", view) });
        for (int i = 0; i < 20; i++)
        {
            // At 3 frames a second one step is a third of a second long. The charm must not build
            // up a swing from such steps, so it is checked after each of 20 seconds.
            Drive(1, rate: rate);
            Assert.InRange(charm.Swing.Length(), 0, 1.2f);
        }
    }

    [Fact]
    public void A_truck_that_is_put_elsewhere_throws_nothing()
    {
        truck.Add(new TruckSpringWireSway { visualRoot = new("corner rod left", view) });
        Drive(1, new(0, 0, 4));
        Assert.NotEqual(0, Lean("corner rod left", Vector3.UnitY).X);
        // From 4 to 40 m/s between two frames is no push that a truck can get. The rod must take
        // it as a new start and stand straight instead of being flung back.
        body.Velocity = new(0, 0, 40);
        Drive(.05);
        Assert.Equal(0, Lean("corner rod left", Vector3.UnitY).X, .002f);
    }

    [Fact]
    public void A_whip_bends_back_and_stands_again()
    {
        var rod = BendingRod.On("aerial rack", 5, view)!;
        var whip = truck.Add(new TruckWhipAntenna { Rod = rod });
        for (int i = 0; i < 10; i++)
        {
            Drive(.1, new(0, 0, 4));
            // However far the tip bends, the first point has to stay on the foot that moves with
            // the truck.
            Assert.Equal(0, Vector3.Distance(rod.Foot.At, rod.Points[0]), .001f);
        }
        Assert.True(rod.Points[^1].Z < rod.Foot.At.Z - .01f);
        body.Velocity = default;
        Drive(3);
        Assert.InRange(whip.TipBend, 0, 2);
        // Here the place jumps and not the speed; the whip has to come along without a bend.
        truck.Position += new Vector3(300, 0, 0);
        Drive(.02);
        Assert.Equal(0, whip.TipBend, .1f);
    }

    [Fact]
    public void What_nobody_sees_stands_still()
    {
        truck.Add(new TruckSpringWireSway { visualRoot = new("corner rod left", view) });
        // Game.Run and not Drive, as Drive would mark the models as seen. The lean is then exactly
        // 0, with no tolerance.
        Game.Run(.5);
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
        // Called again halfway, it goes on from where it is: a second beginning is heard, but one
        // arrival for both.
        ramp.PlayOpen();
        Game.Run(.5);
        Assert.Equal(["begins", "begins", "is there"], heard);
        Assert.Equal((80f, 1f), (MathF.Round(part.Angles.X), part.Position.Y));
        ramp.ResetTransform();
        Game.Run(.1);
        // Stopped .1 s into the way back. The fourth entry is the beginning of that way; no
        // arrival may follow.
        ramp.Enabled = false;
        Game.Run(.5);
        Assert.True(part.Position.Y is > .1f and < .9f, "it stays where it was stopped");
        Assert.Equal(4, heard.Count);
        (ramp.Enabled, part.Angles) = (true, default);
        // Each step of 30 degrees gets .5 s to finish before the next, and three make 90.
        for (int i = 0; i < 3; i++) { ramp.AddRotationStep(); Game.Run(.5); }
        Assert.Equal(90, part.Angles.Y, .1f);
    }
}
