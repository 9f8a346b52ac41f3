namespace Roadmirth.Game.Environment;

/// What every scene needs to be heard.
public static class SceneSounds
{
    public static void AddTo(Scene scene)
    {
        scene.Add(new Thing("GameSfxManager", new SoundSource(), new GameSfxManager()));
        var preview = new SoundSource { IgnoresPause = true };
        scene.Add(new Thing("SoundManager", preview, new SoundManager { audioSource = preview }));
        scene.Add(new Thing("MusicPlayer", new MusicPlayer()));
    }

    /// What is in the air everywhere: wind, crickets by night. Rain is heard with the truck.
    public static List<EnvironmentGlobalAmbienceLayer> OutOfDoors() =>
    [
        new() { name = "Wind", loopClip = SoundClip.Get("sounds/wind"), volume = .16f },
        new()
        {
            name = "Crickets", category = EnvironmentSoundCategory.Insects, loopClip = SoundClip.Get("sounds/crickets"), volume = .22f,
            timeRule = EnvironmentTimeRule.CustomWindow, customStartHour = 20.5f, customEndHour = 3.5f, weatherRule = EnvironmentWeatherRule.NoRain,
        },
    ];
}
