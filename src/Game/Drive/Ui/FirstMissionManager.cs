using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

public enum MissionActionType { OpenUtility, StartEngine, SelectGear, ReachTrailer, AttachTrailer, ReachDestination }

/// A sentence of the guide, the key that does it, and how the truck shows that it is done: also when he did it before.
public sealed record MissionStep(MissionActionType actionType, string message, Func<VehicleHandler, bool> isDone, params Control[] keys)
{
    /// For who holds a gamepad, if it says something else.
    public string? onPad { get; init; }
    public bool requireAction { get; init; } = true;
    /// Skipped while the panel of switches is open: it has this one, too.
    public bool isDependency { get; init; }
    public bool showUI { get; init; } = true;
}

/// Sits beside a new player on his first drive with a job: one sentence at a time, until he arrives. It blocks nothing, and
/// what he does by himself counts.
[Single(Second.Replaces)]
public sealed class FirstMissionManager : Component
{
    const float near = 2.6f, reads = 12, breathes = .7f; // metres, seconds, seconds

    sealed class Page : Screen
    {
        public InstructorUI Instructor { get; } = new(width: 468);
        public Page()
        {
            Modal = false;
            Content = new Layer(Instructor.Pin(top: 0)).Untouchable();
        }
        public override bool Press(Key key) => false;
    }

    readonly Page page = new();
    Routine hiding;
    bool isRunning, wasUntrue, knowsWay;
    double readBy;

    public static FirstMissionManager? Instance => GameHost.Single<FirstMissionManager>();

    public IReadOnlyList<MissionStep> steps { get; init; } =
    [
        new(MissionActionType.StartEngine, "guide.engine", static truck => truck.vc?.Powertrain?.Engine is { IsRunning: true } or { IsCranking: true }, Controls.Engine),
        new(MissionActionType.OpenUtility, "guide.brake", static truck => !truck.IsHandbrakeApplied(), Controls.ParkingBrake) { isDependency = true },
        new(MissionActionType.SelectGear, "guide.reverse", static truck => IsCoupled(truck) || truck.vc?.Powertrain?.Transmission.Direction < 0, Controls.Brake),
        new(MissionActionType.ReachTrailer, "guide.look", static truck => IsCoupled(truck) || truck.vc?.Hitch?.Nearest?.Way.Length() < near, Controls.LookBack) { onPad = "guide.look.pad" },
        new(MissionActionType.AttachTrailer, "guide.ring", IsCoupled, Controls.Brake),
        new(MissionActionType.ReachDestination, "guide.route", static _ => HasArrived, Controls.Accelerate),
    ];

    public bool debugForceStart { get; init; }
    public int currentStepIndex { get; private set; }
    public bool waitingForAction { get; private set; }
    public InstructorUI instructorUI => page.Instructor;
    /// Others keep quiet meanwhile.
    public bool IsSpeaking => isRunning && page.IsOpen;

    /// Also while he waits for the road to be seen.
    public bool IsGuiding => isRunning || IsArmed;
    static bool IsArmed => SaveSystem.GetInt(OnboardingManager.StartFirstMissionTutorialKey) == 1;

    static VehicleHandler? Truck => VehicleManager.Instance?.ActiveVehicle is { vc: not null, IsOnFoot: false } truck ? truck : null;
    static bool IsCoupled(VehicleHandler truck) => truck.vc?.Hitch is { IsAttached: true };
    static bool HasArrived => JobRuntimeHandler.Instance is not { ActiveJobData: { } job } || JobSpawnPointDatabase.Instance?.GetHandlerForArea(job.destinationLocationID) is { onDestinationReached: true };
    static bool HasJob => JobRuntimeHandler.Instance is { HasActiveJob: true };

    MissionStep? Current => steps.ElementAtOrDefault(currentStepIndex);

    protected override void OnStart() => Begin();

