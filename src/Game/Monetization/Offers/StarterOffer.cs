using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Monetization;

/// The starter pack: money and one truck, which one is drawn once. Who has that one is offered the other.
public static class StarterOffer
{
    public const string ProductId = "starter_pack", OfferId = "starter", VariantA = "A", VariantB = "B", VariantKey = "offer_starter_variant";

    public static OfferRecord Record { get; } = new("offer_starter_", static () => FireRemoteConfig.STARTER_OFFER_COOLDOWN_HOURS);
    public static StoreItem Pack => StoreItems.Get(ProductId)!;

    /// Empty until it is drawn.
    public static string SavedVariant => SaveSystem.GetString(VariantKey) is (VariantA or VariantB) and var saved ? saved : "";
    public static string TruckIdFor(string variant) => Pack.trucks[variant == VariantB ? 1 : 0];
    /// The one that he would get now, or that he has had from it.
    public static string TruckId => TruckIdFor(Pack.IsTaken ? SavedVariant : ResolveVariantForShow());

    public static string ResolveVariantForShow()
    {
        var variant = SavedVariant is { Length: > 0 } saved ? saved : GameHost.Current.Random.Between(0, 1) < .5f ? VariantA : VariantB;
        var other = variant == VariantA ? VariantB : VariantA;
        if (Owns(variant) && !Owns(other)) variant = other;
        SaveVariant(variant);
        return variant;

        static bool Owns(string variant) => TruckGarageManager.Instance?.IsOwned(TruckIdFor(variant)) == true;
    }

    public static void SaveVariant(string variant)
    {
        if (variant is not (VariantA or VariantB) || variant == SavedVariant) return;
        SaveSystem.SetString(VariantKey, variant);
        SaveSystem.SaveToDisk();
    }
}
