/*
 * Describes the contents of quests.json: daily and standing quests, and the reward pools by level.
 * Begin turns a written quest into a player's progress, PoolOf finds the pool for a level, and
 * QuestRules draws from both. Faults reads the tables against the rules of the code and against
 * texts and trucks, and yields a sentence for each mismatch instead of throwing, so one pass can
 * report several.
 */
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Monetization;

/// A quest as it is written down. Of the daily ones only the reward of the day pays.
public sealed record QuestData(string questId, QuestType questType, string questTitle, [Within(1, 10_000)] int targetValue,
    QuestDifficulty difficulty = QuestDifficulty.Easy, string requiredTruckId = "", [Within(0, 1_000_000)] int rewardAmount = 0, string questDescription = "")
{
    /// <summary>
    /// Progress starts at 0 and takes its own copy of target and reward, so a saved quest keeps its
    /// numbers when the table changes. The difficulty stays behind, as it matters only for the
    /// draw.
    /// </summary>
    public QuestProgress Begin() => new()
    {
        questId = questId, questTitle = questTitle, questDescription = questDescription, targetValue = targetValue, rewardAmount = rewardAmount, questType = questType, requiredTruckId = requiredTruckId,
    };
}

/// <summary>
/// The chance is the weight out of the pool's sum: 3 in a pool of 10 is 30%, and 0 is never drawn.
/// </summary>
public sealed record DailyRewardPoolEntry(QuestRewardType rewardType, [Within(0, 1000)] int weight, [Within(0, 1_000_000)] int amount, int durationJobs = 0, string unlockId = "");

/// Levels with the same rewards; both ends belong to it.
public sealed record DailyRewardPoolSO(int minLevel, int maxLevel, DailyRewardPoolEntry[] rewards);

/// The quests that there are, and what a day's quests bring.
[Content("quests.json", IsOne = true)]
public sealed record QuestTables(QuestData[] Daily, QuestData[] Standing, DailyRewardPoolSO[] RewardPools) : IChecked
{
    const int highest = 100;

    /// <summary>
    /// The first match wins: with 1 to 10 before 10 to 20, level 10 gets the first pool. No match
    /// gives null.
    /// </summary>
    public DailyRewardPoolSO? PoolOf(int level) => RewardPools.FirstOrDefault(pool => pool.minLevel <= level && level <= pool.maxLevel);

    public IEnumerable<string> Faults()
    {
        // Daily and standing quests share one set of ids.
        foreach (var twice in Daily.Concat(Standing).GroupBy(static quest => quest.questId).Where(static group => group.Count() > 1)) yield return $"two quests '{twice.Key}'";
        foreach (var quest in Daily.Concat(Standing))
        {
            if (!Localisation.Languages[0].Texts.ContainsKey(quest.questTitle)) yield return $"{quest.questId} has no words: there is no text '{quest.questTitle}'";
            if (quest.questType is QuestType.DistanceDriven or QuestType.FuelEfficientJob) yield return $"{quest.questId} would never advance: no delivery counts for {quest.questType}";
            // The "or" belongs to the pattern, so the limit of one load holds for both types:
            // QuestRules jumps to the target at the first fitting delivery.
            if (quest.questType is QuestType.JobNoDamage or QuestType.JobNightOnly && quest.targetValue > 1) yield return $"{quest.questId} asks for {quest.targetValue} loads, but the first would complete it";
            bool needsTruck = quest.questType == QuestType.JobSpecificTruck;
            if (needsTruck && Content.Get<Simulation.TruckData>(quest.requiredTruckId) == null) yield return $"{quest.questId}: no truck '{quest.requiredTruckId}'";
            if (!needsTruck && quest.requiredTruckId != "") yield return $"{quest.questId} names a truck that doesn't count";
        }
        // A daily quest may ask only for a truck on the company's list; standing quests aren't
        // held to that.
        foreach (var quest in Daily.Where(static quest => quest.requiredTruckId != "" && !Content.Only<CompanyTruckList>().Trucks.Any(truck => truck.truckID == quest.requiredTruckId)))
            yield return $"{quest.questId}: nobody lends a '{quest.requiredTruckId}'";
        // Each level from 1 to 100 needs a pool with at least one entry.
        for (int level = 1; level <= highest; level++)
            if (PoolOf(level) is not { rewards.Length: > 0 }) yield return $"level {level} has no daily reward";
    }
}
