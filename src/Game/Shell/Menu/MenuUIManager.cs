using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Game.Shell;

/// What happens each time the player comes into the menu.
public sealed class MenuUIManager : Component
{
    readonly CanvasView view = new() { Order = Order.Menu };
    readonly PopupBase dialog = new();
    readonly Jobs.JobsMenu jobs = new();
    readonly PlayerProfilePopup profile = new();

    public SettingsManager Settings { get; } = new();
    /// What the garage opens by keys.
    public required IReadOnlyList<UIPanelReference> Panels { get; init; }
    public bool ScheduleSaleOnMenuStart { get; init; } = true;
    public float SaleScheduleWaitSeconds { get; init; } = 3;
    public float QuickJobRefreshWaitSeconds { get; init; } = 3;

    protected override void OnCreated()
    {
        Thing.Add(view);
        Thing.Add(new Thing("Dialog", dialog));
        Thing.Add(new Thing("Settings", Settings));
        Thing.Add(new Thing("Jobs", jobs));
        Thing.Add(new Thing("Profile", profile));
        var tutorial = new TutorialManager { profileDisplay = profile };
        Thing.Add(new Thing("First steps", tutorial, new OnboardingManager { tutorialManager = tutorial }));
        var screen = view.Canvas.Open(new GarageScreen(profile.Header, GarageManager.StartGame, OpenJobs, LookInside, OpenSettingsMenu, GoBack));
        Thing.Add(new GarageUIHandler { Screen = screen, dynamicPopup = dialog, profilePopup = profile, panels = Panels });
    }

    protected override void OnStart()
    {
        Settings.LoadGameSettings();
        PlayMusic();
        if (ScheduleSaleOnMenuStart) TryFor(SaleScheduleWaitSeconds, ScheduleSale);
        TryFor(QuickJobRefreshWaitSeconds, RefreshQuickJobs);
        ShowWhenReady();
        CloudSaveManager.Instance?.OnMenuLoaded();

        GarageOpenings.Instance?.Add(this, Opening.Notice, () => !Notices.IsEmpty, Tell);
    }

    /// One piece after the other, with some quiet between them. The player's own songs need none.
    async Routine PlayMusic()
    {
        const float rest = 12; // seconds
        while (true)
        {
            if (MusicPlayer.Instance is not { IsPlaying: true }) BackgroundMusicManager.Instance?.PlayContext(BackgroundMusicContext.Menu, restartIfSame: false);
            await Until(static () => BackgroundMusicManager.Instance is { IsSilent: true });
            await RealSeconds(rest);
        }
    }

    async Routine ShowWhenReady()
    {
        bool isMeasured = GraphicsPresets.IsMeasured(Game);
        if (!isMeasured)
        {
            Game.Stage.IsLoading = true;
            await Wait.Frames(2);       // whoever draws begins with it
        }
        await ShaderWarmup.RunAsync();
        if (!isMeasured && GraphicsPresets.KeepSuggested(Game)) Settings.LoadGameSettings();
        LoadingManager.Instance?.HideFull();
    }

    // ---- Once a visit, as soon as everybody it needs is there ----

    /// At least one try, then one a frame until it succeeds or the time is over.
    async Routine TryFor(float seconds, Func<bool> act)
    {
        double end = Clock.RealNow + Math.Max(0, seconds);
        while (!act() && Clock.RealNow < end) await NextFrame;
    }

    static bool ScheduleSale()
    {
        if (SaleManager.Instance is not { } sales || PlayerDataManager.Instance?.PlayerData is not { } player) return false;
        sales.ScheduleSale(player);
        return true;
    }

    static bool RefreshQuickJobs()
    {
        if (GameSessionManager.Instance is not { } session || PlayerDataManager.Instance?.PlayerData is null) return false;
        session.RefreshQuickJobs();
        return true;
    }

    // ---- Ways out ----

    static CustomizationManager? Customization => GarageManager.Instance?.customizationManager;

    static void LookInside() =>
        Customization?.SetViewMode(Customization.CurrentViewMode == GarageViewMode.Interior ? GarageViewMode.Exterior : GarageViewMode.Interior);

    /// Out of the cab first, then out of the game.
    void GoBack()
    {
        if (Customization is { CurrentViewMode: GarageViewMode.Interior }) LookInside();
        else dialog.AskToQuit();
    }

    /// Metres that the truck moves over for the settings: they show what they change.
    internal const float RoomForSettings = 2.8f;

    protected override void OnUpdate() => GarageManager.Instance?.cameraController?.aside = Settings.SettingsUI.IsSettingsOpen ? RoomForSettings : 0;

    void OpenJobs()
    {
        jobs.Open();
        TutorialManager.Instance?.OnActionCompleted(TutorialActionType.OpenJobPanel);
        if (view.Canvas.Top is GarageScreen screen) screen.MakeRoomFor(jobs.Panel!);
    }

    public void OpenSettingsMenu() => Settings.SettingsUI.OpenSettingsMenu(view.Canvas.Top);

    /// What went wrong elsewhere.
    void Tell()
    {
        if (Notices.TryTake(out var text)) dialog.Says(T.Ok, T.No).ShowDialogPopup("", text, () => { });
    }
}
