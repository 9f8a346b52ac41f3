/*
 * Drives the weather manager through simulated time and reads the result from the stage's air:
 * clouds, rain, wet roads, puddles and flashes. Begin fills the save, builds clock, sky, camera
 * and weather, and runs the first frames; a test then asks for weather or moves the clock and lets
 * the game run. The clock is sped up 60 times, so a second of running is a minute of the day. The
 * last two tests need no scene of their own and check the curves of flashes and rain sounds.
 */
using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// The weather of a drive, without a truck.
public sealed class WeatherTests : GameTest
{
    /// <summary>
    /// Set by Begin, which has to run before a test touches it.
    /// </summary>
    TimeManager clock = null!;

    Atmosphere Air => Game.Stage.Air;
    WeatherManager Weather => WeatherManager.Instance!;
    static WorldData World => PlayerDataManager.Instance!.PlayerData.worldData;

    void Begin(WeatherType saved = WeatherType.Sunny, float hour = 12, bool isLoading = false, int lasted = 0)
    {
        // The save is filled before the clock and the weather are added, so that they start from
        // it. The time is in minutes with a whole day in front: 23.8 becomes 1440 + 1428 = 2868.
        FoundationObjects.AddTo(Game);
        (World.currentGameTime, World.currentWeather, World.weatherHours) = (1440 + hour * 60, saved, lasted);
        clock = Game.Add(new TimeManager { defaultTimeMultiplier = 60, sky = SkyController.AddTo(Game.Add(new Thing("Sky")), hour) });
        Game.Add(new Thing("Eye", new Camera()));
        Game.Add(WeatherObjects.New(null));
        // Loading covers only the first .1 seconds. Tests that pass true expect the saved weather
        // in full strength at once; the others see it build up.
        Game.Stage.IsLoading = isLoading;
        Game.Run(.1);
        Game.Stage.IsLoading = false;
    }

    [Fact]
    public void A_storm_is_back_at_once_with_wet_roads_and_goes_on()
    {
        Begin(WeatherType.Thunderstorm, isLoading: true);
        Assert.Equal(WeatherType.Thunderstorm, Weather.currentWeather);
        Assert.True(Air is { Rain: > .8f, Wet: 1, Sheen: 1, Puddles: 1 });
        RunUntil(() => Air.Flash > 1);
        Assert.InRange(Vector3.Distance(default, Air.FlashAt), 150, 420);
    }

    [Fact]
    public void No_drop_falls_before_clouds_have_come()
    {
        Begin();
        Weather.ApplyScriptedWeather(WeatherType.Thunderstorm);
        // Stops at the first frame with rain, so the clouds are measured when the drops begin and
        // not when the storm is complete.
        RunUntil(() => Air.Rain > 0);
        Assert.InRange(Air.Clouds, .5f, .9f);
    }

    [Fact]
    public void A_sky_that_developers_asked_for_outlasts_midnight()
    {
        SkyControllerDataTemplate.Wish = Content.Get<SkyControllerDataTemplate>("storm");
        Begin(hour: 23.8f);
        // 23.8 is 12 minutes before midnight, so the day changes after about 12 of these 30
        // seconds.
        Game.Run(30);
        Assert.Equal((WeatherType.Thunderstorm, 1), (Weather.currentWeather, clock.currentDay));
    }

    /// Also for who drives for a few minutes only, again and again.
    [Theory, InlineData(0), InlineData(2)]
    public void Rain_gives_way_to_clouds_and_they_to_the_sun(int before)
    {
        Begin(WeatherType.Thunderstorm, hour: 10, lasted: before);
        List<WeatherType> seen = [];
        for (int hour = 11; hour <= 19; hour++)
        {
            // A short run after each hour lets the manager notice it; one leap to the evening
            // would hide the steps between.
            clock.SetDebugHour(hour + 1); // which counts from midnight as 1
            Game.Run(.1);
            seen.Add(Weather.currentWeather);
        }
        // Hours that the save already counted shorten the storm. With 0 before, 11 and 12 are
        // stormy, 13 to 16 cloudy and 17 to 19 sunny; with 2 before, the clouds are there at 11
        // and the sun at 15.
        Assert.Equal([.. Enumerable.Repeat(WeatherType.Thunderstorm, 2 - before), .. Enumerable.Repeat(WeatherType.Cloudy, 4), .. Enumerable.Repeat(WeatherType.Sunny, 3 + before)], seen);
    }

