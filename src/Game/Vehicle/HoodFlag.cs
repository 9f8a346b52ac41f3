using Roadmirth.Game.Garage;
using Roadmirth.Models;

namespace Roadmirth.Game.Vehicle;

/// The flags that there are.
public static class HoodFlagDesignList
{
    public static int Count => Flags.All.Count;

    /// The nearest one, when there are fewer.
    public static bool ApplyTo(TruckFlagWave? flag, int index)
    {
        if (flag == null || Count == 0) return false;
        flag.design = Math.Clamp(index, 0, Count - 1);
        flag.Apply();
        return true;
    }
}

/// Hoists the flag that was chosen; the first choice is none.
public sealed class HoodFlagSelector : Component, ISlotIndexReceiver
{
    public required TruckFlagWave flag { get => field; init; }
    public int Item { get; private set; }

    public void OnSlotIndex(int index)
    {
        Item = index;
        if (index > 0) HoodFlagDesignList.ApplyTo(flag, index - 1);
    }
}

/// Two flags on a truck, one on each wing, or on its bull bar's ends.
public static class HoodFlags
{
    static readonly string[] sides = ["left", "right"];

    public static void AddTo(Thing truck, VehicleCustomizer customizer)
    {
        var resolver = new MountPointResolver();
        var slot = customizer.slots.First(static slot => slot.categoryId == VehicleCustomizer.FlagCategory);
        foreach (var side in sides)
        {
            var swing = new Thing("Swing");
            var (wave, part) = (new TruckFlagWave { swing = swing }, new AttachablePart());
            var root = truck.Add(new Thing("Hood flag " + side, part, new HoodFlagSelector { flag = wave }, new Thing("None"), new Thing("Flag", wave, swing) { Active = false }));
            slot.slotRoot.Add(root);
            resolver.mountMappings.Add(new("flag " + side, part));
            truck.Add(new Thing("Wing mount " + side, new MountPoint { mountType = "flag " + side }));
            truck.Add(new Thing("Bar mount " + side, new MountPoint { mountType = "flag " + side, priority = 1 }));
        }
        truck.Add(resolver);
        customizer.mountPointResolver = resolver;
        Place(truck, customizer, resolver);
        customizer.Refitted.Listen(resolver, () => Place(truck, customizer, resolver));
    }

    /// Where the model has room for their staffs now.
    static void Place(Thing truck, VehicleCustomizer customizer, MountPointResolver resolver)
    {
        foreach (var side in sides)
            foreach (var (name, socket) in new[] { ("Wing mount ", "flag "), ("Bar mount ", "bar flag ") })
            {
                var (mount, place) = (truck.Child(name + side)!, customizer.exterior.Model.Socket(socket + side));
                mount.Active = place != null;
                if (place is not { } at) continue;
                mount.Position = at.At;
                mount.Rotation = Turns.Between(Vector3.UnitY, at.Forward); // some staffs lean outwards, past the cab
            }
        resolver.RefreshMountCache();
        resolver.ResolveMounts();
    }
}
