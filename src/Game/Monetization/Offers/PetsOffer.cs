using Roadmirth.Game.Companions;

namespace Roadmirth.Game.Monetization;

/// The pets pack: all pets that aren't his yet, without waiting for their trust.
public static class PetsOffer
{
    public const string ProductId = "pets_pack", OfferId = "pets", UnlockSource = "iap";

    public static StoreItem Pack => StoreItems.Get(ProductId)!;
    internal static IEnumerable<CompanionDefinition> Pets => CompanionManager.All.Where(static pet => pet.Available);

    /// What their trust costs when it is paid for pet by pet: nobody gets it cheaper here, only without waiting.
    public static int Price => (int)Math.Min(int.MaxValue, Pets.Where(static pet => !CompanionManager.IsUnlocked(pet.id)).Sum(static pet => CompanionManager.CostOfWholeBond(pet.id)));

    public static bool AllPetsUnlocked() => CompanionManager.AreAllUnlocked;
    public static void Grant() => CompanionManager.UnlockAll(UnlockSource);
}
