namespace Roadmirth.Game.Garage;

/// The dealer: which truck he shows. His rows are made once, when he is first asked.
public sealed class TruckGarageUIHandler : Component
{
    readonly List<TruckItemUI> items = [];

    public TruckPreviewManager? previewManager { get => field.IfAlive; init; }
    public DealerScreen Screen { get; } = new();
    public Column contentRoot => Screen.List;
    public TruckDetailsPanel detailsPanel => Screen.Details;
    public string currentPreviewId { get; private set; } = "";
    public string CurrentPreviewTruckId => currentPreviewId;
    public IReadOnlyList<TruckItemUI> Items => items;

    static TruckGarageManager? Trucks => TruckGarageManager.Instance;

    protected override void OnStart() => Trucks?.OnActiveTruckChanged.Listen(this, _ => { if (Screen.IsOpen) TellStates(); });

    public void BuildList()
    {
        if (items.Count > 0) return;
        contentRoot.Clear();
        foreach (var truck in Trucks?.allTrucks ?? [])
        {
            var item = new TruckItemUI { Accepted = detailsPanel.Act };
            item.Setup(truck, OnTruckClicked);
            items.Add(item);
            contentRoot.Add(item);
        }
    }

    /// Begins with the truck that he drives.
    public void Init()
    {
        BuildList();
        if ((Trucks?.ActiveTruckId ?? Trucks?.allTrucks.FirstOrDefault()?.truckId) is not { } id) return;
        SelectTruck(id, force: true);
        Game.Log.Info($"init Garage UI {id}");
    }

    public void PreviewFirstTruckIfNoneSelected()
    {
        if (Trucks?.allTrucks is not [var first, ..]) return;
        BuildList();
        SelectTruck(first.truckId, force: true);
    }

    /// As if he had gone there in the list.
    public void Choose(string id)
    {
        if (Screen.Canvas is { } canvas && items.Find(item => item.TruckId == id) is { } item) canvas.Focus = item;
        SelectTruck(id, force: false);
    }

    void OnTruckClicked(string id) => SelectTruck(id, force: false);
    public void SelectTruckForRefresh(string id) => SelectTruck(id, force: true);

    /// A truck that comes as a present while he has closed doesn't push the player's own off the stand.
    public void SelectTruck(string id, bool force)
    {
        if (id == "" || id == currentPreviewId && !force) return;
        currentPreviewId = id;
        if (!Screen.IsOpen) return;
        previewManager?.PreviewTruck(id);
        UpdateGarageUI(id);
    }

    void UpdateGarageUI(string id)
    {
        if (Trucks?.GetTruckById(id) is not { } truck) return;
        detailsPanel.Show(truck);
        foreach (var item in items) item.SetSelected(item.TruckId == currentPreviewId);
        TellStates();
    }

    void TellStates()
    {
        foreach (var item in items) if (Trucks?.GetTruckById(item.TruckId) is { } truck) item.Tell(truck, Trucks.IsOwned(item.TruckId), Trucks.IsActive(item.TruckId));
        detailsPanel.RefreshButtons();
    }
}
