/*
 * Draws one property as a card that is either owned, with till, trend and repair, or locked, with
 * price and the way there. The list panel binds each new card once through BindOwned or
 * BindLocked, and whether a property is set decides the mode from then on. Refresh rereads the
 * owned figures and does nothing on a locked card. Collecting and repairing tell the list through
 * a callback, so that its totals follow.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// One property: what its owner collects and repairs, or what it would bring him.
public sealed class PropertyCardUI : Layer
{
    public enum PropertyCardMode { Owned, LockedPreview }

    /// <summary>
    /// A change up to this size counts as flat.
    /// </summary>
    const float noticed = 1; // dollars an hour
    static readonly Font figure = new(24, 30, 800, -.01f, true), label = new(13, 16, 700, .04f);
    static readonly Icon trendUp = Icon.Named("up"), trendDown = Icon.Named("down"), trendFlat = Icon.Named("right"), tag = Icon.Named("tag"), locked = Icon.Named("lock");

    readonly Layer propertyImage = new();
    readonly Text propertyNameText = new Text("", Font.Strong).Fits(), locationText = new Text("", Font.Small).Dim().Fits();
    readonly Sign trendIcon = new("right", 18);
    readonly WayThere way = new();
    readonly Node ownedGroup, lockedGroup, lockedBadge;
    readonly Sign obstacle = new("lock", 20);
    /// <summary>
    /// Negative until the first refresh, which has nothing to compare with and so shows the flat
    /// arrow.
    /// </summary>
    float lastHourlyIncome = -1;
    Action? onCardChanged;

    public Text incomeText { get; } = new Text("", figure).Whole();
    public Text maintenanceText { get; } = new Text("", Font.Strong).Whole();
    public Text lockedIncomeText { get; } = new Text("", Font.Strong).Dim().Fits();
    public Text lockedPriceText { get; } = new Text("", figure).Whole();
    public Button collectButton { get; }
    public Button repairButton { get; }
    public PropertyRepairPaymentPanel? repairPaymentPanel { get; init; }
    public PropertyBase? property { get; private set; }
    public PropertyCardMode Mode => property != null ? PropertyCardMode.Owned : PropertyCardMode.LockedPreview;

    /// <summary>
    /// The hint for the accept key: the way there on a locked card, collecting on an owned one, and
    /// nothing while its till is empty.
    /// </summary>
    public Words Does => property == null ? way.Does : collectButton.Enabled ? P.KeyCollect : default;
    /// <summary>
    /// The list panel asks this before it shows the repair hint; both the group and the button must
    /// be visible, as the button keeps its own flag when the group is hidden.
    /// </summary>
    public bool CanRepair => ownedGroup.Visible && repairButton.Visible;

    /// Keys speak to the card, which knows what its buttons do.
    public override bool InnerFocus => false;

    public PropertyCardUI()
    {
        collectButton = new Button(P.Collect, OnCollectPressed).Small().Height(44);
        repairButton = new Button("", OnRepairPressed, "wrench").Small().Height(44);
        // This group and the locked one lie in the same layer of fixed height, and Bind shows one
        // of them, so the card keeps its size in either mode.
        ownedGroup = new Column(8, new Row(8, incomeText, trendIcon), new Row(8, repairButton.Grow(), collectButton.Grow()));
        lockedGroup = new Column(6, new Row(12, new Column(2, new Text(P.DailyIncome, label).Faint().Fits(), lockedIncomeText).Grow(), lockedPriceText), way);
        lockedBadge = new Layer(obstacle.Pin()).Size(36, 36).Looks(Look.Ghost.Round(10)).Pin(end: 16, top: 16);
        Add(new Column(12,
            propertyImage.Height(92).Clip().Looks(Look.Shelf),
            new Row(12, new Column(0, propertyNameText, locationText).Grow(), maintenanceText),
            new Layer(ownedGroup, lockedGroup).Height(82)).Pad(12, 12, 12, 14));
        Add(lockedBadge);
        (Focused, Accepted) = (static () => { }, () => { if (property != null) OnCollectPressed(); else way.Press(); });
        this.Height(264).Looks(Look.Card);
        // Only the focused card has its collect button highlighted, since the focus rests on the
        // card and not on the button.
        this.Poll(() => Canvas?.Focus == this, static (card, isFocused) => card.collectButton.Looks((isFocused ? Look.Go : Look.Plain).Round(12)));
    }

    void Bind(PropertyDefinition definition, PropertyBase? owned)
    {
        property = owned;
        (propertyNameText.Words, locationText.Words) = (definition.displayName, definition.location);
        // Emptied first, or a second Bind would lay its picture over the earlier one.
        propertyImage.Clear();
        propertyImage.Add(PropertyPictures.Of(definition.propertyId) is { } picture ? new Backdrop(picture) : new Sign("property", 48).In(Look.Cream3).Pin());
        propertyImage.Alpha = owned != null ? 1 : .5f;
        (ownedGroup.Visible, maintenanceText.Visible) = (owned != null, owned != null);
        (lockedGroup.Visible, lockedBadge.Visible) = (owned == null, owned == null);
    }

    /// <summary>
    /// The callback is stored before Refresh fills the figures; it runs after a collection and from
    /// the repair panel.
    /// </summary>
    public void BindOwned(PropertyDefinition definition, PropertyBase owned, Action onCardChanged)
    {
        this.onCardChanged = onCardChanged;
        Bind(definition, owned);
        Refresh();
    }

    public void BindLocked(PropertyDefinition definition)
    {
        // A locked card has no owner's figures to report, so a callback from an earlier binding is
        // let go.
        onCardChanged = null;
        Bind(definition, null);
        (lockedIncomeText.Words, lockedPriceText.Words) = (definition.ShownIncome(GameHost.Current.Texts.Culture), MoneyFormatter.Format(definition.purchaseCost));
        way.Bind(definition.placeId, definition.purchaseCost, definition.requiredLevel);
        // The price tag means that nothing is lacking in money or level; otherwise the badge is a
        // lock.
        obstacle.Icon = SaleTerms.Lacks(definition.purchaseCost, definition.requiredLevel) == null ? tag : locked;
    }

    public void Refresh()
    {
        if (property is not { } own) return;
        incomeText.Words = MoneyFormatter.Format((int)MathF.Round(own.storedIncome));
        (maintenanceText.Words, maintenanceText.Ink) = P.State(own.maintenanceState);
        UpdateTrend(own.GetHourlyIncome());
        collectButton.Enabled = own.storedIncome > 0;
        int cost = own.GetMaintenanceCost();
        // Needs both a state of Poor or worse and a price, because Repair refuses a cost of zero.
        repairButton.Visible = own.maintenanceState >= MaintenanceState.Poor && cost > 0;
        repairButton.Words = MoneyFormatter.Format(cost);
    }

    /// <summary>
    /// Compares with the previous refresh, not with a fixed start. From 120 to 118 the arrow points
    /// down, and at the next refresh with 118 again it is flat; from 120 to 121 it stays flat.
    /// </summary>
    void UpdateTrend(float hourly)
    {
        (trendIcon.Icon, trendIcon.Ink) = lastHourlyIncome < 0 || MathF.Abs(hourly - lastHourlyIncome) <= noticed ? (trendFlat, Look.Cream3) : hourly > lastHourlyIncome ? (trendUp, Look.Good) : (trendDown, Look.Bad);
        lastHourlyIncome = hourly;
    }

    public void OnCollectPressed()
    {
        // Accept on the card comes here without passing through the button, so the empty till is
        // checked again.
        if (property is not { storedIncome: > 0 } own) return;
        PropertyManager.Instance.Collect(own);
        // The list's totals are redrawn first, then this card, both after Collect has changed the
        // property.
        onCardChanged?.Invoke();
        Refresh();
    }

    public void OnRepairPressed()
    {
        // The extra key calls this directly for whatever card has the focus, so a locked card or a
        // hidden button must be turned away here.
        if (property is not { } own || !repairButton.Visible || repairPaymentPanel == null) return;
        repairPaymentPanel.Open(Canvas!, own, () =>
        {
            onCardChanged?.Invoke();
            Refresh();
        });
    }
}
