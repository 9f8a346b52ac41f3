/*
 * Holds the lock, the button and the panel of the developer's console. A development build, or one
 * with `useRemoteReleaseAccess` off, is open at once. Otherwise remote configuration decides
 * through `RefreshReleaseConsoleAccess`, at the start and on every update, and presses on the
 * settings' tabs go to an `UnlockSequence`. A finished sequence opens the panel on a listed device
 * and elsewhere copies the device's identifier. Opening and closing by the console go through
 * `SetReleaseConsoleVisibility`, which keeps the button, the log's place and the sequence in step.
 */
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Tools;

/// The developer's panel of a scene, and who may open it. In a player's game it is locked: only on listed devices, while
/// the operators allow it, some presses on harmless buttons open it.
[Single(Second.Replaces)]
public sealed partial class DebugConsole : Component
{
    const string deviceIdCopiedMessage = "Device ID copied";
    /// <summary>
    /// Whoever keeps the list may part the identifiers by any of these, also mixed or doubled.
    /// </summary>
    static readonly char[] separators = [',', ';', '\n', '\r', '\t', ' '];

    public static DebugConsole? Instance => GameHost.Single<DebugConsole>();

    readonly CanvasView view = new() { Order = Order.Tools };
    UnlockSequence sequence = null!;
    Routine deviceIdCopiedMessageRoutine;
    /// <summary>
    /// Answer of the last refresh, kept until the next. It only matters where remote access is
    /// required.
    /// </summary>
    bool isReleaseDeviceAuthorized;

    // ---- What it acts on, as far as the scene has it ----

    public VehicleHandler? vehicleHandler { get => field.IfAlive; init; }
    /// <summary>
    /// Reads as null once the trailer is destroyed, so callers need only a null check.
    /// </summary>
    public TrailerHandler? trailerHandler { get => field.IfAlive; init; }
    static TimeManager? timeManager => TimeManager.Instance;
    public TruckGarageManager? garageManager { get => field.IfAlive; init; }
    /// Its tabs are the harmless buttons.
    public required SettingsManager settings { get; init; }

    // ---- The lock ----

    public bool useRemoteReleaseAccess { get; init; } = true;
    /// Numbers of the settings' tabs.
    public IReadOnlyList<int> releaseUnlockSequence { get; init; } = [0, 3, 1, 3, 4, 0];
    public float releaseUnlockSequenceTimeout { get; init; } = 3;
    public float deviceIdCopiedMessageDuration { get; init; } = 2.5f;

    DeveloperButton consoleButton = null!;
    public DeveloperPanel? consolePanel { get; private set; }

    internal static void AddTo(DriveParts parts) =>
        parts.Scene.Add(new Thing("Developer", new DebugConsole { settings = parts.Settings, vehicleHandler = parts.Truck, trailerHandler = parts.Trailer }));

    bool RequiresReleaseConsoleAccess() => useRemoteReleaseAccess && DeveloperBuild.Now != Build.Development;
    bool IsAllowed => !RequiresReleaseConsoleAccess() || isReleaseDeviceAuthorized;
    /// <summary>
    /// Both must hold: the build accepts remote values at all, and the remote switch is on.
    /// </summary>
    static bool IsSwitchedOn => DeveloperBuild.TrustsRemoteValues && FireRemoteConfig.DEBUG_CONSOLE_ENABLED;

    /// Also on devices that aren't listed: they copy their identifier for whoever keeps the list.
    bool CanReceiveReleaseSequenceInput() => !RequiresReleaseConsoleAccess() || IsSwitchedOn;

    protected override void OnCreated()
    {
        Thing.Add(view);
        // Must come before anything that can close the panel or hear a tab, as both use the
        // sequence. The timeout is kept at .1 seconds or more.
        sequence = new(releaseUnlockSequence, Math.Max(.1f, releaseUnlockSequenceTimeout));
        consoleButton = view.Canvas.Open(new DeveloperButton(() => ToggleConsole(true)));
        FirebaseManager.OnRemoteConfigUpdated.Listen(this, RefreshReleaseConsoleAccess);
        settings.SettingsUI.TabPressed.Listen(this, RegisterReleaseSequenceInput);
        Commands.Of(Game).Hindrance = Hindrance;
        // Leaves a locked build without a button until `OnStart` has asked the configuration.
        SetReleaseConsoleVisibility(false);
    }

    protected override void OnStart() => RefreshReleaseConsoleAccess();

