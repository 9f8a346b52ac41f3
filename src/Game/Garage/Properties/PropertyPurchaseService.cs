/*
 * Checks that the property, the level and the money allow a purchase, then hands the change of
 * ownership to the wallet as the action of the payment.
 */
namespace Roadmirth.Game.Garage;

/// Sells a property: nothing happens unless all of it can.
public static class PropertyPurchaseService
{
    public static bool TryPurchase(string propertyId)
    {
        var known = PropertyDiscoveryManager.Instance;
        if (known.GetProperty(propertyId) is not { } meta || PlayerLevelManager.Instance == null || PlayerEconomyManager.Instance is not { } wallet) return false;
        if (known.CanPurchaseWithReason(propertyId, PlayerLevelManager.Instance.GetPlayerLevel(), wallet.PlayerCurrentMoney) != PropertyPurchaseBlockReason.None) return false;
        return wallet.Buy(meta.purchaseCost, () =>
        {
            // Ownership and the simulated property are both set before the save, so that one
            // record holds the two.
            known.Purchase(propertyId);
            PropertyManager.Instance.RegisterProperty(PropertyBase.New(meta.propertyType, propertyId), PropertyManager.GetRealSimulationTime());
            PropertyManager.Instance.SaveProperties();
        }, notify: false);
    }
}
