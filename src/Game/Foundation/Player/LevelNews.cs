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
        foreach (var property in RegionRecord.All.SelectMany(static region => region.Properties).Where(property => property.RequiredLevel == level)) yield return ("property", P.ForSale.With(property.Name), default);
        foreach (var friend in CompanionManager.All.Where(friend => !CompanionManager.IsUnlocked(friend.id) && CompanionManager.MinLevel(friend.id) == level)) yield return ("paw", pet.With(CompanionManager.GetName(friend.id)), default); // chance decides when
        var specials = Content.Only<SpecialJobDefinitionListSO>().specialJobDefinitionList.Where(special => special.minPlayerLevel == level).Select(static special => (Title: special.jobTitle, Lacks: Lacks(special))).ToArray();
        bool mayTakeOne = Array.Exists(specials, static special => special.Lacks == default); // then the others can wait until he has the truck for them
        foreach (var (title, lacks) in specials) if (!mayTakeOne || lacks == default) yield return ("star", job.With(Words.Fixed(title)), lacks);
        foreach (var pool in Content.Only<QuestTables>().RewardPools.Where(pool => pool.minLevel == level)) yield return ("trophy", quests.With(MoneyFormatter.Format(pool.rewards.Max(static reward => reward.amount))), default);
    }

    /// The first thing that a level after this one opens. Null for who has seen them all.
    public static (int Level, string Icon, Words Says)? After(int level)
    {
        const int highest = 100;
        for (int next = level + 1; next <= highest; next++)
            foreach (var (icon, says, _) in Of(next)) return (next, icon, says);
        return null;
    }

    /// None of his trucks pulls that load, however heavy it comes.
    static Words Lacks(SpecialJobDefinitionSO special) =>
        GarageDatabase.Instance?.GetData().ownedTrucks.Exists(own => TruckCatalogue.Get(own.truckId)?.maxTowWeightTons >= special.maxWeight) == false ? J.Needs(special.maxWeight) ?? J.TruckNeeded : default;
}
