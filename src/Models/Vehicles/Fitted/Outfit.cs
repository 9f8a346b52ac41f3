namespace Roadmirth.Models;

/// Parts of a tractor that come in several forms. They belong to the truck's own model, so that they shade each other.
public enum Fit { Skin, BullBar, BarLamps, Pipes, RoofLamps, Beacon, Horn, RoofMarkers, SideMarkers }

/// Which form of each part a truck has; 0 is the factory's.
public readonly record struct Outfit(long Forms)
{
    const int bits = 4, most = (1 << bits) - 1;

    /// The last form that the models have of it.
    public static int Most(Fit part) => part switch { Fit.Skin => Skins.Count, Fit.BullBar => 4, Fit.Horn => 5, Fit.RoofMarkers or Fit.SideMarkers => 2, _ => 3 };

    public int this[Fit part] => (int)(Forms >> (int)part * bits) & most;

    public Outfit With(Fit part, int form)
    {
        int at = (int)part * bits;
        return new(Forms & ~((long)most << at) | (long)Math.Clamp(form, 0, most) << at);
    }
}
