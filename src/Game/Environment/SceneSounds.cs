namespace Roadmirth.Game.Environment;

/// What every scene needs to be heard.
public static class SceneSounds
{
    public static void AddTo(Scene scene)
    {
        scene.Add(new Thing("GameSfxManager", new SoundSource(), new GameSfxManager()));
        var preview = new SoundSource { IgnoresPause = true };
        scene.Add(new Thing("SoundManager", preview, new SoundManager { audioSource = preview }));
    }
}
