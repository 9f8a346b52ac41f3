using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

public enum AlertPriority { Low, Normal, High, Critical }

/// Who speaks first on the sign at the top. An answer is what a key of his own brought about, and a call asks for one while it still helps.
public enum Voice { Guide, News, Help, High, Critical, Answer, Call }

/// Alerts: one at a time, and the more important one wins. What it covers comes back if it still holds.
public sealed partial class GameUiManager
{
    sealed record ShownAlert(string Key, Voice Voice) { public Routine Closing { get; set; } }

    readonly Dictionary<string, double> alertLastShownTimes = [];
    readonly List<ShownAlert> shownAlerts = [];

    ShownAlert? ActiveAlert => shownAlerts.MaxBy(static alert => alert.Voice);

    /// True when it is shown now. Times are real seconds; the cooldown counts from when it was last shown. What answers a key
    /// of the player's own replaces every other.
    public bool ShowAlert(string? key, float autoCloseTime = 0, float cooldown = 0, AlertPriority priority = AlertPriority.Normal, bool replaceCurrent = false)
    {
        if (string.IsNullOrWhiteSpace(key)) { Game.Log.Warn("[GameUiManager] Cannot show alert because key is empty."); return false; }
        if (!alertMap.TryGetValue(key, out var alert)) { Game.Log.Warn($"UI alert '{key}' not found."); return false; }
        if (cooldown > 0 && alertLastShownTimes.TryGetValue(key, out double last) && Clock.RealNow - last < cooldown) return false;
        var voice = replaceCurrent ? Voice.Answer : priority switch { AlertPriority.Critical => Voice.Critical, AlertPriority.High => Voice.High, AlertPriority.Normal => Voice.Help, _ => Voice.News };
        if (!replaceCurrent && ActiveAlert is { } now && (voice < now.Voice || voice == now.Voice && !(voice == Voice.High && GoesFirst(alert, alertMap[now.Key])))) return false;
        alert.Close(); // its time begins anew
        var timed = autoCloseTime > 0 ? alert as AlertScreen : null;
        timed?.Stays = autoCloseTime;
        DriverScreen.Sign.Show(alert, (int)voice);
        autoCloseTime = timed?.Stays ?? autoCloseTime; // reading it may take longer
        var shown = new ShownAlert(key, voice);
        shownAlerts.Add(shown);
        alert.OnceClosed(() => Forget(shown));
        alertLastShownTimes[key] = Clock.RealNow;
        if (autoCloseTime > 0) shown.Closing = alert is AlertScreen { Answer: not null } offer ? CloseOnceRead(shown, offer, autoCloseTime) : CloseAlertAfter(shown, autoCloseTime);
        GameSfxManager.Instance?.PlaySFX(SFXType.Alert);
        return true;
    }

    /// Of two that matter alike: an offer loses no time while it is covered, and what there is to do beside him is soon behind him.
    static bool GoesFirst(Screen alert, Screen other) => alert is AlertScreen { Answer: null } && other is AlertScreen { Answer: not null };

    async Routine CloseAlertAfter(ShownAlert shown, float seconds)
    {
        await RealSeconds(seconds);
        shown.Closing = default;
        CloseAlert(shown.Key);
    }

    /// Who is to answer needs all of his time, also if another alert or the pause covers it.
    async Routine CloseOnceRead(ShownAlert shown, AlertScreen offer, float seconds)
    {
        for (float left = seconds; left > 0; left -= offer.Reachable && !offer.IsUrgent() ? Clock.RealDelta : 0)
        {
            offer.Left = left / seconds;
            await NextFrame;
        }
        shown.Closing = default;
        CloseAlert(shown.Key);
    }

    public void CloseAlert(string? key)
    {
        if (!string.IsNullOrWhiteSpace(key) && alertMap.TryGetValue(key, out var alert)) alert.Close();
    }

    public bool IsAlertShown(string key) => shownAlerts.Exists(alert => alert.Key == key);

    public void CloseActiveAlert() => CloseAlert(ActiveAlert?.Key);

    /// Also when the player answered it.
    void Forget(ShownAlert shown)
    {
        shown.Closing.Stop();
        shownAlerts.Remove(shown);
    }
}
