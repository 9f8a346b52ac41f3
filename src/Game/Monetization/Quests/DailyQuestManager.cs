/*
 * Keeps the day's quests, their progress and the reward, in memory and in the save.
 * LoadDailyQuests reads them and CheckDay replaces them when the stored date isn't today's, unless
 * an earned reward is still to be fetched. Finished jobs reach EvaluateJobBasedQuests, which moves
 * the quests on and saves them. Once enough are completed, ClaimDailyReward pays and then checks
 * the day again. What is changed in memory has to be written to its key as well, or the next load
 * brings back the old value.
 */
using System.Globalization;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Monetization;

/// Four quests a day. Three of them earn the day's reward, which the player fetches in the garage.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class DailyQuestManager : Component
{
    const string dateKey = "LAST_DAILY_QUEST_DATE", progressKey = "DAILY_QUEST_PROGRESS_JSON", rewardKey = "DAILY_REWARD_DATA", claimedKey = "DAILY_REWARD_CLAIMED", resetKey = "DAILY_RESET_TIME";

    public static DailyQuestManager? Instance => GameHost.Single<DailyQuestManager>();

    public QuestTables Tables { get; init; } = Content.Only<QuestTables>();
    public List<QuestProgress> dailyQuestActiveList { get; private set; } = [];
    public DailyRewardData? dailyRewardData { get; private set; }
    public bool IsDailyRewardClaimed { get; private set; }

    /// <summary>
    /// The fields hold what was read from the save, so they are read again when another save takes
    /// its place.
    /// </summary>
    protected override void OnCreated() => SaveSystem.Replaced.Listen(this, LoadDailyQuests);
    protected override void OnEnabled() => GamePlayManager.JobCompletedResult.Listen(this, EvaluateJobBasedQuests);
    protected override void OnStart() => LoadDailyQuests();

    // ---- The day ----

    string Date => Clock.Today.ToString("yyyyMMdd", CultureInfo.InvariantCulture);

    /// As they were left, or new ones.
    public void LoadDailyQuests()
    {
        IsDailyRewardClaimed = SaveSystem.GetInt(claimedKey) == 1;
        dailyRewardData = SaveSystem.GetRecord<DailyRewardData>(rewardKey);
        // A missing record gives an empty list, which leads to a new draw below.
        dailyQuestActiveList = [.. SaveSystem.GetRecord<JsonHelper.Wrapper<QuestProgress>>(progressKey)?.Items ?? []];
        // Needs the claimed flag and the quests from above, because CheckDay asks through them
        // whether a reward is waiting.
        CheckDay();
        if (dailyQuestActiveList.Count > 0) return;
        using var together = SaveSystem.Batch(); // a text that can't be read costs the progress, not the day
        DrawQuests();
        if (dailyRewardData == null) DrawReward();
    }

    /// For whoever plays past midnight. A reward that is earned waits for him.
    public void CheckDay()
    {
        // With enough quests completed on Monday and nothing fetched, Tuesday's check leaves all
        // as it is. The claim then sets the flag and checks again, and only then does Tuesday
        // begin.
        if (SaveSystem.GetString(dateKey) != Date && !CanClaimDailyReward()) BeginDay();
    }

    void BeginDay()
    {
        using var together = SaveSystem.Batch();
        DrawQuests();
        DrawReward();
        // Kept in UTC: where the clock is two hours ahead of it, local midnight is stored as
        // 22:00.
        SaveSystem.SetString(resetKey, NextMidnight.ToString("O", CultureInfo.InvariantCulture));
        // Without the new date, CheckDay would take the day for an old one and draw again at its
        // next call.
        SaveSystem.SetString(dateKey, Date);
        SaveSystem.SetInt(claimedKey, 0);
        IsDailyRewardClaimed = false;
    }

    /// <summary>
    /// Goes past the test in CheckDay, so a reward that is earned but not fetched is replaced too.
    /// </summary>
    [Command("quests.day", "Begins a new day of quests"), OnPanel("Quests", "New day")]
    public void ForceGenerateNewDay() => BeginDay();

    void DrawQuests()
    {
        // The draw gets the game's random source handed in. It may return fewer quests than a day
        // should have; that is only logged, and the day goes on with those.
        dailyQuestActiveList = QuestRules.Draw(Tables.Daily, Game.Random.Index);
        if (dailyQuestActiveList.Count < QuestRules.AQuestDay) Game.Log.Warn("[DailyQuest] Less than 4 quests generated. Check quest data!");
        SaveDailyQuestProgress();
        Game.Log.Info($"[DailyQuestManager] Generated {dailyQuestActiveList.Count} quests");
    }

    void DrawReward()
    {
        // Without a level manager the player counts as level 1. A pool without rewards is treated
        // like no pool.
        if (Tables.PoolOf(PlayerLevelManager.Instance?.GetPlayerLevel() ?? 1) is { rewards.Length: > 0 } pool) dailyRewardData = QuestRules.DrawReward(pool, Game.Random.Index);
        else
        {
            Game.Log.Error("No valid daily reward pool!");
            dailyRewardData = null;
        }
        // The old record has to go when nothing was drawn, or the next load would bring back an
        // earlier day's reward.
        if (dailyRewardData == null) SaveSystem.DeleteKey(rewardKey);
        else SaveSystem.SetRecord(rewardKey, dailyRewardData);
    }

    /// Where the player is.
    DateTime NextMidnight => DateTime.SpecifyKind(Clock.Today.AddDays(1).ToDateTime(default) - Clock.Zone, DateTimeKind.Utc);

    /// <summary>
    /// Reads what BeginDay wrote and keeps it as UTC. A missing or unreadable text gives the coming
    /// midnight instead.
    /// </summary>
    public DateTime GetNextResetTime() =>
        DateTime.TryParse(SaveSystem.GetString(resetKey), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var reset) ? reset : NextMidnight;

    // ---- Progress ----

    public void EvaluateJobBasedQuests(JobResult result)
    {
        // Comes before the evaluation, so a job finished after midnight counts for the new quests
        // and not for those about to be replaced.
        CheckDay();
        var done = QuestRules.Evaluate(dailyQuestActiveList, result);
        if (!IsDailyRewardClaimed) QuestNews.Tell(done); // afterwards they bring nothing that would be news
        SaveDailyQuestProgress();
    }

    /// <summary>
    /// Writes to disk at once, so whoever changes a quest in the list should call this afterwards.
    /// </summary>
    public void SaveDailyQuestProgress()
    {
        SaveSystem.SetRecord(progressKey, new JsonHelper.Wrapper<QuestProgress> { Items = [.. dailyQuestActiveList] }, indent: true);
        SaveSystem.SaveToDisk();
    }

    public IReadOnlyList<QuestProgress> GetDailyActiveQuests() => dailyQuestActiveList;
    public DailyRewardData? GetDailyReward() => dailyRewardData;
    /// How far he is towards the day's reward.
    public string Standing => $"{Math.Min(GetCompletedDailyCount(), QuestRules.Enough)} / {QuestRules.Enough}";
    /// <summary>
    /// Can go beyond what the reward needs, so Standing caps it, while CanClaimDailyReward accepts
    /// any higher count.
    /// </summary>
    public int GetCompletedDailyCount() => dailyQuestActiveList.Count(static quest => quest.isCompleted);

    // ---- The reward ----

    public bool CanClaimDailyReward() => !IsDailyRewardClaimed && GetCompletedDailyCount() >= QuestRules.Enough;

    /// <summary>
    /// 0 as long as nothing can be claimed, and for rewards of another kind than money.
    /// </summary>
    public int MoneyToClaim => CanClaimDailyReward() && dailyRewardData is { rewardType: QuestRewardType.Money, amount: var money } ? money : 0;

    public void ClaimDailyReward()
    {
        if (!CanClaimDailyReward()) return;
        // Has to be read before the flag is set: MoneyToClaim asks CanClaimDailyReward, which is
        // false from then on, and the amount would be 0.
        int money = MoneyToClaim;
        // Puts the claimed flag and the money into one batch of saving, which ends before CheckDay
        // may begin a new day.
        using (SaveSystem.Batch())
        {
            IsDailyRewardClaimed = true;
            SaveSystem.SetInt(claimedKey, 1);
            if (money > 0) PlayerEconomyManager.Instance?.AddMoney(money, notify: true, playSound: true);
            PlayerDataManager.Instance?.SaveDataImmediate();
        }
        CheckDay(); // it may have waited past midnight
    }

    // ---- For testers ----

    [Command("quests.complete", "Completes the next daily quest"), OnPanel("Quests", "Complete one")]
    public void DebugCompleteOne()
    {
        // Takes the first open quest in list order; when all are completed, nothing changes.
        if (dailyQuestActiveList.Find(static quest => !quest.isCompleted) is { } next) Complete([next]);
        Game.Log.Info("[DAILY QUEST DEBUG] One quest completed.");
    }

    [Command("quests.complete.all", "Completes all daily quests")]
    public void DebugCompleteAll()
    {
        Complete(dailyQuestActiveList);
        Game.Log.Info("[DAILY QUEST DEBUG] All quests completed.");
    }

    void Complete(List<QuestProgress> quests)
    {
        // Value and flag are set together, since the count goes by the flag alone and wouldn't
        // notice a full value.
        foreach (var quest in quests) (quest.currentValue, quest.isCompleted) = (quest.targetValue, true);
        SaveDailyQuestProgress();
    }

    [Command("quests.reset", "Begins the daily quests again")]
    public void DebugReset()
    {
        foreach (var quest in dailyQuestActiveList) (quest.currentValue, quest.isCompleted) = (0, false);
        IsDailyRewardClaimed = false;
        SaveDailyQuestProgress();
        Game.Log.Info("[DAILY QUEST DEBUG] Quest progress reset.");
    }
}
