/*
 * Picks and starts the tutorials that levels open; the rest of the class runs their steps. The
 * garage opening goes through the pending search, which respects level, conditions and what was
 * already shown, while a start by id passes over all of these. Both meet in StartLevel, and a
 * stored key for each tutorial id keeps a read one from being picked again.
 */
namespace Roadmirth.Game.Shell;

/// What a level has opened: one tutorial a visit, each until it was read to its end.
public sealed partial class TutorialManager
{
    public const string LevelTutorialShownKeyPrefix = "LEVEL_TUTORIAL_SHOWN_", GarageTutorialId = "tutorial_first_garage_unlock", PropertiesTutorialId = "tutorial_properties_unlock", EngineTutorialId = "tutorial_stronger_engine";

    LevelTutorialSequence? activeLevelTutorial;
    /// <summary>
    /// The first is cleared when a tutorial stops; the second stays set, so that no other pending
    /// one follows in the same session.
    /// </summary>
    bool activeLevelTutorialMarksShown, levelTutorialStartedThisMenuSession;

    public IReadOnlyList<LevelTutorialSequence> levelTutorials { get; init; } = Lessons.ByLevel;

    /// <summary>
    /// Never below 1, even without player data, so lessons of level 1 can always qualify.
    /// </summary>
    static int PlayerLevel => Math.Max(1, PlayerDataManager.Instance?.PlayerData?.profile.currentLevel ?? 1);

    public static string GetLevelTutorialShownKey(string tutorialId) => LevelTutorialShownKeyPrefix + tutorialId.Trim();
    public static bool IsLevelTutorialShown(string tutorialId) => SaveSystem.GetBool(GetLevelTutorialShownKey(tutorialId));

    /// <summary>
    /// The lowest level wins, and the earlier entry on a tie: with 3 and 5 both pending, 3 is told
    /// first. A condition that is null holds nothing back.
    /// </summary>
    LevelTutorialSequence? FindPendingLevelTutorial() => levelTutorials.Where(static one =>
        one is { isEnabled: true, steps.Length: > 0 } && !string.IsNullOrWhiteSpace(one.tutorialId) && one.unlockLevel <= PlayerLevel && !IsLevelTutorialShown(one.tutorialId) && one.isKnown?.Invoke() != true && one.isEarly?.Invoke() != true)
        .MinBy(static one => one.unlockLevel);

    bool CanStartLevelTutorial(bool ignoreSessionLimit) =>
        !tutorialRunning && (ignoreSessionLimit || !levelTutorialStartedThisMenuSession) && OnboardingManager.IsMenuPartOver;

    public bool TryStartPendingLevelTutorial(bool ignoreSessionLimit) =>
        CanStartLevelTutorial(ignoreSessionLimit) && FindPendingLevelTutorial() is { } pending && StartLevel(pending, marksShown: true);

    /// Whatever its level, and whether or not he knows it.
    public bool TryStartLevelTutorialById(string tutorialId, bool markShownOnComplete)
    {
        // Case is ignored here, but outer spaces are not trimmed as they are for the stored key.
        var found = string.IsNullOrWhiteSpace(tutorialId) ? null : levelTutorials.FirstOrDefault(one => string.Equals(one.tutorialId, tutorialId, StringComparison.OrdinalIgnoreCase));
        if (found is { steps.Length: > 0 }) return StartLevel(found, markShownOnComplete);
        Game.Log.Warn($"[TutorialManager] Level tutorial '{tutorialId}' {(found == null ? "not found" : "has no steps")}.");
        return false;
    }

    /// <summary>
    /// A tutorial that is still running is stopped without being completed. A start by id uses up
    /// the session's turn, too.
    /// </summary>
    bool StartLevel(LevelTutorialSequence tutorial, bool marksShown)
    {
        levelTutorialStartedThisMenuSession = true;
        StartTutorialSequence(tutorial.steps, TutorialRunType.LevelUnlock, tutorial, marksShown);
        return true;
    }
}
