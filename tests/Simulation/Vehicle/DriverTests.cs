using Roadmirth.Game.Drive;
using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// The player's own hands: keys and gamepad, from the cold engine to the next stop.
public sealed class DriverTests : TrackTest
{
    readonly Rig rig;
    Input Hands => track.Game.Input;

    public DriverTests()
    {
        rig = new(track, parked: true);
        rig.Truck.Powertrain!.Engine.Stop();
        track.Game.Add(new Driver()).Vehicle = rig.Truck;
        track.Run(2);
    }

    void Tap(Scan key)
    {
        Hands.Press(key);
        Hands.Release(key);
        track.Run(.1);
    }

    void Hold(Scan key, double seconds)
    {
        Hands.Press(key);
        track.Run(seconds);
        Hands.Release(key);
    }

    [Fact]
    public void Keys_start_drive_turn_stop_and_back_up()
    {
        Tap(Scan.E);
        track.Run(2);
        Assert.True(rig.Truck.Powertrain!.Engine.IsRunning);
        Tap(Scan.Space);
        Assert.Equal(0, rig.Truck.Brakes.Handbrake);
        Hold(Scan.W, 5);
        Assert.InRange(rig.Kmh, 20, 50);
        Hold(Scan.D, 1);
        Assert.True(rig.Truck.Body.AngularVelocity.Y > .05f);
        Hold(Scan.S, 9);
        Assert.InRange(rig.Kmh, -21, -9);
        Hold(Scan.W, 3);
        Assert.True(rig.Kmh > -.5f);
        Tap(Scan.Q);
        Assert.True(rig.Truck.Lights.Hazards);
    }

    [Theory]
    [InlineData(Scan.W, true, 4, true)]
    [InlineData(Scan.S, true, 4, true)]
    [InlineData(Scan.W, true, .2, false)]
    [InlineData(Scan.W, false, 4, false)]
    public void Who_has_driven_before_holds_a_pedal_and_his_parked_truck_sets_off(Scan pedal, bool hasDriven, double seconds, bool goes)
    {
        if (hasDriven) FirstMinutes.Skip();
        Hold(pedal, seconds);
        Assert.Equal((goes, goes, goes), (rig.Truck.Powertrain!.Engine.IsRunning, rig.Truck.Brakes.Handbrake == 0, rig.Truck.Speed > 1));
    }

    [Fact]
    public void Who_parks_with_his_foot_on_a_pedal_stays_parked()
    {
        FirstMinutes.Skip();
        rig.Truck.Powertrain!.Engine.Run();
        Tap(Scan.Space);
        Hands.Press(Scan.S);
        track.Run(1);
        Tap(Scan.Space);
        track.Run(3);
        Assert.Equal((1, true), (rig.Truck.Brakes.Handbrake, rig.Truck.Speed < .1f));
    }

    [Theory]
    [InlineData(Scan.W, 2.3f)]
    [InlineData(Scan.S, 3)]
    public void Who_lets_go_at_a_walk_stands_after_a_few_metres(Scan key, float speed)
    {
        rig.Truck.Powertrain!.Engine.Run();
        Tap(Scan.Space);
        Hands.Press(key);
        for (int i = 0; i < 1000 && rig.Truck.Speed < speed; i++) track.Step();
        Hands.Release(key);
        var from = rig.Position;
        track.Run(4);
        Assert.InRange(rig.Truck.Speed, 0, .1f);
        Assert.InRange(Vector3.Distance(from, rig.Position), 1, 5);
    }

    /// In town and in the country. He notices it, and still rolls a good way.
    [Theory, InlineData(10, null, 0), InlineData(10, "box", 30), InlineData(10, "box", 40), InlineData(20, "box", 30)]
    public void Whoever_takes_his_foot_off_is_slowed_down_by_his_engine(float speed, string? trailer, float tonnes)
    {
        const float seconds = 8, least = 2, most = 6; // m/s
        using var road = new Track(cells: 100);
        var rig = new Rig(road, trailer: trailer, tonnes: tonnes);
        road.Game.Add(new Driver()).Vehicle = rig.Truck;
        rig.Launch(speed * 3.6f);
        rig.Truck.Cruise!.IsActive = false;
        road.Run(seconds);
        Assert.InRange(speed - rig.Truck.Speed, least, most);
    }

    [Fact]
    public void A_gamepad_does_things_by_halves()
    {
        rig.Truck.Powertrain!.Engine.Run();
        Tap(Scan.Space);
        Hands.Press(Pad.RightTrigger, .4f);
        Hands.Press(Pad.StickLeft, .5f);
        track.Run(2);
        Assert.Equal(.4f, rig.Truck.Input.Throttle, .01f);
        Assert.Equal(-.5f * rig.Truck.Steering.Range(rig.Truck.Speed), rig.Truck.Steering.Angle, .5f);
        Hands.Release(Pad.RightTrigger);
        Hands.Release(Pad.StickLeft);
        track.Run(1);
        Assert.Equal((0, 0), (rig.Truck.Input.Throttle, rig.Truck.Steering.Angle));
    }
}
