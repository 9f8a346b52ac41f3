using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// Parts that need no road.
public sealed class VehiclePartsTests : GameTest
{
    static readonly GearboxData box = new([10, 5, 2], [10], 3, .5f, 3000);

    static void Advance(Transmission gears, float wheelSpeed = 0)
    {
        for (int i = 0; i < 30; i++) gears.Advance(wheelSpeed, .02f);
    }

    [Fact]
    public void A_manual_gearbox_changes_when_told_and_says_so()
    {
        var gears = new Transmission(box) { IsAutomatic = false };
        var heard = new List<string>();
        gears.GearChanged.Listen(Game, gear => heard.Add($"gear {gear}"));
        gears.Shifted.Listen(Game, up => heard.Add(up ? "up" : "down"));
        gears.ShiftUp();
        Assert.True(gears.IsShifting);
        Advance(gears);
        gears.ShiftUp();
        Advance(gears);
        gears.Gear = 1;
        Advance(gears);
        Assert.Equal(["gear 1", "up", "gear 2", "up", "gear 1", "down"], heard);
    }

    [Theory]
    [InlineData(-1, 5)]  // reverse while it rolls on
    [InlineData(1, 20)]  // would turn the engine at 5,700 rpm
    public void No_gear_goes_in_that_would_break_something(int gear, float wheelSpeed)
    {
        var gears = new Transmission(box) { IsAutomatic = false };
        gears.Put(3);
        Advance(gears, wheelSpeed);
        gears.Gear = gear;
        Advance(gears, wheelSpeed);
        Assert.Equal(3, gears.Gear);
    }

    [Fact]
    public void Indicators_follow_the_stalk_and_the_hazard_switch()
    {
        var lights = new Lights();
        var heard = new List<string>();
        lights.LeftChanged.Listen(Game, on => heard.Add($"left {on}"));
        lights.RightChanged.Listen(Game, on => heard.Add($"right {on}"));
        lights.PressLeft();
        lights.PressRight();
        lights.Hazards = true;
        lights.PressLeft();
        lights.PressLeft();
        Assert.Equal(["left True", "left False", "right True", "left True", "right False", "left False"], heard);
    }

    [Fact]
    public void A_flashing_lamp_goes_dark_while_its_switch_stays_on()
    {
        var lights = new Lights { RightSwitch = true };
        var lit = new List<bool>();
        for (int i = 0; i < 4; i++)
        {
            lit.Add(lights.IsLit(Lamps.Right));
            Assert.True(lights.RightSwitch);
            lights.Advance(brakes: false, reverses: false, .37f);
        }
        Assert.Equal([true, false, true, false], lit);
    }

    [Fact]
    public void A_trailer_shines_as_its_truck_does()
    {
        var (truck, trailer) = (new Lights { LowBeam = true, LeftSwitch = true }, new Lights());
        trailer.State = truck.State;
        Assert.Equal(1 + 4 + 32, trailer.State);
        Assert.True(trailer is { LowBeam: true, LeftSwitch: true, RightSwitch: false });
    }

    [Theory]
    [InlineData(0, 42)]
    [InlineData(20, 3.5)] // 72 km/h: no more than a lane change needs
    public void The_faster_it_goes_the_less_a_key_turns_the_wheels(float speed, float degrees)
    {
        var steering = new Steering(42, 5.8f);
        for (int i = 0; i < 100; i++) steering.Advance(-1, speed, .02f);
        Assert.Equal(-degrees, steering.Angle, .1f);
        for (int i = 0; i < 50; i++) steering.Advance(0, speed, .02f);
        Assert.Equal(0, steering.Angle, .001f);
    }

    [Fact]
    public void A_held_key_turns_further_also_while_the_truck_speeds_up()
    {
        var steering = new Steering(42, 5.8f);
        float speed = 5;
        for (; speed < 13; speed += .08f) steering.Advance(1, speed, .02f);
        Assert.Equal(steering.Range(speed), steering.Angle, .1f);
    }

    [Fact]
    public void Who_holds_on_stops_stands_for_a_moment_and_goes_the_other_way_softly()
    {
        const float step = .02f;
        var pedals = new Pedals();
        foreach (int way in (int[])[1, -1])
        {
            (float Throttle, float Brakes) Hold(float speed, float seconds)
            {
                (float, float) now = default;
                for (float t = 0; t < seconds; t += step) now = pedals.Advance(way < 0 ? 1 : 0, way > 0 ? 1 : 0, speed, isAutomatic: true, step);
                return now;
            }
            Assert.Equal((0, 1), Hold(way * 5, 2));
            Assert.Equal(way, pedals.Direction);
            Hold(0, .2f);
            Assert.Equal(way, pedals.Direction); // time to let go
            var starts = Hold(0, .2f);
            Assert.Equal(-way, pedals.Direction);
            Assert.InRange(starts.Throttle, .05f, .5f);
            Assert.Equal(0, starts.Brakes);
            Assert.Equal((1, 0), Hold(0, 1));
        }
    }

    [Fact]
    public void Who_lets_go_where_he_has_stopped_stands_and_soon_looks_ahead()
    {
        var pedals = new Pedals();
        (float Throttle, float Brakes) Wait(float back, float seconds)
        {
            (float, float) now = default;
            for (float t = 0; t < seconds; t += .02f) now = pedals.Advance(0, back, 0, isAutomatic: true, .02f);
            return now;
        }
        Wait(1, 1);
        var (throttle, brakes) = Wait(0, 1);
        Assert.Equal((-1, 0), (pedals.Direction, throttle));
        Assert.True(brakes > .1f);
        Wait(0, 3);
        Assert.Equal(1, pedals.Direction);
    }

    [Fact]
    public void A_load_makes_a_trailer_heavier_taller_and_slower_to_turn()
    {
        var data = Content.Get<TrailerData>("box")!;
        var weight = new Weight(data.Chassis, data.LoadCentre, data.LoadSize);
        var (centre, inertia) = (weight.Centre, weight.Inertia);
        weight.Total = 31_000;
        Assert.True(weight.Centre.Y > centre.Y && weight.Centre.Z > centre.Z);
        Assert.True(weight.Inertia.X > inertia.X * 2 && weight.Inertia.Z > inertia.Z * 2);
        foreach (float nonsense in new[] { 0, -5, float.NaN, float.PositiveInfinity }) weight.Total = nonsense;
        Assert.Equal(31_000, weight.Total);
    }
}
