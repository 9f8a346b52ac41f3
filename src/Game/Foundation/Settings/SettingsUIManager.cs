using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// Opens and closes the settings screen, and keeps what the player changes there. Buttons are saved at once; what is
/// dragged is applied at once and saved when the hand has come to rest.
[Single(Second.Replaces)]
public sealed partial class SettingsUIManager : Component
{
    public static SettingsUIManager? Instance => GameHost.Single<SettingsUIManager>();

    readonly CanvasView view = new() { Order = Order.Menu + 1 };
    SettingsScreen? screen;
    Routine saving;

    public SettingsManager? Manager { get => field.IfAlive; set; }
    public SettingsData? Data { get; private set; }
    public bool IsSettingsOpen => screen?.IsOpen == true;
    public Canvas Canvas => view.Canvas;
    /// The record changed: controls show what it says now.
    public Signal Refreshed { get; } = new();

    /// One of the screen's tabs was pressed, by its number.
    public Signal<int> TabPressed { get; } = new();

    protected override void OnCreated()
    {
        Thing.Add(view);
        SaveSystem.Replaced.Listen(this, () => { saving.Stop(); SetData(GameSettingsService.Load()); });
        SaveSystem.Writing.Listen(this, () => { if (saving.IsRunning) GameSettingsService.Keep(Data!); }); // the window may close at once
    }

    public void SetData(SettingsData record)
    {
        Data = record;
        Refreshed.Send();
    }

    /// The screen from which it was opened is away meanwhile: whoever changes the picture wants to see it.
    public void OpenSettingsMenu(Screen? from = null)
    {
        if (IsSettingsOpen || Data == null) return;
        from?.Visible = false;
        Game.Stage.ShowsSettings = true;
        screen = view.Canvas.Open(new SettingsScreen(this));
        screen.Tabs.Tapped.Listen(this, TabPressed.Send);
        screen.OnceClosed(() =>
        {
            from?.Visible = true;
            Game.Stage.ShowsSettings = false;
            SaveAll();
        });
    }

    protected override void OnDisabled() => Game.Stage.ShowsSettings = false;

    public void CloseSettingsMenu() => screen?.Close();

    void SaveAll()
    {
        saving.Stop();
        if (Data is { } record) GameSettingsService.Save(record);
    }

    // ---- Two ways of committing a change ----

    void ApplyAndSave()
    {
        saving.Stop();
        GameSettingsService.Save(Data!);
        ApplyOnly();
    }

    void ApplyOnly()
    {
        Manager?.ApplyAll(Data!);
        Refreshed.Send();
    }

    /// A file for each step of a dragged knob would make the knob stutter.
    void ApplyAndSaveSoon()
    {
        ApplyOnly();
        saving.Stop();
        saving = SaveSoon();
    }

    async Routine SaveSoon()
    {
        await RealSeconds(.5);
        saving = default;
        SaveAll();
    }
}
