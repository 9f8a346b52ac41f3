namespace Roadmirth.Game.Monetization;

/// The pets pack: all pets that aren't his yet. Nobody has pets yet, so there is nothing to give.
public static class PetsOffer
{
    public const string ProductId = "pets_pack", OfferId = "pets", UnlockSource = "iap";

    public static bool AllPetsUnlocked() => true;
    public static void Grant() { }
}
