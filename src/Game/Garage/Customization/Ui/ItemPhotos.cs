using System.Collections.Concurrent;

namespace Roadmirth.Game.Garage;

/// Pictures of all parts on each truck, photographed ahead: one sheet for each truck.
static class ItemPhotos
{
    public const int Wide = 128, High = 78, Across = 8;
    static readonly ConcurrentDictionary<string, Picture?> sheets = [];

    public static string FileOf(string vehicle) => Content.File($"pictures/parts/{vehicle}.webp");

    /// In the order of the sheet.
    public static IEnumerable<(string Category, int Index)> On(string vehicle) => CustomizationCatalogue.Of(vehicle)
        .SelectMany(category => category.items.Select((item, index) => (item, category.categoryId, index))).Where(static one => IsPhotographed(one.item, one.categoryId)).Select(static one => (one.categoryId, one.index));

    static bool IsPhotographed(CustomizationItemData item, string category) =>
        item.itemType is CustomizationItemType.SlotPart or CustomizationItemType.PaintSkin or CustomizationItemType.EngineUpgrade || item.itemType == CustomizationItemType.MaterialVariant && (category != "Stripes" || item.variantMaterial == null);

    public static Node? Of(string vehicle, string category, int index)
    {
        if (sheets.GetOrAdd(vehicle, static name => File.Exists(FileOf(name)) ? new Picture(FileOf(name)) : null) is not { } sheet) return null;
        int at = On(vehicle).ToList().IndexOf((category, index));
        return at < 0 ? null : new Cutting(sheet, new((at % Across + .5f) * Wide, (at / Across + .5f) * High));
    }

    sealed class Cutting(Picture sheet, Vector2 middle) : Drawn
    {
        protected override void Draw(Pen pen) => pen.Window(sheet, new(0, 0, Place.Width, Place.Height), middle, Place.Height / High, radius: 10);
    }
}
