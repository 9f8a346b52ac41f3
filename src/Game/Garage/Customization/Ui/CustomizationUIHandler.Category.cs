/*
 * Fills the shop's screen with one category's cards and decides what a press on a card does.
 * ShowCategoryUI sets currentCategory first, because UpdateSelectedUI and FocusLater go by that
 * field and not by an argument. BuildItemButtons then makes one card for each item in the same
 * order, so an index means both the card and the item. From OnCard a thing he owns goes to Wear
 * and is saved, a colour of his own opens the picker, and anything else goes into the cart and is
 * only previewed.
 */
using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Garage;

/// One category's cards.
public sealed partial class CustomizationUIHandler
{
    public void ShowCategoryUI(string categoryID)
    {
        activeCategories = customizationManager.GetVehicleCategories();
        // Remembered before FocusLater moves the focus to a card: CloseCategoryUI gives it back if
        // it can still be reached.
        leftFrom = Screen.Canvas?.Focus;
        Screen.engineDetailsPanel.Visible = false;
        Game.Log.Info($"Current Open Category {categoryID}");
        // The numbers are those of OnTab. Other categories light up the view he is in, 0 outside
        // or 1 inside.
        Screen.SetButtonHighlight(categoryID switch { "Engine" => 2, "Paint" => 3, _ => SeenTab });
        currentCategory = activeCategories.FirstOrDefault(category => category.categoryId == categoryID);
        Screen.ShowCategory(currentCategory, isEmpty: currentCategory == null);
        if (currentCategory is not { } open) { currentSelectedIndex = -1; return; }
        BuildItemButtons(open);
        UpdateSelectedUI(customizationManager.GetAppliedSelectionIndex(categoryID, 0));
        FocusLater(open);
    }

    /// Cards have their places by then.
    async Routine FocusLater(CustomizationCategoryData open)
    {
        await NextFrame;
        // A frame has passed: the category may have been closed or changed, and -1 would be no
        // place in the list.
        if (currentCategory == open && currentSelectedIndex >= 0) Screen.Canvas?.Focus = currentItemButtons[currentSelectedIndex];
    }

    public void BuildItemButtons(CustomizationCategoryData category)
    {
        ClearCards();
        for (int i = 0; i < category.items.Count; i++)
        {
            // A copy for each round, since the card's action runs much later: all of them would
            // share i, which by then equals the number of items.
            int index = i;
            var (item, card) = (category.items[i], new CustomizationUIButton());
            // A colour of his own never counts as owned, so a press on it leads to the picker and
            // not to Wear. Default items need no entry among the owned ones.
            bool isOwned = item.itemType != CustomizationItemType.PaintCustomColor && (item.isDefault || customizationManager.IsItemOwned(item.itemId));
            card.Setup(item, ItemPictures.Of(customizationManager.activeVehicle?.vehicle ?? "", category.categoryId, item, index), isOwned, () => OnCard(category, item, index));
            Screen.itemContainer.Add(card);
            currentItemButtons.Add(card);
        }
    }

    void ClearCards()
    {
        Screen.itemContainer.Clear();
        currentItemButtons = [];
        (currentCustomPaintItem, currentCustomPaintIndex, Screen.paintPickerPanel.Visible, Screen.engineDetailsPanel.Visible) = (null, -1, false, false);
    }

    void OnCard(CustomizationCategoryData category, CustomizationItemData item, int index)
    {
        if (category.categoryId == "Horn") SoundManager.Instance?.PlayClip(item.previewAudioClip);
        // Worked out again at the press, as he may have bought it since the card was built.
        bool isOwned = item.itemType != CustomizationItemType.PaintCustomColor && (item.isDefault || customizationManager.IsItemOwned(item.itemId));
        if (isOwned && customizationManager.HasPaidColour(category.categoryId))
        {
            // Nothing is worn and no selection moves until he agrees. Keeping the colour does
            // nothing at all.
            Question.Says(C.Replace, C.KeepColour, isFinal: true).ShowDialogPopup(C.ReplaceColour, C.ReplaceWhy, () => Wear(category, item, index), static () => { });
            return;
        }
        if (item.itemType == CustomizationItemType.PaintCustomColor) OpenPicker(item, index);
        else if (isOwned) { Wear(category, item, index); return; }
        else
        {
            cartManager.AddToCart(category.categoryId, item, index);
            Screen.paintPickerPanel.Visible = false;
            customizationManager.PreviewCustomization(category.categoryId, index, item.itemId);
        }
        UpdateSelectedUI(index);
    }

    /// His already: on it goes, for good.
    void Wear(CustomizationCategoryData category, CustomizationItemData item, int index)
    {
        Screen.paintPickerPanel.Visible = false;
        customizationManager.ApplyCustomization(category.categoryId, index, item.itemId);
        customizationManager.SaveCustomization();
        // What he wears now takes the place of whatever he was trying on here, so that must not
        // stay in the cart.
        cartManager.RemoveCategory(category.categoryId);
        UpdateSelectedUI(index);
        // a card that was tried on before may be his by now
        if (currentCategory == category) foreach (var (card, at) in currentItemButtons.Select(static (card, at) => (card, at))) card.SetSelected(at == index);
    }

    public void UpdateSelectedUI(int selectedIndex)
    {
        if (currentCategory is not { items.Count: > 0 } open)
        {
            (currentSelectedIndex, Screen.engineDetailsPanel.Visible) = (-1, false);
            return;
        }
        // Kept within the list: of 5 items, 7 becomes 4 and -1 becomes 0. The remembered value is
        // the corrected one.
        savedSelections[open.categoryId] = currentSelectedIndex = Math.Clamp(selectedIndex, 0, open.items.Count - 1);
        for (int i = 0; i < currentItemButtons.Count; i++) currentItemButtons[i].SetSelected(i == currentSelectedIndex);
        Screen.engineDetailsPanel.Bind(open.items[currentSelectedIndex]);
    }

    public void HighlightSavedSelections(List<CustomizationEntry> entries)
    {
        // An empty list forgets nothing; any other replaces all that was remembered, while the
        // overload for one entry touches only its own category.
        if (entries.Count == 0) return;
        savedSelections.Clear();
        foreach (var entry in entries) savedSelections[entry.categoryId] = entry.selectedIndex;
        HighlightOpen();
    }

    public void HighlightSavedSelections(CustomizationEntry entry)
    {
        savedSelections[entry.categoryId] = entry.selectedIndex;
        HighlightOpen();
    }

    void HighlightOpen() { if (currentCategory is { } open && savedSelections.TryGetValue(open.categoryId, out int index)) UpdateSelectedUI(index); }
}
