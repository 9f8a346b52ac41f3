using Roadmirth.Game.Companions;

namespace Roadmirth.Lives;

/// Whom somebody meets who takes jobs with lent trucks: in which drive he first came near a pet, and in which he won one. 0: never.
readonly record struct Meetings(int Near, int Won)
{
    const int drives = 25;
    const float near = 80; // metres

    public static Meetings Of(Player player, int seed)
    {
        using var life = new Life(player with { Only = "", DoesQuests = false }, seed);
        var (first, won) = (0, 0);
        for (int drive = 1; drive <= drives && won == 0; drive++)
        {
            CompanionPlay.Now.Begin();
            var (from, to) = life.DeliverOnce();
            if (Meet(Ways.Of(from, to)) is not { } met) continue;
            if (first == 0) first = drive;
            if (CompanionManager.AddBond(met, CompanionManager.BondPerPet, BondSource.Pet) == CompanionManager.WholeBond) won = drive;
        }
        return new(first, won);
    }

    /// In each region it is decided on arrival who waits where. The first who comes into sight is this drive's, however far away;
    /// null when he can't be reached.
    static string? Meet(Way way)
    {
        foreach (var region in way.Pets.GroupBy(static pet => pet.Region))
        {
            var waiting = region.Select(static pet => (Pet: pet, Who: Draw(pet.Spot))).Where(static one => one.Who != null).ToArray();
            if (waiting.Where(static one => one.Pet.Seen >= 0).OrderBy(static one => one.Pet.Seen).FirstOrDefault() is not { Who: { } who } met) continue;
            CompanionPlay.Now.Meet(met.Pet.Spot.Id, who);
            return met.Pet.Away < near ? who : null;
        }
        return null;
    }

    static string? Draw(PetSpot spot)
    {
        CompanionDefinition[] candidates = [.. CompanionManager.All.Where(pet => pet.Available && !CompanionManager.IsUnlocked(pet.id) && !CompanionManager.IsLevelLocked(pet.id) && spot.PetIds.Contains(pet.id))];
        return candidates.Length > 0 && GameHost.Current.Random.Pick(candidates) is var who && CompanionPlay.Now.Roll(spot.Id, who.id) ? who.id : null;
    }
}
