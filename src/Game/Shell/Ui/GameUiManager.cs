namespace Roadmirth.Game.Shell;

/// The driving scene's screens: panels, popups and alerts. A modal one stops the world for as long as it is open.
[Single(Second.Replaces)]
public sealed partial class GameUiManager : Component
{
    readonly CanvasView hud = new() { Order = Order.Hud }, front = new() { Order = Order.Menu };
    readonly UIPanels panelMap = [], popupMap = [], alertMap = [];
    readonly Dictionary<string, string> modalPanelReasons = [];

    public static GameUiManager? Instance => GameHost.Single<GameUiManager>();

    // ---- What the scene fills in before it opens ----

    public List<UIPanelReference> Panels { get; } = [];
    public List<UIPanelReference> Popups { get; } = [];
    public List<UIPanelReference> Alerts { get; } = [];

    /// Where the driver's instruments belong.
    public Canvas Hud => hud.Canvas;
    /// Where panels open.
    public Canvas Front => front.Canvas;

    static GameplayModalPauseManager Pause => GameplayModalPauseManager.Instance;

    protected override void OnCreated()
    {
        Thing.Add(hud);
        Thing.Add(front);
        panelMap.Add(Panels);
        popupMap.Add(Popups);
        alertMap.Add(Alerts);
        Thing.Add(new Thing("Dialogs", DynamicPopup, SimpleDynamicPopup));
        DynamicPopup.OnClosed.Listen(this, ReleaseDialog);
    }

    // ---- Panels ----

    public void OpenUI(string key) => panelMap.Open(key, Front);
    public void CloseUI(string key) => panelMap.Close(key);
    public void ToggleUI(string key) => panelMap.Toggle(key, Front);
    public bool IsUIOpen(string key) => panelMap.IsOpen(key);
    public void OpenExclusiveUI(string key) => panelMap.OpenOnly(key, Front);

    /// Holds the reason until the panel closes, by whatever way.
    public void OpenModalUI(string key, string reason)
    {
        if (!panelMap.TryGetValue(key, out var panel)) { Game.Log.Warn($"UI panel '{key}' not found."); return; }
        if (modalPanelReasons.TryAdd(key, reason))
        {
            Pause.PushPause(reason);
            panel.OnceClosed(() => Release(key));
        }
        Front.Open(panel);
    }

    public void CloseModalUI(string key, string reason)
    {
        bool holdsReason = modalPanelReasons.ContainsKey(key);
        CloseUI(key);
        if (!holdsReason) Pause.PopPause(reason);
    }

    void Release(string key)
    {
        if (modalPanelReasons.Remove(key, out var reason)) Pause.PopPause(reason);
    }

    // ---- Popups ----

    readonly Dictionary<string, Routine> popupAutoCloseRoutines = [];

    public void ShowPopup(string key, float autoCloseTime = 0)
    {
        if (!popupMap.TryGetValue(key, out var popup)) { Game.Log.Warn($"UI popup '{key}' not found."); return; }
        Front.Open(popup);
        if (autoCloseTime <= 0) return;
        popupAutoCloseRoutines.GetValueOrDefault(key).Stop();
        popupAutoCloseRoutines[key] = ClosePopupAfter(key, autoCloseTime);
    }

    async Routine ClosePopupAfter(string key, float seconds)
    {
        await RealSeconds(seconds);
        popupAutoCloseRoutines.Remove(key);
        ClosePopup(key);
    }

    public void ClosePopup(string key)
    {
        if (popupAutoCloseRoutines.Remove(key, out var closing)) closing.Stop();
        if (popupMap.TryGetValue(key, out var popup)) popup.Close();
        else Game.Log.Warn($"UI popup '{key}' not found.");
    }

    public Screen? GetPopup(string key) => popupMap.GetValueOrDefault(key);
}
