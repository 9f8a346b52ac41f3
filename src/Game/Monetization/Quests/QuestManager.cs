using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Monetization;

/// Quests without a time limit, each with a reward of its own. One counts on the road, one shows them in the menu.
[Single(Second.Replaces)]
public sealed class QuestManager : Component
{
    const string ActiveQuestsKey = "ActiveQuests0";

    public static QuestManager? Instance => GameHost.Single<QuestManager>();

    public QuestTables Tables { get; init; } = Content.Only<QuestTables>();
    public List<QuestProgress> activeQuests { get; private set; } = [];
    /// Some of them are no longer as they were.
    public Signal Changed { get; } = new();

    protected override void OnCreated()
    {
        LoadQuests();
        SaveSystem.Replaced.Listen(this, LoadQuests);
    }

    protected override void OnEnabled() => GamePlayManager.JobCompletedResult.Listen(this, EvaluateJobBasedQuests);

    void LoadQuests()
    {
        activeQuests = [.. SaveSystem.GetRecord<JsonHelper.Wrapper<QuestProgress>>(ActiveQuestsKey)?.Items ?? []];
        if (activeQuests.Count == 0)
        {
            activeQuests = [.. Tables.Standing.Select(static quest => quest.Begin())];
            Store(); // with whatever is written next: the road around it is only being built
        }
        Changed.Send();
    }

    public IReadOnlyList<QuestProgress> GetActiveQuests() => activeQuests;
    /// How many of them are done.
    public string Standing => $"{activeQuests.Count(static quest => quest.isCompleted)} / {activeQuests.Count}";

    /// The one that takes the fewest loads from here.
    public QuestProgress? GetNearest() => activeQuests.Where(static quest => !quest.isCompleted).MinBy(static quest => quest.targetValue - quest.currentValue);

    public void SaveQuests()
    {
        Store();
        SaveSystem.SaveToDisk();
    }

    void Store() => SaveSystem.SetRecord(ActiveQuestsKey, new JsonHelper.Wrapper<QuestProgress> { Items = [.. activeQuests] }, indent: true);

    public void EvaluateJobBasedQuests(JobResult result)
    {
        using var together = SaveSystem.Batch();
        var done = QuestRules.Evaluate(activeQuests, result);
        QuestNews.Tell(done);
        Pay(done);
    }

    /// Whatever they ask for.
    [Command("quests.advance", "Adds so much to every standing quest", Example = "10")]
    public void UpdateQuestProgress(int amount)
    {
        using var together = SaveSystem.Batch();
        foreach (var quest in activeQuests) if (!quest.isCompleted) quest.currentValue += amount;
        var done = activeQuests.Where(QuestRules.IsReached).ToList();
        foreach (var quest in done) Game.Log.Info($"Quest Completed: {quest.questId}");
        Pay(done);
    }

    void Pay(List<QuestProgress> done)
    {
        int money = done.Sum(static quest => quest.rewardAmount);
        if (money > 0) PlayerEconomyManager.Instance?.AddMoney(money, notify: true, playSound: true);
        PlayerDataManager.Instance?.SaveDataImmediate();
        SaveQuests();
        Changed.Send();
    }

    [Command("quests.standing.reset", "Begins all standing quests again")]
    public void ResetAllQuestProgress()
    {
        foreach (var quest in activeQuests) (quest.currentValue, quest.isCompleted) = (0, false);
        SaveQuests();
        Changed.Send();
        Game.Log.Info("All quest progress has been reset.");
    }
}
