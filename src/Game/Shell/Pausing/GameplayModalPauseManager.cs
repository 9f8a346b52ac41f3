namespace Roadmirth.Game.Shell;

/// Stops the world while something wants all attention. Each who wants it names a reason; with the last one gone the
/// world eases back to the speed that it had.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class GameplayModalPauseManager : Component
{
    readonly Dictionary<string, int> pauseReasons = [];
    float previousTimeScale = 1;
    Routine timeScaleRoutine;
    int transitionVersion;
    bool isUnpauseTransition;

    /// Made when first asked for, so that callers need no second thought.
    public static GameplayModalPauseManager Instance =>
        GameHost.Single<GameplayModalPauseManager>() ?? GameHost.Current.Add(new GameplayModalPauseManager());

    public bool SmoothTimeScale { get; init; } = true;
    public float PauseLerpDuration { get; init; } = .5f;
    public float UnpauseLerpDuration { get; init; } = .5f;
    public Func<float, float> PauseCurve { get; init; } = Ease.Smooth;

    public bool IsPaused => pauseReasons.Count > 0;
    public IReadOnlyCollection<string> Reasons => pauseReasons.Keys;

    static string Named(string? reason) => string.IsNullOrWhiteSpace(reason) ? "ModalPause" : reason;

    public void PushPause(string? reason)
    {
        reason = Named(reason);
        bool wasPaused = IsPaused;
        pauseReasons[reason] = pauseReasons.GetValueOrDefault(reason) + 1;
        if (!wasPaused) SetPaused(true);
    }

    public void PopPause(string? reason)
    {
        reason = Named(reason);
        if (!pauseReasons.TryGetValue(reason, out int count)) return;
        if (count > 1) { pauseReasons[reason] = count - 1; return; }
        pauseReasons.Remove(reason);
        if (!IsPaused) SetPaused(false);
    }

    /// Opens a screen that holds its reason for as long as it is open, by whatever way it closes.
    public void RunWithPause(Canvas canvas, Screen panel, string? reason)
    {
        if (panel.IsOpen) return;
        PushPause(reason);
        canvas.Open(panel);
        panel.OnceClosed(() => PopPause(reason));
    }

    /// The world runs at once, whatever was open: for leaving the drive.
    public void ForceClearAllPauses()
    {
        pauseReasons.Clear();
        transitionVersion++;
        timeScaleRoutine.Stop();
        isUnpauseTransition = false;
        Clock.Scale = Usual(previousTimeScale);
        Game.Of<Listener>().IsPaused = false;
    }

    static float Usual(float scale) => scale > 0 ? scale : 1;

    void SetPaused(bool paused)
    {
        bool interruptsUnpause = isUnpauseTransition;
        transitionVersion++;
        timeScaleRoutine.Stop();
        isUnpauseTransition = false;
        Game.Of<Listener>().IsPaused = paused;

        // A half-restored speed is never taken for the usual one.
        if (paused && !interruptsUnpause) previousTimeScale = Usual(Clock.Scale);
        float target = paused ? 0 : Usual(previousTimeScale), duration = paused ? PauseLerpDuration : UnpauseLerpDuration;
        if (!SmoothTimeScale || duration <= 0) { Clock.Scale = target; return; }
        isUnpauseTransition = !paused;
        timeScaleRoutine = Change(Clock.Scale, target, duration, transitionVersion);
    }

    async Routine Change(float from, float to, float duration, int version)
    {
        duration = Math.Max(duration, .0001f);
        for (float elapsed = 0; elapsed < duration;)
        {
            if (version != transitionVersion || IsPaused == to > 0) return;
            elapsed += Clock.RealDelta;
            Clock.Scale = from + (to - from) * Math.Clamp(PauseCurve(Math.Clamp(elapsed / duration, 0, 1)), 0, 1);
            await NextFrame;
        }
        if (version != transitionVersion) return;
        Clock.Scale = to;
        isUnpauseTransition = false;
    }
}
