namespace Roadmirth.Game.Environment;

/// Lights the lamps of streets, houses and traffic at sunset, and puts them out at sunrise.
public sealed class Lamplighter : Component
{
    const float seconds = 3, sunrise = 6, sunset = 18;

    public required SkyController sky { get => field; init; }

    protected override void OnStart()
    {
        if (SkyController.Instance != sky) return; // the scene brought another one
        var clock = TimeManager.Instance;
        clock?.OnSunset.Listen(this, () => Turn(1));
        clock?.OnSunrise.Listen(this, () => Turn(0));
        bool isDay = clock != null ? !clock.IsNight : sky.time is > sunrise and < sunset;
        Game.Stage.Air.Lamps = isDay ? 0 : 1;
    }

    void Turn(float to)
    {
        float from = Game.Stage.Air.Lamps;
        Animate(seconds, t => Game.Stage.Air.Lamps = float.Lerp(from, to, t));
    }
}
