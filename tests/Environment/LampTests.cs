using Roadmirth.Game.Environment;

namespace Roadmirth.Tests;

public sealed class LampTests : GameTest
{
    Thing eye = null!;

    StreetLightActivator Lamp(float at)
    {
        var light = new Beam { IsPassed = true, Enabled = false };
        var lamp = new StreetLightActivator { streetLight = light };
        Game.Add(new Thing("Lamp", light, lamp) { Position = new(at, 0, 0) });
        return lamp;
    }

    [Fact]
    public void One_lamp_at_a_time_lights_who_passes()
    {
        Game.Add(eye = new Thing("Eye", new Camera()));
        var manager = Game.Add(new StreetLightManager());
        var (near, far) = (Lamp(20), Lamp(-39));
        manager.TurnOnLights();
        Game.Stage.Air.Lamps = 1;
        StreetLightActivator? At(float x)
        {
            eye.Position = new(x, 0, 0);
            Game.Run(1.5);
            Assert.Equal([near == manager.activeLight, far == manager.activeLight], new[] { near.streetLight!.Enabled, far.streetLight!.Enabled });
            return manager.activeLight;
        }
        Assert.Same(near, At(0));
        Assert.Same(near, At(65)); // kept until 50 metres
        Assert.Null(At(71));
        Assert.Same(far, At(-20));
        manager.TurnOffLights();
        Assert.False(far.streetLight!.Enabled);
    }

    /// Whoever sleeps from dusk to dawn passes both within seconds.
    [Fact]
    public void A_night_that_is_over_at_once_ends_without_lamps()
    {
        Game.Add(new OutdoorLights());
        var all = Game.Add(new OutdoorLightsManager());
        TakeWarnings();
        all.TurnOutdoorLightOn();
        Game.Run(1);
        all.TurnOutdoorLightOff();
        Game.Run(10);
        Assert.Equal((0f, 0f), (Game.Stage.Air.Lamps, Game.Stage.Air.Signs));
    }

    void TakeWarnings() => Game.Run(.1);

    [Theory]
    [InlineData(20, 0), InlineData(35, .5f), InlineData(40, .75f), InlineData(100, 1), InlineData(160, .5f), InlineData(200, 0)]
    public void A_pool_of_light_stands_in_for_its_lamp(float away, float alpha) =>
        Assert.Equal(alpha, new FakeLightDecal { fakeDecalRenderer = new(1, 1) }.Alpha(away), .001f);

    [Theory]
    [InlineData(18.5f, 0), InlineData(19, .5f), InlineData(19.5f, 1), InlineData(6, .5f), InlineData(12, 0), InlineData(1, 1)]
    public void Night_comes_softly(float hour, float night) => Assert.Equal(night, FakeLightGroup.At(hour), .001f);
}
