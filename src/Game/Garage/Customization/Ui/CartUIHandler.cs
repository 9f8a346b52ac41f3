using System.Globalization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What waits to be paid, with a way out for each thing, and the way on.
public sealed class CartUIHandler : Layer
{
    static readonly Font total = new(22, 28, 700, 0, true);
    readonly Column cartContainer = new();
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
        checkoutButton = new Button(C.ToCheckout, OnCheckoutPressed, "cart").Big().Go().Height(56);
        Add(new Column(
            new Row(new Text(C.Cart, Font.Strong).Fits().Grow(), emptyCartButton), new Scroll(cartContainer.Pad(0, 8, 0, 6)).AtMost(400),
            new Rule(), new Row(new Text(C.Total).Dim().Fits().Grow(), totalPriceText).Height(52), checkoutButton).Pad(20, 14, 20, 20));
        this.Looks(Look.Panel);
        Visible = false;
        cart.OnCartUpdated.Listen(this, RefreshCart);
    }

    public void RefreshCart()
    {
        var items = cartManager.GetItems();
        Visible = items.Count > 0;
        cartContainer.Clear();
        foreach (var item in items)
        {
            if (cartContainer.Children.Count > 0) cartContainer.Add(new Rule());
            cartContainer.Add(new CartItemUI(item, cartManager));
        }
        totalPriceText.Words = Price(cartManager.GetTotalPrice());
    }

    internal static string Price(int dollars) => string.Create(CultureInfo.InvariantCulture, $"${dollars}");

    public void OnEmptyCartPressed() => cartManager.EmptyCart();

    /// What costs nothing needs no questions.
    public void OnCheckoutPressed()
    {
        if (cartManager.GetItems().Count == 0) return;
        if (cartManager.GetTotalPrice() > 0) checkoutPanel.Open(cartManager, Canvas!);
        else cartManager.Checkout();
    }
}

/// One thing in the cart.
public sealed class CartItemUI : Layer
{
    static readonly Font name = new(16, 22, 700), price = new(16, 22, 700, 0, true);

    public CartItem currentItem { get; }

    public CartItemUI(CartItem item, CartManager cart)
    {
        currentItem = item;
        Add(new Row(8,
            new Wrap(6, new Text(item.displayName, name).Whole(), new Text(Words.Fixed("({0})").With(Words.Of("fit.category." + item.categoryId)), Font.Small).Faint().Whole()).Width(182), new Spacer(),
            new Text(CartUIHandler.Price(item.price), price).Whole(),
            new Layer(new Sign("close", 16).In(Look.Cream3).Pin()) { Clicked = () => cart.RemoveFromCart(item), RingOnEdge = true }.Size(28, 28).Looks(Look.Row.Round(8))));
        this.AtLeast(height: 54).Pad(0, 4);
    }
}
