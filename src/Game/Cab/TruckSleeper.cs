using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The bed behind the seats. The driver looks over his shoulder, climbs between the seats, lies down, sleeps, wakes with the sun,
/// and goes back to his wheel. This part knows where he is; TruckSleeper.Walk moves his eyes.
[Order(110)]
public sealed partial class TruckSleeper : Component
{
    public enum State { Idle, ToBunk, InBunk, Sleeping, Awake, ToSeat }

    const float isOver = .7f; // cosine: nobody lies in a truck that falls over

    public required VehicleController vehicle { get; init; }
    public required VehicleEffects ve { get; init; }
    public required CameraCabin cabCamera { get; init; }
    public required CabinView cab { get; init; }
    /// The cupboard over the foot of the bed.
    public required DoorHandler cupboard { get; init; }

    /// From the seat to the pillow: his eyes, on the truck. The last is how he lies.
    public required IReadOnlyList<(Vector3 At, Quaternion Turn)> pathToBunk { get; init; }
    public IReadOnlyList<float> stepSeconds { get; init; } = [1.3f, 1.6f, 1.5f, 1.8f];
    public float lookRightAngle { get; init; } = 150;
    public float sleepButtonYaw { get; init; } = 105;
    public float maxSpeedKmh { get; init; } = 1;
    public float eyeCloseSeconds { get; init; } = 1.8f;
    public SoundClip? alarmClip { get; init; } = SoundClip.Get("sounds/alarm-clock");
    public float alarmVolume { get; init; } = .8f;
    public float alarmSeconds { get; init; } = 2.6f;
    public string engineOnMessage { get; init; } = "Turn off the engine first.";

    readonly TruckSleeperUI ui = new();
    float savedRight = -1;
    bool savedInput, restRequested, hasSlept;
    Routine runs;

    public State Now { get; private set; }
    public bool IsBusy => Now != State.Idle;
    /// That of the player's truck, if it has a bed.
    public static TruckSleeper? Own => VehicleManager.Instance?.ActiveVehicle?.vehicle?.Get<TruckSleeper>();

    static PlayerStatusManager? Status => PlayerStatusManager.Instance;
    static GameUiManager? Screens => GameUiManager.Instance;
    static VehicleHandler? Handler => VehicleManager.Instance?.ActiveVehicle;
    bool IsHis => Handler?.vc == vehicle;
    bool SeesCab => ve.IsPlayerInside && cabCamera.Thing.ActiveInScene;

    protected override void OnCreated() => Thing.Add(new Thing("Sleeper", ui));

    protected override void OnUpdate()
    {
        bool isInside = IsHis && SeesCab;
        if (isInside && savedRight < 0) (savedRight, cabCamera.rightHorizontalAngle) = (cabCamera.rightHorizontalAngle, lookRightAngle);
        else if (!isInside && !IsBusy) GiveBackLimit();
        cabCamera.looksAtBed = isInside && Handler is { } truck && !truck.IsEngineRunning() && vehicle.Speed * 3.6f <= maxSpeedKmh;
        if (IsBusy && IsDisturbed(isInside)) { Restore(); return; }
        if (!IsBusy) ui.SetSleepButton(isInside && Status is { IsResting: false } && vehicle.Speed * 3.6f <= maxSpeedKmh && cabCamera.LookYaw >= sleepButtonYaw
            && TimeManager.Instance is not { IsSkippingTime: true } && !GameplayModalPauseManager.Instance.IsPaused);
        else if (Now == State.Awake && WasClicked()) cupboard.ToggleDoor();
    }

    /// He looks from elsewhere, gets out, is towed, or a lorry has knocked his truck over.
    bool IsDisturbed(bool isInside) => !isInside || VehicleRecoveryManager.Instance is { IsRecovering: true } || Vector3.Transform(Vector3.UnitY, vehicle.Body.Rotation).Y < isOver;

    // ---- What he answers ----

    public void OnSleepPressed()
    {
        if (IsBusy) return;
        GameSfxManager.Instance?.PlaySFX(SFXType.ButtonClick, 1);
        if (Handler is { } truck && truck.IsEngineRunning()) Screens?.ShowSimpleDialogPopup(engineOnMessage, 2, isAnswer: true);
        else runs = GetUp();
    }

    public void OnSeatPressed()
    {
        if (Now != State.Awake) return;
        GameSfxManager.Instance?.PlaySFX(SFXType.ButtonClick, 1);
        runs = GoToSeat();
    }

    public void OnCupboardPressed()
    {
        if (Now == State.Awake) cupboard.ToggleDoor();
    }

