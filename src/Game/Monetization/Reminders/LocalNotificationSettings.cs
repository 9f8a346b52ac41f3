/*
 * Holds the timing and wording of reminders as read from reminders.json, with defaults for what it
 * leaves out. ReminderRules takes the delays and asks which categories are enabled; Reminder asks
 * for a message when it is shown. Texts here are keys into the language tables, which Faults
 * checks against the first language.
 */
namespace Roadmirth.Game.Monetization;

/// <summary>
/// The position is an index into the names in Reminder, so both lists must keep the same order:
/// ComebackDay1 is 5 there and has the id 5001.
/// </summary>
public enum LocalNotificationCategory { ActiveJob, PropertyIncome, DailyReward, StoreOffer, QuestReminder, ComebackDay1, ComebackDay2, ComebackDay3 }

/// What a reminder says. A name in braces is filled in: `{jobTitle}`.
public sealed record LocalNotificationMessage(string title = "", string body = "");

/// One of these is drawn each time. Without any, the reminder has its own words.
public sealed record LocalNotificationMessagePool(LocalNotificationCategory category, LocalNotificationMessage[] messages)
{
    /// <summary>
    /// False drops the category's reminder altogether, its built-in words included.
    /// </summary>
    public bool enabled { get; init; } = true;
}

/// When the desktop reminds a player, and how it puts it, as content/reminders.json says.
[Content("reminders.json", IsOne = true)]
public sealed record LocalNotificationSettings : IChecked
{
    public float debugScheduleDelaySeconds { get; init; } = 30;
    public float activeJobReminderDelayMinutes { get; init; } = 45;
    /// <summary>
    /// Stored income that the reminder waits for; once it is reached, only the minimum delay below
    /// counts.
    /// </summary>
    public float propertyIncomeMinimumAmount { get; init; } = 1000;
    public float propertyIncomeMinimumDelayMinutes { get; init; } = 60;
    public float propertyIncomeMaximumDelayHours { get; init; } = 8;
    public float storeOfferReminderDelayMinutes { get; init; } = 60;
    public float questReminderDelayHours { get; init; } = 3;
    public float dailyRewardReminderDelayMinutes { get; init; } = 45;
    public bool enableComebackReminders { get; init; } = true;
    /// <summary>
    /// The three comeback delays all count from the moment of leaving, not from one another.
    /// </summary>
    public float comebackFirstDelayHours { get; init; } = 24;
    public float comebackSecondDelayHours { get; init; } = 48;
    public float comebackThirdDelayHours { get; init; } = 72;
    public LocalNotificationMessagePool[] messagePools { get; init; } = [];

    LocalNotificationMessagePool? GetPool(LocalNotificationCategory category) => Array.Find(messagePools, pool => pool.category == category);

    /// <summary>
    /// A category without a pool counts as enabled.
    /// </summary>
    public bool IsCategoryEnabled(LocalNotificationCategory category) => GetPool(category)?.enabled ?? true;

    /// What a text lacks, the other one gives.
    public LocalNotificationMessage GetRandomMessage(LocalNotificationCategory category, LocalNotificationMessage otherwise, Chance random)
    {
        // A message is left out only if title and body are both blank. With none left, the
        // built-in words are returned and nothing is drawn.
        if (GetPool(category)?.messages.Where(static one => !string.IsNullOrWhiteSpace(one.title + one.body)).ToArray() is not { Length: > 0 } known) return otherwise;
        var (title, body) = known[random.Index(known.Length)];
        // Title and body are filled separately: a message with only a title keeps it and takes the
        // built-in body.
        return new(string.IsNullOrWhiteSpace(title) ? otherwise.title : title, string.IsNullOrWhiteSpace(body) ? otherwise.body : body);
    }

    public IEnumerable<string> Faults() =>
        from pool in messagePools from message in pool.messages from text in new[] { message.title, message.body }
        where text != "" && !Localisation.Languages[0].Texts.ContainsKey(text) select $"no words for '{text}'";
}
