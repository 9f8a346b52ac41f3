/*
 * Lays out the shop over the garage and switches it between two states: the truck with its pins,
 * and a category with its row of cards. Tabs, the back key and the apply button are passed to the
 * handler, while ShowCategory, ShowSwatch, ShowSuccess and SetButtonHighlight only change what is
 * seen. Polls keep the key hints and the fading in step with the cart and with whatever screen is
 * on top, so no call is needed for those.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// The shop over the garage: pins on the truck, or the things of one category, with whatever they need beside them. What it
/// does is up to its CustomizationUIHandler.
public sealed class CustomizationScreen : Screen
{
    public const string Key = "CustomizationPanel";
    const float top = 112, cards = 220; // units: where panels begin; what the cards take below
    static readonly Skin swatchRim = new(new Paint { Radius = 10, Line = new(0xFFF6E6, .6f), LineWidth = 2 });
    static readonly Font category = new(22, 28, 700);

    /// <summary>
    /// Shared with tabs: Turn moves it for the keys, Press then reads it, and SetButtonHighlight
    /// sets it from code.
    /// </summary>
    readonly Live<int> tab = new(0);
    readonly Tabs tabs;
    readonly Text categoryName = new Text("", category).OnWorld();
    readonly Node success, keysHome, keysCategory;

    public CustomizationUIHandler Handler { get; }
    /// Pins stand in it, each where its part is on the picture.
    public Layer Pins { get; } = new();
    public Row itemContainer { get; } = new(12);
    public Node itemRow { get; }
    public Node paintPickerPanel { get; }
    public ColourPicker paintPicker { get; } = new();
    public Layer paintSwatch { get; } = new();
    public Button applyCustomPaintButton { get; }
    public EngineDetails engineDetailsPanel { get; } = new() { Visible = false };
    /// For lamps: the same picker, without a price.
    public Node colorPanel { get; }
    public ColourPicker lightPicker { get; } = new();
    public CartUIHandler Cart { get; }

    /// <summary>
    /// Null when no pin is visible, and Arrive then leaves the focus empty.
    /// </summary>
    public override Node? First => Pins.Children.FirstOrDefault(static pin => pin.Visible);

    public CustomizationScreen(CustomizationUIHandler handler, CartUIHandler cart)
    {
        (Handler, Cart, ShowsWorld) = (handler, cart, true);
        // The order counts: the index from 0 to 3 is what OnTab and SetButtonHighlight work with,
        // and the signs are matched to the names by place.
        tabs = new Tabs(tab, C.Exterior, C.Interior, C.Engine, C.Paint).Signs("truck", "seat", "engine", "paint").Solid();
        tabs.Tapped.Listen(this, handler.OnTab);
        applyCustomPaintButton = new Button(C.ApplyColour, handler.ApplyCustomPaintColor);
        Behind = new Layer(
            new Shade(new(0x121114, .55f), new(0x121114, 0)).Height(110).Pin(start: 0, top: 0, end: 0),
            new Shade(new(0x121114, 0), new(0x121114, .72f)).Height(300).Pin(start: 0, end: 0, bottom: 0));
        // The paint picker, the lamp picker and the engine details are pinned to the same spot, so
        // showing one means hiding the other two.
        var shop = new Layer(Pins.Unmirrored(),
            Bars.Top(this, C.Title, tabs, Bars.Money(PlayerEconomyManager.Instance?.Money ?? new(0), MoneyFormatter.Format), handler.GoBack),
            paintPickerPanel = new Column(new Row(new Text(C.CustomColour, Font.Strong).Fits().Grow(), paintSwatch.Size(36, 36)).Pad(0, 0, 0, 14), paintPicker, applyCustomPaintButton.Pad(0)).Pad(18).Width(264).Looks(Look.Panel).Pin(start: 48, top: top),
            colorPanel = new Column(14, new Text(C.MarkerColour, Font.Strong).Fits(), lightPicker).Pad(18).Width(264).Looks(Look.Panel).Pin(start: 48, top: top),
            engineDetailsPanel.Width(264).Pin(start: 48, top: top),
            cart.Width(328).Pin(end: 48, top: top),
            categoryName.Pin(start: 48, bottom: 228),
            itemRow = new Scroll(itemContainer.Pad(48, 4, 48, 4), sideways: true).Height(160).Pin(start: 0, end: 0, bottom: 60),
            success = new Row(12, new Sign("check", 28), new Text(C.Done, Font.Head).Whole()).Pad(24, 14).Looks(Look.Hud).Untouchable().Pin(top: 120),
            keysHome = Keys((Ui.Key.Accept, T.KeySelect), (Ui.Key.Left, G.KeyChoose), (Ui.Key.TabLeft, C.KeyTabs), (Ui.Key.Back, T.KeyBack)),
            keysCategory = Keys((Ui.Key.Accept, C.KeyTry), (Ui.Key.Left, G.KeyChoose), (Ui.Key.TabLeft, C.KeyTabs), (Ui.Key.Back, T.KeyBack)));
        // Hides the hints while another screen is in front. It works through Alpha because
        // ShowCategory uses Visible to choose between the two rows, and each would undo the other.
        this.Poll(() => Canvas!.Top == this, (_, isFront) => (keysHome.Alpha, keysCategory.Alpha) = isFront ? (1, 1) : (0, 0));
        Content = shop.Poll(() => Cart.IsPaying, static (all, isPaying) => all.Alpha = isPaying ? .01f : 1); // then only the truck and its price count; a trace is left for the focus to come back to
        (paintPickerPanel.Visible, colorPanel.Visible, success.Visible) = (false, false, false);
        // Comes last, since it sets nodes that are made above.
        ShowCategory(null);
    }

    /// The way to the checkout has a key of its own, once there is something to pay.
    Node Keys(params ReadOnlySpan<(Key, Words)> keys)
    {
        // Runs once for each of the two hint rows, so both get the hint for paying; it follows the
        // visibility of the cart, which is hidden while empty.
        var row = Bars.Hints(null, keys);
        row.Add(new Row(8, Drive.KeyHint.Cap(CustomizationUIHandler.ToCheckout), new Text(C.KeyPay, new(14, 20, 600)).Dim().Whole()).Poll(() => Cart.Visible, static (pays, isAny) => pays.Visible = isAny));
        return row.Height(28).Pin(start: 48, bottom: 20);
    }

    /// Null: the truck with its pins.
    public void ShowCategory(CustomizationCategoryData? open, bool isEmpty = false)
    {
        // isEmpty asks for the category state without a category: with null and true the row shows
        // under a blank name, with null and false the pins come back.
        bool isOpen = open != null || isEmpty;
        (Pins.Visible, itemRow.Visible, categoryName.Visible, keysHome.Visible, keysCategory.Visible) = (!isOpen, isOpen, isOpen, !isOpen, isOpen);
        categoryName.Words = open?.displayName ?? "";
    }

    public void SetButtonHighlight(int index) => tab.Now = index;
    public void ShowSuccess(bool isShown) => success.Visible = isShown;
    /// <summary>
    /// Takes the rim from the shared skin and changes only the fill, in a new skin each time, so
    /// the shared one stays as it is.
    /// </summary>
    public void ShowSwatch(Color colour) => paintSwatch.Looks(new(swatchRim.Rest with { Fill = colour }));

    /// <summary>
    /// What is left for the cart between its top and the cards, with 12 to spare: a height of 800
    /// gives 800 - 112 - 220 - 12 = 456.
    /// </summary>
    public override void Fit(Vector2 size) => Cart.Most = size.Y - top - cards - 12;

    public override void Arrive()
    {
        base.Arrive();
        Handler.customizationManager.OnCustomizationPanelToggle(true);
        // The handler knows which tab is meant, so on each arrival the highlight is taken from
        // there and not from what tab last held.
        SetButtonHighlight(Handler.SeenTab);
        Canvas!.Focus = First;
    }

    public override bool Press(Key key)
    {
        // Counts as handled in each case, so whether the shop closes is for the handler to decide.
        if (key == Ui.Key.Back) { Handler.GoBack(); return true; }
        if (!tabs.Turn(key)) return false;
        // Turn has already moved tab, so the handler gets the new index.
        Handler.OnTab(tab.Now);
        return true;
    }
}
