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
    static readonly Words job = Words.Of("level.job"), quests = Words.Of("level.quests");

    public static IEnumerable<(string Icon, Words Says)> Of(int level)
    {
        foreach (var property in RegionRecord.All.SelectMany(static region => region.Properties).Where(property => property.RequiredLevel == level)) yield return ("property", P.ForSale.With(property.Name));
        foreach (var pet in CompanionManager.All.Where(pet => !CompanionManager.IsUnlocked(pet.id) && CompanionManager.MinLevel(pet.id) == level)) yield return ("paw", CompanionText.Near.With(CompanionManager.GetName(pet.id)));
        foreach (var special in Content.Only<SpecialJobDefinitionListSO>().specialJobDefinitionList.Where(special => special.minPlayerLevel == level)) yield return ("star", job.With(Words.Fixed(special.jobTitle)));
        foreach (var pool in Content.Only<QuestTables>().RewardPools.Where(pool => pool.minLevel == level)) yield return ("trophy", quests.With(MoneyFormatter.Format(pool.rewards.Max(static reward => reward.amount))));
    }
}
