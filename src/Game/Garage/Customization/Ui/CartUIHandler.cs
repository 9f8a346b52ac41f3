/*
 * Shows the cart as a list of rows with a total, and leads on to paying. The state lives in the
 * CartManager: its OnCartUpdated runs RefreshCart, which rebuilds the rows and sets the height,
 * the total and the pay button anew. The buttons therefore act on the cart and leave the rows
 * alone. A cart with a price goes to the CheckoutDiscountPanel, and a free one is checked out at
 * once.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What waits to be paid, with a way out for each thing, and the way on.
public sealed class CartUIHandler : Layer
{
    /// <summary>
    /// Whatever is added to the panel outside the list has to be added to around as well, or a long
    /// list pushes the panel beyond Most.
    /// </summary>
    const float edge = 7, around = 172; // units: above and below the things; all that is no list
    static readonly Font total = new(22, 28, 700, 0, true);
    readonly Column cartContainer = new();
    readonly Scroll list;
    readonly Text totalPriceText = new Text("", total).Whole();
    readonly CheckoutDiscountPanel checkoutPanel;

    public Button checkoutButton { get; }
    public Node emptyCartButton { get; }
    public bool IsPaying => checkoutPanel.IsOpen;
    public CartManager cartManager { get; }

    public CartUIHandler(CartManager cart, CheckoutDiscountPanel checkout)
    {
        (cartManager, checkoutPanel) = (cart, checkout);
        emptyCartButton = new Row(8, new Sign("trash", 18), new Text(C.Empty, Font.Small).Whole()) { Clicked = OnEmptyCartPressed, RingOnEdge = true }.Pad(8, 4).Looks(Look.Row.Round(10));
        checkoutButton = new Button("", OnCheckoutPressed, "cart").Big().Go().Height(56);
        Add(new Column(
            new Row(new Text(C.Cart, Font.Strong).Fits().Grow(), emptyCartButton), list = new Scroll(cartContainer.Pad(0, edge)),
            new Rule(), new Row(new Text(C.Total).Dim().Fits().Grow(), totalPriceText).Height(52), checkoutButton).Pad(20, 14, 20, 20));
        this.Looks(Look.Panel);
        Visible = false;
        cart.OnCartUpdated.Listen(this, RefreshCart);
    }

    /// How high it may become: a longer list scrolls, and the way on stays in sight.
    public float Most { private get; set { field = value; FitList(); } } = 376;

    /// <summary>
    /// A row counts its 54 units and a rule of 1, less the rule that the first row lacks, plus 7
    /// above and below. Three things give 3 * 55 - 1 + 14 = 178; four would give 233, but with Most
    /// at 376 the list stops at 204 and scrolls.
    /// </summary>
    void FitList() => list.Height(Math.Min(cartManager.GetItems().Count * (CartItemUI.High + 1) - 1 + 2 * edge, Most - around));

    /// Also to what waits below the edge.
    public override bool Take(Key key)
    {
        if (key is not (Key.Up or Key.Down) || Canvas is not { Focus: { } focus } canvas) return false;
        CartItemUI[] rows = [.. cartContainer.Children.OfType<CartItemUI>()];
        // Gives -1 both when the focus is on no row and when Up is pressed on the first one. Like
        // a step past the last row, that returns false, and the key is not used up here.
        int next = Array.FindIndex(rows, row => row.Out == focus) is >= 0 and var here ? here + (key == Key.Down ? 1 : -1) : -1;
        if (next < 0 || next >= rows.Length) return false;
        canvas.Focus = rows[next].Out;
        return true;
    }

    public void RefreshCart()
    {
        // The rows are made anew on each change and not matched with the old ones, so nothing may
        // hold on to a CartItemUI across an update.
        var items = cartManager.GetItems();
        Visible = items.Count > 0;
        cartContainer.Clear();
        foreach (var item in items)
        {
            // Rules stand only between rows, one fewer than the things, which is what FitList
            // counts on.
            if (cartContainer.Children.Count > 0) cartContainer.Add(new Rule());
            cartContainer.Add(new CartItemUI(item, cartManager));
        }
        FitList();
        totalPriceText.Words = MoneyFormatter.Format(cartManager.GetTotalPrice());
        checkoutButton.Words = C.Pay.With(totalPriceText.Words);
    }

    public void OnEmptyCartPressed() => cartManager.EmptyCart();

    /// What costs nothing needs no questions.
    public void OnCheckoutPressed()
    {
        // An empty cart does nothing here, so neither the panel nor Checkout is reached without a
        // thing to pay for.
        if (cartManager.GetItems().Count == 0) return;
        if (cartManager.GetTotalPrice() > 0) checkoutPanel.Open(cartManager, Canvas!);
        else cartManager.Checkout();
    }
}

/// One thing in the cart.
public sealed class CartItemUI : Layer
{
    /// <summary>
    /// FitList multiplies by this instead of measuring, so a row has to keep this height whatever
    /// it shows.
    /// </summary>
    internal const float High = 54;
    static readonly Font name = new(16, 22, 700), price = new(16, 22, 700, 0, true);

    public CartItem currentItem { get; }
    /// Takes it out of the cart.
    public Node Out { get; }

    public CartItemUI(CartItem item, CartManager cart)
    {
        currentItem = item;
        Add(new Row(8,
            new Column(new Text(item.displayName, name).Fits(), new Text(Words.Of("fit.category." + item.categoryId), Font.Small).Faint().Fits()).Grow(),
            new Text(MoneyFormatter.Format(item.price), price).Whole(),
            Out = new Layer(new Sign("close", 16).In(Look.Cream3).Pin()) { Clicked = () => cart.RemoveFromCart(item), RingOnEdge = true }.Size(28, 28).Looks(Look.Row.Round(8))));
        this.Height(High).Pad(0, 4);
    }
}
