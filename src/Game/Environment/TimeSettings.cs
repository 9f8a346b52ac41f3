namespace Roadmirth.Game.Environment;

/// How the clock runs. It is changed while the game runs: a skip makes the clock fast for a while.
public sealed class TimeSettings
{
    /// Game seconds for each second of driving.
    public float timeMultiplier { get; set; } = 2000;
    public float startHour { get; init; } = 12;
    public float sunriseHour { get; init; } = 6;
    public float sunsetHour { get; init; } = 18;
}
