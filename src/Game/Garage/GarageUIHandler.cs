using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Opens and closes the panels of the garage menu, and keeps its front screen true: what the player drives, where it
/// stands, whether he has a job.
[Single(Second.Replaces)]
public sealed class GarageUIHandler : Component
{
    readonly UIPanels panelMap = [];

    public static GarageUIHandler? Instance => GameHost.Single<GarageUIHandler>();

    /// They open over the front screen.
    public IReadOnlyList<UIPanelReference> panels { get; init; } = [];
    public GarageScreen? Screen { get; init; }
    public PopupBase? dynamicPopup { get => field.IfAlive; init; }
    public PlayerProfilePopup? profilePopup { get => field.IfAlive; init; }
    public Thing? privacyOptionsLink { get => field.IfAlive; init; }

    static TruckGarageManager? Trucks => TruckGarageManager.Instance;

    protected override void OnCreated() => panelMap.Add(panels);

    protected override void OnStart()
    {
        Screen?.Poll(static () => Navigation.JobMapRoads.AreKnown, (_, _) => Refresh()); // by road another town may be nearer
        Trucks?.OnActiveTruckChanged.Listen(this, _ => Refresh());
        Trucks?.customizationManager?.OnViewModeChanged.Listen(this, mode => Screen?.ShowView(mode));
        PlayerEconomyManager.Instance?.OnMoneyChanged.Listen(this, _ => RefreshHint());
        JobRuntimeHandler.Instance?.OnJobAbandoned.Listen(this, _ => Refresh());
        if (AdMobManager.Instance is { IsPrivacyOptionsRequired: true }) privacyOptionsLink?.Active = true;
    }

    void Refresh()
    {
        var (shown, job) = (Trucks?.ShownTruck, JobRuntimeHandler.Instance is { HasActiveJob: true } jobs ? jobs.ActiveJobData : null);
        Screen?.ShowTruck(shown, YardWays.TownOf(shown?.truckId ?? "") ?? Trucks?.GetGarageById(Trucks.GetOwnedTruck(shown?.truckId)?.garageId ?? "")?.displayName ?? "");
        Screen?.ShowDamage(Drive.TruckLocationSave.DamageOf(shown?.truckId ?? ""));
        Screen?.ShowJob(job);
        Screen?.ShowDrive(job != null || Trucks is { ActiveTruck: not null });
        Screen?.Trucks.Note = $"{Trucks?.allTrucks.Count(truck => Trucks.IsOwned(truck.truckId))} / {Trucks?.allTrucks.Count}";
        Screen?.Garages.Note = $"{Trucks?.GetOwnedGarages().Count}";
        int waits = (int)PropertyManager.Instance.GetOwnedProperties().Sum(static one => one.storedIncome);
        Screen?.Properties.Note = waits > 0 ? MoneyFormatter.Format(waits) : "";
        RefreshHint();
    }

    void RefreshHint() => Screen?.ShowHint(Trucks?.ShouldShowFirstTruckPurchaseNotify() ?? false);

    // ---- Panels ----

    public void OpenUI(string key) => panelMap.Open(key, Show);
    public void CloseUI(string key) => panelMap.Close(key);
    public void ToggleUI(string key) => panelMap.Toggle(key, Show);
    public bool IsUIOpen(string key) => panelMap.IsOpen(key);
    public void OpenExclusiveUI(string key) => panelMap.OpenOnly(key, Show);

    /// One that nobody knows by a key.
    public void Show(Screen panel)
    {
        if (Screen?.Canvas is not { } canvas || panel.IsOpen) return;
        if (canvas.Top == Screen) Screen.MakeRoomFor(panel);
        canvas.Open(panel);
        panel.OnceClosed(Refresh); // he may have another engine, one truck more, and no money left in his tills
    }

    public void ShowDialogPopup(Words title, Words text, Action? onConfirm, Action? onClose, float autoCloseSeconds = 0) =>
        dynamicPopup?.ShowDialogPopup(title, text, onConfirm, onClose, autoCloseSeconds);

    /// False when nobody could show it: then he reads the address, or the short one instead.
    public static async Routine<bool> OpenPage(string address, string? shortOne = null)
    {
        bool isShown = await WebPage.Open(address);
        if (!isShown) Instance?.dynamicPopup?.Says(T.Ok, T.No).ShowDialogPopup(G.NoBrowser, shortOne ?? address, static () => { });
        return isShown;
    }

    public void ShowPlayerProfile() { if (PlayerDataManager.Instance is { PlayerData: { } player }) profilePopup?.Show(player); }

    public void ShowPrivacyOptions() { if (AdMobManager.Instance is { IsPrivacyOptionsRequired: true } ads) ads.ShowPrivacyOptions(); }
}
