using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Some hours of sleep: the clock runs, the truck stands, and he wakes rested.
public sealed partial class PlayerStatusManager
{
    const float coverStaysLonger = 4, awakeAlertStays = 8; // seconds

    /// An hour of sleep takes so much away.
    public float fatigueDecreaseRate { get; init; } = 25;
    public int defaultRestTime { get; init; } = 5;
    public int minRestTime { get; init; } = 2;
    public int maxRestTime { get; init; } = 10;

    public bool IsResting { get; private set; }
    public int CurrentRestHours { get; private set; }
    /// True: whoever answers plays something first, and calls `RestNow` himself.
    public Func<bool>? BeforeRest { get; set; }

    protected override void OnCreated()
    {
        Game.Input[Controls.CruiseSlower].Pressed.Listen(this, () => { if (Panel.IsOpen) DecreaseRestHour(); });
        Game.Input[Controls.CruiseFaster].Pressed.Listen(this, () => { if (Panel.IsOpen) IncreaseRestHour(); });
    }

    public void SetRestHours(int hours) => CurrentRestHours = Math.Clamp(hours, minRestTime, maxRestTime);
    public void IncreaseRestHour() => Choose(CurrentRestHours + 1);
    public void DecreaseRestHour() => Choose(CurrentRestHours - 1);

    bool hasChosen;

    void Choose(int hours)
    {
        hasChosen = true;
        SetRestHours(hours);
    }

    /// Unless he has chosen for himself since he last slept.
    public void SuggestRestHours(int hours) { if (!hasChosen) SetRestHours(hours); }

    public void Rest()
    {
        if (!IsResting && BeforeRest?.Invoke() != true) RestNow();
    }

    public void RestNow()
    {
        if (!IsResting) Sleep();
    }

    async Routine Sleep()
    {
        if (Time is not { } clock) { Game.Log.Warn("[PlayerStatusManager] Cannot rest because TimeManager is missing."); return; }
        if (clock.IsSkippingTime) { Game.Log.Warn("[PlayerStatusManager] Cannot rest because time is already skipping."); return; }
        try
        {
            IsResting = true;
            GameUiManager.Instance?.CloseUI(RestAreaPanelUIKey);
            GameUiManager.Instance?.CloseAlert(skipRestAlertKey);
            EffectManager.Instance?.FadeScreenInstant(CurrentRestHours + coverStaysLonger, "Resting...");
            Park();
            ForgetWarning();
            clock.SkipTime(CurrentRestHours);
            SetFatigue(CurrentFatigue - fatigueDecreaseRate * CurrentRestHours);
            PlayerDataManager.Instance?.SaveDataImmediate(); // rested, and in the morning
            do await NextFrame; while (Time is { IsSkippingTime: true });
            while (EffectManager.Instance is { IsAsleep: true }) await NextFrame;
        }
        finally
        {
            ObserveClock();
            SetRestHours(defaultRestTime);
            IsResting = hasChosen = false;
        }
        if (GameUiManager.Instance is { DriverScreen.IsInBed: false }) Greet();
    }

    /// At the wheel: what comes next.
    public static void Greet() { if (!IsEngineRunning) GameUiManager.Instance?.ShowAlert(AwakeAlertKey, awakeAlertStays, replaceCurrent: true); }
    internal static bool IsEngineRunning => Vehicle.VehicleManager.Instance?.ActiveVehicle?.IsEngineRunning() == true;

    /// A slope must not take him along.
    void Park()
    {
        if (vehicleHandler?.vc is not { } truck) return;
        truck.Powertrain?.Engine.Stop();
        truck.Brakes.Handbrake = 1;
    }
}
