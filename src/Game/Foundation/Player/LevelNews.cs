using Roadmirth.Game.Companions;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Foundation;

/// What a player finds from a level on that wasn't there before: places for sale, animals, special jobs, better pay for quests.
static class LevelNews
{
    static readonly Words job = Words.Of("level.job"), pet = Words.Of("level.pet"), quests = Words.Of("level.quests");

    /// And what he lacks for it.
    public static IEnumerable<(string Icon, Words Says, Words Lacks)> Of(int level)
    {
        var lacks = GarageDatabase.Instance?.GetData().ownedTrucks.Count == 0 ? J.TruckNeeded : default;
        foreach (var property in RegionRecord.All.SelectMany(static region => region.Properties).Where(property => property.RequiredLevel == level)) yield return ("property", P.ForSale.With(property.Name), default);
        foreach (var friend in CompanionManager.All.Where(friend => !CompanionManager.IsUnlocked(friend.id) && CompanionManager.MinLevel(friend.id) == level)) yield return ("paw", pet.With(CompanionManager.GetName(friend.id)), default); // chance decides when
        foreach (var special in Content.Only<SpecialJobDefinitionListSO>().specialJobDefinitionList.Where(special => special.minPlayerLevel == level)) yield return ("star", job.With(Words.Fixed(special.jobTitle)), lacks);
        foreach (var pool in Content.Only<QuestTables>().RewardPools.Where(pool => pool.minLevel == level)) yield return ("trophy", quests.With(MoneyFormatter.Format(pool.rewards.Max(static reward => reward.amount))), default);
    }
}
