/*
 * Holds the quest arithmetic, apart from saving, paying and display. Evaluate moves each open
 * quest on by one delivery and returns those completed by it, which QuestManager then announces
 * and pays. Draw and DrawReward pick from tables through an index function that the caller passes
 * in; it must return a number from 0 to below its argument.
 */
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
            // A failed delivery advances nothing, but the check below still runs, so a quest that
            // already stands at its target is completed.
            if (result.success) quest.currentValue = Next(quest, result);
            if (IsReached(quest)) done.Add(quest);
        }
        return done;
    }

    /// <summary>
    /// Counting types go up by 1. No damage and night driving jump straight to the target, whatever
    /// it is. Types without a case here, such as DistanceDriven, keep their value.
    /// </summary>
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
        // This changes the quest as well as testing it: 13 of 10 is cut to 10 and marked
        // completed, so a second call returns false and it isn't paid twice.
        if (quest.isCompleted || quest.currentValue < quest.targetValue) return false;
        (quest.currentValue, quest.isCompleted) = (quest.targetValue, true);
        return true;
    }

    /// One of each difficulty, and one more of what is left. No two ask for the same thing.
    public static List<QuestProgress> Draw(IReadOnlyList<QuestData> catalogue, Func<int, int> index)
    {
        var (left, drawn) = (catalogue.ToList(), new List<QuestProgress>());
        // Each pool is cut from what is still left, so a difficulty whose types are already drawn
        // adds nothing; the loop after it fills up to four while any remain.
        foreach (var difficulty in Enum.GetValues<QuestDifficulty>()) Take(left.FindAll(quest => quest.difficulty == difficulty));
        while (drawn.Count < AQuestDay && left.Count > 0) Take(left);
        return drawn;

        void Take(List<QuestData> pool)
        {
            if (pool.Count == 0) return;
            var quest = pool[index(pool.Count)];
            drawn.Add(quest.Begin());
            left.RemoveAll(other => other.questType == quest.questType);
        }
    }

    /// By weight; nothing when all weigh nothing.
    public static DailyRewardData? DrawReward(DailyRewardPoolSO pool, Func<int, int> index)
    {
        // Weights 5, 3 and 2 sum to 10. A draw of 6 becomes 1 after the first entry and -2 after
        // the second, which is taken. An entry of weight 0 is never taken.
        int sum = pool.rewards.Sum(static entry => entry.weight), drawn = sum > 0 ? index(sum) : 0;
        foreach (var entry in pool.rewards)
            if ((drawn -= entry.weight) < 0) return new() { rewardType = entry.rewardType, amount = entry.amount, durationJobs = entry.durationJobs, unlockId = entry.unlockId };
        return null;
    }
}
