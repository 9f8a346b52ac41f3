/*
 * Ties the pins to the anchors of the truck on show. The anchors are looked up at the start, when
 * the preview changes and when the shop reports an opened category; after that, each late update
 * moves the visible pins over their points and spreads them. A click comes back through
 * OnPinClicked, which opens the pin's category in the customization manager.
 */
namespace Roadmirth.Game.Garage;

/// Lets each pin follow its part of the truck on show, and opens what it stands for.
[Order(200)]
public sealed class CustomizationPinManager : Component
{
    public required CustomizationManager customizationManager { get => field; init; }
    public required GarageCameraManager cameraManager { get => field; init; }
    public TruckPreviewManager? truckPreviewManager { get => field.IfAlive; init; }
    public required IReadOnlyList<CustomizationPin> pinPoints { get; init; }
    /// With those that others show and hide.
    public List<CustomizationPin> All => field ??= [.. pinPoints];

    protected override void OnStart()
    {
        customizationManager.OnCustomizationCategoryOpened.Listen(this, isOpen => { if (isOpen) SpawnPins(); });
        truckPreviewManager?.OnPreviewChanged.Listen(this, ResolvePinAnchors);
        // A truck may be on show already, and no event would come for it.
        ResolvePinAnchors(truckPreviewManager?.CurrentPreviewRoot);
    }

    /// <summary>
    /// Until Initialize has run, a pin has no manager, and a click on it opens nothing.
    /// </summary>
    public void SpawnPins()
    {
        ResolvePinAnchors(truckPreviewManager?.CurrentPreviewRoot);
        foreach (var pin in pinPoints) pin.Initialize(this);
    }

    public void ResetPins() => SpawnPins();

    public void OnPinClicked(CustomizationPin pin)
    {
        Game.Log.Info($"Pin clicked: {pin.categoryId}");
        customizationManager.OpenCustomizationCategory(pin.categoryId, pin.cameraMode, pin.FocusPoint);
    }

    /// The first marker of an id counts.
    public Dictionary<string, Thing> BuildAnchorLookup(Thing? previewRoot)
    {
        // Stays empty without a root; anchors with an empty id are left out.
        var found = new Dictionary<string, Thing>();
        foreach (var anchor in previewRoot?.All<CustomizationPinAnchor>() ?? [])
            if (anchor.AnchorId != "" && !found.TryAdd(anchor.AnchorId, anchor.Thing)) Game.Log.Warn($"[CustomizationPinManager] Duplicate customization anchor id '{anchor.AnchorId}' found under '{previewRoot!.Name}'.");
        return found;
    }

    /// <summary>
    /// A pin without an anchor gets null, and UpdatePosition then makes it invisible. With no truck
    /// at all that holds for each pin here, without a warning. Pins that others added to All aren't
    /// touched: their owner resolves them.
    /// </summary>
    public void ResolvePinAnchors(Thing? previewRoot)
    {
        var anchors = BuildAnchorLookup(previewRoot);
        foreach (var pin in pinPoints)
        {
            pin.SetResolvedWorldPoint(anchors.GetValueOrDefault(pin.AnchorId));
            if (previewRoot != null && pin.FocusPoint == null) Game.Log.Warn($"[CustomizationPinManager] No anchor or fallback world point found for pin '{pin.categoryId}'.");
        }
    }

    protected override void OnLateUpdate()
    {
        if (!customizationManager.isCustomizing) return;
        // Goes through All, so that the marker light pins are placed too. Spread reads the Wanted
        // that UpdatePosition sets, so it has to come after.
        foreach (var pin in All) if (pin.Visible) pin.UpdatePosition(cameraManager.ActiveCamera);
        CustomizationPin.Spread(All);
    }
}