    async Routine Begin()
    {
        if (!debugForceStart && !IsArmed) return;
        // once he sees the road: what was said behind the loading screen nobody has read
        await Until(static () => Truck != null && LoadingManager.Instance is not { LoaderUI.IsShown: true });
        if (!debugForceStart && !HasJob) return;
        StartMission();
        if (debugForceStart) return;
        SaveSystem.SetInt(OnboardingManager.StartFirstMissionTutorialKey, 0);
        SaveSystem.SaveToDisk();
    }

    public void StartMission()
    {
        (isRunning, currentStepIndex) = (true, 0);
        RunStep();
    }

    void RunStep()
    {
        while (Current is { } passed && Truck is { } truck && (passed.isDone(truck) || passed.isDependency && IsUtilityShown)) currentStepIndex++;
        if (Current is not { } step) { CompleteMission(); return; }
        waitingForAction = step.requireAction;
        hiding.Stop();
        if (!step.showUI || IsUntrue || GameUiManager.Instance is not { } ui) { page.Close(); return; }
        ui.DriverScreen.Sign.Show(page, (int)Voice.Guide);
        instructorUI.ShowMessage(Words.Of(Game.Input.Device.Now == Device.Gamepad && step.onPad is { } other ? other : step.message), [.. step.keys.Select(static key => KeyHint.Cap(key, Look.RoadKey))]);
        readBy = Clock.Now + instructorUI.Reads;
        hiding = HideOnceRead();
    }

    /// It speaks of the truck, and he is out for a walk; or of the line to his delivery, and he has uncoupled his trailer again.
    bool IsUntrue => VehicleManager.Instance?.ActiveVehicle is { IsOnFoot: true } || Current is { actionType: MissionActionType.ReachDestination } && Truck is { } truck && !IsCoupled(truck);

    static bool IsUtilityShown => GameUiManager.Instance?.DriverScreen.Panel.Top is UtilityPopout;

    /// It would hide what he looks at. The way is long, too, and the map tells it.
    async Routine HideOnceRead()
    {
        await Seconds(reads);
        page.Close();
    }

    protected override void OnUpdate()
    {
        if (!isRunning) return;
        if (IsUntrue != wasUntrue)
        {
            wasUntrue = !wasUntrue;
            if (wasUntrue)
            {
                knowsWay = Current is { actionType: MissionActionType.ReachDestination } && Clock.Now > readBy;
                page.Close();
            }
            else if (!knowsWay) RunStep();
        }
        if (currentStepIndex > 0 && IsSpeaking && !IsUtilityShown && Truck?.IsHandbrakeApplied() == true && Current?.actionType != MissionActionType.OpenUtility)
        {
            currentStepIndex = 0; // he has parked: no later key does anything
            RunStep();
        }
        if (!debugForceStart && !HasJob && Current?.actionType != MissionActionType.ReachDestination) Stop(); // he gave it up
        else if (waitingForAction && Current is { } step && Truck is { } truck && step.isDone(truck)) OnActionCompleted(step.actionType);
    }

    public void OnActionCompleted(MissionActionType action)
    {
        if (waitingForAction && Current?.actionType == action) CompleteStep();
    }

    public void CompleteStep()
    {
        waitingForAction = false;
        currentStepIndex++;
        GoOn();
    }

    /// Whoever does several things at once isn't told about each, and hardly anybody is cut off in the middle of a sentence.
    async Routine GoOn()
    {
        const float longest = 1.6f;
        await Seconds(Math.Clamp((float)(readBy - Clock.Now), breathes, longest));
        RunStep();
    }

    void CompleteMission()
    {
        Game.Log.Info("Tutorial mission Complete");
        Stop();
        SaveSystem.SetInt(OnboardingManager.KEYSTATUS, OnboardingManager.GuideCompleted);
        SaveSystem.SaveToDisk();
    }

    void Stop()
    {
        (isRunning, waitingForAction) = (false, false);
        hiding.Stop();
        page.Close();
    }
}
