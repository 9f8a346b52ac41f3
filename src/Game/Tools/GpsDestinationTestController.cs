/*
 * Lets a tester step through regions and their job locations, and keeps the choice, the active
 * target and a status that also goes to the log. The choice is an index into lists that are built
 * anew at each read, so each step wraps or clamps it. Choosing alone doesn't touch the navigator:
 * ApplySelectedLocation hands the place over, and the listener set in OnEnabled tries the active
 * id again after a world transition.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Tools;

/// Leads the navigator to any job location of any region, without a job. What it did stands in its status.
public sealed partial class GpsDestinationTestController : Component, IEdited
{
    const string noRegions = "Add World Region Data assets to World Region List first.", noLocations = "The selected region has no valid location IDs.",
        notRunning = "Enter Play Mode before applying a GPS test destination.";

    /// <summary>
    /// Taken once, when the component is made, and empty without a database. Null entries are
    /// dropped by Regions, so the region index counts only the others.
    /// </summary>
    public IReadOnlyList<WorldRegionData?> worldRegions { get; init; } = WorldDatabase.Instance?.regions ?? [];
    WorldRegionData[] Regions => [.. worldRegions.OfType<WorldRegionData>()];
    /// <summary>
    /// Blank ids are left out before counting: of "A", "" and "B", index 1 is "B". Without a region
    /// the list is empty.
    /// </summary>
    locationIdWrapper[] Locations => [.. SelectedRegion?.locationIdList.Where(static location => !string.IsNullOrWhiteSpace(location?.locationIDs)) ?? []];

    /// <summary>
    /// Shows the name from the database, else the bare id, else "none".
    /// </summary>
    [Reading] string Selected => $"{SelectedRegion?.regionID ?? "none"}: {(GetSelectedLocationId() is { Length: > 0 } id ? LocationDatabase.Instance?.GetByID(id)?.regionName ?? id : "none")}";
    [Reading] public string LastStatus { get; private set; } = "Choose a World Region Data asset to begin.";
    [Setting] public bool reapplyAfterWorldTransition { get; set; } = true;
    /// Also while a job leads somewhere else.
    [Setting] public bool allowActiveJobOverride { get; set; }

    public int SelectedRegionIndex { get; private set; }
    public int SelectedLocationIndex { get; private set; }
    public int RegionCount => Regions.Length;
    public int LocationCount => Locations.Length;
    public string ActiveLocationId { get; private set; } = "";
    /// <summary>
    /// Reads as null once the thing is destroyed, for instance together with its world.
    /// </summary>
    public Thing? ActiveTarget { get => field.IfAlive; private set; }
    Thing? manualDestination { get => field.IfAlive; set; }

    /// <summary>
    /// SelectRegionAt and OnEnabled write this directly, so that the setter's status doesn't appear
    /// in place of their own or where none is wanted.
    /// </summary>
    WorldRegionData? selectedRegion;

    public WorldRegionData? SelectedRegion
    {
        get => selectedRegion;
        // The location index starts over, because it pointed into the former region's list.
        set
        {
            (selectedRegion, SelectedLocationIndex) = (value, 0);
            SetStatus(value == null ? "No World Region Data selected." : $"Selected region '{value.regionID}'.");
        }
    }

    void SetStatus(string message)
    {
        LastStatus = message;
        Game.Log.Info($"[GPS Destination Test] {message}");
    }

    protected override void OnEnabled()
    {
        // The setting is read when a transition completes, so switching it needs no new enabling.
        WorldStreamManager.Instance?.WorldTransitionCompleted.Listen(this, _ => { if (reapplyAfterWorldTransition) TryResolveAndApplyLocation(); });
        // A region chosen before stays when the component is enabled again.
        selectedRegion ??= Regions.FirstOrDefault();
    }

    public void OnEdited()
    {
        // An empty list would give -1 as the upper bound, and Clamp throws when that lies below
        // the lower one; hence the Max with 0.
        SelectedRegionIndex = Math.Clamp(SelectedRegionIndex, 0, Math.Max(0, RegionCount - 1));
        SelectedLocationIndex = Math.Clamp(SelectedLocationIndex, 0, Math.Max(0, LocationCount - 1));
    }

    // ---- Choosing ----

    [Command(Label = "Previous region")] public void SelectPreviousRegion() => SelectRegionAt(Around(SelectedRegionIndex - 1, RegionCount));
    [Command(Label = "Next region")] public void SelectNextRegion() => SelectRegionAt(Around(SelectedRegionIndex + 1, RegionCount));
    [Command(Label = "First region")] public void SelectFirstRegion() => SelectRegionAt(0);
    [Command(Label = "Last region")] public void SelectLastRegion() => SelectRegionAt(RegionCount - 1);
    [Command(Label = "Previous place")] public void SelectPreviousLocation() => SelectLocationAt(Around(SelectedLocationIndex - 1, LocationCount));
    [Command(Label = "Next place")] public void SelectNextLocation() => SelectLocationAt(Around(SelectedLocationIndex + 1, LocationCount));
    [Command(Label = "First place")] public void SelectFirstLocation() => SelectLocationAt(0);
    [Command(Label = "Last place")] public void SelectLastLocation() => SelectLocationAt(LocationCount - 1);

    /// <summary>
    /// Wraps at both ends: of 5 entries, -1 becomes 4 and 5 becomes 0. The second remainder is
    /// needed because -1 % 5 is -1 in C#, and a count of 0 must not reach the division.
    /// </summary>
    static int Around(int index, int count) => count == 0 ? 0 : (index % count + count) % count;

    void SelectRegionAt(int index)
    {
        // Held once, so that the bound, the entry and the count in the status come from the same
        // list.
        var all = Regions;
        SelectedRegionIndex = Math.Clamp(index, 0, Math.Max(0, all.Length - 1));
        // With no regions the index is 0 and the selected region stays as it was.
        if (all.Length == 0) { SetStatus(noRegions); return; }
        (selectedRegion, SelectedLocationIndex) = (all[SelectedRegionIndex], 0);
        SetStatus($"Selected region {SelectedRegionIndex + 1}/{all.Length}: {selectedRegion.regionID}.");
    }

    void SelectLocationAt(int index)
    {
        var all = Locations;
        SelectedLocationIndex = Math.Clamp(index, 0, Math.Max(0, all.Length - 1));
        if (all.Length == 0) { SetStatus(noLocations); return; }
        var (id, isFront) = all[SelectedLocationIndex];
        SetStatus($"Selected {SelectedLocationIndex + 1}/{all.Length}: {id} ({Side(isFront)} entry) in '{SelectedRegion!.regionID}'.");
    }

    static string Side(bool isFront) => isFront ? "Front" : "Back";

    public string GetSelectedLocationId() => Locations.ElementAtOrDefault(SelectedLocationIndex)?.locationIDs ?? "";
    public bool GetSelectedLocationIsFront() => Locations.ElementAtOrDefault(SelectedLocationIndex)?.isFront ?? false;

    /// <summary>
    /// The location is never null: an empty id stands for none, which can't be mistaken since
    /// Locations holds no blank ids. On failure the status says whether the region or the index is
    /// the reason.
    /// </summary>
    bool TryGetSelectedLocation(out locationIdWrapper location)
    {
        location = Locations.ElementAtOrDefault(SelectedLocationIndex) ?? new("");
        if (location.locationIDs != "") return true;
        SetStatus(SelectedRegion == null ? "Assign a World Region Data asset first." : "Selected location index is outside the region's valid location list.");
        return false;
    }
}