    public void RefreshReleaseConsoleAccess()
    {
        if (RequiresReleaseConsoleAccess())
        {
            // Worked out afresh each time, so a device taken off the list loses access with the
            // next update.
            isReleaseDeviceAuthorized = IsSwitchedOn && IsCurrentDeviceAllowed(FireRemoteConfig.DEBUG_CONSOLE_DEVICE_IDS, Game.Machine.Id);
            // Closes an open panel even if the device is still allowed, and starts the sequence
            // over.
            SetReleaseConsoleVisibility(false);
        }
        // Where access is refused, a log window that already exists is destroyed as well.
        if (IsAllowed) Welcome();
        else if (LogConsole.Instance is { } log) log.Thing.Destroy();
    }

    /// From now on the log remembers what is said. What is needed for the panel is looked up before anybody opens it.
    void Welcome()
    {
        // Refreshes come repeatedly; without this check each would replace the remembered lines
        // with an empty list.
        if (Game.Log.Lines != null) return;
        Game.Log.Lines = new();
        LoadingManager.Later(Game, Handles.LookUp);
    }

    /// <summary>
    /// Compares whole identifiers without regard to case: "AB-1; cd-2" admits "ab-1" but not "ab".
    /// An empty list admits nobody and doesn't even ask for the device's identifier, and an empty
    /// identifier is refused too.
    /// </summary>
    internal static bool IsCurrentDeviceAllowed(string allowedDeviceIds, Func<string> ownId) =>
        allowedDeviceIds.Split(separators, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) is { Length: > 0 } all
        && ownId() is { Length: > 0 } own && all.Contains(own, StringComparer.OrdinalIgnoreCase);

    // ---- Opening and closing ----

    public void ToggleConsole(bool isOpen) => SetReleaseConsoleVisibility(isOpen && IsAllowed);

    /// <summary>
    /// Doesn't check permission itself; `ToggleConsole` does that before it asks for opening.
    /// </summary>
    void SetReleaseConsoleVisibility(bool isOpen)
    {
        sequence.Reset();
        if (isOpen)
        {
            HideDeviceIdCopiedMessage();
            view.Canvas.Open(consolePanel ??= NewPanel());
        }
        else consolePanel?.Close();
        ShowButton();
        LogConsole.Instance?.Reach(isOpen ? DeveloperPanel.Width : 0);
    }

    DeveloperPanel NewPanel()
    {
        var panel = new DeveloperPanel(Game);
        // The panel can also close without `ToggleConsole`, and then the button and the log's
        // place still have to follow.
        panel.Closed.Listen(this, () => { ShowButton(); LogConsole.Instance?.Reach(0); });
        return panel;
    }

    /// <summary>
    /// With the lock in force the button stays visible beside an open panel; in an open build it
    /// hides until the panel closes.
    /// </summary>
    void ShowButton() => consoleButton.Opener.Visible = IsAllowed && (consolePanel is not { IsOpen: true } || RequiresReleaseConsoleAccess());

    // ---- The sequence ----

    void RegisterReleaseSequenceInput(int pressedButton)
    {
        if (!CanReceiveReleaseSequenceInput() || !sequence.Press(pressedButton, Clock.RealNow)) return;
        // An open build also lands in the second branch: there the button opens the panel, and the
        // sequence only copies the identifier.
        if (RequiresReleaseConsoleAccess() && isReleaseDeviceAuthorized) ToggleConsole(true);
        else CopyDeviceIdAndShowMessage();
    }

    void CopyDeviceIdAndShowMessage()
    {
        // Without an identifier, or if copying fails, no message appears, so the message is never
        // shown for nothing.
        if (Game.Machine.Id() is not { Length: > 0 } id || !Game.Machine.Copy(id)) return;
        // The earlier countdown would otherwise wipe the new message before its time.
        deviceIdCopiedMessageRoutine.Stop();
        consoleButton.Message.Words = deviceIdCopiedMessage;
        deviceIdCopiedMessageRoutine = HideDeviceIdCopiedMessageAfterDelay();
    }

    void HideDeviceIdCopiedMessage()
    {
        deviceIdCopiedMessageRoutine.Stop();
        consoleButton.Message.Words = "";
    }

    async Routine HideDeviceIdCopiedMessageAfterDelay()
    {
        // Counted in real time, and at least .1 seconds however small the setting.
        await RealSeconds(Math.Max(.1f, deviceIdCopiedMessageDuration));
        consoleButton.Message.Words = "";
    }
}
