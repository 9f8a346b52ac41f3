using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Shell;

/// What is explained in the garage, and when.
static class Lessons
{
    public static readonly IReadOnlyList<TutorialStep> FirstStart =
    [
        new() { commandOnEnter = TutorialStepCommand.OpenProfilePopup, actionType = TutorialActionType.ProfileSaved, requireAction = true, showInstructorUI = false },
        new() { messageLocalizationKey = "steps.jobs", highlightType = TutorialHighlightType.PlayButton, actionType = TutorialActionType.OpenJobPanel, requireAction = true },
        new() { messageLocalizationKey = "steps.start", highlightType = TutorialHighlightType.StartJobButton, actionType = TutorialActionType.StartJob, requireAction = true },
    ];

    public static readonly IReadOnlyList<LevelTutorialSequence> ByLevel = [];
}
