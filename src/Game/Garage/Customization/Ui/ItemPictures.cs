/*
 * Chooses what a card shows. Of goes by the item's type first and by its category after that:
 * colours become a Swatch, engines an icon with their gain, and other things their photo from
 * ItemPhotos, or the category's icon if there is none.
 */
using Roadmirth.Models;
using Node = Roadmirth.Ui.Node;

namespace Roadmirth.Game.Garage;

/// What stands on a thing's card: its colour, or the part itself on this truck.
static class ItemPictures
{
    static readonly Color[] rainbow = [new(0xE5533D), new(0xF2B632), new(0x4C9F70), new(0x2F7FA6), new(0x7B5EA7)];
    static readonly Font more = new(28, 34, 800, -.01f);

    /// <summary>
    /// The order counts: the type decides before the category is looked at. Stripes and seats
    /// without a material show the truck's own colours. A seat material with a single colour gives
    /// cover and seam the same one, as [^1] is then [0].
    /// </summary>
    public static Node Of(string vehicle, string category, CustomizationItemData item, int index) => item.itemType switch
    {
        CustomizationItemType.PaintCustomColor => new Swatch(rainbow),
        CustomizationItemType.PaintPreset => new Swatch([item.paintColor]),
        CustomizationItemType.EngineUpgrade => Engine(vehicle, item),
        _ when category == "Stripes" => new Swatch([item.variantMaterial?.Colours[0] ?? Of(Fleet.Get(vehicle).Finishes[Slot.Paint2].Colour)]),
        _ when category == "Seats" => new Swatch([item.variantMaterial?.Colours[0] ?? new(Cabins.Style(vehicle).Leather)]) { Seam = item.variantMaterial?.Colours[^1] ?? new(Cabins.Style(vehicle).Seam) },
        _ => ItemPhotos.Of(vehicle, category, index) ?? new Sign(CustomizationPins.IconOf(category), 32).In(Look.Cream3).Pin(),
    };

    static Color Of(Vector3 colour) => Color.Of(colour.X, colour.Y, colour.Z);

    /// They all look alike: what counts is what they add.
    static Node Engine(string vehicle, CustomizationItemData item)
    {
        // Without an upgrade the gain is 0. Below .01 no figure is shown; .153 reads "+15%".
        float stock = Content.Get<Simulation.TruckData>(vehicle)!.Engine.Kilowatts, gain = (item.engineUpgrade?.directPowerHP ?? stock) / stock - 1;
        return new Row(10, new Sign("engine", 32).In(Look.Cream2), gain < .01f ? null : new Text(Words.Fixed("+{0}%").With(MathF.Round(gain * 100)), more).Whole()).Packed(Align.Center).Pin();
    }

    sealed class Swatch(Color[] colours) : Drawn
    {
        /// Between the tubes of a seat's cover.
        public Color? Seam { get; init; }

        protected override void Draw(Pen pen)
        {
            var (width, height) = (Place.Width, Place.Height);
            // One colour fills the card, and the loop below then has no pair to draw.
            if (colours.Length == 1) pen.Box(new(0, 0, width, height), new() { Fill = colours[0] });
            // Each strip blends two neighbours: five colours on a width of 200 make four strips,
            // from 0, 50, 100 and 150. The extra .5 lets them overlap, so no gap shows between
            // them.
            for (int i = 0; i + 1 < colours.Length; i++) pen.Across(new(i * width / (colours.Length - 1), 0, width / (colours.Length - 1) + .5f, height), 0, colours[i], colours[i + 1]);
            if (Seam is not { } seam) return;
            const int tubes = 4;
            // Three lines part four tubes. Each is 3 wide and set back by half of that: on a width
            // of 200 they begin at 48.5, 98.5 and 148.5.
            for (int i = 1; i < tubes; i++) pen.Box(new(i * width / tubes - 1.5f, 0, 3, height), new() { Fill = seam });
        }
    }
}
