namespace Roadmirth.Game.Shell;

/// The driving scene's screens: panels, popups and alerts, each by its key. Where they stand is said in `DriverScreen`. A modal
/// one stops the world for as long as it is open.
[Single(Second.Replaces)]
public sealed partial class GameUiManager : Component
{
    const float stands = 1; // m/s

    readonly CanvasView hud = new() { Order = Order.Hud }, front = new() { Order = Order.Menu };
    readonly UIPanels panelMap = [], popupMap = [], alertMap = [];
    readonly Dictionary<string, string> modalPanelReasons = [];
    readonly Dictionary<string, Routine> waiting = [];

    public static GameUiManager? Instance => GameHost.Single<GameUiManager>();

    // ---- What the scene fills in before it opens ----

    public List<UIPanelReference> Panels { get; } = [];
    public List<UIPanelReference> Popups { get; } = [];
    public List<UIPanelReference> Alerts { get; } = [];

    public DriverScreen DriverScreen { get; }
    public Canvas Hud => hud.Canvas;
    /// Where questions open.
    public Canvas Front => front.Canvas;

    static GameplayModalPauseManager Pause => GameplayModalPauseManager.Instance;

    public GameUiManager() => DriverScreen = Hud.Open(new DriverScreen());

    protected override void OnCreated()
    {
        Thing.Add(hud);
        Thing.Add(front);
        LearnScreens();
        Thing.Add(new Thing("Dialogs", DynamicPopup));
        Thing.Add(new PointerWatch());
        DriverScreen.Listen(this);
        DynamicPopup.OnClosed.Listen(this, ReleaseDialog);
    }

    /// Also those that came after it: a scene may be built while it runs.
    void LearnScreens()
    {
        panelMap.Add(Panels);
        popupMap.Add(Popups);
        alertMap.Add(Alerts);
    }

    protected override void OnDestroyed() => DriverScreen.LetKeysGo();

    // ---- Panels ----

    public void OpenUI(string key) => panelMap.Open(key, Show);
    public void CloseUI(string key)
    {
        if (waiting.Remove(key, out var question)) question.Stop();
        panelMap.Close(key);
    }
    public void ToggleUI(string key) => panelMap.Toggle(key, Show);
    public bool IsUIOpen(string key) => panelMap.IsOpen(key);
    public void OpenExclusiveUI(string key) => panelMap.OpenOnly(key, Show);

    /// A question in front of everything; what isn't one beside the road, for a truck that stands.
    void Show(Screen panel)
    {
        if (panel.Modal) Front.Open(panel);
        else if (MayAsk()) DriverScreen.Panel.ShowOnly(panel);
    }

    /// An offer opens only for a truck that stands. Else he reads why not.
    bool MayAsk()
    {
        if (Vehicle.VehicleManager.Instance?.ActiveVehicle is not { } truck || truck.GetVehicleSpeed() <= stands) return true;
        ShowSimpleDialogPopup(T.StopFirst, isAnswer: true);
        return false;
    }

    /// Holds the reason until the panel closes, by whatever way. While another question is open it waits.
    public void OpenModalUI(string key, string reason)
    {
        if (!panelMap.TryGetValue(key, out var panel)) { Game.Log.Warn($"UI panel '{key}' not found."); return; }
        if (waiting.ContainsKey(key)) return;
        if (HasQuestion && !panel.IsOpen) waiting[key] = OpenNext(panel, key, reason);
        else Ask(panel, key, reason);
    }

    async Routine OpenNext(Screen panel, string key, string reason)
    {
        await Until(() => !HasQuestion);
        waiting.Remove(key);
        Ask(panel, key, reason);
    }

    void Ask(Screen panel, string key, string reason)
    {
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
        if (popup.Modal) Front.Open(popup);
        else DriverScreen.Here.Show(popup, popup is Offer { IsInReach: true } ? 1 : 0);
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
