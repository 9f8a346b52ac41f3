using Roadmirth.Game.Environment;

namespace Roadmirth.Tests;

public sealed class SkyTests : GameTest
{
    static readonly SkyControllerDataTemplate overcast = Content.Get<SkyControllerDataTemplate>("overcast")!;

    public static TheoryData<string> Profiles => [.. Content.All<SkyControllerDataTemplate>().Keys];

    [Theory]
    [InlineData(7, 6, 8, .5f)]
    [InlineData(23.5f, 22, 0, .75f)]
    [InlineData(24, 0, 2, 0)]
    public void Two_hours_are_mixed(float hour, int from, int to, float share)
    {
        var times = SkyControllerDataTemplate.Clear.Times();
        float Clouds(int at) => times[at / 2].cloudIntensity[0];
        Assert.Equal(float.Lerp(Clouds(from), Clouds(to), share), SkyTimeDataController.Mix(times, hour).cloudIntensity, .0001f);
    }

    [Fact]
    public void What_changes_within_two_hours_is_asked_at_the_same_place_of_both()
    {
        var shower = overcast with { Rain = [new(0, .8f, 0)] };
        Assert.Equal([0, .4f, .8f, .4f], new[] { 6, 6.5f, 7, 7.5f }.Select(hour => MathF.Round(SkyTimeDataController.Mix(shower.Times(), hour).rainIntensity, 3)));
        Assert.Contains("Fog", Assert.Single((shower with { Fog = [new(0, 1)] }).Faults()));
    }

    /// Watched minute by minute over a whole day: light never jumps on any side of a house, also where the moon takes over
    /// from the sun.
    [Theory, MemberData(nameof(Profiles))]
    public void Light_changes_softly(string profile)
    {
        var air = Game.Stage.Air;
        var sky = SkyController.AddTo(Game.Add(new Thing("Sky")), 0);
        sky.skyTimeDataController.SetSkyProfile(Content.Get<SkyControllerDataTemplate>(profile));
        Vector3[] sides = [Vector3.UnitY, Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];
        float[] Seen() =>
        [
            .. from colour in (Vector3[])[air.Sky, air.Ground, air.Zenith, air.Middle, air.Low, air.Horizon, air.Glow, .. from side in sides select air.Sun * Math.Max(0, Vector3.Dot(side, air.ToSun))]
               select (colour * air.Filter).Length() * air.Exposure,
            air.Dark, air.Stars, air.Haze * 1000, air.Mist * 1000, air.Clouds,
        ];
        sky.ForceRefresh();
        var before = Seen();
        for (int minute = 1; minute <= 1440; minute++)
        {
            sky.time = minute / 60f % 24;
            sky.ForceRefresh();
            var now = Seen();
            for (int i = 0; i < now.Length; i++) Assert.True(Math.Abs(before[i] - now[i]) < .1f, $"{i} jumps from {before[i]} to {now[i]} at {minute / 60}:{minute % 60:00}");
            Assert.True((air.Sky * air.Filter).Y > .015f, "nobody would see the road");
            before = now;
        }
    }

    /// Who looks out of a hall sees the mean of many pictures.
    [Fact]
    public void Clouds_drift_only_for_who_is_outside()
    {
        SkyController.AddTo(Game.Add(new Thing("Sky")), 22);
        float Drift()
        {
            float before = Game.Stage.Air.CloudDrift;
            Game.Run(seconds: 2);
            return Game.Stage.Air.CloudDrift - before;
        }
        Assert.NotEqual(0, Drift());
        var hall = Game.Add(new Thing("Hall", new Hall(20, 6, 20)));
        Assert.Equal(0, Drift());
        hall.Destroy();
        Assert.NotEqual(0, Drift());
    }

    [Fact]
    public void Weather_changes_before_the_players_eyes_without_a_jump()
    {
        var sky = SkyController.AddTo(Game.Add(new Thing("Sky")), 13);
        float Sun() => Game.Stage.Air.Sun.Y;
        float fine = Sun(), before = fine;
        sky.SetSkyProfile(overcast);
        for (int frame = 0; frame < 35 * 60; frame++)
        {
            Game.Frame(1 / 60d);
            Assert.InRange(before - Sun(), 0, .006f);
            before = Sun();
        }
        Assert.InRange(Sun(), 0, fine / 2);
    }

    [Fact]
    public void Who_sleeps_while_the_weather_changes_wakes_by_day()
    {
        const float minutes = 3 * 60;
        var sky = SkyController.AddTo(Game.Add(new Thing("Sky")), 23);
        sky.SetSkyProfile(overcast, minutes);
        sky.time = 8;
        Game.Run(1);
        float early = Game.Stage.Air.Sun.Y;
        Game.Run(minutes);
        Assert.True(early > Game.Stage.Air.Sun.Y, "it is light once he wakes, and then clouds come");
    }

    [Fact]
    public void The_sun_crosses_the_south_and_the_moon_follows_it()
    {
        var air = Game.Stage.Air;
        var sky = SkyController.AddTo(Game.Add(new Thing("Sky")), 0);
        Vector3 At(float hour) { sky.time = hour; sky.ForceRefresh(); return air.ToSun; }
        Assert.InRange(At(7).X, .8f, 1); // east
        Assert.InRange(At(12).Z, -.9f, -.5f);
        Assert.InRange(At(12).Y, .33f, .45f); // low enough for long shadows
        Assert.InRange(At(17).X, -1, -.8f);
        Assert.InRange(At(20).X, .5f, 1);
        Assert.InRange(At(0).Y, .5f, .7f); // the moon stands higher
        Assert.All([4.2f, 19.8f], hour => { At(hour); Assert.Equal(0, air.Sun.Length(), .1f); });
    }
}
