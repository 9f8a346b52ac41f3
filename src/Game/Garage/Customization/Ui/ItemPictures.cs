namespace Roadmirth.Game.Garage;

/// What stands on a thing's card: its colour, or the part itself on this truck.
static class ItemPictures
{
    static readonly Color[] rainbow = [new(0xE5533D), new(0xF2B632), new(0x4C9F70), new(0x2F7FA6), new(0x7B5EA7)];

    public static Node Of(string vehicle, string category, CustomizationItemData item, int index) => item.itemType switch
    {
        CustomizationItemType.PaintCustomColor => new Swatch(rainbow),
        CustomizationItemType.PaintPreset => new Swatch([item.paintColor]),
        CustomizationItemType.MaterialVariant when item.variantMaterial is { } material && category is "Stripes" => new Swatch([.. material.Colours]),
        _ => (Node?)ItemPhotos.Of(vehicle, category, index) ?? new Sign(CustomizationPins.IconOf(category), 32).In(Look.Cream3).Pin(),
    };

    sealed class Swatch(Color[] colours) : Drawn
    {
        protected override void Draw(Pen pen)
        {
            if (colours.Length == 1) { pen.Box(new(0, 0, Place.Width, Place.Height), new() { Fill = colours[0] }); return; }
            float part = Place.Width / (colours.Length - 1);
            for (int i = 0; i + 1 < colours.Length; i++) pen.Across(new(i * part, 0, part + .5f, Place.Height), 0, colours[i], colours[i + 1]);
        }
    }
}
