/*
 * Works out, from the game as it stands, which reminders a leaving player should get and after
 * what delay. All asks one method for each subject, where null means nothing to say, then adds the
 * comebacks and drops disabled categories. LocalNotificationManager does the waiting and showing,
 * so amounts and names are those known or forecast at the moment of leaving. Titles and bodies are
 * text keys whose braces Reminder fills in after translating.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// What there is to remind a player of who leaves now.
sealed class ReminderRules(LocalNotificationSettings settings, GameHost game)
{
    /// <summary>
    /// The four methods run at once when this is called, and OfType drops the nulls; only the
    /// filter waits until the result is read.
    /// </summary>
    public IEnumerable<Reminder> All() => !GlobalSettings.Instance.notificationsEnabled ? []
        : new[] { Job(), Income(), Sale(), Quests() }.OfType<Reminder>().Concat(Comebacks()).Where(one => settings.IsCategoryEnabled(one.Category));

    /// <summary>
    /// A setting of 0 or less still gives a minute's delay.
    /// </summary>
    static TimeSpan Minutes(float wish) => TimeSpan.FromMinutes(Math.Max(1, wish));
    static TimeSpan Hours(float wish, float least) => TimeSpan.FromHours(Math.Max(least, wish));
    static string Named(string? name, string otherwise) => string.IsNullOrWhiteSpace(name) ? otherwise : name.Trim();

    /// Operators may have only some players reminded.
    Reminder? Job()
    {
        float share = Math.Clamp(FireRemoteConfig.ACTIVE_JOB_NOTIFICATION_FREQUENCY, 0, 1);
        // With a share of 0.25, a draw of 0.6 gives no reminder and 0.2 gives one. A share of 0 is
        // tested by itself, because a draw of exactly 0 isn't above it. The draw is made anew each
        // time he leaves.
        if (JobRuntimeHandler.Instance is not { HasActiveJob: true, ActiveJobData: { } job } || share <= 0 || game.Random.Between(0, 1) > share) return null;
        // Values for the braces are put in as they are, so the fallback name is translated here
        // already.
        return new(LocalNotificationCategory.ActiveJob, Minutes(settings.activeJobReminderDelayMinutes), "Delivery Still Active", "{jobTitle} is still waiting. Continue your route to {destination}.",
            ("jobTitle", Named(J.Named(job, game.Texts), game.Texts.Get("Your delivery"))), ("destination", Named(job.destinationLocationName, StringUtility.ExtractAreaName(job.destinationLocationID))));
    }

    /// When the tills hold something worth coming for.
    Reminder? Income()
    {
        var owned = PropertyManager.Instance.GetOwnedProperties();
        // An hourly loss counts as 0, so it doesn't eat into what other properties earn.
        float stored = owned.Sum(static one => one.storedIncome), hourly = owned.Sum(static one => Math.Max(0, one.GetHourlyIncome()));
        if (stored <= 0 && hourly <= 0) return null;
        float enough = Math.Max(1, settings.propertyIncomeMinimumAmount), least = settings.propertyIncomeMinimumDelayMinutes / 60;
        // With a minimum of 1000, 400 stored and 200 an hour, it takes (1000 - 400) / 200 = 3
        // hours. At 50 an hour the 12 hours are cut to the maximum of 8. With enough stored, or no
        // income, the minimum delay is used. The inner Math.Max keeps the upper bound from falling
        // below the lower one, on which Clamp would throw.
        float hours = Math.Clamp(stored < enough && hourly > 0 ? (enough - stored) / hourly : least, least, Math.Max(least, settings.propertyIncomeMaximumDelayHours));
        // The amount is a forecast for the time of showing: 400 + 200 * 3 = 1000. Its leading
        // space belongs to the value, since the text has none before the brace.
        return new(LocalNotificationCategory.PropertyIncome, TimeSpan.FromHours(hours), "Property Income Ready", "Your properties generated income{amount}. Collect it now.",
            ("amount", " " + MoneyFormatter.Text((long)MathF.Round(stored + hourly * hours))));
    }

    /// Only while it still runs then.
    Reminder? Sale()
    {
        var delay = Minutes(settings.storeOfferReminderDelayMinutes);
        // A sale with 50 minutes left and a delay of 60 gives nothing, as it would be over by
        // then.
        if (SaleManager.Instance?.GetActiveStoreSale() is not { } sale || sale.TimeRemaining() <= delay) return null;
        return new(LocalNotificationCategory.StoreOffer, delay, "Limited Offer Available",
            sale.saleType == DailySaleInfo.Type.SPECIAL_ITEM ? "{saleName} is available in the store for a limited time." : "{salePercent}% bonus on coin packs is active for a limited time.",
            ("saleName", game.Texts.Get(Named(sale.saleName, "A special item"))), ("salePercent", sale.Percent.ToString(game.Texts.Culture)));
    }

    /// A reward that he has earned comes before quests that wait.
    Reminder? Quests()
    {
        if (DailyQuestManager.Instance is { } daily && daily.CanClaimDailyReward()) return new(LocalNotificationCategory.DailyReward, Minutes(settings.dailyRewardReminderDelayMinutes), "Daily Reward Ready", "Your daily reward is waiting.");
        // "Is not" also holds for a missing manager, so this returns null only when neither
        // manager has a quest in its list.
        if (DailyQuestManager.Instance is not { dailyQuestActiveList.Count: > 0 } && QuestManager.Instance is not { activeQuests.Count: > 0 }) return null;
        int done = DailyQuestManager.Instance?.GetCompletedDailyCount() ?? 0;
        // The built-in texts don't use the count; it is there for messages from the settings that
        // do.
        return new(LocalNotificationCategory.QuestReminder, Hours(settings.questReminderDelayHours, 1), "Quest Progress Waiting",
            done > 0 ? "You have completed quests waiting. Claim your rewards." : "Daily quests are waiting on the road.", ("completedQuestCount", done.ToString(game.Texts.Culture)));
    }

    /// <summary>
    /// The rising minimums keep the order even when the settings are all 0: they then come after 1,
    /// 2 and 3 hours.
    /// </summary>
    IEnumerable<Reminder> Comebacks() => !settings.enableComebackReminders ? [] :
    [
        new(LocalNotificationCategory.ComebackDay1, Hours(settings.comebackFirstDelayHours, 1), "New Jobs Are Waiting", "Fresh deliveries and rewards are ready in Roadmirth."),
        new(LocalNotificationCategory.ComebackDay2, Hours(settings.comebackSecondDelayHours, 2), "Your Fleet Is Idle", "Return to the road and keep your trucking business moving."),
        new(LocalNotificationCategory.ComebackDay3, Hours(settings.comebackThirdDelayHours, 3), "The Road Is Waiting", "Come back to haul cargo, earn money, and grow your fleet."),
    ];
}
