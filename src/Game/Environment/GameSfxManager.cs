namespace Roadmirth.Game.Environment;

public enum SFXType { None, ButtonClick, MoneySpent, MoneyAdd, CargoDrop, LevelUp, Alert, JobComplete, Error, UI_Popup, repairVehicleSfx, Yawn }

/// Plays the short sounds of the game. Silent until there are some.
[Single(Second.RemovesItself, Stays = true)]
public sealed class GameSfxManager : Component
{
    public static GameSfxManager? Instance => GameHost.Single<GameSfxManager>();
    public float SfxVolume { get; private set; } = .8f;

    public void SetSfxVolume(float volume) => SfxVolume = Math.Clamp(volume, 0, 1);
    public void PlaySFX(SFXType sfxType, float volume = 1) { }
}
