using Roadmirth.Simulation;

namespace Roadmirth.Game.Foundation;

/// How much a truck does by itself, from most to least.
static class HelpSteps
{
    /// A new driver, who hasn't chosen any of them yet: he gets the wheel on his second delivery.
    public const string WheelKey = "WheelWaits";

    public static readonly (DrivingHelp Help, Words Name)[] All = [(DrivingHelp.Full, S.Full), (DrivingHelp.ButTurns, S.ButTurns), (DrivingHelp.Light, S.Light), (DrivingHelp.Steady, S.Steady), (DrivingHelp.None, S.Off)];

    public static int Of(SettingsData data) => Array.FindIndex(All, step => (int)step.Help == data.laneKeeping);
}
