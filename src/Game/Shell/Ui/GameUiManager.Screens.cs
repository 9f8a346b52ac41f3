using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Shell;

/// The choice at the end of a delivery: park by hand or skip it.
public interface IParkingUI
{
    void ShowParkingDialog(Action onSkip, Action onManual);
    void ShowSmallSkipPanel(Action onSkip);
    void HideAll();
    /// The player hasn't chosen yet.
    bool IsAsking { get; }
    /// He has chosen to, and reads there how.
    bool IsLeading { get; }
    /// His trailer has left the yard again: the choice waits there for him.
    bool IsAway { set; }
}

/// The board with the jobs of the place where the player stands, or of the nearest town.
public interface IJobPanelUI
{
    void OpenForLocation();
    void OpenForTown();
    void Close();
}

/// Screens that other subsystems bring and everybody may open.
public sealed partial class GameUiManager
{
    const string discoverPanel = "PropertyDiscoverPanel", purchasePanel = "PropertyPurchasePanel", pauseReason = "PausePanel";

    public IParkingUI? ParkingUI { get; set; }
    public IJobPanelUI? JobPanelUI { get; set; }
    public PropertyPurchasePanel? PropertyPurchasePanel { get; set; }
    public GaragePurchasePanel? GaragePurchasePanel { get; set; }
    public PausePanel? PausePanel { get; set; }
    /// The garage whose purchase popup was opened last.
    WorldGarage? worldGarage { get => field.IfAlive; set; }

    public void TogglePausePanel(bool show)
    {
        if (PausePanel is not { } panel) return;
        if (!show) { panel.Close(); return; }
        if (panel.IsOpen) return;
        SetGameplayControlsPaused(true);
        panel.OnceClosed(() => SetGameplayControlsPaused(false));
        Pause.RunWithPause(Front, panel, pauseReason);
    }

    public void ShowPropertyGreetingDialog() => OpenModalUI(discoverPanel, discoverPanel);
    public void HidePropertyGreetingDialog() => CloseModalUI(discoverPanel, discoverPanel);

    /// The property at whose mark he stands, or stood last.
    public PropertyInteractable? PropertyHere { get => field.IfAlive; private set; }

    public void OpenPropertyPopup(PropertyInteractable at)
    {
        PropertyHere = at;
        if (GetPopup(PropertyInteractable.popupKey) is Offer offer && PropertyDatabase.Instance.Get(at.propertyId) is { } property)
            (offer.Title.Words, offer.Message.Words, offer.Answer!.Words) = at.IsOwned
                ? (property.displayName, P.Yours, P.See) : (property.displayName, P.ForSale.With(MoneyFormatter.Format(property.purchaseCost)), G.Buy);
        ShowPopup(PropertyInteractable.popupKey);
    }

    public void OpenPropertyPuchasePanel(string propertyId, PropertyInteractable? interactable)
    {
        if (PropertyPurchasePanel is not { } panel) { Game.Log.Warn("[GameUiManager] PropertyPurchasePanel is not assigned."); return; }
        if (!MayAsk()) return;
        Pause.PushPause(purchasePanel);
        panel.Open(propertyId, interactable);
    }

    public void OpenGarageBuyPopup(string popupId, WorldGarage garage)
    {
        worldGarage = garage;
        if (GetPopup(popupId) is Offer offer) (offer.Title.Words, offer.Message.Words) = (garage.GarageDefinition.displayName, P.ForSale.With(MoneyFormatter.Format(garage.GarageDefinition.purchaseCost)));
        ShowPopup(popupId);
    }

    public void OpenGarageBuyPanel()
    {
        if (worldGarage == null) Game.Log.Warn("[GameUiManager] Cannot open purchase panel because WorldGarage is missing.");
        else if (MayAsk())
        {
            GaragePurchasePanel?.Open(worldGarage);
            GarageManager.Instance?.ApplyGaragePurchaseCameraDistance();
        }
    }

    public void OpenJobPanelUI() => JobPanelUI?.OpenForLocation();
    public void OpenTownJobs() => JobPanelUI?.OpenForTown();
    public void ShowParkingDialog(Action onSkip, Action onManual) => ParkingUI?.ShowParkingDialog(onSkip, onManual);
    public void ShowSmallSkipPanel(Action onSkip) => ParkingUI?.ShowSmallSkipPanel(onSkip);
    /// Something has the screen for itself: a question, a menu, a cover.
    public bool HasQuestion => Game.Stage.Canvases.Exists(static view => view.Order < Order.Tools && !view.Canvas.DrivingGoesOn);
    /// Something wants an answer now, here or in a menu: another question has to wait.
    public bool IsAsking => ParkingUI is { IsAsking: true } || HasQuestion;
    public void HideParkingDialogs() => ParkingUI?.HideAll();

    public JobCompleteUI? JobCompleteUI { get => field.IfAlive; set; }
    public void ShowDeliveryCompleteUIScreen(JobCompletionRewardData reward, JobRuntimeData data) => JobCompleteUI?.Show(reward, data);
    public void ShowDeliveryCompleteUIScreen(int moneyEarned, int xpEarned, JobRuntimeData data) => JobCompleteUI?.Show(moneyEarned, xpEarned, data);

    // ---- The instruments: one set for driving, one on foot ----

    /// Which of them were seen before both were hidden.
    (bool Driving, bool Walking)? seenBefore;

    public Node GameControllerCanvas => DriverScreen.Driving;
    public Node FppControllerCanvas => DriverScreen.Walking;

    public void ToggleControllerCanvas(bool show)
    {
        GameControllerCanvas.Visible = show;
        if (!show) Drive.UtilityPopout.CloseAllExcept(null);
    }

    public void ToggleFppControllerCanvas(bool show) => FppControllerCanvas.Visible = show;

    /// Hides both, and later gives each back as it was.
    public void SetGameplayControlsPaused(bool paused)
    {
        if (paused == seenBefore.HasValue) return;
        var (isDriving, isWalking) = seenBefore ?? default;
        seenBefore = paused ? (GameControllerCanvas.Visible, FppControllerCanvas.Visible) : null;
        ToggleControllerCanvas(isDriving);
        ToggleFppControllerCanvas(isWalking);
    }
}
