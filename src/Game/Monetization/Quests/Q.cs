/*
 * Holds the words for quests and free rewards and puts together those that depend on the state of
 * the game. TitleOf fills a quest's title with its target, the shown name of its truck, or the
 * bare id when the catalogue has no such truck, and the night hours. Today joins the daily label
 * with the standing and adds the amount only while a money reward is unclaimed; without a manager
 * just the label is left. RewardOf turns a reward into a line of text.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// The words of quests and free rewards.
static class Q
{
    /// <summary>
    /// Words.Of takes the key of a text, while Words.Fixed takes the English text itself, so a new
    /// entry has to use the one that fits its argument.
    /// </summary>
    public static readonly Words
        Title = Words.Of("quests"), Daily = Words.Of("quests.daily"), Standing = Words.Of("quests.standing"), Free = Words.Of("quests.free"),
        Completed = Words.Fixed("Quest Completed!"), Soon = Words.Fixed("Resets soon"), Claim = Words.Fixed("Claim Reward"), IsClaimed = Words.Fixed("Reward Claimed"), Objectives = Words.Fixed("Complete 3 Objectives"),
        Rate = Words.Of("free.rate"), RateGo = Words.Of("free.rate.go"), Follow = Words.Of("free.follow"), FollowGo = Words.Of("free.follow.go"),
        Watch = Words.Of("free.watch"), WatchGo = Words.Of("free.watch.go"), Chat = Words.Of("free.chat"), ChatGo = Words.Of("free.chat.go");

    /// Its title is the key of a text that may ask for the number, the truck and the hours.
    public static Words TitleOf(QuestProgress quest) =>
        Words.Of(quest.questTitle).With(quest.targetValue, TruckCatalogue.All.FirstOrDefault(truck => truck.vehicle == quest.requiredTruckId)?.ShownName ?? quest.requiredTruckId, Jobs.NightHours.Shown);

    /// How far the day's quests are, and what for: the count alone told a newcomer nothing.
    public static Words Today => DailyQuestManager.Instance is not { } quests ? Daily
        : !quests.IsDailyRewardClaimed && quests.GetDailyReward() is { rewardType: QuestRewardType.Money } cash ? ((Words)"{0} {1} · {2}").With(Daily, quests.Standing, MoneyFormatter.Format(cash.amount))
        : ((Words)"{0} {1}").With(Daily, quests.Standing);

    /// <summary>
    /// Null needs its own arm, because the property patterns don't match it and it would end as
    /// plain Reward. The meaning of amount depends on the type: money is formatted as cash, while a
    /// discount of 10 over 3 jobs reads as 10% for the next 3 Jobs. An unknown type falls to the
    /// last arm.
    /// </summary>
    public static Words RewardOf(DailyRewardData? reward) => reward switch
    {
        null => Words.Fixed("No Reward"),
        { rewardType: QuestRewardType.Money } => Words.Fixed("{0} Cash").With(MoneyFormatter.Format(reward.amount)),
        { rewardType: QuestRewardType.FuelDiscount } => Words.Fixed("{0}% Fuel Discount for next ({1} Jobs)").With(reward.amount, reward.durationJobs),
        { rewardType: QuestRewardType.RepairDiscount } => Words.Fixed("{0}% Repair Discount for next ({1} Jobs)").With(reward.amount, reward.durationJobs),
        { rewardType: QuestRewardType.XPBoost } => Words.Fixed("XP boost for next {0}").With(reward.durationJobs),
        { rewardType: QuestRewardType.UnlockContract } => Words.Fixed("Unlocks a rare high-paying contract"),
        _ => Words.Fixed("Reward"),
    };
}
