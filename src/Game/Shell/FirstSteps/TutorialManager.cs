using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Shell;

/// Leads through the garage step by step: a new player to his first job, everybody to what a level has opened. This part runs
/// the steps.
[Single(Second.Replaces)]
public sealed partial class TutorialManager : Component
{
    readonly CanvasView view = new() { Order = Order.Menu + 3 };
    readonly Spotlight spotlight = new();
    IReadOnlyList<TutorialStep>? activeSteps;
    TutorialRunType activeRunType;
    Node? activeStepButton;
    Action? clickedBefore;
    /// What keys spoke to before they were led to the lit part.
    Node? before;
    bool leadsKeys;
    /// To who reads it, when it began.
    bool isNew;

    public static TutorialManager? Instance => GameHost.Single<TutorialManager>();

    public required PlayerProfilePopup profileDisplay { get => field.IfAlive!; init; }
    public IReadOnlyList<TutorialStep> steps { get; init; } = Lessons.FirstStart;
    public bool skipProfileStepIfAlreadyCompleted { get; init; } = true;

    public int currentStepIndex { get; private set; }
    public bool waitingForAction { get; private set; }
    public bool tutorialRunning { get; private set; }
    public InstructorUI instructorUI => spotlight.instructorUI;
    public Spotlight Spotlight => spotlight;

    TutorialStep? Current => activeSteps?.ElementAtOrDefault(currentStepIndex);

    protected override void OnCreated()
    {
        Thing.Add(view);
        instructorUI.tutorialManager = this;
        instructorUI.Clicked = () => { if (waitingForAction) Dismiss(); else instructorUI.OnNextClicked(); };
        GarageOpenings.Instance?.Add(this, Opening.Lesson, () => FindPendingLevelTutorial() != null && CanStartLevelTutorial(false), () => TryStartPendingLevelTutorial(false), () => tutorialRunning);
    }

    public void StartTutorial() => StartTutorialSequence(steps, TutorialRunType.FirstStart, null, false);

    public void StartTutorialSequence(IReadOnlyList<TutorialStep> tutorialSteps, TutorialRunType runType, LevelTutorialSequence? levelTutorial, bool markLevelTutorialShownOnComplete)
    {
        if (tutorialRunning) StopTutorialWithoutCompletion();
        (activeSteps, activeRunType, activeLevelTutorial, activeLevelTutorialMarksShown) = (tutorialSteps, runType, levelTutorial, markLevelTutorialShownOnComplete);
        (tutorialRunning, currentStepIndex, waitingForAction, instructorUI.nextHandler) = (true, 0, false, null);
        isNew = levelTutorial?.isKnown?.Invoke() == false;
        RunStep();
    }

    // ---- Steps ----

    void RunStep()
    {
        while (Current is { } passed && ShouldSkipStep(passed)) currentStepIndex++;
        if (Current is not { } step) { CompleteTutorial(); return; }
        waitingForAction = step.requireAction;
        if (step.commandOnEnter == TutorialStepCommand.OpenProfilePopup) { OpenProfilePopup(); return; }
        view.Canvas.Open(spotlight);
        spotlight.inputBlocker = step.blockOtherInput;
        spotlight.KeepsAround = step.highlightType == TutorialHighlightType.StartJobButton; // what he takes along, and the map with his way
        spotlight.Target = TargetOf(step);
        (instructorUI.Visible, instructorUI.HasNext, instructorUI.CanClose) = (step.showInstructorUI, !step.requireAction, step.requireAction);
        if (!step.blockOtherInput) RememberLevel(); // he may go another way, and has read it
        if (step.showInstructorUI) instructorUI.ShowMessage(step.Says);
        if (step.blockOtherInput) view.Canvas.Focus = spotlight.First;
        else leadsKeys = true;
        LeadKeys();
        if (step.requireAction) Bind(step.actionButton?.Invoke(), step.next);
    }

    /// Not while he may still press what they spoke to as this came up.
    void LeadKeys()
    {
        if (!leadsKeys || spotlight.IsSurprise) return;
        leadsKeys = false;
        if (spotlight.Target is { Canvas: { } canvas } lit && lit.IsInside(canvas.Top!)) (before, canvas.Focus) = (canvas.Focus, lit);
    }

    bool ShouldSkipStep(TutorialStep step) =>
        step.commandOnEnter == TutorialStepCommand.OpenProfilePopup && skipProfileStepIfAlreadyCompleted && OnboardingManager.Instance is { currentState: > OnboardingState.None };

    static Node? TargetOf(TutorialStep step) => step.highlightOverride?.Invoke() ?? step.highlightType switch
    {
        TutorialHighlightType.PlayButton => GarageUIHandler.Instance?.Screen?.Jobs,
        TutorialHighlightType.JobItem => JobsMenu.Instance?.Panel?.quickJobsUI.Cards.Children.FirstOrDefault(),
        TutorialHighlightType.StartJobButton => JobsMenu.Instance?.Panel?.jobStartButton,
        _ => null,
    };

