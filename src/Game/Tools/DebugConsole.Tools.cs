using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Tools;

/// The log, the pages of other tools, and how all of it speaks.
public sealed partial class DebugConsole
{
    public const string OpenLogs = "Open Logs";

    /// What is under way must end first.
    static string? Hindrance() => LoadingManager.Instance is { IsLoading: true } or { LoaderUI.IsShown: true } ? "the game is loading"
        : WorldStreamManager.Instance is { IsCrossing: true } ? "a border is being crossed" : null;

    [Command, OnPanel("Tools", OpenLogs)]
    public void OpenDebugLog()
    {
        var log = GameHost.Ensure<LogConsole>("Log console");
        log.Reach(consolePanel is { IsOpen: true } ? DeveloperPanel.Width : 0);
        log.ShowLogWindow();
    }

    [Command, OnPanel("Tools", "All commands")]
    void ShowCommands() => consolePanel?.Show("All commands", this);

    bool IsDriving => GamePlayManager.Instance != null;

    [Command, OnPanel("Tools", "GPS", When = nameof(IsDriving))]
    void ShowGps() => consolePanel?.Show("GPS", Own<GpsDestinationTestController>());

    [Command, OnPanel("Tools", "Job scores")]
    void ShowJobScores() => consolePanel?.Show("Job scores", Own<JobDebugTool>());

    [Command, OnPanel("Tools", "Traffic test")]
    void ShowTrafficTest() => consolePanel?.Show("Traffic test", Own<TrafficTest>());

    T Own<T>() where T : Component, new() => Thing.Get<T>() ?? Thing.Add(new T());

    /// Through the loading screen; a drive is saved and tidied up first, as on the way to the menu.
    [Command, OnPanel("Tools", "Load anew")]
    public void ReloadScene()
    {
        if (GamePlayManager.Instance is { } drive) drive.Leave(GameScenes.Game);
        else LoadingManager.Instance?.LoadSceneAsync(Game.Scenes.Active.Name);
    }

    [Command, OnPanel("Truck", "Readout", When = nameof(HasTruck))]
    void ShowReadout()
    {
        if (Needed(vehicleHandler?.vehicle, "truck") is not { } truck) return;
        consolePanel?.Show("Readout", truck.Get<VehicleDebugTools>() ?? truck.Add(new VehicleDebugTools()));
    }

    /// What opens a screen of its own is seen whole.
    void MakeWay()
    {
        ToggleConsole(false);
        LogConsole.Instance?.HideLogWindow();
    }

    /// Says who is missing.
    T? Needed<T>(T? whom, string? name = null) where T : Living
    {
        if (whom == null) Warn($"There is no {name ?? typeof(T).Name} here.");
        return whom;
    }

    void Say(string text) => Game.Log.Info($"[DebugConsole] {text}");
    void Warn(string text) => Game.Log.Warn($"[DebugConsole] {text}");
}
