namespace Roadmirth.Game.Monetization;

/// Reminds a player who has minimised the game, on his desktop and in his language. What there is to say is settled as he
/// leaves; once he is back, all of it is forgotten.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class LocalNotificationManager : Component
{
    Routine reminding;

    public static LocalNotificationManager? Instance => GameHost.Single<LocalNotificationManager>();

    static LocalNotificationSettings Settings => Content.Only<LocalNotificationSettings>();

    protected override void OnCreated() => Game.Minimised.Listen(this, away =>
    {
        reminding.Stop();
        if (away) reminding = RemindOf(new ReminderRules(Settings, Game).All());
        else Game.Machine.ClearNotes();
    });

    async Routine RemindOf(IEnumerable<Reminder> all)
    {
        var left = Clock.Utc;
        foreach (var next in all.OrderBy(static one => one.Delay).ToArray())
        {
            await Until(() => Clock.Utc - left >= next.Delay);
            Show(next);
        }
    }

    void Show(Reminder reminder)
    {
        var (title, text) = reminder.Says(Settings, Game);
        Game.Machine.Notify(new(title, text, () => FirebaseAnalyticsManager.LogEvent("notification_opened", new Dictionary<string, object?>
        {
            ["notification_type"] = reminder.Tag, ["notification_id"] = reminder.Id, ["source"] = "local_notification",
        })));
    }

    /// All that there is now, half a minute from now, wherever he is.
    public void DebugScheduleAllNotifications()
    {
        reminding.Stop();
        reminding = RemindOf(new ReminderRules(Settings, Game).All().Select(static one => one with { Delay = TimeSpan.FromSeconds(Settings.debugScheduleDelaySeconds) }));
    }
}