    [Fact]
    public void A_storm_clears_over_minutes()
    {
        // Three minutes before 11 with two stormy hours behind it, so the change to clouds falls
        // about three seconds into the run.
        Begin(WeatherType.Thunderstorm, hour: 10.95f, isLoading: true, lasted: 2);
        float dark = Air.Clouds;
        Game.Run(20);
        Assert.Equal(WeatherType.Cloudy, Weather.currentWeather);
        // The named weather has changed already, but the sky lags behind it and is still nearly as
        // dark as in the storm.
        Assert.Equal(dark, Air.Clouds, .05f);
        // This ends at about 13:37, inside the four cloudy hours, so the sky must clear without
        // the sun being named.
        Game.Run(140);
        Assert.InRange(Air.Clouds, 0, dark - .2f);
    }

    [Fact]
    public void Roads_turn_wet_in_seconds_and_dry_in_minutes_and_puddles_last()
    {
        Begin();
        Weather.ApplyScriptedWeather(WeatherType.Thunderstorm);
        Game.Run(30);
        Assert.Equal((1f, 1f), (Air.Wet, Air.Sheen));
        Weather.ApplyScriptedWeather(WeatherType.Cloudy);
        // Long enough for the rain to end, too short for the sheen to fade: the two follow the
        // weather at different speeds.
        Game.Run(3);
        Assert.Equal(0, Air.Rain);
        Assert.InRange(Air.Sheen, .9f, 1);
        Game.Run(95);
        Assert.Equal(0, Air.Sheen);
        Assert.InRange(Air.Puddles, .3f, .9f);
        // The air belongs to the stage and outlives the weather object, so its removal has to take
        // the water along.
        Weather.Thing.Destroy();
        Game.Run(.1);
        Assert.Equal((0f, 0f), (Air.Puddles, Air.Damp)); // the garage is dry
    }

    [Fact]
    public void Developers_keep_roads_wet_in_the_sun()
    {
        Begin();
        var roads = Game.Find<WeatherRoadWetnessController>()!;
        roads.DebugForceWetRoads();
        Weather.ApplyScriptedWeather(WeatherType.Sunny);
        Game.Run(10);
        Assert.Equal(1, Air.Wet);
        Assert.StartsWith("Override=ForceWet | RoadsAreWet=True | WeatherManager=True | Weather=Sunny | RainIntensity=0 | ManagerValues=M:1 R:1 P:1 | Threshold=0.01", roads.GetDebugWetnessStatus());
        roads.DebugReturnRoadsToWeather();
        // After the override is lifted the roads dry at their usual slow pace, hence the long run.
        Game.Run(100);
        Assert.Equal(0, Air.Wet);
    }

    [Fact]
    public void A_new_day_brings_new_weather_but_not_to_a_job()
    {
        Begin(hour: 23.9f);
        // With fog as the only choice, any new draw shows itself, since the drive began in the
        // sun.
        WeatherProfileDatabase.Instance!.defaultProfile = new([new(WeatherType.Foggy)], []);
        var jobs = Game.Add(new JobRuntimeHandler());
        jobs.SaveActiveJob(new() { jobType = ActiveJobType.QuickJob, estimatedMinutes = 9, trailerSkinId = "plain" });
        jobs.LoadActiveJob();
        // Midnight comes six seconds into this run, yet the sun has to stay because a job is
        // active.
        Game.Run(20);
        Assert.Equal(WeatherType.Sunny, Weather.currentWeather);
        jobs.ClearActiveJob();
        clock.SkipTime(24);
        Game.Run(30);
        Assert.Equal((WeatherType.Foggy, WeatherType.Foggy), (Weather.currentWeather, World.currentWeather));
    }

    /// More flashes than three within a second harm some people.
    [Fact]
    public void From_the_fourth_flash_on_the_sky_hardly_brightens()
    {
        // Tau / 25 is a period of about a quarter of a second, so the eight windows span two
        // seconds. The highest of 50 samples in each stands for its flash; index 3 is the fourth.
        var peaks = Enumerable.Range(0, 8).Select(flash => Enumerable.Range(0, 50).Max(i => WeatherManager.FlashAfter((flash + i / 50f) * MathF.Tau / 25))).ToArray();
        Assert.InRange(peaks[0], .75f, 1);
        Assert.All(peaks[3..], peak => Assert.InRange(peak, 0, .02f));
    }

    /// <summary>
    /// The heavy values fit a straight rise from .4 to 1: (.5 - .4) / .6 = 1/6 and (.7 - .4) / .6 =
    /// .5. The comparer allows .001 for both differences together.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0), InlineData(.5f, 1, 1 / 6f), InlineData(.7f, 1, .5f), InlineData(1, 0, 1)]
    public void Light_rain_gives_way_to_heavy(float rain, float light, float heavy) =>
        Assert.Equal((light, heavy), (MathF.Round(RainSounds.Light(rain), 4), RainSounds.Heavy(rain)), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < .001f);
}
