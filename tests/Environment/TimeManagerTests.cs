using Roadmirth.Game.Environment;

namespace Roadmirth.Tests;

/// The clock as the drive has it: with sky, lamps and the player's record.
public sealed class TimeManagerTests : GameTest
{
    TimeManager Begin(float savedMinutes = 10, int day = 0)
    {
        FoundationObjects.AddTo(Game);
        (World.currentGameTime, World.currentDay) = (savedMinutes, day);
        var above = Game.Add(new Thing("Sky"));
        var clock = Game.Add(new TimeManager { defaultTimeMultiplier = 60, sky = SkyController.AddTo(above, 9), timeText = new("") });
        Game.Add(new Thing("Lamps", new OutdoorLightsManager(), new OutdoorLights()));
        return clock;
    }

    WorldData World => PlayerDataManager.Instance!.PlayerData.worldData;

    [Fact]
    public void A_new_player_begins_by_day_and_each_hour_is_saved()
    {
        var clock = Begin();
        Game.Run(1);
        Assert.Equal(("10:01 AM", 10f), (clock.timeText!.Words, World.currentGameTime));
        Game.Run(60);
        Assert.Equal(11 * 60, World.currentGameTime, 1);
    }

    [Fact]
    public void The_next_drive_and_the_garage_go_on_in_the_same_light()
    {
        var clock = Begin(savedMinutes: 3 * 1440 + 20 * 60 + 10, day: 3);
        Game.Run(30);
        clock.Thing.Destroy();
        Game.Run(.1);
        Assert.Equal(20 + 40 / 60f, TimeManager.SavedHour, .01f);
        var next = Game.Add(new TimeManager { defaultTimeMultiplier = 60 });
        Assert.Equal((3, 20, 40), (next.currentDay, next.CurrentTime.Hour, next.CurrentTime.Minute));
        Assert.True(next.IsNight);
    }

    [Theory]
    [InlineData(-700, 0)]
    [InlineData(float.MaxValue, null)]
    public void A_spoilt_record_still_has_a_sky(float minutes, int? hour)
    {
        var clock = Begin(minutes, day: -3);
        Game.Run(1);
        Assert.Empty(Game.Log.Errors);
        if (hour != null) Assert.Equal(hour, clock.CurrentTime.Hour);
    }

    [Fact]
    public void Lamps_go_on_while_the_evening_sun_still_shines_and_off_at_sunrise()
    {
        var clock = Begin(savedMinutes: 1440 + 17 * 60 + 58, day: 1);
        Game.Run(1);
        Assert.Equal(0, Game.Stage.Air.Lamps);
        Game.Run(40);
        var air = Game.Stage.Air;
        Assert.True(air.IsSunUp);
        Assert.Equal([1, 1, 1, 1], new[] { air.StreetLamps, air.WallLamps, air.Windows, air.Signs });
        clock.SetDebugHour(8);
        Game.Run(4);
        Assert.Equal((0f, 1), (Game.Stage.Air.Lamps, clock.currentDay));
    }

    [Fact]
    public void Testers_switch_the_lamps_at_noon_until_the_next_sunrise()
    {
        var clock = Begin(savedMinutes: 1440 + 12 * 60, day: 1);
        Game.Run(1);
        OutdoorLightsManager.Instance!.DebugToggleLights();
        Game.Run(12);
        Assert.Equal(1, Game.Stage.Air.Lamps);
        clock.SkipTime(19);
        Game.Run(20);
        Assert.Equal(0, Game.Stage.Air.Lamps);
    }

    [Fact]
    public void Rest_makes_the_clock_run_and_leaves_it_as_it_was()
    {
        var clock = Begin(savedMinutes: 20 * 60);
        int hours = 0;
        clock.OnHourChange.Listen(Game, () => hours++);
        clock.SkipTime(8);
        clock.SkipTime(8);
        Assert.True(clock.IsSkippingTime);
        Game.Run(10);
        Assert.False(clock.IsSkippingTime);
        Assert.Equal((60f, 1), (clock.timeSettings.timeMultiplier, clock.currentDay));
        Assert.InRange(clock.currentGameMinutes, 1440 + 4 * 60, 1440 + 4 * 60 + 10);
        Assert.InRange(hours, 8, 9);
    }

    [Fact]
    public void A_stopped_clock_ends_the_rest()
    {
        var clock = Begin();
        clock.SkipTime(8);
        clock.SetEnableTime(false);
        Game.Run(.1);
        Assert.Equal((false, 60f), (clock.IsSkippingTime, clock.timeSettings.timeMultiplier));
    }

    [Theory]
    [InlineData(17, 1440 + 17 * 60, 1)]
    [InlineData(10, 2 * 1440 + 10 * 60, 2)]
    public void A_job_that_begins_at_an_earlier_hour_begins_tomorrow(float hour, float minutes, int day)
    {
        var clock = Begin(savedMinutes: 1440 + 16 * 60 + 46, day: 1);
        Assert.Equal(day > 1, clock.GoOnTo(hour));
        Assert.Equal((minutes, day, hour), (clock.currentGameMinutes, clock.currentDay, (float)clock.CurrentTime.TimeOfDay.TotalHours));
    }

    [Theory]
    [InlineData(.5f, 0)]
    [InlineData(8.5f, 7.5f)]
    [InlineData(13, 12)]
    [InlineData(30, 23)]
    public void The_slider_counts_midnight_as_one(float slider, float hour)
    {
        var clock = Begin(savedMinutes: 2 * 1440 + 22 * 60, day: 2);
        clock.SetDebugHour(slider);
        Assert.Equal((2 * 1440 + hour * 60, 2, hour), (clock.currentGameMinutes, clock.currentDay, (float)clock.CurrentTime.TimeOfDay.TotalHours));
    }
}
