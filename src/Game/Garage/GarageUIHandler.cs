using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// A panel of the garage menu under the name by which others open it.
public sealed record UIPanelReference(string key, Thing? panel);

/// Opens and closes the panels of the garage menu, and keeps its front screen true: what the player drives, where it
/// stands, whether he has a job.
[Single(Second.Replaces)]
public sealed class GarageUIHandler : Component
{
    readonly Dictionary<string, Group<Thing>> panelMap = [];

    public static GarageUIHandler? Instance => GameHost.Single<GarageUIHandler>();

    public IReadOnlyList<UIPanelReference> panels { get; init; } = [];
    public GarageScreen? Screen { get; init; }
    public PopupBase? dynamicPopup { get => field.IfAlive; init; }
    public Thing? firstTruckPurchaseNotifyObject { get => field.IfAlive; init; }
    public Thing? privacyOptionsLink { get => field.IfAlive; init; }

    static TruckGarageManager? Trucks => TruckGarageManager.Instance;

    protected override void OnCreated()
    {
        foreach (var (key, panel) in panels)
            if (panel != null && !panelMap.ContainsKey(key)) (panelMap[key] = new()).Add(panel);
    }

    protected override void OnStart()
    {
        Refresh();
        Trucks?.OnActiveTruckChanged.Listen(this, _ => Refresh());
        Trucks?.customizationManager?.OnViewModeChanged.Listen(this, mode => Screen?.ShowView(mode));
        PlayerEconomyManager.Instance?.OnMoneyChanged.Listen(this, _ => RefreshHint());
        Screen?.ShowJob(JobRuntimeHandler.Instance is { HasActiveJob: true });
        JobRuntimeHandler.Instance?.OnJobAbandoned.Listen(this, _ => Screen?.ShowJob(false));
        if (AdMobManager.Instance is { IsPrivacyOptionsRequired: true }) privacyOptionsLink?.Active = true;
    }

    void Refresh()
    {
        var active = Trucks?.ActiveTruck;
        Screen?.ShowTruck(active, Trucks?.GetGarageById(Trucks.GetOwnedTruck(active?.truckId)?.garageId ?? "")?.displayName ?? "");
        Screen?.ShowDrive(Trucks?.HasAnyTruck() ?? false);
        RefreshHint();
    }

    void RefreshHint() => firstTruckPurchaseNotifyObject?.Active = Trucks?.ShouldShowFirstTruckPurchaseNotify() ?? false;

    // ---- Panels ----

    Thing? Panel(string key) => panelMap.GetValueOrDefault(key)?.FirstOrDefault();

    public void OpenUI(string key)
    {
        if (Panel(key) is { } panel) panel.Active = true;
        else Game.Log.Warn($"UI panel '{key}' not found.");
    }

    public void CloseUI(string key) => Panel(key)?.Active = false;
    public void ToggleUI(string key) { if (Panel(key) is { } panel) panel.Active = !panel.Active; }
    public bool IsUIOpen(string key) => Panel(key) is { Active: true };

    public void OpenExclusiveUI(string key)
    {
        foreach (var each in panelMap.Keys) CloseUI(each);
        Panel(key)?.Active = true;
    }

    public void ShowDialogPopup(Words title, Words text, Action? onConfirm, Action? onClose, float autoCloseSeconds = 0) =>
        dynamicPopup?.ShowDialogPopup(title, text, onConfirm, onClose, autoCloseSeconds);

    public void ShowPrivacyOptions() { if (AdMobManager.Instance is { IsPrivacyOptionsRequired: true } ads) ads.ShowPrivacyOptions(); }
}
