using Roadmirth.Game.Environment;

namespace Roadmirth.Tests;

public sealed class TimeServiceTests : GameTest
{
    readonly TimeSettings settings = new() { timeMultiplier = 60 };
    readonly List<string> heard = [];
    readonly TimeService time;

    public TimeServiceTests()
    {
        time = new(settings, new(2026, 1, 1));
        time.OnSunrise.Listen(Game, () => heard.Add("sunrise"));
        time.OnSunset.Listen(Game, () => heard.Add("sunset"));
        time.OnHourChange.Listen(Game, () => heard.Add($"{time.CurrentTime:HH}"));
    }

    [Theory]
    [InlineData(6, 0, false)]
    [InlineData(6, 1, true)]
    [InlineData(18, 0, false)]
    [InlineData(17, 3599, true)]
    public void Day_lies_strictly_between_sunrise_and_sunset(int hour, int second, bool isDay)
    {
        time.SetTotalMinutes(hour * 60);
        time.UpdateTime(second / 60f);
        Assert.Equal(isDay, time.IsDayTimeNow);
    }

    [Fact]
    public void A_loaded_evening_is_announced_with_the_first_step_not_before()
    {
        time.SetTotalMinutes(20 * 60 + 30);
        Assert.Empty(heard);
        time.UpdateTime(0);
        Assert.Equal(["sunset", "20"], heard);
    }

    [Fact]
    public void Past_midnight_a_new_day_counts_and_the_minutes_go_on()
    {
        time.SetTotalMinutes(2 * 1440 + 23 * 60 + 50);
        time.SetDay(2);
        time.UpdateTime(0);
        heard.Clear();
        time.UpdateTime(50);
        Assert.Equal(["00"], heard);
        Assert.Equal((3, 3 * 1440 + 40), (time.GetDay(), time.GetTotalMinutes()));
    }

    [Fact]
    public void Setting_an_earlier_hour_stays_within_the_day()
    {
        time.SetTotalMinutes(1440 + 22 * 60);
        time.SetDay(1);
        time.SetTime(6, 30);
        Assert.Equal((1, 1440 + 6.5 * 60), (time.GetDay(), time.GetTotalMinutes()));
    }

    /// Single precision would lose whole frames after some months of game time, and with them hours and days.
    [Fact]
    public void In_an_old_save_each_day_has_its_hours_one_sunrise_and_one_sunset()
    {
        const int first = 30_000, days = 100;
        time.SetTotalMinutes(1440d * first + 12 * 60);
        time.SetDay(first);
        for (int frame = 0; frame < days * 1440 * 10; frame++) time.UpdateTime(.1f);
        Assert.Equal(first + days, time.GetDay());
        Assert.Equal((days, days, days * 24), (heard.Count(each => each == "sunrise"), heard.Count(each => each == "sunset"), heard.Count(each => each.Length == 2)));
        Assert.Equal(1440d * (first + days) + 12 * 60, time.GetTotalMinutes(), .1);
    }
}
