using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Beside a pump: what is in the tank, what ran and what it costs. It fills for as long as the button is held.
public sealed class FuelPanel : Asking
{
    static readonly Font amount = new(52, 56, 800, -.03f, true), label = new(14, 20, 700, .03f, true);

    readonly Text name, price;
    /// What was there before lies over what came.
    readonly Bar before = new(Look.Cream, 16) { Track = default };
    bool isKeyHeld;

    public Text fuelInfoText { get; } = new Text("", amount).Whole();
    public Text fuelAmountText { get; } = new Text("", label).Whole();
    public Text fuelCostText { get; } = new Text("", label).Whole();
    public Bar fuelFillBar { get; } = new(Look.Road, 16);
    public Button Fill { get; }
    public override bool IsOfPlace => true;

    public FuelPanel()
    {
        NamesPrice = true;
        Answer = Fill = new Button(F.Hold, () => isKeyHeld = Lever.IsHeld).Big().Go();
        Content = new Column(12,
            new Row(14, new Sign("fuel", 28), name = new Text("", Font.Head).Fits().Grow(), new Row(0, price = new Text("", label).Whole()).Pad(10, 4).Looks(Look.Gear)),
            fuelInfoText,
            new Layer(fuelFillBar, before),
            new Row(8, new Text(F.Litres, label).Faint().Whole(), fuelAmountText, new Spacer(), new Text(F.Cost, label).Faint().Whole(), fuelCostText),
            Fill).Pad(22).Looks(Look.Hud);
        this.Poll(() => IsFilling, static (_, isHeld) => { if (isHeld) FuelManager.Instance?.StartFuelFill(); else FuelManager.Instance?.StopFuelFill(); });
    }

    static Lever Lever => GameHost.Current.Input[Controls.Answer];
    /// By the key that it was asked with, by mouse or by finger.
    bool IsFilling => (isKeyHeld &= Lever.IsHeld) || Fill.IsHeld;

    public void Name(string station) => name.Words = station;

    public void Tell(float amount, float capacity, float filled, float perLitre)
    {
        var culture = GameHost.Current.Texts.Culture;
        fuelInfoText.Words = string.Create(culture, $"{amount:F1}L <size=42%><color=#A8A49C>/ {capacity:0}L</color></size>");
        fuelAmountText.Words = string.Create(culture, $"{filled:F1}L");
        fuelCostText.Words = string.Create(culture, $"${filled * perLitre:F1}");
        price.Words = F.PerLitre.With(string.Create(culture, $"{perLitre:0.00}"));
        (fuelFillBar.Value, before.Value) = (capacity > 0 ? amount / capacity : 0, capacity > 0 ? (amount - filled) / capacity : 0);
    }
}
