using System.Collections.Concurrent;

namespace Roadmirth.Game.Garage;

/// Pictures of all parts on each truck, photographed ahead: one sheet for each truck.
public static class ItemPhotos
{
    public const int Wide = 192, High = 117, Across = 8;
    static readonly ConcurrentDictionary<string, Picture?> sheets = [];

    public static string FileOf(string vehicle) => Content.File($"pictures/parts/{vehicle}.webp");

    /// In the order of the sheet.
    public static List<(string Category, int Index)> On(string vehicle) => [.. CustomizationCatalogue.Of(vehicle).Where(static category => PartStudio.Knows(category.categoryId))
        .SelectMany(static category => category.items.Select((item, index) => (item, category.categoryId, index)))
        .Where(static one => one.item.itemType is CustomizationItemType.SlotPart or CustomizationItemType.PaintSkin or CustomizationItemType.MaterialVariant).Select(static one => (one.categoryId, one.index))];

    /// On any thread, before the shop opens: unpacking a sheet takes longer than a picture may.
    public static Picture? Prepare(string vehicle) => sheets.GetOrAdd(vehicle, static name => Picture.Unpacked(FileOf(name)));

    public static Node? Of(string vehicle, string category, int index)
    {
        if (Prepare(vehicle) is not { } sheet) return null;
        int at = On(vehicle).IndexOf((category, index));
        return at < 0 ? null : new Cutting(sheet, new((at % Across + .5f) * Wide, (at / Across + .5f) * High));
    }

    sealed class Cutting(Picture sheet, Vector2 middle) : Drawn
    {
        protected override void Draw(Pen pen) => pen.Window(sheet, new(0, 0, Place.Width, Place.Height), middle, Place.Width / (Wide - 2), radius: 10);
    }
}
