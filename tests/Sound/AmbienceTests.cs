using Roadmirth.Game.Environment;
using Rules = Roadmirth.Game.Environment.EnvironmentAmbienceRules;

namespace Roadmirth.Tests;

public class AmbienceTests : GameTest
{
    static readonly SoundClip hum = new("hum", new float[Wave.Rate]), caw = new("caw", new float[Wave.Rate / 2]);
    readonly Thing player = new("Player");

    public AmbienceTests() => Game.Add(player);

    EnvironmentAmbienceManager Begin(params EnvironmentGlobalAmbienceLayer[] layers) =>
        Game.Add(new EnvironmentAmbienceManager { globalLayers = layers, listenerOverride = player });

    EnvironmentAmbienceZone Zone(EnvironmentAmbienceZone zone, float x = 0)
    {
        Game.Add(new Thing("Zone", zone) { Position = new(x, 0, 0) });
        return zone;
    }

    static float Heard(EnvironmentAmbienceZone zone) => zone.Thing.Child("EnvironmentAmbience_Loop")?.Get<SoundSource>() is { IsPlaying: true } source ? source.Volume : 0;

    [Theory]
    [InlineData(22, 4, 23, true), InlineData(22, 4, 3, true), InlineData(22, 4, 12, false), InlineData(6, 6, 1, true), InlineData(0, 24, 13, true)]
    [InlineData(30, 12, 7, true), InlineData(30, 12, 5, false), InlineData(6, 18, 18, false), InlineData(6, 18, 6, true)]
    public void Hours_may_cross_midnight(float start, float end, float now, bool isWithin) => Assert.Equal(isWithin, Rules.IsWithinHourWindow(now, start, end));

    [Theory]
    [InlineData(EnvironmentWeatherRule.SunnyOnly, WeatherType.Cloudy, false), InlineData(EnvironmentWeatherRule.RainOnly, WeatherType.Thunderstorm, true)]
    [InlineData(EnvironmentWeatherRule.NoRain, WeatherType.Rainy, false), InlineData(EnvironmentWeatherRule.ThunderstormOnly, WeatherType.Rainy, false)]
    public void Some_sounds_need_their_weather(EnvironmentWeatherRule rule, WeatherType weather, bool matches) => Assert.Equal(matches, Rules.MatchesWeather(rule, weather));

    [Fact]
    public void Heavier_sounds_are_picked_more_often()
    {
        EnvironmentWeightedAudioClip[] clips = [new(null, 99), new(hum, 3), new(caw, 1), new(caw, -2)];
        Assert.Equal(.75, Enumerable.Range(0, 2000).Count(_ => Rules.GetWeightedClip(clips, Game.Random)!.clip == hum) / 2000.0, .05);
        Assert.Null(Rules.GetWeightedClip([new(hum, 0), new(null)], Game.Random));
    }

    [Fact]
    public void A_place_fades_towards_its_edge()
    {
        Begin();
        var zone = Zone(new() { loopClips = [new(hum)] });
        foreach (var (metres, volume) in new[] { (60, 1f), (70, .5f), (80, 0f), (200, 0f), (10, 1f) })
        {
            player.Position = new(0, 0, metres);
            Game.Run(2);
            Assert.Equal(volume, Heard(zone), .01f);
        }
        zone.Thing.Active = false;
        Assert.Equal(0, Heard(zone));
    }

    [Fact]
    public void Only_the_best_few_sound()
    {
        Begin();
        var zones = Enumerable.Range(1, 5).Select(i => Zone(new() { loopClips = [new(hum)], priority = i == 5 ? 1 : 0 }, i * 10)).ToArray();
        Game.Run(2);
        Assert.Equal([true, true, false, false, true], zones.Select(zone => Heard(zone) > 0));
        EnvironmentAmbienceManager.Instance!.ClearSceneReferences();
        player.Position = new(500, 0, 0);
        Game.Run(2);
        Assert.All(zones, zone => Assert.Equal(0, Heard(zone)));
    }

    [Fact]
    public void What_rests_between_two_times_begins_at_once()
    {
        Begin();
        var zone = Zone(new() { loopClips = [new(hum)], loopIntervalDelayRange = new(5, 10), oneShotClips = [new(caw)], oneShotIntervalRange = new(2, 3) });
        Game.Run(.8);
        Assert.True(Heard(zone) > 0 && !zone.IsOneShotPlaying);
        Game.Run(1.5);
        Assert.Equal(0, Heard(zone));
        Assert.InRange(RunUntil(() => zone.IsOneShotPlaying), 0, 3);
        Assert.InRange(RunUntil(() => Heard(zone) > 0), 1, 10);
    }

    [Fact]
    public void Rain_comes_and_goes_softly()
    {
        var weather = Game.Add(new WeatherManager());
        var rain = new EnvironmentGlobalAmbienceLayer { loopClip = hum, weatherRule = EnvironmentWeatherRule.RainOnly };
        Begin(rain);
        Game.Run(1);
        Assert.False(rain.Source!.IsPlaying);
        weather.ApplyScriptedWeather(WeatherType.Rainy);
        Game.Run(.25);
        Assert.Equal(.175f, rain.Source.Volume, .02f);
        Game.Run(.4);
        Assert.Equal(.35f, rain.Source.Volume);
        weather.ApplyScriptedWeather(WeatherType.Sunny);
        Game.Run(1);
        Assert.False(rain.Source.IsPlaying);
    }
}
