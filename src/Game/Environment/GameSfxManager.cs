namespace Roadmirth.Game.Environment;

public enum SFXType { None, ButtonClick, MoneySpent, MoneyAdd, CargoDrop, LevelUp, Alert, JobComplete, Error, UI_Popup, repairVehicleSfx, Yawn }

/// Plays short sounds by their type. Silent until the sounds are there; Played tells what would be heard.
[Single(Second.StaysBeside, Stays = true)]
public sealed class GameSfxManager : Component
{
    public static GameSfxManager? Instance => GameHost.Single<GameSfxManager>();

    public Signal<SFXType> Played { get; } = new();
    public float SfxVolume { get; private set; } = .8f;

    public void SetSfxVolume(float volume) => SfxVolume = Math.Clamp(volume, 0, 1);

    public void PlaySFX(SFXType sfxType, float volume = 1)
    {
        if (sfxType != SFXType.None && volume > 0) Played.Send(sfxType);
    }
}
