using Roadmirth.Game.Environment;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// The driver tires with the hours on the clock. He yawns, his eyes close for a moment, and only sleep or an ad helps.
[Single(Second.RemovesItself)]
public sealed partial class PlayerStatusManager : Component
{
    public const string RestAreaPanelUIKey = "RestAreaPanel", skipRestAlertKey = "PlayerSleepSkipAlert", AwakeAlertKey = "PlayerAwakeAlert";
    public const float skipAlertStays = 10;
    const float alertDelay = 3;

    public static PlayerStatusManager? Instance => GameHost.Single<PlayerStatusManager>();

    public float maxFatigue { get; init; } = 100;
    /// A game minute; forty minutes at the wheel are enough.
    public float fatigueIncreaseRate { get; init; } = .075f;
    public float startupFatigueWarningDelay { get; init; } = 20;
    public float fatigueThreshold { get; init; } = 75;
    public float tiredThreshold { get; init; } = 80;
    /// From here on he knows, while there is time to look for a bed: some minutes before his eyes close.
    public float foretoldThreshold { get; init; } = 65;
    public float fatigueEffectCooldown { get; init; } = 60;
    public float maxFatigueEffectCooldown { get; init; } = 20;
    public VehicleHandler? vehicleHandler { get => field.IfAlive; init; }

    readonly RewardedOffer skipSleep = new("SkipSleepFatigueReset", nameof(PlayerStatusManager), "skip sleep");
    bool fatigueWarningTriggered, isForetold;
    float fatigueEffectTimer, startupDelay, lastObservedGameMinutes = -1;

    public RestPanel Panel { get; } = new();
    public float CurrentFatigue { get; private set; }
    public bool IsTired => CurrentFatigue >= tiredThreshold;
    /// He looks for a bed.
    public bool IsSoonTired => CurrentFatigue >= foretoldThreshold;
    public Signal OnFatigueWarning { get; } = new();

    static TimeManager? Time => TimeManager.Instance;
    static WorldData? Saved => PlayerDataManager.Instance?.PlayerData?.worldData;

    protected override void OnStart()
    {
        SetFatigue(Saved?.playerFatigue ?? CurrentFatigue);
        ObserveClock();
        Time?.Jumped.Listen(this, ObserveClock); // a job that begins at another hour tires nobody
        startupDelay = CurrentFatigue >= fatigueThreshold ? startupFatigueWarningDelay : 0;
        SetRestHours(defaultRestTime);
    }

    protected override void OnUpdate()
    {
        startupDelay = CurrentFatigue < fatigueThreshold ? 0 : Math.Max(0, startupDelay - Clock.Delta);
        if (!IsResting)
        {
            Tire();
            WarnWhenTired();
        }
        if (!fatigueWarningTriggered) return;
        fatigueEffectTimer += Clock.Delta;
        if (fatigueEffectTimer >= (CurrentFatigue >= maxFatigue ? maxFatigueEffectCooldown : fatigueEffectCooldown)) ForgetWarning();
    }

    void Tire()
    {
        if (Time is not { } clock) return;
        float now = clock.currentGameMinutes, passed = now - lastObservedGameMinutes;
        bool isFirst = lastObservedGameMinutes < 0;
        lastObservedGameMinutes = now;
        if (!isFirst && passed > 0) SetFatigue(CurrentFatigue + passed * fatigueIncreaseRate);
    }

    void WarnWhenTired()
    {
        if (CurrentFatigue < fatigueThreshold) { ForgetWarning(); Foretell(); return; }
        if (fatigueWarningTriggered || startupDelay > 0 || vehicleHandler is { vc.Powertrain.Transmission.Direction: < 0 }) return; // who backs up has to see where
        (fatigueWarningTriggered, fatigueEffectTimer) = (true, 0);
        OnFatigueWarning.Send();
        EffectManager.Instance?.FadeScreenEffect(1, .8f, "zzz...");
        GameSfxManager.Instance?.PlaySFX(SFXType.Yawn, 1);
        OfferToSkip();
    }

    void Foretell()
    {
        if (IsSoonTired && !isForetold) TellTired();
        isForetold = IsSoonTired;
    }

    static void TellTired() => GameUiManager.Instance?.ShowAlert(skipRestAlertKey, skipAlertStays, skipAlertStays, AlertPriority.High);

    async Routine OfferToSkip()
    {
        await Seconds(alertDelay);
        if (!IsResting && CurrentFatigue >= fatigueThreshold) TellTired();
    }

    void ForgetWarning() => (fatigueWarningTriggered, fatigueEffectTimer) = (false, 0);
    void ObserveClock() => lastObservedGameMinutes = Time?.currentGameMinutes ?? -1;

    /// In the record at once; whoever writes that writes it, too.
    [Command("driver.fatigue", "Sets how tired the driver is, from 0 to 100", Example = "80")]
    public void SetFatigue(float fatigue)
    {
        CurrentFatigue = float.IsFinite(fatigue) ? Math.Clamp(fatigue, 0, maxFatigue) : 0;
        Saved?.playerFatigue = CurrentFatigue;
    }

    // ---- Awake at once ----

    public void SkipSleep()
    {
        if (IsResting) return;
        SetFatigue(0);
        ForgetWarning();
        PlayerDataManager.Instance?.SaveDataImmediate();
        ObserveClock();
        GameUiManager.Instance?.CloseAlert(skipRestAlertKey);
        GameUiManager.Instance?.CloseUI(RestAreaPanelUIKey);
    }

    public void TryWatchAdAndSkipSleep()
    {
        if (IsResting) return;
        if (CurrentFatigue <= 0) SkipSleep();
        else skipSleep.Show(ResetFatigueFromRewardedAd);
    }

    public void ResetFatigueFromRewardedAd()
    {
        SkipSleep();
        PlayerDataManager.Instance?.OnRewardedAdWatched();
    }
}
