using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Monetization;

/// How a delivery advances quests, and which ones a day brings.
static class QuestRules
{
    public const int AQuestDay = 4, Enough = 3;

    /// Those that it completes.
    public static List<QuestProgress> Evaluate(IEnumerable<QuestProgress> quests, JobResult result)
    {
        var done = new List<QuestProgress>();
        foreach (var quest in quests)
        {
            if (quest.isCompleted) continue;
            if (result.success) quest.currentValue = Next(quest, result);
            if (IsReached(quest)) done.Add(quest);
        }
        return done;
    }

    static int Next(QuestProgress quest, JobResult result) => quest.questType switch
    {
        QuestType.JobsCompleted => quest.currentValue + 1,
        QuestType.JobNoDamage when result.cargoDamagePercent <= 0 => quest.targetValue,
        QuestType.JobNightOnly when result.wasNight => quest.targetValue,
        QuestType.JobSpecificTruck when result.truckId == quest.requiredTruckId => quest.currentValue + 1,
        _ => quest.currentValue,
    };

    /// True when it is complete only now.
    public static bool IsReached(QuestProgress quest)
    {
        if (quest.isCompleted || quest.currentValue < quest.targetValue) return false;
        (quest.currentValue, quest.isCompleted) = (quest.targetValue, true);
        return true;
    }

    /// One of each difficulty, and one more of what is left.
    public static List<QuestProgress> Draw(IReadOnlyList<QuestData> catalogue, Func<int, int> index)
    {
        var pools = Enum.GetValues<QuestDifficulty>().Select(difficulty => catalogue.Where(quest => quest.difficulty == difficulty).ToList()).ToArray();
        var drawn = new List<QuestProgress>();
        foreach (var pool in pools) Take(pool);
        var rest = pools.SelectMany(static pool => pool).ToList();
        while (drawn.Count < AQuestDay && rest.Count > 0) Take(rest);
        return drawn;

        void Take(List<QuestData> pool)
        {
            if (pool.Count == 0) return;
            int at = index(pool.Count);
            drawn.Add(pool[at].Begin());
            pool.RemoveAt(at);
        }
    }

    /// By weight; nothing when all weigh nothing.
    public static DailyRewardData? DrawReward(DailyRewardPoolSO pool, Func<int, int> index)
    {
        int sum = pool.rewards.Sum(static entry => entry.weight), drawn = sum > 0 ? index(sum) : 0;
        foreach (var entry in pool.rewards)
            if ((drawn -= entry.weight) < 0) return new() { rewardType = entry.rewardType, amount = entry.amount, durationJobs = entry.durationJobs, unlockId = entry.unlockId };
        return null;
    }
}
