using Roadmirth.Game.Drive;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Runs the garage menu, and is the one way from it onto the road. Other screens ask it for the camera.
[Single(Second.Replaces)]
public sealed class GarageManager : Component
{
    const float hapticPause = 1.5f;
    const float arrives = .1f;
    double nextHaptic;
    GarageViewMode seen;

    public static GarageManager? Instance => GameHost.Single<GarageManager>();

    public GarageCameraController? cameraController { get => field.IfAlive; init; }
    public GarageCameraManager? cameraManager { get => field.IfAlive; init; }
    public TruckGarageManager? garageManager { get => field.IfAlive; init; }
    public CustomizationManager? customizationManager { get => field.IfAlive; init; }
    public GarageCameraMode currentMode { get; private set; } = GarageCameraMode.FreeOrbit;
    /// What a gamepad or a phone does when a button is pressed. Nothing shakes yet.
    public Action hapticType { get; init; } = () => { };

    protected override void OnEnabled()
    {
        customizationManager?.OnViewModeChanged.Listen(this, mode =>
        {
            if (seen == mode) return;
            seen = mode;
            cameraManager?.SwitchCameraWithFade(mode == GarageViewMode.Interior ? GarageCameraContext.Interior : GarageCameraContext.Exterior);
        });
        garageManager?.OnActiveTruckChanged.Listen(this, truck => customizationManager?.SetTargetTruck(truck));
    }

    protected override void OnStart()
    {
        DailyQuestManager.Instance?.CheckDay();
        if (!MenuPlayInterstitial.Enabled) AdMobManager.Instance?.RegisterMenuVisit(this);
        Game.Stage.Acted.Listen(this, PlayHaptic);
        HandleFadeInOutOnStart();
    }

    /// Covered at once, so that nobody sees the menu come, go and come again.
    public void HandleFadeInOutOnStart()
    {
        if (ScreenFadeController.Instance is not { } cover) return;
        cover.SetFadeImmediate(1);
        cover.FadeIn(arrives);
    }

    public static void StartGame()
    {
        static void Load()
        {
            if (LoadingManager.Instance is { } loader) loader.LoadSceneAsync(GameScenes.Game, () =>
            {
                if (GameSceneInitializer.NextRegion is { } region) DriveAssets.Enter(loader.Game, region);
            });
        }
        if (Instance != null) MenuPlayInterstitial.Run(Load);
        else Load();
    }

    public void PlayHaptic()
    {
        if (Clock.RealNow < nextHaptic) return;
        nextHaptic = Clock.RealNow + hapticPause;
        hapticType();
    }

    // ---- The camera, for other screens ----

    public void SetCameraMode(GarageCameraMode mode, Thing? focus, bool forceRefresh)
    {
        currentMode = mode;
        cameraController?.SetCameraMode(mode, focus, forceRefresh);
    }

    public void FocusFreeOrbit() => SetCameraMode(GarageCameraMode.FreeOrbit, null, false);
    public void ApplyCustomizationCameraDistance() => cameraController?.ApplyCustomizationDistance();
    public void ApplyGaragePurchaseCameraDistance() => cameraController?.ApplyGaragePurchaseDistance();
    public void RestoreCameraDistance() => cameraController?.RestoreTemporaryDistance();
    public void RestoreDefaultCameraDistance() => cameraController?.RestoreDefaultDistance();
}
