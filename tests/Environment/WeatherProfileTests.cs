/*
 * Checks the draw of weather from weighted profiles: the share of wet starts, the scaling of rain
 * by a wished multiplier, the hour picked inside a window, and which weights count. Where the
 * outcome is left to chance, the tests draw many times and accept a range. RainChanceMultiplier
 * and the profile database are static, so a test sets what it relies on before it draws.
 */
using Roadmirth.Game.Environment;

namespace Roadmirth.Tests;

public sealed class WeatherProfileTests : GameTest
{
    public WeatherProfileTests() => FoundationObjects.AddTo(Game);

    [Theory]
    [InlineData(1, .20, .29)]
    [InlineData(3, .44, .55)]
    public void So_many_jobs_begin_in_the_rain(float chance, double least, double most)
    {
        WeatherProfileResolver.RainChanceMultiplier = chance;
        var profile = WeatherProfileDatabase.Instance!.GetDefaultProfile();
        // If the draws are independent, the share over 2000 of them wavers by about .01, so bands
        // of .09 and .11 leave room for luck and still tell the two multipliers apart.
        int wet = Enumerable.Range(0, 2000).Count(_ => WeatherProfileResolver.Resolve(profile) is { useStartWeather: true, startWeather: WeatherType.Rainy or WeatherType.Thunderstorm });
        Assert.InRange(wet / 2000d, least, most);
    }

    [Theory]
    [InlineData(.5f, 1), InlineData(2.5f, 2.5f), InlineData(7, 3)]
    public void It_rains_up_to_three_times_as_often(float wish, float chance)
    {
        WeatherProfileResolver.RainChanceMultiplier = wish;
        // A wish of .5 counts as 1 and 7 counts as 3, which gives .2 and .6; 2.5 lies between the
        // bounds and gives .5.
        Assert.Equal(.2f * chance, WeatherProfileResolver.Weight(new(WeatherType.Rainy, .2f)), .0001f);
        Assert.Equal(.2f, WeatherProfileResolver.Weight(new(WeatherType.Foggy, .2f)), .0001f);
    }

    [Theory]
    [InlineData(8, 10, 8, 10), InlineData(9, 9, 9, 9), InlineData(33, 35, 9, 11), InlineData(22, 2, 22, 26)]
    public void Hours_lie_in_their_window(float from, float to, float least, float most)
    {
        for (int i = 0; i < 100; i++)
        {
            float hour = WeatherProfileResolver.PickHourInWindow(from, to);
            Assert.InRange(hour, 0, 24);
            // A window may cross midnight. From 22 to 2 the hour 1 is a right answer: it is below
            // 22, so 25 is compared with 22 to 26.
            Assert.InRange(hour < least ? hour + 24 : hour, least, most);
        }
    }

    [Fact]
    public void Only_what_has_a_weight_is_drawn()
    {
        // Only the fog has a weight above zero, so even .01 has to win each draw; the negative
        // weight must not reduce the total or be picked.
        Assert.True(WeatherProfileResolver.TryPickWeather([new(WeatherType.Sunny, -1), new(WeatherType.Foggy, .01f), new(WeatherType.Rainy, 0)], out var weather));
        Assert.Equal(WeatherType.Foggy, weather);
        Assert.False(WeatherProfileResolver.TryPickWeather([new(WeatherType.Foggy, 0)], out _));
        WeatherProfileDatabase.Instance!.useWeatherProfiles = false;
        Assert.Equal(new(false, WeatherType.Sunny, false, 12), WeatherProfileResolver.Resolve(WeatherProfileDatabase.Instance.GetDefaultProfile()));
    }
}
