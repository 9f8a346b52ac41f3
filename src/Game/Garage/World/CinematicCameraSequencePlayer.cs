using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Garage;

/// Shows a place off: a camera of its own moves through a few pictures, with black between them, while the player's truck
/// stands still. However it ends, he has his own view and his controls back.
public sealed class CinematicCameraSequencePlayer : Component
{
    const int before = 200; // the ranks of all others
    const float least = .01f;

    readonly Curtain curtain = new();
    Routine playRoutine;
    Thing? ActiveCamera { get => field.IfAlive; set; }
    bool wasControllerCanvasHidden, hasSwitchedCameras;

    /// Seconds.
    public float fadeDuration { get; init; } = .35f;
    public float holdBlackBeforeStart { get; init; } = .1f;
    public float holdBlackAfterEnd { get; init; } = .1f;
    public bool fadeBetweenSteps { get; init; } = true;
    public float holdBlackBetweenSteps { get; init; } = .05f;
    public bool disableVehicleCameras { get; init; } = true;
    public bool hideControllerCanvas { get; init; } = true;
    /// Degrees from top to bottom.
    public float lens { get; init; } = 46;
    public IReadOnlyList<CinematicCameraStep> steps { get; init; } = [];

    public bool IsPlaying => playRoutine.IsRunning;

    static ScreenFadeController? Fade => ScreenFadeController.Instance;

    public void Play(Action? onComplete)
    {
        StopPlayback(restoreGameplayState: true);
        if (steps.Count == 0)
        {
            Game.Log.Warn("[CinematicCameraSequencePlayer] No cinematic steps assigned.");
            onComplete?.Invoke();
            return;
        }
        playRoutine = Run(onComplete);
    }

    /// Nobody is told that it is complete.
    public void StopPlayback(bool restoreGameplayState)
    {
        if (!IsPlaying) return;
        playRoutine.Stop();
        if (!restoreGameplayState) return;
        Restore();
        Fade?.FadeIn(fadeDuration);
    }

    /// A menu, a tow, a border: its place has gone.
    protected override void OnDisabled() => StopPlayback(restoreGameplayState: true);

    async Routine Run(Action? onComplete)
    {
        if (GameUiManager.Instance is { } ui)
        {
            ui.Front.Open(curtain);
            Driver.HoldWhile(curtain);
        }
        if (Fade is { } cover) await cover.FadeOut(fadeDuration);
        if (holdBlackBeforeStart > 0) await Seconds(holdBlackBeforeStart);
        ActiveCamera = Game.Add(new Thing("Garage Purchase Cinematic Camera", new Camera { FieldOfView = lens, Rank = before }));
        SetGameplayCameras(false);
        Place(steps[0].Start);
        for (int i = 0; i < steps.Count; i++)
        {
            bool fadesIn = i == 0 || fadeBetweenSteps;
            if (i > 0 && fadeBetweenSteps)
            {
                if (Fade is { } between) await between.FadeOut(fadeDuration);
                if (holdBlackBetweenSteps > 0) await Seconds(holdBlackBetweenSteps);
                Place(steps[i].Start);
            }
            await PlayStep(steps[i], fadesIn);
        }
        if (Fade is { } end) await end.FadeOut(fadeDuration);
        if (holdBlackAfterEnd > 0) await Seconds(holdBlackAfterEnd);
        Restore();
        if (Fade is { } back) await back.FadeIn(fadeDuration);
        playRoutine = default;
        onComplete?.Invoke();
    }

    async Routine PlayStep(CinematicCameraStep step, bool fadesIn)
    {
        var fade = fadesIn && Fade is { } cover ? cover.FadeIn(fadeDuration) : default;
        float length = Math.Max(step.duration, least);
        var (start, end) = (step.Start, step.End);
        for (float t = 0; t < length;)
        {
            await NextFrame;
            t += Clock.Delta;
            float share = Math.Clamp(t / length, 0, 1);
            Place((Vector3.Lerp(start.At, end.At, share), Quaternion.Slerp(start.Turn, end.Turn, share)));
        }
        Place(end);
        if (fade.IsRunning) await fade;
    }

    void Place((Vector3 At, Quaternion Turn) pose)
    {
        if (ActiveCamera is { } eye) (eye.WorldPosition, eye.WorldRotation) = pose;
    }

    void Restore()
    {
        SetGameplayCameras(true);
        ActiveCamera?.Destroy();
        ActiveCamera = null;
        curtain.Close();
    }

    /// Gives back only what it took.
    void SetGameplayCameras(bool active)
    {
        if (disableVehicleCameras && hasSwitchedCameras == active && VehicleManager.Instance?.ActiveVehicle is { } vehicle)
        {
            vehicle.SetVehicleCamerasActive(active);
            hasSwitchedCameras = !active;
        }
        if (!hideControllerCanvas || wasControllerCanvasHidden != active || GameUiManager.Instance is not { } ui) return;
        ui.ToggleControllerCanvas(active);
        wasControllerCanvasHidden = !active;
    }

    /// Nothing of the driver's screen is seen above the picture, and no key reaches his truck.
    sealed class Curtain : Screen
    {
        public Curtain() => Content = new Layer();
        public override bool Press(Key key) => true;
        public override void Arrive() { }
    }
}
