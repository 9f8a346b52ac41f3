using System.Threading;

namespace Roadmirth.Game.Garage;

/// Shows one truck on the stand and tells who follows it.
public sealed class TruckPreviewManager : Component
{
    readonly Group<TruckPreviewEntry> entries = new();
    readonly Dictionary<string, Vector3> originalPreviewPositions = [];
    bool isInside;
    TruckPreviewEntry? currentPreview { get => field.IfAlive; set; }

    /// Metres above its place at which a truck is shown.
    public float previewSpawnYOffset { get; init; } = .35f;
    /// Shown until somebody asks for one.
    public string FirstTruck { get; init; } = "";
    /// The one last asked for.
    public string? previewTruckId { get; private set; }
    /// Null when none is shown.
    public Signal<Thing?> OnPreviewChanged { get; } = new();

    public string? CurrentPreviewTruckId => currentPreview?.truckId;
    public bool IsCabReady => currentPreview?.IsCabReady ?? true;
    public Thing? CurrentPreviewRoot => currentPreview?.Thing;

    /// Trucks that can be shown; they wait hidden.
    public void Add(TruckPreviewEntry entry) => entries.Add(entry);

    protected override void OnStart()
    {
        if (previewTruckId == null && FirstTruck != "") PreviewTruck(FirstTruck);
        PrepareOthers();
    }

    /// Once the first truck is all there, so that a change of trucks takes no longer than a picture. The next drive comes first.
    async Routine PrepareOthers()
    {
        await Until(() => IsCabReady);
        foreach (string truck in entries.Select(static entry => entry.truckId).ToArray())
        {
            await Until(() => !Drive.DriveAssets.IsBuilding(Game));
            var (prepare, isDone) = (VehicleCustomizer.Preparing(truck), false);
            Crew.BuildAside(() =>
            {
                prepare();
                Volatile.Write(ref isDone, true);
            });
            await Until(() => Volatile.Read(ref isDone));
        }
    }

    public void PreviewTruck(string truckId)
    {
        Game.Log.Info($"Active Truck ID {truckId}");
        if (currentPreview is { } shown && shown.truckId == truckId && shown.Thing.Active) return;
        HideAll(notify: false);
        previewTruckId = truckId;
        foreach (var entry in entries)
        {
            if (entry.truckId != truckId) continue;
            if (!originalPreviewPositions.TryGetValue(truckId, out var place)) originalPreviewPositions[truckId] = place = entry.Thing.Position;
            entry.Thing.Position = place + Vector3.UnitY * previewSpawnYOffset;
            entry.Thing.Active = true;
            currentPreview = entry;
            entry.ShowInside(isInside);
            OnPreviewChanged.Send(entry.Thing);
            return;
        }
        Game.Log.Warn($"No preview truck found for id: {truckId}");
        OnPreviewChanged.Send(null);
    }

    public void HideAll(bool notify = true)
    {
        foreach (var entry in entries) entry.Thing.Active = false;
        currentPreview = null;
        if (notify) OnPreviewChanged.Send(null);
    }

    /// The cab around the driver, in place of the truck around the cab.
    public void ShowInside(bool inside)
    {
        isInside = inside;
        currentPreview?.ShowInside(inside);
    }

    public void OnExitGarage(string? activeTruckId)
    {
        HideAll();
        previewTruckId = null;
    }
}
