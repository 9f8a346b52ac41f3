using Roadmirth.Simulation;

namespace Roadmirth.Game.Foundation;

/// How much a truck does by itself, from most to least.
static class HelpSteps
{
    /// A new driver, who hasn't chosen any of them yet: he gets the wheel on his second delivery.
    public const string WheelKey = "WheelWaits";
    /// He has never chosen one himself, and will be asked once more when he knows the roads.
    public const string LaterKey = "WheelWaitsLater";

    /// With what the truck does then, and what he does.
    public static readonly (DrivingHelp Help, Words Name, Words Why)[] All =
    [
        (DrivingHelp.Full, S.Full, Words.Of("settings.help.full.why")), (DrivingHelp.ButTurns, S.ButTurns, Words.Of("hint.turns.why")), (DrivingHelp.Light, S.Light, Words.Of("hint.help.why")),
        (DrivingHelp.Steady, S.Steady, Words.Of("hint.steady.why")), (DrivingHelp.None, S.Off, Words.Of("settings.off.why")),
    ];

    public static int Of(SettingsData data) => Array.FindIndex(All, step => (int)step.Help == data.laneKeeping);
}
