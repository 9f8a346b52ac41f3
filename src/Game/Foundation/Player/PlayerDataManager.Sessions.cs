using System.Globalization;

namespace Roadmirth.Game.Foundation;

/// How long the player stays, and how long he was away.
public sealed partial class PlayerDataManager
{
    protected override void OnStart()
    {
        sessionStartTime = Clock.Utc;
        CalculateLoginTime("Start");
        PlayerData.totalPlaySessions++;
    }

    /// Also who wanted to leave, and then didn't.
    public void ComeBack()
    {
        isAway = false;
        sessionStartTime = Clock.Utc;
        CalculateLoginTime("Resume");
    }

    /// A closed window was left before: a session ends once.
    void LeaveGame()
    {
        if (isAway) return;
        isAway = true;
        using var together = SaveSystem.Batch();
        EndSession();
        SaveCurrentUtcTimestamp(Clock.Utc);
        SaveDataImmediate();
        Report("Pause -> saved timestamp");
    }

    public void EndSession()
    {
        double minutes = (Clock.Utc - sessionStartTime).TotalMinutes;
        float seconds = (float)(minutes * 60), average = PlayerData.avgSessionLengthSeconds;
        PlayerData.avgSessionLengthSeconds = average <= 0 ? seconds : average + (seconds - average) * .2f;
        PlayerData.lastSessionLength = (float)minutes;
        PlayerData.engagementScore = PlayerMetrics.Engagement(PlayerData);
        SaveDataImmediate();
    }

    void SaveCurrentUtcTimestamp(DateTime when)
    {
        PlayerData.lastLoginUtcTicks = when.Ticks;
        PlayerData.lastLoginDate = when.ToString("o", CultureInfo.InvariantCulture);
    }

    /// A clock that was set back makes no negative absence.
    void CalculateLoginTime(string context)
    {
        long last = PlayerData.lastLoginUtcTicks;
        PlayerData.hoursSinceLastLogin = last <= 0 ? 0 : Math.Max(0, (double)(Clock.Utc.Ticks - last) / TimeSpan.TicksPerHour);
        Report(context);
    }

    // ---- For developers ----

    public void SimulateLastLogin24h() => SimulateLastLoginHoursAgo(24);
    public void SimulateLastLogin48h() => SimulateLastLoginHoursAgo(48);

    public void SimulateLastLoginHoursAgo(float hours)
    {
        SaveCurrentUtcTimestamp(Clock.Utc.AddHours(-hours));
        SaveDataImmediate();
        CalculateLoginTime(string.Create(CultureInfo.InvariantCulture, $"Simulate {hours}h ago"));
    }

    void Report(string context)
    {
        if (enableDebugLogs)
            Game.Log.Info(string.Create(CultureInfo.InvariantCulture,
                $"[PlayerBehaviorTracker] {context}: {PlayerData.lastLoginUtcTicks} {PlayerData.lastLoginDate} {PlayerData.hoursSinceLastLogin:0.000}h"));
    }
}
