using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Shell;

/// `FirstMission` is never written; a stored one counts as `Tutorial`.
public enum OnboardingState { None, Profile, Tutorial, FirstMission, Completed }

/// Remembers how far a new player has come, and goes on from there.
[Single(Second.Replaces)]
public sealed class OnboardingManager : Component
{
    public const string KEY = "OnboardingState", KEYSTATUS = "OnboardingStatus", StartFirstMissionTutorialKey = "StartFirstMissionTutorial";
    public const int GuideCompleted = 5;

    public static OnboardingManager? Instance => GameHost.Single<OnboardingManager>();

    public required TutorialManager tutorialManager { get => field.IfAlive!; init; }
    public OnboardingState currentState { get; set; }

    /// Also of a saved game that is older than all this: who has delivered, or has a truck of his own, knows how.
    public static bool IsMenuPartOver => SaveSystem.GetInt(KEYSTATUS) == GuideCompleted || SaveSystem.GetInt(KEY) > (int)OnboardingState.FirstMission || IsExperienced;
    static bool IsExperienced => PlayerDataManager.Instance?.PlayerData is { missionsCompleted: > 0 } || GarageDatabase.Instance?.GetData().ownedTrucks.Count > 0;

    protected override void OnCreated()
    {
        if (IsMenuPartOver) { currentState = OnboardingState.Completed; return; }
        LoadState();
        GarageOpenings.Instance?.Add(this, Opening.FirstSteps, () => !tutorialManager.tutorialRunning && !IsMenuPartOver, RunState, () => tutorialManager.tutorialRunning);
    }

    void LoadState() => currentState = (OnboardingState)SaveSystem.GetInt(KEY);

    public void SaveState()
    {
        SaveSystem.SetInt(KEY, (int)currentState);
        SaveSystem.SaveToDisk();
    }

    public void RunState()
    {
        switch (currentState)
        {
            case OnboardingState.None or OnboardingState.Profile: StartTutorial(); break;
            case OnboardingState.Tutorial or OnboardingState.FirstMission: StartFirstMission(); break;
            case OnboardingState.Completed: Game.Log.Info("onBoarding is Complete"); break;
        }
    }

    public void StartTutorial() => tutorialManager.StartTutorial();

    /// The guide waits for the next drive. Both values reach the disk in one write.
    void StartFirstMission()
    {
        SaveSystem.SetInt(StartFirstMissionTutorialKey, 1);
        currentState = OnboardingState.Completed;
        SaveState();
        RunState();
    }
}
