using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// Where a truck has one of several variants. They are forms of its own model, or objects of which one is shown.
public sealed class CustomizationSlot(string categoryId)
{
    static readonly Dictionary<string, Fit> parts = new()
    {
        ["BullBar"] = Fit.BullBar, ["BarLamps"] = Fit.BarLamps, ["Exhaust"] = Fit.Pipes, ["RoofLamps"] = Fit.RoofLamps, ["Beacon"] = Fit.Beacon, ["Horn"] = Fit.Horn,
        ["RoofMarkers"] = Fit.RoofMarkers, ["SideMarkers"] = Fit.SideMarkers,
    };

    public static IEnumerable<string> OnModels => parts.Keys;
    public static Fit? PartOf(string categoryId) => parts.TryGetValue(categoryId, out var part) ? part : null;

    public string categoryId { get; } = categoryId;
    public Fit? part { get; } = PartOf(categoryId);
    /// The children of each are its variants, in order.
    public Group<Thing> slotRoot { get; } = new();
    public int currentIndex { get; private set; }

    /// Shows a variant: the nearest one when there are fewer. Whoever stands on a root hears the number itself.
    public void Show(int index)
    {
        currentIndex = index;
        foreach (var root in slotRoot)
        {
            if (root.Children.Count == 0) continue;
            int at = 0, shown = Math.Clamp(index, 0, root.Children.Count - 1);
            foreach (var variant in root.Children) variant.Active = at++ == shown;
            root.Get<ISlotIndexReceiver>()?.OnSlotIndex(index);
        }
    }
}

/// On a slot's root: is told which variant was chosen.
public interface ISlotIndexReceiver
{
    void OnSlotIndex(int index);
}
