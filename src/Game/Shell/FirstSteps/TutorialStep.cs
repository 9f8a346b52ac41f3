namespace Roadmirth.Game.Shell;

public enum TutorialActionType { None, StartEngine, DriveForward, ProfileSaved, OpenJobPanel, SelectJob, AcceptJob, StartJob }
public enum TutorialHighlightType { None, PlayButton, JobPanel, JobItem, StartJobButton }
public enum TutorialStepCommand { None, OpenProfilePopup }
public enum TutorialRunType { None, FirstStart, LevelUnlock }

/// One sentence, what it points at, and what the player does about it.
public sealed record TutorialStep
{
    public string messageLocalizationKey { get; init; } = "";
    public string message { get; init; } = "";
    /// Fills in `{0}`.
    public Func<object>? value { get; init; }
    public TutorialActionType actionType { get; init; }
    public TutorialHighlightType highlightType { get; init; }
    /// A click on it ends the step, too.
    public Func<Node?>? actionButton { get; init; }
    /// On from where that click leads.
    public Action? next { get; init; }
    public Func<Node?>? highlightOverride { get; init; }
    public TutorialStepCommand commandOnEnter { get; init; }
    /// Waits for its action; otherwise the player reads it and goes on.
    public bool requireAction { get; init; }
    public bool showInstructorUI { get; init; } = true;
    public bool blockOtherInput { get; init; }

    public Words Says => (string.IsNullOrWhiteSpace(messageLocalizationKey) ? message : Words.Of(messageLocalizationKey)) is var words && value != null ? words.With(value()) : words;
}

/// What a new level brings, told once.
public sealed record LevelTutorialSequence(string tutorialId, int unlockLevel, params TutorialStep[] steps)
{
    public bool isEnabled { get; init; } = true;
    /// It teaches nothing new to who has it already.
    public Func<bool>? isKnown { get; init; }
    /// It would lead him to what he can't have yet.
    public Func<bool>? isEarly { get; init; }
}
