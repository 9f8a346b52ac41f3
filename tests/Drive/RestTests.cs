/*
 * Tests how fatigue builds at the wheel and how sleep takes it away, both through the running
 * game. One test sets fatigue just under its limits and lets game time carry it over; the other
 * lays a rest area on the truck and sleeps there for two hours. Fatigue is set first and time run
 * after, as the alerts and the effect are looked at only once the game has gone on.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Who drives on and on falls asleep.
public sealed class RestTests : DriveTest
{
    PlayerStatusManager Driver => PlayerStatusManager.Instance!;
    TimeManager Time => TimeManager.Instance!;
    /// <summary>
    /// First throws on a key that no alert has, so a wrong key fails the test instead of reading as
    /// closed.
    /// </summary>
    bool IsOpen(string alert) => GameUiManager.Instance!.Alerts.First(one => one.Key == alert).Panel!.IsOpen;

    [Fact]
    public void Forty_minutes_at_the_wheel_make_him_yawn()
    {
        Drive();
        Driver.SetFatigue(70);
        Game.Run(.5);
        Assert.True(IsOpen(PlayerStatusManager.skipRestAlertKey)); // he hears of it before his eyes close
        // Half a point is left to 75: five seconds must not cover it, and the effect must show by
        // 75.2.
        Driver.SetFatigue(74.5f);
        Game.Run(5);
        Assert.False(EffectManager.Instance!.IsShowing);
        RunUntil(() => EffectManager.Instance!.IsShowing);
        Assert.InRange(Driver.CurrentFatigue, 75, 75.2f);
        Game.Run(3.5);
        Assert.True(IsOpen(PlayerStatusManager.skipRestAlertKey));
        WatchAd(Scan.F);
        Assert.InRange(Driver.CurrentFatigue, 0, .1f);
        Time.GoOnTo(9);
        Game.Run(1);
        Assert.InRange(Driver.CurrentFatigue, 0, .2f); // a job that begins later tires nobody
    }

    [Fact]
    public void He_sleeps_in_a_truck_that_stays_where_it_is()
    {
        Drive();
        Driver.SetFatigue(100);
        Game.Add(new Thing("Lane", new RestArea { title = "Ridge View" }, new Box(8, 5, 20) { IsTrigger = true })).WorldPosition = Truck.Thing.WorldPosition;
        Truck.Powertrain!.Engine.Run();
        Game.Run(1);
        Assert.True(Driver.Panel.IsOpen);
        // Four steps down end at two hours, on which the numbers below rest: 120 minutes on the
        // clock, and fatigue from 100 to 50.
        for (int i = 0; i < 4; i++) Press(Scan.Minus);
        Assert.Equal(2, Driver.CurrentRestHours);
        double before = Time.service.GetTotalMinutes();
        var place = Truck.Thing.WorldPosition;
        Press(Scan.F);
        Assert.True(Driver.IsResting);
        Truck.Brakes.Handbrake = 1;
        // Both keys stay down until he wakes, yet neither may move the truck or let the handbrake
        // off.
        Game.Input.Press(Scan.Space);
        Game.Input.Press(Scan.W);
        RunUntil(() => !Driver.IsResting);
        Game.Input.Release(Scan.W);
        Game.Input.Release(Scan.Space);
        Assert.InRange(Time.service.GetTotalMinutes() - before, 120, 130);
        Assert.Equal(50, Driver.CurrentFatigue, .5);
        Assert.True(Vector3.Distance(place, Truck.Thing.WorldPosition) < .5f);
        Assert.Equal((false, 1f), (Truck.Powertrain.Engine.IsRunning, Truck.Brakes.Handbrake));
        Assert.True(IsOpen(PlayerStatusManager.AwakeAlertKey));
        Truck.Powertrain.Engine.Run();
        Game.Run(.5);
        Assert.False(IsOpen(PlayerStatusManager.AwakeAlertKey)); // nobody needs to tell him any more how to start it
        NextDay();
        Game.Run(1);
        Assert.Equal(50, Driver.CurrentFatigue, 1);
    }
}