    /// The panel's own button: his eyes close first, and then he sleeps as anywhere.
    public bool OnBeforeRest()
    {
        if (Now != State.InBunk || restRequested) return false;
        restRequested = true;
        runs.Stop();
        runs = Sleep(closesEyes: true);
        return true;
    }

    /// Hours: at night until the sun is up, unless he wishes otherwise.
    public static int Nap(int usual, DateTime now) => (31 - now.Hour - now.Minute / 60f) % 24 is var night and <= 12 ? Math.Max(usual, (int)MathF.Round(night)) : usual;

    // ---- One after the other ----

    async Routine GetUp()
    {
        Now = State.ToBunk;
        ui.SetSleepButton(false);
        Screens?.CloseUI(PlayerStatusManager.RestAreaPanelUIKey);
        Screens?.DriverScreen.IsInBed = true;
        (savedInput, vehicle.Input.ReadsPlayer, vehicle.Input.State) = (vehicle.Input.ReadsPlayer, false, default);
        vehicle.Brakes.Handbrake = 1;
        cabCamera.Enabled = false;
        ve.IsSeatEmpty = true;
        await Walk([Eyes, .. pathToBunk], isBack: false);

        (Now, restRequested, hasSlept) = (State.InBunk, false, false);
        Status?.BeforeRest = OnBeforeRest;
        Status?.Panel.Name(B.Bed);
        Status?.SuggestRestHours(Nap(Status.defaultRestTime, TimeManager.Instance?.CurrentTime ?? default));
        Screens?.OpenUI(PlayerStatusManager.RestAreaPanelUIKey);
        await NextFrame;
        do
        {
            await NextFrame;
            if (Status is { IsResting: true }) { runs = Sleep(closesEyes: false); return; }
        }
        while (Screens?.IsUIOpen(PlayerStatusManager.RestAreaPanelUIKey) == true);
        ForgetRest();
        WakeUp();
    }

    async Routine Sleep(bool closesEyes)
    {
        Now = State.Sleeping;
        ForgetRest();
        if (closesEyes)
        {
            Screens?.CloseUI(PlayerStatusManager.RestAreaPanelUIKey);
            await ui.Eyes(0, 1, eyeCloseSeconds);
            Status?.RestNow();
        }
        else ui.SetEyes(1);
        bool sleeps = hasSlept = Status is { IsResting: true };
        await Until(static () => Status is not { IsResting: true } && EffectManager.Instance is not { IsShowing: true });
        await Seconds(.4);
        if (sleeps) ui.PlayAlarm(alarmClip, alarmVolume, alarmSeconds);
        else Screens?.ShowSimpleDialogPopup(B.Refused, isAnswer: true);
        if (sleeps) await Seconds(.5);
        await ui.Eyes(1, .55f, .35f);
        await ui.Eyes(.55f, .9f, .25f);
        await ui.Eyes(.9f, 0, .6f);
        WakeUp();
    }

    void WakeUp()
    {
        Now = State.Awake;
        ui.SetSeatButton(true);
    }

    async Routine GoToSeat()
    {
        Now = State.ToSeat;
        ui.SetSeatButton(false);
        ui.StopAlarm();
        if (cupboard.isOpened) cupboard.ToggleDoor();
        var seat = (cabCamera.SeatLocalPosition, Turns.Of(cabCamera.RestPitch, 0));
        await Walk([Eyes, .. pathToBunk.Reverse().Skip(1), seat], isBack: true);
        if (hasSlept) PlayerStatusManager.Greet();
        Restore();
    }

    // ---- As if he had never got up ----

    void ForgetRest()
    {
        if (Status is { } status && status.BeforeRest == OnBeforeRest) status.BeforeRest = null;
    }

    void GiveBackLimit()
    {
        if (savedRight < 0) return;
        (cabCamera.rightHorizontalAngle, savedRight) = (savedRight, -1);
        cabCamera.looksAtBed = false;
    }

    void Restore()
    {
        runs.Stop();
        if (!IsBusy) return;
        Now = State.Idle;
        ForgetRest();
        Screens?.CloseUI(PlayerStatusManager.RestAreaPanelUIKey);
        Screens?.DriverScreen.IsInBed = false;
        ve.IsSeatEmpty = false;
        cabCamera.Enabled = true;
        cabCamera.ApplyViewSetup(cabCamera.ViewSetup, snap: true);
        (vehicle.Input.State, vehicle.Input.ReadsPlayer) = (default, savedInput | vehicle.Input.ReadsPlayer);
        ui.SetSeatButton(false);
        ui.SetEyes(0);
        ui.StopAlarm();
        if (cupboard.isOpened) cupboard.ToggleDoor();
    }

    protected override void OnDisabled()
    {
        Restore();
        GiveBackLimit();
        ui.SetSleepButton(false);
    }
}