    /// What he is shown may close before he has done it: then he is led there again. It may also open a little later.
    protected override void OnUpdate()
    {
        if (isNew && activeLevelTutorial?.isKnown?.Invoke() == true) { CompleteTutorial(); return; } // he found it on a way of his own
        LeadKeys();
        if (!tutorialRunning || !spotlight.IsOpen || Current is not { requireAction: true } step) return;
        if (spotlight.Target is { Canvas: null } && TargetOf(step) is not { Canvas: not null } && currentStepIndex > 0) { currentStepIndex--; RunStep(); }
        else if (spotlight.Target?.Canvas == null && TargetOf(step) is { Canvas: not null } there) spotlight.Target = there;
        spotlight.Visible = spotlight.inputBlocker || spotlight.Target is not { Canvas: not null } lit || Front is not { } front || lit.IsInside(front) && lit.Reachable;
    }

    /// Whoever looks at something else first isn't left in the dark.
    Screen? Front
    {
        get
        {
            CanvasView? front = null;
            foreach (var view in Game.Stage.Canvases)
                if (view != this.view && view.Order < Order.Tools && view.Canvas.Top is { Modal: true } && view.Order >= (front?.Order ?? 0)) front = view;
            return front?.Canvas.Top;
        }
    }

    public void OnActionCompleted(TutorialActionType actionType)
    {
        if (waitingForAction && actionType != TutorialActionType.None && Current?.actionType == actionType) CompleteCurrentStep();
    }

    public bool IsShown => tutorialRunning && spotlight is { IsOpen: true, Visible: true };

    /// He doesn't want to be told: none of it comes again. False when he sees nothing of it, or can't mean it yet.
    public bool Dismiss()
    {
        if (!IsShown || spotlight.IsSurprise) return false;
        if (spotlight.Target is { Canvas: { } canvas } lit && canvas.Focus == lit && before is { Reachable: true }) canvas.Focus = before;
        CompleteTutorial();
        return true;
    }

    public void OnNextClicked() { if (!waitingForAction) CompleteCurrentStep(); }

    public void CompleteCurrentStep()
    {
        if (!tutorialRunning) return;
        waitingForAction = false;
        Unbind();
        RememberLevel();
        currentStepIndex++;
        RunStep();
    }

    /// Whoever has read its first sentence isn't told again.
    void RememberLevel()
    {
        if (!activeLevelTutorialMarksShown || string.IsNullOrWhiteSpace(activeLevelTutorial?.tutorialId)) return;
        SaveSystem.SetBool(GetLevelTutorialShownKey(activeLevelTutorial.tutorialId), true);
        SaveSystem.SaveToDisk();
    }

    void Bind(Node? button, Action? next)
    {
        Unbind();
        if (button == null) return;
        (activeStepButton, clickedBefore) = (button, button.Clicked);
        button.Clicked = () =>
        {
            var own = clickedBefore;
            CompleteCurrentStep();
            own?.Invoke();
            next?.Invoke();
        };
    }

    void Unbind()
    {
        activeStepButton?.Clicked = clickedBefore;
        (activeStepButton, clickedBefore) = (null, null);
    }

    // ---- The profile ----

    /// Whoever closes it without a name goes on as he is.
    void OpenProfilePopup()
    {
        spotlight.Close();
        profileDisplay.editPopup.Show("Player");
        profileDisplay.editPopup.OnceClosed(KeepProfile);
    }

    void KeepProfile()
    {
        if (OnboardingManager.Instance is { currentState: <= OnboardingState.None } onboarding)
        {
            onboarding.currentState = OnboardingState.Profile;
            onboarding.SaveState();
        }
        OnActionCompleted(TutorialActionType.ProfileSaved);
    }

    // ---- The end ----

    void CompleteTutorial()
    {
        var (type, level) = (activeRunType, activeLevelTutorial);
        RememberLevel();
        Game.Log.Info(type == TutorialRunType.LevelUnlock ? $"Level tutorial complete: {level?.tutorialId}" : "Tutorial Complete");
        StopTutorialWithoutCompletion();
        if (type == TutorialRunType.LevelUnlock || OnboardingManager.Instance is not { } onboarding) return;
        onboarding.currentState = OnboardingState.Tutorial;
        onboarding.SaveState();
        onboarding.RunState();
    }

    /// Nothing is stored: it may come again.
    public void StopTutorialWithoutCompletion()
    {
        Unbind();
        spotlight.Target = null;
        spotlight.Close();
        instructorUI.nextHandler = null;
        (tutorialRunning, waitingForAction, leadsKeys, currentStepIndex) = (false, false, false, 0);
        (activeSteps, activeRunType, activeLevelTutorial, activeLevelTutorialMarksShown) = (null, TutorialRunType.None, null, false);
    }

    protected override void OnDestroyed() => Unbind();
}
