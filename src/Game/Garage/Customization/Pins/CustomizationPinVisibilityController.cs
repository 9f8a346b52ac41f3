/*
 * Decides for each of its pins whether it shows: the pin must belong to the present view, pins
 * must not be hidden altogether, and a condition must be met by what the truck wears. RefreshPins
 * goes through the whole list again after a change of item, category or view, and reads the tags
 * for conditions from the manager on its way.
 */
namespace Roadmirth.Game.Garage;

/// Shows the pins of the present view, and hides those whose condition doesn't hold.
public sealed class CustomizationPinVisibilityController : Component
{
    /// <summary>
    /// By category, the tag of what is applied there; empty when the manager knows none.
    /// </summary>
    readonly Dictionary<string, string> activeConditionTags = [];

    public required CustomizationManager customizationManager { get => field; init; }
    public required IReadOnlyList<CustomizationPin> pins { get; init; }
    /// <summary>
    /// While set, hides all pins of this list, whatever their view. MarkerLightsGarage sets it for
    /// its lights mode; its own pins aren't in the list and stay.
    /// </summary>
    public bool isHideExteriorPins { get; set; }

    protected override void OnEnabled()
    {
        customizationManager.OnCustomizationItemChanged.Listen(this, changed => OnItemChanged(changed.CategoryId, changed.ItemId));
        customizationManager.OnCustomizationCategoryOpened.Listen(this, isOpen => { if (isOpen) RefreshPins(); });
        customizationManager.OnViewModeChanged.Listen(this, _ => RefreshPins());
    }

    public void HideExteriorPins(bool isHide)
    {
        isHideExteriorPins = isHide;
        RefreshPins();
    }

    public void ResetPins()
    {
        isHideExteriorPins = false;
        activeConditionTags.Clear();
        RefreshPins();
    }

    public void RefreshPins()
    {
        foreach (var pin in pins)
        {
            bool isShown = pin.visibleInView == customizationManager.CurrentViewMode && !isHideExteriorPins;
            if (isShown && pin.HasCondition)
            {
                // Asked afresh each time, so that the answer doesn't depend on an item event
                // having come before.
                SyncConditionState(pin.activationCondition!.requiredCategoryId);
                isShown = MatchesRequiredConditionTag(pin.activationCondition);
            }
            pin.Visible = isShown;
        }
    }

    public void OnItemChanged(string categoryId, string itemId)
    {
        SyncConditionState(categoryId);
        RefreshPins();
    }

    public void SyncConditionState(string categoryId)
    {
        if (categoryId != "") activeConditionTags[categoryId] = customizationManager.GetAppliedConditionTag(categoryId) ?? "";
    }

    /// <summary>
    /// A BullBar with the tag "lamps" lets the BarLamps pin show, which asks for just that. An
    /// empty tag, a category that wasn't synced yet and a condition without tags don't match.
    /// </summary>
    public bool MatchesRequiredConditionTag(PinActivationCondition? condition) =>
        condition is { requiredConditionTags: { Length: > 0 } tags } && activeConditionTags.TryGetValue(condition.requiredCategoryId, out var tag) && tag != "" && tags.Contains(tag);
}
