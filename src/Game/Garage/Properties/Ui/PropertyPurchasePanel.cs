/*
 * Offers one property for sale with its price, expected income and whatever stands in the way.
 * Open checks the terms and fills the panel, with the buy button on only when there is no
 * obstacle. Pressing it checks again, buys through PropertyPurchaseService, closes the panel and
 * tells the mark in the world, if that still exists. Each press is logged as an attempt, followed
 * by a success or a failure.
 */
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Sells the property before which the player stands, and says what it would bring. The world waits.
public sealed class PropertyPurchasePanel : Screen
{
    /// <summary>
    /// The pause is popped under this reason, so whoever pushes it must use the same text.
    /// </summary>
    const string EstimatedDailyIncomeLabel = "ESTIMATED DAILY INCOME", pauseReason = "PropertyPurchasePanel";
    static readonly Font cost = new(44, 50, 800, -.02f, true), label = new(13, 16, 700, .04f);

    string propertyId = "";
    PropertyInteractable? propertyInteractable { get => field.IfAlive; set; }

    public Text titleText { get; } = new Text("", Dialog.Title).Lines(2);
    public Text estimatedEarningsText { get; } = new Text("", Font.Head.Figures).Fits();
    public Text costText { get; } = new Text("", cost).Fits();
    public Text requirementsText { get; } = new Text("", Font.Strong).Lines(3);
    public Node errorPanel { get; }
    public Button buyButton { get; }
    public Button closeButton { get; }
    /// <summary>
    /// A button that is off can't be pressed, so the focus starts on closing when the sale is
    /// blocked.
    /// </summary>
    public override Node First => buyButton.Enabled ? buyButton : closeButton;

    static PropertyDiscoveryManager Known => PropertyDiscoveryManager.Instance;

    public PropertyPurchasePanel()
    {
        buyButton = new Button(G.Buy, OnBuyPressed).Big().Go();
        closeButton = new Button(Words.Of("close"), Close).Big();
        errorPanel = new Row(12, new Sign("lock").In(Look.Bad), requirementsText.Grow()).Pad(16, 12).Looks(Look.ChipBad.Round(12));
        Content = new Layer(
            new Column(14,
                titleText, new Column(2, new Text(Words.Fixed(EstimatedDailyIncomeLabel), label).Faint().Fits(), estimatedEarningsText, new Text(P.From, Font.Small).Dim().Lines(4)),
                costText, errorPanel,
                new Row(12, closeButton.Grow(), buyButton.Grow())).Pad(28).Width(440).Looks(Look.Panel).Pin(end: 48, top: 112));
        // Tied to the closing itself, so the pause ends whether the player bought or turned away.
        Closed.Listen(this, static () => GameplayModalPauseManager.Instance.PopPause(pauseReason));
    }

    /// By the driver's screen, which has stopped the world for it.
    public void Open(string id, PropertyInteractable? interactable)
    {
        (propertyId, propertyInteractable) = (id, interactable);
        var log = GameHost.Current.Log;
        if (PropertyDatabase.Instance.Get(id) is not { } definition)
        {
            // The panel still opens, with the reason in the error row and buying off.
            Fail(Words.Fixed("Property data not found."));
            log.Error($"[PropertyPurchasePanel] Missing property definition for id '{id}'.");
        }
        else if (PlayerEconomyManager.Instance is not { } wallet || PlayerLevelManager.Instance is not { } levels)
        {
            Fail(Words.Fixed("Property purchase system is not ready."));
            log.Error("[PropertyPurchasePanel] Player economy or player level manager is missing.");
        }
        else
        {
            // These terms are only for show; OnBuyPressed asks for them again.
            var reason = Known.CanPurchaseWithReason(id, levels.GetPlayerLevel(), wallet.PlayerCurrentMoney);
            Fill(definition.displayName, definition.ShownIncome(GameHost.Current.Texts.Culture), definition.purchaseCost,
                reason switch
                {
                    PropertyPurchaseBlockReason.None => null,
                    PropertyPurchaseBlockReason.LevelTooLow => SaleTerms.Lacks(definition.purchaseCost, definition.requiredLevel), // and maybe the money, too
                    _ => Known.GetPurchaseBlockMessage(reason, id),
                });
        }
        GameUiManager.Instance?.Front.Open(this);
    }

    /// <summary>
    /// Stands in for a sale that can't be described: zero price, empty earnings range, and a reason
    /// that must not be null, or buying would be on.
    /// </summary>
    void Fail(Words why) => Fill("Property", "$0 - $0", 0, why);

    /// <summary>
    /// A null obstacle is what hides the error row and turns the buy button on; the two go
    /// together.
    /// </summary>
    void Fill(Words title, string earnings, int price, Words? obstacle)
    {
        (titleText.Words, estimatedEarningsText.Words, costText.Words) = (title, earnings, MoneyFormatter.Format(price));
        (errorPanel.Visible, requirementsText.Words, buyButton.Enabled) = (obstacle != null, obstacle ?? "", obstacle == null);
    }

    public void OnBuyPressed()
    {
        var definition = PropertyDatabase.Instance.Get(propertyId);
        Report("attempt", definition);
        // This call also makes the purchase: null means that the property has been bought and
        // saved.
        if (Obstacle(definition) is { } why) { Report("failed", definition, why); return; }
        Report("success", definition);
        // Closed before the mark is told, because its popup, dialog and film would otherwise start
        // while this panel is still open.
        Close();
        BackgroundMusicManager.Instance?.PlayContext(BackgroundMusicContext.Unlock, restartIfSame: true);
        propertyInteractable?.OnPurchaseSuccess();
    }

    /// <summary>
    /// Gives a code for the log, or null after a purchase. Level and money are read afresh, not
    /// taken from when the panel opened, and TryPurchase runs only if they allow it; if it still
    /// refuses, that has a code of its own.
    /// </summary>
    string? Obstacle(PropertyDefinition? definition)
    {
        if (definition == null || PlayerEconomyManager.Instance is not { } wallet || PlayerLevelManager.Instance is not { } levels) return "system_missing";
        return Known.CanPurchaseWithReason(propertyId, levels.GetPlayerLevel(), wallet.PlayerCurrentMoney) switch
        {
            PropertyPurchaseBlockReason.None => PropertyPurchaseService.TryPurchase(propertyId) ? null : "purchase_service_failed",
            PropertyPurchaseBlockReason.PropertyNotFound => "invalid_property",
            PropertyPurchaseBlockReason.NotDiscovered => "not_discovered",
            PropertyPurchaseBlockReason.AlreadyOwned => "already_owned",
            PropertyPurchaseBlockReason.LevelTooLow => "level_too_low",
            PropertyPurchaseBlockReason.NotEnoughMoney => "not_enough_money",
            PropertyPurchaseBlockReason.RequiresFuelStation => "fuel_station_required",
            _ => "unknown",
        };
    }

    /// <summary>
    /// Without a definition the id asked for is logged, with type unknown and price 0; the failure
    /// reason is null except on a failed event.
    /// </summary>
    void Report(string what, PropertyDefinition? definition, string? failure = null) => FirebaseAnalyticsManager.LogEvent("property_purchase_" + what, new Dictionary<string, object?>
    {
        ["property_id"] = definition?.propertyId ?? propertyId, ["property_type"] = definition?.propertyType.ToString() ?? "unknown", ["price"] = definition?.purchaseCost ?? 0, ["failure_reason"] = failure,
    });
}
