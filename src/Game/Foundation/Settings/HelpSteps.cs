using Roadmirth.Simulation;

namespace Roadmirth.Game.Foundation;

/// How much a truck does by itself, from most to least.
static class HelpSteps
{
    public static readonly (DrivingHelp Help, Words Name)[] All = [(DrivingHelp.Full, S.Full), (DrivingHelp.ButTurns, S.ButTurns), (DrivingHelp.Light, S.Light), (DrivingHelp.None, S.Off)];

    public static int Of(SettingsData data) => Array.FindIndex(All, step => (int)step.Help == data.laneKeeping);
}
