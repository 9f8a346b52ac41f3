/*
 * Holds what the garage tutorials say, as two tables that TutorialManager runs: the steps of a new
 * player, taken in order, and the sequences that levels open, from which it picks one at a time.
 * Prices, buttons and conditions are delegates, so they are read when a lesson is chosen or shown,
 * not when the tables are built.
 */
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

    /// <summary>
    /// Order here decides only between equal levels: a pending engine lesson, at level 1, goes
    /// before the truck at 3 although it stands last.
    /// </summary>
    public static readonly IReadOnlyList<LevelTutorialSequence> ByLevel =
    [
        new(TutorialManager.GarageTutorialId, 3,
            new TutorialStep { messageLocalizationKey = "steps.truck", value = static () => MoneyFormatter.Format(CoveredTruck.Truck.price), highlightOverride = Trucks, actionButton = Trucks, requireAction = true })
            {
                // Owning a truck keeps this lesson from starting, and getting one while it runs
                // completes it.
                isKnown = static () => TruckGarageManager.Instance is { } garage && garage.HasAnyTruck(),
                isEarly = static () => PlayerEconomyManager.Instance?.CanAfford(CoveredTruck.Truck.price) == false,
            },
        new(TutorialManager.PropertiesTutorialId, 5, new TutorialStep { messageLocalizationKey = "steps.properties", highlightOverride = Properties, actionButton = Properties, requireAction = true }),
        new(TutorialManager.EngineTutorialId, 1,
            new TutorialStep { messageLocalizationKey = "steps.engine", value = static () => MoneyFormatter.Format(StrongerEngine.Price), highlightOverride = Customize, actionButton = Customize, next = static () => GameHost.Current.Find<CustomizationUIHandler>()?.OnEngineButton(), requireAction = true })
            { isEarly = static () => !StrongerEngine.IsDue },
    ];

    /// <summary>
    /// Null while there is no garage screen; a waiting step looks again on later updates for
    /// something to light.
    /// </summary>
    static Node? Customize() => GarageUIHandler.Instance?.Screen?.Customize;
    static Node? Properties() => GarageUIHandler.Instance?.Screen?.Properties;
    static Node? Trucks() => GarageUIHandler.Instance?.Screen?.Trucks;
}
