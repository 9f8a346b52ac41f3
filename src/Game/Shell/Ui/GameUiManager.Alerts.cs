using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

public enum AlertPriority { Low, Normal, High, Critical }

/// Alerts: one at a time, and the more important one wins.
public sealed partial class GameUiManager
{
    readonly Dictionary<string, double> alertLastShownTimes = [];
    string? activeAlertKey;
    AlertPriority activeAlertPriority;
    Routine activeAlertAutoCloseRoutine;

    /// True when it is shown now. Times are real seconds; the cooldown counts from when it was last shown.
    public bool ShowAlert(string? key, float autoCloseTime = 0, float cooldown = 0, AlertPriority priority = AlertPriority.Normal, bool replaceCurrent = false)
    {
        if (string.IsNullOrWhiteSpace(key)) { Game.Log.Warn("[GameUiManager] Cannot show alert because key is empty."); return false; }
        if (!alertMap.TryGetValue(key, out var alert)) { Game.Log.Warn($"UI alert '{key}' not found."); return false; }
        if (cooldown > 0 && alertLastShownTimes.TryGetValue(key, out double last) && Clock.RealNow - last < cooldown) return false;
        if (activeAlertKey != null)
        {
            if (!replaceCurrent && priority <= activeAlertPriority) return false;
            CloseActiveAlert();
        }
        foreach (var other in alertMap.Values) if (other != alert) other.Close();

        Hud.Open(alert);
        alert.OnceClosed(() => Forget(key));
        (activeAlertKey, activeAlertPriority, alertLastShownTimes[key]) = (key, priority, Clock.RealNow);
        if (autoCloseTime > 0) activeAlertAutoCloseRoutine = CloseAlertAfter(autoCloseTime);
        GameSfxManager.Instance?.PlaySFX(SFXType.Alert);
        return true;
    }

    async Routine CloseAlertAfter(float seconds)
    {
        await RealSeconds(seconds);
        activeAlertAutoCloseRoutine = default;
        CloseActiveAlert();
    }

    public void CloseAlert(string? key)
    {
        if (!string.IsNullOrWhiteSpace(key) && alertMap.TryGetValue(key, out var alert)) alert.Close();
    }

    public void CloseActiveAlert() => CloseAlert(activeAlertKey);

    /// Also when the player answered it.
    void Forget(string key)
    {
        if (activeAlertKey != key) return;
        activeAlertAutoCloseRoutine.Stop();
        (activeAlertKey, activeAlertPriority) = (null, AlertPriority.Low);
    }
}
