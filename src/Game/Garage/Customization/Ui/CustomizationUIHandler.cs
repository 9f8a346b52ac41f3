using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Runs the shop's screen: shows categories, lets things be tried on, and puts into the cart what costs money.
public sealed partial class CustomizationUIHandler : Component
{
    /// The one key that no menu has.
    public static readonly Control ToCheckout = new("checkout", [Scan.C], Pad.North) { Always = true };
    readonly Dictionary<string, int> savedSelections = [];
    List<CustomizationUIButton> currentItemButtons = [];
    IReadOnlyList<CustomizationCategoryData> activeCategories = [];
    CustomizationCategoryData? currentCategory;
    CustomizationItemData? currentCustomPaintItem;
    int currentSelectedIndex = -1, currentCustomPaintIndex = -1;
    Node? leftFrom;
    Routine hiding;

    public required CustomizationManager customizationManager { get => field; init; }
    public required CartManager cartManager { get => field; init; }
    public CustomizationExitConfirm ExitConfirm { get; private set; } = null!;
    /// What he is asked before he loses something.
    public PopupBase Question { get; } = new();
    /// Seconds of real time that a success is shown.
    public float checkoutSuccessDuration { get; init; } = 1.2f;
    public CustomizationScreen Screen { get => field ??= Build(); }

    CustomizationScreen Build()
    {
        var screen = new CustomizationScreen(this, new(cartManager, new(Question)));
        screen.paintPicker.Changed.Listen(screen, _ => OnPickerChanged());
        screen.Closed.Listen(screen, () => customizationManager.OnCustomizationPanelToggle(false));
        ExitConfirm = new() { cart = cartManager, prompt = Question };
        ExitConfirm.onExit.Listen(screen, screen.Close);
        return screen;
    }

    protected override void OnCreated()
    {
        Thing.Add(new Thing("Question", Question));
        Game.Input[ToCheckout].Pressed.Listen(this, () => { if (Screen is { IsOpen: true, Canvas.Top: var top } && top == Screen) Screen.Cart.OnCheckoutPressed(); });
    }

    // ---- Ways ----

    /// Of what he sees: he may have looked inside before he came here.
    public int SeenTab => customizationManager.CurrentViewMode == GarageViewMode.Interior ? 1 : 0;

    public void OnTab(int index)
    {
        if (currentCategory != null) CloseCategoryUI();
        switch (index)
        {
            case 0: OnExteriorButton(); break;
            case 1: OnInteriorButton(); break;
            case 2: OnEngineButton(); break;
            default: OnPaintButton(); break;
        }
    }

    public void OnExteriorButton() => Look(0, GarageViewMode.Exterior);
    /// Towards the other seat, where everything is that can be changed.
    public void OnInteriorButton()
    {
        const float right = 34, down = 10;
        Look(1, GarageViewMode.Interior);
        GarageManager.Instance?.cameraManager?.interiorCamera.Thing.Get<CameraCabinGarage>()?.Turn(right, down);
    }
    public void OnEngineButton() => Open("Engine");
    public void OnPaintButton() => Open("Paint");

    void Look(int highlight, GarageViewMode mode)
    {
        Screen.SetButtonHighlight(highlight);
        Screen.engineDetailsPanel.Visible = false;
        customizationManager.SetViewMode(mode);
        if (Screen.Canvas is { Focus: not { Reachable: true } } canvas) canvas.Focus = Screen.First; // it stood on a pin of the other view
    }

    void Open(string category)
    {
        Look(0, GarageViewMode.Exterior);
        customizationManager.OpenCustomizationCategory(category, GarageCameraMode.FreeOrbit, null);
    }

    /// Out of the category, out of the shop. Engines and paints have tabs of their own: there he is no deeper inside.
    public void GoBack()
    {
        bool isDeeper = currentCategory is { categoryId: not ("Engine" or "Paint") };
        if (currentCategory != null)
        {
            CloseCategoryUI();
            Screen.SetButtonHighlight(SeenTab);
        }
        if (!isDeeper && !(LeavesLights?.Invoke() ?? false)) ExitConfirm.RequestExit();
    }

    /// The lamps' own mode ends first.
    public Func<bool>? LeavesLights { get; set; }

    // ---- A colour of his own ----

    void OpenPicker(CustomizationItemData item, int index)
    {
        (currentCustomPaintItem, currentCustomPaintIndex) = (item, index);
        Screen.paintPicker.Color = item.paintColor;
        Screen.paintPickerPanel.Visible = true;
        OnPickerChanged();
    }

    void OnPickerChanged()
    {
        Screen.ShowSwatch(Screen.paintPicker.Color);
        ApplyCustomPaintColor();
    }

    public void ApplyCustomPaintColor()
    {
        if (currentCategory is not { } open || currentCustomPaintItem is not { } item || currentCustomPaintIndex < 0) return;
        var colour = Screen.paintPicker.Color;
        customizationManager.PreviewPaintColor(open.categoryId, currentCustomPaintIndex, colour, item.itemId);
        cartManager.AddToCart(open.categoryId, item, currentCustomPaintIndex, colour);
        UpdateSelectedUI(currentCustomPaintIndex);
    }

    // ---- Back ----

    public void CloseCategoryUI()
    {
        ClearCards();
        (currentSelectedIndex, currentCategory) = (-1, null);
        Screen.ShowCategory(null);
        customizationManager.CloseCustomizationCategory();
        Screen.Canvas?.Focus = leftFrom is { Reachable: true } ? leftFrom : Screen.First;
    }

    public void ResetCustomizationUI()
    {
        ClearCards();
        (currentSelectedIndex, currentCategory) = (-1, null);
        Screen.SetButtonHighlight(0);
        GarageManager.Instance?.FocusFreeOrbit();
        Screen.ShowCategory(null);
    }

    public void CloseCustomization()
    {
        ResetCustomizationUI();
        cartManager.EmptyCart();
    }

    public void ShowCheckoutSuccess()
    {
        hiding.Stop();
        hiding = ShowSuccess();
        if (currentCategory is { } open) // what was bought is his now
        {
            int selected = currentSelectedIndex;
            BuildItemButtons(open);
            UpdateSelectedUI(selected);
            FocusLater(open);
        }
    }

    async Routine ShowSuccess()
    {
        try
        {
            Screen.ShowSuccess(true);
            await RealSeconds(checkoutSuccessDuration);
        }
        finally { Screen.ShowSuccess(false); }
    }
}
