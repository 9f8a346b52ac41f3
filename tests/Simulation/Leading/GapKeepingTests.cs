using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// From behind a truck hides who drives before it.
public sealed class GapKeepingTests : DriveTest
{
    /// Away from the yard, whose lane he would be led along.
    void DriveOnRoad(bool keeps) => DriveOnRoad(keeps ? DrivingHelp.Full : DrivingHelp.None);

    void DriveOnRoad(DrivingHelp help)
    {
        Drive();
        var (road, along) = RoadPilot.Place(Layout.Whole[0], LevelRoad());
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (road with { Y = Truck.Thing.WorldPosition.Y }, along);
        Game.Physics.Sync();
        Press(Scan.E, 3);
        Press(Scan.Space);
        Game.Find<Game.Drive.Driver>()!.Help = help;
    }

    /// The plain is as flat as the road there.
    static double LevelRoad()
    {
        const int apart = 40, length = 240; // metres
        for (int metres = 0; ; metres += apart)
            if (Enumerable.Range(0, length / apart + 1).Select(piece => RoadPilot.Place(Layout.Whole[0], metres + piece * apart)).ToArray() is var places
                && places.Max(static place => place.Item1.Y) - places.Min(static place => place.Item1.Y) < .5f && Vector3.Distance(places[0].Item1, places[^1].Item1) > length - 1) return metres;
    }

    /// With a foot on the throttle all the way.
    [Theory, InlineData(true), InlineData(false)]
    public void A_truck_stands_behind_a_car_that_stands_until_its_driver_insists(bool keeps)
    {
        DriveOnRoad(keeps);
        var car = CarAhead(53);
        Truck.Launch(12);
        Game.Input.Press(Scan.W);
        float left = Roll();
        Assert.True(keeps ? left is > 2 and < 7 && Truck.Speed < .1f : left < 1, $"{Truck.Speed:0.0} m/s, {left:0.0} m before it");
        if (!keeps) return;
        for (int i = 0; i < 2; i++)
        {
            Game.Input.Release(Scan.W);
            Game.Run(.1);
            Game.Input.Press(Scan.W);
            Game.Run(.1);
        }
        Assert.True(Roll() < 1);

        float Roll()
        {
            float least = float.MaxValue;
            for (int i = 0; i < 160 && least > .5f; i++)
            {
                Game.Run(.05);
                least = Math.Min(least, Truck.Thing.ToLocal(car.WorldPosition).Z - Truck.Bounds.Max.Z - 2.2f);
            }
            return least;
        }
    }

    /// With W held all the way. His keys are never still, so he counted as somebody who steers past, and ran into it.
    [Theory, InlineData(12, 60), InlineData(20, 110)]
    public void Who_really_steers_and_forgets_to_brake_is_stopped_behind_who_stands_in_his_way(float speed, float away)
    {
        DriveOnRoad(DrivingHelp.Steady);
        var car = CarAhead(away);
        Truck.Launch(speed);
        Game.Input.Press(Scan.W);
        for (int i = 0; i < 100; i++, Game.Run(.1))
        {
            bool isRight = Truck.Thing.ToLocal(car.WorldPosition).X > 0;
            Game.Input.Release(isRight ? Scan.A : Scan.D);
            Game.Input.Press(isRight ? Scan.D : Scan.A);
        }
        Assert.Equal((0, true), (Truck.Damage.Amount, Truck.Speed < .5f));
    }

    [Fact]
    public void Who_really_steers_past_somebody_is_hardly_slowed_down_for_him()
    {
        const float before = 30, its = 8, beside = 3, often = .1f; // metres, m/s, metres, seconds
        DriveOnRoad(DrivingHelp.Steady);
        var car = CarAhead(60);
        Truck.Launch(14);
        Game.Input.Press(Scan.W);
        float slowest = float.MaxValue;
        while (Truck.Thing.ToLocal(car.WorldPosition).Z is > 0 and var left && Truck.Clock.Now < 60)
        {
            if (left < before && car.ToLocal(Truck.Thing.WorldPosition).X > -beside) Game.Input.Press(Scan.A);
            else Game.Input.Release(Scan.A);
            car.Get<Body>()!.Velocity = car.Forward * its;
            Game.Run(often);
            car.WorldPosition += car.Forward * its * often;
            slowest = MathF.Min(slowest, Truck.Speed);
        }
        Assert.Equal(0, Truck.Damage.Amount);
        Assert.InRange(slowest, its + 2, 30);
    }

    /// Others stop sooner than a truck.
    [Theory, InlineData(14), InlineData(25)]
    public void A_truck_brakes_hard_for_who_suddenly_stands_before_it(float away)
    {
        DriveOnRoad(keeps: true);
        var car = CarAhead(away);
        Truck.Launch(8);
        Game.Input.Press(Scan.W);
        Game.Run(8);
        Assert.InRange(Truck.Thing.ToLocal(car.WorldPosition).Z - Truck.Bounds.Max.Z - 2.2f, 1, 8);
        Assert.InRange(Truck.Speed, 0, .1f);
    }

    /// On an open road he saw a queue when only full brakes could still stop him: too late with a heavy load, or in the rain.
    [Fact]
    public void At_full_speed_a_truck_slows_down_early_for_who_stands_there()
    {
        const float fast = 27; // m/s
        DriveOnRoad(keeps: true);
        CarAhead(170);
        Truck.Launch(fast);
        Game.Run(.1);
        Assert.InRange(GapKeeping.Pace(Truck, passes: false), fast * .7f, fast);
    }

    /// It comes towards him while it turns, as those on the other lane do.
    [Theory, InlineData(230, true), InlineData(180, false)]
    public void A_truck_brakes_for_who_turns_off_before_it_and_not_for_who_comes_by(float turned, bool brakes)
    {
        const float slow = 1.8f, fast = 16; // m/s
        DriveOnRoad(keeps: true);
        var car = CarAhead(40);
        car.WorldRotation *= Turns.Of(0, turned);
        Game.Physics.Sync();
        Truck.Launch(fast);
        Game.Run(.1);
        car.Get<Body>()!.Velocity = car.Forward * slow;
        Assert.Equal(brakes, GapKeeping.Pace(Truck, passes: false) < fast);
    }

    /// Behind a queue he only has to wait.
    [Theory, InlineData(true), InlineData(false)]
    public void Who_stands_nose_to_nose_with_somebody_reads_that_he_should_back_up(bool faces)
    {
        DriveOnRoad(keeps: true);
        var car = CarAhead(14);
        if (faces) car.WorldRotation *= Turns.Of(0, 180);
        Game.Physics.Sync();
        Game.Input.Press(Scan.W);
        Game.Run(15);
        Assert.Contains(Words.Of(faces ? "hint.car" : "hint.queue"), Texts(GameUiManager.Instance!.DriverScreen.Sign.Top!));
    }

    static IEnumerable<Words> Texts(Node part) => part is Text own ? [own.Words] : part.Children.SelectMany(Texts);
}
